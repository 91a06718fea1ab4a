namespace Qov;

/// <summary>When goods are sold.</summary>
public readonly record struct ShopGoodsTime(DateTime Start, DateTime? End)
{
    public static ShopGoodsTime Of(ShopGoodsInfo goods)
    {
        bool ends = goods.goodsend != ServerDate.NeverText;
        return new(TimeManager.GetDateTime(goods.goodsStart), ends ? TimeManager.GetDateTime(goods.goodsend) : null);
    }

    public bool IsSold(DateTime now) => now >= Start && (End is null || now <= End);

    /// <summary>What is left of it: a number, 0 when it is over, and the label of its unit.</summary>
    public static (int Count, string Unit) GetTimeLeft(TimeSpan left) => left switch
    {
        { Days: >= 1 } => (Math.Min(left.Days, 999), "SHOP_0020_MESSAGE"),
        { Hours: >= 1 } => (left.Hours, "SHOP_0021_MESSAGE"),
        { Minutes: >= 1 } => (left.Minutes, "SHOP_0022_MESSAGE"),
        { Seconds: >= 1 } => (left.Seconds, "SHOP_0023_MESSAGE"),
        _ => (0, "SHOP_0024_MESSAGE"),
    };
}
