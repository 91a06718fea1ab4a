using System.Globalization;

namespace Qov;

/// <summary>
/// Tells what an ability does, an effect to a line. The texts are templates, whose tags are filled from the effect that is being told:
/// <c>{BaseAffect} +{permil_Param0}%</c>.
/// </summary>
public static class AffectTextUtil
{
    /// <summary>Whether values are told as far as their limits let them work.</summary>
    public enum LimitMode { None, Normal, Extra }

    const string conditionLabel = "Affect_Condition", giveLimitLabel = "Affect_GiveLimit", unknownName = "{置換失敗}";

    sealed record Effect(AffectTable.Param Row, int GiveLimit, int[] Values);

    static Effect? current;

    static TextManager Texts => TextManager.Instance;

    /// <param name="abilityParamList">Effects that no table knows do nothing, and aren't told.</param>
    /// <param name="level">From 1 to 10; what lies beyond counts as the nearest.</param>
    /// <param name="sort">In the order of the text rules, not of the ability.</param>
    /// <param name="limitMode">Caps the values.</param>
    public static string CreateAffectText(IEnumerable<AbilityInfo.AbilityParam>? abilityParamList, int level, bool sort = false,
        LimitMode limitMode = LimitMode.None)
    {
        var effects = (abilityParamList ?? []).Select(param => Read(param, level, limitMode)).OfType<Effect>();
        if (sort)
            effects = effects.OrderBy(static effect => AffectTextRuleTable.GetPlace(effect.Row.baseAffect));
        return string.Join('\n', effects.Select(Tell));
    }

    static Effect? Read(AbilityInfo.AbilityParam param, int level, LimitMode limitMode)
    {
        if (AffectTableManager.GetParameter(param.affectId) is not { } row)
            return null;
        int[] pairs = param.GetValuePairs(), values = new int[GameConst.AffectParamCount];
        level = Math.Clamp(level, GameConst.AffectLevelMin, GameConst.AffectLevelMax);
        for (int i = 0; i < values.Length; i++)
            values[i] = Limit(Abilities.GetAffectParamValue(level, pairs[2 * i], pairs[2 * i + 1]), limitMode switch
            {
                LimitMode.Normal => row.GetAffectLimit(i, AffectTable.LimitType.Normal),
                LimitMode.Extra => row.GetAffectLimit(i, AffectTable.LimitType.Extra),
                _ => 0,
            });
        return new(row, param.giveLimit, values);
    }

    static int Limit(int value, int limit) => limit switch
    {
        > 0 => Math.Min(value, limit),
        < 0 => Math.Max(value, limit),
        _ => value,
    };

    static string Tell(Effect effect)
    {
        current = effect;
        try
        {
            string text = Texts.GetString(AffectTextRuleTable.GetLabel(effect.Row.baseAffect, effect.Values[0]));
            if (effect.Row.prvs != AffectCondition.PRVS_NONE)
                text = Texts.GetStringFormat(conditionLabel, text);
            return effect.GiveLimit > 0 ? Texts.GetStringFormat(giveLimitLabel, text) : text;
        }
        finally
        {
            current = null;
        }
    }

    // What fills the tags

    internal static void AddReplaceTags(TextManager texts)
    {
        (string Tag, Func<int, string> Provider)[] families =
        [
            ("{Param", GetABSParam), ("{permil_Param", GetABSPermilParam), ("{decimal_Param", GetABSDecimalParam),
            ("{mag_Param", GetMagParam), ("{rank_Param", GetRankParam),
            ("{Item_Param", GetItemParam), ("{StatueAttr_Param", GetStatueAttributeParam), ("{StatueType_Param", GetStatueTypeParam),
            ("{SkillType_Param", GetSkillTypeParam), ("{Statue_Param", GetStatueParam),
        ];
        foreach (var (tag, provider) in families)
            for (int i = 0; i < GameConst.AffectParamCount; i++)
            {
                int index = i;
                texts.AddReplaceTag($"{tag}{index}}}", () => provider(index));
            }
        texts.AddReplaceTag("{BaseAffect}", GetBaseAffectText);
        texts.AddReplaceTag("{Prvs}", GetPrvsText);
        texts.AddReplaceTag("{GiveLimit_Param}", GetGiveLimitParam);
    }

    /// <summary>The value without its sign: whether it is more or less is said in words.</summary>
    public static string GetABSParam(int index) => Text(Math.Abs(Value(index)));

    /// <summary>Thousandths as whole percent.</summary>
    public static string GetABSPermilParam(int index) => Text(Math.Abs(Value(index)) / 10);

    public static string GetABSDecimalParam(int index) => (Math.Abs(Value(index)) / 10m).ToString("F1", CultureInfo.InvariantCulture);

    /// <summary>How many times as much: 1.20 for 200 thousandths more.</summary>
    public static string GetMagParam(int index) => Math.Max(0, (Value(index) + 1000) / 1000m).ToString("F2", CultureInfo.InvariantCulture);

    /// <summary>Ranks of damage in percent: each is 5 % more than the one before.</summary>
    public static string GetRankParam(int index) => Text((int)Math.Round((Math.Pow(1.05, Math.Abs(Value(index))) - 1) * 100));

    public static string GetItemParam(int index) => Texts.GetString(ResourceConst.GetItemTextLabel(Value(index)));

    public static string GetStatueAttributeParam(int index) => Name<StatueAttributeType>(index, ResourceConst.GetStatueAttributeTextLabel);

    public static string GetStatueTypeParam(int index) => Name<StatueType>(index, ResourceConst.GetStatueTypeTextLabel);

    public static string GetSkillTypeParam(int index) => Name<SkillType>(index, ResourceConst.GetSkillTypeTextLabel);

    /// <summary>Whom it is meant for, by the number that all his forms share.</summary>
    public static string GetStatueParam(int index) => Texts.GetString($"{GameConst.StatueNamePrefix}{Value(index)}_01");

    public static string GetBaseAffectText() =>
        current is null ? "" : Texts.GetString(ResourceConst.GetBaesAffectTextLabel(current.Row.baseAffect));

    public static string GetPrvsText() =>
        current is null ? "" : Texts.GetString(ResourceConst.GetAffectConditionLabel((int)current.Row.prvs));

    public static string GetGiveLimitParam() => Text(current?.GiveLimit ?? 0);

    static int Value(int index) => current?.Values.ElementAtOrDefault(index) ?? 0;

    static string Text(int value) => value.ToString(CultureInfo.InvariantCulture);

    static string Name<T>(int index, Func<T, string> label) where T : struct, Enum =>
        EnumUtil.TryParse(Value(index), out T value) ? Texts.GetString(label(value)) : unknownName;
}
