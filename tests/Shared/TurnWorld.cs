using Qov.dtbattle.AI;
using Qov.Server;

namespace Qov.dtbattle.Tests;

/// <summary>The sample world's tables, and battles among its statues.</summary>
static class TurnWorld
{
    static readonly World world;

    static TurnWorld()
    {
        world = new(new() { DataFolder = "" });
        UseTables();
    }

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

    public static string ContentFolder
    {
        get
        {
            string root = AppContext.BaseDirectory;
            while (!Directory.Exists(Path.Combine(root, "content", "tables")))
                root = Path.GetDirectoryName(root)!;
            return Path.Combine(root, "content");
        }
    }

    public static T Table<T>(string name) where T : Record, new() =>
        RecordTable.Read<T>(File.ReadAllText(Path.Combine(ContentFolder, "tables", name + ".csv")));

    /// <summary>A copy of a statue to change.</summary>
    public static T Statue<T>(string character) where T : BaseStatueInfo, new() =>
        world.Statues.Values.First(statue => statue.statueId.StartsWith(character, StringComparison.Ordinal)).Copy<T>();

    public static Qov.TeamInfo Team(params ReadOnlySpan<string> characters) => new()
    {
        teamOrder = new()
        {
            leaderStatue = Member(characters, 0),
            memberLeftStatue = Member(characters, 1),
            memberRightStatue = Member(characters, 2),
        },
    };

    static StatueSetting? Member(ReadOnlySpan<string> characters, int index) =>
        index < characters.Length ? new() { statueInfo = Statue<StatueInfo>(characters[index]) } : null;

    public static AreaInfo Area(params ReadOnlySpan<string> enemies)
    {
        var area = new AreaInfo { areaNum = 1, mapId = "map_0001", clearAreaType = DTBattleClearAreaType.KILL_ALL };
        foreach (string enemy in enemies)
            area.areaSettingList.Add(new()
            {
                seq = area.areaSettingList.Count + 1, AiId = "guard",
                enemyStatueInfo = Statue<EnemyStatueInfo>(enemy)
            });
        return area;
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
