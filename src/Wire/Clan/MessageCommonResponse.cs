using static Qov.SocketStatus;

namespace Qov;

/// <summary>How the clan's socket answered a request that brings nothing else.</summary>
public class MessageCommonResponse(Status status) : Socket.IMessage
{
    public Status Status { get; set; } = status;
    public bool Result { get; set; } = status == Status.E_OK;

    public bool Same(Socket.IMessage other) => false;
}
