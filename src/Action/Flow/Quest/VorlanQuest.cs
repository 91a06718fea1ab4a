/*
 * Holds what was chosen for one quest, loads and sets up its areas, and runs its judges and play
 * time. InitSetup makes the team and the stage's clock once; AreaSetup then prepares an area
 * before Start lets judges, spawns and team run. Update drives the judges and the play time. Stop
 * also clears the area's judges, so another AreaSetup has to come before the next Start.
 * DisposeAreaSetup clears an area but leaves the team, and Dispose takes the team too.
 */
using System.Collections;
using GwSystem.GwIO;
using static Qov.ResourceConst;
using static Qov.VorlanBattleJudgeData;

namespace Qov;

/// <summary>One run of an action battle's stage: what the server sent for it, its judges, and the time that it has lasted.</summary>
public sealed partial class VorlanQuest(VorlanQuestSceneManager choice)
{
    /// <summary>
    /// The enemies of the area that was set up last. AreaSetup compares the next area's with them
    /// to see who can go.
    /// </summary>
    readonly HashSet<int> enemyPersonalSituationIdList = [];
    bool isInitLoad;

    /// <summary>
    /// These are read from the choice once, when the run is made, so choosing another stage or team
    /// later doesn't replace them.
    /// </summary>
    public StageInfo? stageInfo { get; } = choice.selectedStageInfo;
    public IReadOnlyList<AreaInfo> areaInfoList { get; } = choice.selectedAreaInfoList;
    public TeamInfo? teamInfo { get; } = choice.selectedTeamInfo;
    public UserInfoMini? selectedSupportMemberInfo { get; } = choice.selectedSupportMemberInfo;
    public VorlanBattleJudgeManager BattleJudgeManager { get; } = new();
    public Stopwatch QuestPlayTime { get; } = new();

    static TeamController? Team => TeamManager.Instance.GetTeam(TeamManager.TeamType.MyTeam);

    /// <summary>
    /// With 3 areas, index 1 gives true as 2 is below 3, and index 2 gives false.
    /// </summary>
    public bool HasNextArea(int areaIdx) => areaIdx + 1 < areaInfoList.Count;
    public AreaInfo? GetAreaInfo(int areaIdx) => areaInfoList.ElementAtOrDefault(areaIdx);

    // What it needs

    /// <summary>Some statues bring their own time of the day with them.</summary>
    public AreaMapTimeType GetMapTimeType(int areaIdx)
    {
        // One such statue in the team, assist included, or a lent one is enough for the area's
        // vampireDayNight to be taken in place of dayNight.
        bool isNight = teamInfo?.HasNightSettingStatue(checkAssist: true) == true
            || GameConst.IsNightSettingStatueInfo(selectedSupportMemberInfo?.statueInfo);
        var area = areaInfoList[areaIdx];
        return isNight ? area.vampireDayNight : area.dayNight;
    }

    public IEnumerable<string> GetUseSceneNameList(int areaIdx)
    {
        var area = areaInfoList[areaIdx];
        // A map "m01" at Night or RoomNight gives "m01_base", "m01_yoru" and the area's own scene.
        // At other times the second is "m01_hiru".
        yield return area.mapId + "_base";
        yield return area.mapId + (GetMapTimeType(areaIdx) is AreaMapTimeType.Night or AreaMapTimeType.RoomNight ? "_yoru" : "_hiru");
        yield return area.AreaSceneName;
    }

    /// <summary>Those of the player's side, the assist first: he is the least of them.</summary>
    IEnumerable<BaseStatueInfo?> OwnStatues =>
        [.. Members, selectedSupportMemberInfo?.statueInfo, teamInfo?.GetStatueSetting(TeamStatueRole.Leader)?.GetLeaderAssistStatue()];

    IEnumerable<BaseStatueInfo?> Members => GameConst.TeamMemberRoleList.Select(role => teamInfo?.GetStatueInfo(role));

    /// <summary>With the one whom a hazard calls.</summary>
    IEnumerable<int> GetEnemyStatueList(int areaIdx)
    {
        var area = areaInfoList[areaIdx];
        return BattleSceneUtil.GetUnitStatueList(
            [.. area.waveList.Select(static row => row.enemyStatueInfo), area.mapGimmickInfo?.assistStatueMasterInfo]);
    }

