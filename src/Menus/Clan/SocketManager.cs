using GwSystem.GwFrameWork;

namespace Qov.Socket;

public class SocketManager : HostedSingleton<SocketManager>;
