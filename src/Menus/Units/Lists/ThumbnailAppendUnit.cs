using static Qov.ThumbnailGroupController;

namespace Qov;

/// <summary>The marks that thumbnails of statues and of minds share. Of all that could be said across the picture, one thing is.</summary>
public abstract class ThumbnailAppendUnit : ThumbnailAppendBase
{
    ulong messages;

    /// <summary>The player hasn't seen it yet; he keeps it from being used up; it stands in a team.</summary>
    public bool isNew, isFavorite, isTeamIcon;

    /// <summary>The number on it: mostly its level.</summary>
    public int statusValue;

    /// <summary>The most important message first.</summary>
    protected abstract ReadOnlySpan<MessageType> Order { get; }

    public MessageType Message
    {
        get
        {
            foreach (var type in messages == 0 ? [] : Order)
                if (Says(type))
                    return type;
            return MessageType.None;
        }
    }

    public override void Reset()
    {
        base.Reset();
        messages = 0;
        isNew = isFavorite = isTeamIcon = false;
        statusValue = 0;
    }

    protected bool Says(MessageType type) => (messages >> (int)type & 1) != 0;

    protected void Say(MessageType type, bool value) => messages = value ? messages | 1ul << (int)type : messages & ~(1ul << (int)type);
}
