/*
 * Pins down rules behind the quest screens: stamina, stage locks, chapter lists, stage order,
 * support players and team choice. Most tests write their case in a compact notation in the
 * InlineData, turn it into small model objects, call the rule and compare the answer. No test
 * passes anything to another, but some objects, such as ChapterLists and QuestTeams, change with
 * each call, so the order of calls within a test matters.
 */
using static Qov.SceneChangeParam;
using static Qov.VorlanCondition;

namespace Qov.Tests.Quest;

/// <summary>What the quest screens decide without asking anybody.</summary>
public class QuestRuleTests
{
    /// <summary>
    /// The rows fit a limit of current plus max: with 40 of 100, a cost of 120 is within 140 and
    /// can be recovered, while 150 is not. A full gauge gets an answer of its own, though 120 is
    /// below 200. In the last row the sum exceeds int, so a wrapped, negative limit would give the
    /// wrong answer.
    /// </summary>
    [Theory]
    [InlineData(40, 100, 40, false, StaminaAnswer.Start)]
    [InlineData(0, 100, 500, true, StaminaAnswer.Start)]
    [InlineData(40, 100, 120, false, StaminaAnswer.Recover)]
    [InlineData(40, 100, 150, false, StaminaAnswer.TooMuchForRecovery)]
    [InlineData(100, 100, 120, false, StaminaAnswer.TooMuchForFull)]
    [InlineData(1, int.MaxValue, int.MaxValue, false, StaminaAnswer.Recover)]
    public void StaminaDecidesWhatTheStartButtonDoes(int current, int max, int cost, bool isUnlimited, StaminaAnswer answer) =>
        Assert.Equal(answer, StaminaCheck.Of(current, max, cost, isUnlimited));

    /// <summary>Items are "id:needed:owned", conditions "type:option:value". The team is led by 4000_01.</summary>
    [Theory]
    [InlineData("", "", false, ConditionType.Non, false)]
    [InlineData("1:2:2", "", false, ConditionType.Item, true)]
    [InlineData("1:2:2 2:1:0", "StatueID:1:4000_01", false, ConditionType.Item, false)]
    [InlineData("1:2:0", "", true, ConditionType.Non, false)]
    [InlineData("", "UserRank:1:20", false, ConditionType.Non, false)]
    [InlineData("", "StatueID:1:4000_01", false, ConditionType.Statue, true)]
    [InlineData("", "StatueID:1:4020_01", false, ConditionType.Statue, false)]
    [InlineData("", "StatueID:0:4020_01", false, ConditionType.Statue, true)]
    [InlineData("", "StatueID:0:4000_01", false, ConditionType.Statue, false)]
    [InlineData("", "StatueType:0:1 StatueType:1:1", false, ConditionType.Statue, false)]
    public void ALockSaysWhatItWants(string items, string conditions, bool isOpen, ConditionType type, bool canOpen)
    {
        // An empty text gives an empty list here, not null. A stage whose flag says it is open
        // wants nothing any more, so the row "1:2:0" expects Non although the item is missing.
        var stage = new StageInfo
        {
            startConditionFlg = isOpen,
            startConditionItemList = [.. Split(items).Select(static item =>
                Item(int.Parse(item[0]), int.Parse(item[1]), int.Parse(item[2])))],
            startConditionList = [.. Split(conditions).Select(static item => Condition(item[0], int.Parse(item[1]), item[2]))],
        };
        // Option 1 wants the leader to be the named statue, option 0 wants him not to be.
        // "StatueType:0:1 StatueType:1:1" contradicts itself, so it stays shut whatever the leader
        // is, which shows that all conditions must hold.
        var team = new TeamInfo { teamOrder = new() { leaderStatue = new() { statueInfo = new() { statueId = "4000_01" } } } };
        // Items come before statues when a stage has both, and a condition such as UserRank alone
        // counts as Non.
        Assert.Equal(type, GetConditionStage(stage));
        // Either check may open the stage, so each must refuse what belongs to the other. In the
        // row with both, the leader fits but item 2 is missing: it holds only if the statue check
        // says no as well.
        Assert.Equal(canOpen, IsConditionStageItemRelease(stage) || IsConditionStageStatueRelease(stage, team));

        // Blanks part the entries and colons their fields, so no value in a row may contain
        // either.
        static IEnumerable<string[]> Split(string text) =>
            text.Split(' ', StringSplitOptions.RemoveEmptyEntries).Select(static item => item.Split(':'));
        // The fields come in the order id, needed, owned.
        static StartConditionItemInfo Item(int id, int needed, int owned) => new() { itemId = id, count = needed, possessionCount = owned };
        // Enum.Parse throws on a name that it doesn't know, so a slip in a row fails instead of
        // testing nothing.
        static StartConditionInfo Condition(string type, int option, string value) =>
            new() { type = Enum.Parse<StartConditionType>(type), optionType = option, value = value };
    }

