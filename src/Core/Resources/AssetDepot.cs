using System.Collections.Concurrent;

namespace GwSystem.GwIO;

/// <summary>
/// The open archives, and what was loaded from them. Each loaded asset counts how often it was asked for and stays until it
/// was given back as often; closing its archive doesn't take it away. Main thread only; names in lower case.
/// </summary>
sealed class AssetDepot
{
    readonly Dictionary<string, Archive> archives = [];
    readonly Dictionary<string, string[]> assetNames = [];
    readonly Dictionary<string, Dictionary<string, (object asset, int references)>> assets = [];

    public IEnumerable<string> Bound => archives.Keys;

    /// <summary>Archives of which something could not be read, though they may be closed by now. Filled on any thread.</summary>
    public ConcurrentQueue<string> Damaged { get; } = [];

    public Archive? Find(string archive) => archives.GetValueOrDefault(archive);

    public void Add(string name, Archive archive)
    {
        archives.Add(name, archive);
        archive.FoundDamaged = () => Damaged.Enqueue(name);
        assetNames[name] = [.. archive.Names];
        Scenes.Sources.Add(archive);
    }

    /// <summary>What was loaded from it stays, and its names stay known.</summary>
    public Archive? Remove(string name)
    {
        if (archives.Remove(name, out var archive))
            Scenes.Sources.Remove(archive);
        return archive;
    }

    /// <summary>The assets of an archive that is or was open.</summary>
    public string[] NamesIn(string archive) => assetNames.GetValueOrDefault(archive, []);

    public void AddAsset(string archive, string name, object asset, int references)
    {
        if (!assets.TryGetValue(archive, out var loaded))
            assets.Add(archive, loaded = []);
        loaded[name] = (asset, references + loaded.GetValueOrDefault(name).references);
    }

    /// <summary>Counts one more user; false when the asset isn't there.</summary>
    public bool AddReference(string archive, string name)
    {
        if (FindAsset(archive, name) is not { } asset)
            return false;
        AddAsset(archive, name, asset, 1);
        return true;
    }

    public object? FindAsset(string archive, string name) =>
        assets.TryGetValue(archive, out var loaded) && loaded.TryGetValue(name, out var entry) ? entry.asset : null;

    /// <summary>Takes back one reference; the last one, or force, drops the asset.</summary>
    public void Release(string archive, string name, bool force)
    {
        if (!assets.TryGetValue(archive, out var loaded) || !loaded.TryGetValue(name, out var entry))
            return;
        if (!force && entry.references > 1)
            loaded[name] = entry with { references = entry.references - 1 };
        else if (loaded.Remove(name) && loaded.Count == 0)
            assets.Remove(archive);
    }

    public void ReleaseAll(string archive) => assets.Remove(archive);

    public bool HasAll(string archive) =>
        assetNames.TryGetValue(archive, out string[]? names) && assets.TryGetValue(archive, out var loaded) && loaded.Count == names.Length;

    public void Clear()
    {
        foreach (string name in archives.Keys.ToArray())
            Remove(name)!.Dispose();
        assetNames.Clear();
        assets.Clear();
    }
}
