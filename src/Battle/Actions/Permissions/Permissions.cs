namespace Qov;

// What a character may do, or what holds for it, as long as a state lasts.

/// <summary>Another member may take its place.</summary>
public sealed partial class SetCanCharacterChange : GameAction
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
public sealed partial class SetCanUpdateTargetObject : GameAction
{
    protected override void Enter(CharacterObject character) => character.Status?.SetCanUpdateTargetObject(true);
    protected override void Exit(CharacterObject character) => character.Status?.SetCanUpdateTargetObject(false);
}

/// <summary>Nobody takes it for a target.</summary>
public sealed partial class SetIgnoreActionTarget : GameAction
{
    protected override void Enter(CharacterObject character) => character.Status?.SetIgnoreTarget(true);
    protected override void Exit(CharacterObject character) => character.Status?.SetIgnoreTarget(false);
}

/// <summary>Tells its mind how far it is.</summary>
public sealed partial class SetCharacterActionInfoForAI : InstantAction
{
    [Authored] public AICharacterActionStatus aiActionStatus = AICharacterActionStatus.None;

    protected override void Enter(CharacterObject character) => character.ActionController?.AICharacterActionStatus = aiActionStatus;
}
