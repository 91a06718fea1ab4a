/*
 * Steps and tests that a figure's state machine runs for its CharacterProxy. The instant actions
 * do their work in Enter and reach other figures through CharacterProxyManager, by the handles the
 * acting proxy holds. The event classes turn battle state into a named event or a yes or no, so
 * content can branch on it without code. Nothing is kept between calls: owner, manager and battle
 * are looked up anew, and a missing owner or battle is tested for where it is used.
 */
namespace Qov.dtbattle;

/// <summary>Its targets play a clip.</summary>
public sealed partial class DoActionTargets : InstantAction<CharacterProxy>
{
    [Authored, Names("clip")] public string animationName = "";
    [Authored] public bool loop;
    [Authored] public float playSpeed = 1, transitionSec = 0;

    protected override void Enter(CharacterProxy proxy)
    {
        // A target whose proxy can't be found is passed over; the rest still play the clip.
        foreach (var target in proxy.CurrentActionSetTargetHandleList)
            CharacterProxyManager.Instance.GetCharacterProxy(target)?.DoAction(new(animationName, loop, playSpeed, transitionSec, false));
    }
}

/// <summary>All others who still stand go back to waiting, and nothing flies any more.</summary>
public sealed partial class DoIdleTargets : InstantAction<CharacterProxy>
{
    protected override void Enter(CharacterProxy proxy)
    {
        foreach (var other in CharacterProxyManager.Instance.Proxies.ToArray()) // who waits may leave with that
        {
            // Bullets go before the test below, so even the acting figure, its pair and the dead
            // lose theirs.
            other.KillBullets();
            // The acting figure and its pair keep their action, as do hidden figures and those
            // with a special attribute. One without a Fighter doesn't count as dead and may go
            // idle.
            if (other != proxy && other.Handle != proxy.CurrentActionSetPairHandle && other.Fighter is not { IsDead: true }
                && other is { visibleFlag: true, Attribute: CharacterAttribute.Default, SubAttribute: CharacterSubAttribute.None })
                other.OnActionIdle();
        }
        CameraManagerProxy.CurrentManager?.ResetShake();
    }
}

/// <summary>Whose side it is on.</summary>
public sealed partial class FsmEventDtCharacterSide : FsmEventFireAction<CharacterProxy>
{
    [Authored(Event = true)] public string eventNamePlayerSide = "Player", eventNameEnemySide = "Enemy";

    public override void CheckEventFire()
    {
        // Without an owner or a battle no event is fired. Whatever isn't TeamType.Enemy, even a
        // handle of no team, takes the player's event.
        if (Owner is not null && BattleProxy.BattleManager is { } battle)
            FireEvent(battle.teamManager.GetTeamType(Owner.Handle) == TeamType.Enemy ? eventNameEnemySide : eventNamePlayerSide);
    }
}

/// <summary>How its skill is announced.</summary>
public sealed partial class FsmEventDtSkillAppealType : FsmEventFireAction<CharacterProxy>
{
    [Authored(Event = true)] public string eventNameA = "Appeal_A", eventNameA2 = "Appeal_A2", eventNameB = "Appeal_B";
    [Authored(Event = true)] public string eventNameB2 = "Appeal_B2", eventNameC = "Appeal_C", eventNameC2 = "Appeal_C2";
    [Authored(Event = true)] public string eventNameD = "Appeal_D", eventNameD2 = "Appeal_D2", eventNameFinish = "Finish";

    /// <summary>
    /// The null arm must stay apart from the last one: without it, a missing owner would fall
    /// through to eventNameFinish, which is meant for appeal types outside the eight named.
    /// </summary>
    public override void CheckEventFire() => FireEvent(Owner?.CurrentSkillAppealType switch
    {
        null => "",
        DTSkillAppealType.A => eventNameA,
        DTSkillAppealType.A2 => eventNameA2,
        DTSkillAppealType.B => eventNameB,
        DTSkillAppealType.B2 => eventNameB2,
        DTSkillAppealType.C => eventNameC,
        DTSkillAppealType.C2 => eventNameC2,
        DTSkillAppealType.D => eventNameD,
        DTSkillAppealType.D2 => eventNameD2,
        _ => eventNameFinish,
    });
}

/// <summary>Somebody among those who are meant is of this kind.</summary>
public sealed partial class FsmEventIsStatueAttribute() : Condition<CharacterProxy>("AttributeHit")
{
    [Authored] public DTActionTargetType Target = DTActionTargetType.NONE;
    [Authored] public StatueAttributeType AttributeType = StatueAttributeType.None;

    protected override bool Holds
    {
        get
        {
            var proxies = CharacterProxyManager.Instance;
            // The first match settles it. No owner, no targets or only vanished proxies give
            // false, as a missing proxy yields null, which isn't true.
            if (Owner is not null)
                foreach (var who in proxies.GetActionTargetList(Owner.Handle, Target))
                    if (proxies.GetCharacterProxy(who)?.HasStatueAttribute(AttributeType) == true)
                        return true;
            return false;
        }
    }
}

/// <summary>Time is being skipped, and one sees it.</summary>
public sealed partial class FsmEventIsTimeSkipEffect() : Condition<CharacterProxy>("TimeSkipEffect")
{
    /// <summary>
    /// Comparing with true turns a missing battle into false.
    /// </summary>
    protected override bool Holds => Owner is not null && BattleProxy.BattleManager?.timeSkipManager.IsPlayEffect() == true;
}

/// <summary>Nobody but it and its targets is seen, or all are again.</summary>
public sealed partial class DoSetOtherVisibility : InstantAction<CharacterProxy>
{
    public enum Visibility { INVISIBLE, VISIBLE }

    [Authored] public Visibility visibility = Visibility.INVISIBLE;

    /// <summary>
    /// The handle names the figure whose view this is; entering it again with VISIBLE lifts what
    /// INVISIBLE did.
    /// </summary>
    protected override void Enter(CharacterProxy proxy) =>
        CharacterProxyManager.Instance.SetOtherVisibled(proxy.Handle, visibility == Visibility.VISIBLE);
}
