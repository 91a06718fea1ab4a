/*
 * Edits teams through the client's formation manager, saves them to a test server and checks what
 * comes back. The constructor starts the server, puts a Wayside between it and the client, begins
 * a player and lets Open load his lists. Wayside notes which paths were asked and can answer in
 * the server's place. The client's work comes as coroutines, so Run and Save step the game until
 * they are done. Where a test restarts the server and opens again, it compares what was kept there
 * and not what the client remembers.
 */
using System.Collections;
using Qov.Tests.Net;
using Qov.Tests.Screens;
using Qov.Tests.Server;
using static Qov.ResponseParameterCode;

namespace Qov.Tests.Formation;

/// <summary>The player's teams between the client and a server that keeps them.</summary>
public sealed class SavedTeamTests : ScreenTest
{
    readonly TestServer server = new();
    readonly Wayside way;
    readonly Caller caller;

    static FormationSceneManager Formation => FormationSceneManager.Instance;
    static FormationDataBase Lists => Formation.DataBase;

    public SavedTeamTests()
    {
        // The delegate reads the server's address whenever it is called, so it isn't fixed at this
        // moment and may differ after a Restart.
        way = new Wayside { Server = () => server.Address };
        HttpConst.SetURL(way.Address);
        // The player must have begun before the next line, which gives his uuid and session to the
        // client. The client and caller.Ask then speak for the same player.
        caller = new Caller(server).Begin();
        (RequestResponseManager.Instance.uuid, RequestResponseManager.Instance.session) = (caller.Uuid, caller.Session);
        Open();
    }

    public override void Dispose()
    {
        // The manager and the URL are static and outlive this test, so they are reset here, or the
        // next test would begin with these edits and this address.
        Formation.clearSimpleTeamInfo();
        HttpConst.InitServerURL();
        way.Dispose();
        server.Dispose();
        base.Dispose();
    }

    static void Run(IEnumerator steps)
    {
        // A coroutine moves on only while the game is stepped. One that isn't done within the
        // limit of 5 fails the test here instead of hanging it.
        var routine = Formation.HostComponent.Start(steps);
        Assert.True(Game.StepUntil(() => routine.IsDone, 5));
    }

    /// <summary>
    /// The save is passed as a function because its coroutine writes the outcome into the
    /// ResponseResult that it is given. That object has to exist first, and is read once Run has
    /// returned.
    /// </summary>
    static ResponseResult.Result Save(Func<ResponseResult, IEnumerator> save)
    {
        var result = new ResponseResult();
        Run(save(result));
        return result.result;
    }

    /// <summary>As the screen does it: all is fetched, and copied to be changed.</summary>
    static void Open(TeamType type = TeamType.Default)
    {
        Lists.Setup();
        Formation.SetupTeamEditMode(type, dtMode: true);
        foreach (var list in (IEnumerator[])[Lists.SetupTeamList(TeamType.Default), Lists.SetupTeamList(TeamType.PvP),
            Lists.SetupStatueList(), Lists.SetupMindList()])
            Run(list);
        // This has to follow the lists, since the copies to be edited are made from them. Run has
        // waited for one list before it starts the next.
        Formation.setupSimpleTeamInfo();
    }

