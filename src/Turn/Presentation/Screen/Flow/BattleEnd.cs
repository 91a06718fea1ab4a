/*
 * Builds the request that closes a stage on the server and passes it to QuestEnd, which does the
 * sending. Request gathers its values from the battle's blackboard and log and from the quest
 * manager, so it has to be called while these still hold the battle that has just ended. The
 * generic Send takes other requests too: the arena and raid controllers build their own, reuse
 * Defeated and PickedUp for the shared parts, and leave by the same way.
 */
using System.Collections;

namespace Qov.dtbattle;

/// <summary>Tells the server how a stage ended.</summary>
public static class BattleEnd
{
    /// <summary>
    /// Without a stage the stars are judged against an empty list, and the kind of stage falls back
    /// to DTBattle when no chapter is selected.
    /// </summary>
    public static VorlanEndRequest Request(BattleManager battle, VorlanEndResultType result)
    {
        var (quest, stage, board) = (VorlanQuestSceneManager.Instance, battle.sceneControllData.GetStageInfo(), battle.Blackboard);
        return new()
        {
            result = (int)result,
            stageId = stage?.stageId ?? "",
            starClearList = battle.battleLogManager.GetClearMissionStr(stage?.starList ?? []),
            defeatedEnemyList = Defeated(battle),
            dungeonStartFlg = (int)quest.dungeonStartFlg,
            dungeonId = quest.dungeonId,
            floorNum = quest.floorNum,
            dtDropList = PickedUp(battle),
            stageType = quest.selectedChapterInfo?.stageType ?? BattleType.DTBattle,
            eventRankingSendInfo = new()
            {
                turn = board.TotalTurnNum,
                maxDamage = board.MaxDamageToBoss,
                totalDamage = battle.battleLogManager.AttackTotalDamage(),
            },
        };
    }

    /// <summary>
    /// No iterator itself: the request is built at the call, and only the sending waits for the
    /// coroutine to run.
    /// </summary>
    public static IEnumerator Send(BattleManager battle, VorlanEndResultType result) => Send(Request(battle, result));

    /// <param name="tooLate">What a player reads whose battle has lasted longer than what it was about.</param>
    public static IEnumerator Send<T>(RequestParam<T> request, string tooLate = QuestEnd.TooLate) where T : ResponseParamBase, new() =>
        QuestEnd.Send(request, GameConst.DT_BATTLE_ASSET_VERSION_IGNORE, tooLate);

    /// <summary>Whom the player's team has beaten, and how often.</summary>
    public static List<DefeatEnemyInfo> Defeated(BattleManager battle)
    {
        // Two lists side by side: the count at an index belongs to the id at the same index. Zip
        // stops at the shorter one.
        var killed = battle.Blackboard.KillEnemyInfo;
        return [.. killed.keyList.Zip(killed.valueList, static (id, count) => new DefeatEnemyInfo { statueId = id, count = count })];
    }

    /// <summary>What was picked up, by the place where it lay.</summary>
    public static List<DTSendDropResultInfo> PickedUp(BattleManager battle) =>
        [.. battle.Blackboard.DropItemList.DistinctBy(static drop => (drop.areaNum, drop.seq))
            .Select(static drop => new DTSendDropResultInfo { areaNum = drop.areaNum, seq = drop.seq })];
}
