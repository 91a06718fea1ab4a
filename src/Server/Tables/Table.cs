using System.Collections;
using System.Globalization;
using System.Reflection;

namespace Qov.Server;

/// <summary>Reads a table of the world: comma-separated, its first line names the fields that the columns fill.</summary>
public static class Table
{
    public static List<T> Read<T>(string file) where T : new()
    {
        var lines = File.ReadLines(file).Select((text, i) => (text, number: i + 1)).Where(static line => line.text != "" && !line.text.StartsWith('#')).ToList();
        var columns = Split(lines[0].text).Select(name => typeof(T).GetField(name) ?? throw new InvalidDataException($"{file}: {typeof(T).Name} has no {name}")).ToList();
        return lines.Skip(1).Select(line =>
        {
            try
            {
                return Row<T>(columns, Split(line.text));
            }
            catch (Exception error) when (error is FormatException or ArgumentException or OverflowException)
            {
                throw new InvalidDataException($"{file}, line {line.number}: {error.Message}", error);
            }
        }).ToList();
    }

    static T Row<T>(List<FieldInfo> columns, List<string> cells) where T : new()
    {
        if (cells.Count != columns.Count)
            throw new FormatException($"{cells.Count} cells under {columns.Count} names");
        object row = new T();
        for (int i = 0; i < columns.Count; i++)
            if (cells[i] != "")
                columns[i].SetValue(row, Value(columns[i].FieldType, cells[i]));
        return (T)row;
    }

    /// <summary>Lists have blanks between their items.</summary>
    static object Value(Type type, string text)
    {
        if (type.IsEnum)
            return Enum.Parse(type, text);
        if (type == typeof(bool))
            return text == "yes";
        if (type == typeof(Reward))
            return Reward.Parse(text);
        if (!type.IsGenericType)
            return Convert.ChangeType(text, type, CultureInfo.InvariantCulture);
        var list = (IList)Activator.CreateInstance(type)!;
        foreach (string item in text.Split(' '))
            list.Add(Value(type.GenericTypeArguments[0], item));
        return list;
    }

    /// <summary>Cells with a comma stand in quotes.</summary>
    static List<string> Split(string line)
    {
        List<string> cells = [];
        for (int start = 0; start <= line.Length;)
        {
            bool quoted = start < line.Length && line[start] == '"';
            int end = quoted ? line.IndexOf("\",", start + 1, StringComparison.Ordinal) : line.IndexOf(',', start);
            if (end < 0)
                end = quoted ? line.Length - 1 : line.Length;
            cells.Add(line[(start + (quoted ? 1 : 0))..end].Trim());
            start = end + (quoted ? 2 : 1);
        }
        return cells;
    }
}
