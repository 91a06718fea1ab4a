namespace Qov;

// What a character may do, or what holds for it, as long as a state lasts.

/// <summary>Another member may take its place.</summary>
public sealed partial class SetCanCharacterChange : InstantAction<CharacterObject>
{
    protected override void Enter(CharacterObject character) => Set(character, !character.UsableStatue);
    protected override void Exit(CharacterObject character) => Set(character, false);

    static void Set(CharacterObject character, bool can)
    {
        character.Status?.SetCanPlayerCharacterChange(can);
        character.Status?.SetCanSupportCharacterChange(can);
    }
}

/// <summary>It may turn to another target.</summary>
public sealed partial class SetCanUpdateTargetObject : InstantAction<CharacterObject>
{
    protected override void Enter(CharacterObject character) => character.Status?.SetCanUpdateTargetObject(true);
    protected override void Exit(CharacterObject character) => character.Status?.SetCanUpdateTargetObject(false);
}

/// <summary>Nobody takes it for a target.</summary>
public sealed partial class SetIgnoreActionTarget : InstantAction<CharacterObject>
{
    protected override void Enter(CharacterObject character) => character.Status?.SetIgnoreTarget(true);
    protected override void Exit(CharacterObject character) => character.Status?.SetIgnoreTarget(false);
}

/// <summary>Tells its mind how far it is.</summary>
public sealed partial class SetCharacterActionInfoForAI : InstantAction<CharacterObject>
{
    [Authored] public AICharacterActionStatus aiActionStatus = AICharacterActionStatus.None;

    protected override void Enter(CharacterObject character) => character.ActionController?.AICharacterActionStatus = aiActionStatus;
}

/// <summary>A friend's statue may come.</summary>
public sealed partial class SetCanSupportChange : InstantAction<CharacterObject>
{
    protected override void Enter(CharacterObject character) => character.Status?.SetCanSupportCharacterChange(!character.UsableStatue);
    protected override void Exit(CharacterObject character) => character.Status?.SetCanSupportCharacterChange(false);
}

/// <summary>How blows find it.</summary>
public sealed partial class SetCharacterAttackReceiveStatus : InstantAction<CharacterObject>
{
    [Authored] public AttackReceiver.Status status = AttackReceiver.Status.Default;

    protected override void Enter(CharacterObject character) => character.Get<AttackReceiver>()?.ReceiveStatus = status;
    protected override void Exit(CharacterObject character) =>
        character.Get<AttackReceiver>()?.ReceiveStatus = AttackReceiver.Status.Default;
}

/// <summary>Nobody steps out of this set, whatever state it comes to.</summary>
public sealed partial class SetCancelStepDisable : InstantAction<CharacterObject>
{
    protected override void Enter(CharacterObject character) => character.ActionController?.CancelStepDisable = true;
}

/// <summary>So much it has suffered on the way to falling down.</summary>
public sealed partial class SetForceDownValue : InstantAction<CharacterObject>
{
    [Authored] public int value;

    protected override void Enter(CharacterObject character) => character.Get<AttackReceiver>()?.ForceDownValue = value;
}
