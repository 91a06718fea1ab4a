using System.Net.Sockets;
using System.Threading.Channels;
using Qov.Socket;

namespace Qov.Server;

/// <summary>One client's line to the clans' channel. What it is sent leaves beside everything else: a slow one holds nobody up.</summary>
public sealed class Guest : IDisposable
{
    /// <summary>Who has so many messages waiting has gone.</summary>
    const int mostWaiting = 500;

    readonly TcpClient client;
    readonly string key;
    readonly Channel<byte[]> outgoing = Channel.CreateBounded<byte[]>(mostWaiting);

    public Guest(TcpClient client, string key)
    {
        this.client = client;
        this.key = key;
        client.NoDelay = true;
        _ = Write();
    }

    public DateTimeOffset Came { get; init; }

    /// <summary>Known once he has logged in; nothing that he says of himself later counts.</summary>
    public Player? Player { get; set; }

    /// <summary>They arrive together.</summary>
    public void Send(params IEnumerable<SocketRecord> records)
    {
        byte[] bytes = [.. records.SelectMany(record => Frames.Make(default, record, key))];
        if (bytes.Length > 0 && !outgoing.Writer.TryWrite(bytes))
            client.Dispose(); // he doesn't read: what waits for him never leaves
    }

    /// <summary>What he says, until he goes. Whoever sends what isn't in the protocol is shown out.</summary>
    public async IAsyncEnumerable<SocketRecord> Listen()
    {
        var frames = new Frames();
        byte[] buffer = new byte[4096];
        while (await Read(buffer) is > 0 and var count)
        {
            frames.Add(buffer.AsSpan(0, count));
            while (TryTake(frames, out var record))
            {
                if (record is null)
                    yield break;
                yield return record;
            }
        }
    }

    /// <summary>True with nothing for a message that can't be read.</summary>
    bool TryTake(Frames frames, out SocketRecord? record)
    {
        record = null;
        try
        {
            if (!frames.TryTake(out var header, out byte[] body))
                return false;
            record = ProtocolUtil.Read((PRTID)header.HeaderInfo.pid, CryptUtil.CryptBytes(body, key)) as CommonRequest;
        }
        catch (Exception error) when (error is FormatException or ArgumentException or InvalidDataException)
        {
            // it is told by the missing record
        }
        return true;
    }

    async Task<int> Read(byte[] buffer)
    {
        try
        {
            return await client.GetStream().ReadAsync(buffer);
        }
        catch (Exception error) when (error is IOException or InvalidOperationException)
        {
            return 0;
        }
    }

    async Task Write()
    {
        try
        {
            await foreach (byte[] bytes in outgoing.Reader.ReadAllAsync())
                await client.GetStream().WriteAsync(bytes);
        }
        catch (Exception error) when (error is IOException or InvalidOperationException)
        {
            // reading ends as well, and tells it
        }
        client.Dispose();
    }

    /// <summary>What is on its way still leaves.</summary>
    public void Dispose() => outgoing.Writer.TryComplete();
}
