/*
 * Asks a test server for changes to teams and compares the status or the team it answers with what
 * the rules allow. xUnit makes a new instance of the class for each test case, so a case begins
 * with its own server and player and sees nothing that another has changed. The helpers at the top
 * build parts of requests, those at the end turn a TeamInfo into arrays in seat order. Two tests
 * call Teams.Replace on a player built in memory. Two others stop the server, rewrite the stored
 * player and start it again.
 */
using static Qov.ResponseParameterCode;

namespace Qov.Tests.Server;

public sealed class TeamRuleTests : IDisposable
{
    readonly TestServer server = new();
    readonly Caller caller;

    /// <summary>
    /// The field initializer has made the server before this body runs, so the caller has something
    /// to talk to.
    /// </summary>
    public TeamRuleTests() => caller = new Caller(server).Begin();

    public void Dispose() => server.Dispose();

    /// <summary>
    /// Without minds the params list is empty, not null, so the request then says that this statue
    /// carries nothing.
    /// </summary>
    static EquipStatueSetting Member(int uid, params List<MultiEquipMindReqInfo> minds) => new() { statueuId = uid, equipMindList = minds };
    /// <summary>
    /// The first number is the slot, counted from 1; the second is the uid of the player's own
    /// copy, not the mindId of its kind.
    /// </summary>
    static MultiEquipMindReqInfo Mind(int seq, int uid) => new() { equipSeq = seq, minduId = uid };
    static EquipStatueSetting Assisted(int uid, int assist) =>
        new() { statueuId = uid, assistStatueList = [new() { equipSeq = 1, statueuId = assist }] };

    /// <summary>A new player has the statues 1 to 3 and the minds 4 and 5.</summary>
    public static TheoryData<string, EquipStatueSetting, EquipStatueSetting, Status> Wishes => new()
    {
        { "as it may be", Member(2, Mind(1, 4), Mind(4, 5)), Member(1), Status.E_OK },
        { "nobody leads", Member(0), Member(1), Status.E_TEAM_EMPTY_MEMBER },
        { "twice the same", Member(1), Member(1), Status.E_TEAM_SET_SAME_STATUE },
        { "who stands there assists", Assisted(1, 2), Member(2), Status.E_TEAM_SET_SAME_STATUE },
        { "somebody else's statue", Member(99), Member(1), Status.E_TEAM_EQUIP_STATUE_NOT_EXIST },
        { "a mind in two places", Member(1, Mind(1, 4)), Member(2, Mind(1, 4)), Status.E_TEAM_EQUIPED_MIND },
        { "somebody else's mind", Member(1, Mind(1, 99)), Member(2), Status.E_MIND_NOT_FOUND },
        { "a closed slot", Member(1, Mind(7, 4)), Member(2), Status.E_TEAM_UNLOCK_MIND_SEQ },
    };

    /// <summary>
    /// Both the answer and what is stored afterwards are checked, since a refusal must also leave
    /// the old team standing.
    /// </summary>
    [Theory, MemberData(nameof(Wishes))]
    public void OnlyATeamThatMayBeIsSaved(string what, EquipStatueSetting leader, EquipStatueSetting left, Status expected)
    {
        var reply = caller.Ask(new SetTeamAllRequest
        {
            teamList =
            [new() { teamNum = 1, mainFlg = 1, leaderStatueInfo = leader, memberLeftStatueInfo = left }]
        });
        // Assert.True is used for its message: it names the wish that went wrong and the status
        // that came instead.
        Assert.True(expected == reply.status, $"{what}: {reply.status}");
        // A new player's first team is led by statue 1, and the one good wish puts 2 there. So 2
        // means that the wish was saved, and 1 that the old leader is still in his place.
        Assert.Equal(expected == Status.E_OK ? 2 : 1,
            caller.Ask(new TeamInfoRequest()).teamList![0].teamOrder!.GetStatueUID(TeamStatueRole.Leader));
    }

