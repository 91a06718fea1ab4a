namespace Qov;

/// <summary>Gets up again if that was promised.</summary>
public sealed partial class DoRevive : InstantAction<CharacterObject>
{
    protected override void Enter(CharacterObject character)
    {
        character.Get<AttackReceiver>()?.ForceDownValue = 0;
        character.Status?.DoRevive();
    }
}
