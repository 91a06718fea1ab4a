using System.Collections;
using GwSystem.GwIO;
using static Qov.ResourceConst;

namespace Qov;

/// <summary>
/// Turns a logged-in player into a running game: keys and settings from the server, the archives that every screen needs,
/// the tables made from them; then home, or the first tutorial.
/// </summary>
public partial class TitleLoad : Component
{
    const string Reason = "TitleLoad";

    /// <summary>Every screen may use these.</summary>
    static readonly BindRequestInfo[] residentArchives =
    [
        new(InMemoryMasterDataAssetBundleName, downloadOnMemory: true),
        new(ShaderAssetBundleName), new(FontsAssetBundleName), new(UICommonAssetBundleName), new(UIOtherAssetBundleName),
        new(UIReplaceAssetBundleName),
        new(SceneOtherAssetBundleName), new(CommonAnimationBundleLabel), new(EffectResidentAssetBundleName),
        new(TimelineFrameEventBundleLabel),
        new(CommonActionSetBundleLabel), new(CommonActionSetForDTBattleBundleLabel), new(AiPackAssetBundleName),
        new(LanguageTextAssetBundleName),
    ];

    /// <summary>Of these everything is loaded; the first is needed before the others.</summary>
    static readonly string[] loadedArchives =
    [
        InMemoryMasterDataAssetBundleName, CommonAnimationBundleLabel, EffectResidentAssetBundleName, TimelineFrameEventBundleLabel,
        CommonActionSetBundleLabel, CommonActionSetForDTBattleBundleLabel, AiPackAssetBundleName, LanguageTextAssetBundleName,
    ];

    /// <summary>The names of what it binds for every screen.</summary>
    public static IEnumerable<string> Archives => residentArchives.Select(static archive => archive.bundlePath);

    protected override void OnFirstFrame()
    {
        CommonUIManager.Instance.RegistEvent(UIEventType.ErrorSet, OnError);
        Start(Load());
    }

    protected override void OnDestroyed()
    {
        CommonUIManager.Instance.RemoveEvent(UIEventType.ErrorSet, OnError);
        LoadingManager.Instance.RemoveLoadExtensionReson(Reason);
    }

    /// <summary>The error's screen has the player now; the load screen stays up behind it until he returns to the title.</summary>
    void OnError(CommonUIManager.EventParameter parameter) => StopRoutines();

    IEnumerator Load()
    {
        LoadingManager.Instance.AddLoadExtensionReason(Reason);
        yield return Wait.While(() => LoadingManager.Instance.IsLoadingBeforeExtensionWait);
        GameSoundUtil.FadeStopBGM(0.5f);

        var keys = Api.Ask(new GetKeyRequest());
        var config = Api.Ask(new SystemConfigRequest());
        var tutorial = Api.Ask(new TutorialStepRequest());
        yield return keys;
        if (!keys.IsOk)
            yield break;
        yield return config;
        if (!config.IsOk)
            yield break;
        yield return tutorial;
        if (!tutorial.IsOk)
            yield break;
        SystemConfigManager.Instance.SystemConfig = config.Param.configList;

        bool failed = false;
        yield return OpenArchives(keys.Param, () => failed = true);
        if (failed)
            yield break;
        MasterTables.Load();
        yield return OpenSounds(keys.Param.soundkey);

        TutorialManager.Instance.UpdateTutorialFlag(tutorial.Param.tutorialStep);
        SceneData.LoadResidentScene();
        yield return CommonUIManager.Instance.LoadResidentPool();
        yield return GoOn();
        LoadingManager.Instance.RemoveLoadExtensionReson(Reason); // only now, so that the next screen comes behind the same load screen
    }

    IEnumerator OpenArchives(GetKeyResponse keys, Action failed)
    {
        var resources = ResourceManager.Instance;
        if (!resources.InitCryptgraphy(keys.assetkey, keys.assetvector))
        {
            failed();
            yield break;
        }
        resources.SetVersionCheck(true);
        var versions = AssetVersionManager.Instance;
        if (!versions.IsValid)
        {
            bool error = false;
            versions.Setup(resources.GetBasePath(), keys.assetkey, keys.assetvector);
            yield return versions.LoadServerVersionData(() => error = true);
            if (error)
            {
                failed();
                yield break;
            }
        }
        ResourceUtility.Instance.LoadAssetBundle(residentArchives);
        yield return resources.WaitForBinding("titleLoad");

        GameSoundUtil.DownloadAllBGMFile();
        var loads = loadedArchives.Select(name => Start(ResourceUtility.Instance.LoadAllAssets(name, registAutoCleanAssets: false)))
            .ToList();
        yield return loads[0];
        TutorialFlagTable.Load(); // its scripts are downloaded beside the rest
        TutorialManager.Instance.DownloadMainTutorialData();
        foreach (var load in loads)
            yield return load;
        foreach (var step in AfterArchives.Values)
            yield return step();
        yield return resources.WaitForLoading("TitleLoad::Load");
        UIManager.Clear();
        HistoryManager.Clear();
    }

    /// <summary>What else must be ready before the tables are read, such as the store. Layers add theirs by name.</summary>
    public static Dictionary<string, Func<IEnumerator>> AfterArchives { get; } = [];

    static IEnumerator OpenSounds(string soundKey)
    {
        GameSoundUtil.DisposeSoundCueSettings();
        GameSoundUtil.UnBindCPK("common");
        yield return GameSoundUtil.BindCPK("common", SoundCommonPath, inApp: false);
        GameSoundUtil.SetupDefaultSoundCue(soundKey);
        yield return GameSoundUtil.AttachBgmAwb();
    }

    static IEnumerator GoOn()
    {
        if (!AppMain.IsDefaultLaunch)
        {
            if (SceneData.SceneMsgReasonTypeFromName.TryGetValue(AppMain.startActiveSceneName, out var type))
                LoadingManager.Instance.StartLoad(type, LoadUIController.LoadType.Normal3);
            else
                LoadingManager.Instance.StartAddSceneLoad(AppMain.startActiveSceneName, LoadUIController.LoadType.Normal3);
            yield break;
        }
        var tutorials = TutorialManager.Instance;
        if (tutorials.HasMainTutorial(TutorialFlagTable.LaunchType.Tutorial, checkEnable: false) is not null)
            yield return Api.Ask(new UserInfoRequest()); // the rules of tutorials look at the player's record
        if (tutorials.StartTutorials(TutorialFlagTable.LaunchType.Tutorial, onScriptAllEndCallback: static () =>
        {
            if (!TutorialManager.Instance.StopAutoNextTutorial) // else its story leads the player on itself
                GoHome();
        }) is null)
            GoHome();
    }

    static void GoHome()
    {
        Analytics.Send("Last Login Time");
        LoadingManager.Instance.StartLoad(ScneType.Mypage, LoadUIController.LoadType.Normal3);
    }
}
