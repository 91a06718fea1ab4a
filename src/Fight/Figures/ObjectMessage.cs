using System.Diagnostics.CodeAnalysis;
using System.Runtime.CompilerServices;

namespace Qov;

/// <summary>A component that hears what is told to its object.</summary>
public interface ObjectMessageReceiver
{
    /// <summary>Look at the type of what comes: <c>if (data.Is(out DealDamageMessageData hit))</c>. What doesn't fit isn't meant for
    /// you.</summary>
    void OnMessageRecieve(ObjectMessage.Type messageType, ObjectMessage.Data data);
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

    /// <summary>
    /// What a message carries, of any type and without a box. Its receivers aren't generic: the runtime would keep a table of all their
    /// methods and types, which grew by 24 KB in the midst of one fight in four.
    /// </summary>
    public readonly ref struct Data
    {
        readonly ref byte place;
        readonly System.Type? type;
        readonly object? item;

        Data(ref byte place, System.Type? type, object? item)
        {
            this.place = ref place;
            this.type = type;
            this.item = item;
        }

        public static Data Of<T>(ref T data) => typeof(T).IsValueType
            ? new(ref Unsafe.As<T, byte>(ref data), typeof(T), null) : new(ref Unsafe.NullRef<byte>(), null, data);

        public T? As<T>() where T : class => item as T;

        public bool Is<T>([MaybeNullWhen(false)] out T data)
        {
            if (type == typeof(T))
            {
                data = Unsafe.As<byte, T>(ref place);
                return true;
            }
            data = item is T found ? found : default;
            return item is T;
        }
    }

    // A receiver may send on while it hears: each send in the middle of others has a list of its own.
    static readonly List<List<ObjectMessageReceiver>> lists =
        [.. Enumerable.Range(0, 8).Select(static _ => new List<ObjectMessageReceiver>(32))];
    static int depth;

    public static void SendMessage(Type type, SceneObject target) => SendMessage(type, target, default(Data));

    public static void SendMessage<T>(Type type, SceneObject target, T data) => SendMessage(type, target, Data.Of(ref data));

    public static void SendMessage(Type type, SceneObject target, Data data)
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
