/*
 * Carries out one load as a coroutine, with State naming the step it has reached. A full load
 * covers the old screen, removes it, binds archives, loads the new scenes and then uncovers them;
 * a simple load adds a window without any cover. Both lock touches in Begin and release them in
 * Arrive, and share AddScenes and UntilReady between the two. The field loadUIManager outlives a
 * load whose cover is kept for the next one.
 */
using System.Collections;
using GwSystem.GwHardware;
using GwSystem.GwIO;
using GwSystem.GwSound;
using GwSystem.GwUI;
using GwSystem.GwUtil;
using static Qov.LoadUIController;
using static Qov.SceneData;
using static Qov.SceneData.SceneSetting;

namespace Qov;

public partial class LoadingManager
{
    const double findLoadScreenSeconds = 1;
    const float soundFadeSeconds = 0.2f;

    /// <summary>Another screen, or a window with archives of its own, behind a load screen.</summary>
    IEnumerator OnStartLoad(SceneChangeOption option, SceneSetting? setting)
    {
        // False for a window and for a null setting: the scenes that are there then stay, and new
        // ones are added to them.
        bool replaces = setting is { isScneChange: true };
        if (replaces)
        {
            HistoryManager.Instance.ForgetWindows();
            GameSoundUtil.FadeStopAllOnLoading(soundFadeSeconds, true);
        }
        // Asked before any scene is deleted, since the answer depends on the screen that is
        // current now; the later steps reuse it.
        bool betweenMenus = IsBetweenMenus(option);
        if (betweenMenus)
            LeaveMenu(option, setting!);
        Begin(option, setting);

        State = StateType.LoadUIWait;
        yield return betweenMenus || option.loadType == LoadType.Blank ? null : OpenLoadScreen(option);
        State = StateType.FadeOutWait;
        // Both conditions count: IsWait ends when the load screen has its picture, Covers when its
        // opening animation is over. Deleting scenes earlier would show the old screen falling
        // apart. With no load screen this passes at once.
        yield return Wait.Until(() => !loadUIManager.Exists() || (!loadUIManager.IsWait && loadUIManager.Covers),
            "the load screen to cover the old one");

        ScreenChange.Run(ScreenChange.Leave);
        CommonUIManager.Instance?.UnloadLargePictures();
        if (replaces)
        {
            GameSceneSetManager.Instance.DeleteScene(ReturnsToTitle ? [] : setting!.sceneNameList); // the way to the title begins anew
            yield return null;
        }
        State = StateType.InitSettings;
        if (replaces && option.InitLibrary)
        {
            ScreenChange.Run(ScreenChange.ClearLibraries);
            TransitionUIController.Clear();
            TransitionUIController.CloseWipe(TransitionUIController.WipeType.Normal, 0.01f); // one that covered the old screen
            TouchManager.Instance.Clear();
        }
        // Between menus this is skipped, and the call after loading doesn't ask for it at once
        // either.
        if (!betweenMenus)
            SpareMemory.GiveBack(atOnce: true);

        State = StateType.LoadBindWait;
        // This and the callback start the binding, so they must come before the waits below.
        CheckSettingAssetBundle(option);
        option.downloadCallbackFunc?.Invoke();
        State = StateType.ResourceBindWait;
        yield return ResourceManager.Instance.WaitForBinding("LoadingManager::OnStartLoad");
        yield return Wait.Until(() => SoundPlayerManager.Instance.IsBindDone, "the sound packs");
        if (setting is { bgmChangeType: BgmChangeType.BeforeLoading })
            GameSoundUtil.PlayBGM(setting.bgmCueId);

        State = StateType.SceneChangeStart;
        if (replaces)
            GameSceneSetManager.Instance.ChangeSceneSet(option.CreateClone());
        else
            yield return AddScenes(option, setting);
        yield return UntilReady();
        State = StateType.DownloadWait;
        yield return ResourceManager.Instance.WaitForLoading("LoadingManager::OnStartLoad");

        Steps.LetGo();
        SpareMemory.GiveBack(atOnce: !betweenMenus);
        Arrive();
        if (setting is { bgmChangeType: BgmChangeType.AfterLoading })
            GameSoundUtil.PlayBGM(setting.bgmCueId);
        // The cover stays up for a waiting load. loadUIManager and its scene are left as they are,
        // and OpenLoadScreen finds them there next time.
        if (waiting.Exists(next => !ComesTooLate(next) && KeepsCover(next, option)))
        {
            State = StateType.None;
            yield break;
        }
        ForceCloseLoadUI();
        State = StateType.FadeInWait;
        yield return Wait.Until(() => !loadUIManager.Exists() || !loadUIManager.IsWait, "the load screen to open");

        // The next load may begin at once: it must not meet a load screen that is on its way out.
        yield return GameSceneManager.Instance.DeleteScene(loadScene);
        // Makes the next load look for a load screen of its own.
        loadUIManager = null;
        State = StateType.None;
        // Runs on its own, so this load is over without waiting for it.
        HostComponent.Start(SpareMemory.GiveBackLater(() => !IsLoading && IsInMenus));
    }

