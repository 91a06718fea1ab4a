using System.Collections;
using GwSystem.GwScript;
using GwSystem.GwUI;

namespace Qov;

/// <summary>
/// Plays one story at a time: opens its screen, runs its script there, and closes it. What the script asks for goes over
/// <see cref="scriptUICommandMessageManager"/> to this manager first, which keeps the waits, and then to the screen.
/// </summary>
public partial class GameScriptManager : BaseSingleton<GameScriptManager>, IScriptPlayer
{
    /// <summary>Where a story's files lie.</summary>
    public enum ScriptType { chara, day, eve, reg, tutorial, xaruEffect }

    public enum StateType { Stop, Prepare, Run, TouchWait, Wait }

    public const string ScriptLoadLockName = "[GameScriptManager] StartScript";

    const string setName = "Script", screenName = "ScriptUI", tutorialScreen = "TutorialUI";

    /// <summary>What a pack's name holds, in this order; the first hit counts.</summary>
    static readonly (string Part, ScriptType Type)[] marks =
    [
        ("c_ev", ScriptType.chara), ("d_ev", ScriptType.day), ("e_ev", ScriptType.eve), ("r_ev", ScriptType.reg),
        ("tutorial", ScriptType.tutorial), ("a_ev", ScriptType.xaruEffect),
    ];

    public string ScriptPackName { get; private set; } = "";

    public ScriptType scriptType { get; private set; }

    public StateType State { get; private set; }

    /// <summary>The line that the player chose last: 1 for the first.</summary>
    public int Chosen { get; private set; }

    /// <summary>Told at the start of each frame.</summary>
    public event Action? updateEventListener;

    public MessageManager<ScriptUICommand, ScriptUICommandData> scriptUICommandMessageManager { get; } = new();

    public GameScriptSound Sound { get; } = new();

    static LuaStateManager Lua => LuaStateManager.Instance;

    public bool IsScriptReady => State != StateType.Prepare;

    public bool IsScriptRunning =>
        LoadingManager.Instance.IsLoading || GameSceneSetManager.Instance.HasSceneSet(setName)
        || GameSceneSetManager.Instance.HasSceneSet(screenName);

    public static ScriptType TypeOf(string packName) =>
        Array.Find(marks, mark => packName.Contains(mark.Part, StringComparison.Ordinal)) is { Part: not null } mark
            ? mark.Type : ScriptType.reg;

    /// <summary>Hints are read over the screen that they speak of.</summary>
    public static bool IsHint(string packName) => packName.StartsWith("hint_", StringComparison.Ordinal);

    public override void OnCreate()
    {
        scriptUICommandMessageManager.RegistCallbackFunc(OnCommand);
        updateEventListener += Sound.Update;
        BaseImgButtonCallbackEvent.callAllEventList += OnButtonClick;
        Stories.Player = this;
        SceneData.ScriptPacks = () => [ScriptPackName + ".bytes", ResourceConst.GetScriptLanguagePackName(ScriptPackName) + ".bytes"];
    }

    public override void Destroy()
    {
        scriptUICommandMessageManager.UnRegistCallbackFunc(OnCommand);
        updateEventListener -= Sound.Update;
        BaseImgButtonCallbackEvent.callAllEventList -= OnButtonClick;
        Stories.Player = null;
        SceneData.ScriptPacks = null;
    }

    public override void OnFrame()
    {
        updateEventListener?.Invoke();
        if (!callWaitReleaseFlag)
            return;
        callWaitReleaseFlag = false;
        Resume();
    }

