namespace Qov;

/// <summary>Records as assets in archives: the kind is the name of the record's class, the bytes are its JSON.</summary>
public static class DataAsset
{
    /// <summary>Makes the class known to the loading of archives.</summary>
    public static void Register<T>() where T : Record, new() =>
        AssetKinds.Register(typeof(T).Name, static (_, bytes) => Json.Read<T>(bytes));

    public static ArchiveItem Item<T>(string path, T record) where T : Record => new(path, typeof(T).Name, Json.ToBytes(record).ToArray());
}
