namespace Qov.Socket;

/// <summary>Keeps messages of one sort until somebody takes them.</summary>
public interface IMessageContainer
{
    /// <summary>One at rest takes nothing in.</summary>
    bool Active { get; set; }

    bool IsMessage { get; }
    void Set(IMessage message);

    /// <summary>All of them, in the order of their arrival. None is left.</summary>
    List<IMessage> Get();

    void Clear();
}

/// <summary>Keeps all.</summary>
public class MessageContainer(bool active = true) : IMessageContainer
{
    protected readonly List<IMessage> container = [];

    public bool Active { get; set; } = active;
    public bool IsMessage => container.Count > 0;

    public void Set(IMessage message)
    {
        if (Active)
            Add(message);
    }

    protected virtual void Add(IMessage message) => container.Add(message);

    public List<IMessage> Get()
    {
        List<IMessage> messages = [.. container];
        container.Clear();
        return messages;
    }

    public void Clear() => container.Clear();
}

/// <summary>A newer message takes the place of the one that it makes pointless.</summary>
public sealed class MessageUniqueContainer(bool active = true) : MessageContainer(active)
{
    protected override void Add(IMessage message)
    {
        int at = container.FindIndex(held => held.Same(message));
        if (at < 0)
            container.Add(message);
        else
            container[at] = message;
    }
}

/// <summary>Only the newest counts.</summary>
public sealed class MessageLatestHolder(bool active = true) : MessageContainer(active)
{
    protected override void Add(IMessage message)
    {
        container.Clear();
        container.Add(message);
    }
}
