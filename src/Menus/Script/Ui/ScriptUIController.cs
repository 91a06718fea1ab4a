/*
 * Runs one story from its first frame to its close. OnFirstFrame builds the command table,
 * registers for the script manager's commands and starts Play, which loads the script, its
 * language pack, statues and voices before handing the Lua source to the manager. From then on the
 * script drives the screen: OnScriptUIEventCallback looks up each command's handler in the table,
 * and taps go back through OnNextMessageBox. Skipping releases the Lua state behind a black fade.
 * When the component is destroyed, Clean gives back what was loaded, guided by the flags and lists
 * filled on the way.
 */
using System.Collections;
using System.Globalization;
using System.Text.RegularExpressions;
using GwSystem.GwIO;
using GwSystem.GwScript;
using GwSystem.GwUI;
using static Qov.ScriptUICommand;

namespace Qov;

/// <summary>
/// The screen of stories. It loads what the story's script will need, starts it, and shows what it asks for. Whatever it took is given
/// back when it closes, however that comes about.
/// </summary>
public partial class ScriptUIController : Component
{
    const string Reason = "Script UI Load";
    const int cutinCache = 5;
    /// <summary>
    /// Used both for the fade that covers a skipped story and the one that uncovers what lay below.
    /// </summary>
    const float skipSeconds = 0.5f;

    [Authored] BaseButtonTouchSceneEvent touchEventScreen;
    [Authored] BaseImgButtonCallbackEvent skipButton, skipHintButton;

    /// <summary>For stories that have the screen to themselves; over a battle, that one's camera and light stay.</summary>
    [Authored] SceneObject ownStage;
    [Authored] Camera ownCamera;

    readonly List<int> loadVoiceStatuePersonalSituationIdList = [];
    Dictionary<ScriptUICommand, Action<ScriptUICommandData>> commands = [];
    string scriptPackName = "";
    /// <summary>
    /// isAddedBattleSoundCue is set only if this screen set the cue up itself, so one that was
    /// already there outlives the story.
    /// </summary>
    bool isAddedBattleSoundCue, wasSkipped;

    /// <summary>
    /// The script is searched as text before it runs, to know which characters to load. The form
    /// must match to the letter: an id held in a variable, or a space after the comma, isn't found.
    /// Group 2 is the id; group 1 isn't used here.
    /// </summary>
    [GeneratedRegex("""qov:chr\("(\w+)","(\w+)""", RegexOptions.ECMAScript)]
    private static partial Regex Characters { get; }

    [GeneratedRegex("""qov:load_chr_voice\("(\w+)""", RegexOptions.ECMAScript)]
    private static partial Regex Voices { get; }

    static GameScriptManager Scripts => GameScriptManager.Instance;

    BaseImgButtonCallbackEvent Skip => GameScriptManager.IsHint(scriptPackName) ? skipHintButton : skipButton;

    /// <summary>What each command does. Those that are missing concern only the manager or the tutorial's masks.</summary>
    Dictionary<ScriptUICommand, Action<ScriptUICommandData>> Commands() => new()
    {
        [ShowBG] = data => Start(ShowBGImage(data.strParam1)),
        [DeleteBG] = _ => Start(DeleteBGImage()),
        [ShowCut] = data => Start(ShowCutImage(data.strParam1, data.strParam2, data.boolParam1)),
        [ShowChrCut] = data => Start(ShowChrCutImage(data.strParam1, data.strParam2)),
        [SwitchCutMask] = data => largeCutinTopMaskImg.Object.Active = largeCutinBottomMaskImg.Object.Active = data.boolParam1,
        [XaruEffectMind] = data => Start(ShowVorlanEffectImage(data.strParam1, data.boolParam1)),
        [ShowScreenEffect] = data => Start(PlayScreenEffect(data)),
        [ShakeScreen] = OnShakeScreen,
        [ShakeTextBox] = OnShakeTextBox,
        [Fade] = OnFade,
        [ShowPlaceName] = OnPlaceName,

        [ShowText] = OnShowText,
        [CloseText] = _ => OnCloseMessageBox(),
        [SwitchUI] = data => SwitchMessageBox(data.boolParam1),
        [WaitTouch] = _ => startTimeTouch = Clock.Time + waitTimeTouch,
        [ShowChoice] = OnShowChoice,
        [ShowMask] = _ => touchEventScreen.Object.Active = false,
        [SkipOn] = _ => Skip.SetActive(true),
        [SkipOff] = _ => Skip.SetActive(false),

        [ShowChr] = OnShowCharacter,
        [HideChr] = OnHideCharacter,
        [AjustChrPos] = data => With(data, actor => actor.obj.LocalPosition += Vector(data)),
        [AjustChrRot] = data => With(data, actor => actor.obj.LocalRotation *= Space.Rotation(Vector(data))),
        [ChangeChrAct] = data => With(data, actor => Act(actor, data.integerParam1)),
        [ShowChrEffect] = data => With(data, actor => actor.Play(data.strParam3)),
        [HideChrEffect] = data => With(data, actor => actor.Stop(data.strParam3)),
        [ShowMojiEffect] = data => With(data, actor => Start(PlayMojiEffect(actor, data))),
        [HideMojiEffect] = data => With(data, actor => actor.StopLetters(data.strParam3)),
        [ColorChr] = data => With(data, actor => ChangeCharaColor(actor, data.strParam3)),
        [ChrAnimSpeed] = data => With(data, actor => actor.obj.GetBelow<ClipPlayer>()?.Speed = data.floatingParam1),
        [UpdateChrDefPos] = UpdateStatueStandardTransform,

        [WaitStartScene] = data => Scripts.WaitStartScene(data.strParam1),
        [WaitLoadScene] = _ => Scripts.WaitLoadScene(),
        [WaitEndScene] = data => Scripts.WaitEndScene(data.strParam1),
    };

