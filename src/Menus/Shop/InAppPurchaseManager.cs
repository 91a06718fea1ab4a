using System.Collections;
using static Qov.ResponseParameterCode;

namespace Qov;

/// <summary>
/// The one road of purchases with real money. What counts is the server: only when it has settled a receipt is the purchase
/// consumed in the store. Until then the store lists it at every query, after a restart too, and it is sent again.
/// </summary>
public partial class InAppPurchaseManager : HostedSingleton<InAppPurchaseManager>
{
    const int NothingSettled = -1, ConsumeFailed = 101;
    const double WaitForStore = 20, WaitWithoutStore = 1;

    readonly List<ResultReceipt> receiptCacheList = [];
    Dictionary<string, PriceInfo> productPriceMap = [];
    List<string> receiveProductList = [];
    string requestProductId = "";
    bool isInitIAP, isInit, isWaitProductList, isBuying, isWaitLoop, isWorking, isErrorAbort, isCallbackAbort;
    int resultCode = NothingSettled;
    Action<string, int>? completeCallbackFunc, errorCallbackFunc;

    /// <summary>The platform's store.</summary>
    public IStoreBilling Store { get; set; } = new TestStore();

    public bool isSupportIAP { get; private set; }

    /// <summary>The last check had something credited.</summary>
    public bool isUnsentReceiptWorked { get; private set; }

    /// <summary>Paid and free stones after the last credited receipt.</summary>
    public int stoneNum { get; private set; }

    public int afterStoneNumFree { get; set; }
    public int afterStoneNumPayment { get; set; }

    /// <summary>What the player has spent this month, by the server's count.</summary>
    public int monthlyPay { get; private set; }

    /// <summary>The shop sets it while its purchase runs.</summary>
    public bool isSendQueueActive { get; set; }

    /// <summary>The shops as they stand after the last credited receipt.</summary>
    public List<ShopInfo>? shopList { get; private set; }

    public bool isCheckInit() => isInit;

    protected override string GetObjectName() => "InAppPurchaseManager";

    public void enableShopCallback(Action<string, int> complete, Action<string, int> error)
    {
        completeCallbackFunc = complete;
        errorCallbackFunc = error;
    }

    public void disableShopCallback() => completeCallbackFunc = errorCallbackFunc = null;

    public bool getProductEnable(string productId) => productPriceMap.ContainsKey(productId);

    public string getProductPriceString(string productId) => productPriceMap.GetValueOrDefault(productId)?.Text ?? "";

    public long getProductPriceValue(string productId) => productPriceMap.GetValueOrDefault(productId)?.Value ?? -1;

    public string getProductCurrency(string productId) => productPriceMap.GetValueOrDefault(productId)?.Currency ?? "";

    // Set-up and prices

    /// <summary>
    /// Once a run: which products there are, and the connection to the store. A refused list is asked for again at the next title load.
    /// </summary>
    public IEnumerator InitIAP()
    {
        if (isInitIAP)
            yield break;
        isSupportIAP = false;
        receiptCacheList.Clear();
        var reply = Api.Ask(new ProductListRequest());
        yield return reply;
        if (reply.Succeeded)
        {
            receiveProductList = reply.Param.productId;
            Initialize(reply.Param.key);
            isInitIAP = true;
        }
    }

    void Initialize(string key)
    {
        if (isInit)
            return;
        Listen();
        if (key != "")
            Store.Init(key);
        UpdateProductList();
        isInit = true;
    }

    void UpdateProductList()
    {
        if (completeCallbackFunc is null && receiveProductList.Count > 0)
            Store.QueryInventory(receiveProductList);
    }

    /// <summary>Asks the store for its prices and open purchases, and waits for the answer.</summary>
    public IEnumerator UpdateProductListForWaiting()
    {
        isWaitProductList = true;
        LoadUIManager.Instance.OpenConnectUI(LoadResidentUIController.ControllType.ForPlatform);
        try
        {
            UpdateProductList();
            double start = Clock.RealTime;
            yield return Wait.Until(() => !isWaitProductList || Clock.RealTime - start > (isSupportIAP ? WaitForStore : WaitWithoutStore));
        }
        finally
        {
            LoadUIManager.Instance.CloseConnectUI(LoadResidentUIController.ControllType.ForPlatform);
        }
    }

    void Listen()
    {
        Store.billingSupportedEvent += () => isSupportIAP = true;
        Store.billingNotSupportedEvent += _ => isSupportIAP = false;
        Store.queryInventorySucceededEvent += (purchases, products) =>
        {
            foreach (var item in purchases)
                AddReceipt(new ResultReceipt(item.ProductId, item.Json, item.Signature, item.OrderId,
                    item.State == StorePurchaseState.Cancelled, item.State == StorePurchaseState.Refunded));
            productPriceMap = products.ToDictionary(static item => item.ProductId, static item =>
                new PriceInfo(item.PriceText, item.PriceMicros / 1_000_000, item.Currency));
            isWaitProductList = false;
        };
        Store.queryInventoryFailedEvent += _ => isWaitProductList = false;
        Store.purchaseCompleteAwaitingVerificationEvent += (json, signature) =>
            AddReceipt(new ResultReceipt(requestProductId, json, signature));
        Store.purchaseFailedEvent += (text, code) => Fail("購入失敗：" + text, code);
        Store.consumePurchaseFailedEvent += text => Fail("消費失敗：" + text, ConsumeFailed);
    }

    /// <summary>A purchase that waits already is not sent twice: the second answer would be an error message after a success.</summary>
    void AddReceipt(ResultReceipt receipt)
    {
        if (!receiptCacheList.Exists(other => other.Json == receipt.Json))
            receiptCacheList.Add(receipt);
    }

