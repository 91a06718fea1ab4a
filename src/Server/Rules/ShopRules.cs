/*
 * Runs the shops, the event shops and the store, where products are paid for in cash. shop_buy,
 * event_shop_buy and SellRoom meet in Sell, which makes its checks before it asks for payment;
 * store purchases come through buy_complete with a signed receipt. Both ways end in Deliver, which
 * changes the player and counts the purchase. Remaining reads that count again for Sell's limit
 * and for the lists, which are built after the purchase and so show the new state.
 */
using System.Security.Cryptography;
using System.Text;
using System.Text.Json;
using static Qov.ResponseParameterCode;

namespace Qov.Server;

/// <summary>Shops and the store's purchases.</summary>
public static class ShopRules
{
    /// <summary>The test store signs its receipts with this; no money stands behind them.</summary>
    const string storeKey = "test-store";

    /// <summary>
    /// The second one caps the count in Sell, and with it the turns of the delivery loop there.
    /// </summary>
    const int mostPaidStones = 100_000, mostAtOnce = 999;

    public static ShopListResponse shop_list(ShopListRequest request, Call call) =>
        new() { shopList = Shops(call), itemList = call.Items(), pay = SpentThisMonth(call), maxChargeDc = mostPaidStones };

    public static ShopBuyResponse shop_buy(ShopBuyRequest request, Call call)
    {
        if (Sell(request.shopId, request.goodsId, request.count, call, out var bought) is var no and not Status.E_OK)
            return new() { status = no };
        return new()
        {
            userInfo = call.UserInfo(),
            itemSetInfo = bought,
            haveItemSetInfo = bought,
            shopList = Shops(call),
            itemList = call.Items(),
        };
    }

    /// <summary>
    /// The order matters: whatever can refuse stands before the payment, and delivery comes only
    /// after it. On a refusal the set in bought stays empty.
    /// </summary>
    static Status Sell(int shopId, int goodsId, int count, Call call, out ItemSetInfo bought)
    {
        bought = new();
        var goods = call.World.Goods.FirstOrDefault(goods => goods.shopId == shopId && goods.goodsId == goodsId);
        // Cash goods are treated as unknown here, for they are credited by buy_complete alone. A
        // count below 1 is refused too, as it would turn the price to zero or less.
        if (goods is null or { payType: PayType.Cash } || count < 1)
            return Status.E_SHOP_ITEM_NOT_EXIST;
        if (!IsOnSale(goods, call.Now))
            return Status.E_SHOP_SELL_TIME_END;
        // Remaining says -1 where there is no limit, and the pattern lets that pass. With a limit
        // of 5 and 3 bought, 2 are left, so a count of 3 is refused.
        if (count > mostAtOnce || Remaining(goods, call) is >= 0 and var left && left < count)
            return Status.E_SHOP_LIMIT_OVER;
        if (Refusal(goods, count, call) is var no and not Status.E_OK)
            return no;
        // In a checked product a total too large for an int throws, instead of wrapping round to a
        // small or negative price.
        if (!call.Player.Pay(goods.payType, goods.payItemId, checked(goods.price * count)))
            return Status.E_SHOP_COST_LACK;
        // One delivery for each piece, so that each is counted against the limit as well.
        for (int i = 0; i < count; i++)
            Deliver(goods, call);
        bought = call.ItemSet(goods.gives.Select(reward => reward.Times(count)));
        return Status.E_OK;
    }

    /// <summary>Room for more minds, at the shop's price.</summary>
    internal static Status SellRoom(Call call) =>
        call.World.Goods.FirstOrDefault(static goods => goods.SaleType == "MIND_BOX") is { } room
            ? Sell(room.shopId, room.goodsId, 1, call, out _) : Status.E_SHOP_ITEM_NOT_EXIST;

    /// <summary>Nothing is sold that would be lost.</summary>
    static Status Refusal(Goods goods, int count, Call call)
    {
        var player = call.Player;
        int max = Shapes.StaminaMax(player.rank);
        int stamina = player.stamina.Now(max, call.World.Config.apOneRecoveryTime, call.Utc);
        int minds = goods.gives.Where(static reward => reward.dataType == ServerDataType.Mind).Sum(static reward => reward.count);
        // The first arm that fits decides. Reaching a maximum exactly is allowed, only going over
        // it is refused: with 95 minds, room for 100 and goods that give 2, a count of 2 makes 99
        // and passes, a count of 3 makes 101 and doesn't.
        return goods.SaleType switch
        {
            "AP_RECOVER" when count > 1 || stamina >= max => Status.E_STAMINAPT_FULL,
            "MIND_BOX" when player.mindMax + goods.num * count > call.World.Config.playerLimitMaxMind => Status.E_MIND_ADD_LIMIT,
            _ when minds > 0 && player.MindNum + minds * count > player.mindMax => Status.E_SHOP_MIND_LIMIT,
            _ => Status.E_OK,
        };
    }

