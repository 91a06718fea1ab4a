using GwSystem.GwUI;
using Qov.Tests.Screens;
using static Qov.LoadUIController;
using static Qov.SceneChangeParam;

namespace Qov.Tests.Ui;

public class HistoryTests : ScreenTest
{
    /// <param name="steps">Screens by name, "+scene" opens a window, "back" is the back key, "locked" the same under a lock, "early" while
    /// touches rest.</param>
    /// <param name="heard">What those who listen for the back key are told: whether it moved.</param>
    [Theory]
    [InlineData("Shop1 Gasha back", "Shop1UI", "Shop1", "True")]
    [InlineData("Shop1 Gasha +w back", "Gasha", "Shop1 Gasha", "True")]
    [InlineData("Shop1 Gasha +w back back back", "MyPage", "", "True True True")]
    [InlineData("Shop1 Gasha +w Option", "OptionUI", "Shop1 Gasha Option", "")] // forgets the window
    [InlineData("Shop1 +w +v +w back back", "Shop1UI", "Shop1", "True True")] // is open already
    [InlineData("Shop1 Shop1 back", "MyPage", "", "True")]
    [InlineData("Shop1 Gasha +w GashaStage back", "Shop1UI", "Shop1", "True")] // a screen that is not remembered forgets the window too
    [InlineData("Shop1 Gasha locked", "Gasha", "Shop1 Gasha", "False")]
    [InlineData("Shop1 Gasha early", "Gasha", "Shop1 Gasha", "")] // isn't made up for afterwards
    [InlineData("Mypage back", "MyPage", "", "False")]
    public void BackWalksTheWayThatThePlayerCame(string steps, string screen, string history, string heard)
    {
        var told = new List<bool>();
        CommonUIManager.Instance.RegistEvent(UIEventType.BackKey, e => told.Add(((HistoryManager.HistoryManagerEvent)e).doHistoryBack));
        foreach (string step in steps.Split(' '))
        {
            if (step is "back" or "locked" or "early")
            {
                if (step == "locked")
                    HistoryManager.LockBackKey("a dialog");
                if (step == "early")
                    UIManager.LockButtonTouch("a request");
                Game.Step(1.0 / 60, [new InputEvent(InputKind.KeyDown) { Key = Key.Back }]);
                Game.Step(1.0 / 60, [new InputEvent(InputKind.KeyUp) { Key = Key.Back }]);
                UIManager.ReleaseButtonTouch("a request");
            }
            else if (step[0] == '+')
                Loading.StartAddSceneLoad(step[1..], LoadType.Blank);
            else
                Loading.StartLoad(Enum.Parse<ScneType>(step), LoadType.Normal2);
            StepUntilIdle();
            for (int i = 0; i < 12; i++)
                Game.Step(); // until the touch lock of a closed window is released
        }

        Assert.Contains(screen, LoadedScenes.Split(' '));
        Assert.DoesNotContain("w", LoadedScenes.Split(' '));
        Assert.Equal(history, string.Join(' ', HistoryManager.Instance.historyDataList.Reverse()
            .Select(data => ((SceneHistoryData)data).getSceneType)));
        Assert.Equal(heard, string.Join(' ', told));
    }

    [Theory]
    [InlineData(true)]
    [InlineData(false)]
    public void AWindowOpenedAgainWhileItClosesIsThere(bool simple)
    {
        Loading.StartLoad(ScneType.Shop1, LoadType.Blank);
        Loading.StartAddSceneLoad("w", LoadType.Blank);
        StepUntilIdle();
        HistoryManager.Instance.ExecBack();
        if (simple)
            Loading.StartAddSimpleLoad("w", LoadType.Blank);
        else
            Loading.StartAddSceneLoad("w", LoadType.Blank);
        StepUntilIdle();
        Assert.Equal("FooterUI HeaderUI Shop1UI w", LoadedScenes);
    }
}
