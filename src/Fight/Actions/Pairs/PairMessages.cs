namespace Qov;

/// <summary>The turn battle knows three of the messages; the others reach nobody there.</summary>
static class PairMessages
{
    const int Known = (int)(PairCharacterMessage.AttackFinish | PairCharacterMessage.AttackCancel | PairCharacterMessage.AttackReady);

    public static DTBattleCoopActionEvent ForTurnBattle(PairCharacterMessage message) => (DTBattleCoopActionEvent)((int)message & Known);
    public static DTBattleSkillCharacterActionEvent ForTurnBattle(SkillCharacterMessage message) =>
        (DTBattleSkillCharacterActionEvent)((int)message & Known);
}

/// <summary>Tells the other one of its pair something, once all have acted in this frame.</summary>
public sealed partial class DoSendPairCharacterMessage : GameAction
{
    [Authored] public PairCharacterMessage message;

    protected override void OnLateUpdate()
    {
        Character?.PairCharacter?.ActionController?.ReceivePairCharacterMessage(message);
        if (Proxy is not null)
            dtbattle.CharacterProxyManager.Instance.GetCharacterProxy(Proxy.CurrentActionSetPairHandle)?
                .ReceiveCoopActionEvent(PairMessages.ForTurnBattle(message));
        Finish();
    }
}
