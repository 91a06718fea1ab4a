namespace Qov;

public enum StorePurchaseState { Purchased, Cancelled, Refunded }

/// <param name="Json">The purchase as the store signed it.</param>
public sealed record StorePurchase(string ProductId, string Json, string Signature, string OrderId, StorePurchaseState State);

/// <param name="PriceMicros">The price in millionths of the currency's unit.</param>
public sealed record StoreProduct(string ProductId, string PriceText, long PriceMicros, string Currency);

/// <summary>
/// A platform's store. It answers through its events, on the game's thread. A purchase stays on the list of every query
/// until it is consumed.
/// </summary>
public interface IStoreBilling
{
    event Action? billingSupportedEvent;
    event Action<string>? billingNotSupportedEvent;
    event Action<IReadOnlyList<StorePurchase>, IReadOnlyList<StoreProduct>>? queryInventorySucceededEvent;
    event Action<string>? queryInventoryFailedEvent;

    /// <summary>The player has bought: the purchase's data and signature.</summary>
    event Action<string, string>? purchaseCompleteAwaitingVerificationEvent;

    /// <summary>An error text and the store's code.</summary>
    event Action<string, int>? purchaseFailedEvent;
    event Action<string>? consumePurchaseFailedEvent;

    void Init(string key);
    void QueryInventory(IReadOnlyList<string> productIds);
    void PurchaseProduct(string productId);
    void ConsumeProduct(string productId);
}
