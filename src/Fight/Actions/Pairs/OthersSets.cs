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
    [Authored(Names = "other's action set")] public string actionSetId = "";
    [Authored] public int actionSetEntryId = 0;

    protected override void Enter(CharacterObject character)
    {
        if (character.ActionController is not { } own || character.PairCharacter?.ActionController is not { } pair)
            return;
        bool isSkill = own.CurrentActionSetSkillId != GameConst.InvalidSkillId;
        var (set, entry) = requestType switch
        {
            RequestType.ActionSetId => (HashString.Create(actionSetId), actionSetEntryId),
            RequestType.SameAction => (own.CurrentActionId, actionSetEntryId),
            _ => (isSkill ? own.CurrentActionId : default, own.CurrentActionEntryId),
        };
        if (set.Valid)
            pair.RequestChangeActionSet(new ActionSetRequest(set, entry) { cancelAttackStep = own.CurrentActionCancelAttackStep });
    }
}

/// <summary>Tells the one who obeys it what to do, if he listens.</summary>
public sealed partial class DoChangeSlaveCharacterActionSet : InstantAction
{
    [Authored(Names = "other's action set")] public string actionSetId = "";
    [Authored] public int actionSetEntryId = 0;

    /// <summary>He walks to where the set can begin first.</summary>
    [Authored] public bool autoPositioning;

    protected override void Enter(CharacterObject character)
    {
        const int Command = (int)ActionSetOption.MasterCommand;
        var slave = GameObjectManager.Instance.GetObject<CharacterObject>(character.SlaveCharacterHandle);
        if (slave is not { CanReceiveMasterRequest: true })
            return;
        var set = HashString.Create(actionSetId);
        slave.ActionController?.RequestChangeActionSet(autoPositioning
            ? new ActionSetRequest(GameConst.BattleAutoPositioningActionName, actionSetOption: Command)
            {
                reservedActionSetId = set,
                reservedActionSetEntryId = actionSetEntryId,
                reservedActionSetOption = Command,
            }
            : new ActionSetRequest(set, actionSetEntryId, actionSetOption: Command));
    }
}
