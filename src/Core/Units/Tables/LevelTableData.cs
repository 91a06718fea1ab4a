namespace Qov;

/// <summary>How statues grow: the values of their first and last levels. Between them they grow evenly.</summary>
public sealed partial class LevelTableData : Record
{
    public sealed partial class Param : Record
    {
        [Names("statue")] public string statueId = "";
        public int maxLevel, hp, hpMax, atk, atkMax, def, defMax;

        internal LevelTable[] Rows(int firstExp, int moreExp)
        {
            var rows = new LevelTable[maxLevel];
            for (int level = 1; level <= maxLevel; level++)
                rows[level - 1] = new(level, LevelCurve.Begins(level, firstExp, moreExp), At(level, hp, hpMax), At(level, atk, atkMax),
                    At(level, def, defMax));
            return rows;
        }

        int At(int level, int first, int last) => LevelCurve.At(level, maxLevel, first, last);
    }

    static Dictionary<string, LevelTable[]> tables = [];

    /// <summary>The experience that the second level takes, and how much more each further one does.</summary>
    public int firstExp, moreExp;

    public List<Param> paramList = [];

    public static LevelTable[]? Of(string statueId) => tables.GetValueOrDefault(statueId);

    [MasterTable("statue_level_table")]
    public static void Use(LevelTableData table) =>
        tables = table.paramList.ToDictionary(static row => row.statueId, row => row.Rows(table.firstExp, table.moreExp));
}
