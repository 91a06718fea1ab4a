/*
 * Checks how a text box reveals a page step by step and when it reports the end. The test records
 * the text after each step and compares the whole sequence.
 */
namespace Qov.Tests.Script;

public sealed class TextTests : EngineTest
{
    /// <summary>What each step shows; the page has all its lines from the start.</summary>
    [Theory]
    [InlineData("ab", "a|ab")]
    [InlineData("a\nb", "a\n|a\n|a\nb")]
    [InlineData("ab<color=#FFB43A>cd</color>ef",
        "a|ab|ab<color=#FFB43A></color>|ab<color=#FFB43A>c</color>|ab<color=#FFB43A>cd</color>|ab<color=#FFB43A>cd</color>|ab<color=#FFB43A>cd</color>e|ab<color=#FFB43A>cd</color>ef")]
    [InlineData("1 < 2", "1|1 |1 <|1 < |1 < 2")]
    public void APageComesLetterByLetter(string page, string steps)
    {
        var box = new SceneObject("box").Add<StepBaseTextBox>();
        var text = box.Object.Add<Text>();
        bool complete = false;
        box.RegisterCompleteEvent(() => complete = true);
        box.SetWaitFrame(1);
        box.SetText(page);
        // The first letter is there before any step, so it is recorded here; the loop adds the
        // text after each step.
        var shown = new List<string> { text.Value };
        for (; !box.IsStepComplete(); shown.Add(text.Value))
            Game.Step();
        Assert.Equal(steps, string.Join('|', shown));
        // All letters stand one step before the event comes.
        Assert.False(complete);
        Game.Step();
        Assert.True(complete);
    }
}
