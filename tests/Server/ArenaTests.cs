using Qov.Server;
using static Qov.ResponseParameterCode;

namespace Qov.Tests.Server;

public sealed class ArenaTests : IDisposable
{
    readonly TestServer server = new();
    readonly Caller caller;

    public ArenaTests() => caller = new Caller(server).Begin();

    public void Dispose() => server.Dispose();

    PvpHomeInfoResponse Home() => caller.Ask(new PvpHomeInfoRequest());

    PvpBattleStartResponse Start(int place = 0)
    {
        var reply = caller.Ask(new PvpOpponentInfoRequest { teamNo = 1 });
        Assert.Equal(Status.E_OK, reply.status);
        return caller.Ask(new PvpBattleStartRequest { teamNum = 1, enemyuId = reply.pvpTeamList[place].enemyuId });
    }

    PvpBattleEndResponse End(bool isWon, int life = 50_000) => caller.Ask(new PvpBattleEndRequest
    {
        result = isWon ? ResultType.Success : ResultType.Fail,
        teamNo = 1,
        myTeamInfoList = [new() { hp = life }, new() { hp = life }, new()],
    });

    /// <summary>Two wins in a row: the second is worth a tenth more; the gifts on the way are given at once, each once.</summary>
    [Fact]
    public void AWinPaysWhatItPromised()
    {
        int stones = caller.Ask(new UserInfoRequest()).userInfo!.GetStoneNum();
        Assert.Equal((4, 0, 0), (Start().userInfo!.battlePoint, Home().pvpUserInfo!.rankingPoint, Home().todaysPoint > 0 ? 1 : 0));
        caller.Ask(new RecoveryBattlePointRequest { payType = (int)PayType.Free }); // the visits above have ended that battle

        Start();
        var first = End(isWon: true);
        Assert.Equal((60 + 10 + 20, 10, 20), (first.getRankingPoint, first.totalHpBonusPoint, first.restStatueBonusPoint));
        Start(place: 2);
        var second = End(isWon: true);
        Assert.Contains(second.getRankingPoint - 10 - 20, (int[])[143, 154]); // whoever was drawn may be one grade higher
        Assert.Equal(2, second.winningStreak);
        Assert.Equal([100], second.eventRewardList.ConvertAll(static gift => gift.necessaryEventPoint));
        Assert.Equal(Status.E_TIME_OUT, caller.Ask(new PvpBattleEndRequest { battleTurn = 1 }).status); // once
        Assert.Equal(stones - 1, second.userInfo!.GetStoneNum());

        caller.Ask(new RecoveryBattlePointRequest { payType = (int)PayType.Free });
        Start();
        var lost = End(isWon: false, life: 0);
        Assert.Equal((10, 0), (lost.getRankingPoint, lost.winningStreak));
    }

    /// <summary>Whoever stands in their teams: of three, the one who brings more is stronger, and his grade isn't lower.</summary>
    [Fact]
    public void AHarderRivalBringsMore()
    {
        caller.Change(static player => player.freeStones = 100);
        for (int i = 0; i < 30; i++)
        {
            var rivals = caller.Ask(new PvpOpponentInfoRequest { teamNo = 1, reChoiceFlg = 1 }).pvpTeamList;
            Assert.Equal(3, rivals.Count);
            Assert.Equal(rivals, rivals.OrderBy(static rival => rival.winPoints));
            Assert.Equal(rivals, rivals.OrderBy(static rival => Enumerable.Range(0, 3).Select(rival.pvpTeamInfo!.GetStatueInfo)
                .Sum(static statue => statue!.hp / 4 + statue.atk + statue.def)));
            Assert.Equal(rivals, rivals.OrderBy(static rival => Matches.ScoreOf(rival.pvpTeamInfo!)));
        }
    }

    /// <summary>A client may say what abilities add to a team, not that a newcomer's rival was the best of all.</summary>
    [Fact]
    public void ARivalIsWorthWhatHeIs()
    {
        Start();
        var won = caller.Ask(new PvpBattleEndRequest { result = ResultType.Success, teamNo = 1, enemyTeamPower = 1000 });
        Assert.InRange(won.getRankingPoint, 60, 70);
    }

