namespace Qov.Server;

/// <summary>The player's items.</summary>
public static class ItemRules
{
    /// <summary>What makes statues and minds stronger.</summary>
    public static List<ExpItemInfo> ForGrowth(Call call) =>
        [.. call.Items().Where(static item => item.type == ItemType.STATUE_LIMIT_LV_UP).Select(static item => item.Copy<ExpItemInfo>())];

    public static ItemListResponse item_list(ItemListRequest request, Call call) => new() { itemList = call.Items() };
    public static ExpItemListResponse exp_item_list(ExpItemListRequest request, Call call) => new() { itemList = ForGrowth(call) };

    /// <summary>Kind 2 recovers battle points.</summary>
    public static HealItemListResponse heal_item_list(HealItemListRequest request, Call call) => new()
    {
        itemList = call.Items().FindAll(item => item.type == (request.type == 2 ? ItemType.ENERGY_RECOVER_ADDITION : ItemType.AP_RECOVER)),
    };
}
