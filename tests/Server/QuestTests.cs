/*
 * Plays stages from start to end through the server: what opens them, what they pay, what a
 * repeat, a loss, a restart or a changed table does to them. A battle has to be started before it
 * can be ended, continued or resumed, and Win does the first two steps with Start and End. End
 * claims more missions and drops than a stage has, so the replies show what the server itself
 * accepts. Where a test needs a stage far ahead, it restarts the server with OpensAll or writes
 * earlier wins into the player with Change.
 */
using static Qov.ResponseParameterCode;

namespace Qov.Tests.Server;

public sealed class QuestTests : IDisposable
{
    const string first = "STAGE_01_01_01", second = "STAGE_01_01_02";

    readonly TestServer server = new();

    public void Dispose() => server.Dispose();

    static VorlanStartRequest Start(string stage) => new() { stageId = stage, teamNo = 1, stageType = BattleType.DTBattle };

    /// <summary>Says that everything was done and picked up that a stage could have.</summary>
    static VorlanEndRequest End(string stage, int result = 0) => new()
    {
        stageId = stage,
        result = result,
        starClearList = "1,2,3,4,5,6,7,8,9,10,11",
        dtDropList = [.. Enumerable.Range(0, 100).Select(static i => new DTSendDropResultInfo { areaNum = i / 10, seq = i % 10 })],
    };

    /// <summary>
    /// Both replies are checked here, so a stage that is refused fails at once and not in a later
    /// comparison.
    /// </summary>
    static void Win(Caller caller, string stage)
    {
        Assert.Equal(Status.E_OK, caller.Ask(Start(stage)).status);
        Assert.Equal(Status.E_OK, caller.Ask(End(stage)).status);
    }

    static List<StageInfo> Stages(Caller caller) => caller.Ask(new StageListRequest { chapterId = "CHAPTER_01_01" }).stageList;

    /// <summary>
    /// A stage that isn't open yet is missing from the reply, so the ids alone tell how far he has
    /// come.
    /// </summary>
    static List<string> Open(Caller caller) => Stages(caller).ConvertAll(static stage => stage.stageId);

    [Fact]
    public void AWonStagePaysOnceAndOpensTheNext()
    {
        var caller = new Caller(server).Begin();
        Assert.Equal([first], Open(caller));
        Assert.Equal(Status.E_VORLAL_NOT_START, caller.Ask(Start(second)).status);

        var begun = caller.Ask(Start(first));
        var won = caller.Ask(End(first), lost: true);
        var again = caller.Ask(End(first)); // the answer got lost
        // Missions 1 to 11 were claimed, but only 1, 2 and 4 belong to this stage. The repeated
        // answer must be the same, with the gold not paid a second time.
        Assert.Equal(("1,2,4", VorlanClearRank.RankS, won.userInfo!.vm), (again.starClearList, again.clearRank, again.userInfo!.vm));
        Assert.Equal(begun.userInfo!.GetStoneNum() + 2, won.userInfo.GetStoneNum());
        // What the enemies drop is settled at the start. End names a hundred places, areas 0 to 9
        // with 0 to 9 in each, yet only the planned drops may come.
        int planned = begun.areaList.Sum(static area => area.areaSettingList.Sum(static enemy => enemy.dropList.Count));
        Assert.Equal(planned, won.dropList!.itemList.Count);
        Assert.Equal(Status.E_VORLAL_NOT_START, caller.Ask(new VorlanEndRequest { stageId = first }).status); // a new wish: nothing runs

        Assert.Equal([first, second], Open(caller));
        caller.Ask(Start(first));
        // After a new start the same end counts as a new win, but the rewards for the first win
        // and for the stars are gone.
        var second_ = caller.Ask(End(first));
        Assert.Equal((0, 0), (second_.firstRewardList!.itemList.Count, second_.starRewardList!.itemList.Count));
    }

    /// <summary>Whatever the battle says: the server knows that he has paid to go on.</summary>
    [Fact]
    public void ASecondTryIsRemembered()
    {
        server.Restart(static options => options with { OpensAll = true });
        var caller = new Caller(server).Begin();
        const string stage = "STAGE_01_01_05";
        // The expected text also chooses the round: in the second he continues, and mission 6 is
        // then struck out although it is claimed again.
        foreach (string expected in (string[])["2,6", "2"])
        {
            caller.Ask(Start(stage));
            if (expected == "2")
                caller.Ask(new VorlanContinueRequest());
            Assert.Equal(expected, caller.Ask(new VorlanEndRequest { stageId = stage, starClearList = "2,6" }).starClearList);
        }
    }

    [Fact]
    public void AStageTellsItsStoryUntilItIsWon()
    {
        var caller = new Caller(server).Begin();
        caller.Ask(Start(first));
        // A result of 1 is a lost battle, so the story must still be there afterwards.
        caller.Ask(End(first, result: 1));
        Assert.Equal("night_1", Stages(caller)[0].startTalkId);
        Win(caller, first);
        Assert.Equal("", Stages(caller)[0].startTalkId);
    }

