using System.Security.Cryptography;
using System.Text;

namespace Qov;

/// <summary>
/// AES-128 over a whole message. Each has a new start vector of 16 hexadecimal digits, which goes before the cipher text.
/// </summary>
public static class MessageCipher
{
    const int vector = 16;

    static readonly byte[] key = Encoding.UTF8.GetBytes(Deployment.Current.messageKey);

    /// <summary>The sealed message as Base64.</summary>
    public static string Seal(ReadOnlySpan<byte> text)
    {
        using var aes = NewCipher();
        var sealedText = new byte[vector + aes.GetCiphertextLengthCbc(text.Length)];
        Encoding.ASCII.GetBytes(RandomNumberGenerator.GetHexString(vector, lowercase: true), sealedText);
        aes.EncryptCbc(text, sealedText.AsSpan(0, vector), sealedText.AsSpan(vector));
        return Convert.ToBase64String(sealedText);
    }

    /// <exception cref="FormatException">No Base64, or too short.</exception>
    /// <exception cref="CryptographicException">Sealed with another key, or cut.</exception>
    public static byte[] Open(string base64)
    {
        var sealedText = Convert.FromBase64String(base64);
        if (sealedText.Length <= vector) throw new FormatException("The message holds no text");
        using var aes = NewCipher();
        return aes.DecryptCbc(sealedText.AsSpan(vector), sealedText.AsSpan(0, vector));
    }

    static Aes NewCipher()
    {
        var aes = Aes.Create();
        aes.Key = key;
        return aes;
    }
}
