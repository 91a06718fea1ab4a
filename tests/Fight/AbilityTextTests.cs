/*
 * Checks the sentences that CreateAffectText makes from an ability's effects. The first test uses
 * small tables written here, so that each rule shows in a short line; the second goes through the
 * whole sample world and looks for labels or placeholders left unreplaced. Both hand their tables
 * to Use first, because the text code reads them from shared places. Dispose puts the affect table
 * back for other tests.
 */
using GwSystem.GwText;
using Qov.Content;
using Qov.dtbattle.Tests;
using static Qov.AffectTextUtil;

namespace Qov.Tests.Units;

/// <summary>What a player reads about an ability.</summary>
public class AbilityTextTests : EngineTest
{
    /// <summary>
    /// Values are in thousandths, so the normal limit of 300 reads as 30% and the extra limit of
    /// -50 as -5.0%.
    /// </summary>
    static readonly AffectTable affects = new()
    {
        param =
        [
            new() { affectId = "ATTACK", baseAffect = BaseAffectType.BASE_ATK_RATECON, affectLimitNormal = [300],
                affectLimitExtra = [-50] },
            new() { affectId = "LAST_WALL", baseAffect = BaseAffectType.BASE_DEF_CON, prvs = AffectCondition.PRVS_UNDER_HP },
            new() { affectId = "ODD", baseAffect = BaseAffectType.BASE_ARMOR },
        ],
    };

    /// <summary>
    /// The order matters: sorted effects follow it, so BASE_DEF_CON comes before BASE_ATK_RATECON.
    /// BASE_ARMOR has no rule and goes last, told by its base text alone.
    /// </summary>
    static readonly AffectTextRuleTable rules = new()
    {
        param =
        [
            new() { baseAffect = BaseAffectType.BASE_DEF_CON, text = "More" },
            new() { baseAffect = BaseAffectType.BASE_ATK_RATECON, text = "Rate", textBelowZero = "RateDown" },
        ],
    };

    /// <summary>
    /// The prefix of a placeholder sets the form: for 100, permil gives 10 and mag gives 1.10; for
    /// -105, decimal gives 10.5 without the sign, which the template writes itself.
    /// </summary>
    static readonly Dictionary<string, string> texts = new()
    {
        ["Rate"] = "{BaseAffect} +{permil_Param0}% (x{mag_Param0})", ["RateDown"] = "{BaseAffect} -{decimal_Param0}% (x{mag_Param0})",
        ["More"] = "{BaseAffect} +{Param0}",
        ["BASE_AFFECT_TEXT_4"] = "Attack", ["BASE_AFFECT_TEXT_5"] = "Defence",
        ["BASE_AFFECT_TEXT_38"] = "{StatueType_Param0} {StatueType_Param1} {Item_Param7}",
        ["PRVS_TEXT_14"] = "under {permil_Param2}%", ["Affect_Condition"] = "{0} {Prvs}",
        ["Affect_GiveLimit"] = "{0}, {GiveLimit_Param} times",
        ["STATUE_TYPE_TEXT_2"] = "Intelli", ["ITEM_0020_NAME"] = "Gold",
    };

    /// <summary>
    /// A giveLimit of -1 adds no count of times, unlike the 2 of the wall below.
    /// </summary>
    static AbilityInfo.AbilityParam Attack(int first, int tenth) =>
        new() { affectId = "ATTACK", giveLimit = -1, paramListLv1_0 = first, paramListLv10_0 = tenth };

    static readonly AbilityInfo.AbilityParam
        wall = new()
        {
            affectId = "LAST_WALL", giveLimit = 2, paramListLv1_0 = 7, paramListLv10_0 = 7, paramListLv1_2 = 500,
            paramListLv10_2 = 500
        },
        odd = new() { affectId = "ODD", paramListLv1_0 = 2, paramListLv1_1 = 99, paramListLv1_7 = 20 };

