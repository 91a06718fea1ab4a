/*
 * Drives the common dialogs through CommonUIManager as a player would, by taps and the back key,
 * and checks the order of their answers and the touch locks around them. Ask opens a dialog whose
 * callback writes its text and answer into a list, so one comparison shows which dialogs answered,
 * in what order and how.
 */
using GwSystem.GwUI;
using Qov.Tests.Screens;
using Window = Qov.MultiWindowUIController.Type;

namespace Qov.Tests.Ui;

/// <summary>The common dialog as it is authored: its animations decide whether it ever opens or closes.</summary>
public class DialogTests : AuthoredScreenTest
{
    readonly List<string> answers = [];

    static CommonUIManager Ui => CommonUIManager.Instance;

    void Ask(string text, Window type = Window.Multi) =>
        Ui.OpenPlaneTextBox(type, text, "yes", "no", answer => answers.Add($"{text} {answer}"));

    [Fact]
    public void DialogsOfOneFrameOpenInTurnOverAnyLockAndBackMeansNo()
    {
        UIManager.LockButtonTouch("a screen at work");
        Ask("first?");
        Ask("second?");
        Ask("a notice", Window.Single);
        // Others are open or waiting by now, so this one is dropped; its callback would leave
        // "never" among the answers.
        Ui.OpenPlaneTextBox(Window.Single, "only if there is no other", "ok", "", _ => answers.Add("never"), checkOpenedTextBox: true);

        Player.Tap("multiWindow/yesButton");
        Player.Wait(() => answers.Count == 1 && Player.Sees("multiWindow") && Player.Read("multiWindow") == "second?", "the second dialog");
        Player.StepSeconds(0.5);
        Player.Back();
        Player.Wait(() => answers.Count == 2 && Player.Sees("singleWindow/button"), "the notice");
        Player.StepSeconds(0.5);
        Player.Back();
        Player.Wait(() => !Ui.HasTextBox, "the end");

        // The tap on yes gives True and back gives False, but back on a notice, which has one
        // button, gives True.
        Assert.Equal(["first? True", "second? False", "a notice True"], answers);
        // The dialogs must not take away a lock that another holder set, so the test gives it back
        // itself before it waits for idleness.
        Assert.True(UIManager.IsLockButtonTouch("a screen at work"));
        UIManager.ReleaseButtonTouch("a screen at work");
        Player.WaitIdle();
    }

    [Fact]
    public void CancelClosesTheOpenDialogDropsTheOthersAndLeavesOtherRoutinesAlone()
    {
        var other = Ui.StartStepRoutine(Work())!.Value;
        Ask("open");
        Ask("waiting");
        Player.WaitFor("multiWindow/yesButton"); // still on its way in
        Ui.CancelAllTextBox();
        Player.WaitIdle();
        // The open dialog is answered with no; the waiting one goes without an answer.
        Assert.Equal(["open False"], answers);
        Assert.False(other.IsDone);

        static System.Collections.IEnumerator Work()
        {
            // Never ends by itself, so IsDone could only become true if the cancel stopped it.
            while (true)
                yield return null;
        }
    }

    [Fact]
    public void LoadThatBeginsWhileADialogClosesKeepsTheScreenLocked()
    {
        // This reason holds the load open past the dialog's answer, until it is removed below.
        // Without it the load could be over before the lock is checked.
        Loading.AddLoadExtensionReason("test");
        Ask("open");
        Player.Tap("multiWindow/yesButton");
        Loading.StartAddSceneLoad("w", LoadUIController.LoadType.Blank);
        Player.Wait(() => answers.Count == 1, "the answer");
        Assert.True(UIManager.ButtonTouchLock);
        Loading.RemoveLoadExtensionReson("test");
        Player.WaitIdle();
    }
}
