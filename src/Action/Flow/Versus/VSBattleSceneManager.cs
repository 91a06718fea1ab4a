/*
 * Carries a match from the arena's answer to its verdict, mostly in coroutines on HostComponent.
 * StartPVPBattle makes the VSData and hands the loading steps and StartProcess to OnStartLoad;
 * StartProcess shows and introduces both teams and ends in BeginRound, which starts the judges.
 * OnRun then reads their verdict each time it runs: it either starts NextRoundStartProcess, which
 * comes back to BeginRound, or leaves the match through Clear or Retire. vsData is what the steps
 * share: StartPVPBattle sets it, Clean empties it, and OnRun leaves the judges alone without it.
 */
using System.Collections;
using static Qov.BattleManager;

namespace Qov;

/// <summary>Runs an action battle against another player's team: round after round, one against one, to its result.</summary>
public sealed partial class VSBattleSceneManager : BattleSceneManager<VSBattleSceneManager>
{
    const string Versus = "VSBattleVSCutUI";
    const int RoundMusic = 303, VictoryMusic = 304;
    const float MusicFade = 0.5f;

    /// <summary>Both teams are seen for so long at least, however fast the rest is there.</summary>
    readonly Timer vsCutUITimer = new(TimeMode.SystemTime);

    /// <summary>None outside a match.</summary>
    public VSData? vsData { get; private set; }

    /// <summary>The player has left the window in the middle of a round.</summary>
    bool isAway;

    static VSBattleManager Arena => VSBattleManager.Instance;

    /// <summary>Both teams come from the arena's answer.</summary>
    public void StartPVPBattle()
    {
        // A call in another state than Stop, or without both teams in the answer, is dropped and
        // leaves a running match as it is.
        if (state != BattleSceneState.Stop || Arena.pvpBattleStartResponse is not { pvpTeamInfo: { } mine, pvpEnemyTeamInfo: { } enemy })
            return;
        // Has to come before the new VSData, since Clean sets vsData to null.
        Clean();
        VorlanQuestSceneManager.Instance.BeginMatch(BattleType.Battle);
        vsData = new(mine, enemy);
        HistoryManager.Instance.ClearAllHistory();
        VSBattleStatistics.TellStart();
        Startup();
        // LoadAfter and StartProcess are iterators: nothing in them runs until they are stepped
        // through. The scene list, in contrast, is settled here at once.
        HostComponent.Start(OnStartLoad(CreateSceneChangeOption(vsData), InWipeType.RD, VSData.DisposeBattleSetup, LoadAfter(vsData),
            StartProcess(vsData)));
    }

    protected override void Startup()
    {
        base.Startup();
        // Set after the base's start-up, so that these two values stand over whatever it has put
        // there.
        BattleManager.Instance.battleMode = BattleManager.BattleMode.PVP;
        BattleManager.Instance.AutoMode = Arena.AIArenaMode;
    }

    static SceneChangeOption CreateSceneChangeOption(VSData match)
    {
        var option = new SceneChangeOption
        {
            sceneType = ScneType.VSBattle,
            loadType = LoadUIController.LoadType.Normal,
            downloadCallbackFunc = match.DownloadQuestResources,
        };
        // Kept as a list because it is gone through twice; the bare iterator would search both
        // teams for night statues each time.
        var scenes = match.GetUseSceneNameList().ToList();
        option.AddSceneList(scenes);
        option.AddLoadAssetBundle(scenes.Select(BattleSceneUtil.ArchiveOf));
        return option;
    }

    static IEnumerator LoadAfter(VSData match)
    {
        // Creates the teams that LoadBattleSetup then places, so it must have ended first.
        yield return match.InitSetup();
        VSData.LoadBattleSetup();
    }

    IEnumerator StartProcess(VSData match)
    {
        GameSoundUtil.FadeStopBGM(MusicFade);
        Enter(BattleSceneState.Introduce, Mode.InIntroduce);
        GameSceneSetManager.Instance.AddScene(Versus);
        yield return Wait.Until(static () => GameSceneSetManager.Instance.IsEndLoadSceneAsync(Versus), "the teams' introduction");
        CommonUIManager.Instance.PushEvent(new VSBattleVSCutUIController.VSBattleVSCutUIParameter(match.myTeamInfo, match.enemyTeamInfo));
        vsCutUITimer.SetTimer(GameConst.PVP_VSCUT_SHOW_MIN_TIMER);
        yield return Wipe.Open(OutWipeType.RD);
        BattleManager.Instance.PushEvent(BattleEventType.OnStageStart);
        // Ends with whichever comes first, the timer running out or IsSeen turning true. The timer
        // is thus the longest this wait lasts.
        yield return Wait.While(() => vsCutUITimer.IsRunning() && !VSBattleVSCutUIController.IsSeen, "the teams' introduction");
        yield return Wipe.Close();
        // Goes out once the wipe has closed; the wait after it holds until the scene set is gone,
        // so that the first fighter isn't introduced while it is still there.
        CommonUIManager.Instance.PushEvent(new VSBattleVSCutUIController.VSBattleVSCutUIParameter());
        yield return Wait.While(static () => GameSceneSetManager.Instance.HasSceneSet(Versus), "the teams' introduction to close");
        yield return Introduce(VSData.MyTeam, GameConst.PVP_MYTEAM_INTRODUCE_CAMERA_ID);
        yield return Introduce(VSData.EnemyTeam, GameConst.PVP_ENEMYTEAM_INTRODUCE_CAMERA_ID);
        // Unit 0 of both teams is announced as the one who fights. A missing team or unit goes out
        // as null.
        foreach (var team in (TeamController?[])[VSData.MyTeam, VSData.EnemyTeam])
            BattleManager.Instance.PushEvent(BattleEventType.UnitChangeTrigger, team?.GetUnitCharacter(0), 0, 1);
        yield return BeginRound(match);
    }

