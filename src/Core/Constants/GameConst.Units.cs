namespace Qov;

public static partial class GameConst
{
    public static MindSeqType GetMindSeqType(int mindSeq) => mindSeq switch
    {
        >= 1 and <= 4 => MindSeqType.GoldenFrame,
        5 => MindSeqType.SkillFrame,
        6 => MindSeqType.SpSkillFrame,
        _ => MindSeqType.SubFrame,
    };

    public static SkillSlotType GetSkillTypeFromMindInfo(MindInfo mind) => GetSkillTypeFromMindInfo(mind.skillInfo);

    public static SkillSlotType GetSkillTypeFromMindInfo(SkillInfo? skill) =>
        skill is null ? SkillSlotType.Attack : skill.skillType == SkillType.SKILL_TYPE_NORMAL ? SkillSlotType.MindSkill : SkillSlotType.MindSpecial;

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
        statue is { IsValid: true } && statue.tribeTypeList.Exists(tribe => tribe.tribeTypeId is StatueAttributeType.Vampire or StatueAttributeType.Glomvar);

    /// <summary>
    /// Whether the mind's limits let the statue carry it. An empty entry lifts the limits by character and by attribute;
    /// in that by characteristic it says nothing, so that a list of nothing else shuts everybody out.
    /// </summary>
    public static bool IsEnableEquipMind(StatueInfo? statue, MindInfo? mind) =>
        statue is { IsValid: true } && mind is { IsValid: true }
        && Allows(mind.limitCharaList, string.IsNullOrEmpty, id => id == statue.statueId)
        && Allows(mind.limitTribeList, tribe => tribe == StatueAttributeType.None, tribe => statue.tribeTypeList.Exists(has => has.tribeTypeId == tribe))
        && (mind.limitStatueType == StatueType.None || mind.limitStatueType == statue.statueType)
        && Allows(mind.limitCharacteristicList, _ => false, id => id != InvalidCharacteristicId && statue.characteristicList.Exists(has => has.id == id));

    public static bool IsEnableEquipMindWithMindType(MindInfo? mind) =>
        mind is { IsValid: true } && mind.mindType is not (MindType.Boost or MindType.Kakusei);

    public static EquipMindInfo? GetEquipMindInfo(IEnumerable<EquipMindInfo>? minds, int seq) => minds?.FirstOrDefault(mind => mind?.seq == seq);

    public static int GetEquipMindCapacity(IEnumerable<EquipMindInfo>? minds) => minds?.Sum(mind => mind?.cost ?? 0) ?? 0;

    public static AssistStatueEquipInfo? GetAssistStatueEquipInfo(IEnumerable<AssistStatueEquipInfo>? assists, int seq) => assists?.FirstOrDefault(assist => assist?.seq == seq);

    static bool Allows<T>(List<T> limits, Predicate<T> lifts, Predicate<T> fits) => limits.Count == 0 || limits.Exists(limit => lifts(limit) || fits(limit));
}
