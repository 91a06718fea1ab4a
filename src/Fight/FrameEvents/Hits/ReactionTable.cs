namespace Qov;

/// <summary>Which action set a hit leads to. Small figures fall in their own way.</summary>
public sealed partial class ReactionTable : Record
{
    /// <summary>The answer to a hit. Where there is none, nothing moves.</summary>
    public sealed partial class ParamItem : Record
    {
        public AttackReactionType reactionType;

        /// <summary>How it is found: Default, Armor or ArmorType2.</summary>
        public HitReceiver.Status receiveStatus;

        [Names("action set")] public string actionSetName = "";
        public int actionSetEntryId;

        /// <summary>The figure beside a main character vanishes instead.</summary>
        public bool wexelVanish;
    }

    static readonly Dictionary<(DamageRactionTableType, AttackReactionType, HitReceiver.Status), ParamItem> answers = [];

    public List<ParamItem> param = [];

    [MasterTable("reaction_table_normal")]
    public static void UseNormal(ReactionTable table) => Use(DamageRactionTableType.DMG_REACT_TYPE_NORMAL, table);

    [MasterTable("reaction_table_mini")]
    public static void UseMini(ReactionTable table) => Use(DamageRactionTableType.DMG_REACT_TYPE_MINI, table);

    [MasterTable("reaction_table_mini_no_blow")]
    public static void UseMiniNoBlow(ReactionTable table) => Use(DamageRactionTableType.DMG_REACT_TYPE_MINI_NO_BLOW, table);

    public static void Use(DamageRactionTableType type, ReactionTable table)
    {
        foreach (var row in table.param)
            answers[(type, row.reactionType, row.receiveStatus)] = row;
    }

    /// <summary>None for whom the hit goes through.</summary>
    public static ParamItem? GetReactionParam(DamageRactionTableType type, HitReceiver.Status status, AttackReactionType reaction) =>
        answers.GetValueOrDefault((type, reaction, status switch
        {
            HitReceiver.Status.Counter or HitReceiver.Status.CounterType2 => HitReceiver.Status.Default,
            _ => status,
        }));
}