    /// <summary>Fetches what the whole quest needs, so that no later area has to wait.</summary>
    public void DownloadQuestResources()
    {
        var scenes = new List<string>();
        // A set, so that a statue who appears in several areas or on both sides is asked for once.
        var statues = new HashSet<int>(BattleSceneUtil.GetUnitStatueList(OwnStatues));
        for (int area = 0; area < areaInfoList.Count; area++)
        {
            scenes.AddRange(GetUseSceneNameList(area));
            statues.UnionWith(GetEnemyStatueList(area));
        }
        BattleSceneUtil.Download(scenes, statues);
    }

    // Its areas

    /// <summary>Those who fight for the player come once, and stay for all areas.</summary>
    public IEnumerator InitSetup()
    {
        // Does nothing once the team stands. Without a team order nothing is made either, and
        // isInitLoad stays false.
        if (isInitLoad || teamInfo?.teamOrder is null)
            yield break;
        yield return BattleSceneUtil.LoadStatues(BattleSceneUtil.GetUnitStatueList(OwnStatues));
        BattleSceneUtil.SetupKivakiGauge(Members);
        var team = TeamManager.Instance.CreateTeam(TeamManager.TeamType.MyTeam, static () => new VorlanTeamController(isControlTeam: true));
        var card = VorlanQuestSceneManager.Instance.GetSelectTarotInfo()?.abilityInfo;
        const BattleSceneUtil.AIIdSettingType Mind = BattleSceneUtil.AIIdSettingType.Auto;
        BattleSceneUtil.CreateTeam(teamInfo, selectedSupportMemberInfo, team, CharacterSide.Player, Mind, card);
        BattleSceneUtil.CreateSupportUser(selectedSupportMemberInfo, team, card);
        BattleJudgeManager.Clear();
        AddClock(JudgeAffectType.Stage, stageInfo?.limitTime ?? 0, stageInfo?.endureTime ?? 0);
        isInitLoad = true;
    }

    public IEnumerator AreaSetup(int areaIdx)
    {
        var area = areaInfoList[areaIdx];
        BattleManager.Instance.SetMapInfo(area.mapId, GetMapTimeType(areaIdx));

        var enemies = GetEnemyStatueList(areaIdx).ToHashSet();
        // Unloads whom neither this area nor the player's side needs. If the last area had 1, 2
        // and 3, this one has 2 and 4, and 3 fights for the player, only 1 goes. It has to run
        // before the list is cleared below.
        foreach (int gone in enemyPersonalSituationIdList.Except(enemies).Except(BattleSceneUtil.GetUnitStatueList(OwnStatues)))
            StatueObjectManager.Instance.UnLoadStatue(gone, LoadStatueResourceType.Battle);
        enemyPersonalSituationIdList.Clear();
        enemyPersonalSituationIdList.UnionWith(enemies);
        yield return BattleSceneUtil.LoadStatues(enemies);

        // The rotation is stored in hundredths with the sign turned: 9000 gives an offset of -90.
        CameraManagerProxy.CurrentManager?.SetCameraRotOffsetY(-area.rotate / 100f);
        BattleSceneUtil.SetTeamMemberStartPos(Team, GameConst.MapPointPlayerStartParentObjectName, simple: false);
        SetupJudges(area);
        var effect = VorlanQuestSceneManager.Instance.GetCurrentVorlanEffectInfo()?.abilityInfo;
        Team?.ExecAllTeamMember(member =>
        {
            member.SetVorlanEffect(effect);
            member.PairCharacter?.SetVorlanEffect(effect);
        });
        GameObjectSpawnManager.Instance.SetupSpawnData(area.waveList);
        MapGimmickObjectManager.Instance.CreateMapGimmick(area.mapGimmickInfo);
    }