    static IEnumerator Introduce(TeamController? team, int cameraId)
    {
        // A team without a first unit is passed over with the wipe still closed. The long way
        // closes it again too, so BeginRound finds the picture covered either way.
        if (team?.GetUnitCharacter(0) is not { } first)
            yield break;
        Camera?.SetScriptCameraInfo(cameraId, first.Handle);
        BattleSceneUtil.InitCharacterIntroduce(team);
        yield return BattleSceneUtil.PlayShot(Wipe.Open());
        yield return Wipe.Close();
    }

    /// <summary>The picture is covered.</summary>
    static IEnumerator BeginRound(VSData match)
    {
        GameSoundUtil.PlayBGM(RoundMusic);
        BattleSceneUtil.SetControllTeamMemberStartPos(VSData.MyTeam, GameConst.MapPointPlayerStartParentObjectName);
        BattleSceneUtil.SetControllTeamMemberStartPos(VSData.EnemyTeam, GameConst.MapPointEnemyStartParentObjectName);
        Camera?.SetCameraType(CAMERA_TYPE.CAMERA_TYPE_NORMAL);
        Camera?.SetBattleCameraPosDefault();
        yield return Wipe.Open();
        yield return Show("VSBattleStartCutUI");
        // Judges and teams are let go after the wipe and the start cut, so that neither counts as
        // part of the fight.
        match.VSBattleJudgeManager.Start();
        TeamManager.Instance.State = TeamManager.BehaviorState.Run;
    }

    // The fight

    protected override void OnRun()
    {
        base.OnRun();
        if (vsData is not { VSBattleJudgeManager: var judges } match)
            return;
        judges.Update();
        switch (judges.LastJudgementState)
        {
            case VSJudgeState.Next:
                CommonUIManager.Instance.CancelAllTextBox();
                // The judges rest from here until BeginRound starts them again, so the fall and
                // the change of fighters aren't judged.
                judges.Stop();
                BattleManager.Instance.SaveMemoryBattleBackup(isAreaBegin: true);
                HostComponent.Start(NextRoundStartProcess(match));
                break;
            case VSJudgeState.Success or VSJudgeState.Failure:
                Clear();
                break;
            case VSJudgeState.Retired:
                Retire();
                break;
        }
    }

    /// <summary>No menu holds the fight, so it stands as if there were one. Introductions go on by themselves.</summary>
    protected override void Pause()
    {
        // A pause that is already there belongs to someone else. isAway stays false then, and
        // Resume won't lift it.
        if (PauseManager.Instance.IsPause)
            return;
        isAway = true;
        PauseManager.Instance.RegistPauseType(PauseManager.PauseType.BattleMenuPause);
    }

    protected override void Resume()
    {
        if (!isAway)
            return;
        isAway = false;
        PauseManager.Instance.ReleasePauseType(PauseManager.PauseType.BattleMenuPause);
    }

    /// <summary>Nobody waits for a player who has time to pause.</summary>
    public override bool IsEnableOpenBattlePause() => false;

    IEnumerator NextRoundStartProcess(VSData match)
    {
        // Comes before SetNextRound, which puts the next unit in the place of the fallen one;
        // afterwards there would be no fall to show.
        yield return ShowFall(longExcelCamera: false);
        Enter(BattleSceneState.LoadWait, Mode.Load);
        BattleManager.Instance.kivakiModeManager.Intercept();
        yield return Wipe.Close();
        VSData.DisposeBattleSetup();
        VSData.LoadBattleSetup();
        // Settles who fights before BeginRound puts the fighters at their starting points.
        VSData.SetNextRound();
        yield return BeginRound(match);
        Enter(BattleSceneState.Run, Mode.Battle);
    }

    const string FinishScene = "VSBattleFinish";

    /// <summary>Whoever has decided the round by falling.</summary>
    IEnumerator ShowFall(bool longExcelCamera)
    {
        Enter(BattleSceneState.Introduce, Mode.InIntroduce);
        // The player's team is asked first, so if both have fallen, his fighter's fall is shown.
        // The enemy's team is taken unasked; the check of the status below then ends this without
        // a shot if its fighter still lives.
        var team = VSData.MyTeam is { } mine && VSBattleTournamentJudgeData.IsFallen(mine) ? mine : VSData.EnemyTeam;
        if (team?.GetControllerCharacter() is not { Status: { } status } fallen || !status.IsDead())
            yield break;
        Camera?.SetScriptCameraInfo(fallen.GetEndExcelCameraId(longExcelCamera), fallen.Handle);
        GameSceneSetManager.Instance.AddScene(FinishScene);
        yield return BattleSceneUtil.PlayShot();
        GameSceneSetManager.Instance.DeleteSceneSet(FinishScene);
    }

    public override void Clean()
    {
        // StartPVPBattle comes through here before any match as well, and then there is nothing to
        // take down. Because vsData is null afterwards, a second call skips this part too.
        if (vsData is not null)
        {
            vsData.VSBattleJudgeManager.Stop();
            VSData.EnemyTeam?.ExecAllTeamMember(static member =>
            {
                member.RunAI(false); // else the next match stands still
                StatueObjectManager.Instance.DisposeStatueInstance(member.Handle);
            });
            VorlanQuest.Dispose();
            VorlanQuestSceneManager.Instance.EndBattle();
        }
        vsData = null;
        isAway = false;
        base.Clean();
    }
}
