using System.Security.Cryptography;
using System.Text.Json;

namespace Qov.Content;

/// <summary>
/// What the server tells players so that they can read this content. The keys are made with the first build and belong to it; they
/// lie beside the served files, not among them.
/// </summary>
public sealed record ContentKeys(string assetkey, string assetvector, string soundkey, string dataVersion = "")
{
    const string Letters = "ABCDEFGHIJKLMNOPQRSTUVWXYZabcdefghijklmnopqrstuvwxyz0123456789";

    static string FileIn(ContentOptions options) => Path.Combine(options.Output, "keys.json");

    public static ContentKeys Load(ContentOptions options)
    {
        if (File.Exists(FileIn(options)) && JsonSerializer.Deserialize<ContentKeys>(File.ReadAllText(FileIn(options))) is { } keys)
            return keys;
        return new ContentKeys(Random(Letters), Random(Letters), Random("0123456789"));

        static string Random(string characters) => RandomNumberGenerator.GetString(characters, 16);
    }

    public void Save(ContentOptions options) => File.WriteAllText(FileIn(options), JsonSerializer.Serialize(this));
}
