namespace Qov;

/// <summary>A shop with its goods.</summary>
public partial class ShopInfo : Record
{
    [Names("shop")] public int shopId;
    [Names("text")] public string shopName = "";

    /// <summary>Shops are shown by ascending priority; one of display mode 2 can't be chosen.</summary>
    public int priority, displayMode;

    public List<ShopGoodsInfo> goodsList = [];
}

public partial class EventShopInfo : Record
{
    public string eventId = "", eventName = "";
    public List<ShopGoodsInfo> goodsList = [];
}

public partial class ShopGoodsInfo : Record
{
    [Plain] public int goodsId;
    public int baseGoodsId, stepGoodsId, saleFlg;
    public ItemSetInfo? itemSetInfo;

    /// <summary>"AP_RECOVER", "MIND_BOX", "NUMBER" or anything else.</summary>
    [Names("way to sell")] public string SaleType = "";

    public int num;
    public PayType payType;
    [Names("item")] public int payItemId;
    public int price;

    /// <summary>The store's product, for goods that cost money.</summary>
    [Plain] public string productId = "";

    /// <summary>-1 for no limit.</summary>
    public int limitNum, remainNum;

    /// <summary>A text label, or ready text where the label is empty.</summary>
    [Names("text")] public string goodsName = "";
    public string goodsNameReplace = "";
    [Names("text")] public string goodsDetail = "";
    public string goodsDetailReplace = "";

    [Names("text")] public string warningMessage = "";
    [Plain] public string goodsIcon = "";

    /// <summary>The sale's time; it never ends at "2036-01-01 00:00:00".</summary>
    [Names("date")] public string goodsStart = "", goodsend = "";
}

/// <summary>What became of a product of the store.</summary>
public partial class PurchaseReport : Record
{
    public string productId = "";
    public int status;
}

public enum PayType
{
    UnUsed,

    /// <summary>Paid stones only.</summary>
    Compensation,

    /// <summary>Stones, free and paid.</summary>
    Free,

    Item, Cash, Hybrid,
}