    /// <summary>Some goods are no things: they change the player.</summary>
    static void Deliver(Goods goods, Call call)
    {
        var player = call.Player;
        switch (goods.SaleType)
        {
            // For this kind and the next, the goods' gives are not handed to the player; the
            // stamina or the larger room is the whole effect.
            case "AP_RECOVER": player.stamina.Add(Shapes.StaminaMax(player.rank), call.World.Config.apOneRecoveryTime, call.Utc); break;
            case "MIND_BOX": player.mindMax += goods.num; break;
            default: goods.gives.ForEach(player.Give); break;
        }
        // Uses the same key that Remaining reads. Without this a limit would never be reached.
        player.Count(CounterOf(goods));
    }

    static List<ShopInfo> Shops(Call call) => [.. call.World.Shops.Select(shop => new ShopInfo
    {
        shopId = shop.shopId,
        shopName = shop.shopName,
        priority = shop.priority,
        displayMode = shop.displayMode,
        goodsList = GoodsOf(shop.shopId, call),
    })];

    /// <summary>What is sold out stands last.</summary>
    static List<ShopGoodsInfo> GoodsOf(int shopId, Call call) =>
        [.. call.World.Goods.Where(goods => goods.shopId == shopId && IsOnSale(goods, call.Now)).Select(goods => Offer(goods, call))
            .OrderBy(static offer => offer.remainNum == 0)];

    /// <summary>
    /// EventShops writes another end date into the offer, so this has to be an object of its own
    /// and not the goods themselves.
    /// </summary>
    static ShopGoodsInfo Offer(Goods goods, Call call)
    {
        var offer = goods.Copy<ShopGoodsInfo>();
        offer.itemSetInfo = call.ItemSet(goods.gives);
        offer.remainNum = Remaining(goods, call);
        return offer;
    }

    /// <summary>
    /// Holds both ids, so equal goods ids in two shops are counted apart: goods 12 of shop 3 has
    /// the key "goods 3.12". If the text changes, counts made under the old one are no longer
    /// found.
    /// </summary>
    static string CounterOf(Goods goods) => $"goods {goods.shopId}.{goods.goodsId}";

    /// <summary>An event that comes back brings its goods anew.</summary>
    static int Remaining(Goods goods, Call call)
    {
        // A negative limit means none. A limit of 0 is a real one: such goods are sold out from
        // the start.
        if (goods.limitNum < 0)
            return -1;
        bool comesBack = call.World.Events.Any(running => running.shopId == goods.shopId && running.ComesBack);
        string counter = CounterOf(goods);
        // Never below 0, since Sell takes a negative number for "no limit": if 7 were bought and
        // the limit is now 5, the answer is 0 and not -2. Goods of an event that comes back count
        // only this month's purchases.
        return Math.Max(0, goods.limitNum - (comesBack ? call.Player.CountThisMonth(counter) : call.Player.CountOf(counter)));
    }

    static bool IsOnSale(Goods goods, DateTime now) =>
        ServerDate.Parse(goods.goodsStart) <= now && !ServerDate.HasEnded(goods.goodsend, now);

    // Events

    /// <summary>The event of a quest category; an empty record where none runs.</summary>
    public static EventInfo EventOf(int category, Call call)
    {
        var running = call.World.Events.FirstOrDefault(running => (int)running.category == category && running.IsRunning(call.Now));
        if (running is null)
            return new();
        var info = running.Copy<EventInfo>();
        // An event that comes back has no single end, so both dates are worked out from the
        // current time.
        if (running.ComesBack)
            info.endDate = info.finishedDate = running.LastDate(call.Now);
        info.userEventPoint = call.PointsOf(running);
        info.eventItemList = running.items.ConvertAll(item => call.Item(item, call.Player.CountOf(item)));
        return info;
    }

    static Event? EventOf(string id, Call call) => call.World.Events.FirstOrDefault(running => running.eventCampaignId == id);

    /// <summary>What has no end of its own goes with the event.</summary>
    static List<EventShopInfo> EventShops(Event? running, Call call)
    {
        if (running is null)
            return [];
        var goods = GoodsOf(running.shopId, call);
        // Only the offers shown to the client get this date; the goods keep their own, and Sell
        // goes by that.
        foreach (var offer in goods.Where(static offer => offer.goodsend == ServerDate.NeverText))
            offer.goodsend = running.LastDate(call.Now);
        return [new() { eventId = running.eventCampaignId, eventName = running.eventName, goodsList = goods }];
    }

