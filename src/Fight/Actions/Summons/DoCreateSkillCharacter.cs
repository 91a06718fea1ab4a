using System.Numerics;

namespace Qov;

/// <summary>Calls somebody who fights along.</summary>
public partial class DoCreateSkillCharacter : InstantAction
{
    [Authored] public SkillCharacterType type = SkillCharacterType.None;

    /// <summary>Where he comes, as the caller sees it, and by how many degrees he is turned.</summary>
    [Authored] public Vector3 positionOffset = default, rotationOffset = default;

    protected virtual string InitialActionSetId => "IDLE";
    protected virtual int InitialActionSetEntryId => 0;

    protected override void Enter(CharacterObject character) =>
        Summons.Call(character, type, positionOffset, rotationOffset)?.ActionController?.ChangeActionSetDirect(
            HashString.Create(InitialActionSetId), InitialActionSetEntryId, ActionSetPriority.ActionFlow,
            ActionSetOption.SkillCreateCharacterFirstAction);
}

/// <summary>Who begins with a set of his own.</summary>
public sealed partial class DoCreateSkillCharacterOneAction : DoCreateSkillCharacter
{
    [Authored(Names = "action set")] public string actionSetId = "";
    [Authored] public int actionSetEntryId = 0;

    protected override string InitialActionSetId => actionSetId;
    protected override int InitialActionSetEntryId => actionSetEntryId;
}
