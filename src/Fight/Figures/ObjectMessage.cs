namespace Qov;

/// <summary>A component that hears what is told to its object.</summary>
public interface ObjectMessageReceiver
{
    /// <summary>Look at the type of what comes: <c>if (data is DealDamageMessageData hit)</c>. What doesn't fit isn't meant for
    /// you.</summary>
    void OnMessageRecieve<T>(ObjectMessage.Type messageType, T data);
}

/// <summary>How the components of an object talk to each other. All have heard it when the send returns, those of hidden children
/// too.</summary>
public static class ObjectMessage
{
    public enum Type
    {
        DeleteUnit, ActionSetChanged, AnimationChanged, AttackDealt, AttackReceived, CharacterObjectStartDone = 6, DealDamage, HpRecover,
        BeginUnderPlayerControl, EndUnderPlayerContorl, CharacterVisibilitySwitched, CreateActionObject, DeadDisappear, KnockOut,
        ActionStageChanged = 16,
        BeginPause, EndPause, BulletIgnite = 20, SlipDamage, BeginTimeStop, EndTimeStop, TimeStopStatusReceived, TimeStopStatusRemoved,
        Kill = 27,
        BulletOwnerDamageReaction, CounterSucceed = 30, AttackMissed, MagneticForceLevelChanged, FamiliarGaugeStepIncreased,
        HighModeChanged, GrudgeEnergyChanged,
        ExpertStageChanged, FearStageChanged, FearPointGet, ShowFearSign, BattleBackToSaveTime, StopMotionFrameEvent,
    }

    /// <summary>For messages that carry nothing.</summary>
    public readonly record struct Nothing;

    // A receiver may send on while it hears: each send in the middle of others has a list of its own.
    static readonly List<List<ObjectMessageReceiver>> lists =
        [.. Enumerable.Range(0, 8).Select(static _ => new List<ObjectMessageReceiver>(32))];
    static int depth;

    public static void SendMessage(Type type, SceneObject target) => SendMessage(type, target, default(Nothing));

    public static void SendMessage<T>(Type type, SceneObject target, T data)
    {
        if (depth == lists.Count)
            lists.Add([]);
        var receivers = lists[depth++];
        try
        {
            target.Collect(receivers);
            foreach (var receiver in receivers)
                receiver.OnMessageRecieve(type, data);
        }
        finally
        {
            receivers.Clear();
            depth--;
        }
    }
}
