namespace Qov;

/// <summary>The shops and their goods.</summary>
public partial class ShopListRequest() : RequestParam<ShopListResponse>("/shop/shop_list");

public partial class ShopListResponse : ResponseParamBase
{
    public List<ShopInfo> shopList = [];
    public List<ItemInfo> itemList = [];
    public int pay, maxChargeDc;
}

/// <summary>Buy goods of a shop.</summary>
public partial class ShopBuyRequest() : RequestParam<ShopBuyResponse>("/shop/shop_buy") { public int shopId, goodsId, count; }

public partial class ShopBuyResponse : ResponseParamBase
{
    public UserInfo? userInfo;
    public ItemSetInfo? itemSetInfo;
    public List<ShopInfo> shopList = [];
    public List<ItemInfo> itemList = [];
    public ItemSetInfo? haveItemSetInfo;
}

/// <summary>The goods of an event's shop.</summary>
public partial class EventShopListRequest() : RequestParam<EventShopListResponse>("/shop/event_shop_list") { public string eventId = ""; }

public partial class EventShopListResponse : ResponseParamBase
{
    public List<EventShopInfo> eventShopList = [];
    public List<ItemInfo> itemList = [];
}

/// <summary>Buy goods of an event's shop.</summary>
public partial class EventShopBuyRequest() : RequestParam<EventShopBuyResponse>("/shop/event_shop_buy")
{
    public string eventId = "";
    public int goodsId, count;
}

public partial class EventShopBuyResponse : ResponseParamBase
{
    public UserInfo? userInfo;
    public ItemSetInfo? itemSetInfo;
    public List<EventShopInfo> eventShopList = [];
    public List<ItemInfo> itemList = [];
    public ItemSetInfo? haveItemSetInfo;
}

/// <summary>The store's product ids.</summary>
public partial class ProductListRequest() : RequestParam<ProductListResponse>("/shop/product_list");

public partial class ProductListResponse : ResponseParamBase
{
    public string key = "";
    public List<string> productId = [];
}

/// <summary>Hand a store purchase's receipt to the server, which verifies and credits it.</summary>
public partial class BuyCompleteRequest() : RequestParam<BuyCompleteResponse>("/shop/buy_complete")
{
    public string receipt = "", purchaseData = "", signature = "";
}

public partial class BuyCompleteResponse : ResponseParamBase
{
    public int buyResult;
    public UserInfo? userInfo;
    public List<PurchaseReport> productList = [];
    public int pay;
    public List<ShopInfo> shopList = [];
}

/// <summary>Report a store order that was cancelled (type 1) or refunded (type 2); otherwise type is empty.</summary>
public partial class BuyCancelRequest() : RequestParam<BuyCancelResponse>("/shop/buy_cancel") { public string orderId = "", type = ""; }

public partial class BuyCancelResponse : ResponseParamBase;

/// <summary>The player's purchase history.</summary>
public partial class BuyListRequest() : RequestParam<BuyListResponse>("/shop/buy_list");

public partial class BuyListResponse : BookResponseParamBase
{
    public List<BuyDate> buyDateList = [];

    public partial class BuyDate : Record
    {
        public string date = "", name = "";
        public int price;
    }
}

/// <summary>Open a store transaction (no sender).</summary>
public partial class BuyTransRequest() : RequestParam<BuyTransResponse>("/shop/buy_trans") { public int shopGoodsId; }

public partial class BuyTransResponse : ResponseParamBase
{
    public string transactionId = "";
    public int notCompleteFlg;
}
