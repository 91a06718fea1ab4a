/*
 * Translates the authored message for the turn battle and gives it to the parent, or to each child
 * it is meant for.
 */
namespace Qov;

partial class DoSendSkillCharacterMessage
{
    void Send(dtbattle.CharacterProxy proxy)
    {
        var proxies = dtbattle.CharacterProxyManager.Instance;
        var happening = PairMessages.ForTurnBattle(message);
        if (sendTarget == SendTarget.Parent)
        {
            // Only a CreateSkill character reports to its parent; for others the message ends
            // here.
            if (proxy.SubAttribute == dtbattle.CharacterSubAttribute.CreateSkill)
                proxies.GetCharacterProxy(proxy.ParrentHandle)?.ReceiveSkillCharacterActionEvent(happening);
            return;
        }
        foreach (var handle in proxy.ChildHandle)
            if (proxies.GetCharacterProxy(handle) is { } called && IsMeant(called.SkillCharacterType))
                called.ReceiveSkillCharacterActionEvent(happening);
    }
}
