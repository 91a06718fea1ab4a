/*
 * Makes the paired character take up a set, with this proxy as its pair and this proxy's target as
 * its only one.
 */
namespace Qov;

partial class DoRequestPairChracterAttackActionSet
{
    protected override void Enter(dtbattle.CharacterProxy proxy)
    {
        var (set, entry) = requestType switch
        {
            RequestType.ActionSetId => (HashString.Create(actionSetId), actionSetEntryId),
            RequestType.SameAction => (proxy.CurrentActionSetId, actionSetEntryId),
            _ => (proxy.CurrentActionSetId, proxy.CurrentActionSetEntryId),
        };
        // An invalid set, or a pair handle that finds no proxy, leaves the pair alone.
        if (set.Valid)
            dtbattle.CharacterProxyManager.Instance.GetCharacterProxy(proxy.CurrentActionSetPairHandle)?.RequestChangeActionSet(set, entry,
                proxy.Handle, [proxy.CurrentActionSetTargetHandle], proxy.CurrentSkillRange,
                skillManageId: dtbattle.CharacterProxyManager.GetSkillManageId(actionSetId));
    }
}
