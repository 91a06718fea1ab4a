/*
 * Checks the editing of a team before it is saved: telling whether it has changed, swapping
 * places, trying a placement, shedding minds that can't be carried, and working out which slots to
 * send. Most checks start from Edited, which builds a new team on each call, so a changed one can
 * be held against a second, untouched one. Teams are therefore compared by content, not by
 * reference.
 */
using static Qov.FormationSceneManager;
using static Qov.Tests.Formation.SampleTeams;

namespace Qov.Tests.Formation;

public class EditTeamTests
{
    /// <summary>A leader with minds in the slots 2 and 3, a left one with an assist, nobody on the right.</summary>
    static EditTeamInfo Edited()
    {
        var team = new EditTeamInfo { teamNum = 1 };
        team.leaderStatue.SetStatueInfo(Statue(1));
        team.leaderStatue.GetEditMindInfo(2).SetMindInfo(Mind(12, 2));
        team.leaderStatue.GetEditMindInfo(3).SetMindInfo(Mind(13, 3));
        team.memberLeftStatue.SetStatueInfo(Statue(2));
        team.memberLeftStatue.GetEditAssistInfo(1).SetStatueInfo(Statue(5));
        return team;
    }

    /// <summary>
    /// Each change gets its own fresh team. What mustn't count is how the lists came to look as
    /// they do: entries for empty slots, their order, or the slot number a mind brings along.
    /// Mind(12, 5) put into slot 2 is still in slot 2.
    /// </summary>
    public static TheoryData<string, Action<EditTeamInfo>, bool> Changes => new()
    {
        { "nothing", static _ => { }, false },
        { "an empty slot was looked at", static team => team.leaderStatue.GetEditMindInfo(7), false },
        { "entries in another order", static team => team.leaderStatue.equipMindList.Reverse(), false },
        { "out and in again",
            static team => { var mind = team.leaderStatue.GetEditMindInfo(2); mind.Remove(); mind.SetMindInfo(Mind(12, 5)); }, false },
        { "a mind less", static team => team.leaderStatue.GetEditMindInfo(2).Remove(), true },
        { "a mind in another slot",
            static team =>
            {
                // The same mind, one slot further: the slot is part of what is compared, not just
                // the set of minds.
                team.leaderStatue.GetEditMindInfo(3).Remove();
                team.leaderStatue.GetEditMindInfo(4).SetMindInfo(Mind(13, 3));
            }, true },
        { "another assist", static team => team.memberLeftStatue.GetEditAssistInfo(1).SetStatueInfo(Statue(6)), true },
        { "places changed", static team => team.Swap(TeamStatueRole.Leader, TeamStatueRole.Left), true },
    };

    [Theory, MemberData(nameof(Changes))]
    public void OnlyWhatHasChangedCounts(string what, Action<EditTeamInfo> change, bool differs)
    {
        var team = Edited();
        change(team);
        // CompareEditTeamInfo answers true when the teams differ, not when they are equal.
        Assert.True(differs == CompareEditTeamInfo(team, Edited()), what);
    }

    /// <summary>
    /// The leader's place can't be left empty, whichever of the two is named first. A role of None
    /// counts as an empty place, so Left with None gives BothEmpty although somebody stands on the
    /// left.
    /// </summary>
    [Theory]
    [InlineData(TeamStatueRole.Leader, TeamStatueRole.Right, EditTeamSwapErrorCode.LeaderAndEmpty, "1 2 0")]
    [InlineData(TeamStatueRole.Right, TeamStatueRole.Leader, EditTeamSwapErrorCode.LeaderAndEmpty, "1 2 0")]
    [InlineData(TeamStatueRole.Right, TeamStatueRole.Right, EditTeamSwapErrorCode.BothEmpty, "1 2 0")]
    [InlineData(TeamStatueRole.Left, TeamStatueRole.None, EditTeamSwapErrorCode.BothEmpty, "1 2 0")]
    [InlineData(TeamStatueRole.Left, TeamStatueRole.Right, EditTeamSwapErrorCode.None, "1 0 2")]
    [InlineData(TeamStatueRole.Leader, TeamStatueRole.Left, EditTeamSwapErrorCode.None, "2 1 0")]
    public void PlacesAreSwappedWithAllThatIsCarried(TeamStatueRole one, TeamStatueRole two, EditTeamSwapErrorCode expected, string members)
    {
        var team = Edited();
        Assert.Equal(expected, team.Swap(one, two));
        Assert.Equal(members, string.Join(' ', team.Places.Select(static place => place.member.statueuId)));
        // What is carried follows its statue, and stays put where the swap is refused. Count takes
        // in empty entries too; it is 2 because the list holds only slots that were asked for.
        // Single also fails if a statue stands twice or is lost.
        Assert.Equal(2, team.Places.Single(static place => place.member.statueuId == 1).member.equipMindList.Count);
        Assert.Equal(5, team.Places.Single(static place => place.member.statueuId == 2).member.AssistIn(1));
    }

