namespace Qov;

// What the running set is, and how it began.

/// <summary>The action has come to this stage.</summary>
public sealed partial class FsmEventActionStage() : Comparison<CharacterObject>("ActionStage")
{
    [Authored] public int actionStage;

    protected override float? Value => Owner?.ActionController?.ActionStage;
    protected override float Wanted => actionStage;
}

/// <summary>The set began at this entry.</summary>
public sealed partial class FsmEventFsmEntryId() : Comparison<CharacterObject>("EntryId")
{
    [Authored] public int entryId;

    protected override float? Value => Owner?.ActionController?.CurrentActionEntryId;
    protected override float Wanted => entryId;
}

/// <summary>It answers a blow with a special skill.</summary>
public sealed partial class FsmEventCurrentActionSetSpCounter() : Condition<CharacterObject>("SpCounter")
{
    protected override bool Holds => Owner?.ActionController is { CurrentActionIsSpCounter: true };
}

/// <summary>The level of its skill; that of a bullet is the one with which it was launched.</summary>
public sealed partial class FsmEventSkillLevel() : Comparison("SkillLevel")
{
    [Authored] public int skillLevel;

    protected override float? Value => Object.Get<QovObject>() is { } owner ? LevelOf(owner) : null;
    protected override float Wanted => skillLevel;

    static int LevelOf(QovObject owner)
    {
        var slot = SkillSlotType.Attack;
        if (owner is CharacterObject character && !character.GetCurrentActionSkillSlot(out slot))
            return 1;
        return owner.Status?.GetSkillLevel(slot) ?? 1;
    }
}

/// <summary>Leads to the variation of the skill whose turn it is.</summary>
public sealed partial class FsmEventSkillBrunchId : FsmEventFireAction<CharacterObject>
{
    [Authored(Event = true)] public string[] eventNameBrunchId = [];

    public override void CheckEventFire()
    {
        if (Owner?.GetCurrentActionSkillSlot(out var slot) == true && Owner.Status?.GetCurrentSkillBrunchId(slot) is >= 0 and var id
            && id < eventNameBrunchId.Length)
            FireEvent(eventNameBrunchId[id]);
    }
}
