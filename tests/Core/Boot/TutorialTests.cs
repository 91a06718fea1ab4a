/*
 * Tests which tutorial a player is offered and what becomes of one whose story can't play. The
 * constructor puts a small table in use and sets up the flags from it; each test then supplies a
 * user record, on which the choice depends. Managers, table and story player are shared through
 * statics, so the order of setting them up matters.
 */
using System.Collections;
using static Qov.TutorialFlagTable;

namespace Qov.Tests.Boot;

public class TutorialTests : EngineTest
{
    readonly TutorialManager tutorials = new();

    public TutorialTests()
    {
        RequestResponseManager.CreateInstance();
        // The ids are the positions in the list. TUTORIAL_11 alone is launched from Home, so a
        // search for LaunchType.Tutorial has to pass it by.
        Use(new TutorialFlagTable
        {
            paramList =
            [
                .. new[] { "OPEN_00", "TUTORIAL_00", "TUTORIAL_01", "TUTORIAL_07", "TUTORIAL_08", "TUTORIAL_09", "TUTORIAL_10",
                    "TUTORIAL_11" }
                    .Select(static (label, id) => new Param { id = id, flagLabel = label,
                        launchType = label == "TUTORIAL_11" ? LaunchType.Home : LaunchType.Tutorial }),
            ],
        });
        // Comes after Use, so that the flags are made for these rows.
        tutorials.InitFlagList();
    }

    /// <summary>What a player has outgrown is skipped for good; one whose record hasn't come yet keeps everything.</summary>
    [Theory]
    [InlineData(1, 3, "", "TUTORIAL_00", "")]
    [InlineData(2, 3, "", "TUTORIAL_07", "TUTORIAL_00 TUTORIAL_01")]
    [InlineData(3, 3, "", "TUTORIAL_10", "TUTORIAL_00 TUTORIAL_01 TUTORIAL_07 TUTORIAL_08 TUTORIAL_09")]
    [InlineData(3, 1, "", "TUTORIAL_09", "TUTORIAL_00 TUTORIAL_01 TUTORIAL_07 TUTORIAL_08")]
    [InlineData(0, 0, "", null, "")]
    [InlineData(1, 3, "TUTORIAL_00 TUTORIAL_01", "TUTORIAL_07", "TUTORIAL_00 TUTORIAL_01")]
    [InlineData(9, 3, "TUTORIAL_10", null, "TUTORIAL_00 TUTORIAL_01 TUTORIAL_07 TUTORIAL_08 TUTORIAL_09 TUTORIAL_10")]
    public void TheNextOneDependsOnThePlayer(int rank, int statues, string done, string? next, string flags)
    {
        foreach (string label in done.Split(' '))
            tutorials.SetFlagOn(label);
        // Rank 0 stands for a player whose record is still null, which is not the same as a
        // beginner with rank 1.
        RequestResponseManager.Instance.responseCacheManager.userInfo = rank > 0
            ? new UserInfo { userRank = rank, statueNum = statues, stoneNumFree = 5 } : null;

        // Rank 2 has outgrown 00 and 01, so 07 is next. At rank 3 the statues decide: with one it
        // is 09, with three that is skipped too and 10 follows. At rank 9 with 10 done, nothing of
        // this launch type is left.
        Assert.Equal(next, tutorials.HasMainTutorial(LaunchType.Tutorial, checkEnable: true)?.flagLabel);
        // Read after the question above, because the skipping is part of answering it: flags that
        // the case didn't set are expected to be on by now.
        Assert.Equal(flags, string.Join(' ', Instance!.paramList.Where(row => tutorials.IsFlagOn(row.flagLabel))
            .Select(static row => row.flagLabel)));
    }

    /// <summary>
    /// A player of stories that has nothing to tell: its routine is over at once, and the
    /// endRoutine it was given isn't run.
    /// </summary>
    sealed class Silent(Component host) : IScriptPlayer
    {
        public bool IsScriptRunning => false;
        public IEnumerator StartScript(string packName, bool changeScene, Func<IEnumerator>? endRoutine) =>
            Enumerable.Empty<object>().GetEnumerator();
        public Routine StartStepRoutine(IEnumerator routine) => host.Start(routine);
        public void Reset() { }
    }

    /// <summary>Its script is missing or broken: the player goes on home, and hears it another day.</summary>
    [Fact]
    public void AStoryThatCantBeToldKeepsNobodyFromHome()
    {
        RequestResponseManager.Instance.responseCacheManager.userInfo = new UserInfo { userRank = 1, statueNum = 1, stoneNumFree = 5 };
        // The routines need a living component to run on, so a blank one is made for them.
        Stories.Player = new Silent(new SceneObject("stories").Add<BlankComponent>());
        try
        {
            bool isOver = false;
            // The callback has to come although the story played nothing; without it the player
            // would wait for good.
            tutorials.StartTutorials(LaunchType.Tutorial, onScriptAllEndCallback: () => isOver = true);
            Assert.True(Game.StepUntil(() => isOver, 1));
            // The flag stays off, so the same tutorial is offered again.
            Assert.False(tutorials.IsFlagOn("TUTORIAL_00"));
        }
        finally
        {
            // The player is static and would otherwise stay in place for the tests that follow.
            Stories.Player = null;
        }
    }
}
