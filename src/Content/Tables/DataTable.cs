/*
 * Finds the record class that a table names, creates it and lets the RecordTable fill it, with
 * ReadFloats as the reader for types made of floats. Problems are collected with their place in
 * the file.
 */
namespace Qov.Content;

/// <summary>Reads a table into the class that its first line names.</summary>
public static class DataTable
{
    /// <param name="table">Knows where each row stands.</param>
    public static Record? Read(string file, string source, Problems problems, out RecordTable table)
    {
        // Both callbacks have to be there before Fill runs.
        table = new RecordTable(source)
        {
            Tell = (line, problem) => problems.Add(new Place(file, line), "table", problem),
            ReadValue = ReadFloats,
        };
        string className = table.ClassName;
        var types = GameClasses.Assemblies.SelectMany(static assembly => assembly.GetTypes());
        // Compares the bare name without its namespace; the first match counts.
        if (types.FirstOrDefault(type => type.Name == className && type.IsSubclassOf(typeof(Record))) is not { } type
            || !RecordTable.CanFill(type))
        {
            problems.Add(new Place(file), "table", className == ""
                ? "the first line must name the table's class: # TutorialFlagTable"
                : $"there is no record class '{className}' with a list of records");
            return null;
        }
        var record = (Record)Activator.CreateInstance(type)!;
        table.Fill(record);
        return record;
    }

    /// <summary>Vectors and colours.</summary>
    static object? ReadFloats(Type type, string cell)
    {
        // Null means that the type isn't handled here; a bad cell throws instead, with the
        // reader's explanation.
        if (!ValueReader.IsFloats(type))
            return null;
        return ValueReader.Read(type, cell, out string problem) is float[] floats
            ? ValueReader.FromFloats(type, floats) : throw new FormatException(problem);
    }
}
