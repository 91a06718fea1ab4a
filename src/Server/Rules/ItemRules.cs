/*
 * Builds the item lists the client asks for from the player's items and the world's tables.
 * ForGrowth also serves MindRules, which sends its list back after a feeding. ForBattlePoints goes
 * through the world's items instead of the player's, which is how a count of 0 gets into the list.
 */
namespace Qov.Server;

/// <summary>The player's items.</summary>
public static class ItemRules
{
    /// <summary>What makes statues and minds stronger.</summary>
    public static List<ExpItemInfo> ForGrowth(Call call) =>
        [.. call.Items().Where(item => call.World.Meals.ContainsKey(item.itemId)).Select(item =>
        {
            // Copy brings the item's own fields; what it is worth as food comes from the meal of
            // the same id. The filter above has checked the key, so the lookup finds it.
            var material = item.Copy<ExpItemInfo>();
            var meal = call.World.Meals[item.itemId];
            material.exp = meal.exp;
            material.useGold = meal.useGold;
            material.stack = meal.stack;
            material.bonusCondition = meal.bonusCondition;
            material.bonusRate = meal.bonusRate;
            return material;
        })];

    public static ItemListResponse item_list(ItemListRequest request, Call call) => new() { itemList = call.Items() };
    public static ExpItemListResponse exp_item_list(ExpItemListRequest request, Call call) => new() { itemList = ForGrowth(call) };

    /// <summary>Kind 2 recovers battle points.</summary>
    public static HealItemListResponse heal_item_list(HealItemListRequest request, Call call) => new()
    {
        itemList = request.type == 2 ? ForBattlePoints(call) : call.Items().FindAll(static item => item.type == ItemType.AP_RECOVER),
    };

    /// <summary>Also those of which the player has none: he can buy them.</summary>
    public static List<ItemInfo> ForBattlePoints(Call call) =>
        [.. call.World.Items.Values.Where(static item => item.type == ItemType.ENERGY_RECOVER_ADDITION)
            .Select(item => call.Item(item.itemId, call.Player.CountOf(item.itemId)))];
}
