using System.Collections;
using static Qov.ResourceConst;

namespace Qov;

/// <summary>
/// Shows statues on their pedestals in the menus. A screen says where (its anchors), how (the view) and who (tasks); what was shown is
/// kept for a while, so that leafing through statues is quick.
/// </summary>
public class StatueAndPedestalObjectManager : HostedSingleton<StatueAndPedestalObjectManager>
{
    public enum ViewType
    {
        None, Formation_TeamView, Formation_DetailView, Formation_MindOnlyView, Formation_VemoView, Formation_StatueDetailView,
        RightDetailView, GashaTopView = 8, CenterView, MovieView, ResultView,
    }

    /// <summary>Who is to be shown, and in which place of a team.</summary>
    public sealed class Task
    {
        public BaseStatueInfo? statueInfo { get; set; }
        public TeamStatueRole role { get; set; }
    }

    /// <summary>A statue that has been built, shown or kept.</summary>
    public sealed class LoadObjInfo
    {
        public required BaseStatueInfo statueInfo { get; init; }

        /// <summary>Carries both, and stands where the statue does.</summary>
        public required SceneObject Stage { get; init; }

        public StatueObject? Statue { get; init; }
        public StatueObject? Pedestal { get; init; }

        /// <summary>Whoever hears of it may clear this to hide the statue.</summary>
        public bool isActiveStatue { get; set; }

        internal SceneObject? Anchor { get; set; }
    }

    const string LockName = "WaitStatueLoading";
    const LoadStatueResourceType Purpose = LoadStatueResourceType.Home;

    readonly Queue<Task> tasks = [];
    readonly List<LoadObjInfo> shown = []; // the last one used stands last
    Routine? work;
    bool showsWork;
    Action<LoadObjInfo, Task>? onSetStatueState;
    ViewType viewType;

    static StatueObjectManager Statues => StatueObjectManager.Instance;

    // The places, set by the scene that has them

    public SceneObject? teamViewLeaderPosition { get; set; }
    public SceneObject? teamViewLeftPosition { get; set; }
    public SceneObject? teamViewRightPosition { get; set; }
    public SceneObject? detailViewPosition { get; set; }

    /// <summary>For one whose name stands above him and a panel before his feet.</summary>
    public SceneObject? aloneViewPosition { get; set; }
    public SceneObject? centerViewPosition { get; set; }
    public SceneObject? movieViewPosition { get; set; }
    public SceneObject? resultViewPosition { get; set; }

    /// <summary>Where the detail's place is moved to while the player edits, and while he only looks.</summary>
    public SceneObject? detailEditTransform { get; set; }
    public SceneObject? detailViewTransform { get; set; }

    public void SetViewMode(ViewType view) => viewType = view;
    public ViewType GetViewMode() => viewType;

    SceneObject? AnchorOf(TeamStatueRole role) => viewType switch
    {
        ViewType.Formation_TeamView => role switch
        {
            TeamStatueRole.Left => teamViewLeftPosition,
            TeamStatueRole.Right => teamViewRightPosition,
            _ => teamViewLeaderPosition,
        },
        ViewType.CenterView or ViewType.GashaTopView => centerViewPosition,
        ViewType.MovieView => movieViewPosition,
        ViewType.ResultView => resultViewPosition,
        ViewType.Formation_StatueDetailView => aloneViewPosition,
        ViewType.None or ViewType.Formation_MindOnlyView => null,
        _ => detailViewPosition,
    };

    // Showing

    /// <summary>Forgets who was to come, and hides who is there. One that is being built is kept, but not shown.</summary>
    public void InitCreateStatue()
    {
        tasks.Clear();
        showsWork = false;
        foreach (var info in shown)
            Hide(info);
    }

    public void AddCreateStatueObjTask(BaseStatueInfo? statue, TeamStatueRole role)
    {
        if (statue is not { IsValid: true })
            return;
        tasks.Enqueue(new Task { statueInfo = statue, role = role });
        if (work is not { IsDone: false })
            work = HostComponent.Start(Work());
    }

    public bool IsStatueLoading => work is { IsDone: false };

    public bool IsExistStatue(string statueId) => Find(statueId) is not null;

    public SceneObject? GetSelectStatueObject(string statueId) => Find(statueId)?.Statue?.Object;

    /// <summary>Puts a statue elsewhere than its view says.</summary>
    public void SetTransform(BaseStatueInfo statue, SceneObject place)
    {
        if (Find(statue.statueId) is { } info)
            info.Anchor = place;
    }

