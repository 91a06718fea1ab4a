namespace Qov.dtbattle;

/// <summary>How types of units stand to each other: a row for each pair of an attacker's and a receiver's type.</summary>
public sealed partial class DtStatueAffinityTable : Record
{
    public sealed partial class AffinityParam : Record
    {
        public StatueType attacker, receiver;

        /// <summary>The attacker's standing.</summary>
        public StatueTypeAffinity statueTypeAffinity = StatueTypeAffinity.Even;

        /// <summary>
        /// By battle mode: the damage of a player's and of an enemy's attack in percent, and what it takes from the resistance to buffs.
        /// </summary>
        public List<int> playerPercent = [], enemyPercent = [], buffResist = [];

        public int GetDamagePercent(ControllerType attackerSide, BattleMode mode) =>
            (attackerSide == ControllerType.Player ? playerPercent : enemyPercent).ElementAtOrDefault(Math.Max((int)mode, 0));
    }

    static Dictionary<(StatueType, StatueType), AffinityParam> pairs = [];

    public List<AffinityParam> param = [];

    [MasterTable("dtbattle_statue_affinity_table")]
    public static void Use(DtStatueAffinityTable table) => pairs = table.param.ToDictionary(static row => (row.attacker, row.receiver));

    public static AffinityParam? GetParameter(StatueType attackerStatueType, StatueType receiverStatueType) =>
        pairs.GetValueOrDefault((attackerStatueType, receiverStatueType));

    public static StatueTypeAffinity GetAffinity(StatueType own, StatueType other) =>
        GetParameter(own, other)?.statueTypeAffinity ?? StatueTypeAffinity.Even;

    public static int GetBuffResistParam(StatueType attackerStatueType, StatueType receiverStatueType, BattleMode mode) =>
        GetParameter(attackerStatueType, receiverStatueType)?.buffResist.ElementAtOrDefault(Math.Max((int)mode, 0)) ?? 0;
}
