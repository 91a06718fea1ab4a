using System.Collections.Concurrent;
using System.Security.Cryptography;
using System.Text;
using GwSystem.GwIO;

namespace Qov.Content;

/// <summary>An asset on its way: where it goes, and how to make it when that is needed.</summary>
/// <param name="Source">What it is made of, for messages.</param>
/// <param name="Key">Another one means other bytes.</param>
public sealed record Piece(string Source, string Archive, string Name, string Kind, string ShortName, string Key, Func<byte[]> Make)
{
    /// <summary>One whose bytes are there already.</summary>
    public static Piece Ready(string source, string archive, string name, string kind, string shortName, byte[] bytes) =>
        new(source, archive, name, kind, shortName, KeyOf(bytes), () => bytes);

    public static string KeyOf(params ReadOnlySpan<byte[]> parts)
    {
        using var hash = IncrementalHash.CreateHash(HashAlgorithmName.SHA256);
        foreach (byte[] part in parts)
        {
            hash.AppendData(BitConverter.GetBytes(part.Length));
            hash.AppendData(part);
        }
        return Convert.ToHexStringLower(hash.GetHashAndReset().AsSpan(0, 16));
    }

    public static string KeyOf(params ReadOnlySpan<string> parts)
    {
        var bytes = new byte[parts.Length][];
        for (int i = 0; i < parts.Length; i++)
            bytes[i] = Encoding.UTF8.GetBytes(parts[i]);
        return KeyOf(bytes);
    }
}

/// <summary>Keeps what was made, by its key, so that an unchanged picture is never drawn again.</summary>
public sealed class BuildCache(string folder)
{
    /// <summary>So long a file stays without being used: who goes back to an older state finds its pieces.</summary>
    const int DaysKept = 21;

    const string Extension = ".piece";

    readonly HashSet<string> used = [];
    readonly ConcurrentDictionary<string, Lazy<byte[]>> beingMade = new();

    /// <summary>Whoever asks while another makes it waits for that.</summary>
    public byte[] Get(string key, Func<byte[]> make)
    {
        Use(key);
        string file = Path.Combine(folder, key + Extension);
        if (Find(file) is { } found)
            return found;
        try
        {
            return beingMade.GetOrAdd(key, _ => new Lazy<byte[]>(Make)).Value;
        }
        finally
        {
            beingMade.TryRemove(key, out _);
        }

        byte[] Make()
        {
            if (Find(file) is { } found)
                return found;
            byte[] bytes = make();
            Directory.CreateDirectory(folder);
            string draft = $"{file}.{Environment.ProcessId}.{Environment.CurrentManagedThreadId}.new"; // several programs may make it
            using (var written = File.Create(draft)) // nobody waits for the disk: the sum tells what a power cut has left
            {
                written.Write(bytes);
                written.Write(MD5.HashData(bytes));
            }
            File.Move(draft, file, overwrite: true);
            return bytes;
        }
    }

    /// <summary>Null for one that isn't there, or isn't as it was written: its sum stands behind it.</summary>
    static byte[]? Find(string file)
    {
        if (WholeFile.Read(file) is not { } bytes)
            return null;
        int end = bytes.Length - MD5.HashSizeInBytes;
        return end >= 0 && MD5.HashData(bytes.AsSpan(0, end)).AsSpan().SequenceEqual(bytes.AsSpan(end)) ? bytes[..end] : null;
    }

    public void TryMake(Piece piece) => Try(() => Get(piece.Key, piece.Make));

    /// <summary>Makes something ahead. A slip is told to whoever asks for it in earnest.</summary>
    public static void Try(Action make)
    {
        try
        {
            make();
        }
        catch (Exception)
        {
        }
    }

    public void Use(string key)
    {
        lock (used)
            used.Add(key + Extension);
    }

    /// <summary>Marks what this build used, and removes what no build has used for weeks.</summary>
    public void Clean()
    {
        var now = DateTime.UtcNow;
        if (!Directory.Exists(folder))
            return;
        foreach (var file in new DirectoryInfo(folder).EnumerateFiles())
            if (used.Contains(file.Name))
                file.LastWriteTimeUtc = now;
            else if (now - file.LastWriteTimeUtc > TimeSpan.FromDays(DaysKept))
                file.Delete();
    }
}
