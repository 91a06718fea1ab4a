namespace Qov.Socket;

/// <summary>Something went wrong with the channel.</summary>
public sealed class MessageError : IMessage
{
    public enum Level
    {
        /// <summary>Log in again.</summary>
        Reconnect,

        /// <summary>The player has to leave; a text says why.</summary>
        ForceQuit,

        /// <summary>The error screen tells it.</summary>
        FatalError,
    }

    public MessageError(Level level, string message) => (ErrorLevel, Message) = (level, message);

    public Level ErrorLevel { get; }

    /// <summary>A text's label, or the text itself.</summary>
    public string Message { get; }

    public bool Same(IMessage other) => false;
}
