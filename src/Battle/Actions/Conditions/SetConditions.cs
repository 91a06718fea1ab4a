using static GwSystem.GwUtil.MathUtil;

namespace Qov;

// What the running set is, and how it began.

/// <summary>The action has come to this stage.</summary>
public sealed partial class FsmEventActionStage() : Condition("ActionStage")
{
    [Authored] public CompareType compareType = CompareType.Equal;
    [Authored] public int actionStage;

    protected override bool Holds =>
        Character?.ActionController is { } controller && Compare(compareType, controller.ActionStage, actionStage);
}

/// <summary>The set began at this entry.</summary>
public sealed partial class FsmEventFsmEntryId() : Condition("EntryId")
{
    [Authored] public CompareType compareType = CompareType.Equal;
    [Authored] public int entryId;

    protected override bool Holds =>
        Character?.ActionController is { } controller && Compare(compareType, controller.CurrentActionEntryId, entryId);
}

/// <summary>It answers a blow with a special skill.</summary>
public sealed partial class FsmEventCurrentActionSetSpCounter() : Condition("SpCounter")
{
    protected override bool Holds => Character?.ActionController is { CurrentActionIsSpCounter: true };
}

/// <summary>The level of its skill; that of a bullet is the one with which it was launched.</summary>
public sealed partial class FsmEventSkillLevel() : Condition("SkillLevel")
{
    [Authored] public int skillLevel;
    [Authored] public CompareType compareType = CompareType.Equal;

    protected override bool Holds => Object.Get<QovObject>() is { } owner && Compare(compareType, LevelOf(owner), skillLevel);

    static int LevelOf(QovObject owner)
    {
        var slot = SkillSlotType.Attack;
        if (owner is CharacterObject character && !character.GetCurrentActionSkillSlot(out slot))
            return 1;
        return owner.Status?.GetSkillLevel(slot) ?? 1;
    }
}

/// <summary>Leads to the variation of the skill whose turn it is.</summary>
public sealed partial class FsmEventSkillBrunchId : FsmEventFireAction
{
    [Authored(Event = true)] public string[] eventNameBrunchId = [];

    public override void CheckEventFire()
    {
        if (Character?.GetCurrentActionSkillSlot(out var slot) == true && Character.Status?.GetCurrentSkillBrunchId(slot) is >= 0 and var id
            && id < eventNameBrunchId.Length)
            FireEvent(eventNameBrunchId[id]);
    }
}

/// <summary>The statue's rarity.</summary>
public sealed partial class FsmEventRarity() : Condition("Rarity")
{
    [Authored] public CompareType compareType = CompareType.Equal;
    [Authored] public int rarity;

    protected override bool Holds =>
        (Character?.Status is { } status ? (int)status.GetRarity() : Proxy?.Rare) is { } own && Compare(compareType, own, rarity);
}
