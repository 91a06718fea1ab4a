using System.Collections;
using GwSystem.GwHardware;
using GwSystem.GwUI;
using GwSystem.GwUtil;
using static Qov.LoadUIController;

namespace Qov;

/// <summary>
/// The one way from screen to screen. A load runs on this manager's object; one that is asked for during another waits for
/// its turn.
/// </summary>
public partial class LoadingManager : HostedSingleton<LoadingManager>
{
    public enum StateType
    {
        None, LoadStart, LoadUIWait, FadeOutWait, InitSettings, LoadBindWait, ResourceBindWait,

        /// <summary>Never entered.</summary>
        SoundBindWait, ResourceEndGC,
        SceneChangeStart, MapLoadWait, LoadExtensionWait, DownloadWait, FadeInWait,
    }

    /// <summary>The touch lock that a load holds.</summary>
    public const string LockName = "LoadingManager";

    const string loadScene = "LoadUI";

    /// <summary>Where the footer leads, and behind which load screen.</summary>
    static readonly Dictionary<ScneType, LoadType> jumps = new()
    {
        [ScneType.InitialLoad] = LoadType.Normal3,
        [ScneType.Mypage] = LoadType.Normal3,
        [ScneType.Gasha] = LoadType.Normal,
        [ScneType.Shop1] = LoadType.Normal,
        [ScneType.FormationGrowth] = LoadType.Normal,
        [ScneType.FormationTop] = LoadType.Normal,
        [ScneType.VorlanQuestCategorySelect] = LoadType.Normal,
        [ScneType.PvpHome] = LoadType.Normal,
    };

    static readonly NamedLocks loadExtensionReasonList = new("not ready");

    static LoadingManager() => Idle.Watch("load", static () => Instance is { IsLoading: true } manager ? [manager.State.ToString()] : []);

    /// <summary>Loads that wait for the running one.</summary>
    readonly List<SceneChangeOption> waiting = [];

    /// <summary>On the way to the title. What the screen left behind asks for until everything is cleared comes too late.</summary>
    public bool ReturnsToTitle { get; private set; }

    /// <summary>The load screen, while a load shows it.</summary>
    LoadUIController? loadUIManager;

    public StateType State
    {
        get;
        private set
        {
            field = value;
            Game.IsInHurry = value is > StateType.FadeOutWait and < StateType.FadeInWait;
            Log.Debug($"load: {value}");
        }
    }

    /// <summary>Also between two loads: whoever waits until a screen has gone would take it for closed before it came.</summary>
    public bool IsLoading => State != StateType.None || waiting.Count > 0;

    /// <summary>The kind of load screen that stands there: whoever asks for it comes behind the same one.</summary>
    public LoadType? Cover =>
        loadUIManager.Exists() && loadUIManager.state == LoadUIController.State.Run ? loadUIManager.loadType : null;

    /// <summary>The new screen isn't complete yet; from then on only its own reasons hold the load screen.</summary>
    public bool IsLoadingBeforeExtensionWait => State is > StateType.None and < StateType.LoadExtensionWait;

    /// <summary>The way to the clan's screens depends on the player's clan: the clan layer tells it.</summary>
    public static Func<IEnumerator>? ClanJump { get; set; }

    public override void Init()
    {
        base.Init();
        Clear();
    }

    public void StartLoad(ScneType sceneType, LoadType loadType, IEnumerable<string>? addScenes = null,
        LoadSceneSet.LoadEndFunc? callback = null)
    {
        var option = new SceneChangeOption { sceneType = sceneType, loadType = loadType, callbackFunc = callback };
        option.AddSceneList(addScenes);
        StartLoad(option);
    }

    public void StartLoad(SceneChangeOption option)
    {
        if (option.sceneType == ScneType.InitialLoad)
        {
            ReturnsToTitle = true;
            CommonUIManager.Instance.DropWaitingTextBoxes();
        }
        HostComponent.Start(InTurn(option, OnStartLoad));
    }

    /// <summary>Opens scenes on top of the screen.</summary>
    public void StartAddSceneLoad(IEnumerable<string> sceneNames, LoadType loadType) => StartLoad(ScneType.Non, loadType, sceneNames);