    /// <summary>Whoever has changed nothing in the arena goes there with his main team, not with his first three.</summary>
    [Fact]
    public void TheFirstTeamIsTheMainOneUntilItIsChanged()
    {
        var others = caller.Ask(new StatueListRequest()).statueList;
        caller.Ask(new SetTeamRequest { teamNum = 1, leaderstatueuId = others[1].statueuId, memberLeftStatueuId = others[0].statueuId });
        Assert.Equal([others[1].statueuId, others[0].statueuId, 0], Members());
        caller.Ask(new PvpLeaderChangeRequest { teamNum = 1, statueSeq = TeamStatueRole.Left });
        caller.Ask(new SetTeamRequest { teamNum = 1, leaderstatueuId = others[2].statueuId });
        Assert.Equal([others[0].statueuId, others[1].statueuId, 0], Members());

        int[] Members() => [.. Enumerable.Range(0, 3).Select(place => Home().pvpTeamList[0].GetStatueInfo(place)?.statueuId ?? 0)];
    }

    /// <summary>What the main team puts down is free at once; what another team of the arena has is left to that one.</summary>
    [Fact]
    public void TheFirstTeamKeepsNothingThatTheMainOneHasPutDown()
    {
        Save(mind: 4, assist: 0);
        Home();
        Save(mind: 0, assist: 0);
        Assert.Equal(0, caller.Ask(new MindListRequest()).mindList.Find(static mind => mind.minduId == 4)!.useFlg);

        Assert.Equal(Status.E_OK, SaveInArena(2, new() { statueuId = 2, equipMindList = [new() { equipSeq = 1, minduId = 4 }] }));
        Save(mind: 4, assist: 2);
        Home();
        Assert.Equal(Status.E_OK, SaveInArena(3, new() { statueuId = 3 }));

        void Save(int mind, int assist) => Assert.Equal(Status.E_OK, caller.Ask(new SetTeamAllRequest
        {
            teamList = [new()
            {
                teamNum = 1, mainFlg = 1, leaderStatueInfo = new()
                {
                    statueuId = 1,
                    equipMindList = mind == 0 ? [] : [new() { equipSeq = 1, minduId = mind }],
                    assistStatueList = assist == 0 ? [] : [new() { equipSeq = 1, statueuId = assist }],
                },
            }],
        }).status);

        Status SaveInArena(int teamNum, EquipStatueSetting leader) =>
            caller.Ask(new PvpSetTeamAllRequest { teamList = [new() { teamNum = teamNum, leaderStatueInfo = leader }] }).status;
    }

    /// <summary>What a refused wish says, and that it takes nothing.</summary>
    [Fact]
    public void NobodyFightsWhoCanNot()
    {
        Assert.Equal(Status.E_PVP_TEAM_LEADER_EMPTY, caller.Ask(new PvpOpponentInfoRequest { teamNo = 2 }).status);
        Assert.Equal(Status.E_PVP_TEAM_ENEMY_EMPTY, caller.Ask(new PvpBattleStartRequest { teamNum = 1, enemyuId = 200000001 }).status);
        Assert.Equal(Status.E_PVP_FEVER_GAUGE_LACK, caller.Ask(new PvpFeverModeStartRequest()).status);
        Assert.Equal(Status.E_PVP_TEAM_INTERVAL_ALREADY_FINISHED, caller.Ask(new Pvp2RecoveryHpRequest { typeId = 1, teamNum = 1 }).status);
        caller.Ask(new PvpOpponentInfoRequest { teamNo = 1 });
        Assert.Equal(Status.E_PVP_TEAM_CANT_CHANGE_BY_USING, caller.Ask(new PvpAutoFomationRequest { teamNum = 1 }).status);
        for (int i = 0; i < 2; i++)
        {
            Start();
            End(isWon: false, life: 0);
        }
        Assert.Equal(Status.E_BATTLE_POINT_LACK, Start().status); // 1 and 2 of 5, and now 3
        Assert.Equal(2, caller.Ask(new UserInfoRequest()).userInfo!.battlePoint);

        Start();
        server.Now = new(2030, 1, 7, 3, 30, 0); // the season's last hour
        Assert.Equal(Status.E_EVENT_NOT_OPEN, caller.Ask(new PvpOpponentInfoRequest { teamNo = 1, reChoiceFlg = 1 }).status);
    }

