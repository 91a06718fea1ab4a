/*
 * Holds the two panes that the purchase dialogs share, one for the count before and after, one for
 * price and purse.
 */
namespace Qov;

/// <summary>How much of it the player has, and will have.</summary>
[Authored]
public partial class ShopCountPane
{
    public SceneObject rootObject;
    public BaseTextBox beforeText, afterText;

    public void Show(ShopPurchase purchase, int before, int after)
    {
        // Ordinary goods hide the whole pane, though its texts are still filled.
        rootObject.Active = purchase.Kind != kSALE_TYPE.kNORMAL;
        beforeText.SetIntegerText(before);
        afterText.SetIntegerText(after);
    }
}

/// <summary>What it costs, and what is left in the purse.</summary>
[Authored]
public partial class ShopCostPane
{
    static readonly Color enough = Color.Parse("#F6E3A8"), tooMuch = Color.Parse("#FF5A4A");

    public BaseImgScript payIcon;
    public BaseTextBox priceText, purseText, leftText;

    public void Show(ShopPurchase purchase, int count)
    {
        // At 300 each, a count of 2 and a purse of 500 give a price of 600 in the tooMuch colour
        // and -100 left.
        long price = purchase.Cost(count), purse = purchase.Purse;
        Show(purchase.PayItemId, price, purse, purse - price);
        UIUtil.SetTextColor(priceText, price > purse ? tooMuch : enough);
    }

    /// <summary>
    /// Takes finished amounts, as after a purchase, and leaves the price's colour as it is.
    /// </summary>
    public void Show(int payItemId, long price, long before, long after)
    {
        DisplayItemInfo.Of(payItemId).Show(payIcon);
        priceText.SetLongText(price);
        purseText.SetLongText(before);
        leftText.SetLongText(after);
    }
}
