using System.Collections;
using GwSystem.GwIO;
using static Qov.ResponseParameterCode;

namespace Qov.dtbattle;

public enum VorlanEndResultType { Success, Fail }

/// <summary>
/// Tells the server how a stage ended. If it refuses, the player reads why and begins anew at the title; the stored battle stays,
/// and whoever waits for the answer here waits until the battle is broken off.
/// </summary>
public static class BattleEnd
{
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

    public static IEnumerator Send(BattleManager battle, VorlanEndResultType result) => Send(Request(battle, result));

    /// <summary>The result screen finds the reply among those that are kept.</summary>
    /// <param name="tooLate">What a player reads whose battle has lasted longer than what it was about.</param>
    public static IEnumerator Send<T>(RequestParam<T> request, string tooLate = "ERROR_TEXT_00600003") where T : ResponseParamBase, new()
    {
        // New data on the server must not get in between; the battle's disposal lifts it.
        AssetVersionManager.Instance.AddIgnoreVersionCheck(GameConst.DT_BATTLE_ASSET_VERSION_IGNORE);
        var reply = Api.Ask(request, keep: true);
        yield return reply;
        if (reply.Succeeded)
            yield break;
        if (reply.IsOk)
        {
            string label = reply.Status switch
            {
                Status.E_TIME_OUT => tooLate,
                Status.E_VORLAL_NOT_FIND => "ERROR_TEXT_00600016",
                var other => GetErrorTextLabel(other),
            };
            CommonUIManager.Instance.OpenTextBox(MultiWindowUIController.Type.Single, reply.Status, label, "Client_Mes_OK");
            yield return Wait.ForPlayer(static () => !CommonUIManager.Instance.HasTextBox, "the player's answer");
        }
        yield return Wipe.Close();
        LoadingManager.Instance.JumpLoad(ScneType.InitialLoad);
        yield return Wait.ForPlayer(static () => false, "the title");
    }

    /// <summary>Whom the player's team has beaten, and how often.</summary>
    public static List<DefeatEnemyInfo> Defeated(BattleManager battle)
    {
        var killed = battle.Blackboard.KillEnemyInfo;
        return [.. killed.keyList.Zip(killed.valueList, static (id, count) => new DefeatEnemyInfo { statueId = id, count = count })];
    }

    /// <summary>What was picked up, by the place where it lay.</summary>
    public static List<DTSendDropResultInfo> PickedUp(BattleManager battle) =>
        [.. battle.Blackboard.DropItemList.DistinctBy(static drop => (drop.areaNum, drop.seq))
            .Select(static drop => new DTSendDropResultInfo { areaNum = drop.areaNum, seq = drop.seq })];
}
