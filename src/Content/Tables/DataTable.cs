using System.Collections;
using System.Reflection;

namespace Qov.Content;

/// <summary>
/// Reads a CSV table into the record class that its first line names, as <c># TutorialFlagTable</c>. The next line names the fields of a
/// row; lists have their items with blanks between them. Fields of the table itself may stand before that, as <c># name = value</c>.
/// A class with several lists names each before its rows, as <c># buffList</c>. Where a number stands for a name, @ and the name will do.
/// Few rows with many fields read better turned, a field to a line: <c># DtBattleDamageParam, turned</c>.
/// </summary>
public static class DataTable
{
    public static Record? Read(string file, string source, Problems problems)
    {
        var rows = Csv.Read(source);
        string name = rows is [{ IsRemark: true } first, ..] ? first.Cells[0][1..].Trim() : "";
        bool isTurned = name.EndsWith(", turned", StringComparison.Ordinal);
        if (isTurned)
            name = name[..^", turned".Length];
        var type = GameClasses.Assemblies.SelectMany(assembly => assembly.GetTypes()).FirstOrDefault(type => type.Name == name && typeof(Record).IsAssignableFrom(type));
        if (type is null || FieldsOf(type).FirstOrDefault(field => RowType(field.FieldType) is not null) is not { } list)
        {
            problems.Add(new Place(file), "table", name.Length == 0 ? "the first line must name the table's class: # TutorialFlagTable" : $"there is no record class '{name}' with a list of records");
            return null;
        }
        var table = (Record)Activator.CreateInstance(type)!;
        var items = (IList)list.GetValue(table)!;
        var rowType = RowType(list.FieldType)!;
        FieldInfo?[]? columns = null;
        foreach (var row in rows.Skip(1))
        {
            var (line, cells) = row;
            if (row.IsRemark)
            {
                string[] pair = cells[0][1..].Split('=', 2, StringSplitOptions.TrimEntries);
                if (FieldsOf(type).FirstOrDefault(field => field.Name == pair[0] && RowType(field.FieldType) is not null) is { } next)
                    (items, rowType, columns) = ((IList)next.GetValue(table)!, RowType(next.FieldType)!, null);
                if (pair.Length == 2 && FieldsOf(type).FirstOrDefault(field => field.Name == pair[0]) is { } field)
                    Set(table, field, pair[1], line);
                continue;
            }
            if (isTurned)
            {
                if (FieldOf(cells[0], line) is { } field)
                    for (int i = 1; i < cells.Count; i++)
                    {
                        if (i > items.Count)
                            items.Add(Activator.CreateInstance(rowType)!);
                        Set(items[i - 1]!, field, cells[i], line);
                    }
                continue;
            }
            if (columns is null)
            {
                columns = [.. cells.Select(cell => FieldOf(cell, line))];
                continue;
            }
            if (cells.Count > columns.Length)
                problems.Add(new Place(file, line), "table", $"{cells.Count} cells under {columns.Length} names");
            object item = Activator.CreateInstance(rowType)!;
            for (int i = 0; i < Math.Min(cells.Count, columns.Length); i++)
                if (columns[i] is { } field && cells[i].Length > 0)
                    Set(item, field, cells[i], line);
            items.Add(item);
        }
        return table;

        FieldInfo? FieldOf(string name, int line)
        {
            var fields = FieldsOf(rowType);
            var field = fields.FirstOrDefault(field => field.Name == name);
            if (field is null)
                problems.Add(new Place(file, line), "table", $"{rowType.Name} has no field '{name}'{Problems.Suggest(name, fields.Select(field => field.Name))}");
            return field;
        }

        void Set(object owner, FieldInfo field, string text, int line)
        {
            try
            {
                field.SetValue(owner, Csv.Value(field.FieldType, text, Value));
            }
            catch (FormatException error)
            {
                problems.Add(new Place(file, line), "table", $"{field.Name}: {error.Message}");
            }
        }
    }

    /// <summary>Names that stand as their hashes, vectors and colours.</summary>
    static object? Value(Type type, string text)
    {
        if (type == typeof(int) && text.StartsWith('@'))
            return GwSystem.GwFrameWork.HashString.Hash(text.AsSpan(1));
        if (!ValueReader.IsFloats(type))
            return null;
        return ValueReader.Read(type, text, out string problem) is float[] floats ? ValueReader.FromFloats(type, floats) : throw new FormatException(problem);
    }

    static IEnumerable<FieldInfo> FieldsOf(Type type) => type.GetFields(BindingFlags.Instance | BindingFlags.Public);

    static Type? RowType(Type type) =>
        type.IsGenericType && type.GetGenericTypeDefinition() == typeof(List<>) && typeof(Record).IsAssignableFrom(type.GetGenericArguments()[0]) ? type.GetGenericArguments()[0] : null;
}
