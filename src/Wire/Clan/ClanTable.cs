namespace Qov;

/// <summary>What each of a clan's levels needs and brings.</summary>
public sealed partial class ClanTable : Record
{
    public sealed partial class Param : Record
    {
        public int level;

        /// <summary>The points since level 1 with which it begins.</summary>
        public int exp;

        [Names("right of a clan")] public string function_Id = "";
        [Names("text")] public string function_Text = "";
    }

    static readonly Dictionary<int, Param> rows = [];

    public List<Param> paramList = [];

    /// <summary>Of two rows with one level the first counts.</summary>
    [MasterTable]
    public static void Use(ClanTable table)
    {
        rows.Clear();
        foreach (var row in table.paramList)
            rows.TryAdd(row.level, row);
    }

    public static Param? GetParameter(int level) => rows.GetValueOrDefault(level);
}
