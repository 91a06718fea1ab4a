namespace Qov;

// What the running set is, and how it began.

/// <summary>The action has come to this stage.</summary>
public sealed partial class FsmEventActionStage() : Comparison("ActionStage")
{
    [Authored] public int actionStage;

    protected override float? Value => Character?.ActionController?.ActionStage;
    protected override float Wanted => actionStage;
}

/// <summary>The set began at this entry.</summary>
public sealed partial class FsmEventFsmEntryId() : Comparison("EntryId")
{
    [Authored] public int entryId;

    protected override float? Value => Character?.ActionController?.CurrentActionEntryId;
    protected override float Wanted => entryId;
}

/// <summary>It answers a blow with a special skill.</summary>
public sealed partial class FsmEventCurrentActionSetSpCounter() : Condition("SpCounter")
{
    protected override bool Holds => Character?.ActionController is { CurrentActionIsSpCounter: true };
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
public sealed partial class FsmEventRarity() : Comparison("Rarity")
{
    [Authored] public int rarity;

    protected override void OnEnter()
    {
        base.OnEnter();
        Finish(); // it is asked on, but nobody waits for it
    }

    protected override float? Value => Character?.Status is { } status ? (int)status.GetRarity() : Proxy?.Rare;
    protected override float Wanted => rarity;
}