    /// <summary>Chapters are "a" to "c" of turn battles and "x" of the action battle.</summary>
    [Theory]
    [InlineData("b", 1, false, "b")]
    [InlineData("b", 1, true, "c")]
    [InlineData("c", 1, true, "c")]
    [InlineData("gone", 1, false, "c")]
    [InlineData("gone", 6, false, "")]
    [InlineData("", 1, true, "")]
    public void ThePlayerComesBackToHisChapter(string chosen, int category, bool next, string focus)
    {
        // The order is x, a, b, c. Only the last three belong to turn battles, so an index into
        // the shown list is one less than in this one.
        List<ChapterInfo> all = [.. "xabc".Select(static id =>
            new ChapterInfo { chapterId = $"{id}", stageType = id == 'x' ? BattleType.Battle : BattleType.DTBattle })];
        var last = chosen == "" ? null : new ChapterInfo { chapterId = chosen, category = category, stageType = BattleType.DTBattle };
        var lists = new ChapterLists(all, BattleType.DTBattle);
        // A negative index means that no chapter is focused and is written as an empty text.
        Assert.Equal(focus, lists.Focus(last, next) is >= 0 and var index ? lists.Shown[index].chapterId : "");
        // all[2] is "b", which has index 1 among the shown a, b, c; the last assertion expects
        // that index when the player returns.
        lists.Remember(all[2]);
        // Change also switches what Shown holds. The count is therefore checked first, and the
        // next line relies on this switch having happened.
        Assert.Equal("x", lists.Shown.Count == 3 && lists.Change(BattleType.Battle) == 0 ? lists.Shown[0].chapterId : "");
        Assert.Equal(1, lists.Change(BattleType.DTBattle));
    }

    /// <summary>Chapters of the other battle, "+" for cleared ones: which one a player sees who has chosen none of them yet.</summary>
    [Theory]
    [InlineData("+a +b c", 2)]
    [InlineData("+a +b", 1)]
    public void TheOtherBattleShowsWhatIsNext(string chapters, int shown)
    {
        // The lists start with the turn battles, of which there are none here, and nothing is
        // remembered. So Change must choose by itself: the first chapter not cleared, or the last
        // one if all are.
        var lists = new ChapterLists([.. chapters.Split(' ').Select(static id => new ChapterInfo
        {
            chapterId = id,
            stageType = BattleType.Battle,
            stageList = [new() { clearFlg = id[0] == '+' ? 1 : 0 }],
        })], BattleType.DTBattle);
        Assert.Equal(shown, lists.Change(BattleType.Battle));
    }