    [Fact]
    public void ALostOrGivenUpStageBringsNothing()
    {
        var caller = new Caller(server).Begin();
        var begun = caller.Ask(Start(first));
        var lost = caller.Ask(End(first, result: 1));
        // End claims all missions and drops here too; gold and experience stay as they were
        // because the battle was lost.
        Assert.Equal((VorlanClearRank.Failed, begun.userInfo!.vm, 0), (lost.clearRank, lost.userInfo!.vm, lost.userInfo.exp));
        Assert.Equal([first], Open(caller));
    }

    /// <summary>The program is killed in the battle, and the server restarts too.</summary>
    [Fact]
    public void ABattleOutlivesTheProgram()
    {
        var caller = new Caller(server).Begin();
        Assert.Equal(Status.E_VORLAL_NOT_START, caller.Ask(new VorlanResumptionRequest()).status);
        var begun = caller.Ask(Start(first));
        // Continued once before the restart, so that the count of 1 below proves that the battle's
        // progress was kept, not just its beginning.
        Assert.Equal(1, caller.Ask(new VorlanContinueRequest()).continueCount);
        server.Restart();
        caller.Login();
        var resumed = caller.Ask(new VorlanResumptionRequest());
        Assert.Equal((begun.seed, 1, first), (resumed.seed, resumed.continueCount, resumed.stageInfo!.stageId));
        // Compared as text, so that the contents of the areas count and not whether they are the
        // same objects.
        Assert.Equal(begun.areaList.ConvertAll(Json.ToText), resumed.areaList.ConvertAll(Json.ToText));

        // Giving the battle up removes it, and then there is nothing left to resume.
        caller.Ask(new VorlanDestructionRequest());
        Assert.Equal(Status.E_VORLAL_NOT_START, caller.Ask(new VorlanResumptionRequest()).status);
    }

    /// <summary>He won when both stages asked for something else: what is left to do still brings its prize, and stars stay.</summary>
    [Fact]
    public void AStageMayAskForSomethingElseThanYesterday()
    {
        var caller = new Caller(server).Begin().Change(static player => player.stages =
        [
            new() { stageId = first, clears = 1, missions = [1, 9, 10] },
            new() { stageId = second, clears = 1, missions = [1, 9, 11], isMastered = 1 },
        ]);
        var stages = caller.Ask(new StageListRequest { chapterId = "CHAPTER_01_01" }).stageList;
        // The first stage now asks for 1, 2 and 4, and of the kept 1, 9 and 10 only 1 fits: one
        // star. The second was mastered, so all three stay whatever it asks for.
        Assert.Equal([1, 3], stages.Take(2).Select(static stage => stage.starList.Count(static star => star.clearFlg == BoolType.True)));
        caller.Ask(Start(first));
        // 2 and 4 join the 1 from before, which makes the stage complete, and the prize comes.
        Assert.NotEmpty(caller.Ask(new VorlanEndRequest { stageId = first, starClearList = "2,4" }).starRewardList!.itemList);
    }

    /// <summary>One is opened with items, once; the other lets nobody in without Dafwin.</summary>
    [Fact]
    public void StagesAskForItemsAndForStatues()
    {
        var caller = new Caller(server).Begin();
        const string hatch = "STAGE_06_01_02", arm = "STAGE_06_01_03";
        Win(caller, "STAGE_06_01_01");
        caller.Change(static player => player.items.RemoveAll(static item => item.itemId == 31)); // with luck pigeons leave enough rings
        // Winning the stage before isn't enough for this one: it stays closed until it is
        // unlocked.
        Assert.Equal(Status.E_VORLAL_NOT_START, caller.Ask(Start(hatch)).status);
        Assert.Equal(Status.E_ITEM_LACK, caller.Ask(new VorlanUnlockRequest { stageId = hatch }).status);
        caller.Ask(new GetPresentAllRequest()); // ten rings are in it
        Assert.Equal(Status.E_OK, caller.Ask(new VorlanUnlockRequest { stageId = hatch }).status);
        Assert.Equal(Status.E_OK, caller.Ask(new VorlanUnlockRequest { stageId = hatch }).status); // costs nothing more
        Win(caller, hatch);

        // Won once with the team he begins with, so that the refusal below can only come from the
        // new team, which names just a leader and a left member.
        Win(caller, arm);
        caller.Ask(new SetTeamRequest { teamNum = 1, mainFlg = 1, leaderstatueuId = 1, memberLeftStatueuId = 2 });
        Assert.Equal(Status.E_VORLAL_NOT_START, caller.Ask(Start(arm)).status);
    }

