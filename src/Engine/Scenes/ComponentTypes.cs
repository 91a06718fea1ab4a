namespace Qov.Engine;

/// <summary>Which component classes exist. The generator adds those of every assembly when it is first used.</summary>
public static class ComponentTypes
{
    static readonly Dictionary<string, Entry> byName = [];
    static readonly Dictionary<Type, Entry> byType = [];

    /// <summary>All registered classes.</summary>
    public static IEnumerable<Type> All => byType.Keys;

    public static void Add(Type type, Func<Component> create)
    {
        var entry = new Entry(type, create);
        byName[type.FullName!] = entry;
        byType[type] = entry;
    }

    /// <summary>A new component of the class of this full name, or null.</summary>
    public static Component? Create(string name) => byName.TryGetValue(name, out var entry) ? entry.Create() : null;

    public static Component Create(Type type) =>
        byType.TryGetValue(type, out var entry)
            ? entry.Create()
            : throw new InvalidOperationException(
                $"{type} is not registered: it needs a constructor without parameters, and its project the generator");

    readonly record struct Entry(Type Type, Func<Component> Create);
}
