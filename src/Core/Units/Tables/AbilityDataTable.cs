namespace Qov;

/// <summary>What abilities are called and which effects they have. The turn-based battle has a table of its own.</summary>
public sealed partial class AbilityDataTable : Record
{
    /// <summary>One effect of an ability; several rows make up one with several.</summary>
    public sealed partial class Param : Record
    {
        [Called("ability", Often = true)] public string abilityId = "";
        [Names("effect of an ability")] public string affectId = "";

        /// <summary>How often it works in a battle; -1 for always.</summary>
        public int giveLimit = -1;

        /// <summary>The effect's values at the first and at the tenth level, up to eight of them.</summary>
        public List<int> paramLv1 = [], paramLv10 = [];
    }

    static readonly Dictionary<(string, int), List<(AbilityInfo.AbilityParam, int[])>> effects = [];
    static ILookup<string, Param> action = Index(null), turn = Index(null);

    public List<Param> paramList = [];

    [MasterTable]
    public static void UseInActionBattles(AbilityDataTable table)
    {
        action = Index(table);
        effects.Clear();
    }

    [MasterTable("dtbattle_ability_data_table")]
    public static void UseInTurnBattles(AbilityDataTable table) => turn = Index(table);

    /// <summary>An empty record for an ability that the table doesn't know.</summary>
    public static AbilityInfo GetParametor(string abilityId) => Fill(new AbilityInfo(), abilityId, action);

    /// <summary>
    /// With their values at a level. Only to be read: in the middle of a fight by hand buffs ask for the same ones again and again.
    /// </summary>
    public static List<(AbilityInfo.AbilityParam effect, int[] values)> EffectsOf(string abilityId, int level) =>
        effects.TryGetValue((abilityId, level), out var known) ? known : effects[(abilityId, level)] = MakeEffects(abilityId, level);

    static List<(AbilityInfo.AbilityParam, int[])> MakeEffects(string abilityId, int level) =>
        GetParametor(abilityId).abilityParamList.ConvertAll(effect => (effect, effect.GetValues(level)));

    public static DtAbilityInfo GetDtParametor(string abilityId) => Fill(new DtAbilityInfo(), abilityId, turn);

    static ILookup<string, Param> Index(AbilityDataTable? table) => (table?.paramList ?? []).ToLookup(static row => row.abilityId);

    static T Fill<T>(T ability, string abilityId, ILookup<string, Param> table) where T : AbilityInfo
    {
        if (!string.IsNullOrEmpty(abilityId) && table.Contains(abilityId))
        {
            ability.abilityId = abilityId;
            ability.abilityName = $"{abilityId}_NAME";
            ability.abilityParamList = [.. table[abilityId].Select(Effect)];
        }
        return ability;
    }

    static AbilityInfo.AbilityParam Effect(Param row) => new()
    {
        affectId = row.affectId,
        giveLimit = row.giveLimit,
        paramListLv1_0 = row.paramLv1.ElementAtOrDefault(0),
        paramListLv10_0 = row.paramLv10.ElementAtOrDefault(0),
        paramListLv1_1 = row.paramLv1.ElementAtOrDefault(1),
        paramListLv10_1 = row.paramLv10.ElementAtOrDefault(1),
        paramListLv1_2 = row.paramLv1.ElementAtOrDefault(2),
        paramListLv10_2 = row.paramLv10.ElementAtOrDefault(2),
        paramListLv1_3 = row.paramLv1.ElementAtOrDefault(3),
        paramListLv10_3 = row.paramLv10.ElementAtOrDefault(3),
        paramListLv1_4 = row.paramLv1.ElementAtOrDefault(4),
        paramListLv10_4 = row.paramLv10.ElementAtOrDefault(4),
        paramListLv1_5 = row.paramLv1.ElementAtOrDefault(5),
        paramListLv10_5 = row.paramLv10.ElementAtOrDefault(5),
        paramListLv1_6 = row.paramLv1.ElementAtOrDefault(6),
        paramListLv10_6 = row.paramLv10.ElementAtOrDefault(6),
        paramListLv1_7 = row.paramLv1.ElementAtOrDefault(7),
        paramListLv10_7 = row.paramLv10.ElementAtOrDefault(7),
    };
}
