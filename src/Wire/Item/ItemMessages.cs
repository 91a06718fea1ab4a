/*
 * Lists the items a player holds and sells minds. Each request passes its path and response type
 * to the base, and its public fields go out as JSON. The lookups of ItemListResponse search the
 * list already received and ask the server nothing.
 */
namespace Qov;

/// <summary>Every item held.</summary>
public partial class ItemListRequest() : RequestParam<ItemListResponse>("/item/item_list");

public partial class ItemListResponse : ResponseParamBase
{
    const int raidPointRecovery = 1110;

    public List<ItemInfo> itemList = [];

    /// <summary>
    /// Searches from the front and returns the first match, or null when the item is not in the
    /// list.
    /// </summary>
    public ItemInfo? GetItemInfo(int itemId) => itemList.Find(item => item.itemId == itemId);
    /// <summary>
    /// An item that is not listed counts as 0.
    /// </summary>
    public int GetRPRecoveryItemNum() => GetItemInfo(raidPointRecovery)?.count ?? 0;
}

/// <summary>Experience items held.</summary>
public partial class ExpItemListRequest() : RequestParam<ExpItemListResponse>("/item/exp_item_list");

public partial class ExpItemListResponse : ResponseParamBase { public List<ExpItemInfo> itemList = []; }

/// <summary>Recovery items of one kind; the PvP screens send kind 2 (GameConst.PVP_HEAL_ITEMTYPE_BP, battle-point items).</summary>
public partial class HealItemListRequest() : RequestParam<HealItemListResponse>("/item/heal_item_list") { public int type; }

public partial class HealItemListResponse : ResponseParamBase { public List<ItemInfo> itemList = []; }

/// <summary>Sell minds for money.</summary>
public partial class SellRequest() : RequestParam<SellResponse>("/sell/sell") { public List<SellInfo> sellList = []; }

public partial class SellResponse : ResponseParamBase
{
    public UserInfo? userInfo;
    public DataInfo? dataList;
    public int vm;
    public List<ItemInfo> getItemList = [], itemList = [];
}
