using Qov.dtbattle;

namespace Qov;

static class SkillTexts
{
    /// <summary>What the skill does, with the numbers of its table where turns are taken.</summary>
    public static string About(SkillInfo skill) => dtSkillDataTable.GetSkillData(skill.skillId) is { } data
        ? TextConvertUtil.GetSkillProfile(skill.Detail, data) : TextManager.Instance.GetString(skill.Detail);
}
