/*
 * Follows the references between the skill, affect, ability and AI tables and fails with the names
 * that lead nowhere. Each check takes the names one table uses and removes those another defines,
 * so what is left over is the list of missing ones. It reads the tables afresh, except for the
 * last two checks, which use the same lookups as the battle.
 */
namespace Qov.dtbattle.Tests;

public sealed class TableTests
{
    /// <summary>What a table names and nobody finds is passed over in silence when it is played.</summary>
    [Fact]
    public void WhatTheTablesNameExists()
    {
        var table = GameTables.Table<dtSkillDataTable>("dtbattle_skill_data_table");
        var affects = GameTables.Table<AffectTable>("affect_table").param.Select(static row => row.affectId).ToList();
        var conditions = GameTables.Table<AiDataConditionTable>("dtbattle_ai_condition_settings")
            .ConditionList.Select(static row => row.index).ToList();
        var targets = GameTables.Table<AiDataActionConditionTable>("dtbattle_ai_action_condition_settings")
            .Condition.Select(static row => row.index).ToList();
        var categories = table.categoryList.Select(static row => row.dtSkillCategoryId).ToList();
        var buffs = table.buffList.Select(static row => row.dtBuffId).ToList();

        // Both categories of a skill are checked; an empty name is allowed and stands for no
        // category.
        Assert.Empty(table.skillDataList.SelectMany(static skill => (string[])[skill.mainSkillCategory, skill.subSkillCategory])
            .Except([.. categories, ""]));
        // Only for rows of type BUFF are the parameters names of buffs, so other rows are left
        // out.
        Assert.Empty(table.categoryList.Where(static row => row.ProcessType == DTSkillProcessType.BUFF)
            .SelectMany(static row => row.paramList).Except(buffs));
        Assert.Empty(table.buffList.Select(static buff => buff.affectID).Except([.. affects, ""]));
        Assert.Empty(GameTables.Table<AbilityDataTable>("dtbattle_ability_data_table").paramList.Select(static row => row.affectId)
            .Except(affects));
        var ai = GameTables.Table<AiDataTable>("dtbattle_ai").lines;
        // The two columns point to different tables: condition to the action conditions,
        // tableCondition to the AI conditions, where 0 is allowed without a row.
        Assert.Empty(ai.Select(static line => line.condition).Except(targets));
        Assert.Empty(ai.Select(static line => line.tableCondition).Except([.. conditions, 0]));
        Assert.All([GameConst.DT_BATTLE_AUTO_PLAY_AIID, GameConst.DT_BATTLE_AUTO_PLAYER_ARENA_AIID], static name =>
            Assert.NotNull(AiDataTable.GetDtBattleAiData(name)));
        // Buffs are looked up by the hash of their name, so this also covers the way from the
        // constant to the row.
        Assert.All([GameConst.DTOverkillBuffID, GameConst.DTFinishLockBuffID], static buff =>
            Assert.NotNull(dtSkillDataTable.GetBuffData(buff.hash)));
    }
}
