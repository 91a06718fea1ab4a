using Qov.dtbattle.AI;
using static Qov.Tests.GameTables;

namespace Qov.dtbattle.Tests;

/// <summary>Battles of turns among the sample world's statues.</summary>
static class TurnWorld
{
    static TurnWorld() => UseTables();

    /// <summary>Tests that bring tables of their own call it when they are done.</summary>
    public static void UseTables()
    {
        AffectTableManager.Use(Table<AffectTable>("affect_table"));
        dtSkillDataTable.Use(Table<dtSkillDataTable>("dtbattle_skill_data_table"));
        DtStatueAffinityTable.Use(Table<DtStatueAffinityTable>("dtbattle_statue_affinity_table"));
        DtBattleDamageParam.Use(Table<DtBattleDamageParam>("dtbattle_damage_param"));
        DtBattleDamageRankTable.Use(Table<DtBattleDamageRankTable>("dtbattle_damage_rank_table"));
        AbilityDataTable.UseInTurnBattles(Table<AbilityDataTable>("dtbattle_ability_data_table"));
        AiDataTable.Use(Table<AiDataTable>("dtbattle_ai"));
        AiConditionCheck.Use(Table<AiDataConditionTable>("dtbattle_ai_condition_settings"));
        AiConditionCheck.Use(Table<AiDataActionConditionTable>("dtbattle_ai_action_condition_settings"));
    }

    /// <summary>Two areas, three against three and the keeper; the AI plays both sides.</summary>
    public static BattleSceneControllerData Quest(int seed)
    {
        var last = Area("3040", "4110");
        (last.areaSettingList[0].bossFlag, last.areaSettingList[0].AiId) = (BoolType.True, "keeper");
        return new(seed, new())
        {
            teamInfo = Team("4000", "4080", "4110"), areaInfoList = [Area("4010", "4020"), last],
            backupAutoMode = AutoMode.On
        };
    }
}
