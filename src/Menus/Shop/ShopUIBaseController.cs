/*
 * Loads a shop's data when its screen opens, shows the goods of the selected shop as a list, and
 * holds the state that buying works on. The first frame wires the list and starts the loading:
 * billing first, then the player and his items, then the clock offset, then the goods. What
 * arrives goes through SetShopList, which sorts and thins it before ShowGoods draws it. Rows and
 * clicks find goods by their place in SelectedGoods, so the list must be drawn anew whenever the
 * selection or the goods change.
 */
using System.Collections;
using GwSystem.GwIO;

namespace Qov;

/// <summary>What all shops have in common: goods on a list, a purse, and the two ways to buy.</summary>
public abstract partial class ShopUIBaseController : Component
{
    public const int StoneShop = 1, StaminaShop = 3, ArenaShop = 6, DisabledShop = 2;

    [Authored] BaseTextBox alertMessageText;
    [Authored] protected BaseScrollRectController scrollRectItem;

    [Authored] protected BaseImgButtonCallbackEvent termsButton1, termsButton2;

    readonly Thumbnails thumbnails = new();
    readonly Dictionary<int, int> heldItems = [];

    protected List<ShopInfo> shopList = [];
    protected int shopSelect;
    protected bool bButtonLock;

    /// <summary>What the last purchase has brought.</summary>
    protected ItemSetInfo? receivedItemSetInfo;

    protected TimeSpan serverTimeOffset;
    /// <summary>
    /// Until LoadGoods has a successful reply, monthlyPay is 0 and maxChargeBrl keeps this first
    /// value.
    /// </summary>
    int monthlyPay, maxChargeBrl = 1000;

    protected static CommonUIManager Common => CommonUIManager.Instance;
    protected static RequestResponseManager Requests => RequestResponseManager.Instance;
    protected static InAppPurchaseManager Billing => InAppPurchaseManager.Instance;

    /// <summary>
    /// While no user info is cached, each read makes a new empty object, so anything written to it
    /// is lost.
    /// </summary>
    protected static UserInfo Player => Requests.responseCacheManager.userInfo ?? new();

    /// <summary>
    /// Null when shopSelect lies outside the list, as it does before the first reply. SelectedGoods
    /// is then a new empty list; otherwise it is the shop's own list and not a copy.
    /// </summary>
    protected ShopInfo? SelectedShop => shopList.ElementAtOrDefault(shopSelect);
    protected List<ShopGoodsInfo> SelectedGoods => SelectedShop?.goodsList ?? [];

    /// <summary>What explains it on the first visit, if anything does.</summary>
    protected virtual string Hint => "";

    /// <summary>
    /// The name of the concrete class. Locking and releasing must use the same one, for the back
    /// key as for the version check.
    /// </summary>
    string LockName => GetType().Name;

    protected override void OnFirstFrame()
    {
        termsButton1.SetOnClickEvent(static () => ShowPage(PlatformConst.SettlementURL));
        termsButton2.SetOnClickEvent(static () => ShowPage(PlatformConst.CommercialURL));
        windows.screenLockPanel.Active = false;
        scrollRectItem.loadThumnail = (row, index) => row.Get<ShopItemBannerController>()?.UpdateUI(SelectedGoods[index], serverTimeOffset);
        scrollRectItem.onClickThumnail = (_, index) => Buy(SelectedGoods[index]);
        Start(Open());
    }

    protected override void OnDestroyed()
    {
        // The shop may close while it still holds the lock, so the back key is given back here
        // too.
        HistoryManager.ReleaseBackKey(LockName);
        AssetVersionManager.Instance.RemoveIgnoreVersionCheck(LockName);
        thumbnails.Release();
    }

    static void ShowPage(string path) => WebViewUIController.StartWebView(HttpConst.S3WebURL + path, show: true, null);

    IEnumerator Open()
    {
        yield return this.Open(StartLoad());
        yield return TutorialManager.Instance.CheckAndStartTutorial(Hint);
    }

