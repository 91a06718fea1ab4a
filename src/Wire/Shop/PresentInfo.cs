namespace Qov;

/// <summary>A gift that waits for the player, or was received.</summary>
public partial class PresentInfo : Record
{
    public int presentId;

    /// <summary>The gift's own id in the player's box.</summary>
    public int presentuId;

    public int messageType;
    public ServerDataType dataType;
    public string dataId = "", name = "";
    public int count, rare;

    /// <summary>Set once received.</summary>
    public BoolType notify;

    public string comment = "";
    public int level;

    /// <summary>The gift waits for ever.</summary>
    public BoolType indefinitely;

    public string dueDate = "", getDate = "", receiveDate = "";
    public List<ItemInfo> itemInfo = [];
}

public enum PresentListType { NonReceived, Received }
public enum GiftRecieveType { All, None, Part }
