/*
 * Joins a character's SkillInfo with the skill's master data. The constructor looks up the
 * definition and its categories and sets SkillId last, so Valid tells whether it got through; the
 * other properties read the definition on demand and fall back to a default when it is missing.
 */
namespace Qov.dtbattle;

/// <summary>A skill as one character has it: its definition, and what his level makes of it.</summary>
public sealed class SkillParameter
{
    public SkillParameter(DTBattleButtonType button, SkillInfo skillInfo)
    {
        this.skillInfo = skillInfo;
        dtButtonType = button;
        // When the definition or its main category isn't found, the properties stay at their
        // defaults and Valid is false.
        if (dtSkillDataTable.GetSkillData(skillInfo.skillId) is not { } data
            || dtSkillDataTable.GetSkillCategory(data.mainSkillCategory) is not { } main)
            return;
        dtSkillData = data;
        MainCategory = main;
        // An empty name means that there is no second category, which is fine; a name that isn't
        // found leaves the skill invalid, although dtSkillData and MainCategory are already set.
        if (data.subSkillCategory.Length > 0 && (SubCategory = dtSkillDataTable.GetSkillCategory(data.subSkillCategory)) is null)
            return;
        SkillId = HashString.Create(data.dtSkillId);
        CoolTurn = data.CoolTurnAt(skillInfo.skillLevel);
        // The first parameter is the reach in hundredths: 250 gives 2.5, while 100 or less gives
        // 1.2. Without parameters Range stays 0.
        if (skillInfo.skillParamList is [var reach, ..])
            Range = reach.param * 0.01f is > 1 and var range ? range : 1.2f;
    }

    /// <summary>None until the whole definition was found.</summary>
    public HashString SkillId { get; }
    public bool Valid => SkillId.Valid;

    public SkillInfo skillInfo { get; }
    public dtSkillData? dtSkillData { get; }
    public DTBattleButtonType dtButtonType { get; }
    public dtSkillCategory? MainCategory { get; }
    public dtSkillCategory? SubCategory { get; }
    public float Range { get; }
    public int CoolTurn { get; }

    /// <summary>Added to the rank for one use, when a counter gives back more than it got.</summary>
    public int DamageRankEx { get; set; }

    public int DamageRank => (dtSkillData?.damageRank ?? 1) + DamageRankEx;
    public int SkillManageId => dtSkillData?.SkillManageId ?? GameConst.InvalidSkillId;
    public int Level => skillInfo.skillLevel;
    /// <summary>
    /// A value of 0 means unlimited use, as SkillStatus.CanUseSkill treats it.
    /// </summary>
    public int Stock => dtSkillData?.dtLimitCount ?? 0;
    public SkillType SkillType => dtSkillData?.dtSkillType ?? SkillType.NONE;
    public SkillButtonType IconType => dtSkillData?.dtButtonType ?? SkillButtonType.ONE_ATTACK;
    public int HitRate => dtSkillData?.hitRate ?? 0;
    public int CriticalRate => dtSkillData?.criticalRate ?? 0;
    public bool CertainlyHit => dtSkillData?.hitFlag > 0;
    public int GubbubuRate => dtSkillData?.gubbubuRate ?? 0;
    public int SkillWait => dtSkillData?.skillWait ?? 0;
    public int SkillClass => HashString.Hash(dtSkillData?.skillClass);

    public bool EffectsSelf =>
        MainCategory?.TargetType
            is DTSkillTargetType.TEAM or DTSkillTargetType.TEAM_ALL or DTSkillTargetType.TEAM_MINE or DTSkillTargetType.ALL;

    /// <summary>
    /// Any index other than 0 asks for the second category, which is null for a skill with only
    /// one.
    /// </summary>
    public dtSkillCategory? GetCategoryData(int category) => category == 0 ? MainCategory : SubCategory;
    public bool IsProcessType(DTSkillProcessType type) => MainCategory?.ProcessType == type || SubCategory?.ProcessType == type;
}
