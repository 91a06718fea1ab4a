/*
 * Carries a purchase from the tapped goods to the result, on two ways that Buy separates by pay
 * type. Stones and things go through ItemBuyFunc: checks, dialogs, the server request and the
 * result window, with the buttons locked until it ends. Money goes through StoneBuyFunc, which
 * only starts the store's purchase; the end comes later through completeCallbackFunc or
 * errorCallbackFunc. From a started store purchase on, these callbacks must see to the unlocking,
 * since the gate then leaves the lock in place.
 */
using System.Collections;
using static Qov.ResponseParameterCode;

namespace Qov;

public abstract partial class ShopUIBaseController
{
    /// <summary>
    /// Upper bound for paid and free stones together; exactly this many still allows a purchase.
    /// </summary>
    const long mostStones = 999_999_500;

    [Authored]
    public partial class Windows
    {
        /// <summary>Keeps touches away from everything while a purchase runs.</summary>
        public SceneObject screenLockPanel;
        public BuySelectDialogController buySelectDialog;
        public BuyConfirmDialogController buyConfirmDialog;
        public BuyResultDialogController buyResultDialog;
        public ParentalCheckDialogController parentalCheckDialog;
    }

    [Authored] Windows windows;

    /// <summary>
    /// Nothing happens while the buttons are locked, or for a pay type that is not listed here.
    /// </summary>
    void Buy(ShopGoodsInfo goods)
    {
        if (!bButtonLock && goods.payType is PayType.Compensation or PayType.Free or PayType.Item or PayType.Cash)
            this.Do(goods.payType == PayType.Cash ? StoneBuyFuncGate(goods) : ItemBuyFuncGate(goods));
    }

    // With stones or things

    IEnumerator ItemBuyFuncGate(ShopGoodsInfo goods)
    {
        shopButtonLock();
        try
        {
            yield return ItemBuyFunc(goods);
        }
        finally
        {
            shopButtonUnlock();
        }
    }

    /// <summary>The purchase as things stand now; later changes leave it as it is.</summary>
    ShopPurchase Plan(ShopGoodsInfo goods)
    {
        // The held counts are copied because a purchase changes them: the result window compares
        // the plan from before with a new one. An item that isn't held counts as 0.
        var held = new Dictionary<int, int>(heldItems);
        return new(goods, Player, id => held.GetValueOrDefault(id), SystemConfigManager.Instance.SystemConfig ?? new());
    }

    /// <summary>
    /// Null from Refusal means that the count can be bought. Otherwise the player is told the
    /// reason here, and the caller only has to stop.
    /// </summary>
    static bool IsRefused(ShopPurchase purchase, int count)
    {
        if (purchase.Refusal(count) is not { } reason)
            return false;
        Tell(reason);
        return true;
    }

    IEnumerator ItemBuyFunc(ShopGoodsInfo goods)
    {
        var purchase = Plan(goods);
        // Checked for a single piece first, so no dialog opens for goods that can't be bought at
        // all.
        if (IsRefused(purchase, 1))
            yield break;
        int count = 1;
        // The slider appears only when more than one can be bought; otherwise the count stays 1.
        if (purchase.Most > 1)
        {
            windows.buySelectDialog.initDialog(purchase);
            yield return windows.buySelectDialog.Closed;
            if (!windows.buySelectDialog.IsAccepted)
                yield break;
            count = windows.buySelectDialog.getSliderResult;
        }
        string name = ShopItemBannerController.NameOf(goods);
        if (count > 1)
            name += $" {TextManager.Instance.GetString("SHOP_0061_MESSAGE")} {count}";
        windows.buyConfirmDialog.initDialog(purchase, name, count);
        yield return windows.buyConfirmDialog.Closed;
        if (!windows.buyConfirmDialog.IsAccepted || IsRefused(purchase, count)) // stamina may have filled up meanwhile
            yield break;

        var done = new ResponseResult();
        yield return shopBuyComm(goods, count, done);
        // Only Buy sets OK, after the answer has been taken over. For any other result the player
        // has been told already, or there was no answer.
        if (done.result != ResponseResult.Result.OK)
            yield break;
        // The server's answer has filled receivedItemSetInfo by now. The list is made once, so
        // that the hold, its release and the flight use the same lines.
        var bought = RewardLines.Of(receivedItemSetInfo).ToList();
        // The header leaves out the new things while the result window is open. The finally block
        // releases them even when the wait is broken off, and only then do they fly.
        PurseNumber.Hold(bought);
        try
        {
            windows.buyResultDialog.initDialog(purchase, Plan(goods), name);
            yield return windows.buyResultDialog.Closed;
        }
        finally
        {
            PurseNumber.Hold(bought, -1);
        }
        windows.buyResultDialog.Fly(bought);
    }