    /// <summary>
    /// Values between levels 1 and 10 lie on a straight line: from 100 to 1000, level 5 gives 100 +
    /// 900 * 4 / 9 = 500, told as 50%. The factor doesn't fall below zero, so -1200 reads x0.00. An
    /// effect whose id is in no table is left out without an empty line.
    /// </summary>
    public static TheoryData<AbilityInfo.AbilityParam[], int, bool, LimitMode, string> Abilities => new()
    {
        { [Attack(100, 1000)], 1, false, LimitMode.None, "Attack +10% (x1.10)" },
        { [Attack(100, 1000)], 5, false, LimitMode.None, "Attack +50% (x1.50)" },
        { [Attack(100, 1000)], 12, false, LimitMode.None, "Attack +100% (x2.00)" }, // no more than at the tenth level
        { [Attack(100, 1000)], 10, false, LimitMode.Normal, "Attack +30% (x1.30)" },
        { [Attack(-105, -1200)], 1, false, LimitMode.None, "Attack -10.5% (x0.90)" },
        { [Attack(-105, -1200)], 10, false, LimitMode.None, "Attack -120.0% (x0.00)" },
        { [Attack(-105, -1200)], 10, false, LimitMode.Extra, "Attack -5.0% (x0.95)" },
        { [Attack(100, 100), wall], 1, false, LimitMode.None, "Attack +10% (x1.10)\nDefence +7 under 50%, 2 times" },
        { [odd, Attack(100, 100), new() { affectId = "UNKNOWN" }, wall], 1, true, LimitMode.None,
            "Defence +7 under 50%, 2 times\nAttack +10% (x1.10)\nIntelli {置換失敗} Gold" },
        { [], 1, true, LimitMode.None, "" },
    };

    [Theory, MemberData(nameof(Abilities))]
    public void AnAbilityIsToldByItsEffects(AbilityInfo.AbilityParam[] effects, int level, bool sort, LimitMode limit, string expected)
    {
        Use(affects, rules, texts.Select(static text => (text.Key, text.Value)));
        Assert.Equal(expected, CreateAffectText(effects, level, sort, limit));
    }

    [Fact]
    public void EveryAbilityOfTheSampleWorldIsToldInWords()
    {
        string folder = Path.Combine(GameTables.ContentFolder, "texts", "jp");
        Use(GameTables.Table<AffectTable>("affect_table"), GameTables.Table<AffectTextRuleTable>("affect_text_rule_table"),
            Directory.GetFiles(folder).SelectMany(static file => LabelTable.Read(file, File.ReadAllText(file), new Problems()))
                .Select(static line => (line.Label, line.Text)));
        var abilities = GameTables.Table<AbilityDataTable>("dtbattle_ability_data_table");
        AbilityDataTable.UseInTurnBattles(abilities);
        // An ability may fill several rows, but its id is tried once.
        foreach (string id in abilities.paramList.Select(static row => row.abilityId).Distinct())
        {
            var ability = new DtAbilityInfo { abilityId = id };
            string told = $"{TextManager.Instance.GetString(ability.AbilityName)}: {CreateAffectText(ability.AbilityParamList, 1)}";
            // An underscore or a brace shows a label or placeholder that wasn't replaced; a space
            // at the end shows an ability without any words after its name.
            Assert.False(told.EndsWith(' ') || told.IndexOfAny(['_', '{']) >= 0, told);
        }
    }

    public override void Dispose()
    {
        AffectTableManager.Use(GameTables.Table<AffectTable>("affect_table")); // battles need them
        base.Dispose();
    }

    /// <summary>
    /// Sets all that the text code reads. The manager is emptied before the labels go in, so none
    /// of an earlier case remain, and the replace tags are added to this same manager.
    /// </summary>
    static void Use(AffectTable affects, AffectTextRuleTable rules, IEnumerable<(string Label, string Text)> labels)
    {
        AffectTableManager.Use(affects);
        AffectTextRuleTable.Use(rules);
        var table = new TextData();
        foreach (var (label, text) in labels)
            table.SetText(label, text);
        var texts = TextManager.CreateInstance();
        texts.Clear();
        texts.RegistTextData(table);
        AddReplaceTags(texts);
    }
}