    /// <summary>A window on top: no load screen, nothing cleared.</summary>
    IEnumerator OnStartSimpleSceneLoad(SceneChangeOption option, SceneSetting? setting)
    {
        Begin(option, setting);
        TouchManager.Instance.Clear();

        State = StateType.LoadBindWait;
        if (setting is not null)
        {
            // A copy, because the callback may add archives and the setting's own list must not
            // grow with each load.
            var archives = setting.bundleNameList.ToList();
            setting.registAssetBundleCallbackFunc?.Invoke(archives);
            yield return ResourceUtility.Instance.LoadAssetBundle(archives, false, false);
        }
        option.downloadCallbackFunc?.Invoke();
        yield return ResourceManager.Instance.WaitForBinding("LoadingManager::OnStartSimpleSceneLoad");

        State = StateType.SceneChangeStart;
        yield return AddScenes(option, setting);
        yield return UntilReady();
        if (setting is not null)
            GameSoundUtil.PlayBGM(setting.bgmCueId);
        State = StateType.DownloadWait;
        yield return ResourceManager.Instance.WaitForLoading("LoadingManager::OnStartSimpleSceneLoad");
        Arrive();
        State = StateType.None;
    }

    /// <summary>Binds what the screen needs and lets go of what only others did.</summary>
    public void CheckSettingAssetBundle(SceneChangeOption option)
    {
        if (GetSceneSetting(option.sceneType) is not { } setting)
            return;
        List<string> archives = [.. setting.loadResidentAssetBundle ? ResourceConst.residentAssetBundleList : [],
            .. setting.bundleNameList];
        setting.registAssetBundleCallbackFunc?.Invoke(archives);
        archives.AddRange(option.GetLoadAssetBundleList());
        if (archives.Count == 0)
            return;
        // A window lies over a screen that still uses its archives, so they are only added to. A
        // new screen replaces them unless its setting forbids it.
        bool keepsOthers = !setting.isScneChange || setting.unReplaceCacheAB;
        LoadUIManager.Instance.AddLoadProgress(keepsOthers
            ? ResourceManager.Instance.BindBundle(archives)
            : ResourceManager.Instance.ReplaceCacheAB(archives));
    }

    /// <summary>
    /// Each call needs an Arrive later, which releases the lock taken here.
    /// </summary>
    static void Begin(SceneChangeOption option, SceneSetting? setting)
    {
        // Only a window can be open already; its first scene tells. A screen that replaces others
        // always counts as new.
        bool isOpen = setting is not { isScneChange: true } && AllScenes(option, setting) is [var scene, ..]
            && GameSceneSetManager.Instance.GetSceneSet(scene) is not null;
        if (option.AddHistory && !isOpen) // what opens nothing must not be closed
            HistoryManager.Instance.AddHistoryData(new SceneHistoryData(option, setting?.historyType ?? HistoryData.HistoryType.Window,
                option.loadType));
        UIManager.LockButtonTouch(LockName);
        HardwareSettings.ScreenSleep(true);
        ScreenChange.Run(ScreenChange.Begin);
    }

