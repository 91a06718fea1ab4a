/*
 * Runs the ways in which a battle ends or resumes, as coroutines: OnClear for a win, OnRetire for
 * giving up and OnContinue for a paid second try. The first two share SendEnd, which stops the
 * quest and reports it to the server; they then show their screens, delete the save and leave.
 * OnContinue keeps the quest and either sets it running again or asks once more.
 */
using System.Collections;
using System.Globalization;
using GwSystem.GwHardware;
using static Qov.BattleManager;

namespace Qov;

// How a quest ends, or goes on.
public sealed partial class VorlanQuestManager
{
    protected override IEnumerator OnClear()
    {
        Enter(BattleSceneState.Introduce, Mode.EndBattle);
        BattleManager.Instance.timeStopManager.EndAllTimeStop(); // whoever was held ends his move
        if (FallenBoss is { } boss)
            yield return BattleSceneUtil.PlayBattleFinishCharaCut(boss, longExcelCamera: true);
        yield return SendEnd(VorlanEndResultType.Success);
        GameSoundUtil.FadeStopBGM(2);
        TellClear();
        yield return Show("BattleFinishCutUI");
        // Comes after SendEnd, so that the request is built before listeners clean up on this
        // event.
        BattleManager.Instance.PushEvent(BattleEventType.OnStageEnd);
        GameSoundUtil.PlayBGM(GameConst.BattleClearBGMCueID);
        if (Team is { } team)
            yield return OnBattleEndIntroduce(team);
        state = BattleSceneState.Result;
        // Comment is passed as the loaded callback, so that the UI is there to take its event.
        yield return Show("BattleResultCutUI", loaded: Comment);
        PauseManager.LetPlay(false);
        HardwareSettings.ScreenSleep(false);
        yield return Show("BattleResultUI", isForPlayer: true);
        yield return Wipe.Close();
        PauseManager.Instance.SetBattleObjectActive(false);
        yield return TutorialManager.Instance.UpdateFlagFromServer(false);
        yield return OnScriptRun(vorlanQuest?.stageInfo?.endTalkId);
        yield return TutorialManager.Instance.SaveFlagToServer(false);
        // Comes after the end talk, which still reads vorlanQuest.
        CleanAndDeleteSave();
        Choice.LandAfterVictory();
    }

    static void TellClear()
    {
        Choice.SendClearVorlanStatistics();
        // The highest level in the team. A role without a statue counts as 0, so 40, none and 55
        // give 55.
        int level = GameConst.TeamMemberRoleList.Max(static role => Choice.selectedTeamInfo?.GetStatueInfo(role)?.level ?? 0);
        Analytics.SetTag("Clear Level", level.ToString(CultureInfo.InvariantCulture));
        if (RequestResponseManager.Instance.responseCacheManager.userInfo is { IsValid: true } player)
            Analytics.SetTag("Gold", player.vm.ToString(CultureInfo.InvariantCulture));
    }

    /// <summary>The one in play says a word.</summary>
    static void Comment()
    {
        string statue = (TeamManager.Instance.GetCurrentTeamControllerCharacter()?.Status as CharacterStatus)?.param.statueId ?? "";
        if (StatueSettingTable.GetSettingParametor(statue) is { } setting)
            CommonUIManager.Instance.PushEvent(new BattleResultCutUIController.EventData(setting.battleResultComment));
    }

    protected override IEnumerator OnRetire()
    {
        Enter(BattleSceneState.Result, Mode.EndBattle);
        yield return SendEnd(VorlanEndResultType.Fail);
        // Giving up can come from the battle menu, whose pause would otherwise still be held.
        PauseManager.Instance.ReleasePauseType(PauseManager.PauseType.BattleMenuPause);
        GameSoundUtil.PlayBGM(GameConst.BattleRetireBGMCueId);
        Choice.DecreaseSoulPoint();
        yield return Show("BattleFailedCutUI");
        yield return Choice.TellWhetherClimbIsOver();
        yield return Wipe.Close();
        CleanAndDeleteSave();
        Choice.GoToVorlanFromBattleRetire();
    }

    IEnumerator SendEnd(VorlanEndResultType result)
    {
        // There has to be a quest here. Stopping it first fixes the play time that is logged
        // below.
        var (quest, battle) = (vorlanQuest!, BattleManager.Instance);
        quest.Stop();
        battle.SendLog(BattleLogManager.LogType.ClearMemberNum, Team?.GetAliveTeamMemberNum(forceUpdate: true) ?? 0, isAdd: false);
        // Rounded up to whole seconds: 61.2 is logged as 62. Both figures are logged before the
        // request is built, since its star list is worked out from the battle log.
        battle.SendLog(BattleLogManager.LogType.ClearTime, (int)Math.Ceiling(quest.QuestPlayTime.time), isAdd: false);
        yield return QuestEnd.Send(new VorlanEndRequest
        {
            result = (int)result,
            stageId = quest.stageInfo?.stageId ?? "",
            starClearList = battle.battleLog.GetClearMissionListStr(quest.stageInfo?.starList ?? []),
            dropList = battle.getDropItemInfo,
            defeatedEnemyList = battle.defeatStatueList,
            dungeonStartFlg = (int)Choice.dungeonStartFlg,
            dungeonId = Choice.dungeonId,
            floorNum = Choice.floorNum,
            stageType = BattleType.Battle,
        }, VersionCheckIgnore);
    }

    protected override IEnumerator OnContinue()
    {
        state = BattleSceneState.Continue;
        int continues = 0;
        yield return QuestEnd.PayContinue(count => continues = count);
        // 0 means that nothing was paid: the state stays Continue and the pause isn't released.
        if (continues == 0)
        {
            GameSceneSetManager.Instance.AddScene(ContinueScene); // whoever can't pay is asked again
            yield break;
        }
        Choice.CountContinues(BattleManager.Instance.continueCount = continues);
        state = BattleSceneState.Run;
        vorlanQuest?.Continue();
        BattleManager.Instance.PushEvent(BattleEventType.Continue);
        // Saved once the new count is stored and the team has been told to go on. isAreaBegin is
        // false because the area is already under way.
        BattleManager.Instance.SaveBattleBackup(isAreaBegin: false);
        PauseManager.Instance.ReleasePauseType(PauseManager.PauseType.BattleMenuPause);
        BattleManager.Instance.ChangeMode(Mode.Battle);
    }
}
