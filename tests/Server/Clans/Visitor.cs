using System.Net.Sockets;
using Qov.Server;
using Qov.Socket;

namespace Qov.Tests.Server;

/// <summary>A member on the clans' channel, without the game's client.</summary>
sealed class Visitor : IDisposable
{
    readonly TcpClient client = new() { ReceiveTimeout = 5000 };
    readonly Frames frames = new();
    readonly string key;

    public Visitor(Caller caller)
    {
        var address = caller.Ask(new GetConnectServerInfoRequest());
        key = address.crypt_key;
        client.Connect(address.ipAddress, address.port);
    }

    public Visitor Send(params ReadOnlySpan<SocketRecord> records)
    {
        foreach (var record in records)
            Send(Frames.Make(new() { userId = 1 }, record, key)); // a number that isn't his: nobody believes it
        return this;
    }

    public void Send(byte[] bytes) => client.GetStream().Write(bytes);

    /// <summary>The next message of this kind; those before it are passed over.</summary>
    public T Hear<T>(Func<T, bool>? fits = null) where T : SocketRecord
    {
        while (Next() is { } record)
            if (record is T wanted && fits?.Invoke(wanted) != false)
                return wanted;
        throw new InvalidOperationException($"the line ends before a {typeof(T).Name}");
    }

    /// <summary>The next message; nothing when the server has hung up.</summary>
    public SocketRecord? Next()
    {
        byte[] buffer = new byte[1024];
        Header header;
        byte[] body;
        while (!frames.TryTake(out header, out body))
        {
            int count = client.GetStream().Read(buffer);
            if (count == 0)
                return null;
            frames.Add(buffer.AsSpan(0, count));
        }
        return ProtocolUtil.Read((PRTID)header.HeaderInfo.pid, CryptUtil.CryptBytes(body, key));
    }

    public void Dispose() => client.Dispose();
}
