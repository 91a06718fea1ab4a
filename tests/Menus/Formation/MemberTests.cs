using Qov.dtbattle;
using Qov.dtbattle.Tests;
using static Qov.Tests.Formation.SampleTeams;

namespace Qov.Tests.Formation;

/// <summary>One member of a saved team: what joins his minds, and who would assist him best.</summary>
public sealed class MemberTests : IDisposable
{
    public MemberTests() => DtBattleDamageParam.Use(new()
    {
        param = [new() { baseAssistBonusRate = 1000, sameTypeAssistBonusRate = 1000, differentTypeAssistBonusRate = 500 }],
    });

    public void Dispose() => TurnWorld.UseTables();

    /// <summary>Links are slots; the minds in them are 10 more.</summary>
    [Theory]
    [InlineData("1 3", "1-3")]
    [InlineData("4 1 2", "1-2 1-4 2-4")]
    [InlineData("1 2 3 4", "1-2 1-3 2-4 3-4")] // around the statue, not across
    [InlineData("2 6", "")] // the sixth hangs nowhere
    [InlineData("2", "")]
    [InlineData("1 2, 2 4", "1-2 2-4")]
    public void LinesJoinWhatBelongsTogether(string links, string lines)
    {
        var member = Member(Statue(1), [.. Enumerable.Range(1, 6).Select(static seq => Mind(10 + seq, seq))]);
        member.mindLinkList = [.. links.Split(", ").Select(static link =>
            new MindLinkInfo { dataList = [.. link.Split(' ').Select(static seq => 10 + int.Parse(seq))] })];
        Assert.Equal(lines, string.Join(' ', MindLinks.Lines(member).Order().Select(static line => $"{line.Item1}-{line.Item2}")));
    }

    /// <summary>The member is of Unity; others bring him half.</summary>
    [Theory]
    [InlineData(AutoSetType.Atk, "3 4 2 1")]
    [InlineData(AutoSetType.Def, "1 2 4 3")] // equally much: who brings more in all, then the one of the lower number
    public void WhoBringsMostIsChosenFirst(AutoSetType type, string order)
    {
        List<StatueInfo> box =
        [
            Statue(1, 4000, StatueType.Unity, hp: 3000, atk: 10), Statue(2, 4010, StatueType.Unity, hp: 1500, atk: 20),
            Statue(4, 4030, StatueType.Unity, hp: 300, atk: 420), Statue(3, 4020, StatueType.Brave, hp: 0, atk: 1040),
        ];
        var ranked = new AssistAutoSet(BattleType.DTBattle, BattleMode.Vorlan, StatueType.Unity).Rank(box, type);
        Assert.Equal(order, string.Join(' ', ranked.Select(static statue => statue.statueuId)));
    }
}