    /// <summary>Has the server do it, and takes what that changes.</summary>
    protected virtual IEnumerator shopBuyComm(ShopGoodsInfo goods, int count, ResponseResult done) =>
        Buy(new ShopBuyRequest { shopId = SelectedShop!.shopId, goodsId = goods.goodsId, count = count }, done, reply =>
        {
            Take(reply.haveItemSetInfo, reply.itemList);
            SetShopList(reply.shopList);
        });

    /// <summary>
    /// Common course of the purchase requests. Without a usable answer it ends silently; a refusal
    /// by the server shows its error text. In both cases the callback is not run and the result is
    /// not set to OK, which is how the caller knows.
    /// </summary>
    protected static IEnumerator Buy<T>(RequestParam<T> request, ResponseResult done, Action<T> bought) where T : ResponseParamBase, new()
    {
        var reply = Api.Ask(request);
        yield return reply;
        if (!reply.IsOk)
            yield break;
        if (!reply.Succeeded)
        {
            shopBuyCommErrorDisp(reply.Status);
            yield break;
        }
        bought(reply.Param);
        done.result = ResponseResult.Result.OK;
    }

    protected void Take(ItemSetInfo? received, List<ItemInfo> items)
    {
        receivedItemSetInfo = received;
        Hold(items);
    }

    protected static void shopBuyCommErrorDisp(Status status)
    {
        if (status == Status.E_SHOP_COST_LACK) // the shop has looked into the purse before: somebody has to know
            Common.OpenTextBox(MultiWindowUIController.Type.Single, status, "ERROR_TEXT_01100002", "SHOP_0001_MESSAGE");
        else
            Tell(BuyError(status));
    }

    static string BuyError(Status status) => status switch
    {
        Status.E_SHOP_SELL_TIME_END => "ERROR_TEXT_01100001",
        Status.E_SHOP_MIND_LIMIT => "ERROR_TEXT_01100003",
        Status.E_SHOP_LIMIT_OVER => "ERROR_TEXT_01100008",
        Status.E_STAMINAPT_FULL => "ERROR_TEXT_00600008",
        Status.E_MIND_ADD_LIMIT => "ERROR_TEXT_01100009",
        Status.E_STONE_LACK => "ERROR_TEXT_01100010",
        _ => GetErrorTextLabel(status),
    };

    // With money

    /// <summary>Once the store has the purchase, its answer opens the screen again.</summary>
    IEnumerator StoneBuyFuncGate(ShopGoodsInfo goods)
    {
        shopButtonLock();
        // Tells the two endings apart: a purchase that never reached the store unlocks at once, a
        // started one stays locked until its message or reward window is closed.
        bool isStarted = false;
        try
        {
            yield return StoneBuyFunc(goods, () => isStarted = true);
        }
        finally
        {
            if (!isStarted)
                shopButtonUnlock();
        }
    }

    IEnumerator StoneBuyFunc(ShopGoodsInfo goods, Action started)
    {
        yield return Api.Ask(new GetMaintenanceInfoRequest());
        // Read after the request above, so a halt that began while the shop was open is noticed.
        // The goods are then checked and drawn again.
        if (MaintenanceManager.IsMaintenanceStatus(HaltState.Billing))
        {
            Tell("SHOP_0005_MESSAGE");
            checkShopList();
            ShowGoods();
            yield break;
        }
        // This limit concerns paid stones alone; the one below counts the free ones too.
        if (Player.stoneNum >= maxChargeBrl)
        {
            Common.OpenPlaneTextBox(MultiWindowUIController.Type.Single,
                $"{maxChargeBrl} {TextManager.Instance.GetString("SHOP_0062_MESSAGE")}", "SHOP_0001_MESSAGE");
            yield break;
        }
        // Added as long, because two large int values could overflow: 1,500,000,000 twice is more
        // than an int can hold.
        bool isFull = Player.stoneNum + (long)Player.stoneNumFree > mostStones;
        if (isFull || !Billing.isSupportIAP)
        {
            Tell(isFull ? "SHOP_0052_MESSAGE" : "SHOP_0007_MESSAGE");
            yield break;
        }
        bool mayBuy = false;
        // An iterator can't return a value, so consent arrives through the callback; without it
        // the flag stays false.
        yield return AgeAuthentication(goods.productId, () => mayBuy = true);
        if (!mayBuy)
            yield break;

        yield return Billing.UpdateProductListForWaiting();
        // Open purchases that the store has just listed are settled first. If one is credited,
        // this attempt ends with a message and the new shop list, and the player has to tap again.
        yield return Billing.checkUnsentReceipt(isWait: false);
        if (Billing.isUnsentReceiptWorked)
        {
            SetShopList(Billing.shopList ?? shopList);
            Tell("SHOP_0051_MESSAGE");
            yield break;
        }
        // The callbacks must come after the two steps above: the manager doesn't query the store
        // while one is set, and the earlier check would report its end to this screen as if it
        // were the new purchase.
        Billing.enableShopCallback(completeCallbackFunc, errorCallbackFunc);
        Billing.isSendQueueActive = true;
        if (Billing.BuyProduct(goods.productId))
            started();
        else
        {
            // The store doesn't know the product, so no callback will come. The registration is
            // taken back here, and the gate unlocks.
            EndStorePurchase();
            Tell("SHOP_0041_MESSAGE");
        }
    }

