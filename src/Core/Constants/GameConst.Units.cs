/*
 * Answers small questions about units: which skill slot a mind or an index stands for, whether a
 * mind may be equipped, and what a list of equipped minds holds or costs. The methods keep no
 * state, and several hand back a fallback for null instead of throwing. Whether a mind fits a
 * statue is decided by MindFit.
 */
namespace Qov;

public static partial class GameConst
{
    public static MindSeqType GetMindSeqType(int mindSeq) => MindFit.KindOf(mindSeq);

    public static SkillSlotType GetSkillTypeFromMindInfo(MindInfo mind) => GetSkillTypeFromMindInfo(mind.skillInfo);

    /// <summary>
    /// A mind without a skill yields Attack, so null needs its own arm; under the last one it would
    /// become MindSpecial.
    /// </summary>
    public static SkillSlotType GetSkillTypeFromMindInfo(SkillInfo? skill) => skill?.skillType switch
    {
        null => SkillSlotType.Attack,
        SkillType.SKILL_TYPE_NORMAL => SkillSlotType.MindSkill,
        _ => SkillSlotType.MindSpecial,
    };

    /// <summary>
    /// Indexes start at 1; 0, negatives and anything above 4 fall back to Attack.
    /// </summary>
    public static SkillSlotType GetSkillTypeFromSkillArray(int index) => index switch
    {
        1 => SkillSlotType.Skill1,
        2 => SkillSlotType.Skill2,
        3 => SkillSlotType.Special1,
        4 => SkillSlotType.Special2,
        _ => SkillSlotType.Attack,
    };

    public static bool IsFearSignSkillCostCutSlot(SkillSlotType slot) => slot == SkillSlotType.Special1;

    /// <summary>Statues that are shown at night.</summary>
    public static bool IsNightSettingStatueInfo(BaseStatueInfo? statue) =>
        statue is { IsValid: true } && statue.tribeTypeList.Exists(tribe =>
            tribe.tribeTypeId is StatueAttributeType.Vampire or StatueAttributeType.Glomvar);

    /// <summary>The mind's limits let the statue carry it.</summary>
    public static bool IsEnableEquipMind(StatueInfo? statue, MindInfo? mind) =>
        statue is { IsValid: true } && mind is { IsValid: true } && MindFit.Suits(mind, statue);

    public static bool IsEnableEquipMindWithMindType(MindInfo? mind) =>
        mind is { IsValid: true } && mind.mindType is not (MindType.Boost or MindType.Kakusei);

    public static EquipMindInfo? GetEquipMindInfo(IEnumerable<EquipMindInfo>? minds, int seq) =>
        minds?.FirstOrDefault(mind => mind?.seq == seq);

    /// <summary>
    /// A null list or a null entry costs 0: entries costing 3, null and 4 give 7.
    /// </summary>
    public static int GetEquipMindCapacity(IEnumerable<EquipMindInfo>? minds) => minds?.Sum(mind => mind?.cost ?? 0) ?? 0;

    public static AssistStatueEquipInfo? GetAssistStatueEquipInfo(IEnumerable<AssistStatueEquipInfo>? assists, int seq) =>
        assists?.FirstOrDefault(assist => assist?.seq == seq);
}