    public void SetVisible(BaseStatueInfo statue, bool activeStatue, bool showPedestal)
    {
        if (Find(statue.statueId) is not { } info)
            return;
        info.isActiveStatue = activeStatue;
        info.Statue?.Object.Active = activeStatue;
        info.Pedestal?.Object.Active = showPedestal;
    }

    public void RegistOnSetStatueState(Action<LoadObjInfo, Task> callback) => onSetStatueState = callback;
    public void ResetOnSetStatueState() => onSetStatueState = null;

    LoadObjInfo? Find(string statueId) => shown.Find(info => info.statueInfo.statueId == statueId);

    IEnumerator Work()
    {
        while (tasks.TryDequeue(out var task))
        {
            showsWork = true;
            var statue = task.statueInfo!;
            var info = Find(statue.statueId);
            if (info is null)
                try
                {
                    yield return Statues.LoadStatue(statue.personalSituationId, Purpose);
                    yield return Statues.LoadPedestal(statue);
                    info = Build(statue);
                }
                finally
                {
                    if (info is null) // stopped on the way
                        UnLoad(statue);
                }
            shown.Remove(info);
            shown.Add(info);
            if (showsWork)
                SetState(info, task);
        }
        Trim(DefaultMaxCachePedestalStatueNum);
    }

    LoadObjInfo Build(BaseStatueInfo statue)
    {
        var stage = new SceneObject(statue.statueId, HostObject);
        return new()
        {
            statueInfo = statue,
            Stage = stage,
            Statue = Statues.CreateObjectInstance(statue, Purpose, stage),
            Pedestal = Statues.CreatePedestal(statue, stage),
        };
    }

    void SetState(LoadObjInfo info, Task task)
    {
        info.isActiveStatue = true;
        info.Anchor = AnchorOf(task.role);
        onSetStatueState?.Invoke(info, task);
        if (info.Anchor is null)
            info.isActiveStatue = false;
        info.Statue?.Object.Active = info.isActiveStatue;
        info.Pedestal?.Object.Active = info.isActiveStatue;
        Follow(info);
    }

    static void Hide(LoadObjInfo info)
    {
        info.isActiveStatue = false;
        info.Anchor = null;
        info.Stage.Active = false;
    }

    /// <summary>Statues go with the places that their screen moves and hides.</summary>
    public override void OnFrame()
    {
        foreach (var info in shown)
            Follow(info);
    }

    static void Follow(LoadObjInfo info)
    {
        bool stands = info.Anchor.Exists() && info.Anchor.ActiveInHierarchy;
        info.Stage.Active = stands;
        if (!stands)
            return;
        info.Stage.Position = info.Anchor!.Position;
        info.Stage.LocalRotation = info.Anchor.Rotation;
    }

    // Leaving

    /// <param name="fullClean">False keeps some of those that were shown last.</param>
    public void Clear(bool fullClean) => Clear(DefaultMaxCachePedestalStatueNum, fullClean);

    public void Clear(int maxCache, bool fullClean)
    {
        InitCreateStatue();
        if (fullClean)
        {
            work?.Stop();
            work = null;
        }
        Trim(fullClean ? 0 : maxCache);
    }

    void Trim(int most)
    {
        for (int i = 0; i < shown.Count && shown.Count > most;)
            if (shown[i].Anchor is null)
                Remove(shown[i]);
            else
                i++;
    }

    void Remove(LoadObjInfo info)
    {
        shown.Remove(info);
        if (info.Statue is not null)
            Statues.DisposeObjectInstance(info.Statue.Handle);
        if (info.Pedestal is not null)
            Statues.DisposeObjectInstance(info.Pedestal.Handle);
        info.Stage.Destroy();
        UnLoad(info.statueInfo);
    }

    /// <summary>Unless another one of the same character is there.</summary>
    void UnLoad(BaseStatueInfo statue)
    {
        if (!shown.Exists(other => other.statueInfo.personalSituationId == statue.personalSituationId))
            Statues.UnLoadStatue(statue.personalSituationId, Purpose);
    }

    public void StopStatueVoice() => GameSoundUtil.FadeStopAllOnLoading(0.2f, onlyAutoDispose: false);

    /// <summary>Holds the player's touches until all statues are there.</summary>
    public IEnumerator WaitStatueLoadingRoutine(bool showLoad)
    {
        if (!IsStatueLoading)
            yield break;
        UIManager.LockButtonTouch(LockName);
        if (showLoad)
            LoadUIManager.Instance.OpenLoadUI(0);
        try
        {
            yield return Wait.While(() => IsStatueLoading, "statues");
        }
        finally
        {
            if (showLoad)
                LoadUIManager.Instance.CloseLoadUI();
            UIManager.ReleaseButtonTouch(LockName);
        }
    }
}