    /// <summary>
    /// Comes after the scenes and their assets are loaded, as the player can touch buttons again
    /// from here on.
    /// </summary>
    static void Arrive()
    {
        GameSceneSetManager.Instance.ShowWindows();
        UIManager.ReleaseButtonTouch(LockName);
        UIManager.ClearDefault();
        ScreenChange.Run(ScreenChange.Arrive);
        HardwareSettings.ScreenSleep(false);
    }

    /// <summary>The next screen comes behind the same load screen: nobody needs to see this one in between.</summary>
    bool KeepsCover(SceneChangeOption next, SceneChangeOption option)
    {
        // Between menus the changeover is the cover, and only another change between menus can go
        // on behind it.
        if (Changeover.Covers)
            return IsBetweenMenus(next);
        // The load screen must be fully up and of the same kind: after Normal, a load with Normal2
        // closes it and opens its own.
        return loadUIManager is { state: LoadUIController.State.Run } && next.loadType == option.loadType
            && GetSceneSetting(next.sceneType) is { isScneChange: true };
    }

    /// <summary>
    /// Sets loadUIManager, or leaves it null if none is found in time; the waits in OnStartLoad
    /// then let the load go on uncovered.
    /// </summary>
    IEnumerator OpenLoadScreen(SceneChangeOption option)
    {
        // It isn't opened again, so it keeps the tip and quest details of the earlier load.
        if (loadUIManager.Exists())
            yield break; // it still stands there from the load before
        var scenes = GameSceneManager.Instance;
        if (scenes.IsSceneDeleted(loadScene))
            scenes.AddScene(loadScene, true);
        yield return Wait.Until(() => scenes.IsEndLoadSceneAsync(loadScene), "the load screen's scene");

        var timer = new Timer(TimeMode.SystemTime);
        timer.SetTimer(findLoadScreenSeconds);
        // The object may not be found as soon as its scene has loaded, so it is sought each frame
        // for up to a second.
        while ((loadUIManager = Scenes.FindObject("LoadUIController")?.Get<LoadUIController>()) is null)
        {
            if (!timer.IsRunning())
                yield break; // without a load screen then
            yield return null;
        }
        // Tips must be set before Open: the load screen checks them when its animation starts, to
        // decide whether a picture has to be loaded.
        loadUIManager.SetTipsInfo(option.loadTipsInfo);
        loadUIManager.SetNextAreaInfo(option.vorlanLoadInfo);
        loadUIManager.Open(option.loadType);
    }

    /// <summary>
    /// The setting's scenes come first, and the first name of all stands for the whole set when
    /// looking for an open window.
    /// </summary>
    static string[] AllScenes(SceneChangeOption option, SceneSetting? setting) =>
        [.. setting?.sceneNameList ?? [], .. option.addSceneNameList];

    /// <summary>A window that is opened again while it closes comes once it has gone.</summary>
    static IEnumerator AddScenes(SceneChangeOption option, SceneSetting? setting)
    {
        var scenes = AllScenes(option, setting);
        if (scenes.Length == 0)
            yield break;
        var sets = GameSceneSetManager.Instance;
        // Goes on at once if the set is open or unknown. It waits only while the set is still held
        // but no longer returned, which is the case while it closes.
        yield return Wait.Until(() => sets.GetSceneSet(scenes[0]) is not null || !sets.HasSceneSet(scenes[0]), "the same window to close");
        sets.AddSceneList(scenes, null, setting is { permanent: true }, isWindow: IsInMenus);
    }

    /// <summary>
    /// Waits for the scenes first and then for whatever else has asked to prolong the load.
    /// </summary>
    IEnumerator UntilReady()
    {
        State = StateType.MapLoadWait;
        yield return Wait.Until(GameSceneSetManager.Instance.IsEndLoadAllSceneSetAsync, "the scenes");
        State = StateType.LoadExtensionWait;
        yield return loadExtensionReasonList;
    }
}
