namespace Qov;

/// <summary>Lets the other one of its pair act too.</summary>
public sealed partial class DoRequestPairChracterAttackActionSet : InstantAction
{
    public enum RequestType
    {
        /// <summary>The same skill, if it is one.</summary>
        SkillAuto,

        SameAction, ActionSetId,
    }

    [Authored] public RequestType requestType = RequestType.SkillAuto;
    [Authored, Names("other's action set")] public string actionSetId = "";
    [Authored] public int actionSetEntryId = 0;
}
