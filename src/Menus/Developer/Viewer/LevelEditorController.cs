/*
 * Runs one area of a stage as a live battle, fought by a saved team at chosen levels. StartPreview
 * starts a routine: Preview ends the last battle, loads scenes, asks through Api for teams and a
 * session, and hands the session to Begin, which sets up the quest step by step. Only a started
 * quest is kept in vorlanQuest, from where OnFrame drives it. Clean ends it before the next
 * preview and when the component is destroyed.
 */
using System.Collections;
using GwSystem.GwEditor;
using Qov;
using static Qov.BattleManager;

namespace Viewer;

/// <summary>One area of a stage, fought by a saved team whose levels are chosen: for whoever places enemies.</summary>
public partial class LevelEditorController : Component
{
    /// <summary>Takes the quest that was broken off instead of a new one.</summary>
    [Authored] public bool isContinueBattle;

    /// <summary>
    /// The scenes LoadMap last asked for, noted before their load has ended; it compares new
    /// requests with them.
    /// </summary>
    readonly List<string> loadMapSceneList = [];

    public VorlanQuest? vorlanQuest { get; private set; }

    static VorlanQuestSceneManager Choice => VorlanQuestSceneManager.Instance;

    /// <param name="mapScenes">Those of the area that are to be seen; what is missing comes by itself.</param>
    /// <param name="areaId">The first area if there is none of this name.</param>
    /// <param name="teamNo">From 1.</param>
    public Routine StartPreview(IReadOnlyList<string> mapScenes, string stageId, string areaId, int teamNo,
        LevelEditorTeamSettings leader, LevelEditorTeamSettings left, LevelEditorTeamSettings right) =>
        Start(Preview(mapScenes, stageId, areaId, teamNo, [leader, left, right]));

    IEnumerator Preview(IReadOnlyList<string> mapScenes, string stageId, string areaId, int teamNo, LevelEditorTeamSettings[] levels)
    {
        // A missing LoadingManager counts as loading, so this also waits until there is one.
        yield return Wait.While(static () => LoadingManager.Instance is not { IsLoading: false }, "another load");
        Clean();
        yield return LoadMap(mapScenes);
        List<TeamInfo>? teams = null;
        StageSessionResponse? session = null;
        yield return Ask(new TeamInfoRequest(), reply => teams = reply.teamList);
        // Without teams the preview ends here, with the scenes loaded but no battle.
        if (teams is null)
            yield break;
        if (isContinueBattle)
            yield return Ask(new VorlanResumptionRequest(), reply => session = reply);
        else
            yield return Ask(new VorlanStartRequest { stageId = stageId, teamNo = teamNo, stageType = BattleType.Battle },
                reply => session = reply);
        if (session is null)
            yield break;
        // teamNo 2 takes index 1. A number outside the list, such as 0, gives null, and the
        // session's own team stays.
        session.teamInfo = teams.ElementAtOrDefault(teamNo - 1) ?? session.teamInfo;
        session.supportUserInfo = null;
        // The order leader, left, right has to match the member numbers of GetStatueInfo; places
        // without a valid statue are skipped.
        for (int member = 0; member < levels.Length; member++)
            if (session.teamInfo?.GetStatueInfo(member) is { IsValid: true } statue)
                UpdateLevel(statue, levels[member].level);
        yield return Begin(session, areaId);
    }

    /// <summary>
    /// An iterator cannot have out parameters, so the answer comes by callback. On failure it is
    /// not called, and the caller's variable stays null.
    /// </summary>
    static IEnumerator Ask<T>(RequestParam<T> request, Action<T> answered) where T : ResponseParamBase, new()
    {
        var reply = Api.Ask(request);
        yield return reply;
        if (reply.Succeeded)
            answered(reply.Param);
    }

    IEnumerator Begin(StageSessionResponse session, string areaId)
    {
        Choice.Clear();
        // The quest is built from Choice, so the session has to be in there first.
        Choice.Take(session);
        var quest = new VorlanQuest(Choice);
        // FindIndex gives -1 for an unknown name, which Max turns into area 0.
        int area = Math.Max(0, session.areaList.FindIndex(area => area.areaId == areaId));
        yield return LoadMap([.. quest.GetUseSceneNameList(area)]);
        BattleManager.Instance.battleMode = BattleManager.BattleMode.Vorlan;
        yield return quest.InitSetup();
        yield return quest.AreaSetup(area);
        CameraManager.Instance.Open();
        GameObjectSpawnManager.Instance.RunInitSpawn();
        BattleSimulatorController.UpdateUI();
        BattleSceneUtil.SetControllTeamMemberStartPos(TeamManager.Instance.GetTeam(TeamManager.TeamType.MyTeam),
            GameConst.MapPointPlayerStartParentObjectName);
        CameraManager.Instance.SetBattleCameraPosDefault();
        BattleManager.Instance.ChangeMode(Mode.Battle);
        CommonUIManager.Instance.PushEvent(UIEventType.BattleUION);
        quest.Start();
        // Set last, because OnFrame updates whatever is here: the quest must not show up before
        // its setup and Start.
        vorlanQuest = quest;
    }

    /// <summary>The battle's screen with these scenes; the last ones go.</summary>
    IEnumerator LoadMap(IReadOnlyList<string> scenes)
    {
        // With [a, b] noted, a request for [a] or for no scenes loads nothing. A request for [a,
        // c] replaces the list and loads both.
        if (scenes.All(loadMapSceneList.Contains))
            yield break;
        loadMapSceneList.Clear();
        loadMapSceneList.AddRange(scenes);
        var option = new SceneChangeOption { sceneType = ScneType.Battle, loadType = LoadUIController.LoadType.Normal };
        option.AddSceneList(scenes);
        option.AddLoadAssetBundle(scenes.Select(BattleSceneUtil.ArchiveOf));
        LoadingManager.Instance.StartLoad(option);
        yield return Wait.While(static () => LoadingManager.Instance.IsLoading, "the area");
    }

    /// <summary>The statue as it is at that level.</summary>
    public static void UpdateLevel(StatueInfo statue, int level)
    {
        // Without a valid row the statue keeps its values; otherwise it is changed in place.
        if (statue.GetLevelTableData(level) is { IsValid: true } row)
        {
            statue.level = row.level;
            statue.hp = row.hp;
            statue.atk = row.atk;
            statue.def = row.def;
        }
    }

    protected override void OnFrame() => vorlanQuest?.Update();

    protected override void OnDestroyed() => Clean();

    void Clean()
    {
        if (vorlanQuest is not null)
        {
            vorlanQuest.Stop();
            VorlanQuest.Dispose();
        }
        // Null ends the updates in OnFrame and makes a second Clean do nothing.
        vorlanQuest = null;
    }
}

/// <summary>Marks what the area's editor moves.</summary>
public partial class LevelEditOffset : Component;
