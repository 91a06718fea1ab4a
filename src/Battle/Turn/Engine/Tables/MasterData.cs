/*
 * Loads the turn-based battle's tables from one asset bundle and ties them into the title load.
 * Load gives null for an asset of another type too, so callers must allow for it. Register makes
 * the record types known to DataAsset, then adds steps to MasterTables.Steps; these only hand over
 * delegates, and no table is read at that point.
 */
using GwSystem.GwIO;

namespace Qov.dtbattle;

static class MasterData
{
    /// <summary>A table of the turn-based battle; none while its asset is missing.</summary>
    public static T? Load<T>(string file) where T : Record =>
        ResourceManager.Instance.GetResources(ResourceConst.InMemoryMasterDataAssetBundleName, $"Assets/Resources/Common/InMemoryMasterData/{file}.asset") as T;

    /// <summary>Makes the tables known to archives and has the title load read them.</summary>
    public static void Register()
    {
        DataAsset.Register<StatueSpecialSceneDataTable>();
        DataAsset.Register<dtSkillDataTable>();
        DataAsset.Register<DtStatueAffinityTable>();
        DataAsset.Register<DtBattleDamageParam>();
        DataAsset.Register<DtBattleDamageRankTable>();
        DataAsset.Register<AiDataTable>();
        DataAsset.Register<AiDataConditionTable>();
        DataAsset.Register<AiDataActionConditionTable>();

        var tables = MasterTables.Steps;
        tables.Add(11, "statue_special_scene_data_table", StatueSpecialSceneDataTable.Load);
        tables.Add(16, "dtbattle_skill_data_table", dtSkillDataTable.Load);
        // Three tables share this step and its name, loading one after the other.
        tables.Add(20, "dtbattle_statue_affinity_table", static () =>
        {
            DtStatueAffinityTable.Load();
            DtBattleDamageParam.Load();
            DtBattleDamageRankTable.Load();
        });
        tables.Add(30, "turn-based battle's AI", AI.AiConditionCheck.Load);
    }
}
