/*
 * Turns what a story asks for into a State and, for conditions, a routine that polls once a frame.
 * When a polled condition holds, HoldUntil raises callWaitReleaseFlag, and OnFrame then calls
 * Resume. Touches take the other way: ReleaseWaitTouch reaches OnCommand, which calls Resume
 * itself. The flag and the button name are shared by all waits of a story.
 */
using System.Collections;

namespace Qov;

// What a story waits for. When it is over, the script is resumed: after a touch at once, else with the next frame.
public partial class GameScriptManager
{
    /// <summary>A wait has ended.</summary>
    bool callWaitReleaseFlag;

    /// <summary>Counts the stories: what a skipped one waited for must not resume the next.</summary>
    int play;

    /// <summary>The button that the story waits for.</summary>
    string waitClickButtonName = "";

    public void Wait(float seconds)
    {
        float passed = 0;
        HoldUntil(() =>
        {
            // Tested before the frame's time is added: zero seconds end at the first check, and
            // 0.5 at 0.2 a frame end at the fourth (0, 0.2, 0.4, 0.6).
            if (passed >= seconds)
                return true;
            passed += Clock.Delta;
            return false;
        });
    }

    public void WaitStartScene(string sceneName) =>
        HoldUntil(() => GameSceneManager.Instance.GetSceneByName(sceneName) is { IsLoaded: true });

    public void WaitLoadScene() => HoldUntil(GameSceneSetManager.Instance.IsEndLoadAllSceneSetAsync);

    public void WaitEndScene(string sceneName) => HoldUntil(() =>
        GameSceneSetManager.Instance.IsEndLoadAllSceneSetAsync() && !LoadingManager.Instance.IsLoading
            && GameSceneManager.Instance.IsSceneDeleted(sceneName));

    public void WaitFadeCmdComplete() => HoldUntil(static () => !TransitionUIController.IsFadeAnim);

    public void WaitChrCmdComplete(ScriptUIController screen, string statueId, string modelId) =>
        HoldUntil(() => !screen.CheckChrCmdWait(statueId, modelId), afterFrame: true);

    void HoldUntil(Func<bool> isOver, bool afterFrame = false)
    {
        State = StateType.Wait;
        StartCoroutine(Hold());

        IEnumerator Hold()
        {
            int mine = play;
            if (afterFrame)
                yield return null;
            // Close raises play, so a wait begun at 3 leaves the loop at 4 without asking isOver,
            // whose screen may be gone.
            while (mine == play && !isOver())
                yield return null;
            // Or-ing lets an outdated wait end without clearing a flag that a current one has
            // raised.
            callWaitReleaseFlag |= mine == play;
        }
    }

    void OpenDialog(ScriptUICommandData data)
    {
        CommonUIManager.Instance.OpenTextBox(data.strParam3 == ""
            ? MultiWindowUIController.Type.Single : MultiWindowUIController.Type.Multi, data.strParam1, data.strParam2, data.strParam3,
            data.func1);
        HoldUntil(static () => !CommonUIManager.Instance.HasTextBox);
    }

    void OnCommand(ScriptUICommand command, ScriptUICommandData data)
    {
        switch (command)
        {
            case ScriptUICommand.WaitTouch or ScriptUICommand.ShowChoice:
                State = StateType.TouchWait;
                break;
            case ScriptUICommand.WaitButton:
                State = StateType.TouchWait;
                waitClickButtonName = data.strParam1;
                break;
            // Outside TouchWait a release is ignored, so a second tap can't resume the script
            // twice.
            case ScriptUICommand.ReleaseWaitTouch when State == StateType.TouchWait:
                // Set before Resume, since the script may read it through chosen as soon as it
                // runs.
                Chosen = data.integerParam1;
                Resume();
                break;
            case ScriptUICommand.WaitOpenDialog:
                OpenDialog(data);
                break;
            case ScriptUICommand.WaitForceCancel:
                HoldUntil(static () => true, afterFrame: true);
                break;
        }
    }

    void Resume()
    {
        // State and button name are reset first: WaitRelease runs the script up to its next wait,
        // and resetting afterwards would wipe out what that wait has set.
        State = StateType.Run;
        waitClickButtonName = "";
        Lua.WaitRelease();
    }

    void OnButtonClick(GwSystem.GwUI.GwBaseImgButtonScript<TriggerGameAnimationInfo> button)
    {
        if (waitClickButtonName == "" || button.Object.Name != waitClickButtonName)
            return;
        // Cleared before the event goes out, so another click on the button sends nothing.
        waitClickButtonName = "";
        scriptUICommandMessageManager.PushEvent(ScriptUICommand.ReleaseWaitTouch, new());
    }
}
