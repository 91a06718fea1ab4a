/*
 * Puts questions about a character, its target, its caller or the other team's leader, and answers
 * them to the state machine that runs the mind. Do reads the present state from Character or Mind
 * and hands one of the authored event names to Fire; only PMCheckNormalAttackFailed stores a
 * number instead. Several send nothing when the one they ask about is missing, so a machine that
 * waits for an answer must allow for silence.
 */
namespace Qov.AI;

/// <summary>Whether it has come near enough to its target, or to the zone that it heads for.</summary>
public sealed partial class PMCheckTargetDistance() : MindAction(Work.Always)
{
    [Authored] public Var<float> Distance;
    [Authored(Event = true)] public string storeArrivalEvent = "", storeNotArrivalEvent = "";

    protected override void Do()
    {
        // The target comes first, and the spawn zone counts only without one.
        var goal = Mind.Target?.Position ?? (Mind.TargetSpawn.Exists() ? Mind.TargetSpawn.Position : null);
        // With neither target nor zone it counts as arrived, so a mind without a goal is not left
        // walking. The distance includes height, and the limit itself is still outside: at a
        // Distance of 2, exactly 2 metres is not there yet.
        bool isThere = goal is not { } place || System.Numerics.Vector3.Distance(place, Character.Position) < Distance.In(Machine);
        Fire(isThere ? storeArrivalEvent : storeNotArrivalEvent);
    }
}

public sealed partial class PMCheckBuff() : MindAction(Work.Once)
{
    [Authored, Names("buff")] public string buffId;
    [Authored(Event = true)] public string storeEvent = "";

    protected override void Do()
    {
        // The authored name is hashed because buffs are looked up by hash. A missing buff sends no
        // event.
        if (Character.Affect.HasBuff(HashString.Create(buffId)))
            Fire(storeEvent);
    }
}

public sealed partial class PMCheckStatuePersonalId() : MindAction(Work.Once)
{
    [Authored] public int personalId;
    [Authored(Event = true)] public string storeEvent = "";

    protected override void Do()
    {
        if (Character.PersonalIdValue == personalId)
            Fire(storeEvent);
    }
}

/// <summary>Compares the stage of its action with a number.</summary>
public sealed partial class PMCheckStageValue() : MindAction(Work.Once)
{
    [Authored] public Var<int> checkValue;
    [Authored(Event = true)] public string storeEqual = "", storeGreater = "", storeLesser = "";

    protected override void Do()
    {
        // Without an action controller there is no stage to compare, and none of the three events
        // is sent.
        if (Character.ActionController is null)
            return;
        // The stage stands on the left: stage 3 against a checkValue of 2 sends storeGreater.
        Fire(Character.ActionStage.CompareTo(checkValue.In(Machine)) switch
        {
            0 => storeEqual,
            > 0 => storeGreater,
            _ => storeLesser,
        });
    }
}

/// <summary>It has gone too far from whoever has called it.</summary>
public sealed partial class PMCheckDistance4Parent() : MindAction(Work.Always)
{
    [Authored] public Var<float> Distance;
    [Authored(Event = true)] public string storeEvent = "";

    protected override void Do()
    {
        // Once the caller is gone there is nothing left to measure, so the action finishes without
        // an event.
        if (GameObjectManager.Instance.GetObject<CharacterObject>(Character.ParentCharacterHandle) is not { } parent)
            Finish();
        else if (DistanceBetween(parent, Character) > Distance.In(Machine))
            Fire(storeEvent);
    }
}

/// <summary>How many blows of this attack have hit nobody.</summary>
public sealed partial class PMCheckNormalAttackFailed() : MindAction(Work.Always)
{
    [Authored(Sets = true)] public Var<int> storeCount;

    /// <summary>
    /// Outside the normal attack, or without a controller, the count is 0, so misses of an earlier
    /// action do not show. The partner's misses are added: 2 of its own and 1 of the partner give
    /// 3.
    /// </summary>
    protected override void Do() => storeCount.Set(Machine,
        Character.ActionController?.CurrentActionId != GameConst.BattleAttackActionName ? 0
        : Character.AttackMissCountWithOutBullet + (Character.PairCharacter?.AttackMissCountWithOutBullet ?? 0));
}

/// <summary>Whoever leads the other team begins an attack, a skill or a special one.</summary>
public partial class PMIsAttacked() : MindAction(Work.Always)
{
    [Authored(Event = true)] public string storeAttack = "", storeSkill = "", storeSpSkill = "";

    /// <summary>
    /// A character on the player's side watches the enemy team, and one on any other side watches
    /// the player's. It is looked up anew in each Do, so a change of leader is followed.
    /// </summary>
    protected virtual CharacterObject? Watched => TeamManager.Instance
        .GetTeam(Character.IsCharacterSide(CharacterSide.Player) ? TeamManager.TeamType.EnemyTeam : TeamManager.TeamType.MyTeam)
        ?.GetControllerCharacter();

    protected override void Do()
    {
        // Comparing with true also covers a missing leader, for whom the call gives null.
        if (Watched?.GetCurrentActionSkillSlot(out var slot) != true)
            return;
        var skill = EnumUtil.IsSpecialSkill(slot) ? storeSpSkill : storeSkill;
        // The attack slot is tested last and overrides the choice between skill and special skill
        // made above.
        Fire(slot == SkillSlotType.Attack ? storeAttack : skill);
    }
}

/// <summary>Whether its target has it before his eyes.</summary>
public sealed partial class PMIsWatched() : MindAction(Work.Always)
{
    const float Sight = 0.35f; // the cosine of how far to either side he sees

    [Authored(Event = true)] public string storeWatched = "", storeNotWatched = "";

    protected override void Do()
    {
        if (Mind.Target is not { } target)
            return;
        // From the target to this character, with height taken out, so standing above or below him
        // does not matter.
        var way = (Character.Position - target.Position) with { Y = 0 };
        var ahead = System.Numerics.Vector3.Transform(System.Numerics.Vector3.UnitZ, target.Rotation);
        // Straight above or below, the way is zero and cannot be normalized, so that case counts
        // as watched. Otherwise 0.35 allows about 70 degrees to either side: for a target looking
        // along Z, somebody 3 aside and 3 ahead gives 0.71 and is seen, 3 aside and 1 ahead gives
        // 0.32 and is not.
        bool isWatched = way == default || System.Numerics.Vector3.Dot(ahead, System.Numerics.Vector3.Normalize(way)) > Sight;
        Fire(isWatched ? storeWatched : storeNotWatched);
    }
}

/// <summary>Its target does.</summary>
public sealed partial class PMIsTargetAttacked : PMIsAttacked
{
    /// <summary>
    /// Only the watched one differs; the events and Do are inherited. A target that is not a
    /// character becomes null and sends nothing.
    /// </summary>
    protected override CharacterObject? Watched => Character.TargetObject as CharacterObject;
}

/// <summary>Whoever strikes its target now is struck himself.</summary>
public sealed partial class PMIsTargetCounterState() : MindAction(Work.Once)
{
    [Authored(Event = true)] public string storeCounter = "", storeNotCounter = "";

    protected override void Do()
    {
        // A target without an AttackReceiver, or no target, sends neither event.
        if (Character.TargetObject?.Get<AttackReceiver>() is { ReceiveStatus: var status })
            Fire(status is AttackReceiver.Status.Counter or AttackReceiver.Status.CounterType2 ? storeCounter : storeNotCounter);
    }
}
