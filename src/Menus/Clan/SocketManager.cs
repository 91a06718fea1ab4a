/*
 * Declares a singleton type in the socket namespace, with no members of its own.
 */
namespace Qov.Socket;

public class SocketManager : HostedSingleton<SocketManager>;
