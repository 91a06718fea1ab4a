namespace Qov;

public enum BuffGroup { none, status_group, effect_group, echo_group, after_group, absol_group }

/// <summary>States that blows and skills of the action battle leave behind for a time.</summary>
public sealed partial class StateAbnormalityTable : Record
{
    public sealed partial class Param : Record
    {
        [Called("buff")] public string id = "";
        public BuffGroup group;

        /// <summary>0 lasts until something takes it away.</summary>
        public float seconds;

        public AbnormalStatusIconType icon;

        /// <summary>What takes its place on the one who comes in for its owner.</summary>
        [Names("buff")] public string nextBuff = "";

        /// <summary>Timelines: as it comes, while it lasts, as it goes.</summary>
        [Names("timeline")] public int frameEventIdIn, frameEventIdLoop, frameEventIdOut;

        /// <summary>What it does, at the level of who gave it.</summary>
        [Names("ability")] public List<string> abilities = [];
    }

    static Dictionary<int, Param> rows = [];

    public List<Param> param = [];

    [MasterTable]
    public static void Use(StateAbnormalityTable table) => rows = table.param.ToDictionary(static row => HashString.Hash(row.id));

    public static IReadOnlyCollection<Param> All => rows.Values;
    public static Param? GetParameter(HashString id) => rows.GetValueOrDefault(id.hash);
}
