using GwSystem.GwIO;
using Qov.Tests.Screens;

namespace Qov.Tests.Ui;

public class ImagePoolTests : ScreenTest
{
    readonly string folder = Folders.Application = Directory.CreateTempSubdirectory("qov").FullName;
    readonly string[] archives = ["pictures.bytes"];
    readonly ImagePoolManager<TextAsset> pool = new(2);
    readonly List<string> shown = [];

    public ImagePoolTests()
    {
        File.WriteAllBytes(Path.Combine(folder, archives[0]),
            Archive.Write("abcdefgh".Select(name => new ArchiveItem($"{name}", "text", [(byte)name]))));
        ResourceManager.Instance.SetVersionCheck(false); // from the application's folder
        var ready = CommonUIManager.Instance.StartStepRoutine(pool.Init(archives, null, (cell, picture) =>
            shown.Add($"{cell.Name}:{picture?.Text}"), null, cell => shown.Add($"{cell.Name}:-")))!.Value;
        Assert.True(Game.StepUntil(() => ready.IsDone));
    }

    public override void Dispose()
    {
        Directory.Delete(folder, true);
        base.Dispose();
    }

    /// <param name="steps">"1a" shows picture a in cell 1, "1" empties it; a blank waits until all is loaded, a comma for one
    /// frame.</param>
    /// <param name="expected">What the cells were given.</param>
    /// <param name="kept">The pictures that are still loaded.</param>
    [Theory]
    [InlineData("1a;1b", "1:b", "b")] // the row was used again before its picture was asked for
    [InlineData("1a,1b", "1:b", "ab")] // and while it was loading
    [InlineData("1a;1a;2a", "1:a 2:a", "a")]
    [InlineData("1a,1", "", "a")]
    [InlineData("1a 1b 1c", "1:a 1:b 1:c", "bc")]
    [InlineData("1a 1b 2a 1c", "1:a 1:b 2:a 1:c", "ac")] // used again: another one goes
    [InlineData("1a;2b;3c;4d", "1:a 2:b 3:c 4:d", "cd")]
    [InlineData("1x 1a", "1:- 1:a", "a")]
    public void CellsGetOnlyWhatTheyAskedForLast(string steps, string expected, string kept)
    {
        var cells = Enumerable.Range(0, 5).Select(i => new SceneObject($"{i}")).ToArray();
        foreach (string moment in steps.Split(' '))
        {
            foreach (string frame in moment.Split(','))
            {
                foreach (string step in frame.Split(';'))
                    if (step.Length == 1)
                        pool.RemoveResource(cells[step[0] - '0'], "it", static _ => { });
                    else
                        pool.LoadResource(cells[step[0] - '0'], step[1..]);
                pool.Update();
            }
            Assert.True(Game.StepUntil(() =>
            {
                pool.Update();
                return !pool.IsLoading;
            }));
        }
        Assert.Equal(expected, string.Join(' ', shown));
        Assert.Equal(kept, string.Concat("abcdefgh".Where(name => ResourceManager.Instance.IsResources(archives[0], $"{name}"))));
    }
}
