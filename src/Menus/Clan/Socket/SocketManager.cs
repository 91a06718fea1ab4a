namespace Qov.Socket;

/// <summary>Holds the clan's channel, and hands what it brings to the one who understands it.</summary>
public class SocketManager : HostedSingleton<SocketManager>
{
    MessageCompiler? compiler;

    /// <summary>Null only before the managers are set up.</summary>
    public Socket socket { get; private set; } = null!;

    public bool connected => socket.connected;

    /// <summary>The address is still known.</summary>
    public bool IsReconnect => socket.IsReconnect;

    public override void Init()
    {
        base.Init();
        socket = new();
        socket.messageManager.RegistCallbackFunc(ClanSocketProxy.OnSocketEvent);
    }

    public override void Destroy()
    {
        socket?.Dispose();
        base.Destroy();
    }

    public override void OnFrame() => socket.Processing();

    /// <summary>Without a connection the message is dropped.</summary>
    public void sendRequest(CommonSocketData data)
    {
        if (connected)
            socket.sendRequest(data);
    }

    /// <summary>Ends the connection, and asks for the address anew next time.</summary>
    public void Dispose()
    {
        socket.Disconnect();
        socket.ForgetAddress();
    }

    /// <summary>For developers: as if this had happened to the line.</summary>
    public void DebugErrorIgnite(SocketEvent what) => socket.Ignite(what);

    public void RegisterCompiler(MessageCompiler compiler)
    {
        DisposeCompiler();
        this.compiler = compiler;
        socket.OnDataRecieve += compiler.Receive;
        socket.messageManager.RegistCallbackFunc(compiler.SocketEvent);
    }

    public void DisposeCompiler()
    {
        if (compiler is null)
            return;
        socket.OnDataRecieve -= compiler.Receive;
        socket.messageManager.UnRegistCallbackFunc(compiler.SocketEvent);
        compiler = null;
    }
}
