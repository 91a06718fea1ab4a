using System.Collections;
using System.Globalization;
using nietras.SeparatedValues;

namespace Qov;

/// <summary>
/// How all tables of the project are written. Cells have commas between them; quotes enclose what holds a comma or a line break.
/// Lists have blanks between their items, what is yes or no says so, and a line that begins with # is a remark.
/// </summary>
public static class Csv
{
    /// <summary>A line that isn't empty, with its number. A remark is one cell, whatever it holds.</summary>
    /// <param name="Columns">Where each cell begins, counted from 1.</param>
    public readonly record struct Line(int Number, List<string> Cells, List<int> Columns)
    {
        public bool IsRemark => Cells[0].StartsWith('#');
    }

    public static List<Line> Read(string text)
    {
        List<Line> lines = [];
        using var rows = Sep.New(',').Reader(static options =>
            options with { HasHeader = false, Unescape = true, DisableColCountCheck = true }).FromText(text);
        foreach (var row in rows)
        {
            string whole = row.Span.Trim().ToString();
            List<string> cells = [];
            List<int> columns = [];
            if (whole.StartsWith('#'))
                cells.Add(whole);
            else
                for (int i = 0; i < row.ColCount; i++)
                {
                    var cell = row[i].Span.Trim();
                    columns.Add(row.Span.Overlaps(cell, out int start) ? start + 1 : 1);
                    cells.Add(cell.ToString());
                }
            if (cells.Exists(static cell => cell != ""))
                lines.Add(new(row.LineNumberFrom, cells, columns));
        }
        return lines;
    }

    /// <exception cref="FormatException">As below.</exception>
    public static T Value<T>(string cell) => (T)Value(typeof(T), cell);

    /// <param name="item">What the number is a part of.</param>
    /// <exception cref="FormatException">It is no whole number, or none of these.</exception>
    public static int Whole(string number, string item, int least, int most = int.MaxValue)
    {
        int value = Value<int>(number);
        if (value < least)
            throw new FormatException($"'{item}': {value} is too small, at least {least}");
        return value <= most ? value : throw new FormatException($"'{item}': {value} is too large, at most {most}");
    }

    /// <summary>The value of a cell that isn't empty.</summary>
    /// <exception cref="FormatException">It can't be such a value. The message is for the one who wrote the table.</exception>
    /// <param name="own">Reads kinds that only this table knows; null for all others.</param>
    public static object Value(Type type, string cell, Func<Type, string, object?>? own = null)
    {
        if (own?.Invoke(type, cell) is { } known)
            return known;
        if (type == typeof(string))
            return cell;
        if (type == typeof(bool))
            return cell switch { "yes" => true, "no" => false, _ => throw new FormatException($"'{cell}' is neither yes nor no") };
        if (type.IsEnum)
            return Enum.TryParse(type, cell.Replace(' ', ','), out object? named)
                ? named : throw new FormatException($"{type.Name} has no '{cell}'{Spelling.Choose(cell, Enum.GetNames(type))}");
        if (type.IsGenericType)
        {
            var list = (IList)Activator.CreateInstance(type)!;
            foreach (string item in cell.Split(' ', StringSplitOptions.RemoveEmptyEntries))
                list.Add(Value(type.GenericTypeArguments[0], item, own));
            return list;
        }
        try
        {
            return Convert.ChangeType(cell, type, CultureInfo.InvariantCulture);
        }
        catch (OverflowException error)
        {
            throw new FormatException($"'{cell}' is too large", error);
        }
        catch (Exception error) when (error is FormatException or InvalidCastException)
        {
            string kind = Type.GetTypeCode(type) switch
            {
                TypeCode.Object => type.Name,
                TypeCode.Single or TypeCode.Double => "number",
                _ => "whole number",
            };
            throw new FormatException($"'{cell}' is no {kind}", error);
        }
    }
}
