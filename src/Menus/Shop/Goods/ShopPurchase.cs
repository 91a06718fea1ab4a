namespace Qov;

/// <summary>What an article is; it decides how its purchase is told.</summary>
public enum kSALE_TYPE { kNORMAL, kAP, kMINDBOX, kITEM }

/// <summary>A purchase with stones or things, before it is made: what it costs, how often it can be made, what speaks against it.</summary>
/// <param name="Held">How many of an item the player has.</param>
public sealed record ShopPurchase(ShopGoodsInfo Goods, UserInfo Player, Func<int, int> Held, ConfigInfo Config)
{
    const int ManyTimes = 999, LeastMindLimit = 200;

    public kSALE_TYPE Kind { get; } = convSaleType(Goods.SaleType);

    public static kSALE_TYPE convSaleType(string saleType) => saleType.ToUpperInvariant() switch
    {
        "AP_RECOVER" => kSALE_TYPE.kAP,
        "MIND_BOX" => kSALE_TYPE.kMINDBOX,
        "NUMBER" => kSALE_TYPE.kITEM,
        _ => kSALE_TYPE.kNORMAL,
    };

    /// <summary>The item that stands for what is paid with.</summary>
    public int PayItemId => PayItemOf(Goods);

    public static int PayItemOf(ShopGoodsInfo goods) => goods.payType switch
    {
        PayType.Compensation => PurseItem.PaidStones,
        PayType.Item => goods.payItemId,
        _ => PurseItem.Stones,
    };

    /// <summary>What the player has to pay with.</summary>
    public long Purse => Goods.payType switch
    {
        PayType.Free => (long)Player.stoneNum + Player.stoneNumFree,
        PayType.Compensation => Player.stoneNum,
        _ => Held(Goods.payItemId),
    };

    public long Cost(int count) => (long)Goods.price * count;

    /// <summary>How much of it the player has now.</summary>
    public int Now => Kind switch
    {
        kSALE_TYPE.kAP => Player.GetCurrentStamina(),
        kSALE_TYPE.kMINDBOX => Player.mindMax,
        _ => Goods.itemSetInfo?.itemList.FirstOrDefault() is { } item ? Held(item.itemId) : 0,
    };

    /// <summary>What each purchase adds to that.</summary>
    public int Adds => Kind == kSALE_TYPE.kAP ? Player.staminaMax : Goods.num;

    /// <summary>How often it can be bought at once. Places for minds without a limit are sold one by one.</summary>
    public int Most
    {
        get
        {
            int affordable = Goods.price == 0 ? 0 : (int)Math.Min(Purse / Goods.price, ManyTimes);
            return Kind switch
            {
                kSALE_TYPE.kAP => 1,
                kSALE_TYPE.kMINDBOX => Math.Min(affordable, Goods.remainNum),
                _ => Math.Min(Math.Min(affordable, RoomForMinds), Goods.remainNum == -1 ? ManyTimes : Goods.remainNum),
            };
        }
    }

    int Minds => Goods.itemSetInfo?.mindList.Count ?? 0;

    /// <summary>How often there is room for the minds in it.</summary>
    int RoomForMinds => Minds == 0 ? ManyTimes : Math.Max(0, Player.mindMax - Player.mindNum) / Minds;

    /// <summary>Why it can't be bought so often; null when nothing speaks against it.</summary>
    public string? Refusal(int count)
    {
        int mostMinds = Math.Max(Config.playerLimitMaxMind, LeastMindLimit);
        if (Kind == kSALE_TYPE.kMINDBOX && Player.mindMax + (long)count * Adds > mostMinds)
            return "SHOP_0004_MESSAGE";
        if (Kind == kSALE_TYPE.kAP && Now >= Player.staminaMax)
            return "SHOP_0003_MESSAGE";
        if (Purse < Cost(count))
            return Goods.payType == PayType.Item ? "SHOP_0002_MESSAGE" : "SHOP_0050_MESSAGE";
        if (Goods.limitNum != -1 && Goods.remainNum != -1 && Goods.remainNum < count)
            return "SHOP_0053_MESSAGE";
        return RoomForMinds < count ? "SHOP_0046_MESSAGE" : null;
    }
}
