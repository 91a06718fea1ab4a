namespace Qov.dtbattle;

/// <summary>Says that the running set has done its work. The battle waits for this.</summary>
[EndsActionSet]
public sealed partial class DoSetDtCurrentActionSetDone : GameAction<CharacterProxy>
{
    public enum DelayType { None, Custom, Small, Medium, Large }

    [Authored] public DelayType delayType = DelayType.Small;
    [Authored] public float customDelaySec = 0;

    float delaySecWork;

    protected override void OnEnter() => delaySecWork = delayType switch
    {
        DelayType.Custom => customDelaySec,
        DelayType.Small => 0.2f,
        DelayType.Medium => 0.4f,
        DelayType.Large => 0.8f,
        _ => 0,
    };

    protected override void OnUpdate()
    {
        if (delaySecWork > 0 && (delaySecWork -= Clock.Delta) > 0)
            return;
        Owner?.SetCurrentActionSetDone();
        Finish();
    }
}

/// <summary>Splits the damage of the skill into its hits, each so many percent.</summary>
public sealed partial class SetDtAttackHitInfo : GameAction<CharacterProxy>
{
    [Authored] public int[] damageDivideRate = [];
    [Authored] public bool isCreateCharacterSkill;

    protected override void Enter(CharacterProxy proxy) => proxy.SetSkillDamageDivideRate(damageDivideRate, isCreateCharacterSkill);
}

/// <summary>Ends the skill if nothing can hurt its target.</summary>
public sealed partial class DoChangeTimeSkipCounter : GameAction<CharacterProxy>
{
    protected override void Enter(CharacterProxy proxy) => proxy.ExecSkillCanselInvalidAtk();
}

/// <summary>He can't skip time: shows at whom that lies.</summary>
public sealed partial class DoShowTimeKeeper : InstantAction<CharacterProxy>
{
    protected override void Enter(CharacterProxy proxy)
    {
        if (BattleProxy.BattleManager is { } battle && battle.timeSkipManager.GetTimeKeeperAgainst(proxy.Handle) is { Valid: true } keeper)
            battle.ShowHud(BattleUIEventType.ShowBuffResist, new BattleUICommand { handle = keeper });
    }
}

public sealed partial class DoSetTimeSkip : InstantAction<CharacterProxy>
{
    public enum Status { Begin, End }

    [Authored] public Status status = Status.Begin;
    [Authored] public float time = 0;

    protected override void Enter(CharacterProxy proxy)
    {
        var skips = BattleProxy.BattleManager?.timeSkipManager;
        if (status == Status.Begin)
            skips?.OnPlayEffect(proxy.Handle, time);
        else
            skips?.OnStopEffect();
    }
}
