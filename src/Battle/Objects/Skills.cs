using Qov.dtbattle;

namespace Qov;

/// <summary>Skills come from the server as an id and a level. What is asked of them first completes them from the tables.</summary>
public static class Skills
{
    extension(SkillInfo skill)
    {
        public string SkillId => skill.skillId;

        /// <summary>Text labels.</summary>
        public string Name => skill.Completed().name;
        public string Detail => dtSkillDataTable.GetSkillData(skill.skillId)?.dtSkillProfileText ?? "";

        public bool IsValid => !string.IsNullOrEmpty(skill.skillId);

        /// <summary>How many turns it rests at its level.</summary>
        public int CoolTurns => dtSkillDataTable.GetSkillData(skill.skillId) is { } data
            ? Abilities.GetAffectParamValue(Math.Max(1, skill.skillLevel), data.dtMinCoolTurn, data.dtMaxCoolTurn) : 0;

        public void SetupFromSkillData() => skill.Completed();

        /// <summary>The record is complete as it is.</summary>
        public void MarkInit() => skill.isInit = true;

        SkillInfo Completed()
        {
            if (skill.isInit)
                return skill;
            skill.isInit = true;
            if (dtSkillDataTable.GetSkillData(skill.skillId) is not { } data)
                return skill;
            skill.name = data.dtSkillName;
            skill.skillType = data.dtSkillType;
            skill.bottunType = data.dtButtonType;
            skill.limitCount = data.dtLimitCount;
            return skill;
        }
    }
}
