/*
 * Asks the proxy for the authored action set, carrying over its current pair, targets, skill range
 * and entry id.
 */
namespace Qov;

partial class DoChangeActionSet
{
    protected override void Enter(dtbattle.CharacterProxy proxy) =>
        proxy.RequestChangeActionSet(HashString.Create(actionSetId), actionSetEntryId, proxy.CurrentActionSetPairHandle,
            proxy.CurrentActionSetTargetHandleList, proxy.CurrentSkillRange,
            skillManageId: dtbattle.CharacterProxyManager.GetSkillManageId(actionSetId));
}
