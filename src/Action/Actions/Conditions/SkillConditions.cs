namespace Qov;

/// <summary>Begins a skill: sends "DoSkill01" to "DoSkill10" by its number, or "DoSkill61" to "DoSkill70".</summary>
[SendsSkills]
public abstract partial class SkillCondition : FsmEventFireAction<CharacterObject>
{
    static readonly string[] events =
        [.. Enumerable.Range(0, GameConst.DefaultSkillIdEnd + 1).Select(static skillId => $"DoSkill{skillId:00}")];

    /// <summary>Nothing happens for what is no skill.</summary>
    protected void FireSkill(int skillId) =>
        FireEvent(skillId is >= 1 and <= GameConst.DefaultSkillIdEnd ? events[skillId] : GameConst.GetExtendSkillEventName(skillId));
}

/// <summary>The player, or a mind, wants to use a skill.</summary>
public sealed partial class FsmEventDoSkill : SkillCondition
{
    public override bool CheckInActionPause => Owner?.Status?.IsTimeStop() == true;

    public override void CheckEventFire()
    {
        if (Owner is { Pad: { } pad, Status: { } status } && SlotOf(pad) is { } slot && status.CanUseSkill(slot))
            FireSkill(status.GetSkillId(slot));
    }

    /// <summary>The first that is pressed.</summary>
    public static SkillSlotType? SlotOf(GamePlayPad pad) => pad switch
    {
        { PushSkill1: true } => SkillSlotType.Skill1,
        { PushSkill2: true } => SkillSlotType.Skill2,
        { PushSkill3: true } => SkillSlotType.MindSkill,
        _ => SpecialSlotOf(pad),
    };

    public static SkillSlotType? SpecialSlotOf(GamePlayPad pad) => pad switch
    {
        { PushSp1: true } => SkillSlotType.Special1,
        { PushSp2: true } => SkillSlotType.Special2,
        { PushSp3: true } => SkillSlotType.MindSpecial,
        _ => null,
    };
}

/// <summary>Whoever came to help does at once what he came for.</summary>
public sealed partial class FsmEventDoSupportSkill : SkillCondition
{
    public override void CheckEventFire() => FireSkill(Owner?.SupportSkillId ?? GameConst.InvalidSkillId);
}

/// <summary>The same for a team's assist, who is seen only with his skill.</summary>
public sealed partial class FsmEventDoUsableStatueSkill : SkillCondition
{
    public override void CheckEventFire()
    {
        if (Owner?.IsCharacterAttribute(CharacterAttribute.Assist) == true)
        {
            Owner.SetVisibilityWithReason(false, CharacterVisibilityReason.AssistStatueVanish);
            FireSkill(Owner.Status?.GetSkillId(SkillSlotType.Assist) ?? GameConst.InvalidSkillId);
        }
        else if (Owner?.IsCharacterAttribute(CharacterAttribute.Support) == true)
            FireSkill(Owner.SupportSkillId);
    }
}
