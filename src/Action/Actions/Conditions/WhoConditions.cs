namespace Qov;

// Who it is.

/// <summary>Which of the person's statues.</summary>
public sealed partial class FsmEventStatueClassificationId() : Comparison<CharacterObject>("StatueClassId")
{
    [Authored] public int classificationId;

    protected override float? Value => Owner?.ClassificationIdValue;
    protected override float Wanted => classificationId;
}

public sealed partial class FsmEventIsSupportCharacter() : Condition<CharacterObject>("SupportCharacter")
{
    protected override bool Holds => Owner?.IsCharacterAttribute(CharacterAttribute.Support) == true;
}

public sealed partial class FsmEventIsMapGimmickCharacter() : Condition<CharacterObject>("MapGimmick")
{
    protected override bool Holds => Owner?.IsCharacterAttribute(CharacterAttribute.MapGimmick) == true;
}

/// <summary>Whose side it is on. Against other players everybody fights as a player.</summary>
public sealed partial class FsmEventCharacterSide : FsmEventFireAction<CharacterObject>
{
    [Authored(Event = true)] public string eventNamePlayerSide = "Player", eventNameEnemySide = "Enemy";

    public override void CheckEventFire() => FireEvent(
        Owner is { Side: CharacterSide.Enemy } && !BattleManager.Instance.vsMode ? eventNameEnemySide : eventNamePlayerSide);
}

// What its own gauges have brought it to.

/// <summary>The rush mode runs for it.</summary>
public sealed partial class FsmEventKivaKivaMode() : Condition<CharacterObject>("KivaKivaMode")
{
    protected override bool Holds => Owner is { KivakiMode: true };
}

/// <summary>Its gauge is full.</summary>
public sealed partial class FsmEventIsHighMode() : Condition<CharacterObject>("HighMode")
{
    protected override bool Holds => BattleUtility.GetStatueMainCharacter(Owner)?.FamiliarGauge is { HighMode: true };
}

/// <summary>It has become so in this set.</summary>
public sealed partial class FsmEventIsHighModeBegun() : Condition<CharacterObject>("HighModeBegun")
{
    protected override bool Holds => Owner is { IsHighModeBegunInCurrentActionSet: true };
}
