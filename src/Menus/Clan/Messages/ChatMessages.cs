namespace Qov.Socket;

/// <summary>A line of the chat.</summary>
/// <param name="MessageType">Not 0 for one that nobody said.</param>
public sealed record MessageChat(string UserId, string Message, string MessageAt, uint SequenceId, int MessageType = 0) : IMessage
{
    public bool Same(IMessage other) => other is MessageChat chat && chat.SequenceId == SequenceId;
}

/// <summary>How far the player had read when he came.</summary>
public sealed record MessageChatInit(uint SequenceId) : IMessage { public bool Same(IMessage other) => Equals(other); }
