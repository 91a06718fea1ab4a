namespace Qov;

/// <summary>
/// Marks the method that takes a table in when the title loads. The table is called like its record, SkillDataTable like
/// skill_data_table.csv, unless another name is given.
/// </summary>
[AttributeUsage(AttributeTargets.Method)]
public sealed class MasterTableAttribute(string file = "") : Attribute
{
    public string File => file;
}

/// <summary>Gets all tables of a project, from the list that is generated for it.</summary>
public interface ITables
{
    void Add<T>(string file, Action<T> use) where T : Record, new();
}
