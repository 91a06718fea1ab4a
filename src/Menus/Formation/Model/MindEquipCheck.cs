using Qov.dtbattle;

namespace Qov;

/// <summary>Why a mind can't go into a slot.</summary>
public enum DisableState { None, MindCapacityOver, MismatchSlotType, MismatchEquipLimit, UpperLimitSomeEquip, GenericDisable }

/// <summary>What a member of a team that is being changed may carry in its slots.</summary>
public static class MindEquipCheck
{
    /// <summary>Slots for skills take minds that teach one of their kind; all others take what gives an ability.</summary>
    public static bool IsPossibleSlot(int seq, MindInfo mind) => MindFit.KindOf(seq) switch
    {
        MindSeqType.SkillFrame => SkillTypeOf(mind) == SkillType.SKILL_TYPE_NORMAL,
        MindSeqType.SpSkillFrame => SkillTypeOf(mind) == SkillType.SKILL_TYPE_SPECIAL,
        _ => mind.mindType == MindType.Ability,
    };

    /// <summary>The kind of skill that a mind teaches. It is the same in all battles.</summary>
    public static SkillType SkillTypeOf(MindInfo mind) => mind.dtSkillInfo is { } skill
        ? dtSkillDataTable.GetSkillData(skill.skillId)?.dtSkillType ?? skill.skillType
        : mind.skillInfo?.skillType ?? SkillType.NONE;

    extension(FormationSceneManager.EditStatueSetting member)
    {
        /// <summary>What keeps a mind from taking the place of the one that is in the slot now.</summary>
        public DisableState CheckMind(int seq, MindInfo mind)
        {
            var old = member.GetMindIn(seq);
            if (!IsPossibleSlot(seq, mind))
                return DisableState.MismatchSlotType;
            if (member.statueInfo is { } statue && !GameConst.IsEnableEquipMind(statue, mind))
                return DisableState.MismatchEquipLimit;
            int same = member.GetEditMindCount(mind.mindId) - (old?.mindId == mind.mindId ? 1 : 0);
            if (mind.limitCount != GameConst.InvalidMaxEquipLimitCount && same >= mind.limitCount)
                return DisableState.UpperLimitSomeEquip;
            int cost = member.GetEquipMindCapacity() - (old?.cost ?? 0) + mind.cost;
            return cost > (member.statueInfo?.mindCapacity ?? 0) ? DisableState.MindCapacityOver : DisableState.None;
        }
    }
}