    /// <summary>
    /// Statue 2 takes the place of 1, so his entry as an assistant has to go. If it stayed, he
    /// would be in the team twice, which a SetTeamAllRequest is refused for with
    /// E_TEAM_SET_SAME_STATUE.
    /// </summary>
    [Fact]
    public void WhoTakesAPlaceDoesNotAssistThere()
    {
        var team = new Qov.Server.Team { statues = [1, 3, 0], assists = [new() { place = 1, seq = 1, uid = 2 }] };
        Qov.Server.Teams.Replace(new Qov.Server.Player { teams = [team] }, gone: 1, by: 2);
        Assert.Equal([2, 3, 0], team.statues);
        Assert.Empty(team.assists);
    }

    /// <summary>Statue 1 becomes part of 2, who may stand in another arena team already: then 1 leaves his to the others.</summary>
    [Theory]
    [InlineData("1 3 0", "4 0 0", "2 3 0", "4 0 0")]
    [InlineData("1 3 0", "4 2 0", "3 0 0", "4 2 0")]
    [InlineData("1 0 0", "2 0 0", "0 0 0", "2 0 0")]
    [InlineData("3 1 2", "4 0 0", "3 0 2", "4 0 0")]
    public void NobodyEndsInTwoTeamsOfTheArena(string first, string second, string firstThen, string secondThen)
    {
        static Qov.Server.Team Team(string statues) => new() { statues = [.. statues.Split(' ').Select(int.Parse)] };
        // In the first row 2 is free and simply takes the place of 1. In the second he stands in
        // the other team, so the place of 1 is emptied and 3 moves up to lead: "1 3 0" becomes "3
        // 0 0". In the third nobody is left to move up. In the last 2 is in the same team already;
        // the middle place becomes 0 and nobody moves, because 3 still leads.
        var player = new Qov.Server.Player { pvpTeams = [Team(first), Team(second)] };
        Qov.Server.Teams.Replace(player, gone: 1, by: 2);
        Assert.Equal([firstThen, secondThen], player.pvpTeams.Select(static team => string.Join(' ', team.statues)));
    }

    /// <summary>
    /// Statue 1 is taken already, so giving him to team 2 alone is refused. Sending both teams
    /// together is granted, though team 2 gets him in the list before team 1 lets him go: the wish
    /// has to be judged as a whole, not entry by entry.
    /// </summary>
    [Fact]
    public void AgainstPlayersAStatueStandsInOneTeam()
    {
        Assert.Equal(Status.E_PVP_TEAM_SET_SAME_STATUE,
            caller.Ask(new PvpStatueChangeRequest { teamNum = 2, statueSeq = 1, statueuId = 1 }).status);
        Assert.Equal(Status.E_OK,
            caller.Ask(new PvpSetTeamAllRequest
            {
                teamList =
            [new() { teamNum = 2, leaderStatueInfo = Member(1) }, new() { teamNum = 1 }]
            }).status);
        // Team 1 was sent without a leader and reads 0, team 2 reads 1. The answer comes in the
        // order of team numbers, not in that of the request.
        Assert.Equal([0, 1],
            caller.Ask(new PvpTeamInfoPvpRequest()).pvpTeamList.Take(2)
            .Select(static team => team.teamOrder!.GetStatueUID(TeamStatueRole.Leader)));
    }

