/*
 * Starts the battles of the arena and the raid from an answer the server has already given. Both
 * starts clear the screen history and delete the stored battle, then write the new Choice, and
 * last hand the answer to the running battle. Choice has to come before that last step, which
 * picks the battle by CurrentBattleType.
 */
namespace Qov;

/// <summary>Battles that no stage leads into: against other players, and against uninvited guests.</summary>
public partial class VorlanQuestSceneManager
{
    const int arenaMusic = 303;

    /// <summary>From the start that the arena has got from the server.</summary>
    public void StartPVPBattle()
    {
        // Without a start nothing is touched: history, stored battle and Choice stay.
        if (VSBattleManager.Instance.pvpBattleStartResponse is not { } start)
            return;
        HistoryManager.Instance.ClearAllHistory();
        SaveDataManager.Instance.DeleteDTBattleBackup();
        backupAutoMode = dtbattle.AutoMode.Off;
        // The copy keeps the previous value of whatever isn't listed, so a member that must not
        // carry over from the last battle has to be named here.
        Choice = Choice with
        {
            CurrentBattleType = BattleType.DTBattle,
            CurrentBattleMode = BattleMode.PVP,
            battleSettings = new(),
            dtBattleSeed = start.seed,
            selectedAreaInfoList =
            [
                new()
                {
                    // The arena's only area is built here, while a raid takes its list from the
                    // answer. Without battleModeInfo the turn limit is 0.
                    bgmCueId = arenaMusic,
                    mapId = GameConst.PVP_MAP_NAME_PREFIX,
                    dayNight = start.dayNight,
                    clearAreaType = DTBattleClearAreaType.KILL_ALL,
                    formation = "PatternPVP",
                    limitTurn = start.battleModeInfo?.battleTurnlimit ?? 0,
                },
            ],
        };
        RunningBattle.Of(CurrentBattleType).StartMatch(start);
    }

    /// <summary>
    /// The team comes from the answer and not from the player's list, hence the index -1 beside a
    /// set selectedTeamInfo.
    /// </summary>
    public void StartRaidBattle(RaidStartResponse start, RaidBattleSallyMode sallyMode)
    {
        HistoryManager.Instance.ClearAllHistory();
        SaveDataManager.Instance.DeleteDTBattleBackup();
        Choice = Choice with
        {
            CurrentBattleType = BattleType.DTBattle,
            CurrentBattleMode = BattleMode.Raid,
            battleSettings = new(),
            selectCategoryId = VorlanCategoryType.VORLAN_TYPE_NONE,
            startUserInfo = start.userInfo,
            selectedChapterInfo = start.chapterInfo,
            selectedStageInfo = start.raidStageInfo,
            selectedAreaInfoList = start.areaList,
            selectedTeamInfoIndex = -1,
            selectedSupportMemberInfo = null,
            selectedTeamInfo = start.teamInfo,
            selectedRaidSallyMode = sallyMode,
            selectedRaidBossInfo = start.raidBossInfo,
            continueCount = 0,
            dtBattleSeed = start.seed,
        };
        RunningBattle.Of(CurrentBattleType).StartRaid(start);
    }

    /// <summary>Where a guest who is still there can be found: among the quests.</summary>
    public void GoToRaidbossListScene() => GoTo(ScneType.VorlanQuestCategorySelect, createDummyHistory: false);
}
