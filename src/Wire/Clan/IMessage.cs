namespace Qov.Socket;

/// <summary>Something that the clan's socket told, on its way to those who show it.</summary>
public interface IMessage
{
    /// <summary>The other one, which is newer, takes the place of this one.</summary>
    bool Same(IMessage other);
}