    protected override void OnFirstFrame()
    {
        // The name is copied because the manager may hold another story while this screen still
        // loads or cleans up. It comes first, as Skip and the asset paths are built from it.
        scriptPackName = Scripts.ScriptPackName;
        commands = Commands();
        Scripts.scriptUICommandMessageManager.RegistCallbackFunc(OnScriptUIEventCallback);
        // Asked once, before the own stage is switched on: no main camera means that nothing lies
        // below. Clean reads the answer again from ownStage.Active.
        ownStage.Active = Camera.Main is null;
        bgImg.SetActive(false);
        skipButton.SetActive(false);
        touchEventScreen.Object.Active = choiceGroup.Active = face.Active = false;
        SetupPlaces();
        Start(Play());
    }

    protected override void OnDestroyed() => Clean();

    /// <summary>The manager has heard it before.</summary>
    void OnScriptUIEventCallback(ScriptUICommand command, ScriptUICommandData data) => commands.GetValueOrDefault(command)?.Invoke(data);

    // Loading

    /// <summary>If something goes wrong before the script runs, the story is over: who waits for its end goes on.</summary>
    IEnumerator Play()
    {
        try
        {
            yield return OnLoad();
        }
        finally
        {
            // Runs after failure and success alike, so both tests count: a script that is ready is
            // left running, and if the manager holds another pack by now, that story isn't
            // abandoned in this one's place.
            if (!Scripts.IsScriptReady && Scripts.ScriptPackName == scriptPackName)
                Scripts.Abandon();
        }
    }

    IEnumerator OnLoad()
    {
        LoadingManager.Instance.AddLoadExtensionReason(Reason);
        if (LoadingManager.Instance.Cover is null)
            LoadUIManager.Instance.OpenLoadUI(GameConst.ScriptLoadOpenStartTimeSec);
        string source = "";
        try
        {
            string path = ResourceConst.GetScriptAssetPath(scriptPackName, Scripts.scriptType.ToString());
            // All three start together and are then awaited in turn, so the wait lasts about as
            // long as the slowest.
            Routine[] loads =
            [
                Start(ResourceUtility.Instance.LoadAsset(scriptPackName, path, unbindAssetBundle: false)),
                Start(ResourceUtility.Instance.LoadAllAssets(ResourceConst.GetScriptLanguagePackName(scriptPackName))),
                Start(CommonUIManager.Instance.InitPool(ImagePoolType.ScriptCutin, cutinCache)),
            ];
            foreach (var load in loads)
                yield return load;
            // A missing asset, or one of another type, leaves the source empty; no statues or
            // voices are then found, and the story is abandoned below.
            source = (ResourceManager.Instance.GetResources(scriptPackName, path) as QOVLuaCommand)?.command ?? "";
            // An id such as "10234501" becomes 1023, so several ids of one statue collapse into a
            // single load; an id whose first four characters aren't a number becomes 0.
            loadedStatues = [.. Characters.Matches(source).Select(static match => PersonalSituationId(match.Groups[2].Value)).Distinct()];
            yield return StageActors.Load(loadedStatues);
            yield return LoadVoices(Voices.Matches(source).Select(static match => PersonalSituationId(match.Groups[1].Value)).Distinct()
                .ToList());
            if (!GameSoundUtil.IsAddedBattleSoundCue())
            {
                GameSoundUtil.SetupBattleSoundCue();
                isAddedBattleSoundCue = true;
            }
        }
        finally
        {
            // In a finally so that a failed load doesn't leave the load screen up for good.
            LoadingManager.Instance.RemoveLoadExtensionReson(Reason);
            LoadUIManager.Instance.CloseLoadUI();
        }
        touchEventScreen.RegistCustomEvent(OnNextMessageBox);
        this.On(Skip, OnSkip);
        // Starting earlier would play the opening behind the load screen.
        yield return Wait.While(static () => LoadingManager.Instance.IsLoading, "the load screen to open");
        if (source != "")
            Scripts.StartLuaScript(source);
        else
            Scripts.Abandon(); // there is no such story
    }

