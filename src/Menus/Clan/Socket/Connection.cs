using System.Net.Sockets;

namespace Qov.Socket;

/// <summary>One line to the clan's server, from the attempt to its end. What it brings is told on the thread that reads.</summary>
sealed class Connection : IDisposable
{
    const int READ_BUFFER_SIZE = 1024;

    /// <summary>For the attempt, and for each message that leaves.</summary>
    const int timeoutMillis = 30000;

    readonly EPoint endpoint;
    readonly TcpClient client = new() { NoDelay = true, SendTimeout = timeoutMillis };
    readonly ParserProxy parser;
    readonly Action<CUE_NAMES, object?> tell;
    readonly Lock gate = new();
    Header.HeaderData headerInfo;
    InFlight.Mark? waiting;
    int unanswered;
    volatile bool isOpen, isDisposed;

    /// <param name="tell">Hears everything, but nothing more once this is disposed.</param>
    public Connection(EPoint endpoint, Header.HeaderData headerInfo, Action<Connection, CUE_NAMES, object?> tell)
    {
        this.endpoint = endpoint;
        this.headerInfo = headerInfo;
        this.tell = (what, data) =>
        {
            if (!isDisposed)
                tell(this, what, data);
        };
        parser = new(new ResponseParser(endpoint.cryptKey));
        parser.onParseHandler += (_, data) =>
        {
            if (data is CommonSocketData { data: CommonResponse })
                Interlocked.Decrement(ref unanswered);
            this.tell(CUE_NAMES.ON_PARSE_FINISH, data);
        };
        parser.onParseFailHandler += message => this.tell(CUE_NAMES.ON_PARSE_FAIL, message);
    }

    /// <summary>It stands, and the other side hasn't closed it.</summary>
    public bool IsOpen => isOpen;

    /// <summary>Waits until it stands. False if it can't.</summary>
    public bool Open()
    {
        try
        {
            using var limit = new CancellationTokenSource(timeoutMillis);
            client.ConnectAsync(endpoint.ip, endpoint.port, limit.Token).AsTask().GetAwaiter().GetResult();
            isOpen = true;
            _ = Read();
            return true;
        }
        catch (Exception error)
            when (error is SocketException or OperationCanceledException or ObjectDisposedException or ArgumentException)
        {
            Log.Warning($"the clan's server at {endpoint.ip}:{endpoint.port}: {error.Message}");
            tell(CUE_NAMES.ON_CONNECT_ERROR, null);
            return false;
        }
    }

    public void Send(CommonSocketData message)
    {
        Wait();
        try
        {
            client.GetStream().Write(Frames.Make(headerInfo, message.data!, endpoint.cryptKey));
        }
        catch (Exception error) // whatever the reason, whoever waits for an answer has to hear of it
        {
            Log.Warning($"{message} isn't sent: {error.Message}");
            tell(IsEnd(error) ? CUE_NAMES.ON_CLOSE : CUE_NAMES.ON_SEND_ERROR, (int)message.socketType);
            Settle(all: true);
        }
    }

    /// <summary>The other side has gone, though the one who reads may not have noticed yet: another line will do.</summary>
    bool IsEnd(Exception error) => !isOpen || error.InnerException is SocketException
    {
        SocketErrorCode: SocketError.ConnectionReset or SocketError.ConnectionAborted or SocketError.Shutdown,
    };

    async Task Read()
    {
        byte[] buffer = new byte[READ_BUFFER_SIZE];
        try
        {
            var stream = client.GetStream();
            int count;
            while ((count = await stream.ReadAsync(buffer).ConfigureAwait(false)) > 0)
            {
                if (!parser.parse(buffer.AsSpan(0, count)))
                    return;
                Settle(all: false);
            }
            Close();
        }
        catch (Exception error) when (error is IOException or InvalidOperationException)
        {
            Close();
        }
        finally
        {
            isOpen = false;
            client.Dispose();
            Settle(all: true);
        }
    }

    void Close()
    {
        isOpen = false;
        tell(CUE_NAMES.ON_CLOSE, null);
    }

    /// <summary>A stepped run stands still until the answer is there, with all that came beside it.</summary>
    void Wait()
    {
        lock (gate)
        {
            if (!isOpen)
                return;
            Interlocked.Increment(ref unanswered);
            waiting ??= InFlight.Begin("the clan's channel");
        }
    }

    void Settle(bool all)
    {
        lock (gate)
        {
            if (!all && (unanswered > 0 || client.Available > 0 || !parser.IsEmpty))
                return;
            waiting?.Dispose();
            waiting = null;
        }
    }

    public void Dispose()
    {
        isDisposed = true;
        isOpen = false;
        client.Dispose();
        Settle(all: true);
    }
}
