/*
 * Turns the state of the battle into named events on which an action set can branch. The classes
 * for distance, side and turn ask the proxy once in Setup and keep the answer, and their
 * CheckEventFire only picks the name for it. The others ask the proxy, its fighter or the managers
 * anew at each check. Some choose between names and so answer either way, while others fire a
 * single name and keep silent as long as their condition doesn't hold.
 */
using System.Numerics;
using static Qov.BaseAffectType;

namespace Qov.dtbattle;

// Conditions of the turn battle's action sets. What they ask about the way to the target is settled when their set is taken up.

/// <summary>How far it is to where the skill wants it.</summary>
public partial class FsmEventDtTargetLength : FsmEventFireAction<CharacterProxy>
{
    /// <summary>
    /// RangeNon is also the name for any range that the switch below doesn't list.
    /// </summary>
    [Authored(Event = true)] public string eventNameRangeNon = "RangeNon", eventNameRangeVeryNear = "RangeVeryNear";
    [Authored(Event = true)] public string eventNameRangeNear = "RangeNear", eventNameRangeFar = "RangeFar";
    [Authored(Event = true)] public string eventNameRangeVeryFar = "RangeVeryFar";

    /// <summary>
    /// Kept from Setup, so the answer stays the same though the fighters move while the set runs.
    /// </summary>
    DTBattleRangeType range;

    /// <summary>
    /// Setup hands this to the proxy's range query, so a derived class changes the measure without
    /// touching the events.
    /// </summary>
    protected virtual bool IsMoveSkillParam => false;

    protected override void Setup(CharacterProxy proxy) => range = proxy.GetTargetRangeType(IsMoveSkillParam);

    public override void CheckEventFire() => FireEvent(range switch
    {
        DTBattleRangeType.VeryNear => eventNameRangeVeryNear,
        DTBattleRangeType.Near => eventNameRangeNear,
        DTBattleRangeType.Far => eventNameRangeFar,
        DTBattleRangeType.VeryFar => eventNameRangeVeryFar,
        _ => eventNameRangeNon,
    });
}

/// <summary>The same for skills that move by themselves.</summary>
public sealed partial class FsmEventDtTargetLengthMoveSkill : FsmEventDtTargetLength
{
    /// <summary>
    /// Changes only what the base Setup asks for; the stored range and the event names work as in
    /// the base.
    /// </summary>
    protected override bool IsMoveSkillParam => true;
}

/// <summary>Whether that lies before or behind it.</summary>
public sealed partial class FsmEventDtTargetFrontBack : FsmEventFireAction<CharacterProxy>
{
    [Authored(Event = true)] public string eventNameFront = "Front", eventNameBack = "Back";

    DTBattleMoveDirectType side;

    protected override void Setup(CharacterProxy proxy) => side = proxy.GetTargetFrontBackType();
    /// <summary>
    /// Only Back fires the back event, so any other value counts as front.
    /// </summary>
    public override void CheckEventFire() => FireEvent(side == DTBattleMoveDirectType.Back ? eventNameBack : eventNameFront);
}

/// <summary>Which way it must turn for it.</summary>
public sealed partial class FsmEventDtTargetRoll : FsmEventFireAction<CharacterProxy>
{
    [Authored(Event = true)] public string eventNameNon = "Non", eventNameLeft = "Left", eventNameRight = "Right";

    DTBattleMoveDirectType side;

    protected override void Setup(CharacterProxy proxy) => side = proxy.GetTargetRollType();

    /// <summary>
    /// Left and Right have their own events. Every other value, Back among them, fires the Non
    /// event.
    /// </summary>
    public override void CheckEventFire() => FireEvent(side switch
    {
        DTBattleMoveDirectType.Left => eventNameLeft,
        DTBattleMoveDirectType.Right => eventNameRight,
        _ => eventNameNon,
    });
}

/// <summary>Whether its target is out of the skill's reach.</summary>
public sealed partial class FsmEventDtAdjustPosType : FsmEventFireAction<CharacterProxy>
{
    /// <summary>
    /// Approach means that the target is too far away, Depart that it is within the range.
    /// </summary>
    [Authored(Event = true)] public string eventNameApproach = "Approach", eventNameDepart = "Depart";

    public override void CheckEventFire()
    {
        var own = Owner?.GetCharacterObject();
        // Without an owner the default handle is looked up; the null checks below then keep the
        // condition silent.
        var target = CharacterProxyManager.Instance.GetObject(Owner?.CurrentActionSetTargetHandle ?? default, ObjectType.Character);
        // The limit itself counts as in range: with a range of 3, a distance of 3 fires Depart and
        // 3.1 fires Approach. If either model is missing, neither event fires.
        if (Owner is not null && own is not null && target is not null)
            FireEvent(Vector3.Distance(own.Position, target.Position) > Owner.CurrentSkillRange ? eventNameApproach : eventNameDepart);
    }
}

/// <summary>All enemies but itself have ended what they did.</summary>
public sealed partial class FsmEventDtAllActionWait : FsmEventFireAction<CharacterProxy>
{
    [Authored(Event = true)] public string eventName = "ActionEnd";

    public override void CheckEventFire()
    {
        // There is no event for the waiting case, so a set that must not wait on the others needs
        // another way out.
        if (Owner is not null && CharacterProxyManager.Instance.IsAllActionIdle(Owner.Handle))
            FireEvent(eventName);
    }
}

