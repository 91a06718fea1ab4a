using System.Collections;
using System.Globalization;
using System.Reflection;
using System.Text;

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
        var rows = Split(source);
        string name = rows is [{ Cells: [var first, ..] }, ..] && first.StartsWith('#') ? first[1..].Trim() : "";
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
        foreach (var (line, cells) in rows.Skip(1))
        {
            if (cells[0].StartsWith('#'))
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
            object row = Activator.CreateInstance(rowType)!;
            for (int i = 0; i < Math.Min(cells.Count, columns.Length); i++)
                if (columns[i] is { } field && cells[i].Length > 0)
                    Set(row, field, cells[i], line);
            items.Add(row);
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
            var item = field.FieldType.IsGenericType ? field.FieldType.GetGenericArguments()[0] : null;
            if (item is null)
            {
                if (Value(field.FieldType, text, field.Name, line) is { } value)
                    field.SetValue(owner, value);
                return;
            }
            var list = (IList)Activator.CreateInstance(field.FieldType)!;
            foreach (string word in text.Split(' ', StringSplitOptions.RemoveEmptyEntries))
                list.Add(Value(item, word, field.Name, line));
            field.SetValue(owner, list);
        }

        object? Value(Type type, string text, string name, int line)
        {
            if (type == typeof(bool) && text is "1" or "0")
                return text == "1";
            if (type == typeof(int) && text.StartsWith('@'))
                return GwSystem.GwFrameWork.HashString.Hash(text.AsSpan(1));
            if (!ValueReader.IsPlain(type))
                problems.Add(new Place(file, line), "table", $"{name}: a table can't hold a {type.Name}");
            else if (ValueReader.Read(type, text, out string problem) is { } value)
                return type.IsEnum ? Enum.ToObject(type, value) : Convert.ChangeType(value, type, CultureInfo.InvariantCulture);
            else
                problems.Add(new Place(file, line), "table", $"{name}: {problem}");
            return null;
        }
    }

    static IEnumerable<FieldInfo> FieldsOf(Type type) => type.GetFields(BindingFlags.Instance | BindingFlags.Public);

    static Type? RowType(Type type) =>
        type.IsGenericType && type.GetGenericTypeDefinition() == typeof(List<>) && typeof(Record).IsAssignableFrom(type.GetGenericArguments()[0]) ? type.GetGenericArguments()[0] : null;

    /// <summary>The rows that aren't empty, with their line numbers. Quotes enclose what has commas or line breaks, "" is a quote.</summary>
    static List<(int Line, List<string> Cells)> Split(string source)
    {
        var rows = new List<(int Line, List<string> Cells)>();
        var cells = new List<string>();
        var cell = new StringBuilder();
        bool isQuoted = false;
        int line = 1, start = 1;
        for (int i = 0; i <= source.Length; i++)
        {
            char letter = i < source.Length ? source[i] : '\n';
            if (letter == '\n')
                line++;
            if (isQuoted && i < source.Length)
            {
                if (letter != '"')
                    cell.Append(letter);
                else if (i + 1 < source.Length && source[i + 1] == '"')
                    cell.Append(source[++i]);
                else
                    isQuoted = false;
            }
            else if (letter == '"')
                isQuoted = true;
            else if (letter is ',' or '\n' && !(cells.Count == 0 && letter == ',' && cell.Length > 0 && cell[0] == '#'))
            {
                cells.Add(cell.ToString().Trim());
                cell.Clear();
                if (letter == ',')
                    continue;
                if (cells.Exists(static text => text.Length > 0))
                    rows.Add((start, cells));
                (cells, start) = ([], line);
            }
            else
                cell.Append(letter);
        }
        return rows;
    }
}
