using System.Numerics;

namespace Qov.dtbattle;

/// <summary>
/// A way or turn of the turn battle. It begins when its set is taken up, so a set has one of each at most, and tells its end by an event.
/// </summary>
public abstract partial class TurnMove : FsmEventFireAction<CharacterProxy>
{
    [Authored(Event = true)] public string moveEndEventName = "MoveEnd";

    bool moveEnd;

    /// <returns>True at its end.</returns>
    protected abstract bool Go(CharacterProxy proxy, float seconds);

    protected override void OnEnter()
    {
        Go();
        base.OnEnter();
    }

    protected override void OnUpdate() => Go();

    void Go() => moveEnd = moveEnd || Owner is null || Go(Owner, Clock.Delta);

    public override void CheckEventFire()
    {
        if (moveEnd)
            FireEvent(moveEndEventName);
    }

    /// <summary>A numbered place of the area, seen from its own side.</summary>
    private protected static Vector3 PlaceOf(CharacterProxy proxy, int targetPoint) =>
        CharacterProxyManager.Instance.GetTeamAreaPosition(targetPoint,
            BattleProxy.BattleManager?.characterManager.GetCharacter(proxy.Handle)?.Member?.teamType ?? TeamType.Player);
}

/// <summary>To where the skill wants it.</summary>
public partial class DoDtTargetMove : TurnMove
{
    [Authored] public DTBattleTargetMoveType moveType = DTBattleTargetMoveType.Speed;

    /// <summary>Metres a second, or seconds.</summary>
    [Authored] public float moveValue;

    protected virtual Vector3 Target(CharacterProxy proxy) => proxy.CurrentMoveTargetPosition;

    protected override void Setup(CharacterProxy proxy) => proxy.StartActionMoveTarget(moveType, moveValue, Target(proxy));
    protected override bool Go(CharacterProxy proxy, float seconds) => proxy.UpdateActionMoveTarget(seconds);
}

public sealed partial class DoDtTargetMoveAreaPos : DoDtTargetMove
{
    [Authored] public int targetPoint;

    protected override Vector3 Target(CharacterProxy proxy) => PlaceOf(proxy, targetPoint);
}

/// <summary>Back to where it stands in its team.</summary>
public sealed partial class DoDtTargetMoveInitial : DoDtTargetMove
{
    protected override Vector3 Target(CharacterProxy proxy) => proxy.StartPosition;
}

/// <summary>Turns to its target.</summary>
public partial class DoDtTargetRoll : TurnMove
{
    /// <summary>Degrees a second.</summary>
    [Authored] public float speed;

    protected override void Setup(CharacterProxy proxy) => proxy.StartActionRollTarget(speed);
    protected override bool Go(CharacterProxy proxy, float seconds) => proxy.UpdateActionRollTarget(seconds, reverse: false);
}

/// <summary>Turns its back on it.</summary>
public sealed partial class DoDtTargetRollReverse : DoDtTargetRoll
{
    protected override bool Go(CharacterProxy proxy, float seconds) => proxy.UpdateActionRollTarget(seconds, reverse: true);
}

public sealed partial class DoDtTargetRollAreaPos : DoDtTargetRoll
{
    [Authored] public int targetPoint;

    protected override void Setup(CharacterProxy proxy) => proxy.StartActionRollAreaPos(speed, PlaceOf(proxy, targetPoint));
}

/// <summary>Turns as it stands in its team.</summary>
public sealed partial class DoDtTargetRollInitial : DoDtTargetRoll
{
    [Authored] public DTBattleDirectType directType = DTBattleDirectType.Normal;

    protected override void Setup(CharacterProxy proxy) => proxy.StartActionRollInitial(speed, directType);
    protected override bool Go(CharacterProxy proxy, float seconds) => proxy.UpdateActionRollInitial(seconds);
}
