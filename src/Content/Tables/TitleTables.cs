namespace Qov.Content;

/// <summary>The files that the title load reads, by the classes of their tables: another name there would never be looked for.</summary>
sealed class TitleTables : ITables
{
    readonly List<(string Class, string File)> all = [];

    public TitleTables()
    {
        foreach (var addTo in (Action<ITables>[])[WireTables.AddTo, CoreTables.AddTo, FightTables.AddTo, ActionTables.AddTo,
            TurnTables.AddTo, MenusTables.AddTo])
            addTo(this);
    }

    void ITables.Add<T>(string file, Action<T> use) => all.Add((typeof(T).Name, file));

    public void Check(string file, Record table, Problems problems)
    {
        var files = all.Where(known => known.Class == table.GetType().Name).Select(static known => known.File).ToList();
        string name = Path.GetFileNameWithoutExtension(file);
        if (files.Count > 0 && !files.Contains(name))
            problems.Add(new Place(file), "table",
                $"nobody reads '{name}': a {table.GetType().Name} is in {string.Join(" or ", files)}.csv");
    }
}
