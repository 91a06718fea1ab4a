namespace Qov;

/// <summary>A shop with its goods.</summary>
public partial class ShopInfo : Record
{
    public int shopId;
    public string shopName = "";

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
    public int goodsId, baseGoodsId, stepGoodsId, saleFlg;
    public ItemSetInfo? itemSetInfo;

    /// <summary>"AP_RECOVER", "MIND_BOX", "NUMBER" or anything else.</summary>
    public string SaleType = "";

    public int num;
    public PayType payType;
    public int payItemId, price;

    /// <summary>The store's product, for goods that cost money.</summary>
    public string productId = "";

    /// <summary>-1 for no limit.</summary>
    public int limitNum, remainNum;

    /// <summary>A text label, or ready text where the label is empty.</summary>
    public string goodsName = "", goodsNameReplace = "", goodsDetail = "", goodsDetailReplace = "";

    public string warningMessage = "", goodsIcon = "";

    /// <summary>The sale's time; it never ends at "2036-01-01 00:00:00".</summary>
    public string goodsStart = "", goodsend = "";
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
