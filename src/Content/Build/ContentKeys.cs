using System.Globalization;
using System.Security.Cryptography;
using System.Text.Json;
using GwSystem.GwIO;

namespace Qov.Content;

/// <summary>
/// What the server tells players so that they can read this content. The keys are made with the first build and belong to it; they
/// lie beside the served files, not among them.
/// </summary>
public sealed record ContentKeys(string assetkey, string assetvector, string soundkey, string dataVersion = "")
{
    const string Letters = "ABCDEFGHIJKLMNOPQRSTUVWXYZabcdefghijklmnopqrstuvwxyz0123456789";

    internal static string FileIn(ContentOptions options) => Path.Combine(options.Output, "keys.json");

    public static ContentKeys Load(ContentOptions options)
    {
        return Manifest.ReadList<ContentKeys>(FileIn(options)) is { assetkey.Length: 16, assetvector.Length: 16 } keys
            && ulong.TryParse(keys.soundkey, CultureInfo.InvariantCulture, out _)
            ? keys
            : new ContentKeys(Random(Letters), Random(Letters), Random("0123456789"));

        static string Random(string characters) => RandomNumberGenerator.GetString(characters, 16);
    }

    public void Save(ContentOptions options) => WholeFile.Write(FileIn(options), JsonSerializer.Serialize(this));
}
