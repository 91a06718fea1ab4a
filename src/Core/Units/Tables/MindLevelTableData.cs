namespace Qov;

/// <summary>The experience that minds need, by their rarity.</summary>
public sealed partial class MindLevelTableData : Record
{
    public sealed partial class Param : Record
    {
        public int rare, maxLevel;

        /// <summary>The experience that the second level takes, and how much more each further one does.</summary>
        public int firstExp, moreExp;
    }

    static Dictionary<int, MindLevelTable[]> tables = [];

    public List<Param> paramList = [];

    public static MindLevelTable[]? Of(int rarity) => tables.GetValueOrDefault(rarity);

    [MasterTable("mind_level_table")]
    public static void Use(MindLevelTableData table) => tables = table.paramList.ToDictionary(static row => row.rare,
        static row =>
            Enumerable.Range(1, row.maxLevel).Select(level =>
            new MindLevelTable(level, LevelCurve.Begins(level, row.firstExp, row.moreExp))).ToArray());
}
