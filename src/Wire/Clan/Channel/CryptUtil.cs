using System.Text;

namespace Qov.Socket;

/// <summary>Hides bodies from a casual look: each byte is mixed with the key's, over and over. The same call undoes it.</summary>
public static class CryptUtil
{
    public static byte[] CryptBytes(ReadOnlySpan<byte> bytes, string? key)
    {
        byte[] keyBytes = Encoding.ASCII.GetBytes(string.IsNullOrEmpty(key) ? Deployment.Current.channelKey : key);
        byte[] mixed = new byte[bytes.Length];
        for (int i = 0; i < mixed.Length; i++)
            mixed[i] = (byte)(bytes[i] ^ keyBytes[i % keyBytes.Length]);
        return mixed;
    }
}
