/*
 * Lets AutoFormation fill teams from one fixed box of statues and minds, and compares who ends up
 * where. Execute changes the team it is given and returns what had to be dropped from it. Members,
 * assists and minds draw on the same box, so whoever gets a place is gone as an assist, and what
 * the leader carries is gone for the next member. The expected strings hang on the exact numbers
 * in the box and on the tables set in the constructor.
 */
using Qov.dtbattle;
using Qov.dtbattle.Tests;
using static Qov.FormationSceneManager;
using static Qov.Tests.Formation.SampleTeams;

namespace Qov.Tests.Formation;

/// <summary>From one box: who is chosen as member, as assist, and with which minds.</summary>
public sealed class AutoFormationTests : IDisposable
{
    /// <summary>
    /// Health and attack together make 3500, 3800, 3200, 1800 and 2100 for 1 to 5. 1 and 2 are the
    /// same character (4000), so only one of them can have a place. 6 has the most health by far,
    /// which would show at once if she were wrongly made a member.
    /// </summary>
    static readonly List<StatueInfo> box =
    [
        Statue(1, 4000, StatueType.Brave, hp: 3000, atk: 500), Statue(2, 4000, StatueType.Brave, hp: 2900, atk: 900),
            Statue(3, 4010, StatueType.Unity, hp: 2500, atk: 700),
        Statue(4, 4020, StatueType.Unity, hp: 1000, atk: 800), Statue(5, 4030, StatueType.Intelli, hp: 2000, atk: 100),
            AssistOnly(6, hp: 9000),
    ];

    /// <summary>Three costly gifts of different strength, a cheap one, and a kind of which one is enough.</summary>
    static readonly List<MindInfo> minds =
        [Gift(11, 40, cost: 4), Gift(12, 50, cost: 4), Gift(13, 30, cost: 4), Gift(14, 10, cost: 1), Gift(15, 60, cost: 1, limit: 1),
        Gift(16, 60, cost: 1, limit: 1, of: 15)];

    public AutoFormationTests()
    {
        AffectTableManager.Use(new() { param = [new() { affectId = "ATK", baseAffect = BaseAffectType.BASE_ATK_CON }] });
        DtBattleDamageParam.Use(new()
        {
            param =
            [new() { baseAssistBonusRate = 100, sameTypeAssistBonusRate = 1000, differentTypeAssistBonusRate = 500 }]
        });
    }

    public void Dispose() => TurnWorld.UseTables();

    static StatueInfo AssistOnly(int uid, int hp)
    {
        var statue = Statue(uid, 4040, StatueType.Unity, hp);
        statue.assistAttr = AssistAttribute.OnlyAssist;
        return statue;
    }

    /// <summary>
    /// Gifts with the same mindId are of one kind, and limitCount holds for the kind: 16 is made
    /// "of" 15, both become MIND_0015, and a member who has one can't carry the other.
    /// </summary>
    static MindInfo Gift(int uid, int attack, int cost, int limit = 0, int of = 0) => new()
    {
        minduId = uid, mindId = $"MIND_{(of == 0 ? uid : of):0000}", cost = cost, limitCount = limit, mindType = MindType.Ability,
        dtAbilityInfo = new()
        {
            abilityId = "ATK", abilityLevel = 1, isInit = true,
            abilityParamList = [new() { affectId = "ATK", giveLimit = -1, paramListLv1_0 = attack }]
        },
    };

    static string Members(EditTeamInfo team) => string.Join(' ', team.Places.Select(static place => place.member.statueuId));

    /// <summary>
    /// Sorted by slot, since the order of the entries says nothing about the slots.
    /// </summary>
    static string Slots(EditStatueSetting member) =>
        string.Join(' ', member.equipMindList.Where(static mind => mind.IsValid).OrderBy(static mind => mind.seq)
            .Select(static mind => $"{mind.seq}:{mind.minduId}"));

