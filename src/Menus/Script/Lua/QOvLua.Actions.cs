/*
 * Holds the longer handlers behind QOvLua.Methods. Some act at once on the camera, a dialog's
 * answer or the shown effect. The others are routines that lead to another screen, and these go
 * through Leave, which either drops them or starts them. StartVorlan falls back on GoToHome when
 * its battle isn't granted.
 */
using System.Collections;

namespace Qov;

// What takes more than a line. Ways to other screens outlive the story's own screen, so they run on the Lua host.
public static partial class QOvLua
{
    const int ScriptTeam = 6;

    /// <summary>
    /// Passed as func1 to the text box; the script is resumed by the box closing, whatever the
    /// answer.
    /// </summary>
    static void OpenReview(bool yes)
    {
        if (yes)
            Device.Open(PlatformConst.ReviewURL);
    }

    /// <summary>Once: who reads the story again has his name.</summary>
    static void AskName(ScriptUICommandData data)
    {
        if (!Scripts.IsRetold)
            GameSceneSetManager.Instance.AddScene("NameEntryUI");
    }

    static void ResetCamera(ScriptUICommandData data)
    {
        CameraManagerProxy.CurrentManager?.ResetParam();
        if (Camera.Main is { } camera)
            camera.Fov = GameConst.ScriptCameraDefaultFov;
    }

    /// <summary>The area's effect names the mind whose picture is shown.</summary>
    static void ShowEffectMind(ScriptUICommandData data)
    {
        // Only strParam1 is replaced, so the script's b1 still reaches the screen; without a
        // current effect nothing is posted.
        if (VorlanQuestSceneManager.Instance.GetCurrentVorlanEffectInfo() is { } effect)
            Post(ScriptUICommand.XaruEffectMind, data with { strParam1 = effect.mindId });
    }

    /// <summary>
    /// Matching is exact: "event" gives Event, while "Event" or an unknown word gives None.
    /// </summary>
    static GashaCategory GashaMode(string mode) => mode switch
    {
        "event" => GashaCategory.Event,
        "statue" => GashaCategory.Statue,
        "mind" => GashaCategory.Mind,
        _ => GashaCategory.None,
    };

    /// <summary>No further tutorial follows: the player is led elsewhere. Who only reads the story again stays with his book.</summary>
    static void Leave(IEnumerator way)
    {
        // Dropping the way here has no side effects, because an iterator's body doesn't run until
        // its first step.
        if (Scripts.IsRetold)
            return;
        TutorialManager.Instance.StopAutoNextTutorial = true;
        Scripts.StartCoroutine(way);
    }

    static Wait UntilTutorialEnds() => Engine.Wait.ForPlayer(static () => !TutorialManager.Instance.RunTutorial, "the end of the tutorial");

    static IEnumerator GoToInit(int skips)
    {
        yield return UntilTutorialEnds();
        // The sum of goto_init's two arguments: (0, 0) gives Init, (1, 0) and (0, 1) both give
        // DefaultTitle, and (1, 1) gives TitleSkip. It is set before the load that leads to
        // InitialLoad.
        InitialLoad.launchMode = skips switch
        {
            0 => InitialLoad.LaunchMode.Init,
            1 => InitialLoad.LaunchMode.DefaultTitle,
            _ => InitialLoad.LaunchMode.TitleSkip
        };
        LoadingManager.Instance.StartLoad(ScneType.InitialLoad, LoadUIController.LoadType.Normal);
    }

    static IEnumerator GoToHome()
    {
        yield return UntilTutorialEnds();
        LoadingManager.Instance.StartLoad(ScneType.Mypage, LoadUIController.LoadType.Normal);
    }

    static IEnumerator GoToGasha(int gashaGroupId, int gashaStepGroupId)
    {
        // Both ids are in place before the jump, and unlike the other ways this one doesn't wait
        // for the tutorial to end.
        GashaSceneManager.Instance.gashaGroupId = gashaGroupId;
        GashaSceneManager.Instance.gashaStepGroupId = gashaStepGroupId;
        LoadingManager.Instance.JumpLoad(ScneType.Gasha);
        yield break;
    }

    /// <summary>
    /// The three flags arrive as integers, where anything but 0 counts as true; LuaMethod also
    /// turns a Lua true into 1.
    /// </summary>
    static void GoToQuest(ScriptUICommandData data) => Leave(StartVorlan(data.strParam1, data.strParam2,
        new(data.integerParam1 != 0, data.integerParam2 != 0, data.integerParam3 != 0, data.strParam3, data.floatingParam1)));

    /// <summary>Whoever can't go into the battle goes home.</summary>
    static IEnumerator StartVorlan(string stageId, string presetTeamId, VorlanQuestSceneManager.BattleSettings settings)
    {
        yield return UntilTutorialEnds();
        // The tutorial's end isn't enough: the story's own screen must also be gone before the
        // quest is cleared and requested.
        yield return Engine.Wait.While(static () => Stories.IsRunning, "the end of the story's screen");
        VorlanQuestSceneManager.ForgetInterruptedBattles();
        var quest = VorlanQuestSceneManager.Instance;
        quest.Clear();
        var request = new VorlanStartRequest
        {
            stageId = stageId, teamNo = ScriptTeam, presetTeamId = presetTeamId,
            campaignSkipFlg = BoolType.True, floorNum = -1
        };
        // Only the callback sets this, so a request that ends without calling it leads home.
        bool isStarted = false;
        yield return quest.RequestStartVorlanQuest(request, () => isStarted = true);
        if (isStarted)
            yield return quest.StartVorlanQuestWithScript(settings);
        else
            yield return GoToHome();
    }
}
