using System.Collections;
using GwSystem.GwHardware;
using GwSystem.GwIO;
using static Qov.BattleManager;

namespace Qov;

/// <summary>Where an action battle stands.</summary>
public enum BattleSceneState { Stop, LoadWait, Event, Introduce, Run, BattleEvent, Result, Continue }

/// <summary>Leads an action battle from its loading to its end. What it is about, its heir knows.</summary>
public abstract partial class BattleSceneManager<T> : HostedSingleton<T> where T : BattleSceneManager<T>, new()
{
    const string LoadReason = "BattleSceneManager";
    protected const string VersionCheckIgnore = "VORLAN_SCENE_MANAGER_VERSION_IGNORE";

    /// <summary>The player wants the menu; it opens as soon as the battle runs.</summary>
    bool setAutoPause;

    public BattleSceneState state { get; protected set; }

    protected static ICameraManager? Camera => CameraManagerProxy.CurrentManager;

    public override void Init()
    {
        base.Init();
        CommonUIManager.Instance.RegistEvent(UIEventType.BackKey, OnBackKey);
    }

    public override void Destroy()
    {
        CommonUIManager.Instance?.RemoveEvent(UIEventType.BackKey, OnBackKey);
        base.Destroy();
    }

    void OnBackKey(CommonUIManager.EventParameter parameter) => OpenBattlePause();

    public override void OnFrame()
    {
        if (state == BattleSceneState.Run)
            OnRun();
    }

    /// <summary>The player has left the window, or comes back.</summary>
    public override void OnAppPause(bool paused)
    {
        if (state == BattleSceneState.Stop)
            return;
        if (paused)
        {
            Pause();
            OpenBattlePause();
        }
        else
            Resume();
    }

    protected abstract void Pause();
    protected abstract void Resume();

    // The menu

    public virtual bool IsEnableOpenBattlePause() => !LoadingManager.Instance.IsLoading;

    public void OpenBattlePause() => setAutoPause |= state != BattleSceneState.Stop && IsEnableOpenBattlePause();

    protected virtual void OnOpenPauseUI()
    {
        PauseManager.Instance.RegistPauseType(PauseManager.PauseType.BattleMenuPause);
        setAutoPause = false;
    }

    /// <summary>In each frame of the fight.</summary>
    protected virtual void OnRun()
    {
        if (setAutoPause && !PauseManager.Instance.IsPause && !TransitionUIController.IsWait)
            OnOpenPauseUI();
    }

    // From and to the outside

    protected virtual void Startup()
    {
        GameSoundUtil.SetupBattleSoundCue();
        CameraManagerProxy.Mode = CameraManagerProxy.CameraMode.ActionBattle;
    }

    /// <summary>From wherever it stands, to the title.</summary>
    public void BreakOff()
    {
        HostComponent.StopRoutines();
        if (state != BattleSceneState.Stop)
            Clean();
    }

    /// <summary>Nothing of the battle is left. What leads on from here may still run.</summary>
    public virtual void Clean()
    {
        LoadingManager.Instance.RemoveLoadExtensionReson(LoadReason);
        state = BattleSceneState.Stop;
        setAutoPause = false;
        GamePlayPadManager.Instance.PadUpdateEnable = true; // who played by itself has locked it
        GamePlayPadManager.Instance.VirtualPadInputExist = false; // nor does a stick that was held at the end hold up the next one's minds
        GamePlayPadManager.Instance.ManagePad();
        BattleManager.Instance.PushEvent(BattleEventType.OnStageEnd);
        AssetVersionManager.Instance.RemoveIgnoreVersionCheck(VersionCheckIgnore);
        BattleManager.Instance.Clear();
        ReadyFighters.Clear();
        ReadyFight.Clear();
        TeamManager.Instance.Clear();
        GameSoundUtil.DisposeBattleSoundCue();
        CameraManager.Instance.Close();
        HistoryManager.Instance.ClearAllHistory();
        HistoryManager.ReleaseBackKey("DefaultLock");
        PauseManager.Instance.ReleasePauseType(PauseManager.PauseType.BattleMenuPause);
        PauseManager.Instance.ReleaseBattlePauses();
        PauseManager.Instance.ActiveCharacterRoot(true);
        PauseManager.Instance.ActiveActionObjectRoot(true);
        GameObjectSpawnManager.Instance.ShowEnemies(true);
        PauseManager.LetPlay(false);
    }

