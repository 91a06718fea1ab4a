/*
 * Ties the battle's master tables to their asset paths and to the Use methods that take them in.
 * Register must name a table here for its Use method to be handed over.
 */
using Qov.dtbattle.AI;

namespace Qov.dtbattle;

static class MasterData
{
    const string AiConditions = "dtbattle_" + GameConst.DT_BATTLE_AI_CONDITION_SETTING_FILE;
    const string AiTargets = "dtbattle_" + GameConst.DT_BATTLE_AI_ACTION_CONDITION_SETTING_FILE;

    /// <summary>The tables of the turn-based battle.</summary>
    public static void Register()
    {
        MasterTables.Add<StatueSpecialSceneDataTable>(ResourceConst.StatueSpecialSceneDataTableAssetPath, StatueSpecialSceneDataTable.Use);
        MasterTables.Add<AreaPositionPatternTable>(ResourceConst.AreaPositionPatternTableAssetPath, AreaPositionPatternTable.Use);
        MasterTables.Add<dtSkillDataTable>(ResourceConst.DtBattleSkillDataTableAssetPath, dtSkillDataTable.Use);
        // Use builds a dictionary by attacker and receiver, so two rows for the same pair make it
        // throw.
        MasterTables.Add<DtStatueAffinityTable>(ResourceConst.DtStatueAffinityTableAssetPath, DtStatueAffinityTable.Use);
        MasterTables.Add<DtBattleDamageParam>(ResourceConst.DtBattleDamageParamaterAssetPath, DtBattleDamageParam.Use);
        MasterTables.Add<DtBattleDamageRankTable>(ResourceConst.DtBattleDamageRankTableAssetPath, DtBattleDamageRankTable.Use);
        MasterTables.Add<AiDataTable>(PathOf("dtbattle_ai"), AiDataTable.Use);
        // Both condition tables go to AiConditionCheck; the table's type picks the overload of
        // Use.
        MasterTables.Add<AiDataConditionTable>(PathOf(AiConditions), AiConditionCheck.Use);
        MasterTables.Add<AiDataActionConditionTable>(PathOf(AiTargets), AiConditionCheck.Use);
    }

    /// <summary>
    /// Builds the path from the directory and the bare file name, so callers leave out the
    /// extension.
    /// </summary>
    static string PathOf(string file) => $"{ResourceConst.InMemoryMasterDataDirectoryPath}/{file}.asset";
}
