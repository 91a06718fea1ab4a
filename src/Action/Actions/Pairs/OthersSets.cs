/*
 * Looks up the slave by its handle and requests the authored set from its controller, either at
 * once or reserved behind a positioning run.
 */
namespace Qov;

/// <summary>Tells the one who obeys it what to do, if he listens.</summary>
public sealed partial class DoChangeSlaveCharacterActionSet : InstantAction<CharacterObject>
{
    [Authored, Names("other's action set")] public string actionSetId = "";
    [Authored] public int actionSetEntryId = 0;

    /// <summary>He walks to where the set can begin first.</summary>
    [Authored] public bool autoPositioning;

    protected override void Enter(CharacterObject character)
    {
        const int Command = (int)ActionSetOption.MasterCommand;
        var slave = GameObjectManager.Instance.GetObject<CharacterObject>(character.SlaveCharacterHandle);
        // The pattern fails for null too, so a missing slave ends here like an unwilling one.
        if (slave is not { CanReceiveMasterRequest: true })
            return;
        var set = HashString.Create(actionSetId);
        // When he walks first, the command option goes on both the walk and the reserved set, so
        // that each is marked as the master's.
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
