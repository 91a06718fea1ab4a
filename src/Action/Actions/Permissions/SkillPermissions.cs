namespace Qov;

/// <summary>Its skill doesn't recharge while it still runs.</summary>
public sealed partial class SetSkipSkillCoolTimeUpdate : InstantAction<CharacterObject>
{
    SkillSlotType? skipped;

    protected override void Enter(CharacterObject character)
    {
        bool isSkill = character.ActionController is { CurrentActionIsSkill: true };
        skipped = isSkill && character.GetCurrentActionSkillSlot(out var slot) ? slot : null;
        Skip(character, true);
    }

    /// <summary>The next set may have begun already: what was held goes on, whatever runs now.</summary>
    protected override void Exit(CharacterObject character) => Skip(character, false);

    void Skip(CharacterObject character, bool skip)
    {
        if (skipped is { } slot)
            character.Status?.SetSkillCoolTimeUpdateSkip(slot, skip);
    }
}

/// <summary>Chooses between whom it is going to warp.</summary>
public sealed partial class SetupRandomTargetWarp : InstantAction<CharacterObject>
{
    [Authored] public int targetCount;
    [Authored] public float range = 0;

    /// <summary>Around the other one of its pair.</summary>
    [Authored] public bool searchFromPair;

    protected override void Enter(CharacterObject character) => character.RandomTargetWarp?.Setup(targetCount, range, searchFromPair);
}

/// <summary>So much fear it spreads.</summary>
public sealed partial class SetFearPoint : InstantAction<CharacterObject>
{
    [Authored] public int fearPoint;

    protected override void Enter(CharacterObject character) => character.FearStage?.SetFearPoint(fearPoint);
}

/// <summary>Throws no shadow.</summary>
public sealed partial class SetCastShadowOff : InstantAction<CharacterObject>
{
    protected override void Enter(CharacterObject character) => character.SetCastShadowOffTillActionSetEnd(true);
    protected override void Exit(CharacterObject character) => character.SetCastShadowOffTillActionSetEnd(false);
}
