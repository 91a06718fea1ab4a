/*
 * Takes a decided match to its end: OnClear shows the fall first, OnRetire doesn't, and both go on
 * to End. That stops the judges, sends the result while the finish cut is on, lets the winner pose
 * and loads the PvP home. The request and the winner's scene read both teams, so Clean has to wait
 * until they are done.
 */
using System.Collections;
using GwSystem.GwHardware;
using static Qov.BattleManager;

namespace Qov;

// How a match ends.
public sealed partial class VSBattleSceneManager
{
    /// <summary>A member's rest of life is told in parts of this.</summary>
    const long whole = 100_000;

    /// <summary>
    /// AddScene and HasSceneSet must get the same name, or End wouldn't wait for the cut it has
    /// started.
    /// </summary>
    const string FinishCut = "VSBattleFinishCutUI";

    protected override IEnumerator OnClear()
    {
        // Read before the fall is shown, which takes several frames. Anything but Success is a
        // defeat.
        bool isWon = vsData?.VSBattleJudgeManager.LastJudgementState == VSJudgeState.Success;
        yield return ShowFall(longExcelCamera: true);
        yield return End(isWon);
    }

    /// <summary>Too late, or given up.</summary>
    protected override IEnumerator OnRetire() => End(isWon: false);

    /// <summary>There is no second try.</summary>
    protected override IEnumerator OnContinue()
    {
        yield break;
    }

    IEnumerator End(bool isWon)
    {
        var match = vsData!;
        Enter(BattleSceneState.Result, Mode.EndBattle);
        match.VSBattleJudgeManager.Stop();
        GameSoundUtil.FadeStopBGM(MusicFade);
        GameSceneSetManager.Instance.AddScene(FinishCut);
        // The request is built before sending starts, so it holds the teams as they are at this
        // moment. The response can be fetched only once Send is through.
        yield return QuestEnd.Send(CreateRequest(match, isWon), VersionCheckIgnore, "ERROR_TEXT_00600019");
        Arena.pvpBattleEndResponse = RequestResponseManager.Instance.GetResponse<PvpBattleEndResponse>();
        VSBattleStatistics.TellEnd(isWon);
        // The cut has been on since before the request, so this waits only for what is left of it.
        yield return Wait.While(static () => GameSceneSetManager.Instance.HasSceneSet(FinishCut), "the finish");
        BattleManager.Instance.PushEvent(BattleEventType.OnStageEnd);
        GameSoundUtil.PlayBGM(isWon ? VictoryMusic : GameConst.BattleRetireBGMCueId);
        HardwareSettings.ScreenSleep(false);
        yield return ShowWinner(isWon);
        yield return Wipe.Close();
        Clean();
        LoadingManager.Instance.JumpLoad(ScneType.PvpHome);
    }

    /// <summary>
    /// Each fallen enemy gets an entry of his own with count 1, also when two share a statue. Time
    /// is cut to whole seconds: 83.7 becomes 00:01:23. Life is multiplied before it is divided:
    /// 2,500 of 10,000 is sent as 25,000.
    /// </summary>
    static PvpBattleEndRequest CreateRequest(VSData match, bool isWon) => new()
    {
        result = isWon ? ResultType.Success : ResultType.Fail,
        defeatedEnemyList =
        [
            .. Members(VSData.EnemyTeam).Where(static member => member.IsDead())
                .Select(static member => new DefeatEnemyInfo { statueId = member.param.statueId, count = 1 }),
        ],
        teamNo = Arena.pvpBattleStartResponse?.pvpTeamInfo?.teamNum ?? 0,
        battleTime = TimeSpan.FromSeconds((int)match.VSBattleJudgeManager.GetElapsedTime()).ToString(),
        myTeamInfoList =
        [
            .. Members(VSData.MyTeam).Select(static member =>
                new PvpBattleEndRequest.MyTeamInfo { hp = (int)(member.GetHp() * whole / member.GetHpMax()) }),
        ],
        myTeamPower = TeamRankUtil.AnalyzeTeamRank(match.myTeamInfo).teamScore,
        enemyTeamPower = TeamRankUtil.AnalyzeTeamRank(match.enemyTeamInfo).teamScore,
    };

    /// <summary>
    /// A unit whose character or status is gone is left out, so there may be fewer entries than
    /// members.
    /// </summary>
    static IEnumerable<CharacterStatus> Members(TeamController? team) =>
        team?.GetManageCharacterList().Select(static unit => unit.Character?.Status).OfType<CharacterStatus>() ?? [];

    /// <summary>One who still stands poses for his team; of the others nobody is seen.</summary>
    IEnumerator ShowWinner(bool isWon)
    {
        // After a time-out or giving up isWon is false, so the enemy's team poses even if none of
        // it has won a fight.
        var (winner, loser) = isWon ? (VSData.MyTeam, VSData.EnemyTeam) : (VSData.EnemyTeam, VSData.MyTeam);
        if (winner is null)
            yield break;
        if (VSBattleTournamentJudgeData.IsFallen(winner))
        {
            // ChangeNextControlUnit passes over locked members, so the locks go first; otherwise
            // the only one left alive might not step in.
            winner.ResetIntervalForAllTeamUnitInfo();
            winner.ChangeNextControlUnit();
        }
        yield return OnBattleEndIntroduce(winner, () => loser?.ExecAllTeamMember(static member => member.Object.Active = false));
        // Always the player's sum first, whoever has won.
        var hp = (mine: VSData.MyTeam?.GetTeamSumHp() ?? 0, enemy: VSData.EnemyTeam?.GetTeamSumHp() ?? 0);
        // Names the member whose turn it is, not somebody he has called in.
        string statue = (winner.GetCurrentTeamControllerCharacter()?.Status as CharacterStatus)?.param.statueId ?? "";
        yield return Show("VSBattleResultCutUI", isForPlayer: true, loaded: () =>
            Scenes.FindObject("BattleResultCutUIController")?.Get<VSBattleResultCutUIController>()?.Init(isWon, statue, hp.mine, hp.enemy));
    }
}
