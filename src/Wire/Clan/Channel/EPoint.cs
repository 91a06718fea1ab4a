namespace Qov.Socket;

/// <summary>Where the clan's channel is, and what its messages are scrambled with.</summary>
public sealed class EPoint(string ip, int port, string cryptKey)
{
    public string ip { get; set; } = ip;
    public int port { get; set; } = port;
    public string cryptKey { get; set; } = cryptKey;
}