    /// <summary>Whoever changes place takes along what he carries; a mind that goes elsewhere leaves its slot.</summary>
    [Fact]
    public void SingleChangesKeepTheTeamWhole()
    {
        // Seat 2 holds statue 2, who gets the minds 4 and 5 before he moves. Calling him to seat 1
        // must then swap him with statue 1, and both minds must come along.
        caller.Ask(new EquipMultipleMindsRequest { teamNum = 1, statueSeq = 2, mindList = [Mind(1, 4), Mind(2, 5)] });
        var team = caller.Ask(new StatueChangeRequest { teamNum = 1, statueSeq = 1, statueuId = 2 }).teamInfo!;
        Assert.Equal((2, 1, "4 5"),
            (team.teamOrder!.leaderStatue!.statueuId, team.teamOrder.memberLeftStatue!.statueuId,
            string.Join(' ', team.teamOrder.leaderStatue.equipMindList.Select(static mind => mind.minduId))));
        // Mind 4 goes to the third seat, so the leader must be left with 5 alone. Assert.Single
        // fails if 4 is still with him as well.
        team = caller.Ask(new EquipMindRequest { teamNum = 1, statueSeq = 3, equipSeq = 3, minduId = 4 }).teamInfo!;
        Assert.Equal((5, 4),
            (Assert.Single(team.teamOrder!.leaderStatue!.equipMindList).minduId,
            Assert.Single(team.teamOrder.memberRightStatue!.equipMindList).minduId));
        // Mind 4 is still carried by the third seat at this point, and a sale of it is refused.
        Assert.Equal(Status.E_SELL_CAN_NOT,
            caller.Ask(new SellRequest { sellList = [new() { dataType = ServerDataType.Mind, dataId = 4, count = 1 }] }).status);
    }

    /// <summary>The best of what he has, as much as each of them can carry.</summary>
    [Fact]
    public void TheServerFillsAndEquipsATeam()
    {
        var team = caller.Ask(new AutoFomationRequest { teamNum = 2, changePlan = AutChangePlan.Hp }).teamInfo!;
        // The order counts: the first of the three is the leader, so the plan puts statue 3 in the
        // lead.
        Assert.Equal([3, 1, 2], Statues(team));
        // The leader takes all three minds and the others get none: seats are filled one after the
        // other from the leader on, and the minds are not spread evenly.
        Assert.Equal([["MIND_0003", "MIND_0001", "MIND_0002"], [], []], Minds(team));
    }

    /// <summary>Who played before there were teams for battles by hand gets one that takes nothing from the others.</summary>
    [Fact]
    public void ANewTeamCarriesOnlyWhatIsFree()
    {
        // This takes mind 4 out of what is free. The new team may not have it later, although it
        // would be a candidate otherwise.
        caller.Ask(new EquipMindRequest { teamNum = 1, statueSeq = 1, equipSeq = 1, minduId = 4 });
        server.Stop();
        // The store is opened only while the server is stopped, and the using block closes it
        // before the server comes back, so two users of one folder don't overwrite each other.
        using (var store = new Qov.Server.Store(server.Options.DataFolder, static _ => { }))
        {
            var player = store.Find(caller.Uuid)!;
            // Without its teams for BattleType.Battle the record looks like that of a player from
            // before there were any.
            player.teams.RemoveAll(static team => team.stageType == BattleType.Battle);
            store.Save(player);
        }
        server.Restart();
        caller.Login();
        var teams = caller.Ask(new TeamInfoRequest()).teamList!;
        var byHand = teams.Find(static team => team.IsMainTeam(dtMode: false))!;
        Assert.Equal(10, teams.Count);
        Assert.Equal([1, 2, 3], Statues(byHand));
        // A free choice takes MIND_0003, MIND_0001 and MIND_0002, as in
        // TheServerFillsAndEquipsATeam. With mind 4 in team 1 two are left. Statues are not held
        // back in this way: 1 leads team 1 and this one too.
        Assert.Equal([["MIND_0003", "MIND_0002"], [], []], Minds(byHand));
    }

