using System.Globalization;
using System.Reflection;

namespace Qov.Server;

/// <summary>Something in a table that would fail in play, told where it was written.</summary>
public sealed record Slip(string File, int Line, int Column, string Text)
{
    public override string ToString() => $"{File}({Line},{Column}): {Text}";
}

/// <summary>Reads the world's tables, whose first line names the fields that the columns fill, and knows where each row stands.</summary>
public sealed class TableFiles(string folder)
{
    /// <summary>A cell that isn't empty, and the field that it fills.</summary>
    public sealed record Cell(string File, int Line, int Column, FieldInfo Field, string Text)
    {
        public Slip Slip(string text, string word = "") =>
            new(File, Line, Column + Math.Max(0, Text.IndexOf(word, StringComparison.Ordinal)), text);
    }

    readonly Dictionary<object, Cell> rows = new(ReferenceEqualityComparer.Instance);
    readonly HashSet<Slip> slips = [];

    /// <summary>What could not be read; a cell of it is left as if it were empty.</summary>
    public IReadOnlyCollection<Slip> Slips => slips;

    public List<Cell> Cells { get; } = [];

    /// <summary>The words of lines that could not be read: who names one of them has made no mistake.</summary>
    public HashSet<string> Lost { get; } = [];

    /// <summary>Each row, with its first cell.</summary>
    public IReadOnlyDictionary<object, Cell> Rows => rows;

    /// <summary>In the checkout, tables that clients read too stand in a folder beside.</summary>
    string FileOf(string table)
    {
        string file = Path.Combine(folder, table + ".csv"), shared = Path.Combine(folder, "..", "tables", table + ".csv");
        return !File.Exists(file) && File.Exists(shared) ? Path.GetFullPath(shared) : file;
    }

    public List<T> Read<T>(string table) where T : new()
    {
        string file = FileOf(table);
        List<T> read = [];
        List<FieldInfo?> columns = [];
        foreach (var line in Csv.Read(File.ReadAllText(file)).Where(static line => !line.IsRemark))
            if (columns.Count == 0)
                columns = [.. line.Cells.Select((name, i) => Column<T>(file, line, i, name))];
            else if (Named<T>(file, line, columns.Count) is var named && line.Cells.Count - named.Count != columns.Count)
                Lose(file, line, $"{line.Cells.Count - named.Count} cells under {columns.Count} names");
            else
                read.Add(Row<T>(file, line, [.. columns, .. named]));
        return read;
    }

    void Lose(string file, Csv.Line line, string why)
    {
        int open = line.Cells.FindIndex(static cell => cell.Contains('\n'));
        slips.Add(open < 0
            ? new(file, line.Number, 1, why)
            : new(file, line.Number, line.Columns[open], "a quote begins here, and none ends it"));
        Lost.UnionWith(line.Cells.SelectMany(static cell => cell.Split(' ', ',', ';', '\n')));
    }

    /// <summary>What few rows have stands behind them with its name: "tip=TIPS_04". These are the fields of such cells.</summary>
    List<FieldInfo?> Named<T>(string file, Csv.Line line, int columns)
    {
        List<FieldInfo?> fields = [];
        for (int i = columns; i < line.Cells.Count && line.Cells[i].IndexOf('=') is > 0 and var length; i++)
        {
            fields.Add(Column<T>(file, line, i, line.Cells[i][..length]));
            line.Cells[i] = line.Cells[i][(length + 1)..];
            line.Columns[i] += length + 1;
        }
        return fields;
    }

    /// <summary>Rows by what they are called.</summary>
    /// <param name="complete">Adds to a row what follows from its name.</param>
    public Dictionary<TKey, T> Read<TKey, T>(string table, Func<T, TKey> key, Func<T, T>? complete = null)
        where TKey : notnull where T : class, new()
    {
        var named = new Dictionary<TKey, T>();
        foreach (var row in Read<T>(table))
            if (!named.TryAdd(key(row), complete?.Invoke(row) ?? row))
                Tell(row, $"{key(row)} stands in line {rows[named[key(row)]].Line} already");
        return named;
    }

    /// <summary>Something is wrong with a row that was read.</summary>
    public void Tell(object row, string text) => slips.Add(rows[row].Slip(text));

    /// <summary>A number that stands above the rows, as "# firstExp = 100".</summary>
    public int Note(string table, string name)
    {
        string start = $"# {name} = ";
        string? line = File.ReadLines(FileOf(table)).FirstOrDefault(line => line.StartsWith(start, StringComparison.Ordinal));
        if (int.TryParse(line.AsSpan(line is null ? 0 : start.Length), CultureInfo.InvariantCulture, out int number))
            return number;
        slips.Add(new(FileOf(table), 1, 1, $"a line '{start}100' is missing"));
        return 1;
    }

    FieldInfo? Column<T>(string file, Csv.Line line, int i, string name)
    {
        if (typeof(T).GetField(name) is { } field)
            return field;
        var names = typeof(T).GetFields().Select(static field => field.Name);
        slips.Add(new(file, line.Number, line.Columns[i], $"{typeof(T).Name} has no '{name}'{Spelling.Suggest(name, names)}"));
        return null;
    }

    T Row<T>(string file, Csv.Line line, List<FieldInfo?> columns) where T : new()
    {
        object row = new T();
        for (int i = 0; i < columns.Count; i++)
        {
            if (columns[i] is not { } field || line.Cells[i] == "")
                continue;
            var cell = new Cell(file, line.Number, line.Columns[i], field, line.Cells[i]);
            Cells.Add(cell);
            rows.TryAdd(row, cell);
            try
            {
                field.SetValue(row, Csv.Value(field.FieldType, cell.Text, Own));
            }
            catch (FormatException error)
            {
                string word = error.Message.Split('\'') is [_, var quoted, ..] ? quoted : "";
                slips.Add(cell.Slip(error.Message, word));
            }
        }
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
