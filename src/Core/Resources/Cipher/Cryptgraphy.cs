using System.Buffers.Binary;
using System.Security.Cryptography;
using System.Text;

namespace GwSystem.GwSecurity;

/// <summary>
/// The cipher of downloaded archives: AES-128 in CBC mode over the first part of a file, the rest stays plain.
/// Any number of threads may use one at a time.
/// </summary>
/// <param name="key">16 characters, as the server sends them.</param>
/// <param name="initVector">The same.</param>
public sealed class Cryptgraphy(string key, string initVector)
{
    /// <summary>A container's head: a mark, four unused bytes, how many bytes are enciphered, the head's own size.</summary>
    public const int HeaderSize = 16;

    const int BlockSize = 16;

    readonly byte[] key = Encoding.UTF8.GetBytes(key), initVector = Encoding.UTF8.GetBytes(initVector);

    /// <summary>False for a key or vector of the wrong length; then nothing can be done with it.</summary>
    public bool IsValid => key.Length == BlockSize && initVector.Length == BlockSize;

    static ReadOnlySpan<byte> Tag => "QOEC"u8;

    /// <summary>Whether the file is an enciphered container, and how many bytes behind its head are enciphered.</summary>
    public static bool checkCryptHeader(ReadOnlySpan<byte> headerBin, out int encryptSize)
    {
        encryptSize = 0;
        if (headerBin.Length < HeaderSize || !headerBin.StartsWith(Tag)
            || BinaryPrimitives.ReadInt32LittleEndian(headerBin[12..]) != HeaderSize)
            return false;
        encryptSize = BinaryPrimitives.ReadInt32LittleEndian(headerBin[8..]);
        return true;
    }

    /// <summary>A container as <see cref="Unseal"/> reads it.</summary>
    /// <param name="encryptSize">How many bytes to encipher, a multiple of 16.</param>
    public byte[]? Seal(ReadOnlySpan<byte> content, int encryptSize)
    {
        if (EncryptData(content, encryptSize) is not { } data)
            return null;
        byte[] file = new byte[HeaderSize + data.Length];
        Tag.CopyTo(file);
        BinaryPrimitives.WriteInt32LittleEndian(file.AsSpan(8), encryptSize);
        BinaryPrimitives.WriteInt32LittleEndian(file.AsSpan(12), HeaderSize);
        data.CopyTo(file, HeaderSize);
        return file;
    }

    /// <summary>What is in a container; null for another file, or when its head makes no sense.</summary>
    public byte[]? Unseal(ReadOnlySpan<byte> file) =>
        checkCryptHeader(file, out int encryptSize) ? DecryptData(file[HeaderSize..], encryptSize) : null;

    /// <summary>Enciphers the first bytes. The last block is filled up with zeros, so the result can be up to 15 bytes longer.</summary>
    public byte[]? EncryptData(ReadOnlySpan<byte> binData, int encryptSize) => Transform(binData, encryptSize, encrypt: true);

    /// <summary>Deciphers the first bytes; zeros that filled up the last block stay.</summary>
    public byte[]? DecryptData(ReadOnlySpan<byte> binData, int encryptSize) => Transform(binData, encryptSize, encrypt: false);

    byte[]? Transform(ReadOnlySpan<byte> data, int size, bool encrypt)
    {
        if (!IsValid || size < 0 || size % BlockSize != 0)
            return null;
        int blocks = (Math.Min(size, data.Length) + BlockSize - 1) / BlockSize * BlockSize;
        byte[] result = new byte[Math.Max(data.Length, blocks)];
        data.CopyTo(result);
        using var aes = Aes.Create();
        aes.Key = key;
        var part = result.AsSpan(0, blocks);
        if (encrypt)
            aes.EncryptCbc(part, initVector, part, PaddingMode.None);
        else
            aes.DecryptCbc(part, initVector, part, PaddingMode.None);
        return result;
    }
}
