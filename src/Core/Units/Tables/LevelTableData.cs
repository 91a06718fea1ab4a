namespace Qov;

/// <summary>How statues grow: the values of their first and last levels. Between them they grow evenly.</summary>
public sealed partial class LevelTableData : Record
{
    public sealed partial class Param : Record
    {
        public string statueId = "";
        public int maxLevel, hp, hpMax, atk, atkMax, def, defMax;

        internal LevelTable[] Rows(int firstExp, int moreExp)
        {
            var rows = new LevelTable[maxLevel];
            for (int i = 0; i < rows.Length; i++)
                rows[i] = new(i + 1, Levels.Begins(i + 1, firstExp, moreExp), At(hp, hpMax, i), At(atk, atkMax, i), At(def, defMax, i));
            return rows;
        }

        int At(int from, int to, int step) => from + (int)((long)(to - from) * step / Math.Max(1, maxLevel - 1));
    }

    static Dictionary<string, LevelTable[]> tables = [];

    /// <summary>The experience that the second level takes, and how much more each further one does.</summary>
    public int firstExp, moreExp;

    public List<Param> paramList = [];

    public static LevelTable[]? Of(string statueId) => tables.GetValueOrDefault(statueId);

    public static void Use(LevelTableData table) =>
        tables = table.paramList.ToDictionary(static row => row.statueId, row => row.Rows(table.firstExp, table.moreExp));
}
