using Qov.Tests.Screens;
using static Qov.FormationSceneManager;
using static Qov.Tests.Formation.SampleTeams;

namespace Qov.Tests.Formation;

/// <summary>What taps do to a team of 1, 2 and nobody. The box has another statue of 1's character (8),
/// and one that only assists (9).</summary>
public sealed class ChoiceTests : ScreenTest
{
    static readonly Dictionary<string, TeamStatueRole> places =
        new() { ["leader"] = TeamStatueRole.Leader, ["left"] = TeamStatueRole.Left, ["right"] = TeamStatueRole.Right };

    readonly List<string> told = [];

    static FormationSceneManager Formation => FormationSceneManager.Instance;

    static StatueInfo Box(string uid)
    {
        var statue = Statue(int.Parse(uid), uid == "8" ? 1 : 0);
        statue.assistAttr = uid == "9" ? AssistAttribute.OnlyAssist : AssistAttribute.Common;
        return statue;
    }

    static EditTeamInfo Open(bool isPvp)
    {
        Formation.SetupTeamEditMode(isPvp ? TeamType.PvP : TeamType.Default, dtMode: true);
        Formation.DataBase.teamList.Add(Team(1, BattleType.DTBattle, isMain: true, Member(Statue(1), Mind(11, 1), Mind(12, 2)),
            Member(Statue(2), Mind(13, 1)), null));
        Formation.DataBase.pvpTeamList.Add(PvpTeam(1, Member(Statue(1)), Member(Statue(2))));
        Formation.DataBase.pvpTeamList.Add(PvpTeam(2, Member(Statue(5))));
        Formation.SimpleSelectClear();
        Formation.setupSimpleTeamInfo();
        return Formation.GetSelectedEditTeamInfo()!;
    }

    /// <summary>Taps are places, or the numbers of statues; 0 is the thumbnail that empties a place.</summary>
    [Theory]
    [InlineData("right 3", "1 2 3")]
    [InlineData("3 right", "1 2 3")]
    [InlineData("3 4 left", "1 4 0")]
    [InlineData("left leader", "2 1 0")]
    [InlineData("2 leader", "2 1 0")] // who stands there already changes places
    [InlineData("left right", "1 0 2")]
    [InlineData("leader right", "1 2 0")] // somebody has to lead
    [InlineData("1 right", "1 2 0")]
    [InlineData("left left 3 right", "1 2 3")]
    [InlineData("8 right", "1 2 0")] // the same character twice
    [InlineData("8 leader", "8 2 0")]
    [InlineData("9 right", "1 2 0")]
    [InlineData("left 0", "1 0 0")]
    [InlineData("0 left", "1 0 0")]
    [InlineData("leader 0", "1 2 0", "Formation_Massage_05")]
    [InlineData("leader 0", "1 2 0", "Formation_Massage_05", true)]
    [InlineData("left 0 leader 0", "0 0 0", "", true)] // against players a team may be empty
    [InlineData("left 0 leader 0 3 right", "3 0 0", "Formation_Massage_04", true)]
    [InlineData("5 right", "1 2 0", "", true)] // she stands in another team against players
    [InlineData("5 right", "1 2 5")]
    public void TwoTapsChangeAMember(string taps, string members, string said = "", bool isPvp = false)
    {
        var team = Open(isPvp);
        var choice = new MemberChoice(Formation, told.Add);
        foreach (string tap in taps.Split(' '))
            if (places.TryGetValue(tap, out var role))
                choice.TapPlace(role);
            else
                choice.TapStatue(tap == "0" ? null : Box(tap), isPicked: true);
        Assert.Equal(members, string.Join(' ', team.Places.Select(static place => place.member.statueuId)));
        Assert.Equal((said, SimpleFormationSelectState.None), (string.Join(' ', told), Formation.SimpleFormationSelectStateStatue));
    }

    /// <summary>Minds cost 4 and a statue carries 10; taps are slots, or the numbers of minds. 21 costs 6, 22 goes with 1 alone.</summary>
    [Theory]
    [InlineData("leader:3 20", "1:11 2:12", "1:13")] // three are too much
    [InlineData("leader:1 20", "1:20 2:12", "1:13")]
    [InlineData("21 leader:2", "1:11 2:21", "1:13")]
    [InlineData("13 leader:2", "1:11 2:13", "")] // it leaves the one who had it
    [InlineData("leader:1 leader:2", "1:12 2:11", "1:13")]
    [InlineData("leader:1 leader:4", "2:12 4:11", "1:13")]
    [InlineData("leader:1 left:1", "1:13 2:12", "1:11")]
    [InlineData("leader:1 left:2", "2:12", "1:13 2:11")]
    [InlineData("11 leader:4", "2:12 4:11", "1:13")]
    [InlineData("leader:5 20", "1:11 2:12", "1:13")] // a frame for skills
    [InlineData("left:1 22", "1:11 2:12", "1:13")]
    [InlineData("22 leader:1", "1:22 2:12", "1:13")]
    [InlineData("leader:2 0", "1:11", "1:13")]
    [InlineData("leader:4 left:2 20", "1:11 2:12", "1:13 2:20")] // both are empty: the pick moves on
    public void TwoTapsChangeWhatIsCarried(string taps, string leader, string left)
    {
        var team = Open(isPvp: false);
        var choice = new MindChoice(Formation);
        foreach (string tap in taps.Split(' '))
            if (tap.Split(':') is [var place, var seq])
                choice.TapSlot(places[place], int.Parse(seq));
            else
                choice.TapMind(tap == "0" ? null : Gift(int.Parse(tap)), isPicked: true);
        Assert.Equal((leader, left), (Slots(team.leaderStatue), Slots(team.memberLeftStatue)));
        Assert.Equal(SimpleFormationSelectState.None, Formation.SimpleFormationSelectStateMind);
    }

