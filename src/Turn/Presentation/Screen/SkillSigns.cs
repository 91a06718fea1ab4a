namespace Qov.dtbattle;

/// <summary>What a skill does and whom it reaches, as one sees it before using it.</summary>
public static class SkillSigns
{
    /// <summary>The name of its picture: a plain blow looks like no skill.</summary>
    public static string Icon(SkillParameter skill) =>
        skill.SkillType == SkillType.SKILL_TYPE_COMBO ? "blow" : Icon(skill.dtSkillData);

    /// <summary>The name of the skill's picture.</summary>
    public static string Icon(dtSkillData? skill)
    {
        var main = dtSkillDataTable.GetSkillCategory(skill?.mainSkillCategory);
        return main?.ProcessType switch
        {
            DTSkillProcessType.DAMAGE or DTSkillProcessType.DEAD => IsForAll(main) ? "strikes" : "strike",
            DTSkillProcessType.HEAL or DTSkillProcessType.RECOVERY => "heal",
            DTSkillProcessType.BUFF or DTSkillProcessType.AFFECT or DTSkillProcessType.ERACE => IsHostile(main) ? "weaken" : "aid",
            DTSkillProcessType.WORLD or DTSkillProcessType.GORVEMNILE or DTSkillProcessType.CALVORN => "time",
            DTSkillProcessType.CHANGE or DTSkillProcessType.DEAD_CHANGE => "change",
            _ => "wait",
        };
    }

    /// <summary>The label of the words for whom it reaches.</summary>
    public static string Reach(dtSkillData? skill) => dtSkillDataTable.GetSkillCategory(skill?.mainSkillCategory) switch
    {
        null or { TargetType: DTSkillTargetType.NONE } => "",
        { ProcessType: DTSkillProcessType.CHANGE or DTSkillProcessType.DEAD_CHANGE } => "Battle_Reach_Reserve",
        var main => reaches[(int)main.TargetType],
    };

    static readonly string[] reaches = Array.ConvertAll(Enum.GetNames<DTSkillTargetType>(), static type => $"Battle_Reach_{type}");

    static bool IsForAll(dtSkillCategory category) => category.TargetType is DTSkillTargetType.ENEMY_ALL or DTSkillTargetType.ALL;
    static bool IsHostile(dtSkillCategory category) => category.TargetType is DTSkillTargetType.ENEMY || IsForAll(category);
}
