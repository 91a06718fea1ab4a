namespace Qov;

/// <summary>Which assists a member must have together for an assist's ability to wake.</summary>
public sealed partial class AssistAbilityConditionTableData : Record
{
    /// <summary>One ability: so many assists of each of these types.</summary>
    public sealed partial class AbilityConditionTable : Record
    {
        [Names("statue")] public string statueId = "";
        [Names("ability")] public string assistAbilityId = "";
        public List<StatueType> statueTypes = [];
        public List<int> counts = [];
    }

    static ILookup<string, AssistAbilityCondition> table = Index(null);

    public List<AbilityConditionTable> paramList = [];

    [MasterTable("assist_ability_condition_table")]
    public static void Use(AssistAbilityConditionTableData? loaded) => table = Index(loaded);

    /// <summary>Empty for a statue whose assist abilities ask for nothing that is known.</summary>
    public static IEnumerable<AssistAbilityCondition> GetParameter(string statueId) => table[statueId];

    static ILookup<string, AssistAbilityCondition> Index(AssistAbilityConditionTableData? table) =>
        (table?.paramList ?? []).ToLookup(static row => row.statueId,
        static row => new AssistAbilityCondition(row.assistAbilityId,
            [.. row.statueTypes.Zip(row.counts, static (type, count) => new CondData(type, count))]));
}

/// <summary>All of these conditions must hold; without any the ability is always awake.</summary>
public sealed record AssistAbilityCondition(string assistAbilityId, List<CondData> assistAbilityCondition);