    /// <summary>New data of the server's may not interrupt a purchase: the shop ignores them until it closes.</summary>
    IEnumerator StartLoad()
    {
        yield return Billing.UpdateProductListForWaiting();
        yield return Billing.checkUnsentReceipt(isWait: false);
        yield return thumbnails.Prepare(30);
        var player = Api.Ask(new UserInfoRequest());
        var items = Api.Ask(new ItemListRequest());
        yield return player;
        yield return items;
        if (items.Succeeded)
            Hold(items.Param.itemList);
        // Must stand before LoadGoods, whose check of sale times needs it. With the server at
        // 12:00 and the device at 11:58 it is +2 minutes, and Clock.Now plus the offset gives the
        // server's time.
        serverTimeOffset = Requests.serverTime - Clock.Now;
        yield return LoadGoods();
        AssetVersionManager.Instance.AddIgnoreVersionCheck(LockName);
    }

    protected virtual IEnumerator LoadGoods()
    {
        var reply = Api.Ask(new ShopListRequest());
        yield return reply;
        // After a failure the goods, items and limits stay as they were, and nothing is drawn.
        if (!reply.Succeeded)
            yield break;
        maxChargeBrl = reply.Param.maxChargeDc;
        monthlyPay = reply.Param.pay;
        Hold(reply.Param.itemList);
        SetShopList(reply.Param.shopList);
    }

    /// <summary>Takes what the shops have now. The selected one stays selected.</summary>
    protected void SetShopList(List<ShopInfo> shops)
    {
        // shopSelect is a place in this sorted order. Shops of equal priority keep the order in
        // which they came.
        shopList = [.. shops.OrderBy(static shop => shop.priority)];
        checkShopList();
        ShowGoods();
    }

    /// <summary>Leaves out what the store doesn't know and what isn't sold now.</summary>
    void checkShopList()
    {
        // The stone shop is judged by billing alone, the others by their sale time alone. Goods
        // are taken out of the very lists that were passed in.
        bool canBill = Billing.isSupportIAP && !MaintenanceManager.IsMaintenanceStatus(HaltState.Billing);
        var now = Clock.Now + serverTimeOffset;
        foreach (var shop in shopList)
            shop.goodsList.RemoveAll(goods => shop.shopId == StoneShop ? !canBill
                || !Billing.getProductEnable(goods.productId) : !ShopGoodsTime.Of(goods).IsSold(now));
    }

    protected virtual void ShowGoods()
    {
        // The count must match SelectedGoods, because the row callbacks index into it.
        scrollRectItem.Init(SelectedGoods.Count);
        if (SelectedGoods.Count > 0)
            alertMessageText.ClearText();
        else
        {
            string stones = Billing.isSupportIAP ? "SHOP_0005_MESSAGE" : "SHOP_0007_MESSAGE";
            alertMessageText.SetTextLabel(SelectedShop?.shopId == StoneShop ? stones : "SHOP_0006_MESSAGE");
        }
    }

    // The player's things

    /// <param name="items">All that he has: what is used up is no longer among them.</param>
    protected void Hold(List<ItemInfo> items)
    {
        // Without this an item that is used up would keep its old count. If an id comes twice, the
        // last count stands.
        heldItems.Clear();
        foreach (var item in items)
            heldItems[item.itemId] = item.count;
    }

    protected int CheckPayItemRemains(int itemId) => heldItems.GetValueOrDefault(itemId);

    // The lock

    void shopButtonLock()
    {
        // Flag, panel and back key change together, here and in the unlock.
        bButtonLock = windows.screenLockPanel.Active = true;
        HistoryManager.LockBackKey(LockName);
    }

    void shopButtonUnlock()
    {
        bButtonLock = windows.screenLockPanel.Active = false;
        HistoryManager.ReleaseBackKey(LockName);
    }

    protected static void Tell(string label) => Common.OpenTextBox(MultiWindowUIController.Type.Single, label, "SHOP_0001_MESSAGE");
}
