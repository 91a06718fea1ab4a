using System.Numerics;
using System.Runtime.InteropServices;
using System.Text;
using Microsoft.Win32.SafeHandles;

namespace Qov.Engine;

/// <summary>
/// A file of named assets and scenes. Opening it reads only the list; each asset is read when it is asked for. As long as
/// somebody holds an asset, asking again gives the same object; one that nobody holds any more is freed.
/// </summary>
/// <remarks>The file: a mark, the length of the list, the list, then the assets' bytes one after another.</remarks>
public sealed class Archive : ISceneSource, IDisposable
{
    const string SceneKind = "scene";

    readonly Dictionary<string, Entry> entries = [], shortNames = [];
    readonly List<string> names = [];
    readonly SafeFileHandle? file;
    readonly byte[] memory = [];

    Archive(string name, SafeFileHandle? file, byte[] memory)
    {
        Name = name;
        this.file = file;
        this.memory = memory;
    }

    static ReadOnlySpan<byte> Mark => "QAR1"u8;

    public string Name { get; }

    /// <summary>Of its assets, in lower case, in the order in which they were written; scenes are not among them.</summary>
    public IReadOnlyList<string> Names => names;

    /// <summary>An asset was found to differ from what was written.</summary>
    public bool IsDamaged { get; private set; }

    /// <summary>Called then, on any thread. Who takes this on deals with the damage, so that it is no error.</summary>
    public Action? FoundDamaged { get; set; }

    public static byte[] Write(IEnumerable<ArchiveItem> items)
    {
        var all = items.Select(item => item.Kind == SceneKind ? item : item with { Name = item.Name.ToLowerInvariant() }).ToList();
        if (all.GroupBy(item => item.Name).FirstOrDefault(same => same.Skip(1).Any()) is { } twice)
            throw new ArgumentException($"{twice.Key} comes twice", nameof(items));
        using var list = new MemoryStream();
        using (var writer = new BinaryWriter(list, Encoding.UTF8, leaveOpen: true))
        {
            writer.Write(all.Count);
            foreach (var item in all)
            {
                writer.Write(item.Name);
                writer.Write(item.Kind);
                writer.Write(item.ShortName);
                writer.Write(item.Bytes.Length);
                writer.Write(Sum(item.Bytes));
            }
        }
        var file = new MemoryStream((int)(8 + list.Length + all.Sum(item => (long)item.Bytes.Length)));
        file.Write(Mark);
        file.Write(BitConverter.GetBytes((int)list.Length));
        list.WriteTo(file);
        foreach (var item in all)
            file.Write(item.Bytes);
        return file.GetBuffer(); // exactly as long as it was made
    }

    /// <summary>Fails with an <see cref="IOException"/> or an <see cref="InvalidDataException"/>.</summary>
    public static Archive Open(string path)
    {
        var file = File.OpenHandle(path, share: FileShare.Read | FileShare.Delete);
        var archive = new Archive(Path.GetFileName(path), file, []);
        try
        {
            archive.ReadList(RandomAccess.GetLength(file));
            return archive;
        }
        catch
        {
            archive.Dispose();
            throw;
        }
    }

    public static Archive Open(byte[] bytes, string name = "memory")
    {
        var archive = new Archive(name, null, bytes);
        archive.ReadList(bytes.Length);
        return archive;
    }

    public bool Contains(string name) => entries.ContainsKey(name);

    /// <summary>The asset as an object of the wanted type, or nothing; what goes wrong stands in the log.</summary>
    public object? Load(string name, Type? type = null) => entries.TryGetValue(name, out var entry) ? Load(entry, type) : null;

    public Action<Scene>? FindScene(string name) =>
        entries.TryGetValue(name, out var entry) && entry.Kind == SceneKind ? (Action<Scene>?)Load(entry, null) : null;

    /// <summary>By the name that scenes use.</summary>
    public object? FindAsset(Type type, string name) => shortNames.TryGetValue(name, out var entry) ? Load(entry, type) : null;

    /// <summary>Closes the file. What was loaded stays, and the names stay known.</summary>
    public void Dispose() => file?.Dispose();

    public override string ToString() => Name;

    object? Load(Entry entry, Type? type)
    {
        object? asset;
        lock (entry)
            if (entry.Loaded?.Target is { } known)
                asset = known;
            else
                entry.Loaded = new WeakReference(asset = Make(entry));
        if (type is null || type.IsInstanceOfType(asset))
            return asset;
        if (asset is Sprite sprite && type == typeof(Texture))
            return sprite.Texture;
        if (asset is not null)
            Log.Error($"{Name}: {entry.Name} is a {asset.GetType().Name}, not a {type.Name}");
        return null;
    }

    object? Make(Entry entry)
    {
        try
        {
            byte[] bytes = Read(entry.Start, entry.Length);
            if (Sum(bytes) != entry.Sum)
            {
                IsDamaged = true;
                if (FoundDamaged is null)
                    throw new InvalidDataException("its bytes have changed");
                Log.Warning($"{Name}: {entry.Name} has changed");
                FoundDamaged();
                return null;
            }
            return AssetKinds.Load(entry.Kind, entry.Name, bytes);
        }
        catch (Exception error)
        {
            Log.Error($"{Name}: {entry.Name}", error);
            return null;
        }
    }

    void ReadList(long size)
    {
        byte[] head = size < 8 ? [] : Read(0, 8);
        int length = head.AsSpan().StartsWith(Mark) ? BitConverter.ToInt32(head, 4) : -1;
        if (length < 0 || 8L + length > size)
            throw new InvalidDataException($"{Name} is no archive");
        try
        {
            using var reader = new BinaryReader(new MemoryStream(Read(8, length)), Encoding.UTF8);
            long start = 8L + length;
            for (int count = reader.ReadInt32(); count > 0; count--)
            {
                string name = reader.ReadString(), kind = reader.ReadString(), shortName = reader.ReadString();
                var entry = new Entry(name, kind, start, reader.ReadInt32(), reader.ReadUInt32());
                start += (uint)entry.Length;
                entries.Add(entry.Name, entry);
                if (shortName != "")
                    shortNames.Add(shortName, entry);
                if (entry.Kind != SceneKind)
                    names.Add(entry.Name);
            }
            if (size < start || size >= start + 16) // a cipher may have filled up its last block
                throw new InvalidDataException("its length does not match its list");
        }
        catch (Exception error) when (error is not IOException or EndOfStreamException)
        {
            throw new InvalidDataException($"{Name} is damaged: {error.Message}", error);
        }
    }

    static uint Sum(ReadOnlySpan<byte> bytes)
    {
        uint sum = 0;
        var words = MemoryMarshal.Cast<byte, ulong>(bytes);
        foreach (ulong word in words)
            sum = BitOperations.Crc32C(sum, word);
        foreach (byte rest in bytes[(words.Length * sizeof(ulong))..])
            sum = BitOperations.Crc32C(sum, rest);
        return sum;
    }

    byte[] Read(long start, int length)
    {
        if (file is null)
            return memory.AsSpan((int)start, length).ToArray();
        byte[] bytes = new byte[length];
        for (int done = 0; done < length;)
        {
            int read = RandomAccess.Read(file, bytes.AsSpan(done), start + done);
            if (read == 0)
                throw new EndOfStreamException($"{Name} ends early");
            done += read;
        }
        return bytes;
    }

    sealed class Entry(string name, string kind, long start, int length, uint sum)
    {
        public string Name => name;
        public string Kind => kind;
        public long Start => start;
        public int Length => length;
        public uint Sum => sum;
        public WeakReference? Loaded { get; set; }
    }
}
