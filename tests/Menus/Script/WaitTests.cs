/*
 * Checks what a story waits for, and what ends a wait: its own condition, the player, the skip
 * button or a reset. Each test plays a few steps through Tell and steers them with Player. Most
 * put close_text after the wait as a mark: if that command is told, the story went on; if not, it
 * still waits or was ended.
 */
namespace Qov.Tests.Script;

public sealed class WaitTests : StoryTest
{
    /// <summary>
    /// The UI commands that the stories have sent, in their order.
    /// </summary>
    readonly List<ScriptUICommand> told = [];

    /// <summary>
    /// The base constructor has run by now, so the manager is ready to take the callback.
    /// </summary>
    public WaitTests() => Stories.scriptUICommandMessageManager.RegistCallbackFunc((command, _) => told.Add(command));

    [Theory]
    [InlineData("qov:wait(0)", "")]
    [InlineData("qov:wait(0.5)", "")]
    [InlineData("qov:fade('black', 'In1')", "")]
    [InlineData("qov:fade('black', 'nowhere')", "")]
    [InlineData("qov:wait_load_scene()", "")]
    [InlineData("qov:wait_start_scene('ScriptUI')", "")]
    [InlineData("qov:wait_end_scene('Nowhere')", "")]
    [InlineData("qov:play_text('', 0) qov:wait_touch()", "touchEventScreen")]
    [InlineData("qov:wait_button('skipButton')", "touchEventScreen")]
    [InlineData("qov:choice(0, 1)", "choice1")]
    [InlineData("qov:wait_appreview_window('Like it?', 'Yes', '')", "singleWindow/button")]
    public void AStoryGoesOnWhenItsWaitIsOver(string wait, string taps)
    {
        // pause() hands control back to the game, and close_text comes only after it is resumed.
        var play = Tell($"qov:ui(true) {wait} pause() qov:close_text()", "A page of text", "Another");
        foreach (string tap in taps.Split(' ', StringSplitOptions.RemoveEmptyEntries))
        {
            Player.StepSeconds(0.4);
            // Before each tap the story must still be waiting. A wait that doesn't hold fails here
            // and not only at the end.
            Assert.DoesNotContain(ScriptUICommand.CloseText, told);
            Player.Tap(tap);
        }
        AssertOver(play);
        // Exactly once: a story resumed twice would not pass unnoticed.
        Assert.Single(told, ScriptUICommand.CloseText);
    }

    /// <summary>
    /// None of these waits ends by itself during the test, so only the skip can end the story.
    /// </summary>
    [Theory]
    [InlineData("qov:wait(1000)")]
    [InlineData("qov:wait_touch()")]
    [InlineData("qov:wait_button('nobody')")]
    [InlineData("qov:wait_start_scene('Nowhere')")]
    [InlineData("qov:wait_end_scene('ScriptUI')")]
    [InlineData("qov:choice(0, 1)")]
    [InlineData("qov:play_text('', 0) qov:wait_touch()")]
    public void TheSkipButtonEndsEveryWait(string wait)
    {
        var play = Tell($"qov:skip_on() {wait} pause() qov:close_text()",
            "A page of text that is long enough to be skipped while it comes", "Another");
        Player.Tap("skipButton");
        AssertOver(play);
        // Skipping ends the story and doesn't resume it, so the step after the wait is never
        // reached.
        Assert.DoesNotContain(ScriptUICommand.CloseText, told);

        // What the skipped story waited for doesn't wake the next one.
        play = Tell("qov:wait(2) pause() qov:close_text()");
        // 1.5 seconds of the 2 have passed, so a close_text by now could only come from a wake-up
        // that is not its own.
        Player.StepSeconds(1.5);
        Assert.DoesNotContain(ScriptUICommand.CloseText, told);
        AssertOver(play);
    }

    /// <summary>
    /// The arguments are indices of lines, so choice(2, 0, 1) shows Run, Stay, Go. chosen() gives
    /// the place of the button counted from 1, not the line: the third button, "choice2", is 3.
    /// </summary>
    [Fact]
    public void TheStoryHearsWhatThePlayerChose()
    {
        var play = Tell("qov:choice(2, 0, 1) pause() if qov:chosen() == 3 then qov:close_text() end", "Stay", "Go", "Run");
        Player.WaitFor("choice0");
        Assert.Equal("Run", Player.Read("choice0"));
        Player.Tap("choice2");
        AssertOver(play);
        Assert.Contains(ScriptUICommand.CloseText, told);
    }

    /// <summary>
    /// The room is added and at rest before the story starts as an overlay, so its presence at the
    /// end shows that it was left alone.
    /// </summary>
    [Fact]
    public void AStoryOverAScreenLeavesItAsItWas()
    {
        Made["Room"] = static room => room.Add<Camera>();
        Sets.AddScene("Room");
        Player.WaitIdle();
        IsOverlay = true;
        var play = Tell("qov:skip_on() qov:wait_touch() pause()");
        Assert.Contains("Room", LoadedScenes);
        Player.Tap("skipButton");
        AssertOver(play);
        Assert.Contains("Room", LoadedScenes);
        // Leaves time for a fade that might still begin after the end.
        Player.StepSeconds(1);
        Assert.False(TransitionUIController.IsFadeOpenWait, "it stays dark");
    }

    /// <summary>
    /// Nobody taps here: after four seconds the first page has given way to the second, and the
    /// story then runs to its end.
    /// </summary>
    [Fact]
    public void PagesGoOnByThemselves()
    {
        ScriptUIController.isScriptAuto = true;
        var play = Tell("for page = 0, 2 do qov:play_text('', page) qov:wait_touch() pause() end qov:close_text()", "One", "Two", "Three");
        Player.StepSeconds(4);
        Assert.Equal("Two", Player.Read("messageText"));
        AssertOver(play);
        // The switch is static and would otherwise stay on for the tests that follow.
        ScriptUIController.isScriptAuto = false;
    }

    /// <summary>The way to the title ends a story wherever it stands.</summary>
    [Fact]
    public void ResetEndsTheStoryAndGivesEverythingBack()
    {
        // The wait is far too long to run out by itself, so only Reset can end the story.
        var play = Tell("qov:wait(1000) pause()");
        Stories.Reset();
        AssertOver(play);
    }
}