    [Fact]
    public void ATeamIsFoundAsItWasSaved()
    {
        var team = Formation.GetSelectedEditTeamInfo()!;
        var minds = Lists.mindList;
        team.memberLeftStatue.GetEditMindInfo(3).SetMindInfo(minds[0]);
        team.leaderStatue.GetEditMindInfo(1).SetMindInfo(minds[1]);
        // The statue is taken before RemoveMember empties the place, as it comes back below as an
        // assistant of the left one.
        var right = team.memberRightStatue.statueInfo!;
        team.memberRightStatue.RemoveMember();
        team.memberLeftStatue.GetEditAssistInfo(2).SetStatueInfo(right);
        // Minds and assistants go along with their statue. What was put on the left, mind 0 in
        // slot 3 and the assistant in slot 2, is therefore expected at the leader after loading.
        team.Swap(TeamStatueRole.Leader, TeamStatueRole.Left);
        Formation.SetEditMainTeam(2);
        // Read after the swap, so this is the uid of the statue that stood on the left.
        int leader = team.leaderStatue.statueuId;

        // The PvP teams were not touched, so their save reports None while the other one reports
        // OK.
        Assert.Equal((ResponseResult.Result.OK, ResponseResult.Result.None),
            (Save(Formation.SetTeamAllAPI), Save(Formation.PvpSetTeamAllAPI)));
        server.Restart();
        Open();

        var saved = Lists.teamList[0];
        Assert.Equal((leader, minds[0].minduId, 3),
            (saved.teamOrder!.GetStatueUID(TeamStatueRole.Leader), saved.GetStatueSetting(TeamStatueRole.Leader)!.equipMindList[0].minduId,
            saved.GetStatueSetting(TeamStatueRole.Leader)!.equipMindList[0].seq));
        Assert.Equal((right.statueuId, 2),
            (saved.GetStatueSetting(TeamStatueRole.Leader)!.assistStatueList[0].statueuId,
            saved.GetStatueSetting(TeamStatueRole.Leader)!.assistStatueList[0].seq));
        Assert.False(saved.teamOrder.IsExistsStatue(TeamStatueRole.Right));
        // SetEditMainTeam took the number 2, while GetMainTeamIdx counts from 0 within the kind,
        // hence 1.
        Assert.Equal(1, Lists.GetMainTeamIdx(dtMode: true));
        // Open has just made new copies, so nothing may count as edited.
        Assert.False(CompareWithSaved());

        static bool CompareWithSaved() => Formation.IsEdittingTeam;
    }

    [Fact]
    public void WhoFightsByHandIsChosenForItself()
    {
        // Open chose the mode for turns, and this switches to the action battle. The edits below
        // must reach that kind alone.
        Formation.SetupTeamEditMode(TeamType.Default, dtMode: false);
        Formation.DefaultSelectedTeamIdx = 1;
        var team = Formation.GetSelectedEditTeamInfo()!;
        var (first, third) = (Lists.statueList[0].statueuId, Lists.statueList[2]);
        team.leaderStatue.SetStatueInfo(third);
        Formation.SetEditMainTeam(team.teamNum);
        Assert.Equal(ResponseResult.Result.OK, Save(Formation.SetTeamAllAPI));
        server.Restart();
        Open();

        // The action battle now has its second team as the main one, led by the third statue. The
        // teams for turns still have index 0 and the first statue.
        Assert.Equal((1, third.statueuId), Main(dtMode: false));
        Assert.Equal((0, first), Main(dtMode: true));

        static (int, int) Main(bool dtMode)
        {
            int index = Lists.GetMainTeamIdx(dtMode);
            return (index, Lists.GetTeamInfo(TeamType.Default, index, dtMode)!.teamOrder!.GetStatueUID(TeamStatueRole.Leader));
        }
    }

    [Fact]
    public void WithoutAChangeNothingIsSent()
    {
        // Asked is cleared after this save, so that the request for the marks isn't counted below.
        Save(Formation.SaveAllFlgAPI); // the marks of what is new
        way.Asked.Clear();
        // Looking at a slot without setting a mind in it is no change, and neither is a main team
        // that goes to 3 and then back to 1.
        Formation.GetSelectedEditTeamInfo()!.leaderStatue.GetEditMindInfo(2);
        Formation.SetEditMainTeam(3);
        Formation.SetEditMainTeam(1);
        Assert.Equal([ResponseResult.Result.None, ResponseResult.Result.None, ResponseResult.Result.None],
            new[] { Save(Formation.SetTeamAllAPI), Save(Formation.PvpSetTeamAllAPI), Save(Formation.SaveAllFlgAPI) });
        // The statue list is still cached, so this sends nothing. Once its cache is cleared, the
        // same call sends exactly one request.
        Run(Lists.SetupStatueList());
        Assert.Empty(way.Asked);
        Lists.ClearStatueListCache();
        Run(Lists.SetupStatueList());
        Assert.Equal(["/statue/statue_list"], way.Asked);
    }