    /// <summary>The player's own stay at home, and learn nothing, whatever the stage teaches.</summary>
    [Fact]
    public void AStageLendsItsTeam()
    {
        server.Restart(static options => options with { OpensAll = true });
        // Sets the 0 in this stage's row to 9000, so that it would teach a lot if it could. The
        // file's name is ignored, so the replacement is tried in each table.
        server.ChangeTables(static (_, text) => text.Replace("STAGE_11_01_04,4,18,10,55,0,", "STAGE_11_01_04,4,18,10,55,9000,"));
        // Replace is silent when nothing matches. Without this check a changed row would leave the
        // 0, and the test would pass without proving anything.
        Assert.Contains("55,9000,", File.ReadAllText(Path.Combine(server.Options.WorldFolder, "stages.csv")));
        var caller = new Caller(server).Begin();
        const string stage = "STAGE_11_01_04";
        string[] lent = ["3040_01 20", "4080_01 20", "4110_01 20"];
        Assert.Equal(lent, Members(caller.Ask(Start(stage)).teamInfo!));
        Assert.Equal(lent, Members(caller.Ask(new VorlanResumptionRequest()).teamInfo!));
        // Taken before the end and compared as text after it, so that any change to his own team
        // shows, not only one in experience.
        var own = caller.Ask(new TeamInfoRequest()).teamList![0];
        var won = caller.Ask(End(stage));
        Assert.Equal((0, Json.ToText(own)), (won.levelExp, Json.ToText(caller.Ask(new TeamInfoRequest()).teamList![0])));

        static IEnumerable<string> Members(TeamInfo team) =>
            Enumerable.Range(0, 3).Select(team.GetStatueInfo).Select(static statue => $"{statue!.statueId} {statue.level}");
    }

    /// <summary>With the very point with which a level begins it is there.</summary>
    [Theory]
    [InlineData(-1, 1)]
    [InlineData(0, 2)]
    public void ALevelBeginsWithItsFirstPoint(int more, int level)
    {
        // Must match what the first stage teaches; if the table changes, this number has to
        // follow.
        const int lesson = 120; // of the first stage
        // Sets the experience so that the stage's 120 points end one short of level 2 for -1, and
        // exactly on its first point for 0.
        var caller = new Caller(server).Begin()
            .Change(player => player.statues[0].exp = LevelCurve.Begins(2, 100, 20) - lesson + more);
        caller.Ask(Start(first));
        Assert.Equal(level, caller.Ask(End(first)).teamInfo!.GetStatueInfo(0)!.level);
    }

    /// <summary>The same enemies are opponents in one battle and waves in the other.</summary>
    [Fact]
    public void EnemiesOfActionBattlesComeInWaves()
    {
        server.Restart(static options => options with { OpensAll = true });
        var caller = new Caller(server).Begin();
        var area = caller.Ask(Start("STAGE_02_01_05")).areaList[1];
        var rows = area.waveList;
        // Each row reads as type, pivot and offset. The respawn has no pivot, hence the two
        // spaces. The order is checked as well.
        Assert.Equal(["NORMAL_SET WAVE_01 1", "NORMAL_SET WAVE_01 2", "RESPAWN  0", "NORMAL_SET WAVE_02 1", "TRIGGER TRIGGER_02 0"],
            rows.ConvertAll(static row => $"{row.type} {row.pivot} {row.offset}"));
        Assert.Equal(2, area.clearWaveNum); // the boss's

        // Each of these rows is reported by its area, wave and offset, and must bring exactly one
        // item.
        var drops = rows.FindAll(static row => row.dropList.Count > 0);
        var won = caller.Ask(new VorlanEndRequest
        {
            stageId = "STAGE_02_01_05",
            dropList = drops.ConvertAll(static row => new DropResultInfo
            {
                areaId = row.areaId, waveNum = row.waveNum,
                offset = row.offset
            }),
        });
        Assert.Equal(drops.Count, won.dropList!.itemList.Count);
    }

    [Fact]
    public void DailyQuestsGoByTheDay()
    {
        var caller = new Caller(server).Begin();
        // The steps add up on one clock: the starting day, one day later and four days later.
        foreach (int days in (int[])[0, 1, 3])
        {
            server.Now = server.Now.AddDays(days);
            var quest = caller.Ask(new VorlanSelectRequest()).questList.Find(static quest => quest.bannerType == VorlanBannerType.Daily)!;
            // Sunday is 0 in DayOfWeek, so the categories run from 6 for Sunday to 12 for
            // Saturday.
            Assert.Equal(6 + (int)server.Now.DayOfWeek, (int)quest.category);
            Assert.Equal("CHAPTER_06_01",
                Assert.Single(caller.Ask(new VorlanListRequest { category = (int)quest.category }).chapterList).chapterId);
        }
    }

    /// <summary>Whoever won a stage before it brought somebody has him all the same, and only once.</summary>
    [Fact]
    public void WhoJoinsComesLaterToo()
    {
        // The win is written in by hand, so no battle has ever handed out whoever joins there.
        var caller = new Caller(server).Begin()
            .Change(static player => player.stages.Add(new() { stageId = "STAGE_01_04_05", clears = 1 }));
        // One login would show that he comes; the other two, with all gifts taken each time, show
        // that he doesn't come again.
        for (int login = 0; login < 3; login++)
        {
            caller.Login();
            caller.Ask(new GetPresentAllRequest());
        }
        var pellorin = Assert.Single(caller.Ask(new StatueListRequest()).statueList, static statue => statue.statueId == "4290_01");
        Assert.Equal(0, pellorin.convergence);
    }
}
