/*
 * Finds the abilities that a member's assists bring and tells which of them are awake.
 * CreateAssistAbilityData first counts the assists by type, then looks up the conditions for each
 * valid assist's statue in AssistAbilityConditionTableData and holds them against that count.
 * ActiveAbilities filters the same result, so both answer by one rule.
 */
namespace Qov;

public static partial class AssistStatueAddParamCalculator
{
    /// <summary>An ability that an assist brings, and whether the member's assists together wake it.</summary>
    public readonly record struct AssistAbility(AbilityInfo assistAbilityInfo, bool active);

    public sealed record AssistAbilityData(List<AssistAbility> assistAbilityList, AssistStatueTypeCount typeCountData);

    /// <summary>How many assists there are of each type.</summary>
    public sealed class AssistStatueTypeCount
    {
        /// <summary>
        /// Indexed by the number of the enum value; a type at or past the end has no place here.
        /// </summary>
        readonly int[] typeCount = new int[EnumUtil.GetEnumValuesCount<StatueType>()];

        /// <summary>
        /// Gives the new count, or 0 for a type past the end, which is not counted.
        /// </summary>
        public int AddCount(StatueType type, int add) => (int)type < typeCount.Length ? typeCount[(int)type] += add : 0;
        public int GetTypeCount(StatueType type) => typeCount.ElementAtOrDefault((int)type);
    }

    public static AssistAbilityData CreateAssistAbilityData(IReadOnlyList<StatueInfo>? assistStatueMember)
    {
        // The count has to be whole before the first condition is checked, as one assist's ability
        // may hang on the others.
        var types = CountType(assistStatueMember);
        // A condition whose ability the assist lacks gives no entry. One that asks for 2 of a type
        // where there is 1 gives an entry with active false.
        var abilities =
            from assist in assistStatueMember ?? []
            where assist is { IsValid: true }
            from condition in AssistAbilityConditionTableData.GetParameter(assist.statueId)
            let ability = assist.assistAbilityList.Find(ability => ability.abilityId == condition.assistAbilityId)
            where ability is not null
            select new AssistAbility(ability, CheckAssistAbilityActive(condition, types));
        // The query runs only here, as the list is filled.
        return new([.. abilities], types);
    }

    /// <summary>Those that are awake.</summary>
    public static IEnumerable<AbilityInfo> ActiveAbilities(IReadOnlyList<StatueInfo>? assistStatueMember) =>
        assistStatueMember is not { Count: > 0 } ? [] : CreateAssistAbilityData(assistStatueMember).assistAbilityList
            .Where(static ability => ability.active).Select(static ability => ability.assistAbilityInfo);

    public static AssistStatueTypeCount CountType(IEnumerable<StatueInfo>? assistStatueMember)
    {
        var types = new AssistStatueTypeCount();
        foreach (var assist in assistStatueMember ?? [])
            types.AddCount(assist.statueType, 1);
        return types;
    }

    /// <summary>Its own statue counts among the assists that it asks for.</summary>
    public static bool CheckAssistAbilityActive(AssistAbilityCondition condition, AssistStatueTypeCount typeCount) =>
        condition.assistAbilityCondition.TrueForAll(need => typeCount.GetTypeCount(need.statueType) >= need.count);
}
