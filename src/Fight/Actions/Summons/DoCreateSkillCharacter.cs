using System.Numerics;

namespace Qov;

/// <summary>Calls somebody who fights along.</summary>
public partial class DoCreateSkillCharacter : InstantAction
{
    [Authored] public SkillCharacterType type = SkillCharacterType.None;

    /// <summary>Where he comes, as the caller sees it, and by how many degrees he is turned.</summary>
    [Authored] public Vector3 positionOffset = default, rotationOffset = default;

    public virtual string InitialActionSetId => "IDLE";
    public virtual int InitialActionSetEntryId => 0;
}

/// <summary>Who begins with a set of his own.</summary>
public sealed partial class DoCreateSkillCharacterOneAction : DoCreateSkillCharacter
{
    [Authored, Names("action set")] public string actionSetId = "";
    [Authored] public int actionSetEntryId = 0;

    public override string InitialActionSetId => actionSetId;
    public override int InitialActionSetEntryId => actionSetEntryId;
}
