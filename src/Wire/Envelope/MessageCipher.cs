using System.Buffers;
using System.Buffers.Text;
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

    /// <summary>The sealed message as Base64, put together where it stays.</summary>
    public static byte[] Seal(ReadOnlySpan<byte> text)
    {
        using var aes = NewCipher();
        int length = vector + aes.GetCiphertextLengthCbc(text.Length);
        var message = new byte[Base64.GetMaxEncodedToUtf8Length(length)];
        Encoding.ASCII.GetBytes(RandomNumberGenerator.GetHexString(vector, lowercase: true), message);
        aes.EncryptCbc(text, message.AsSpan(0, vector), message.AsSpan(vector));
        Base64.EncodeToUtf8InPlace(message, length, out _);
        return message;
    }

    /// <exception cref="FormatException">No Base64, or too short.</exception>
    /// <exception cref="CryptographicException">Sealed with another key, or cut.</exception>
    public static ReadOnlyMemory<byte> Open(ReadOnlySpan<byte> base64)
    {
        var message = new byte[Base64.GetMaxDecodedFromUtf8Length(base64.Length)];
        if (Base64.DecodeFromUtf8(base64, message, out _, out int length) != OperationStatus.Done)
            throw new FormatException("The message is no Base64");
        if (length <= vector) throw new FormatException("The message holds no text");
        using var aes = NewCipher();
        var text = message.AsMemory(vector, length - vector);
        return text[..aes.DecryptCbc(text.Span, message.AsSpan(0, vector), text.Span)];
    }

    static Aes NewCipher()
    {
        var aes = Aes.Create();
        aes.Key = key;
        return aes;
    }
}