    public void StartAddSceneLoad(string sceneName, LoadType loadType) => StartAddSceneLoad([sceneName], loadType);

    /// <summary>Opens a screen on top, without a load screen and without clearing anything.</summary>
    public void StartAddSimpleLoad(SceneChangeOption option) => HostComponent.Start(InTurn(option, OnStartSimpleSceneLoad));

    public void StartAddSimpleLoad(ScneType sceneType) => StartAddSimpleLoad(new SceneChangeOption { sceneType = sceneType });

    public void StartAddSimpleLoad(string sceneName, LoadType loadType)
    {
        var option = new SceneChangeOption { loadType = loadType };
        option.AddScene(sceneName);
        StartAddSimpleLoad(option);
    }

    /// <summary>Leaves everything and goes to a main screen.</summary>
    public void JumpLoad(ScneType sceneType)
    {
        HistoryManager.Instance.ClearAllHistory();
        if (jumps.TryGetValue(sceneType, out var loadType))
            StartLoad(sceneType, loadType);
        else if (sceneType == ScneType.Clan && ClanJump is { } jump)
            HostComponent.Start(jump());
    }

    /// <summary>
    /// Keeps the load screen up until the reason is removed. Add it in a created or first-frame hook, at the latest, and remove
    /// it on every way out: it outlives the load.
    /// </summary>
    public void AddLoadExtensionReason(string reason) => loadExtensionReasonList.Take(reason);

    public void RemoveLoadExtensionReson(string reason) => loadExtensionReasonList.Release(reason);

    public bool IsSetLoadExtensionReason(string reason) => loadExtensionReasonList.Has(reason);

    public bool IsOnlyOwnLoadExtensionReason(string reason) => loadExtensionReasonList.Count == 1 && loadExtensionReasonList.Has(reason);

    /// <summary>
    /// Stops all loads, waiting ones too. Touches stay locked and the load screen stays up: the load that must follow gives
    /// them back.
    /// </summary>
    public void ForceLoadEnd()
    {
        HostComponent.StopRoutines();
        GwSystem.GwIO.ResourceManager.Instance.Cancel();
        Clear();
    }

    public void Clear()
    {
        State = StateType.None;
        waiting.Clear();
        ReturnsToTitle = false;
        loadUIManager = null;
        EnterMenu();
        loadExtensionReasonList.Clear();
    }

    /// <summary>Shows the new screen while the load goes on.</summary>
    public void ForceCloseLoadUI()
    {
        EnterMenu();
        if (loadUIManager.Exists())
            loadUIManager.state = LoadUIController.State.AnimEnd;
    }

    bool ComesTooLate(SceneChangeOption option) => ReturnsToTitle && option.sceneType != ScneType.InitialLoad;

    IEnumerator InTurn(SceneChangeOption option, Func<SceneChangeOption, SceneData.SceneSetting?, IEnumerator> load)
    {
        waiting.Add(option);
        try
        {
            yield return Wait.Until(() => State == StateType.None, "the load before it");
        }
        finally
        {
            waiting.Remove(option);
        }
        if (ComesTooLate(option))
            yield break;
        State = StateType.LoadStart;
        var setting = SceneData.GetSceneSetting(option.sceneType);
        yield return Guard(load(option, setting));
    }

    /// <summary>A load that fails half-way leaves no screen to go on with: the player is told and returns to the title.</summary>
    IEnumerator Guard(IEnumerator steps)
    {
        using var end = steps as IDisposable;
        while (true)
        {
            try
            {
                if (!steps.MoveNext())
                    yield break;
            }
            catch (Exception error)
            {
                Log.Error($"load, {State}", error);
                Fail();
                yield break;
            }
            yield return steps.Current is IEnumerator inner ? Guard(inner) : steps.Current;
        }
    }

    void Fail()
    {
        ReturnsToTitle = false; // this very way has failed, or the load before it: no other error will tell
        ErrorManager.Instance.SetError(ErrorReasonType.Load, ResponseParameterCode.CommonErrorTextLabel, null, $"LS_{(int)State}", true);
        ForceLoadEnd(); // also when another error was told first
    }
}