    public static EventShopListResponse event_shop_list(EventShopListRequest request, Call call) =>
        new() { eventShopList = EventShops(EventOf(request.eventId, call), call), itemList = call.Items() };

    /// <summary>
    /// The event only supplies the shop id; time, limit and price are checked in Sell, as for any
    /// other shop.
    /// </summary>
    public static EventShopBuyResponse event_shop_buy(EventShopBuyRequest request, Call call)
    {
        if (EventOf(request.eventId, call) is not { } running)
            return new() { status = Status.E_SHOP_ITEM_NOT_EXIST };
        if (Sell(running.shopId, request.goodsId, request.count, call, out var bought) is var no and not Status.E_OK)
            return new() { status = no };
        return new()
        {
            userInfo = call.UserInfo(),
            itemSetInfo = bought,
            haveItemSetInfo = bought,
            eventShopList = EventShops(running, call),
            itemList = call.Items(),
        };
    }

    // The store

    static IEnumerable<Goods> Products(Call call) => call.World.Goods.Where(static goods => goods.payType == PayType.Cash);

    public static ProductListResponse product_list(ProductListRequest request, Call call) =>
        new() { key = storeKey, productId = [.. Products(call).Select(static goods => goods.productId)] };

    /// <summary>A receipt that the store signed is credited, once.</summary>
    public static BuyCompleteResponse buy_complete(BuyCompleteRequest request, Call call)
    {
        // Signed is the exact text of purchaseData. It must be hashed as it came: parsing and
        // writing it again could change a space or the order of fields, and the signature would no
        // longer match.
        var signature = HMACSHA256.HashData(Encoding.UTF8.GetBytes(storeKey), Encoding.UTF8.GetBytes(request.purchaseData));
        byte[] expected = Encoding.UTF8.GetBytes(Convert.ToBase64String(signature));
        // Compares in a time that doesn't tell where the first difference is; texts of different
        // length are simply unequal. It stands before the parsing, so only signed text is read as
        // JSON.
        if (!CryptographicOperations.FixedTimeEquals(expected, Encoding.UTF8.GetBytes(request.signature)))
            return new() { status = Status.E_SHOP_INVALID_TRANSACTION_ID };
        using var receipt = JsonDocument.Parse(request.purchaseData);
        string orderId = receipt.RootElement.GetProperty("orderId").GetString()!;
        string productId = receipt.RootElement.GetProperty("productId").GetString()!;
        // Asked before the receipt is taken, so an unknown product doesn't use up its order id.
        if (Products(call).FirstOrDefault(goods => goods.productId == productId) is not { } goods)
            return new() { status = Status.E_SHOP_ITEM_NOT_EXIST };
        // Has to come before Deliver: this is what keeps a receipt that is sent twice from being
        // credited twice.
        if (!call.Store.TakeReceipt(orderId, call.Player.uuid))
            return new() { status = Status.E_SHOP_ALRAEDY_BUY };
        Deliver(goods, call);
        // The price is kept with the purchase, so the monthly sum and the list don't change when
        // the goods' price does.
        call.Player.purchases.Add(new() { orderId = orderId, productId = productId, date = call.Now, price = goods.price });
        return new()
        {
            userInfo = call.UserInfo(),
            productList = [new() { productId = productId, status = (int)Status.E_OK }],
            pay = SpentThisMonth(call),
            shopList = Shops(call),
        };
    }

    /// <summary>
    /// Year and month are compared together, or last year's January would count in this one.
    /// </summary>
    static int SpentThisMonth(Call call) =>
        call.Player.purchases.Where(purchase => (purchase.date.Year, purchase.date.Month) == (call.Now.Year, call.Now.Month))
            .Sum(static purchase => purchase.price);

    public static BuyCancelResponse buy_cancel(BuyCancelRequest request, Call call) => new();

    /// <summary>
    /// Purchases are added at the end, so reversing puts the newest first. One whose product is no
    /// longer among the goods is listed by its product id.
    /// </summary>
    public static BuyListResponse buy_list(BuyListRequest request, Call call) => new()
    {
        buyDateList = [.. call.Player.purchases.AsEnumerable().Reverse().Select(purchase => new BuyListResponse.BuyDate
        {
            date = ServerDate.Text(purchase.date),
            name = Products(call).FirstOrDefault(goods => goods.productId == purchase.productId)?.goodsName ?? purchase.productId,
            price = purchase.price,
        })],
    };

    public static BuyTransResponse buy_trans(BuyTransRequest request, Call call) => new() { transactionId = Call.NewSecret() };
}