    /// <summary>
    /// By health 1 (3000) comes before 2 (2900) and shuts her out; by attack 2 (900) leads and 1 is
    /// out. A chosen type only goes first: Intelli has 5 alone, so the other places go to the best
    /// of the rest.
    /// </summary>
    [Theory]
    [InlineData(AutoFormationType.All, AutoFormationPlan.TotalPower, "2 3 5")] // one of each character
    [InlineData(AutoFormationType.All, AutoFormationPlan.Hp, "1 3 5")]
    [InlineData(AutoFormationType.All, AutoFormationPlan.Attack, "2 4 3")]
    [InlineData(AutoFormationType.Intelli, AutoFormationPlan.TotalPower, "5 2 3")]
    [InlineData(AutoFormationType.Unity, AutoFormationPlan.Speed, "3 4 2")]
    public void TheBestOfDifferentCharactersStandTogether(AutoFormationType type, AutoFormationPlan plan, string members)
    {
        var team = new EditTeamInfo();
        new AutoFormation(box, minds, 4, []) { Type = type, Plan = plan }.Execute(team);
        Assert.Equal(members, Members(team));
    }

    [Fact]
    public void WhoIsLeftAssistsAndMindsFillWhatTheyCan()
    {
        var team = new EditTeamInfo();
        // Nothing was in the team before, so nothing can be dropped and the result is the default.
        Assert.Equal(default, new AutoFormation(box, minds, 4, []).Execute(team));
        Assert.Equal((1, 6, 4),
            (team.leaderStatue.AssistIn(1), team.leaderStatue.AssistIn(2), team.leaderStatue.AssistIn(3))); // her own type counts double
        // 2, 3 and 5 have the places, and the leader's three assists use up the box. 1 may assist
        // 2 although they are the same character.
        Assert.Equal(0, team.memberLeftStatue.AssistIn(1));
        Assert.Equal("1:15 2:12 3:11", Slots(team.leaderStatue)); // the next best one costs too much, and no other is tried
        // 16 is free for another member, though the leader has its twin. 13 and 14 follow by
        // strength: 1 + 4 + 1 = 6.
        Assert.Equal("1:16 2:13 3:14", Slots(team.memberLeftStatue));
    }

    [Fact]
    public void NewMembersKeepWhatTheyCanOfTheirPlaces()
    {
        // Statue 2 assists here, but becomes the leader and can't do both. The three minds cost 12
        // where 10 can be carried, so the one in the last slot goes. Both losses are reported even
        // though minds and assists aren't to be set.
        var team = new EditTeamInfo();
        team.leaderStatue.GetEditAssistInfo(1).SetStatueInfo(box[1]);
        foreach (int seq in (int[])[1, 2, 3])
            team.leaderStatue.GetEditMindInfo(seq).SetMindInfo(minds[seq - 1]);
        var dropped = new AutoFormation(box, minds, 4, []) { SetsMinds = false, SetsAssists = false }.Execute(team);
        Assert.Equal((new AutoFormation.Dropped(minds: true, assists: true), "1:11 2:12", 0),
            (dropped, Slots(team.leaderStatue), team.leaderStatue.AssistIn(1)));
    }

    /// <summary>The strongest one stands in another team, and so does a mind; nobody of her character is taken either.</summary>
    [Fact]
    public void AgainstPlayersNobodyIsTakenFromAnotherTeam()
    {
        var (team, other) = (new EditTeamInfo { teamNum = 1 }, new EditTeamInfo { teamNum = 2 });
        other.leaderStatue.SetStatueInfo(box[0]);
        other.leaderStatue.GetEditMindInfo(1).SetMindInfo(minds[4]);
        // The teams given last are what closes the box: without them 1 and mind 15 would be free.
        new AutoFormation(box, minds, 4, [team, other]).Execute(team);
        Assert.Equal(("3 5 4", "1:16 2:12 3:11"), (Members(team), Slots(team.leaderStatue)));
        // 2 may not stand beside another team's 1, but she can still assist; 1 herself can't.
        Assert.Equal((6, 2), (team.leaderStatue.AssistIn(1), team.leaderStatue.AssistIn(2)));
    }
}
