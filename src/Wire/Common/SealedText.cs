using System.Security.Cryptography;
using System.Text;

namespace Qov;

/// <summary>Texts that lie on a disk, with a last line that tells whether they are still what was written.</summary>
public static class SealedText
{
    const int SumLength = 16;

    public static string Seal(string text) => $"{text}\n{SumOf(text)}";

    /// <summary>Null for a damaged one. Older ones have no such line, and are taken as they are.</summary>
    public static string? Open(string text)
    {
        int end = text.Length - SumLength - 1;
        if (end < 0 || text[end] != '\n')
            return text;
        string content = text[..end];
        return text.AsSpan(end + 1).SequenceEqual(SumOf(content)) ? content : null;
    }

    static string SumOf(string text) => Convert.ToHexStringLower(SHA256.HashData(Encoding.UTF8.GetBytes(text)), 0, SumLength / 2);
}