    /// <summary>Each stage: its wish, those before it, and whether it is cleared ("+"). Who is open, and who is looked at.</summary>
    [Theory]
    [InlineData("START AND:0 AND:1", "0", "0")]
    [InlineData("+START +AND:0 AND:1", "0 1 2", "2")]
    [InlineData("+START AND:0 AND:0:1 OR:0:1", "0 1 3", "1")]
    [InlineData("+START AND OR NONE AND:9", "0 1", "1")] // what isn't in the chapter isn't cleared
    public void StagesOpenAlongTheWay(string map, string open, string focus)
    {
        // A cell is its wish and then the ids it depends on: "AND:0:1" becomes ST_SET_AND with 0
        // and 1. Despite its name, nextStageIdList holds the stages that come before. A cell's
        // position is both its id and its number.
        List<StageInfo> stages = [.. map.Split(' ').Select(static (cell, i) => new StageInfo
        {
            stageId = $"{i}",
            stageNo = i,
            openSetting = Enum.Parse<VorlanOpenSetting>("ST_SET_" + cell.Trim('+').Split(':')[0]),
            nextStageIdList = [.. cell.Split(':').Skip(1)],
            clearCount = cell[0] == '+' ? 1 : 0,
            clearFlg = cell[0] == '+' ? BoolType.True : BoolType.False,
        })];
        var roads = new StageRoads(stages);
        // With 0 cleared and 1 not, "AND:0:1" stays shut and "OR:0:1" opens. Without any stage
        // before it, AND is open but OR is not.
        Assert.Equal(open, string.Join(' ', stages.Where(roads.IsStageOpen).Select(static stage => stage.stageId)));
        // In each row this is the first stage that is open and not yet cleared.
        Assert.Equal(focus, roads.Focus(null)!.stageId);
        // A stage that is handed over wins, even when it is cleared already.
        Assert.Equal("0", roads.Focus(stages[0])!.stageId);
    }

    /// <summary>
    /// The statuses go in shuffled, so keeping the order proves nothing. Sorting by falling number
    /// would fail too, since 5 and 4 belong at the end.
    /// </summary>
    [Fact]
    public void FriendsAreOfferedFirstAndBlockedPlayersLast()
    {
        List<SupportUserResponse.SupportUserInfoFrame> offered =
            [.. ((int[])[0, 3, 5, 1, 4, 2]).Select(static status => Offer((FollowStatus)status))];
        // Sorts the list in place.
        SupportSort.Sort(offered);
        Assert.Equal([3, 2, 1, 0, 5, 4], offered.Select(static frame => (int)frame.supportUserInfo!.followStatus));

        static SupportUserResponse.SupportUserInfoFrame Offer(FollowStatus status) =>
            new() { supportUserInfo = new() { followStatus = status } };
    }

    /// <summary>Teams 1 to 2 are for the action battle, 5 to 7 for turns; the main team of those is 6.</summary>
    [Theory]
    [InlineData(BattleType.DTBattle, -1, 0, 2)]
    [InlineData(BattleType.DTBattle, 4, 1, 1)]
    [InlineData(BattleType.DTBattle, 2, -1, 3)]
    [InlineData(BattleType.DTBattle, 0, 0, 2)]
    [InlineData(BattleType.Battle, 99, 1, 2)]
    [InlineData(BattleType.Unknown, 0, 1, 2)] // none of its own: all of them
    public void TeamsOfABattleGoRound(BattleType type, int chosen, int turn, int shown)
    {
        // Each kind of battle has its own main team: 1 for action, 6 for turns.
        List<TeamInfo> all = [.. ((int[])[1, 2, 5, 6, 7]).Select(static number => new TeamInfo
        {
            teamNum = number,
            stageType = number < 5 ? BattleType.Battle : BattleType.DTBattle,
            mainFlg = number is 1 or 6 ? 1 : 0,
        })];
        // The chosen value is an index into the whole list, not a team number: 4 means team 7, the
        // third for turns, and one turn further wraps round to 1. An index out of range, or of a
        // team for the other battle, falls back to the main team.
        var teams = new QuestTeams(all, type, chosen);
        teams.Turn(turn);
        // Number counts from 1 among the teams of this battle: team 6 is 2.
        Assert.Equal(shown, teams.Number);
    }
}
