/*
 * Takes Loading through whole loads that are queued, held up, broken off or failing, and compares
 * the scenes left at the end. The constructor listens to the log and collects the states passed as
 * numbers, which the first test compares as one sequence. Scenes are filled through Made, where
 * LateScreen gives a load a reason to wait that a test takes back by hand.
 */
using GwSystem.GwUI;
using static Qov.LoadUIController;
using static Qov.SceneChangeParam;

namespace Qov.Tests.Screens;

public class LoadTests : ScreenTest
{
    readonly List<int> states = [];

    public LoadTests()
    {
        Log.Least = LogLevel.Debug;
        Log.Sink = (_, line) =>
        {
            // Cuts off the six characters of the prefix and parses the rest as a state; other
            // lines are passed over.
            if (line.StartsWith("load: ") && Enum.TryParse<LoadingManager.StateType>(line[6..], out var state))
                states.Add((int)state);
        };
    }

    public override void Dispose()
    {
        Log.Least = LogLevel.Info;
        base.Dispose();
    }

    [Fact]
    public void LoadsTakeTheirTurnAndTouchesStayLockedThroughout()
    {
        Loading.StartLoad(ScneType.Title, LoadType.Normal);
        Loading.StartAddSimpleLoad(new SceneChangeOption { sceneType = ScneType.Giftbox });
        Loading.StartLoad(ScneType.Mypage, LoadType.Blank);
        Assert.True(UIManager.ButtonTouchLock);
        // The lock is checked at each step, not just at the end. A 0 closes a load, so the third
        // one means that all three are through.
        Game.StepUntil(() =>
        {
            Assert.True(UIManager.ButtonTouchLock || Loading.State is LoadingManager.StateType.FadeInWait or LoadingManager.StateType.None);
            return states.Count(state => state == 0) == 3;
        });

        // Three runs, each closed by 0. The simple load in the middle skips 2, 3, 4, 6 and 13,
        // while Blank passes the same states here as Normal.
        Assert.Equal("1 2 3 4 5 6 9 10 11 12 13 0 1 5 9 10 11 12 0 1 2 3 4 5 6 9 10 11 12 13 0", string.Join(' ', states));
        Assert.Equal("FooterUI HeaderUI MyPage MyPageUI", LoadedScenes);
        Assert.Empty(Idle.Held());
    }

    /// <summary>
    /// Asks for more time in its first frame. The load then stays in LoadExtensionWait until the
    /// reason is removed under the same name.
    /// </summary>
    class LateScreen : Component
    {
        protected internal override void OnFirstFrame() => Loading.AddLoadExtensionReason("late");
    }

    [Fact]
    public void ScreenThatIsNotReadyInItsFirstFrameHoldsTheLoadScreen()
    {
        Made["TitleUI"] = root => root.Add(new LateScreen());
        Loading.StartLoad(ScneType.Title, LoadType.Normal);
        Assert.False(Game.StepUntil(() => Loading.State > LoadingManager.StateType.LoadExtensionWait, 2));
        Assert.True(Loading.IsOnlyOwnLoadExtensionReason("late"));
        Assert.Contains("LoadUI", LoadedScenes);

        Loading.RemoveLoadExtensionReson("late");
        StepUntilIdle();
        Assert.Equal("TitleUI", LoadedScenes);
    }

    /// <summary>The old menu stands until the next one is ready; a press of the back key on the way is dropped.</summary>
    [Fact]
    public void FromMenuToMenuNoLoadScreenComesAndBackIsDropped()
    {
        Loading.StartLoad(ScneType.Mypage, LoadType.Blank);
        StepUntilIdle();
        Made["Shop1UI"] = root =>
        {
            root.Add(new LateScreen());
            // Something to hit at the point probed below: not found while the new menu is held
            // back, found once it stands.
            root.Add<Image>();
        };
        Loading.StartLoad(ScneType.Shop1, LoadType.Normal);
        Game.StepUntil(() => Loading.State == LoadingManager.StateType.LoadExtensionWait, 2);
        Assert.DoesNotContain("LoadUI", LoadedScenes);
        Assert.Null(CanvasTree.Find(new(800, 450)));
        Game.Step(input: [new(InputKind.KeyDown) { Key = Key.Back }]);

        Loading.RemoveLoadExtensionReson("late");
        StepUntilIdle();
        Assert.NotNull(CanvasTree.Find(new(800, 450)));
        // Gives a press that was merely put off the chance to act, which would lead away from
        // Shop1.
        Game.Step();
        StepUntilIdle();
        Assert.Equal(ScneType.Shop1, Sets.CurrentSceneType);
    }

    /// <summary>As after a fatal error: whatever a load had reached, the next one succeeds and gives everything back.</summary>
    [Fact]
    public void LoadBrokenOffInAnyStateLeavesTheNextOneIntact()
    {
        // The states that a Normal load passes in the first test, without the closing 0. From the
        // second round on, the load starts from the Mypage that the round before left.
        int[] reached = [1, 2, 3, 4, 5, 6, 9, 10, 11, 12, 13];
        foreach (int stop in reached)
        {
            Made["TitleUI"] = root => root.Add(new LateScreen());
            Loading.StartLoad(ScneType.Title, LoadType.Normal);
            Loading.StartLoad(ScneType.Option, LoadType.Normal); // waits, and is dropped too
            Game.StepUntil(() => (int)Loading.State >= stop, 1);
            // This has to drop LateScreen's reason too, since nothing here removes it and the next
            // load would wait for it.
            Loading.ForceLoadEnd();
            Assert.False(Loading.IsLoading);

            Made.Remove("TitleUI");
            Loading.StartLoad(ScneType.Mypage, LoadType.Normal3);
            StepUntilIdle();
            Assert.Equal("FooterUI HeaderUI MyPage MyPageUI", LoadedScenes);
            Assert.Empty(Idle.Held());
        }
    }

    [Fact]
    public void TheTitleComesBeforeWhatTheOldScreenStillWants()
    {
        Loading.StartLoad(ScneType.Shop1, LoadType.Normal);
        StepUntilIdle();
        Loading.StartLoad(ScneType.InitialLoad, LoadType.Normal);
        // Asked for after the title, this load is thrown away instead of taking its turn as in the
        // first test.
        Loading.StartLoad(ScneType.Gasha, LoadType.Normal);
        StepUntilIdle();
        Assert.Equal("InitialLoad", LoadedScenes);
    }

    [Fact]
    public void FailureInMidLoadIsToldAndLeadsToTheTitle()
    {
        Loading.StartLoad(new SceneChangeOption
        {
            sceneType = ScneType.Mypage, downloadCallbackFunc = () =>
            throw new InvalidOperationException("no room")
        });
        Game.Step();
        Game.Step();
        // The callback's exception does not come out of Game.Step; it is logged and gives the
        // error code, and the Error scene follows some steps later.
        Assert.Contains(TakeErrors(), error => error.Contains("no room"));
        Assert.Equal("E_00000011_LS_5", ErrorManager.Instance.errorCodeStr);
        Game.Step();
        Game.Step();
        Game.Step();
        Assert.Contains("Error", LoadedScenes);

        ErrorManager.Instance.StartLoadSceneFromError();
        StepUntilIdle();
        Assert.Equal("InitialLoad", LoadedScenes);
    }
}
