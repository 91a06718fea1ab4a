/*
 * Turns the recovery value of the current skill into a message that heals the main character by a
 * percentage; Heal also serves DoChangePlayerCharacter, which brings its own percentage.
 */
namespace Qov;

/// <summary>Heals itself by what its skill is worth.</summary>
public sealed partial class DoRecoverHealth : InstantAction<CharacterObject>
{
    public enum Target { Self }

    [Authored] public Target target = Target.Self;

    protected override void Enter(CharacterObject character)
    {
        if (BattleUtility.GetStatueMainCharacter(character) is not { } receiver || character.Status is not { } status
            || !character.GetCurrentActionSkillSlot(out var slot))
            return;
        // A parameter of 25 at a power rate of 150 gives 37.5, which the cast cuts to 37.
        int percent = (int)(status.GetSkillParameter(slot, SkillParamIndex.RecoverPercent) * status.GetSkillOffensePowerRate(slot) * 0.01f);
        Heal(receiver, percent);
    }

    /// <param name="percent">Of its most HP.</param>
    public static void Heal(CharacterObject receiver, int percent) =>
        ObjectMessage.SendMessage(ObjectMessage.Type.HpRecover, receiver.Object, new HpRecoverMessageData(percent, true, false));
}