    IEnumerator LoadVoices(List<int> statues)
    {
        foreach (int statue in statues)
        {
            string pack = ResourceConst.GetStatueSoundCPKName(statue);
            yield return GameSoundUtil.BindCPK(pack, ResourceConst.GetStatueSoundCpkPath(pack), inApp: false);
            if (GameSoundUtil.SetupStatueSoundCue(statue, SoundVoiceLimitGroup.VLG_QUICK_PLAY_VOICE))
                loadVoiceStatuePersonalSituationIdList.Add(statue);
        }
    }

    /// <summary>The number under which a statue's files are kept: the first four digits of its ids.</summary>
    static int PersonalSituationId(string id) =>
        int.TryParse(id.AsSpan(0, Math.Min(4, id.Length)), CultureInfo.InvariantCulture, out int number) ? number : 0;

    // The end

    /// <summary>Behind a black curtain the script ends where it stands.</summary>
    IEnumerator OnSkip()
    {
        var lua = LuaStateManager.Instance;
        // Stays true until Release has been called, and the finally lowers it even if the wait
        // throws.
        lua.WaitReleaseLock = true;
        try
        {
            // Set before the fade, so Clean lifts the curtain even if the screen closes while it
            // is still falling.
            wasSkipped = true;
            TransitionUIController.OpenFade(TransitionUIController.FadeType.Black, skipSeconds);
            yield return Wait.While(static () => TransitionUIController.IsFadeAnim, "the curtain");
            // Released only once the fade has ended, so the player doesn't see the scene break
            // off.
            lua.Release();
        }
        finally
        {
            lua.WaitReleaseLock = false;
        }
    }

    void Clean()
    {
        // This routine runs on the script manager and not on this component, so it has to be
        // stopped by hand.
        StopAutoScript();
        Scripts.Sound.StopAllSE();
        Scripts.Sound.StopAllVoice();
        ClearModelObject();
        StopScreenEffects();
        if (isAddedBattleSoundCue)
            GameSoundUtil.DisposeBattleSoundCue();
        foreach (int statue in loadVoiceStatuePersonalSituationIdList)
        {
            GameSoundUtil.DisposeStatueSoundCue(statue);
            GameSoundUtil.UnBindCPK(ResourceConst.GetStatueSoundCPKName(statue));
        }
        Scripts.scriptUICommandMessageManager.UnRegistCallbackFunc(OnScriptUIEventCallback);
        CommonUIManager.Instance.DestroyPool(ImagePoolType.ScriptCutin, forceDestroy: true);
        // Backgrounds and the large and small cut-ins were loaded from this pack, so they go with
        // it and are not unloaded one by one.
        ResourceManager.Instance.UnloadBundle(scriptPackName);
        ResourceUtility.Instance.UnLoadAllAssetsInRegistAssetBundle(scriptPackName,
            ResourceConst.GetScriptLanguagePackName(scriptPackName));
        if (vorlanEffectMindImageInfo.IsValid)
            ResourceUtility.Instance.UnLoadAllAssetsInRegistAssetBundle(vorlanEffectMindImageInfo.assetBundleName);
        RunningBattle.Current.ShowMap(true);
        RunningBattle.Current.ShowCharacters(true);
        if (wasSkipped && !ownStage.Active) // what lay below goes on
            TransitionUIController.CloseFade(TransitionUIController.FadeType.Black, skipSeconds);
    }
}
