namespace Qov.Socket;

public enum ProcessingResult
{
    Continue,

    /// <summary>Nobody after this one gets his turn in this frame.</summary>
    Break,
}

/// <summary>Does something about messages, once a frame.</summary>
public interface IMessageHandler
{
    /// <summary>The lowest is asked first.</summary>
    int Priority { get; }

    bool IsActive { get; }
    ProcessingResult Processing(MessageCompiler compiler);
}

/// <summary>Asks the handlers in their order.</summary>
public sealed class MessageProcessor
{
    readonly List<IMessageHandler> handlerList = [];

    public void Register(IMessageHandler handler)
    {
        int at = handlerList.FindIndex(other => other.Priority > handler.Priority);
        handlerList.Insert(at < 0 ? handlerList.Count : at, handler);
    }

    public void Unregister(IMessageHandler handler) => handlerList.Remove(handler);

    public void Processing(MessageCompiler compiler)
    {
        foreach (var handler in handlerList.ToArray()) // one may leave meanwhile
            if (handler.IsActive && handler.Processing(compiler) == ProcessingResult.Break)
                return;
    }
}
