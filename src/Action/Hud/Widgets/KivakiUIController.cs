/*
 * Shows the points of the rush mode as a row of gauges and its state on a button. OnFrame reads
 * the mode's manager, switches on as many gauges as the maximum allows, has ShowPoints redraw them
 * when the points have changed, and lets UpdateButton follow the mode. What was shown last stays
 * in fields, so an animator gets a trigger on a change and not with every frame.
 */
using GwSystem.GwUI;

namespace Qov;

/// <summary>The row of gauges that the rush mode lives on, and its button.</summary>
public partial class KivakiUIController : Component
{
    public enum State { Wait, Ready, Run }

    /// <summary>
    /// The button's triggers are the names of State, so renaming a member also renames the trigger
    /// that is sent.
    /// </summary>
    static readonly string[] names = Enum.GetNames<State>();

    [Authored] public ButtonTouchEvent kivakiModeButton;
    [Authored] Animator kivakiModeButtonAnimator;

    /// <summary>One for each gauge, from left to right.</summary>
    [Authored] List<BaseImgScript> kivakiGauge;

    /// <summary>
    /// At -1 both differ from a count of 0, so the first frame draws even an empty row; ShowPoints
    /// then counts the gain from 0.
    /// </summary>
    int currentKivakiPoint = -1, gaugeCount = -1;
    State state;

    static KivakiModeManager Rush => BattleManager.Instance.kivakiModeManager;

    protected override void OnFrame()
    {
        if (gaugeCount != Rush.KivakiGaugeCountMax)
            for (int i = 0; i < kivakiGauge.Count; i++)
                kivakiGauge[i].Object.Active = i < Rush.KivakiGaugeCountMax;
        gaugeCount = Rush.KivakiGaugeCountMax;
        if (Rush.CurrentKivakiPoint != currentKivakiPoint)
            ShowPoints(Rush.CurrentKivakiPoint);
        UpdateButton();
    }

    void ShowPoints(int points)
    {
        const int Full = KivakiModeManager.KivakiGaugePointCapacity;
        int before = Math.Max(0, currentKivakiPoint);
        currentKivakiPoint = points;
        for (int i = 0; i < kivakiGauge.Count; i++)
        {
            kivakiGauge[i].SettingUpdate(Math.Clamp(points - i * Full, 0, Full), Full);
            // If Full were 100, going from 80 to 210 would give the cells 100, 100 and 10: the
            // first two get "Full", the third the look of a gain of 130.
            var cell = kivakiGauge[i].Get<Animator>();
            if (i >= before / Full && i < points / Full)
                cell?.SetTrigger("Full");
            else if (i == points / Full && cell?.Is("Wait") == true) // one gain is seen to its end
                cell.SetTrigger(Look(points - before));
        }
    }

    /// <summary>Of the gauge that fills or burns.</summary>
    static string Look(int gain) => gain switch
    {
        _ when Rush.ModeActive => "Use",
        >= GameConst.KivakiUp2StartAnimPoint => "Up2",
        >= GameConst.KivakiUp1AnimStartPoint => "Up1",
        > 0 => "Up0",
        _ => "Wait",
    };

    void UpdateButton()
    {
        var now = Rush.ModeReadyForBegin ? State.Ready : State.Wait;
        // A running rush outranks readiness, so this comes second.
        if (Rush.ModeActive)
            now = State.Run;
        if (now == state)
            return;
        state = now;
        kivakiModeButtonAnimator.SetTrigger(names[(int)now]);
    }
}
