/*
 * Lets the content build rehearse a tiny story and checks which problem it reports. Each row
 * writes a complete source folder of its own, with texts, lines and a story.lua around the step
 * under test, and runs ContentBuild on it.
 */
using Qov.Content;

namespace Qov.Tests.Script;

public sealed class RehearsalTests : EngineTest
{
    /// <summary>
    /// xUnit makes a new instance for each row, so no row finds the files of another.
    /// </summary>
    readonly string folder = Directory.CreateTempSubdirectory("qov-content-").FullName;

    public override void Dispose()
    {
        Directory.Delete(folder, true);
        base.Dispose();
    }

    /// <summary>A slip is told with its line, also one that only the second answer leads to.</summary>
    [Theory]
    [InlineData("say('Guard', 'hello')", null)]
    [InlineData("say('Gaurd', 'hello')", "story.lua(3,1): error script: there is no text 'Gaurd'; did you mean 'Guard'?")]
    [InlineData("say('Guard', 'helo')", "story.lua(3,1): error script: there is no line 'helo'; did you mean 'hello'?")]
    [InlineData("say('Guard', 'hello')\n  cower('black')", "story.lua(4,1): error script: attempt to call a nil value (global 'cower')")]
    [InlineData("say('Guard', 'hello') backdrop('hall')", "has a picture 'hall'")]
    [InlineData("say('Guard', 'hello') music(9999)", "there is no music '9999'")]
    [InlineData("say('Guard', 'hello' backdrop()", "story.lua(3,1)")]
    [InlineData("if choose('hello', 'hello') == 2 then say('Nobody', 'hello') end", "there is no text 'Nobody'")]
    [InlineData("coroutine.yield()", "never ends")]
    [InlineData("", "nobody says the line 'hello'")]
    public void TheBuildPlaysAStoryThroughAllItsWays(string step, string? told)
    {
        Write("archives.txt", "text.jp : texts/**");
        Write("texts/all.txt", "Guard = The guard");
        // This is the script of the real content, so a change to it is tested here too.
        File.Copy(Path.Combine(new ContentOptions().Source, "scripts/stage.lua"),
            Path.Combine(Directory.CreateDirectory(Path.Combine(folder, "scripts")).FullName, "stage.lua"));
        Write("scripts/r_ev_1/lines_jp.txt", "hello = Good evening");
        Write("scripts/r_ev_1/story.lua", $"-- A story\nfunction story()\n  {step}\nend\n");

        // Only the check is wanted here, and its list of problems is the whole result.
        var problems = ContentBuild.Run(new ContentOptions { Source = folder, CheckOnly = true }).Problems;
        if (told is null)
            Assert.Empty(problems);
        else
            Assert.Contains(told, Assert.Single(problems).ToString());
    }

    void Write(string file, string text)
    {
        string path = Path.Combine(folder, file);
        Directory.CreateDirectory(Path.GetDirectoryName(path)!);
        File.WriteAllText(path, text);
    }
}
