namespace Qov;

/// <summary>How types of statues stand to each other in the action battle. Pairs that aren't here are even.</summary>
public sealed partial class StatueAffinityTable : Record
{
    public sealed partial class AffinityParam : Record
    {
        public StatueType attacker, receiver;

        /// <summary>The attacker's standing.</summary>
        public StatueTypeAffinity statueTypeAffinity = StatueTypeAffinity.Even;

        /// <summary>In quests, against players, and where minds alone fight against players.</summary>
        public List<int> damagePercent = [];

        public int GetDamagePercent(int index) => index >= 0 && index < damagePercent.Count ? damagePercent[index] : 100;
    }

    static Dictionary<(StatueType, StatueType), AffinityParam> pairs = [];

    public List<AffinityParam> param = [];

    [MasterTable]
    public static void Use(StatueAffinityTable table) => pairs = table.param.ToDictionary(static row => (row.attacker, row.receiver));

    public static AffinityParam? GetParameter(StatueType attacker, StatueType receiver) => pairs.GetValueOrDefault((attacker, receiver));
}
