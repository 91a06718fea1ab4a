namespace Qov;

// Who it is.

/// <summary>Which of the person's statues.</summary>
public sealed partial class FsmEventStatueClassificationId() : Comparison("StatueClassId")
{
    [Authored] public int classificationId;

    protected override float? Value => Character?.ClassificationIdValue;
    protected override float Wanted => classificationId;
}

/// <summary>One of these persons.</summary>
public sealed partial class FsmEventStatuePersonalId() : Condition("PersonalId")
{
    [Authored] public int[] checkPersonalId = [];

    protected override bool Holds =>
        (Character?.PersonalIdValue ?? Proxy?.PersonalIdValue) is >= 0 and var id && checkPersonalId.Contains(id);
}

public sealed partial class FsmEventIsSupportCharacter() : Condition("SupportCharacter")
{
    protected override bool Holds => Character?.IsCharacterAttribute(CharacterAttribute.Support) == true;
}

public sealed partial class FsmEventIsMapGimmickCharacter() : Condition("MapGimmick")
{
    protected override bool Holds => Character?.IsCharacterAttribute(CharacterAttribute.MapGimmick) == true;
}

/// <summary>Whose side it is on. Against other players everybody fights as a player.</summary>
public sealed partial class FsmEventCharacterSide : FsmEventFireAction
{
    [Authored(Event = true)] public string eventNamePlayerSide = "Player", eventNameEnemySide = "Enemy";

    public override void CheckEventFire() => FireEvent(
        Character is { Side: CharacterSide.Enemy } && !BattleManager.Instance.vsMode ? eventNameEnemySide : eventNamePlayerSide);
}

// What its own gauges have brought it to.

/// <summary>The rush mode runs for it.</summary>
public sealed partial class FsmEventKivaKivaMode() : Condition("KivaKivaMode")
{
    protected override bool Holds => Character is { KivakiMode: true };
}

/// <summary>Its gauge is full.</summary>
public sealed partial class FsmEventIsHighMode() : Condition("HighMode")
{
    protected override bool Holds => MainCharacter?.FamiliarGauge is { HighMode: true };
}

/// <summary>It has become so in this set.</summary>
public sealed partial class FsmEventIsHighModeBegun() : Condition("HighModeBegun")
{
    protected override bool Holds => Character is { IsHighModeBegunInCurrentActionSet: true };
}