    /// <summary>Plays a story to its end.</summary>
    /// <param name="isSceneChange">In place of the screen; else over it.</param>
    /// <param name="endRoutine">Runs before the story's screen goes.</param>
    public IEnumerator StartScript(string packName, bool isSceneChange, Func<IEnumerator>? endRoutine = null)
    {
        if (string.IsNullOrEmpty(packName) || GameSceneSetManager.Instance.ChangeSceneLock) // an error is shown: no screen opens now
            yield break;
        ScriptPackName = packName;
        scriptType = TypeOf(packName);
        State = StateType.Prepare;
        HistoryManager.LockBackKey(ScriptLoadLockName);
        UIManager.LockButtonTouch(ScriptLoadLockName);
        try
        {
            OpenScreen(isSceneChange);
            yield return Engine.Wait.While(() => State == StateType.Prepare, "the story's screen");
            UIManager.ReleaseButtonTouch(ScriptLoadLockName);
            yield return Engine.Wait.ForPlayer(static () => Lua.IsFinish, "the end of the story");
            if (endRoutine is not null)
                yield return endRoutine();
        }
        finally
        {
            Close();
        }
    }

    /// <summary>The player reads a story again. It leads him nowhere else.</summary>
    public bool IsRetold { get; private set; }

    /// <param name="back">Opens the screen that follows.</param>
    public void Retell(string packName, Action back)
    {
        StartCoroutine(Tell());

        IEnumerator Tell()
        {
            IsRetold = true;
            try
            {
                yield return StartScript(packName, isSceneChange: true);
            }
            finally
            {
                IsRetold = false;
            }
            back();
        }
    }

    void OpenScreen(bool isSceneChange)
    {
        var option = new SceneChangeOption
        {
            sceneType = ScneType.Script, AddHistory = false,
            loadType = isSceneChange ? LoadingManager.Instance.Cover ?? LoadUIController.LoadType.Normal : LoadUIController.LoadType.Blank
        };
        if (scriptType == ScriptType.tutorial)
            option.AddScene(tutorialScreen);
        if (isSceneChange)
            LoadingManager.Instance.StartLoad(option);
        else
            LoadingManager.Instance.StartAddSimpleLoad(option);
    }

    void Close()
    {
        UIManager.ReleaseButtonTouch(ScriptLoadLockName);
        HistoryManager.ReleaseBackKey(ScriptLoadLockName);
        State = StateType.Stop;
        play++;
        callWaitReleaseFlag = false;
        waitClickButtonName = "";
        GameSceneSetManager.Instance.DeleteSceneSet(setName);
        GameSceneSetManager.Instance.DeleteSceneSet(screenName);
    }

    /// <summary>Runs a source from its function <c>main</c>. One that can't be run ends the story.</summary>
    public void StartLuaScript(string source)
    {
        if (string.IsNullOrEmpty(source))
            return;
        try
        {
            Lua.Create();
            Lua.DoString(source, ScriptPackName);
            State = StateType.Run;
            Lua.CallFunction("main");
        }
        catch (Exception error)
        {
            Log.Error($"script {ScriptPackName}: {error.Message}");
            Abandon();
        }
    }

    /// <summary>There is nothing to play, or no way to go on: the story counts as over.</summary>
    public void Abandon()
    {
        Lua.Release();
        State = StateType.Stop;
    }

    /// <summary>A line of the story, in the player's language.</summary>
    public string GetScriptTest(int index) =>
        (ResourceManager.GetResources(ResourceConst.GetScriptLanguagePackName(ScriptPackName),
            ResourceConst.GetScriptLanguageAssetPath(ScriptPackName, scriptType.ToString())) as QOVLuaText)?.GetMessage(index) ?? "";

    /// <summary>
    /// Ends everything that runs for stories, on the way to the title. The screens that it belonged to are gone or going.
    /// </summary>
    public void Reset()
    {
        Lua.HostComponent.StopRoutines();
        Close();
    }

    /// <summary>Runs a routine that outlives all screens.</summary>
    public Routine StartCoroutine(IEnumerator routine) => Lua.HostComponent.Start(routine);

    public Routine StartStepRoutine(IEnumerator routine) => StartCoroutine(routine);

    public void StopCoroutine(Routine? routine) => routine?.Stop();

    static GwSystem.GwIO.ResourceManager ResourceManager => GwSystem.GwIO.ResourceManager.Instance;
}
