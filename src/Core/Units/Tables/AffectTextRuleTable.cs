namespace Qov;

/// <summary>Which text tells of which kind of effect. Sorted texts tell them in the order of this table.</summary>
public sealed partial class AffectTextRuleTable : Record
{
    public sealed partial class Param : Record
    {
        public BaseAffectType baseAffect;

        /// <summary>Text labels: the usual one, and one for a first value below 0 where that needs other words.</summary>
        [Names("text")] public string text = "", textBelowZero = "";
    }

    static Dictionary<BaseAffectType, (Param Row, int Place)> rows = [];

    public List<Param> param = [];

    [MasterTable]
    public static void Use(AffectTextRuleTable table) =>
        rows = table.param.Index().ToDictionary(static row => row.Item.baseAffect, static row => (row.Item, row.Index));

    /// <summary>A kind of effect without a rule is told by its name alone.</summary>
    internal static string GetLabel(BaseAffectType type, int firstValue)
    {
        if (!rows.TryGetValue(type, out var rule))
            return ResourceConst.GetBaesAffectTextLabel(type);
        return firstValue < 0 && rule.Row.textBelowZero != "" ? rule.Row.textBelowZero : rule.Row.text;
    }

    internal static int GetPlace(BaseAffectType type) => rows.TryGetValue(type, out var rule) ? rule.Place : int.MaxValue;
}
