using System.Text;

namespace GwSystem.GwSecurity;

/// <summary>
/// The names under which files are served and kept: the hexadecimal form of the name, mixed with a key. The key of the
/// application's own files holds until the server has sent that of the downloaded ones.
/// </summary>
public static class XorCrypt
{
    static byte[]? byteKey;

    public static void SetKey(string key) => byteKey = Encoding.UTF8.GetBytes(key);

    public static void Clear() => byteKey = null;

    /// <summary>Empty without a key.</summary>
    public static string StringToHexString(string? str) => byteKey is null ? "" : StringToHexString(str, byteKey);

    /// <summary>Gives back what <see cref="StringToHexString(string?)"/> was given; empty for what is no such name.</summary>
    public static string HexStringToString(string? str)
    {
        if (string.IsNullOrEmpty(str) || byteKey is null)
            return "";
        byte[] bytes = new byte[str.Length / 2];
        return Convert.FromHexString(str.AsSpan(0, bytes.Length * 2), bytes, out _, out _) == System.Buffers.OperationStatus.Done
            ? Encoding.UTF8.GetString(Mix(bytes, byteKey))
            : "";
    }

    /// <summary>A file's name as it is served and kept; its extension stays.</summary>
    public static string FileName(string name, string key) =>
        StringToHexString(Path.GetFileNameWithoutExtension(name), Encoding.UTF8.GetBytes(key)).ToLowerInvariant() + Path.GetExtension(name);

    static string StringToHexString(string? str, byte[] key) => Convert.ToHexString(Mix(Encoding.UTF8.GetBytes(str ?? ""), key));

    /// <summary>Its own inverse. The key isn't repeated: all bytes beyond it are mixed with its first one.</summary>
    static byte[] Mix(byte[] data, byte[] key)
    {
        for (int i = 0; i < data.Length; i++)
            data[i] ^= key[i < key.Length ? i : 0];
        return data;
    }
}
