namespace Qov;

// What has become of its blows, and of those of others.

/// <summary>It has countered a blow.</summary>
public sealed partial class FsmEventCounterSucceed() : Condition("CounterSucceed")
{
    protected override bool Holds => Object.Get<AttackReceiver>() is { CounterSucceed: true };
}

/// <summary>What it has learned makes its blows wider.</summary>
public sealed partial class FsmEventAttackAreaExtended() : Comparison<CharacterObject>("AttackAreaExtended")
{
    [Authored] public int extendLevel;

    protected override float? Value => BattleUtility.GetStatueMainCharacter(Owner)?.ExpertStage?.AttackAreaExtendLevel;
    protected override float Wanted => extendLevel;
}

/// <summary>It is held or down, or it isn't.</summary>
public sealed partial class FsmEventStanAffect() : Condition<CharacterObject>("StanAffect")
{
    public enum StanAffectType { BIND, PARALYSIS, DOWN }

    /// <summary>No: the event comes as long as nothing holds it.</summary>
    [Authored] public bool checkStanExist;
    [Authored] public StanAffectType affectType = StanAffectType.BIND;

    protected override bool Holds => checkStanExist == (Owner?.Affect?.HasBaseAffect(affectType switch
    {
        StanAffectType.PARALYSIS => BaseAffectType.BASE_STN_BIRI,
        StanAffectType.DOWN => BaseAffectType.BASE_STN_WO,
        _ => BaseAffectType.BASE_STN_BOND,
    }) == true);
}