    /// <summary>What is shown before a placement is what it does; the team itself stays.</summary>
    [Theory]
    [InlineData(6, TeamStatueRole.Left, "1 6 0", 5)]
    [InlineData(2, TeamStatueRole.Leader, "2 1 0", 5)]
    [InlineData(5, TeamStatueRole.Right, "1 2 5", 0)] // she can't assist any more
    public void ATrialDoesWhatThePlacementWould(int uid, TeamStatueRole role, string members, int assist)
    {
        // An assist belongs to the place: when 6 replaces 2, she takes over 5. When 2 is put where
        // 1 leads, the two change places instead. When 5 herself becomes a member, her assist slot
        // is emptied.
        var team = Edited();
        var trial = team.With(role, Statue(uid));
        Assert.Equal(members, string.Join(' ', trial.Places.Select(static place => place.member.statueuId)));
        // At most one member has an assist here and the others give 0, so the sum is that assist's
        // number.
        Assert.Equal(assist, trial.Places.Sum(static place => place.member.AssistIn(1)));
        // False means no difference: With worked on a copy.
        Assert.False(CompareEditTeamInfo(team, Edited()));
    }

    /// <summary>The statue carries 10; each mind costs 4.</summary>
    [Fact]
    public void MindsThatAreTooMuchFallOffFromTheLastSlotOn()
    {
        var member = new EditStatueSetting();
        // Filled out of order, so that the slot number and not the time of filling decides what
        // falls off.
        foreach (int seq in (int[])[5, 1, 8, 2])
            member.GetEditMindInfo(seq).SetMindInfo(Mind(seq, seq));
        // This one is cheap enough to stay (4 + 4 + 1 = 9), so only its limit to another statue
        // can remove it.
        var others = Mind(3, 3, cost: 1);
        others.limitCharaList = ["9999_01"];
        member.GetEditMindInfo(3).SetMindInfo(others);
        Assert.False(member.CheckEquipMind()); // nobody carries them

        member.SetStatueInfo(Statue(1));
        // True tells that something was taken off. The four minds cost 16; without 8 it is 12,
        // without 5 it is 8, which fits. A second call finds nothing more to do and answers false.
        Assert.True(member.CheckEquipMind());
        Assert.Equal([1, 2], member.equipMindList.Where(static mind => mind.IsValid).Select(static mind => mind.seq).Order());
        Assert.False(member.CheckEquipMind());
    }

    /// <summary>Slots as "number:mind"; what is wanted stands for the changed slots only.</summary>
    [Theory]
    [InlineData("1:501 2:502", "1:501 2:502", "")]
    [InlineData("1:501 2:502", "1:502 2:501", "1:0 2:0 1:502 2:501")]
    [InlineData("1:501", "3:501", "1:0 3:501")]
    [InlineData("1:501", "1:0 3:501", "1:0 3:501")]
    [InlineData("2:502", "2:0", "2:0")]
    [InlineData("", "4:504", "4:504")]
    public void SlotsAreEmptiedBeforeTheyAreFilled(string equipped, string wanted, string sent)
    {
        // A mind that moves also empties the slot it leaves, even if that slot isn't among the
        // wanted ones: 501 going from 1 to 3 gives 1:0 and 3:501. A slot that already holds what
        // is wanted sends nothing.
        var changes = SlotChanges(Slots(wanted).ToDictionary(),
            Slots(equipped).ToLookup(static slot => slot.Key, static slot => slot.Value));
        // Compared sorted, because the order among the emptied slots, or among the filled ones, is
        // free.
        Assert.Equal(sent.Split(' ').Order(),
            string.Join(' ', changes.Select(static change => $"{change.seq}:{change.uid}")).Split(' ').Order());
        // False sorts before true, so this holds only if all emptying (uid 0) comes before the
        // first filling. Otherwise a mind could be put into its new slot while still in the old
        // one.
        Assert.Equal(changes.Select(static change => change.uid != 0).Order(), changes.Select(static change => change.uid != 0));

        // Without RemoveEmptyEntries an empty text would give one empty piece, and int.Parse would
        // throw on it.
        static IEnumerable<KeyValuePair<int, int>> Slots(string text) => text.Split(' ', StringSplitOptions.RemoveEmptyEntries)
            .Select(static slot => slot.Split(':')).Select(static slot => KeyValuePair.Create(int.Parse(slot[0]), int.Parse(slot[1])));
    }
}
