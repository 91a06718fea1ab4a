namespace Qov;

/// <summary>
/// What the title load reads once the resident archives are there, in the order of its numbers: master tables, and what is
/// made from them. Each subsystem adds its own: <c>MasterTables.Steps.Add(8, "skill_data_table", SkillDataTable.Load)</c>.
/// A table whose asset is missing stays unloaded.
/// </summary>
public static class MasterTables
{
    public static NumberedSteps Steps { get; } = new();
}
