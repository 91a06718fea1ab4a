using System.Security.Cryptography;
using System.Text.Json;
using GwSystem.GwIO;

namespace Qov.Content;

/// <summary>A finished file, and what it was made of.</summary>
/// <param name="File">Its place below the output folder, which may be moved, copied, and used by two systems in turn.</param>
/// <param name="IsSealed">The client has to decipher it; sound packs have a cipher of their own.</param>
sealed record Made(string Key, string File, string Md5, long Size, bool IsSealed = true)
{
    /// <summary>It comes with the application; the others are downloaded.</summary>
    public bool IsOwn => File.StartsWith("app/", StringComparison.Ordinal);
}

/// <summary>Remembers each finished file of an output folder, so that it is only made again if it would come out otherwise.</summary>
static class Manifest
{
    public static string FileIn(ContentOptions options) => Path.Combine(options.Output, "archives.json");

    /// <summary>By the names of archives. What a build that was broken off had finished counts too.</summary>
    public static Dictionary<string, Made> Read(ContentOptions options)
    {
        var list = ReadList<Dictionary<string, Made>>(FileIn(options)) ?? [];
        foreach (var (name, made) in BuildNews.ReadFinished(options))
            list[name] = made;
        return list;
    }

    /// <summary>Null for one that isn't there, or can't be read: what it told of is made anew.</summary>
    public static T? ReadList<T>(string file) where T : class
    {
        try
        {
            return WholeFile.Read(file) is { } text ? JsonSerializer.Deserialize<T>(text) : null;
        }
        catch (JsonException)
        {
            return null;
        }
    }

    public static void Save(ContentOptions options, IEnumerable<KeyValuePair<string, Made>> list) =>
        WholeFile.Write(FileIn(options), JsonSerializer.Serialize(list.ToDictionary()));

    /// <summary>
    /// All are there, as long as they were. What comes with the application is read through, too: nobody looks at it later.
    /// </summary>
    public static bool IsWhole(ContentOptions options)
    {
        var list = Read(options);
        return list.Count > 0 && list.Values.All(made => made.IsOwn ? IsWhole(options, made) : HasLength(options, made));
    }

    public static bool IsWhole(ContentOptions options, Made made) =>
        HasLength(options, made) && SumOf(Path.Combine(options.Output, made.File)) == made.Md5;

    static bool HasLength(ContentOptions options, Made made) =>
        new FileInfo(Path.Combine(options.Output, made.File)) is { Exists: true } file && file.Length == made.Size;

    /// <summary>As the client compares them.</summary>
    public static string SumOf(ReadOnlySpan<byte> file) => Convert.ToHexStringLower(MD5.HashData(file));

    /// <summary>Of a file that the disk can't read any more it is "": no file has that.</summary>
    public static string SumOf(string path)
    {
        try
        {
            using var file = File.OpenRead(path);
            return Convert.ToHexStringLower(MD5.HashData(file));
        }
        catch (IOException)
        {
            return "";
        }
    }
}
