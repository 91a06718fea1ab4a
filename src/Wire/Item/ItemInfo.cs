namespace Qov;

/// <summary>An item: how many are owned, or given.</summary>
public partial class ItemInfo : Record
{
    [Names("item")] public int itemId;

    /// <summary>Text labels.</summary>
    [Names("text")] public string name = "", comment = "";

    public string icon = "";
    public int bg, flame;
    public ItemType type;
    public int value;

    /// <summary>The text label of the word after the count.</summary>
    [Names("text")] public string unit = "";

    public int sell, priority, count;

    /// <summary>So many of the same.</summary>
    public ItemInfo Times(int number)
    {
        var item = (ItemInfo)Twin();
        item.count = number;
        return item;
    }
}

/// <summary>The same with a wider count.</summary>
public partial class ItemLongInfo : Record
{
    public int itemId;
    public string name = "", comment = "", icon = "";
    public int bg, flame;
    public ItemType type;
    public int value;
    public string unit = "";
    public int sell, priority;
    public long count;

    public static ItemLongInfo Of(ItemInfo item) => new()
    {
        itemId = item.itemId,
        name = item.name,
        comment = item.comment,
        icon = item.icon,
        bg = item.bg,
        flame = item.flame,
        type = item.type,
        value = item.value,
        unit = item.unit,
        sell = item.sell,
        priority = item.priority,
        count = item.count,
    };
}

/// <summary>An item that gives experience. With a stack it awakens a statue of that rarity instead.</summary>
public partial class ExpItemInfo : ItemInfo
{
    public int stack, exp;
    public BonusCondition bonusCondition;
    public int bonusRate, useGold;
}

/// <summary>A reward of mixed kinds.</summary>
public partial class ItemSetInfo : Record
{
    /// <summary>The picture for the whole, an item's id as text, and the number beside it.</summary>
    public string itemSetIcon = "";
    public int itemSetNum;

    public List<StatueInfo> statueList = [];
    public List<MindInfo> mindList = [];
    public List<ItemInfo> itemList = [];
    public List<ClanObjectInfo> clanObjectList = [];

    public bool IsValid => GetAllItemCount() > 0;
    public int GetAllItemCount() => statueList.Count + mindList.Count + itemList.Count + clanObjectList.Count;
}

public partial class RewardItemSet : Record
{
    public ServerDataType dataType;
    public string dataId = "", name = "";
    public int count;
}

public partial class DropItemSet : RewardItemSet { public int lot; }

/// <summary>What a sale or a gift changed.</summary>
public partial class DataInfo : Record
{
    public List<StatueInfo> statueList = [];
    public List<MindInfo> mindList = [];
    public List<ItemInfo> itemList = [];
    public List<ClanObjectInfo> clanObjectInfo = [];
}

public partial class SellInfo : Record
{
    public ServerDataType dataType;
    public int dataId, count;
}

/// <summary>The kind of a thing that the server gives; its dataId is a statue, a mind or, for the rest, an item.</summary>
public enum ServerDataType { Statue = 1, Mind, Item, Stone, Money, FrendPoint }

public enum ItemType
{
    None, CHARGE_MONEY, FREE_MONEY, GOLD, STAR_TIP, GASYA_POINT, GASYA_TICKET, ABILITY_TREE_MATERIAL, STATUE_LIMIT_LV_UP,
    STAMINA_RECOVER_RATIO, STAMINA_RECOVER_ADDITION, EVENT_ITEM, EVENT_POINT, ENERGY_RECOVER_RATIO, ENERGY_RECOVER_ADDITION,
    MIND_BOX_EXTEND, AP_RECOVER, CLAN_PERSONAL_ITEM, CLAN_PUBLIC_ITEM,
}
