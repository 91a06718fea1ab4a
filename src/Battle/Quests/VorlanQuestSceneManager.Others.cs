/*
 * Starts an arena battle from the response that VSBattleManager holds, and changes nothing while
 * there is none. It drops the screen history and the stored backup, fills in the choices that this
 * singleton shares with the quest screens, and then hands seed, area and both teams to
 * BattleProxy.
 */
namespace Qov;

/// <summary>Battles that no stage leads into: those against other players.</summary>
public partial class VorlanQuestSceneManager
{
    const int arenaMusic = 303;

    /// <summary>From the start that the arena has got from the server.</summary>
    public void StartPVPBattle()
    {
        if (VSBattleManager.Instance.pvpBattleStartResponse is not { } start)
            return;
        HistoryManager.Instance.ClearAllHistory();
        SaveDataManager.Instance.DeleteDTBattleBackup();
        backupAutoMode = dtbattle.AutoMode.Off;
        CurrentBattleType = BattleType.DTBattle;
        CurrentBattleMode = BattleMode.PVP;
        battleSettings = new();
        dtBattleSeed = start.seed;
        // A single area is made up here; without battleModeInfo its turn limit is 0.
        selectedAreaInfoList =
        [
            new()
            {
                bgmCueId = arenaMusic,
                mapId = GameConst.PVP_MAP_NAME_PREFIX,
                dayNight = start.dayNight,
                clearAreaType = DTBattleClearAreaType.KILL_ALL,
                formation = "PatternPVP",
                limitTurn = start.battleModeInfo?.battleTurnlimit ?? 0,
            },
        ];
        // Has to come last, as it reads the seed and the area list set above.
        dtbattle.BattleProxy.StartBattle(new dtbattle.BattleScenePVPControllerData(dtBattleSeed, start.pvpEnemyTeamInfo)
        {
            areaInfoList = selectedAreaInfoList,
            teamInfo = start.pvpTeamInfo,
            CharaCorrectionParameter = new(start.winningStreakAtkRate, start.winningStreakDefRate),
        });
    }
}
