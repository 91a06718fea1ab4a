namespace Qov;

/// <summary>What a clan can put up in its town, and the towns that it can choose.</summary>
public sealed partial class ClanObjectTable : Record
{
    public sealed partial class Param : Record
    {
        /// <summary>Its icon is that of the item with the same number.</summary>
        [Names("thing for a town")] public int clanObjectId;

        public int clanObjectType;

        /// <summary>The place that it needs: 1 a small, 2 a large one.</summary>
        public int clanObjectSize;

        /// <summary>An object's model, or the first word of a town's scenes.</summary>
        [Names("figure or town")] public string clanObjectmodel = "";

        public int clanObjectIcon, clanObjectAbility;
        [Names("text")] public string clanObjectTitle = "", clanObjectText = "";
    }

    static readonly Dictionary<int, Param> rows = [];

    public List<Param> paramList = [];

    /// <summary>Of two rows with one number the first counts.</summary>
    [MasterTable]
    public static void Use(ClanObjectTable table)
    {
        rows.Clear();
        foreach (var row in table.paramList)
            rows.TryAdd(row.clanObjectId, row);
    }

    public static Param? GetParameter(int id) => rows.GetValueOrDefault(id);
}