    /// <summary>The player reads why; his changes are still there, and the lists are fetched again.</summary>
    [Fact]
    public void ARefusedSaveLosesNothing()
    {
        var team = Formation.GetSelectedEditTeamInfo()!;
        team.Swap(TeamStatueRole.Leader, TeamStatueRole.Left);
        // Read after the swap, and still the saved leader, because the swap works on the copy. The
        // next line has Wayside answer set_team_all with a refusal.
        int cached = Lists.teamList[0].teamOrder!.GetStatueUID(TeamStatueRole.Leader);
        (way.Only, way.Instead) = ("set_team_all", $$"""{"status":{{(int)Status.E_TEAM_CHARA_TYPE_DUPLICATE}}}""");
        var result = new ResponseResult();
        // Started by hand and not through Run, because the test has to act in the middle: the text
        // box opens while the save is under way, and the test closes it.
        var save = Formation.HostComponent.Start(Formation.SetTeamAllAPI(result));
        Assert.True(Game.StepUntil(() => CommonUIManager.Instance.IsOpenTextBox, 5));
        CommonUIManager.Instance.CancelAllTextBox();

        Assert.Equal((ResponseResult.Result.Failed, cached),
            (result.result, Lists.teamList[0].teamOrder!.GetStatueUID(TeamStatueRole.Leader)));
        Assert.True(Formation.IsEdittingTeamNormal);
        // The team response is no longer cached, which is why the lists are fetched again. The
        // edited copy still differs from them, as the line above checks.
        Assert.Null(RequestResponseManager.Instance.GetResponse<TeamInfoResponse>());
        save.Stop();
    }

    /// <summary>A screen that goes away in the middle doesn't keep the next one from its lists.</summary>
    [Fact]
    public void AListThatWasGivenUpLetsTheNextOneIn()
    {
        // Without the cleared caches the lists would need no request, and nothing could be given
        // up halfway.
        Lists.ClearAllCache();
        var given = Formation.HostComponent.Start(Lists.SetupStatueList());
        var next = Formation.HostComponent.Start(Lists.SetupMindList());
        // One step gets both coroutines going. The first is then stopped before it is done, and
        // the second must still reach its end.
        Game.Step();
        given.Stop();
        Assert.True(Game.StepUntil(() => next.IsDone, 5));
    }

    [Fact]
    public void AStatueIsWorthTheSameEverywhere()
    {
        var statue = Lists.statueList[0];
        var member = Lists.teamList[0].GetStatueInfo(TeamStatueRole.Leader)!;
        var book = caller.Ask(new StatueBookRequest()).statueList.Find(entry => entry.statueId == statue.statueId)!;
        // The same statue comes by three ways: the statue list, the team's member and the book.
        // The book's lowest level has to agree with a new player's statue, and its highest is
        // checked against fixed numbers.
        Assert.Equal((statue.hp, statue.atk, statue.def), (member.hp, member.atk, member.def));
        Assert.Equal((statue.hp, statue.level), (book.statueInfoLvMin!.hp, book.statueInfoLvMin.level));
        Assert.Equal((6240, 1660, 60), (book.statueInfoLvMax!.hp, book.statueInfoLvMax.atk, book.statueInfoLvMax.level));
    }

    [Fact]
    public void TheNextSlotForMindsIsPaidFor()
    {
        Assert.Equal(4, Lists.mindSeqInfo.GetUnlockNum());
        Assert.Equal(ResponseResult.Result.OK, Save(Formation.UnlockEquipMindAPI));
        // After one purchase five slots are open, and unlockInfo already describes the next one:
        // rank 2 and 2000 of its first item.
        Assert.Equal((5, 2, 2000),
            (Lists.mindSeqInfo.GetUnlockNum(), Lists.mindSeqInfo.unlockInfo!.openRank, Lists.mindSeqInfo.unlockInfo.itemList[0].count));
    }
}
