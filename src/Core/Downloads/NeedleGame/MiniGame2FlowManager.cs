/*
 * Takes phases from a queue and leads each through INIT, UPDATE and TERM. A change of state is
 * written to m_state_entry and taken up by the next Update, so a phase that never waits and asks
 * for its end at once needs three calls: the first runs onInit, the second onUpdate, the third
 * onTerm. The fourth call starts the next phase. A phase ends itself by calling TermEntry, which
 * is looked at only after onUpdate.
 */
namespace Qov;

/// <summary>Runs the phases of the needle game one after another. What a phase asks for takes effect with the next frame.</summary>
public class MiniGame2FlowManager
{
    enum STATE { NONE = -1, INIT, UPDATE, TERM }

    readonly Queue<MiniGame2FlowBase> m_flowStack = new();
    MiniGame2FlowBase? m_activeFlow;
    STATE m_state_entry = STATE.NONE, m_state = STATE.NONE;
    bool m_startFlag;

    public void AddFlow(MiniGame2FlowBase flow) => m_flowStack.Enqueue(flow);

    public MiniGame2FlowBase? GetActiveFlow() => m_activeFlow;

    public void OnFrameEnd() => m_activeFlow?.OnFrameEnd();

    public void Update()
    {
        // An empty queue leaves m_activeFlow null, and the method returns below until AddFlow
        // brings more.
        if (m_activeFlow is null && m_flowStack.TryDequeue(out m_activeFlow))
            m_state_entry = STATE.INIT;
        if (m_state_entry != STATE.NONE)
        {
            m_state = m_state_entry;
            m_state_entry = STATE.NONE;
            m_startFlag = false;
        }
        if (m_activeFlow is not { } flow)
            return;
        // True only on the first call in a state, so the Start methods run once however long the
        // Wait methods hold it.
        bool first = !m_startFlag;
        m_startFlag = true;
        switch (m_state)
        {
            case STATE.INIT:
                if (first)
                    flow.onInitStart();
                if (flow.onInitWait())
                {
                    flow.onInit();
                    m_state_entry = STATE.UPDATE;
                }
                break;
            case STATE.UPDATE:
                flow.onUpdate();
                if (flow.IsTermEntry())
                    m_state_entry = STATE.TERM;
                break;
            case STATE.TERM:
                if (first)
                    flow.onTermStart();
                // Breaking out still reaches onUpdateAlways; the return after onTerm skips it, as
                // the phase is over.
                if (!flow.onTermWait())
                    break;
                flow.onTerm();
                m_activeFlow = null;
                return;
        }
        flow.onUpdateAlways();
    }
}

/// <summary>One phase of the needle game.</summary>
public abstract class MiniGame2FlowBase
{
    /// <summary>
    /// Never goes back to false, so a phase object serves for one run; queue a new one to repeat
    /// it.
    /// </summary>
    bool m_term_entry;

    public required MiniGame2Controller MiniGameManager { get; init; }

    public virtual void onInitStart() { }
    public virtual bool onInitWait() => true;
    public abstract void onInit();
    public virtual void onUpdate() { }
    public virtual void onUpdateAlways() { }
    public virtual void OnFrameEnd() { }
    public virtual void onTermStart() { }
    public virtual bool onTermWait() => true;
    public abstract void onTerm();

    /// <summary>Asks for the end of this phase.</summary>
    public void TermEntry() => m_term_entry = true;

    public bool IsTermEntry() => m_term_entry;

    /// <summary>Waits for the player's next tap.</summary>
    protected void OnTap(Action tapped)
    {
        var box = MiniGameManager.uiController.uiBaseInvisibleBox;
        box.SetTouchEvent(_ =>
        {
            // Clearing comes first, so one tap is reported once and a handler set by tapped is not
            // wiped again.
            box.SetTouchEvent(null);
            tapped();
        });
    }
}
