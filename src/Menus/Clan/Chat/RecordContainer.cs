namespace Qov.Socket;

public sealed partial class ChatMessageHandler
{
    public const int ChatRecordMaxCount = 100;

    /// <summary>A line that was said.</summary>
    /// <param name="from">Empty for one that nobody said.</param>
    public sealed record Record(string from, string message, string messageAt, uint sequenceId, int messageType);

    /// <summary>The latest lines, oldest first, and how far the player has read them.</summary>
    public sealed class RecordContainer
    {
        readonly List<Record> list = new(ChatRecordMaxCount + 1);

        public IReadOnlyList<Record> RecordList => list;
        public int Count => list.Count;
        public uint LatestSequenceId => list.Count > 0 ? list[^1].sequenceId : 0;
        public uint ConfirmedSequenceId { get; set; }
        public bool IsUnconfirmed => ConfirmedSequenceId < LatestSequenceId;

        /// <summary>False for one that is here already, or comes too late.</summary>
        public bool Add(Record record)
        {
            if (list.Count > 0 && record.sequenceId <= LatestSequenceId)
                return false;
            list.Add(record);
            if (list.Count > ChatRecordMaxCount)
                list.RemoveAt(0);
            return true;
        }

        /// <summary>The player has read all.</summary>
        public void Confirm() => ConfirmedSequenceId = LatestSequenceId;
    }
}
