/*
 * Opens the common dialogs from freshly built content and works them through a Player who taps,
 * waits and goes back. The constructor builds the content and opens its archive before each test
 * case. Ask requests a dialog whose callback adds its text and the answer to a shared list, so
 * that list shows which dialogs were answered, how and in what order.
 */
using GwSystem.GwUI;
using Qov.Content;
using Qov.Tests.Screens;
using Window = Qov.MultiWindowUIController.Type;

namespace Qov.Tests.Ui;

/// <summary>The common dialog as it is authored: its animations decide whether it ever opens or closes.</summary>
public class DialogTests : ScreenTest
{
    readonly Player player = new();
    readonly List<string> answers = [];

    public DialogTests()
    {
        var content = new ContentOptions();
        Assert.Empty(ContentBuild.Run(content).Problems);
        Folders.Application = content.App;
        ApplicationArchive.Open();
        Game.Step();
    }

    static CommonUIManager Ui => CommonUIManager.Instance;

    void Ask(string text, Window type = Window.Multi) => Ui.OpenPlaneTextBox(type, text, "yes", "no", answer => answers.Add($"{text} {answer}"));

    [Fact]
    public void DialogsOfOneFrameOpenInTurnOverAnyLockAndBackMeansNo()
    {
        UIManager.LockButtonTouch("a screen at work");
        Ask("first?");
        Ask("second?");
        Ask("a notice", Window.Single);
        // Other dialogs are already waiting, so checkOpenedTextBox drops this one and its callback
        // must not run.
        Ui.OpenPlaneTextBox(Window.Single, "only if there is no other", "ok", "", _ => answers.Add("never"), checkOpenedTextBox: true);

        player.Tap("multiWindow/yesButton");
        // Both questions use multiWindow, so seeing the window isn't enough: its text tells the
        // second dialog from the first.
        player.Wait(() => answers.Count == 1 && player.Sees("multiWindow") && player.Read("multiWindow") == "second?", "the second dialog");
        player.StepSeconds(0.5);
        player.Back();
        player.Wait(() => answers.Count == 2 && player.Sees("singleWindow/button"), "the notice");
        player.StepSeconds(0.5);
        // A dialog with a single button has no way to say no, so going back answers True here.
        player.Back();
        player.Wait(() => !Ui.HasTextBox, "the end");

        Assert.Equal(["first? True", "second? False", "a notice True"], answers);
        Assert.True(UIManager.IsLockButtonTouch("a screen at work"));
        UIManager.ReleaseButtonTouch("a screen at work");
        player.WaitIdle();
    }

    [Fact]
    public void CancelClosesTheOpenDialogDropsTheOthersAndLeavesOtherRoutinesAlone()
    {
        var other = Ui.StartStepRoutine(Work())!;
        Ask("open");
        Ask("waiting");
        player.WaitFor("multiWindow/yesButton"); // still on its way in
        Ui.CancelAllTextBox();
        player.WaitIdle();
        // The open dialog is answered with no, while the waiting one goes without any callback.
        Assert.Equal(["open False"], answers);
        Assert.False(other.IsDone);

        static System.Collections.IEnumerator Work()
        {
            while (true)
                yield return null;
        }
    }

    [Fact]
    public void LoadThatBeginsWhileADialogClosesKeepsTheScreenLocked()
    {
        // Keeps the load from ending until the reason is removed below. The lock is thus checked
        // after the dialog has answered but while the load still runs; it would be gone if the
        // closing dialog released more than its own.
        Loading.AddLoadExtensionReason("test");
        Ask("open");
        player.Tap("multiWindow/yesButton");
        Loading.StartAddSceneLoad("w", LoadUIController.LoadType.Blank);
        player.Wait(() => answers.Count == 1, "the answer");
        Assert.True(UIManager.ButtonTouchLock);
        Loading.RemoveLoadExtensionReson("test");
        player.WaitIdle();
    }
}
