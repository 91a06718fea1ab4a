/*
 * Shows one article and keeps its remaining time up to date. UpdateUI takes the goods and the
 * server's time offset, fills texts, pictures and price, and calls ShowState for what is sold out
 * or left. OnFrame then rewrites the time text whenever the number or unit changes. Both measure
 * time as Clock.Now plus serverOffsetTime, so the device's clock alone does not decide.
 */
namespace Qov;

/// <summary>An article in the shop, with its price and how long and how often it can still be had.</summary>
public partial class ShopItemBannerController : Component
{
    static readonly Color storePrice = Color.Parse("#F6E3A8"), ownPrice = Color.Parse("#FFB43A");

    [Authored] BaseTextBox shopItemName, shopItemDesc, shopItemNum, shopItemLimit, shopItemRemains, shopItemPrice;
    [Authored] BaseImgScript itemIcon, payIcon;
    [Authored] SceneObject shopItemSale, priceTag, soldOut;

    ShopGoodsInfo goods = new();
    /// <summary>
    /// Its End is null until UpdateUI has run, so OnFrame has nothing to do before that.
    /// </summary>
    ShopGoodsTime period;
    TimeSpan serverOffsetTime;
    (int Count, string Unit) shownLeft;

    static TextManager Texts => TextManager.Instance;

    public void UpdateUI(ShopGoodsInfo shown, TimeSpan serverTimeOffset)
    {
        goods = shown;
        serverOffsetTime = serverTimeOffset;
        period = ShopGoodsTime.Of(shown);
        // The default has a null unit, which equals no label, so the next OnFrame writes the time
        // even if it is the same as for the goods before.
        shownLeft = default;
        shopItemName.SetText(NameOf(goods));
        shopItemDesc.SetText(goods.goodsDetail == "" ? goods.goodsDetailReplace : Texts.GetString(goods.goodsDetail));
        shopItemSale.Active = goods.saleFlg == 1;
        DisplayItemInfo.Of(goods).Show(itemIcon);

        bool isCash = goods.payType == PayType.Cash;
        shopItemNum.Object.Active = !isCash && goods.num > 1;
        shopItemNum.SetIntegerText(goods.num);
        payIcon.Object.Active = !isCash;
        if (isCash)
            ShowStorePrice();
        else
        {
            shopItemPrice.SetIntegerText(goods.price);
            UIUtil.SetTextColor(shopItemPrice, storePrice);
            DisplayItemInfo.Of(ShopPurchase.PayItemOf(goods)).Show(payIcon);
        }
        // OnFrame writes no text for goods without an end, and the text of earlier goods would
        // stay.
        shopItemLimit.ClearText();
        ShowState();
    }

    public static string NameOf(ShopGoodsInfo goods) => goods.goodsName == "" ? goods.goodsNameReplace : Texts.GetString(goods.goodsName);

    /// <summary>The store's own words, or the game's list price until the store has answered.</summary>
    void ShowStorePrice()
    {
        string price = InAppPurchaseManager.Instance.getProductPriceString(goods.productId);
        // An empty string counts as no answer yet; the colour below tells the two sources apart.
        shopItemPrice.SetText(price != "" ? price : $"¥{goods.price:#,0}");
        UIUtil.SetTextColor(shopItemPrice, price != "" ? storePrice : ownPrice);
    }

    void ShowState()
    {
        // A null End compares as false, so goods without an end are never over. A limitNum of -1
        // means no limit, and remainNum is then left out of the decision.
        bool isOver = period.End < Clock.Now + serverOffsetTime, isLimited = goods.limitNum != -1;
        soldOut.Active = isOver || isLimited && goods.remainNum < 1;
        priceTag.Active = !soldOut.Active;
        shopItemRemains.Object.Active = isLimited;
        shopItemRemains.SetText(isLimited ? $"{(isOver ? 0 : goods.remainNum)} {Texts.GetString("SHOP_0026_MESSAGE")}" : "");
    }

    /// <summary>A sale that ends while the player looks is over at once.</summary>
    protected override void OnFrame()
    {
        // With 2 days and 5 hours left the pair is 2 and the day label, and it stays so until less
        // than 2 days remain; frames in between leave the text alone.
        if (period.End is not { } end || ShopGoodsTime.GetTimeLeft(end - Clock.Now - serverOffsetTime) is var left && left == shownLeft)
            return;
        shownLeft = left;
        shopItemLimit.SetText(left.Count == 0 ? Texts.GetString(left.Unit) : $"{left.Count} {Texts.GetString(left.Unit)}");
        if (left.Count == 0)
            ShowState();
    }
}