    /// <summary>Young players have a monthly limit and ask their parents. Without a birthday nobody buys.</summary>
    IEnumerator AgeAuthentication(string productId, Action accept)
    {
        const string birthdayScene = "BirthdayCheckUI";
        if (!DateTime.TryParse(SaveDataManager.Instance.LoadUserBirthday(), out var birthday))
        {
            LoadingManager.Instance.StartAddSceneLoad(birthdayScene, LoadUIController.LoadType.Blank);
            HistoryManager.ReleaseBackKey(LockName); // the player may leave that screen
            yield return Wait.ForPlayer(static () => !LoadingManager.Instance.IsLoading
                && GameSceneManager.Instance.IsSceneDeleted(birthdayScene));
            HistoryManager.LockBackKey(LockName);
            // The birthday screen may have been left without an entry, so the saved value is read
            // again.
            if (!DateTime.TryParse(SaveDataManager.Instance.LoadUserBirthday(), out birthday))
            {
                Tell("SHOP_0017_MESSAGE");
                yield break;
            }
        }
        int age = BuyerAge.Of(birthday, Clock.Now + serverTimeOffset);
        // Without a limit for the age, both the sum and the parents' consent are skipped.
        if (BuyerAge.MonthlyLimit(age) is { } limit)
        {
            // The price counts on top of this month's spending, and reaching the limit exactly is
            // allowed: with a limit of 5000 and 4500 spent, 500 passes and 600 is refused.
            if (limit < Billing.getProductPriceValue(productId) + monthlyPay)
            {
                Tell("SHOP_UpperLimit");
                yield break;
            }
            windows.parentalCheckDialog.initDialog();
            yield return windows.parentalCheckDialog.Closed;
            if (!windows.parentalCheckDialog.IsAccepted)
            {
                Tell("SHOP_0017_MESSAGE");
                yield break;
            }
        }
        accept();
    }

    /// <summary>
    /// Called first in both callbacks. It also lets the manager query the store's products again,
    /// which it doesn't do while a callback is set.
    /// </summary>
    static void EndStorePurchase()
    {
        Billing.isSendQueueActive = false;
        Billing.disableShopCallback();
    }

    void completeCallbackFunc(string productId, int result)
    {
        EndStorePurchase();
        if (result == 0)
        {
            monthlyPay = Billing.monthlyPay;
            // The goods are looked up before SetShopList below replaces the list, as the new one
            // may no longer contain them. If they aren't found, null is passed on.
            Start(ShowStones(SelectedGoods.Find(goods => goods.productId == productId)));
        }
        else
            TellStoreError("SHOP_0047_MESSAGE", result);
        // Null means that the manager has received no new shops; the current list then stays.
        if (Billing.shopList is { } shops)
            SetShopList(shops);
    }

    IEnumerator ShowStones(ShopGoodsInfo? bought)
    {
        try
        {
            yield return RewardUIController.Show(RewardLines.Of(bought?.itemSetInfo), "SHOP_0016_MESSAGE", button: "SHOP_0001_MESSAGE");
        }
        finally
        {
            // Ends the lock of a successful store purchase, even when the reward window is broken
            // off.
            shopButtonUnlock();
        }
    }

    void errorCallbackFunc(string text, int code)
    {
        EndStorePurchase();
        var (label, hasCode) = StoreError(code);
        TellStoreError(label, hasCode ? code : null);
    }

    /// <summary>What a store's error code means, and whether the player should see the code.</summary>
    public static (string Label, bool HasCode) StoreError(int code) => code switch
    {
        1 or 101 => ("SHOP_0047_MESSAGE", true),
        3 => ("SHOP_0007_MESSAGE", false),
        7 => ("SHOP_0018_MESSAGE", true),
        -1002 => ("SHOP_0048_MESSAGE", true),
        _ => ("SHOP_0017_MESSAGE", false),
    };

    /// <summary>
    /// The sign is dropped and 100,000 added, which gives six digits for the usual codes: 7 becomes
    /// 100007, -1002 becomes 101002.
    /// </summary>
    public static string createErrorCodeText(int code) => $"{100_000 + Math.Abs(code)}";

    /// <summary>
    /// The buttons unlock only when the player closes the box. With null as the code, a plain text
    /// box without a number appears.
    /// </summary>
    void TellStoreError(string label, int? code)
    {
        if (code is { } shown)
            Common.OpenErrorBox(MultiWindowUIController.Type.Single, label, createErrorCodeText(shown), "SHOP_0001_MESSAGE", callback: _ =>
                shopButtonUnlock());
        else
            Common.OpenTextBox(MultiWindowUIController.Type.Single, label, "SHOP_0001_MESSAGE", callback: _ => shopButtonUnlock());
    }
}
