namespace Qov;

/// <summary>Wants to use a skill: sends "DoSkill01" to "DoSkill10" by its number, or "DoSkill61" to "DoSkill70".</summary>
public sealed partial class FsmEventDoSkill : FsmEventFireAction
{
    public override bool CheckInActionPause => Character?.Status?.IsTimeStop() == true;

    public override void CheckEventFire()
    {
        if (Character is { Pad: { } pad, Status: { } status } && SlotOf(pad) is { } slot && status.CanUseSkill(slot))
            FireEvent(EventOf(status.GetSkillId(slot)));
    }

    /// <summary>Empty for what is no skill.</summary>
    public static string EventOf(int skillId) =>
        skillId is >= 1 and <= GameConst.DefaultSkillIdEnd ? $"DoSkill{skillId:00}" : GameConst.GetExtendSkillEventName(skillId);

    /// <summary>The first that is pressed.</summary>
    public static SkillSlotType? SlotOf(GamePlayPad pad) =>
        pad.PushSkill1 ? SkillSlotType.Skill1
        : pad.PushSkill2 ? SkillSlotType.Skill2
        : pad.PushSkill3 ? SkillSlotType.MindSkill
        : SpecialSlotOf(pad);

    public static SkillSlotType? SpecialSlotOf(GamePlayPad pad) =>
        pad.PushSp1 ? SkillSlotType.Special1
        : pad.PushSp2 ? SkillSlotType.Special2
        : pad.PushSp3 ? SkillSlotType.MindSpecial
        : null;
}

/// <summary>Whoever came to help does at once what he came for.</summary>
public sealed partial class FsmEventDoSupportSkill : FsmEventFireAction
{
    public override void CheckEventFire()
    {
        if (Character is not null)
            FireEvent(FsmEventDoSkill.EventOf(Character.SupportSkillId));
    }
}

/// <summary>The same for a team's assist, who is seen only with his skill.</summary>
public sealed partial class FsmEventDoUsableStatueSkill : FsmEventFireAction
{
    public override void CheckEventFire()
    {
        if (Character is null)
            return;
        int skill = GameConst.InvalidSkillId;
        if (Character.IsCharacterAttribute(CharacterAttribute.Assist))
        {
            skill = Character.Status?.GetSkillId(SkillSlotType.Assist) ?? skill;
            Character.SetVisibilityWithReason(false, CharacterVisibilityReason.AssistStatueVanish);
        }
        else if (Character.IsCharacterAttribute(CharacterAttribute.Support))
            skill = Character.SupportSkillId;
        FireEvent(FsmEventDoSkill.EventOf(skill));
    }
}
