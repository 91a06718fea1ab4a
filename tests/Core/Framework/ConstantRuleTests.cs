/*
 * Holds three sets of rules against tables: which statue may carry a mind, which name is inside a
 * file name, and which archives a statue needs for a purpose. The functions under test get all
 * they need as arguments, so no engine is started. A new rule is best added as a row.
 */
using static Qov.ResourceConst.LoadStatueResourceType;

namespace Qov.Tests.Framework;

public class ConstantRuleTests
{
    /// <summary>
    /// The rows of Minds are written against these values; a change here can turn their results
    /// round.
    /// </summary>
    static readonly StatueInfo statue = new()
    {
        statueId = "1001_a",
        statueType = StatueType.Brave,
        tribeTypeList = [new() { tribeTypeId = StatueAttributeType.Vampire }],
        characteristicList = [new() { id = 7 }],
    };

    /// <summary>
    /// All limits that are set must fit, but within one list a single match is enough. An empty
    /// character or the attribute None in a list lets all statues pass. An empty characteristic
    /// doesn't: [0] alone fits nobody, and [0, 7] fits because of the 7.
    /// </summary>
    public static TheoryData<string, MindInfo, bool> Minds => new()
    {
        { "no limits", new(), true },
        { "its character", new() { limitCharaList = ["2001_a", "1001_a"] }, true },
        { "another character", new() { limitCharaList = ["2001_a"] }, false },
        { "an empty character lets all pass", new() { limitCharaList = [""] }, true },
        { "one of its attributes", new() { limitTribeList = [StatueAttributeType.Glomvar, StatueAttributeType.Vampire] }, true },
        { "another attribute", new() { limitTribeList = [StatueAttributeType.Glomvar] }, false },
        { "no attribute lets all pass", new() { limitTribeList = [StatueAttributeType.Glomvar, StatueAttributeType.None] }, true },
        { "another type", new() { limitStatueType = StatueType.Unity }, false },
        { "its characteristic behind an empty one", new() { limitCharacteristicList = [0, 7] }, true },
        { "nothing but an empty characteristic", new() { limitCharacteristicList = [0] }, false },
        { "one limit fits, another doesn't", new() { limitCharaList = ["1001_a"], limitStatueType = StatueType.Unity }, false },
    };

    [Theory, MemberData(nameof(Minds))]
    public void MindLimitsDecideWhoMayCarryIt(string limits, MindInfo mind, bool fits)
    {
        mind.mindId = "mind_0001";
        Assert.True(GameConst.IsEnableEquipMind(statue, mind) == fits, limits);
        // A mind without an id can't be carried, even where its limits fit.
        mind.mindId = "";
        Assert.False(GameConst.IsEnableEquipMind(statue, mind));
    }

    /// <summary>
    /// An action set's name is what follows "_act_". A clip's name comes after the character's
    /// part, which is three pieces long in 4010_0_dafwin_ATTACK_01 but two in common_00_WAIT, and
    /// keeps its own underscores. Where no name is left, or no file is given, the result is empty
    /// and not null.
    /// </summary>
    [Theory]
    [InlineData("4010_0_dafwin_act_ATTACK", false, "ATTACK")]
    [InlineData("common_act_IDLE", false, "IDLE")]
    [InlineData("4010_0_dafwin_act", false, "")]
    [InlineData("4010_0_dafwin_ATTACK_01", true, "ATTACK_01")]
    [InlineData("common_00_WAIT", true, "WAIT")]
    [InlineData("4010_0_", true, "")]
    [InlineData(null, true, "")]
    public void FilesOfACharacterTellWhatTheyHold(string? file, bool isClip, string name) => Assert.Equal(name, isClip
        ? StatueActionResourceUtil.GetAnimationNameFromAnimationClipFileName(file)
        : StatueActionResourceUtil.GetActionSetNameFromActionSetAssetFileName(file));

    /// <summary>
    /// A prefix stands for a whole file name: "statue" becomes "statue_1001.bytes". The lists are
    /// compared in order, so an archive in another place fails too. For Home the row shows a
    /// DTBattle, which brings the action sets with dt_.
    /// </summary>
    [Theory]
    [InlineData(Battle, BattleType.Battle, "statue animation_statue_common animation_statue_battle animation_statue_spskill actionset_statue frameevents_statue_battle effect_statue_common effect_statue_battle")]
    [InlineData(Home, BattleType.DTBattle, "statue animation_statue_common dt_actionset_statue frameevents_statue_ste effect_statue_common effect_statue_ste statue_accessory")]
    [InlineData(Talk, BattleType.Unknown, "statue animation_statue_talk frameevents_statue_talk effect_statue_talk")]
    [InlineData(Gasha, BattleType.Battle, "statue")]
    public void StatueNeedsTheseArchives(ResourceConst.LoadStatueResourceType purpose, BattleType battle, string prefixes) =>
        Assert.Equal(prefixes.Split(' ').Select(prefix => prefix + "_1001.bytes"),
            ResourceConst.GetStatueAssetNameList(1001, purpose, battle));
}
