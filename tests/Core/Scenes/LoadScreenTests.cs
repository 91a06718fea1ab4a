/*
 * Plays load screens, the connect sign and the download sign in the authored scenes, and checks
 * when each is seen and when it is gone. The first two tests go through Loading; the others load
 * LoadResidentUI themselves and call LoadUIManager directly.
 */
using static Qov.LoadUIController;
using static Qov.SceneChangeParam;

namespace Qov.Tests.Screens;

public class LoadScreenTests : AuthoredScreenTest
{
    /// <summary>Half a second from light screen to light screen, and nobody sees one go or the other come.</summary>
    [Theory]
    [InlineData(LoadType.Normal, "normalObj", 0.52)]
    [InlineData(LoadType.Normal2, "normal2", 0.8)]
    public void LoadScreenCoversTheChangeAndIsSoonGone(LoadType type, string display, double seconds)
    {
        TitleUIController.caStatusFlg = true; // there is no server to ask
        Loading.StartLoad(ScneType.Title, LoadType.Blank);
        StepUntilIdle();
        // Taken after the title has settled, so only the change to the second screen counts
        // against the limit.
        double start = Clock.RealTime;
        Loading.StartLoad(ScneType.GrowthTreeBoard, type);
        Player.Wait(() => !LoadedScenes.Contains("TitleUI"), "the old screen to go");
        // Full alpha when the old scene has gone, and again when the new one is there, means that
        // the gap between them is covered.
        Assert.Equal(1, Player.Find(display).Area!.Alpha);
        Player.Wait(() => LoadedScenes.Contains("GrowthTreeBoardUI"), "the new one to come");
        Assert.Equal(1, Player.Find(display).Area!.Alpha);
        StepUntilIdle();
        Assert.InRange(Clock.RealTime - start, 0, seconds);
        Player.WaitIdle();
    }

    [Fact]
    public void LoadScreenWaitsForTheTouchThatItAsksFor()
    {
        Loading.StartLoad(ScneType.GrowthTreeBoard, LoadType.ButtonWait);
        Player.WaitFor("touchText");
        // A second without a touch must not end the load; the tap below does.
        Player.StepSeconds(1);
        Assert.True(Loading.IsLoading);
        Player.Tap("buttonWaitTouchArea");
        StepUntilIdle();
    }

    /// <summary>A short request shows nothing; two owners hold a sign until both let go.</summary>
    [Fact]
    public void SignOfARequestComesLateAndStaysForAllItsOwners()
    {
        Scenes.LoadNow("LoadResidentUI");
        Game.Step();
        var signs = LoadUIManager.Instance;
        signs.OpenConnectUI();
        Player.StepSeconds(0.2);
        Assert.False(Player.Sees("connect"));
        signs.OpenConnectUI(LoadResidentUIController.ControllType.ForPlatform);
        // Without an argument this gives up only the first hold; ForPlatform keeps the sign up
        // through the next second.
        signs.CloseConnectUI();
        Player.StepSeconds(1);
        Assert.True(Player.Sees("connect"));
        signs.CloseConnectUI(LoadResidentUIController.ControllType.ForPlatform);
        Player.StepSeconds(0.6);
        Assert.False(Player.Sees("connect"));
    }

    /// <summary>It would stand still over the error that tells of it.</summary>
    [Fact]
    public void SignOfADownloadGoesWhenItFails()
    {
        Scenes.LoadNow("LoadResidentUI");
        var download = new GwSystem.GwIO.ResourceProgress { IsDownload = true, FileSize = 100, BytesReceived = 40 };
        LoadUIManager.Instance.AddLoadProgress([download]);
        Player.StepSeconds(0.5);
        Assert.True(Player.Sees("downloadObj"));
        // The test changes the object it handed over, so the sign has to look at it anew. The
        // count still stands at 40 of 100, so it is the flags that end the sign.
        download.IsDone = download.IsError = true;
        Player.StepSeconds(1);
        Assert.False(Player.Sees("downloadObj"));
    }
}