    /// <summary>The fifth slot takes a skill, the sixth a special one. What stands in the wrong one since earlier is taken off.</summary>
    [Fact]
    public void EachSlotForSkillsTakesItsOwnKind()
    {
        server.Stop();
        using (var store = new Qov.Server.Store(server.Options.DataFolder, static _ => { }))
        {
            var player = store.Find(caller.Uuid)!;
            // With six slots open, a mind can be taken off only for its kind, not because its slot
            // is closed.
            player.mindSlots = 6;
            player.minds = [new() { uid = 91, mindId = "MIND_0004", level = 1 }, new() { uid = 92, mindId = "MIND_0004", level = 1 }];
            // The list of minds has just been replaced, so the uids that the teams still name
            // would point to nothing.
            player.teams.ForEach(static team => team.minds.Clear());
            // A place counts from 0, a slot from 1: both copies are with the leader of the first
            // team, one in slot 5 and one in slot 6.
            player.teams[0].minds = [new() { place = 0, seq = 5, uid = 91 }, new() { place = 0, seq = 6, uid = 92 }];
            store.Save(player);
        }
        server.Restart();
        caller.Login();
        // Only one of the two copies stays, because MIND_0004 fits the fifth slot and not the
        // sixth.
        Assert.Equal([["MIND_0004"], [], []], Minds(caller.Ask(new TeamInfoRequest()).teamList![0]));
        var filled = caller.Ask(new AutoFomationRequest { teamNum = 1, changePlan = AutChangePlan.Hp }).teamInfo!;
        // The second copy goes to the next member's fifth slot rather than to the leader's sixth,
        // which would have been nearer.
        Assert.Equal([["MIND_0004"], ["MIND_0004"], []], Minds(filled));
    }

    /// <summary>Minds and characters that belong together; only for battles by hand.</summary>
    [Theory]
    [InlineData(6, "LINK_LIGHTS:4+5 LINK_HOUSE:4+5", "1")]
    [InlineData(1, "", "")]
    public void WhatBelongsTogetherIsLinked(int teamNum, string links, string characters)
    {
        // Both rows build the same team with the same minds; only its number differs. So the links
        // of team 6 and their absence in team 1 come from the kind of battle the team is for.
        caller.Ask(new SetTeamRequest { teamNum = teamNum, leaderstatueuId = 1, memberLeftStatueuId = 3 });
        var minds = new EquipMultipleMindsRequest { teamNum = teamNum, statueSeq = 1, mindList = [Mind(1, 4), Mind(3, 5)] };
        var team = caller.Ask(minds).teamInfo!;
        // A link is written as its id and the uids it joins, so "LINK_HOUSE:4+5" joins the minds 4
        // and 5.
        Assert.Equal(links, string.Join(' ', team.teamOrder!.leaderStatue!.mindLinkList.Select(static link =>
            $"{link.mindLinkId}:{string.Join('+', link.dataList)}")));
        Assert.Equal(characters, string.Join(' ', team.vemoLinkList.Select(static link => link.charaLinkId)));
    }

    [Fact]
    public void MoreRoomForMindsIsPaidFor()
    {
        var before = caller.Ask(new UserInfoRequest()).userInfo!;
        var after = caller.Ask(new MindAddStorageRequest()).userInfo!;
        // Five more places cost one stone. Both are compared with what the player had before, so
        // the test doesn't depend on what a beginner is given.
        Assert.Equal((before.mindMax + 5, before.GetStoneNum() - 1), (after.mindMax, after.GetStoneNum()));
        Assert.Equal(after.mindMax, caller.Ask(new MindListRequest()).mindMax);
        Assert.Equal(Status.E_ADD_LIMIT, caller.Ask(new StatueAddStorageRequest()).status); // there is room for all of them
    }

    /// <summary>
    /// Leader, left, right is the order of statueSeq 1 to 3. The three must be present: a null
    /// among them would throw in Statues and Minds.
    /// </summary>
    static StatueSetting[] Members(TeamInfo team) =>
        [team.teamOrder!.leaderStatue!, team.teamOrder.memberLeftStatue!, team.teamOrder.memberRightStatue!];

    static int[] Statues(TeamInfo team) => [.. Members(team).Select(static member => member.statueuId)];

    /// <summary>
    /// Names the kinds, not the uids, with one row for each seat; whoever carries nothing has an
    /// empty row.
    /// </summary>
    static string[][] Minds(TeamInfo team) =>
        [.. Members(team).Select(static member => member.equipMindList.Select(static mind => mind.mindId).ToArray())];
}
