/*
 * Holds the messages about the town and its clan that the compiler makes and the handlers read.
 * Same tells whether a newer message makes a waiting one pointless. MessageUniqueContainer asks
 * it, and the compiler uses that container for the three character messages; the others here go
 * into holders that keep only the newest anyway.
 */
using System.Numerics;

namespace Qov.Socket;

/// <summary>Somebody comes to the town, or leaves it.</summary>
public sealed class MessageCharacterHandle(string userId, MessageCharacterHandle.Info? addInfo = null) : IMessage
{
    public sealed record Info(string StatueId, List<string> ModelList, Vector3 Position, string UserName, bool IsVimpire, int ClanPosition);

    public string UserId => userId;
    public bool IsEntry => addInfo is not null;

    /// <summary>Nothing when he leaves.</summary>
    public Info? AddInfo => addInfo;

    /// <summary>
    /// Only the user counts, not the direction: whoever comes and leaves before the handlers run is
    /// left with just the leaving.
    /// </summary>
    public bool Same(IMessage other) => other is MessageCharacterHandle handle && handle.UserId == userId;
}

/// <summary>Somebody walks there, or stands there at once.</summary>
public sealed record MessageCharacterMove(string UserId, Vector3 Direction, bool IsWarp) : IMessage
{
    /// <summary>
    /// Two warps of one user are the same, so only the last target remains. Walks are kept one by
    /// one: to A and then to B stays two messages.
    /// </summary>
    public bool Same(IMessage other) => other is MessageCharacterMove { IsWarp: true } move && IsWarp && move.UserId == UserId;
}

/// <summary>Somebody touched his own figure: it does something.</summary>
public sealed record MessageCharacterAction(string UserId) : IMessage
{
    /// <summary>
    /// Three touches before the handlers run end up as one action.
    /// </summary>
    public bool Same(IMessage other) => other is MessageCharacterAction action && action.UserId == UserId;
}

public sealed record MessageLeaderChange(string LeaderId, string LateLeaderId) : IMessage
{
    public bool Same(IMessage other) => Equals(other);
}

public sealed record MessageRankUp(int Rank) : IMessage { public bool Same(IMessage other) => Equals(other); }

/// <summary>All that stands in the town.</summary>
public sealed record MessageChangeObject(IReadOnlyList<ClanObjectSetInfo> InfoList) : IMessage
{
    /// <summary>
    /// Each list stands for itself, even if its content equals the other's.
    /// </summary>
    public bool Same(IMessage other) => false;
}

public sealed record MessageChangeBackground(int BackgroundId) : IMessage { public bool Same(IMessage other) => Equals(other); }

public sealed record MessageHeartBeat(bool MaintenanceFlag, string MaintenanceMessage) : IMessage
{
    /// <summary>
    /// The text is left out of the comparison, unlike in the record's own Equals.
    /// </summary>
    public bool Same(IMessage other) => other is MessageHeartBeat beat && beat.MaintenanceFlag == MaintenanceFlag;
}
