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
            defeatedEnemyList =
                [.. board.KillEnemyInfo.keyList.Select((id, i) => new DefeatEnemyInfo { statueId = id, count = board.KillEnemyInfo.valueList[i] })],
            dungeonStartFlg = (int)quest.dungeonStartFlg,
            dungeonId = quest.dungeonId,
            floorNum = quest.floorNum,
            dtDropList =
            [
                .. board.DropItemList.DistinctBy(static drop => (drop.areaNum, drop.seq))
                    .Select(static drop => new DTSendDropResultInfo { areaNum = drop.areaNum, seq = drop.seq }),
            ],
            stageType = quest.selectedChapterInfo?.stageType ?? BattleType.DTBattle,
            eventRankingSendInfo = new()
            {
                turn = board.TotalTurnNum,
                maxDamage = board.MaxDamageToBoss,
                totalDamage = battle.battleLogManager.AttackTotalDamage(),
            },
        };
    }

    public static IEnumerator Send(BattleManager battle, VorlanEndResultType result)
    {
        // New data on the server must not get in between; the battle's disposal lifts it.
        AssetVersionManager.Instance.AddIgnoreVersionCheck(GameConst.DT_BATTLE_ASSET_VERSION_IGNORE);
        var reply = RequestResponseManager.Instance.Request(Request(battle, result), keep: true); // for the result screen
        yield return reply;
        if (reply.Succeeded)
            yield break;
        if (reply.IsOk)
        {
            string label = reply.Status == Status.E_TIME_OUT ? "ERROR_TEXT_00600003" : GetErrorTextLabel(reply.Status);
            CommonUIManager.Instance.OpenTextBox(MultiWindowUIController.Type.Single, reply.Status, label, "Client_Mes_OK");
            yield return Wait.ForPlayer(static () => !CommonUIManager.Instance.HasTextBox, "the player's answer");
        }
        yield return Wipe.Close();
        LoadingManager.Instance.JumpLoad(ScneType.InitialLoad);
        yield return Wait.ForPlayer(static () => false, "the title");
    }
}
