namespace Qov;

/// <summary>Tells the other one of its pair something, once all have acted in this frame.</summary>
public sealed partial class DoSendPairCharacterMessage : GameAction
{
    [Authored] public PairCharacterMessage message;

    protected override void OnLateUpdate()
    {
        Fighter?.Partner?.Hear(message);
        Finish();
    }
}
