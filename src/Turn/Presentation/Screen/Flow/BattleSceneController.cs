/*
 * Adds to the shared flow what a quest stage needs at its start and at its end. OnResult reports
 * the victory while the finish is on screen, then shows the winner, the rewards and the closing
 * story; OnFailed reports the defeat and takes the soul point. Both close the wipe before they
 * leave, and mostly leave through a callback that runs once the battle is disposed of, so that the
 * next scene doesn't meet the old one.
 */
using System.Collections;
using static Qov.LoadUIController;
using static Qov.ResponseParameterCode;

namespace Qov.dtbattle;

/// <summary>A stage of a quest: what lies between its areas, its end with the server, and where the player goes then.</summary>
public sealed class BattleSceneController(BattleManager battle) : ShownBattleSceneController(battle)
{
    static VorlanQuestSceneManager Quest => VorlanQuestSceneManager.Instance;

    protected override IEnumerator OnBattleStartCut() => Show("BattleStartCutUI");

    protected override IEnumerator OnResult()
    {
        // Skipping leaves out the finish and the result screen only; the report, the winner's cut
        // and the closing story come all the same.
        bool isSkipped = Quest.battleSettings.isResultSkip;
        Battle.SetBattleUIMode(ShowMode.EraseAll);
        GameSoundUtil.FadeStopBGM(2);
        if (!isSkipped)
            GameSceneSetManager.Instance.AddScene("BattleFinishCutUI");
        // The finish, added just before, plays on while the server is asked, so the player doesn't
        // look at a still picture.
        yield return BattleEnd.Send(Battle, VorlanEndResultType.Success);
        var end = RequestResponseManager.Instance.GetResponse<VorlanEndResponse>();
        // Whichever takes longer, the answer or the finish, decides when it goes on. If the finish
        // was skipped, this passes at once.
        yield return Wait.While(static () => GameSceneSetManager.Instance.HasSceneSet("BattleFinishCutUI"), "the finish");
        GameSoundUtil.PlayBGM(GameConst.DtBattleClearBGMCueID);
        yield return OnBattleResultCut();
        TouchEffectUIController.messageManager.PushEvent(TouchEffectUIController.MessageType.UIOn, 0);
        if (!isSkipped)
            yield return Show("BattleResultUI", isForPlayer: true);
        yield return Wipe.Close();
        yield return TutorialManager.Instance.UpdateFlagFromServer(false);
        // A stage without a closing story yields an empty name, for which OnScriptRun ends at
        // once.
        yield return OnScriptRun(Data.GetStageInfo()?.endTalkId ?? "");
        yield return TutorialManager.Instance.SaveFlagToServer(false);
        // The answer read above decides here: an uninvited guest found on the way leads to his own
        // screen instead of the quest's landing place.
        if (RaidWay.HasOccurredRaidBattle(end))
            RaidWay.ToRaidBattleResult(RaidBattleResultUIController.Mode.DiscoveryResult, end!.raidStageInfo, end.raidBossInfo);
        else
            BattleProxy.SetDisposeEndCallbackFunc(static () => Quest.LandAfterVictory());
    }

    protected override IEnumerator OnFailed()
    {
        Battle.SetBattleUIMode(ShowMode.EraseAll);
        yield return BattleEnd.Send(Battle, VorlanEndResultType.Fail);
        GameSoundUtil.PlayBGM(GameConst.BattleRetireBGMCueId);
        // Taken only after the server has been told of the defeat.
        Quest.DecreaseSoulPoint();
        yield return Show("BattleFailedCutUI");
        yield return Quest.TellWhetherClimbIsOver();
        yield return Wipe.Close();
        BattleProxy.SetDisposeEndCallbackFunc(static () => Quest.GoToVorlanStageScene(createDummyHistory: true));
    }
}
