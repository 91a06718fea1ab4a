/*
 * Takes news of the clan from the compiler and keeps it for others to read. A new leader and the
 * maintenance state stay here as properties, while a new level goes straight to ClanManager.
 * Processing lets the later handlers go on in any case.
 */
using Type = Qov.Socket.ClanMessageCompiler.Type;

namespace Qov.Socket;

/// <summary>What is new about the clan itself: its leader, its level, the server's rest.</summary>
public sealed class TownInfoMessageHandler : IMessageHandler
{
    public int Priority => (int)ClanManager.MessageHandlerPriority.TownInfo;
    public bool IsActive => true;

    /// <summary>
    /// Goes up with the first change and stays up; NewLeaderId holds the newest leader.
    /// </summary>
    public bool IsLeaderChange { get; private set; }
    public string NewLeaderId { get; private set; } = "";
    public bool IsMaintenance { get; private set; }
    public string MaintenanceMessage { get; private set; } = "";

    public ProcessingResult Processing(MessageCompiler compiler)
    {
        foreach (var change in Take<MessageLeaderChange>(Type.LeaderChange))
        {
            IsLeaderChange = true;
            NewLeaderId = change.LeaderId;
        }
        foreach (var rise in Take<MessageRankUp>(Type.RankUp))
            ClanManager.Instance.ClanLevel = rise.Rank;
        // The newest heartbeat decides, so the flag can also fall again. Without one, both values
        // stay.
        foreach (var beat in Take<MessageHeartBeat>(Type.HeartBeatResult))
        {
            IsMaintenance = beat.MaintenanceFlag;
            MaintenanceMessage = beat.MaintenanceMessage;
        }
        return ProcessingResult.Continue;

        // Fetching empties the container, so each message is seen once.
        IEnumerable<T> Take<T>(Type type) => compiler.IsMessage((int)type) ? compiler.GetMessage((int)type).OfType<T>() : [];
    }
}