    void Fail(string text, int code)
    {
        isBuying = isWaitLoop = false;
        isErrorAbort = true;
        errorCallbackFunc?.Invoke(text, code);
    }

    // Purchases

    /// <summary>
    /// Begins a purchase in the store and follows it, whatever happens to the calling screen. False when the store doesn't know the
    /// product.
    /// </summary>
    public bool BuyProduct(string productId)
    {
        if (!isInit || !getProductEnable(productId))
            return false;
        requestProductId = productId;
        isBuying = true;
        HostComponent.Start(checkUnsentReceipt(isWait: true));
        Store.PurchaseProduct(productId);
        return true;
    }

    /// <summary>
    /// Has the server settle every waiting receipt; with the flag it goes on until the running purchase is settled or has failed.
    /// Only one check runs at a time, the next one waits for it.
    /// </summary>
    public IEnumerator checkUnsentReceipt(bool isWait)
    {
        yield return Wait.While(() => isWorking);
        if (isWait && !isBuying)
            yield break; // it failed while an earlier check still ran
        isWorking = true;
        try
        {
            isUnsentReceiptWorked = isCallbackAbort = isErrorAbort = false;
            stoneNum = monthlyPay = 0;
            shopList = null; // by now the shops may have changed
            resultCode = NothingSettled;
            isWaitLoop = isWait;
            do
            {
                foreach (var receipt in receiptCacheList.ToList())
                {
                    yield return receipt.isCancelled || receipt.isRefunded ? SendCancelReceipt(receipt) : SendNormalReceipt(receipt);
                    if (isCallbackAbort || isErrorAbort)
                        break;
                }
                if (isWaitLoop && !isCallbackAbort)
                    yield return null;
            }
            while (isWaitLoop && !isCallbackAbort);
        }
        finally
        {
            isWorking = false;
        }
        if (!isErrorAbort)
            completeCallbackFunc?.Invoke(requestProductId, resultCode);
    }

    /// <summary>The player returns to the title: whoever waited for an answer is gone with it. The receipts stay.</summary>
    public void Abandon()
    {
        HostComponent.StopRoutines();
        isWorking = isBuying = isWaitLoop = isWaitProductList = isSendQueueActive = false;
        disableShopCallback();
    }

    IEnumerator SendNormalReceipt(ResultReceipt receipt)
    {
        var reply = Api.Ask(new BuyCompleteRequest { purchaseData = receipt.Json, signature = receipt.Signature });
        yield return reply;
        if (!reply.IsOk)
        {
            BreakOff();
            yield break;
        }
        var answer = reply.Param;
        if (reply.Succeeded && answer.buyResult == 0)
        {
            TakeCredit(receipt, answer);
            yield break;
        }
        var (consume, drop) = ReceiptOutcome(reply.Status, answer.buyResult);
        if (consume)
            TransactionFinished(receipt.ProductID);
        if (drop)
            receiptCacheList.Remove(receipt);
        if (reply.Succeeded)
            resultCode = answer.buyResult;
        isWaitLoop = false;
    }

    /// <summary>
    /// What becomes of a receipt that was not credited. One that is dropped but not consumed comes back with the store's next list.
    /// </summary>
    public static (bool Consume, bool Drop) ReceiptOutcome(Status status, int buyResult) => (status, buyResult) switch
    {
        (Status.E_OK, 21005 or 21007 or 21008) => (false, true),
        (Status.E_OK, _) => (true, true),
        (Status.E_SHOP_ITEM_NOT_EXIST or Status.E_SHOP_ALRAEDY_BUY, _) => (true, true),
        _ => (false, false),
    };

    void TakeCredit(ResultReceipt receipt, BuyCompleteResponse answer)
    {
        if (answer.userInfo is { username: not null } user)
        {
            afterStoneNumFree = user.stoneNumFree;
            afterStoneNumPayment = user.stoneNum;
            shopList = answer.shopList;
        }
        isUnsentReceiptWorked = true;
        if (!TransactionFinished(receipt.ProductID))
            return;
        receiptCacheList.Remove(receipt);
        stoneNum = afterStoneNumFree + afterStoneNumPayment;
        monthlyPay = answer.pay;

        int outcome = 1;
        foreach (var report in answer.productList.Where(static report => report.status == (int)Status.E_OK))
        {
            AttributionLauncher.TrackRevenueEvent(AttributionLauncher.EventType.Purchase, getProductPriceValue(report.productId),
                getProductCurrency(report.productId));
            if (report.productId == requestProductId)
                outcome = 0;
        }
        if (outcome == 0)
            Analytics.Send("Payment");
        if (receipt.ProductID != requestProductId)
            return;
        resultCode = outcome;
        isCallbackAbort = true;
    }

    IEnumerator SendCancelReceipt(ResultReceipt receipt)
    {
        var reply = Api.Ask(new BuyCancelRequest { orderId = receipt.OrderId, type = receipt.isCancelled ? "1" : "2" });
        yield return reply;
        if (!reply.IsOk)
            BreakOff();
        if (!reply.Succeeded)
            yield break;
        TransactionFinished(receipt.ProductID);
        receiptCacheList.Remove(receipt);
        isWaitLoop = false;
    }

    /// <summary>Without an answer the player is on his way to the title. The receipts stay, and are sent again later.</summary>
    void BreakOff()
    {
        isErrorAbort = true;
        isWaitLoop = false;
    }

    bool TransactionFinished(string productId)
    {
        if (!isInit || !getProductEnable(productId))
            return false;
        Store.ConsumeProduct(productId);
        return true;
    }
}
