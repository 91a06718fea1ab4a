namespace Qov;

/// <summary>Heals itself by what its skill is worth.</summary>
public sealed partial class DoRecoverHealth : InstantAction
{
    public enum Target { Self }

    [Authored] public Target target = Target.Self;

    protected override void Enter(CharacterObject character)
    {
        if (MainCharacter is not { } receiver || character.Status is not { } status || !character.GetCurrentActionSkillSlot(out var slot))
            return;
        int percent = (int)(status.GetSkillParameter(slot, SkillParamIndex.RecoverPercent) * status.GetSkillOffensePowerRate(slot) * 0.01f);
        Heal(receiver, percent);
    }

    /// <param name="percent">Of its most HP.</param>
    public static void Heal(CharacterObject receiver, int percent) =>
        ObjectMessage.SendMessage(ObjectMessage.Type.HpRecover, receiver.Object, new HpRecoverMessageData(percent, true, false));
}

/// <summary>Something works on it from now on, and on the other one of its pair.</summary>
public sealed partial class DoSetAbnormalStatus : InstantAction
{
    [Authored(Names = "buff")] public string buffId = "";

    protected override void Enter(CharacterObject character)
    {
        var (slot, level) = (SkillSlotType.Count, 1);
        if (character.ActionController is { CurrentActionIsSkill: true })
            level = character.GetCurrentActionSkillSlot(out slot) ? character.Status?.GetSkillLevel(slot) ?? 1 : 1;
        var buff = HashString.Create(buffId);
        character.Affect.SetBuff(buff, level, usableCount: -1, character.Handle, slot);
        character.PairCharacter?.Affect.SetBuff(buff, level, usableCount: -1, character.Handle, slot);
    }
}
