using Qov;

namespace GwSystem.GwMotora;

/// <summary>
/// A condition of a state: it sends its machine an event when it holds, once in each state. The owner's controller asks, after the clip has
/// advanced; the machine never does.
/// </summary>
public abstract partial class FsmEventFireAction : GameAction
{
    /// <summary>Ask also in the moment in which the state is entered.</summary>
    [Authored] public bool checkNow;

    /// <summary>One of those that are being asked has fired. It can't say so itself: its event may lead back to its own state.</summary>
    static bool hasFired;

    string firedEventName = "";

    public bool EventFired => firedEventName != "";

    /// <summary>It is also asked while its character stands in a hit stop.</summary>
    public virtual bool CheckInActionPause => false;

    /// <summary>Calls <see cref="FireEvent"/> if the condition holds.</summary>
    public abstract void CheckEventFire();

    protected void FireEvent(string? eventName)
    {
        if (string.IsNullOrEmpty(eventName))
            return;
        hasFired = true;
        firedEventName = eventName;
        Machine.SendEvent(eventName);
    }

    protected override void OnEnter()
    {
        firedEventName = "";
        base.OnEnter();
        if (checkNow)
            CheckEventFire();
    }

    /// <summary>Asks the conditions of a machine's state in their order, until one has fired.</summary>
    public static void Sweep(StateMachine machine, bool actionPause)
    {
        hasFired = false;
        foreach (var action in machine.ActiveActions)
        {
            if (action is not FsmEventFireAction { Enabled: true, EventFired: false } condition
                || actionPause && !condition.CheckInActionPause)
                continue;
            condition.CheckEventFire();
            if (hasFired)
                return;
        }
    }
}

/// <summary>Sends one of several events, each with its share in percent.</summary>
public sealed partial class FsmEventRandom : StateAction
{
    [Authored(Event = true)] public string[] eventNames = [];
    [Authored] public int[] probability = [];

    protected override void OnEnter()
    {
        if (eventNames.Length == 0 || probability.Length == 0)
            return;
        int roll = Random.Shared.Range(0, 98);
        for (int i = 0; i < probability.Length; i++)
        {
            roll -= probability[i];
            if (roll >= 0)
                continue;
            Machine.SendEvent(eventNames[Math.Min(i, eventNames.Length - 1)]);
            break;
        }
        Finish();
    }
}
