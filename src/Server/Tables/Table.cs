/*
 * Turns a table file into a list of objects, one per row, by setting public fields through
 * reflection. Read takes the field names from the first line that is no remark, Row fills one
 * object, and Own parses cells of the game's own types. Nothing is kept between calls, and a name
 * without a field ends the reading with an exception.
 */
using System.Globalization;
using System.Reflection;

namespace Qov.Server;

/// <summary>Reads a table of the world: its first line names the fields that the columns fill.</summary>
public static class Table
{
    public static List<T> Read<T>(string file) where T : new()
    {
        var lines = Csv.Read(File.ReadAllText(file)).FindAll(static line => !line.IsRemark);
        // The names are looked up before the rows, so one that differs from its field even in case
        // fails at once.
        var columns = lines[0].Cells.ConvertAll(name =>
            typeof(T).GetField(name) ?? throw new InvalidDataException($"{file}: {typeof(T).Name} has no {name}"));
        return lines.Skip(1).Select(line =>
        {
            try
            {
                return Row<T>(columns, line.Cells);
            }
            catch (FormatException error)
            {
                throw new InvalidDataException($"{file}, line {line.Number}: {error.Message}", error);
            }
        }).ToList();
    }

    /// <summary>A number that stands above the rows, as "# firstExp = 100".</summary>
    public static int Note(string file, string name)
    {
        // For firstExp the start is 13 characters long, so "# firstExp = 100" leaves "100" to
        // parse; without such a line First throws.
        string start = $"# {name} = ";
        string line = File.ReadLines(file).First(line => line.StartsWith(start, StringComparison.Ordinal));
        return int.Parse(line.AsSpan(start.Length), CultureInfo.InvariantCulture);
    }

    static T Row<T>(List<FieldInfo> columns, List<string> cells) where T : new()
    {
        if (cells.Count != columns.Count)
            throw new FormatException($"{cells.Count} cells under {columns.Count} names");
        // Held as object so that SetValue reaches a struct too: it fills the box, and the cast
        // takes the result out.
        object row = new T();
        for (int i = 0; i < columns.Count; i++)
            if (cells[i] != "")
                columns[i].SetValue(row, Csv.Value(columns[i].FieldType, cells[i], Own));
        return (T)row;
    }

    static object? Own(Type type, string cell)
    {
        if (type == typeof(Reward))
            return Reward.Parse(cell);
        if (type == typeof(Enemy))
            return Enemy.Parse(cell);
        if (type == typeof(Wave))
            return Wave.Parse(cell);
        if (type == typeof(MapGimmickBulletInfo))
            return Hazard.Parse(cell);
        if (type == typeof(Price))
            return Price.Parse(cell);
        if (type == typeof(StartConditionItemInfo))
            return Conditions.Item(cell);
        if (type == typeof(StartConditionInfo))
            return Conditions.Team(cell);
        if (type == typeof(EventPointSettingInfo))
            return Conditions.Score(cell);
        return type == typeof(Mission) ? Mission.Parse(cell) : null;
    }
}