    /// <summary>Once a slot is picked, the others say what keeps the two minds from changing places.</summary>
    [Theory]
    [InlineData("leader:1", "leader:2", DisableState.None)]
    [InlineData("leader:1", "leader:1", DisableState.None)]
    [InlineData("leader:1", "leader:5", DisableState.MismatchSlotType)]
    [InlineData("leader:3", "leader:5", DisableState.None)] // there is nothing to change
    [InlineData("leader:3", "left:1", DisableState.MindCapacityOver)]
    [InlineData("leader:1", "left:1", DisableState.None)]
    public void AnotherSlotSaysWhyNot(string picked, string other, DisableState message)
    {
        var team = Open(isPvp: false);
        var choice = new MindChoice(Formation);
        choice.TapSlot(places[picked.Split(':')[0]], int.Parse(picked.Split(':')[1]));
        Assert.Equal(message, choice.MessageAt(team.GetStatueSetting(places[other.Split(':')[0]])!, int.Parse(other.Split(':')[1])));
        Assert.Equal(("1:11 2:12", "1:13"), (Slots(team.leaderStatue), Slots(team.memberLeftStatue)));
    }

    /// <summary>Where one member is looked at, his list tells what he can never carry, also before a slot is picked.</summary>
    [Theory]
    [InlineData(TeamStatueRole.None, false)]
    [InlineData(TeamStatueRole.Leader, false)]
    [InlineData(TeamStatueRole.Left, true)]
    public void TheListTellsWhatDoesNotSuit(TeamStatueRole member, bool isTold)
    {
        Open(isPvp: false);
        Formation.selectedStatuePositionRole = member;
        var marks = new ThumbnailAppendMindSelect();
        new UnitMarks(Formation).Mark(marks, Gift(22));
        Assert.Equal((isTold, isTold), (marks.isDisable, marks.isEquipmentMismatch));
    }

    /// <summary>Assists go from the list into a slot, and from one member to another.</summary>
    [Theory]
    [InlineData("leader:1 5", "1:5", "")]
    [InlineData("5 left:2", "", "2:5")]
    [InlineData("leader:1 5 5 leader:3", "3:5", "")]
    [InlineData("leader:1 5 left:1 5", "", "1:5")]
    [InlineData("leader:1 5 left:1 6 leader:1 left:1", "1:6", "1:5")]
    [InlineData("leader:1 5 leader:1 left:3", "", "3:5")]
    [InlineData("leader:1 2", "", "")] // who stands in the team doesn't assist it
    [InlineData("leader:1 5 leader:1 0", "", "")]
    [InlineData("leader:1 leader:2 5", "2:5", "")] // both are empty: the pick moves on
    public void TwoTapsChangeWhoAssists(string taps, string leader, string left)
    {
        var team = Open(isPvp: false);
        var choice = new AssistChoice(Formation);
        foreach (string tap in taps.Split(' '))
            if (tap.Split(':') is [var place, var seq])
                choice.TapSlot(places[place], int.Parse(seq));
            else
                choice.TapStatue(tap == "0" ? null : Box(tap), isPicked: true);
        Assert.Equal((leader, left), (Assists(team.leaderStatue), Assists(team.memberLeftStatue)));

        static string Assists(EditStatueSetting member) => string.Join(' ',
            member.assistStatueList.Where(static assist => assist.IsValid).Select(static assist => $"{assist.seq}:{assist.statueuId}"));
    }

    static MindInfo Gift(int uid)
    {
        var mind = Mind(uid, seq: 9, cost: uid == 21 ? 6 : 4);
        mind.limitCharaList = uid == 22 ? ["1_01"] : [];
        return mind;
    }

    static string Slots(EditStatueSetting member) =>
        string.Join(' ', member.equipMindList.Where(static mind => mind.IsValid).OrderBy(static mind => mind.seq)
            .Select(static mind => $"{mind.seq}:{mind.minduId}"));

    public override void Dispose()
    {
        Formation.clearSimpleTeamInfo();
        Formation.Clear();
        base.Dispose();
    }
}
