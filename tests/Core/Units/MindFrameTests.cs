using GwSystem.GwIO;
using Qov.Tests.Screens;
using static Qov.MindFramePoolManager;

namespace Qov.Tests.Units;

public class MindFrameTests : ScreenTest
{
    readonly string folder = Folders.Application = Directory.CreateTempSubdirectory("qov").FullName;
    readonly SceneObject wall = new("wall");

    public override void Dispose()
    {
        Directory.Delete(folder, true);
        base.Dispose();
    }

    /// <summary>
    /// A wait that never ends would hold up the screen, and a frame that nobody wants any more would hang there for good.
    /// </summary>
    [Theory]
    [InlineData(0, false, 1)] // no mind: an empty frame
    [InlineData(7, false, 1)] // a mind whose archive lacks its picture
    [InlineData(7, true, 0)]
    public void AFrameIsFinishedWhateverBecomesOfItsPicture(int mind, bool takenBack, int hanging)
    {
        File.WriteAllBytes(Path.Combine(folder, "mim_0007.bytes"), Archive.Write([new ArchiveItem("another", "text", [1])]));
        ResourceManager.Instance.SetVersionCheck(false); // from the application's folder
        var frames = CommonUIManager.Instance.mindFramePoolManager;
        var request = new Request(wall, MindFrameType.Info, MindPlace.MindInfo, mind, rarity: 4);
        CommonUIManager.Instance.StartStepRoutine(frames.InitPool(4));
        CommonUIManager.Instance.StartStepRoutine(frames.CreateObject(request));
        if (takenBack)
            frames.TaskClear();
        Assert.True(Game.StepUntil(() => request.IsFinish && !frames.IsLoading));
        Game.Step();
        Assert.Equal(hanging, wall.Children.Count(static frame => frame.Active));
        Assert.Equal(hanging == 1, request.GetResponse()?.IsContainObject(MindFrameType.Info, MindPlace.MindInfo) == true);
    }
}
