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

    /// <summary>Who led had minds 11 and 12, which suits him alone, and was assisted by 5; 6 assisted another member.</summary>
    [Theory]
    [InlineData(3, "11 12", "5 6", "")]
    [InlineData(3, "12", "5 6", "AutRemoveEquipMindForCapacityOver")]
    [InlineData(3, "", "5 6", "AutRemoveEquipMindForCondition")]
    [InlineData(6, "11 12", "5", "AutRemoveEquipAssist")]
    [InlineData(0, "", "6", "")] // what goes with the member needn't be told
    public void WhatAChangeHasCostIsTold(int leader, string minds, string assists, string told)
    {
        var formation = new FormationSceneManager();
        formation.SetupRemoveEquipDialogFlag(Change(1, "11 12", "5 6"), Change(leader, minds, assists), TeamStatueRole.Leader);
        Assert.Equal(told == "" ? default : Enum.Parse<FormationSceneManager.DialogBitFlag>(told), formation.dialogBitFlags);

        static TeamInfo Change(int leader, string minds, string assists)
        {
            var carried = minds.Split(' ', StringSplitOptions.RemoveEmptyEntries).Select(static uid => Mind(int.Parse(uid), 1)).ToList();
            carried.Find(static mind => mind.minduId == 12)?.limitCharaList = ["1_01"];
            var members = new[] { leader == 0 ? new() : Member(Statue(leader), [.. carried]), Member(Statue(2)) };
            foreach (string uid in assists.Split(' '))
                members[uid == "5" ? 0 : 1].assistStatueList.Add(new() { seq = 1, statueuId = int.Parse(uid), statueId = $"{uid}_01" });
            return Team(1, BattleType.DTBattle, isMain: true, members);
        }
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
