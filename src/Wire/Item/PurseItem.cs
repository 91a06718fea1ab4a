namespace Qov;

/// <summary>The items that stand for what the player has in his purse: stones from the store, all others, and gold.</summary>
public static class PurseItem
{
    public const int PaidStones = 0, Stones = 10, Gold = 20;
}
