namespace Qov;

/// <summary>Records of a master table by key, in the order in which they were first added.</summary>
public class MasterDataBaseManager<Key, Value> where Key : notnull
{
    protected readonly ListDictionary<Key, Value> datatable = new();

    public void AddInfo(Key key, Value value) => datatable.Add(key, value);

    public Value? Data(Key key) => datatable.TryGetValue(key, out var value) ? value : default;

    public void Clear() => datatable.Clear();
}