    /// <summary>Whoever stays away finds his teams attacked, but not in ruins; what he is told once he isn't told again.</summary>
    [Fact]
    public void OthersComeForTeamsThatAreAtHome()
    {
        Assert.Empty(Home().damageInfo);
        Assert.Equal(0, caller.Ask(new PvpHomeAcqusitionCheckRequest()).result);
        server.Now = server.Now.AddHours(30);
        Assert.InRange(caller.Ask(new PvpHomeAcqusitionCheckRequest()).result, 1, 3);
        var home = Home();
        Assert.Equal(10_000 - home.damageInfo.Sum(static attack => attack.damage), home.pvpTeamList[0].hp);
        Assert.Empty(Home().damageInfo);
    }

    /// <summary>A battle that the player has left counts as lost. A team without breath is woken for a stone, or rests half an hour.
    /// </summary>
    [Fact]
    public void ABattleThatIsLeftIsLost()
    {
        Start();
        var home = Home();
        Assert.True(home.forceDefeatFlg);
        Assert.Equal((5500, 0), (home.pvpTeamList[0].hp, home.pvpTeamList[0].useFlg));
        Lose(2);
        Assert.Equal(Status.E_PVP_TEAM_INTERVAL, caller.Ask(new PvpOpponentInfoRequest { teamNo = 1 }).status);
        Assert.Equal(Status.E_OK, caller.Ask(new Pvp2RecoveryHpRequest { typeId = 1, teamNum = 1 }).status);
        Assert.Equal(10_000, Home().pvpTeamList[0].hp);
        Lose(3);
        server.Now = server.Now.AddMinutes(29);
        Assert.Equal(0, Home().pvpTeamList[0].hp);
        server.Now = server.Now.AddMinutes(1);
        Assert.Equal(10_000, Home().pvpTeamList[0].hp);

        void Lose(int times)
        {
            for (int i = 0; i < times; i++)
            {
                caller.Ask(new RecoveryBattlePointRequest { payType = (int)PayType.Free });
                Start();
                End(isWon: false, life: 0);
            }
        }
    }

    /// <summary>A new season begins at nothing; what the old one's place was worth waits in the gift box.</summary>
    [Fact]
    public void ASeasonEndsWithGifts()
    {
        Start();
        End(isWon: true);
        string season = caller.Ask(new EventListRequest()).eventList[0].eventCampaignId;
        var ranking = caller.Ask(new RankingDetailRequest { eventCampaignId = season });
        var own = ranking.personalRankList.Single(row => row.rank == ranking.personalRank && row.username == "Keeper");
        Assert.Equal(90, own.userEventPoint);
        int gifts = caller.Ask(new PresentListRequest { prevNum = 1 }).allPresentNum;

        server.Now = server.Now.AddDays(7);
        Assert.Equal(Status.E_EVENT_NOT_OPEN, caller.Ask(new RankingDetailRequest { eventCampaignId = season }).status);
        Assert.Equal((0, 0), (Home().pvpUserInfo!.rankingPoint, Home().pvpUserInfo!.rank));
        Assert.Equal(gifts + 3, caller.Ask(new PresentListRequest { prevNum = 1 }).allPresentNum);

        server.Now = server.Now.AddDays(-7); // the clock had only jumped
        Assert.Equal(90, Home().pvpUserInfo!.rankingPoint);
        server.Now = server.Now.AddDays(7);
        Assert.Equal(0, Home().pvpUserInfo!.rankingPoint);
        Assert.Equal(gifts + 3, caller.Ask(new PresentListRequest { prevNum = 1 }).allPresentNum);
    }
}
