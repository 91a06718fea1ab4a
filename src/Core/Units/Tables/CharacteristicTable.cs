namespace Qov;

/// <summary>What a unit is by nature, and whom that makes it hit harder.</summary>
public sealed partial class CharacteristicTable : Record
{
    public sealed partial class Param : Record
    {
        /// <summary>The characteristic itself, the one that it is strong against, and the one that it is weak against.</summary>
        [Called("characteristic")] public int id;
        [Names("characteristic")] public int strongId, weakId;

        /// <summary>The additional damage in percent, from the first level on.</summary>
        public List<int> percent = [];
    }

    /// <summary>A characteristic as a unit has it.</summary>
    public readonly record struct Affect(Param Row, int Level)
    {
        public int Id => Row.id;
        public int StrongId => Row.strongId;
        public int WeakId => Row.weakId;
        public int GetParameter() => Row.percent.Count == 0 ? 0 : Row.percent[Math.Clamp(Level, 1, Row.percent.Count) - 1];
    }

    static Dictionary<int, Param> rows = [];

    static int LevelMax => SystemConfigManager.Instance?.SystemConfig?.characteristicLevelUpperLimit ?? int.MaxValue;

    public List<Param> param = [];

    [MasterTable("characteristic_data")]
    public static void Use(CharacteristicTable table) => rows = table.param.ToDictionary(static row => row.id);

    /// <summary>One for each characteristic; levels of the same one add up, as far as they may.</summary>
    public static List<Affect> GetAffectList(List<CharacteristicInfo> characteristicList)
    {
        var affects = new List<Affect>(characteristicList.Count);
        foreach (var has in characteristicList)
            Add(affects, has);
        return affects;
    }

    /// <summary>With those that minds add.</summary>
    public static List<Affect> EquipMindAffectList(List<Affect> affectList, IEnumerable<MindInfo> mindList)
    {
        foreach (var mind in mindList)
            foreach (var has in mind.characteristicList)
                Add(affectList, has);
        return affectList;
    }

    static void Add(List<Affect> affects, CharacteristicInfo has)
    {
        if (!rows.TryGetValue(has.id, out var row))
            return;
        int at = 0;
        while (at < affects.Count && affects[at].Row != row)
            at++;
        if (at == affects.Count)
            affects.Add(new(row, 0));
        affects[at] = new(row, Math.Min(affects[at].Level + has.level, LevelMax));
    }
}
