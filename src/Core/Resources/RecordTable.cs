using System.Collections;
using System.Reflection;

namespace Qov;

/// <summary>
/// Reads a CSV table into its record. The first line names the record's class, as <c># TutorialFlagTable</c>, the next one the fields of a
/// row. Fields of the table itself may stand before that, as <c># name = value</c>. A class with several lists names each before its rows,
/// as <c># buffList</c>. Where a number stands for a name, @ and the name will do. Few rows with many fields read better turned, a field to
/// a line: <c># DtBattleDamageParam, turned</c>. A record within a row has columns of its own, as <c>retire.condition</c>.
/// </summary>
public sealed class RecordTable
{
    const string turned = ", turned";

    readonly List<Csv.Line> lines;
    readonly bool isTurned;

    public RecordTable(string source)
    {
        lines = Csv.Read(source);
        if (lines is not [{ IsRemark: true } first, ..])
            return;
        ClassName = first.Cells[0][1..].Trim();
        isTurned = ClassName.EndsWith(turned, StringComparison.Ordinal);
        if (isTurned)
            ClassName = ClassName[..^turned.Length];
    }

    /// <summary>Empty if the first line names none.</summary>
    public string ClassName { get; } = "";

    /// <summary>Where each row stands.</summary>
    public Dictionary<object, int> Lines { get; } = new(ReferenceEqualityComparer.Instance);

    /// <summary>Each cell that isn't empty, with the field that it fills.</summary>
    public List<(FieldInfo Field, string Text, int Line)> Cells { get; } = [];

    /// <summary>Hears of each mistake, with the number of its line.</summary>
    public Action<int, string> Tell { get; init; } = static (line, problem) => throw new InvalidDataException($"line {line}: {problem}");

    /// <summary>Reads kinds of values that tables don't know by themselves; null for all others.</summary>
    public Func<Type, string, object?> ReadValue { get; init; } = static (_, _) => null;

    /// <summary>False for a class that has no list of records to fill.</summary>
    public static bool CanFill(Type type) => ListsOf(type).Any();

    public void Fill(Record table)
    {
        var rows = new Rows(this, table, ListsOf(table.GetType()).First());
        foreach (var line in lines.Skip(1))
        {
            if (!line.IsRemark)
                rows.Add(line, isTurned);
            else if (ListsOf(table.GetType()).FirstOrDefault(list => list.Name == line.Cells[0][1..].Trim()) is { } next)
                rows = new(this, table, next);
            else if (line.Cells[0][1..].Split('=', 2, StringSplitOptions.TrimEntries) is [var name, var value]
                && table.GetType().GetField(name) is { } field)
                Set(table, field, value, line.Number);
        }
    }

    static IEnumerable<FieldInfo> ListsOf(Type type) => type.GetFields().Where(static field => RowType(field) is not null);

    static Type? RowType(FieldInfo field) =>
        field.FieldType is { IsGenericType: true } list && list.GenericTypeArguments[0].IsSubclassOf(typeof(Record))
            ? list.GenericTypeArguments[0] : null;

    void Set(object owner, FieldInfo field, string cell, int line)
    {
        Cells.Add((field, cell, line));
        try
        {
            field.SetValue(owner, Csv.Value(field.FieldType, cell, Value));
        }
        catch (FormatException error)
        {
            Tell(line, $"{field.Name}: {error.Message}");
        }
    }

    object? Value(Type type, string cell) =>
        type == typeof(int) && cell.StartsWith('@') ? HashString.Hash(cell.AsSpan(1)) : ReadValue(type, cell);

    /// <summary>The rows of one list.</summary>
    sealed class Rows(RecordTable owner, Record table, FieldInfo list)
    {
        readonly IList items = (IList)list.GetValue(table)!;
        readonly Type rowType = RowType(list)!;
        List<(FieldInfo? Within, FieldInfo Field)?>? columns;

        public void Add(Csv.Line line, bool isTurned)
        {
            if (isTurned)
                AddField(line);
            else if (columns is null)
                columns = line.Cells.ConvertAll(name => ColumnOf(name, line.Number));
            else
                AddRow(line, columns);
        }

        void AddRow(Csv.Line line, List<(FieldInfo? Within, FieldInfo Field)?> fields)
        {
            if (line.Cells.Count != fields.Count)
                owner.Tell(line.Number, $"{line.Cells.Count} cells under {fields.Count} names");
            object row = Activator.CreateInstance(rowType)!;
            foreach (var (column, cell) in fields.Zip(line.Cells))
                if (column is var (within, field) && cell != "")
                    owner.Set(Within(row, within), field, cell, line.Number);
            items.Add(row);
            owner.Lines.Add(row, line.Number);
        }

        /// <summary>The row itself, or a record in it, which is made for its first value.</summary>
        static object Within(object row, FieldInfo? record)
        {
            if (record is null)
                return row;
            if (record.GetValue(row) is not { } known)
                record.SetValue(row, known = Activator.CreateInstance(record.FieldType)!);
            return known;
        }

        /// <summary>One field of all rows.</summary>
        void AddField(Csv.Line line)
        {
            if (ColumnOf(line.Cells[0], line.Number) is not var (within, field))
                return;
            while (items.Count < line.Cells.Count - 1)
                items.Add(Activator.CreateInstance(rowType)!);
            for (int i = 1; i < line.Cells.Count; i++)
                owner.Set(Within(items[i - 1]!, within), field, line.Cells[i], line.Number);
        }

        (FieldInfo? Within, FieldInfo Field)? ColumnOf(string name, int line)
        {
            if (name.Split('.') is not [var record, var inner])
                return FieldOf(rowType, name, line) is { } field ? (null, field) : null;
            var within = FieldOf(rowType, record, line);
            return within is not null && FieldOf(within.FieldType, inner, line) is { } part ? (within, part) : null;
        }

        FieldInfo? FieldOf(Type type, string name, int line)
        {
            var field = type.GetField(name);
            if (field is null)
            {
                string known = string.Join(", ", type.GetFields().Select(static field => field.Name));
                owner.Tell(line, $"{type.Name} has no field '{name}', only {known}");
            }
            return field;
        }
    }
}
