using System.Buffers.Binary;
using System.Security.Cryptography;
using System.Text;
using GwSystem.GwSecurity;

namespace GwSystem.GwIO;

/// <summary>
/// A file on this device that is enciphered and checked: its length, how much of it is enciphered, its MD5 sum in digits,
/// then the content.
/// </summary>
static class EncryptFile
{
    const int HeaderSize = 40, CipherStep = 128;

    /// <summary>Replaces the file whole: whoever ends the program meanwhile leaves the old one.</summary>
    public static void Write(string path, ReadOnlySpan<byte> data, Cryptgraphy crypt)
    {
        int size = data.Length < CipherStep ? CipherStep : data.Length / CipherStep * CipherStep;
        byte[] payload = crypt.EncryptData(data, size) ?? throw new InvalidDataException("it can't be enciphered");
        byte[] file = new byte[HeaderSize + payload.Length];
        BinaryPrimitives.WriteInt32LittleEndian(file, payload.Length);
        BinaryPrimitives.WriteInt32LittleEndian(file.AsSpan(4), Math.Min(size, payload.Length));
        Encoding.ASCII.GetBytes(SumOf(payload), file.AsSpan(8));
        payload.CopyTo(file, HeaderSize);

        Directory.CreateDirectory(Path.GetDirectoryName(path)!);
        WholeFile.Write(path, file);
    }

    /// <exception cref="InvalidDataException">The file is damaged, or of another key.</exception>
    public static byte[] Read(string path, Cryptgraphy crypt)
    {
        byte[] file = File.ReadAllBytes(path);
        if (file.Length <= HeaderSize)
            throw new InvalidDataException("it is too short");
        byte[] payload = file[HeaderSize..];
        if (BinaryPrimitives.ReadInt32LittleEndian(file) != payload.Length || Encoding.ASCII.GetString(file, 8, 32) != SumOf(payload))
            throw new InvalidDataException("its head doesn't match its content");
        return crypt.DecryptData(payload, BinaryPrimitives.ReadInt32LittleEndian(file.AsSpan(4)))
            ?? throw new InvalidDataException("it can't be deciphered");
    }

    static string SumOf(byte[] data) => Convert.ToHexStringLower(MD5.HashData(data));
}