    /// <summary>Loads an area behind its wipe and its load screen, and starts the fight.</summary>
    /// <param name="wipe">Null if something covers the picture already.</param>
    /// <param name="before">Before the old scenes go.</param>
    /// <param name="after">Behind the load screen, with the new scenes there.</param>
    /// <param name="start">In front of the player, until he may fight.</param>
    protected IEnumerator OnStartLoad(SceneChangeOption option, InWipeType? wipe, Action before, IEnumerator after, IEnumerator start)
    {
        var loading = LoadingManager.Instance;
        BattleManager.Instance.ChangeMode(Mode.Load);
        state = BattleSceneState.LoadWait;
        BattleManager.Instance.kivakiModeManager.Intercept();
        if (wipe is { } type)
            yield return Wipe.Close(type);
        yield return Wait.Until(() => !loading.IsLoading, "the load before the battle");
        before();
        loading.AddLoadExtensionReason(LoadReason);
        loading.StartLoad(option);
        yield return Wait.Until(() => loading.State == LoadingManager.StateType.LoadExtensionWait, "the area's scenes");
        CameraManager.Instance.Open(); // the screen before took its camera with it
        yield return after;
        CollisionManager.Instance.GetReady();
        ReadyFight.Prepare(typeof(ActionLayer).Assembly);
        Wipe.Show(); // nobody sees the place before somebody shows it to him
        loading.RemoveLoadExtensionReson(LoadReason);
        yield return Wait.While(() => loading.IsLoading, "the load screen to open");
        PauseManager.LetPlay(true);
        yield return start;
        HardwareSettings.ScreenSleep(BattleManager.Instance.AutoMode);
        GamePlayPadManager.Instance.PadUpdateEnable = !BattleManager.Instance.AutoMode;
        BattleManager.Instance.ChangeMode(Mode.Battle);
        state = BattleSceneState.Run;
        TransitionUIController.Clear();
    }

    // The ends

    public void Clear() => End(OnClear());
    public void Retire() => End(OnRetire());
    public void Continue() => HostComponent.Start(OnContinue());

    void End(IEnumerator steps)
    {
        CommonUIManager.Instance.CancelAllTextBox();
        HostComponent.Start(steps);
    }

    protected abstract IEnumerator OnClear();
    protected abstract IEnumerator OnRetire();
    protected abstract IEnumerator OnContinue();

    protected void Enter(BattleSceneState next, Mode mode)
    {
        state = next;
        BattleManager.Instance.ChangeMode(mode);
    }

    /// <summary>The winners stand where the map wants them, and the one in play shows what he thinks of it.</summary>
    /// <param name="covered">While nobody sees it.</param>
    protected IEnumerator OnBattleEndIntroduce(TeamController teamController, Action? covered = null)
    {
        yield return Wipe.Close(InWipeType.RD);
        covered?.Invoke();
        GameObjectSpawnManager.Instance.ShowEnemies(false);
        MapGimmickObjectManager.Instance.DisposeMapGimmick();
        BattleSceneUtil.SetTeamMemberResultPos(teamController);
        if (teamController.GetCurrentTeamControllerCharacter() is { } winner)
        {
            winner.Object.Active = true;
            winner.ChangeActionSetDirect(GameConst.BattleEndActionName, 0, ActionSetPriority.ActionFlow);
            Camera?.SetScriptCameraInfo(GameConst.BattleResultExcellCameraId, winner.Handle);
            Camera?.SetCameraType(CAMERA_TYPE.CAMERA_TYPE_SCRIPTS);
        }
        yield return Wipe.Open(OutWipeType.RD);
    }

    /// <summary>A story in the middle of the battle. Whoever asked for it says how the battle goes on.</summary>
    protected IEnumerator OnScriptRun(string? scriptPackName)
    {
        if (string.IsNullOrEmpty(scriptPackName))
            yield break;
        Enter(BattleSceneState.Event, Mode.InEvent);
        PauseManager.LetPlay(false);
        yield return Stories.Play(scriptPackName);
        PauseManager.LetPlay(true);
    }

    /// <summary>Shows a scene over the battle until it takes itself off.</summary>
    protected static IEnumerator Show(string scene, bool isForPlayer = false, Action? loaded = null)
    {
        GameSceneSetManager.Instance.AddScene(scene, () => loaded?.Invoke());
        yield return isForPlayer ? Wait.ForPlayer(() => !GameSceneSetManager.Instance.HasSceneSet(scene), $"{scene} to close")
            : Wait.While(() => GameSceneSetManager.Instance.HasSceneSet(scene), $"{scene} to end");
    }
}