/// <summary>Compares a value of the character with a number, or with its plain value in percent.</summary>
public sealed partial class FsmEventDtGetStatueStatus : FsmEventFireAction<CharacterProxy>
{
    public enum StatusType { Hp, HpMax, Atk, AtkStatue, Def, DefStatue, Speed, SpeedStatue, HitRate, HitRateStatue, Evasion, EvasionStatue }
    public enum ValueType { Number, Percent }

    [Authored] public StatusType statusType = StatusType.Hp;
    [Authored] public ValueType valueType = ValueType.Number;
    /// <summary>
    /// Read as a plain number or as a percentage, depending on valueType; 50 with Hp and Percent
    /// asks for half of the maximum.
    /// </summary>
    [Authored] public int value;
    [Authored(Event = true)] public string eventNameHigher = "Higher", eventNameLower = "Lower";

    public override void CheckEventFire()
    {
        // An equal value counts as higher. Without a fighter the answer is lower, so one of the
        // two events fires at each check.
        bool isHigher = Owner?.Fighter is { } fighter && Measure(fighter) >= value;
        FireEvent(isHigher ? eventNameHigher : eventNameLower);
    }

    /// <summary>
    /// Number gives the current value alone. Percent sets it against its plain value: an attack of
    /// 150 over a plain 120 gives 125, so a value of 125 still fires the higher event.
    /// </summary>
    double Measure(Character fighter)
    {
        var (now, plain) = Values(fighter);
        if (valueType == ValueType.Number)
            return now;
        // A plain value of zero gives 0 percent, where the division would give infinity or NaN.
        return plain == 0 ? 0 : now * 100 / plain;
    }

    (double Now, double Plain) Values(Character fighter)
    {
        var status = fighter.Status;
        var plain = status.Parameter.Statue;
        // Pairs each type with the value that counts as its 100 percent. HpMax and the types
        // ending in Statue are paired with themselves, so in percent they give 100, or 0 if the
        // value is zero.
        return statusType switch
        {
            StatusType.Hp => (status.Hp, status.MaxHp),
            StatusType.HpMax => (status.MaxHp, status.MaxHp),
            StatusType.Atk => (status.Offense, plain.atk),
            StatusType.AtkStatue => (plain.atk, plain.atk),
            StatusType.Def => (status.Defense, plain.def),
            StatusType.DefStatue => (plain.def, plain.def),
            StatusType.Speed => (status.Speed, plain.speed),
            StatusType.SpeedStatue => (plain.speed, plain.speed),
            StatusType.HitRate => (status.HitRate, plain.hitrate),
            StatusType.HitRateStatue => (plain.hitrate, plain.hitrate),
            StatusType.Evasion => (status.Evasion, plain.evasion),
            StatusType.EvasionStatue => (plain.evasion, plain.evasion),
            _ => default,
        };
    }
}

/// <summary>Small models have sets of their own.</summary>
public sealed partial class FsmEventDtHeight : FsmEventFireAction<CharacterProxy>
{
    [Authored(Event = true)] public string eventNameNormal = "HeightNormal", eventNameSmall = "HeightSmall";

    /// <summary>
    /// Only Small has its own event; any other height, or a missing owner, fires the normal one.
    /// </summary>
    public override void CheckEventFire() =>
        FireEvent(Owner?.GetHeightType() == DTBattleHeightType.Small ? eventNameSmall : eventNameNormal);
}

/// <summary>Somebody among those who are meant has a buff.</summary>
public sealed partial class FsmEventIsDtBuff : FsmEventFireAction<CharacterProxy>
{
    /// <summary>
    /// Chooses whom GetActionTargetList returns, as seen from the owner.
    /// </summary>
    [Authored] public DTActionTargetType Target = DTActionTargetType.TEAM_MINE;
    [Authored] public string buffId = "";
    [Authored(Event = true)] public string eventName = "EnableBuff", eventNameNon = "DisableBuff";

    public override void CheckEventFire()
    {
        var proxies = CharacterProxyManager.Instance;
        // The buffs are asked for by hash, which is worked out once before the loop.
        int id = HashString.Hash(buffId);
        // Becomes true with the first one who has the buff and stays so. An empty list, a missing
        // owner or a handle without a proxy counts as not having it, and the Non event then fires.
        bool hasIt = false;
        if (Owner is not null)
            foreach (var who in proxies.GetActionTargetList(Owner.Handle, Target))
                hasIt |= proxies.GetCharacterProxy(who)?.HasBuff(id) == true;
        FireEvent(hasIt ? eventName : eventNameNon);
    }
}

/// <summary>The others have somebody who keeps it from skipping time.</summary>
public sealed partial class FsmEventIsTimeSkipCansel : FsmEventFireAction<CharacterProxy>
{
    [Authored(Event = true)] public string eventName = "TimeSkipCansel";

    public override void CheckEventFire()
    {
        // The comparison with true turns a missing battle manager into a no. The event fires only
        // on a yes, and no other name tells of a no.
        if (Owner is not null && BattleProxy.BattleManager?.timeSkipManager.IsTimeSkipCanselEnemyTeam(Owner.Handle) == true)
            FireEvent(eventName);
    }
}

/// <summary>The others skip time.</summary>
public sealed partial class FsmEventIsTimeSkipEnemyUsing : FsmEventFireAction<CharacterProxy>
{
    [Authored(Event = true)] public string eventName = "TimeSkipEnemyUsing";

    public override void CheckEventFire()
    {
        // Asks about the enemy team as seen from the owner's handle. Without an owner or a battle
        // manager it keeps silent.
        if (Owner is not null && BattleProxy.BattleManager?.timeSkipManager.IsTimeSkipEnemyTeam(Owner.Handle) == true)
            FireEvent(eventName);
    }
}
