using System.Net.Sockets;
using GwSystem.GwFrameWork;
using GwSystem.GwThread;

namespace GwSystem.GwNet;

/// <summary>
/// A connection with a queue of its own: what is sent is copied into a pooled buffer and leaves on a thread, again and again until
/// it is through. What arrives is read by a callback on a second thread.
/// </summary>
public sealed class TCP
{
    /// <summary>How long a thread rests when it can do nothing.</summary>
    public const int threadErrorSleepMillis = 100;

    readonly WorkerThread receiveThread, sendThread;
    readonly Lock sendDataLockObject = new();
    readonly Queue<TCPSendParameter> sendDataQueue = [];
    readonly ObjectPoolManager<TCPSendParameter> sendDataPool = new();
    readonly int sendDataMaxSize, sendParameterOnceMaxNum;
    volatile TcpClient? tcpClient;
    Action<NetworkStream>? receiveCallbackFunc;

    /// <param name="sendParameterOnceMaxNum">So many messages leave in one step.</param>
    public TCP(ThreadPriority priority, int maxStackSize, int sendDataMaxSize, int defaultPoolSize, int sendParameterOnceMaxNum)
    {
        this.sendDataMaxSize = sendDataMaxSize;
        this.sendParameterOnceMaxNum = sendParameterOnceMaxNum;
        receiveThread = new("TCPReceiveThread", priority, maxStackSize, ExecuteType.RegularySleep, 0);
        sendThread = new("TCPSendThread", priority, maxStackSize, ExecuteType.RegularySleep, 0);
        sendDataPool.Init(defaultPoolSize, NotEnoughMode.AutoIncreate, () => new(sendDataMaxSize),
            onReturn: static parameter => parameter.Clear());
    }

    public bool IsSocketCreated => tcpClient is not null;
    public bool Connected => tcpClient?.Connected == true;

    /// <summary>Messages that wait, and buffers that rest.</summary>
    public (int Queued, int Free) Counts
    {
        get
        {
            lock (sendDataLockObject)
                return (sendDataQueue.Count, sendDataPool.GetUnusedObjectNum());
        }
    }

    public void Init(Action<NetworkStream> receiveCallback) => receiveCallbackFunc = receiveCallback;

    public void Start()
    {
        receiveThread.ThreadStart(OnReceive);
        sendThread.ThreadStart(OnSend);
    }

    /// <summary>Ends the threads, then drops what was not sent: a buffer that is being written isn't touched.</summary>
    public void Stop()
    {
        sendThread.ThreadStop();
        receiveThread.ThreadStop();
        lock (sendDataLockObject)
            while (sendDataQueue.TryDequeue(out var parameter))
                sendDataPool.ReturnObject(parameter);
    }

    /// <summary>Begins to connect. Messages that wait go out on the new connection.</summary>
    public void SocketReCreate(string address, int port, int sendBufferSize, int receiveBufferSize, int sendTimeout, int receiveTimeout)
    {
        SocketDelete();
        var client = new TcpClient
        {
            SendBufferSize = sendBufferSize,
            ReceiveBufferSize = receiveBufferSize,
            SendTimeout = sendTimeout,
            ReceiveTimeout = receiveTimeout,
        };
        tcpClient = client;
        client.ConnectAsync(address, port)
            .ContinueWith(static attempt => _ = attempt.Exception, TaskContinuationOptions.OnlyOnFaulted); // it just stays unconnected
    }

    public void SocketDelete()
    {
        tcpClient?.Dispose();
        tcpClient = null;
    }

    /// <summary>The bytes are copied. False for what can't be sent: there is no connection, or it is too long for a buffer.</summary>
    public bool SendData(byte[] data, int length)
    {
        if (!Connected || length > sendDataMaxSize)
            return false;
        lock (sendDataLockObject)
        {
            var parameter = sendDataPool.BorrowObject()!;
            parameter.SetData(data, length);
            sendDataQueue.Enqueue(parameter);
        }
        return true;
    }

    void OnSend()
    {
        if (!Connected)
        {
            Thread.Sleep(threadErrorSleepMillis);
            return;
        }
        for (int i = 0; i < sendParameterOnceMaxNum && Peek() is { } parameter; i++)
        {
            try
            {
                tcpClient!.GetStream().Write(parameter.Data);
                Dequeue();
            }
            catch (Exception error) when (error is not ThreadInterruptedException)
            {
                Thread.Sleep(threadErrorSleepMillis);
            }
        }
    }

    TCPSendParameter? Peek()
    {
        lock (sendDataLockObject)
            return sendDataQueue.TryPeek(out var parameter) ? parameter : null;
    }

    void Dequeue()
    {
        lock (sendDataLockObject)
            sendDataPool.ReturnObject(sendDataQueue.Dequeue());
    }

    void OnReceive()
    {
        try
        {
            if (Connected)
            {
                receiveCallbackFunc?.Invoke(tcpClient!.GetStream());
                return;
            }
        }
        catch (Exception error) when (error is not ThreadInterruptedException)
        {
            // it rests like one without a connection
        }
        Thread.Sleep(threadErrorSleepMillis);
    }
}

/// <summary>A buffer for one message.</summary>
public sealed class TCPSendParameter(int size)
{
    readonly byte[] sendData = new byte[size];
    int sendDataSize;

    public ReadOnlySpan<byte> Data => sendData.AsSpan(0, sendDataSize);

    public void SetData(byte[] data, int length)
    {
        data.AsSpan(0, length).CopyTo(sendData);
        sendDataSize = length;
    }

    public void Clear()
    {
        Array.Clear(sendData);
        sendDataSize = 0;
    }
}
