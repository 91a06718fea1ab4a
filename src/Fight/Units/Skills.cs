/*
 * Lets callers ask a SkillInfo for its name, type and parameters as if they had come with it.
 * Properties that rest on stored table data go through Completed, which fills the record once:
 * from dtSkillDataTable if the id stands there, otherwise from SkillDataTable. The tables have to
 * be loaded before the first such question, since isInit bars a second try.
 */
using System.Globalization;
using Qov.dtbattle;

namespace Qov;

/// <summary>Skills come from the server as an id and a level. What is asked of them first completes them from the tables.</summary>
public static class Skills
{
    extension(SkillInfo skill)
    {
        public string SkillId => skill.skillId;
        public int SkillLevel => skill.skillLevel;
        public SkillType SkillType => skill.Completed().skillType;

        /// <summary>Text labels.</summary>
        public string Name => skill.Completed().name;
        // Read from the tables at each call and not kept in the record, so isInit has no say here.
        public string Detail =>
            dtSkillDataTable.GetSkillData(skill.skillId)?.dtSkillProfileText ?? SkillDataTable.GetParametor(skill.skillId).detail;

        // Says only that there is an id, not that a table knows it.
        public bool IsValid => !string.IsNullOrEmpty(skill.skillId);

        /// <summary>The player has reached its first level.</summary>
        public bool IsUnLock => skill.skillLevel > 0;

        // Only SkillData brings a list; a skill found in dtSkillDataTable keeps the one it had.
        public List<SkillInfo.SkillParam> SkillParamList => skill.Completed().skillParamList;

        /// <summary>How many turns it rests at its level.</summary>
        public int CoolTurns => dtSkillDataTable.GetSkillData(skill.skillId) is { dtMinCoolTurn: > 0 } data
            ? Math.Max(1, data.CoolTurnAt(Math.Max(1, skill.skillLevel))) : 0;

        // Fills the record now, where a property would do so at its first reading.
        public void SetupFromSkillData() => skill.Completed();

        /// <summary>The record is complete as it is.</summary>
        public void MarkInit() => skill.isInit = true;

        /// <summary>The number after the last underscore; -1 for none.</summary>
        public static int SkillIdStrToSkillId(string? skillId) =>
            int.TryParse(skillId.AsSpan((skillId?.LastIndexOf('_') ?? -1) + 1), NumberStyles.None, CultureInfo.InvariantCulture, out int id)
                ? id : GameConst.InvalidSkillId;

        SkillInfo Completed()
        {
            if (skill.isInit)
                return skill;
            // Set before the search, so a skill that neither table knows is marked too: it keeps
            // the values it came with and is not looked up again.
            skill.isInit = true;
            if (dtSkillDataTable.GetSkillData(skill.skillId) is { } turns)
                skill.Complete(turns);
            else if (SkillDataTable.GetParametor(skill.skillId) is { skillId: not "" } data)
                skill.Complete(data);
            return skill;
        }

        void Complete(dtSkillData data)
        {
            skill.name = data.dtSkillName;
            skill.skillType = data.dtSkillType;
            skill.bottunType = data.dtButtonType;
            skill.limitCount = data.dtLimitCount;
        }

        void Complete(SkillData data)
        {
            skill.name = data.name;
            skill.skillType = data.skillType;
            skill.bottunType = data.buttonType;
            skill.magnificationLv01 = data.magnificationLv01;
            skill.magnificationLv10 = data.magnificationLv10;
            skill.pvpMagnificationLv01 = data.pvpMagnificationLv01;
            skill.pvpMagnificationLv10 = data.pvpMagnificationLv10;
            skill.coolDown = data.coolDown;
            skill.limitCount = data.limitCount;
            // Replaces the whole list: range becomes parameter 1 and recoverPercent parameter 2.
            skill.skillParamList = [new() { paramNum = 1, param = data.range }, new() { paramNum = 2, param = data.recoverPercent }];
        }
    }
}
