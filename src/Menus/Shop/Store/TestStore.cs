/*
 * Plays the part of a store and holds its purchases as lines of JSON in local storage. Init gives
 * the signing key, QueryInventory then names the products, and only those can be bought. A
 * purchase is confirmed in a text box, stored, and announced with its signature; later queries
 * report it again until ConsumeProduct removes it. Apart from the answer to that text box, events
 * are raised before the called method returns, so listeners must be attached first.
 */
using System.Globalization;
using System.Security.Cryptography;
using System.Text;
using System.Text.Json;
using GwSystem.GwIO;

namespace Qov;

/// <summary>
/// A store without money. It asks like a real one, says that nothing is paid, signs what was bought with the key that the
/// server gave it, and keeps it beside the save data until it is consumed. The last number of a product's id is its price.
/// </summary>
public sealed class TestStore : IStoreBilling
{
    const string SaveKey = "test_store", Currency = "JPY";
    const int UserCancelled = 1, Unavailable = 4;

    /// <summary>
    /// The products of the last successful query, which replaces them rather than adding to them.
    /// </summary>
    readonly List<string> known = [];
    string key = "";

    public event Action? billingSupportedEvent;
    public event Action<string>? billingNotSupportedEvent;
    public event Action<IReadOnlyList<StorePurchase>, IReadOnlyList<StoreProduct>>? queryInventorySucceededEvent;
    public event Action<string>? queryInventoryFailedEvent;
    public event Action<string, string>? purchaseCompleteAwaitingVerificationEvent;
    public event Action<string, int>? purchaseFailedEvent;
    public event Action<string>? consumePurchaseFailedEvent;

    public void Init(string key)
    {
        this.key = key;
        if (key == "")
            billingNotSupportedEvent?.Invoke("no key");
        else
            billingSupportedEvent?.Invoke();
    }

    public void QueryInventory(IReadOnlyList<string> productIds)
    {
        if (key == "")
        {
            queryInventoryFailedEvent?.Invoke("not started");
            return;
        }
        known.Clear();
        known.AddRange(productIds);
        // Signatures aren't stored but made anew, so they follow the key that was given last.
        var purchases = Owned().Select(json => new StorePurchase(ProductOf(json), json, Sign(json), OrderOf(json),
            StorePurchaseState.Purchased)).ToList();
        queryInventorySucceededEvent?.Invoke(purchases, [.. productIds.Select(static id =>
            new StoreProduct(id, PriceText(id), PriceOf(id) * 1_000_000, Currency))]);
    }

    public void PurchaseProduct(string productId)
    {
        if (!known.Contains(productId))
        {
            purchaseFailedEvent?.Invoke(productId, Unavailable);
            return;
        }
        string question = TextManager.Instance.GetStringFormat("TestStore_Ask", PriceText(productId));
        CommonUIManager.Instance.OpenPlaneTextBox(MultiWindowUIController.Type.Multi, question, "Client_Mes_yes", "Client_Mes_no", yes =>
        {
            if (yes)
                Buy(productId);
            else
                purchaseFailedEvent?.Invoke(TextManager.Instance.GetString("TestStore_Cancelled"), UserCancelled);
        });
    }

    void Buy(string productId)
    {
        // The random order id keeps two purchases of one product apart.
        string json = JsonSerializer.Serialize(new
        {
            orderId = $"TEST.{Guid.NewGuid():N}",
            productId,
            purchaseTime = new DateTimeOffset(Clock.Now).ToUnixTimeMilliseconds()
        });
        // Stored before the event, so that a listener can consume it at once, and a purchase whose
        // handling breaks off comes back with the next query.
        Keep([.. Owned(), json]);
        purchaseCompleteAwaitingVerificationEvent?.Invoke(json, Sign(json));
    }

    public void ConsumeProduct(string productId)
    {
        var owned = Owned();
        // Of several purchases of one product only the oldest goes. Success raises no event.
        int at = owned.FindIndex(json => ProductOf(json) == productId);
        if (at < 0)
        {
            consumePurchaseFailedEvent?.Invoke($"{productId} is not owned");
            return;
        }
        owned.RemoveAt(at);
        Keep(owned);
    }

    /// <summary>
    /// HMAC-SHA256 over the exact text, in Base64. The JSON must be handed on unchanged: other
    /// spacing or another order of fields gives another signature.
    /// </summary>
    string Sign(string json) => Convert.ToBase64String(HMACSHA256.HashData(Encoding.UTF8.GetBytes(key), Encoding.UTF8.GetBytes(json)));

    static string ProductOf(string json) => Field(json, "productId");

    static string OrderOf(string json) => Field(json, "orderId");

    static string Field(string json, string name)
    {
        using var purchase = JsonDocument.Parse(json);
        return purchase.RootElement.GetProperty(name).GetString() ?? "";
    }

    /// <summary>
    /// For "stone_1200" the digits after the last dot or underscore give 1200, the text "¥1,200"
    /// and 1,200,000,000 micros. An id without either sign is read whole; anything but plain digits
    /// gives 0.
    /// </summary>
    static long PriceOf(string productId) =>
        long.TryParse(productId.AsSpan(productId.LastIndexOfAny(['.', '_']) + 1), NumberStyles.None, CultureInfo.InvariantCulture,
            out long price) ? price : 0;

    static string PriceText(string productId) => string.Create(CultureInfo.InvariantCulture, $"¥{PriceOf(productId):#,0}");

    /// <summary>
    /// Nothing saved must give no entries: splitting an empty text would give one empty entry,
    /// which isn't valid JSON.
    /// </summary>
    static List<string> Owned() =>
        LocalStorageManager.Instance.Load<string>(SaveKey) is { Length: > 0 } text ? [.. text.Split('\n')] : [];

    /// <summary>
    /// A line break can part the entries because the serializer writes each purchase on one line
    /// and escapes breaks inside strings.
    /// </summary>
    static void Keep(List<string> purchases) => LocalStorageManager.Instance.Save(SaveKey, string.Join('\n', purchases));
}
