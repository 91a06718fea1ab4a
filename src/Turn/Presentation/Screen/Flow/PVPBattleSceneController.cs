/*
 * Runs an arena battle on the shared flow, with the two teams' introduction laid over the loading.
 * OnBaseLoadWait puts the introduction up and starts its timer, and OnLoadEndWait takes it down
 * when the figures are there. Victory and defeat both go through End, which sends the request,
 * keeps the answer in the arena's manager for later screens, shows the winner and his team's
 * numbers, and goes home after the battle is disposed of.
 */
using System.Collections;

namespace Qov.dtbattle;

/// <summary>Against another player's team, in the arena: one area, no way to go on after a defeat.</summary>
public sealed class PVPBattleSceneController(BattleManager battle) : ShownBattleSceneController(battle)
{
    /// <summary>
    /// Scene names serve as keys: the same text adds a scene and later asks whether it is still
    /// there.
    /// </summary>
    const string Versus = "VSBattleVSCutUI", ResultCut = "VSBattleResultCutUI";

    /// <summary>A member's rest of life is told in parts of this.</summary>
    const double whole = 100_000;

    /// <summary>Both teams are seen for so long at least, however fast the rest is there.</summary>
    readonly Timer vsCutUITimer = new(TimeMode.SystemTime);

    static VSBattleManager Arena => VSBattleManager.Instance;
    Qov.TeamInfo? EnemyTeam => (Data as BattleScenePVPControllerData)?.enemyTeamInfo;

    /// <summary>
    /// Unlike a quest's first area it doesn't wait for a touch, and brings neither tips nor lines
    /// about the area.
    /// </summary>
    protected override SceneChangeOption CreateSceneChangeOption() =>
        new() { sceneType = ScneType.DTVSBattle, loadType = LoadUIController.LoadType.Normal };

    /// <summary>The teams face each other while their figures come.</summary>
    protected override IEnumerator OnBaseLoadWait()
    {
        // The base returns with the load screen still held, so the introduction can be put in
        // place behind it.
        yield return base.OnBaseLoadWait();
        GameSceneSetManager.Instance.AddScene(Versus);
        // The event with the teams is pushed only when the scene is loaded, so that there is
        // somebody to receive it.
        yield return Wait.Until(static () => GameSceneSetManager.Instance.IsEndLoadSceneAsync(Versus), "the teams' introduction");
        CommonUIManager.Instance.PushEvent(new VSBattleVSCutUIController.VSBattleVSCutUIParameter(Data.teamInfo, EnemyTeam));
        OpenLoadScreen();
        // Started after the load screen is told to open: the time spent loading before doesn't
        // count.
        vsCutUITimer.SetTimer(GameConst.PVP_VSCUT_SHOW_MIN_TIMER);
    }

    protected override IEnumerator OnLoadEndWait(bool isRestored, bool isStart)
    {
        yield return base.OnLoadEndWait(isRestored, isStart);
        Battle.Presentation.SetForcusCamera(); // the field is seen as soon as the introduction fades
        // Ends as soon as the timer has run out or the introduction reports itself seen, whichever
        // comes first.
        yield return Wait.While(() => vsCutUITimer.IsRunning() && !VSBattleVSCutUIController.IsSeen, "the teams' introduction");
        // The same event without teams asks the introduction to close; the wait after it keeps the
        // battle from starting underneath.
        CommonUIManager.Instance.PushEvent(new VSBattleVSCutUIController.VSBattleVSCutUIParameter());
        yield return Wait.While(static () => GameSceneSetManager.Instance.HasSceneSet(Versus), "the teams' introduction to close");
    }

    protected override IEnumerator OnBattleStartCut() => Show("VSBattleStartCutUI");

    /// <summary>
    /// Life is sent as a share, with the division done in double because whole numbers would give 0
    /// for anybody wounded: 1500 of 2000 is 0.75, sent as 75000. The cast cuts off the rest, so 1
    /// of 3 is sent as 33333.
    /// </summary>
    public PvpBattleEndRequest Request(ResultType result) => new()
    {
        result = result,
        defeatedEnemyList = BattleEnd.Defeated(Battle),
        teamNo = Arena.pvpBattleStartResponse?.pvpTeamInfo?.teamNum ?? 0,
        battleTurn = Battle.Blackboard.TotalTurnNum,
        myTeamInfoList = [.. Fighters(TeamType.Player).Select(static fighter => new PvpBattleEndRequest.MyTeamInfo
        {
            hp = (int)((double)fighter.Status.Hp / fighter.Status.MaxHp * whole),
        })],
        myTeamPower = TeamRankUtil.AnalyzeTeamRank(Data.teamInfo).teamScore,
        enemyTeamPower = TeamRankUtil.AnalyzeTeamRank(EnemyTeam).teamScore,
    };

    /// <summary>
    /// Members whose handle leads to no character are dropped, so there can be fewer entries than
    /// the team has members.
    /// </summary>
    IEnumerable<Character> Fighters(TeamType team) =>
        Battle.teamManager.Members(team).Select(member => Battle.GetCharacter(member.handle)).OfType<Character>();

    protected override IEnumerator OnResult() => End(isWin: true);
    protected override IEnumerator OnFailed() => End(isWin: false);

    /// <summary>
    /// One way for both outcomes; isWin changes only the result sent, the music, the choice of the
    /// winner and what the result scene is told.
    /// </summary>
    IEnumerator End(bool isWin)
    {
        Battle.SetBattleUIMode(ShowMode.EraseAll);
        yield return BattleEnd.Send(Request(isWin ? ResultType.Success : ResultType.Fail), tooLate: "ERROR_TEXT_00600019");
        Arena.pvpBattleEndResponse = RequestResponseManager.Instance.GetResponse<PvpBattleEndResponse>();
        GameSoundUtil.PlayBGM(isWin ? GameConst.DtBattleClearBGMCueID : GameConst.BattleRetireBGMCueId);
        // After a defeat too the first of the pair is taken as the one who stands in the picture.
        var (winner, _) = Battle.GetWinLoseCharaHandle(isWin);
        yield return BattleEndCut(winner);
        TouchEffectUIController.messageManager.PushEvent(TouchEffectUIController.MessageType.UIOn, 0);
        // The result scene gets its numbers when it has loaded, since its controller can't be
        // found earlier.
        yield return Show(ResultCut, isForPlayer: true, loaded: () => ShowResultCutUI(isWin, winner));
        yield return Wipe.Close();
        BattleProxy.SetDisposeEndCallbackFunc(Arena.GoHome);
    }

    void ShowResultCutUI(bool isWin, ObjectHandle showCharaHandle)
    {
        string statue = Battle.teamManager.GetTeamCharacterInfo(showCharaHandle)?.statueInfo.statueId ?? "";
        var cut = Scenes.FindObject("BattleResultCutUIController")?.Get<VSBattleResultCutUIController>();
        cut?.Init(isWin, statue, SumHp(TeamType.Player), SumHp(TeamType.Enemy));
    }

    /// <summary>
    /// Each value is widened before it is added, so the sum is made in long. The dead add nothing
    /// as long as their life stands at 0.
    /// </summary>
    long SumHp(TeamType team) => Fighters(team).Sum(static fighter => (long)fighter.Status.Hp);
}