    void SetupJudges(AreaInfo area)
    {
        BattleJudgeManager.AreaClear();
        BattleJudgeManager.AddSuccessJudgementData(
            new VorlanBattleJudgeCheckSpawn(JudgeAffectType.Area, area.clearWaveNum, VorlanJudgeState.Success));
        BattleJudgeManager.AddFailureJudgementData(new VorlanBattleJudgeDeadCharacter(JudgeAffectType.Area, VorlanJudgeState.Failure,
            TeamManager.Instance.GetManageCharacterList()?.Select(static unit => unit.objHandle) ?? []));
        // A stage with a clock of its own got it in InitSetup, and the area's times are then
        // ignored. Without a stageInfo, or with both its times at 0, the area's times count.
        if (stageInfo is not ({ limitTime: > 0 } or { endureTime: > 0 }))
            AddClock(JudgeAffectType.Area, area.limitTime, area.endureTime);
    }

    /// <param name="limitTime">Seconds to win in.</param>
    /// <param name="endureTime">Seconds to hold out.</param>
    void AddClock(JudgeAffectType affects, int limitTime, int endureTime)
    {
        // A time limit goes before an endurance time: 180 and 60 make a single clock of 180 that
        // ends in Failure. Both at 0 make none.
        if (limitTime > 0)
            Add(limitTime, VorlanJudgeState.Failure);
        else if (endureTime > 0)
            Add(endureTime, VorlanJudgeState.Success);

        // The outcome lies in the state that is passed, not in the list: an endurance clock is
        // added here too, but ends in Success. Only a time limit sets continueTimeRecover.
        void Add(int seconds, VorlanJudgeState end) => BattleJudgeManager.AddFailureJudgementData(
            new VorlanBattleJudgeTimeCheck(affects, seconds, end, continueTimeRecover: end == VorlanJudgeState.Failure));
    }

    public static void DisposeAreaSetup()
    {
        BattleSceneUtil.ResetBattleStatueActionOnLoad(Team);
        GameObjectSpawnManager.Instance.DisposeAllSpawnObj();
        GameObjectSpawnManager.Instance.Init();
        MapGimmickObjectManager.Instance.DisposeMapGimmick();
    }

    public static void Dispose()
    {
        // The area goes first, since its reset still works on the team's members.
        DisposeAreaSetup();
        Team?.ExecAllTeamMember(static member => StatueObjectManager.Instance.DisposeStatueInstance(member.Handle));
        StatueObjectManager.Instance.AllClean();
    }

    // Its course

    public void Start()
    {
        BattleJudgeManager.Start();
        GameObjectSpawnManager.Instance.Run();
        TeamManager.Instance.State = TeamManager.BehaviorState.Run;
        QuestPlayTime.Start();
    }

    public void Stop()
    {
        BattleJudgeManager.Stop();
        BattleJudgeManager.AreaClear();
        TeamManager.Instance.State = TeamManager.BehaviorState.Stop;
        QuestPlayTime.Stop();
    }

    /// <summary>
    /// Only the judges are held here. The play time looks at PauseManager by itself in Update.
    /// </summary>
    public void Pause() => BattleJudgeManager.Pause();
    public void Resume() => BattleJudgeManager.Resume();

    public void Update()
    {
        BattleJudgeManager.Update();
        if (!PauseManager.Instance.IsPause)
            QuestPlayTime.Update();
    }

    /// <summary>The player has paid: his team stands up again.</summary>
    public void Continue()
    {
        // Read before the judges go on, so that the members are told which judgement had halted
        // the battle.
        var reason = BattleJudgeManager.LastJudgementReason;
        BattleJudgeManager.Continue();
        TeamManager.Instance.State = TeamManager.BehaviorState.Run;
        Team?.ExecTeamMember(member => member.NotifyContinue(force: false, BattleBackToSaveTimeType.None, reason));
        // The support only gets his skill back here, while the assist, if there is one, is also
        // told of the continue as the members are.
        TeamManager.Instance.GetSupportTeamUnitInfo()?.RecoverSkill();
        if (TeamManager.Instance.GetAssistTeamUnitInfo() is not { } assist)
            return;
        assist.RecoverSkill();
        assist.Character?.NotifyContinue(force: false, BattleBackToSaveTimeType.None, reason);
    }
}
