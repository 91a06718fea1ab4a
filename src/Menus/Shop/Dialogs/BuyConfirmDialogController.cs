/*
 * Fills the window with the article, the chosen count and its cost, and picks the question by the
 * kind of sale, before Open starts the wait for an answer.
 */
namespace Qov;

/// <summary>Really?</summary>
public partial class BuyConfirmDialogController : ShopDialogController
{
    [Authored] BaseTextBox itemName, confirmText, warningText;
    [Authored] BaseImgScript itemIcon;
    [Authored] ShopCountPane counts;
    [Authored] ShopCostPane cost;

    public void initDialog(ShopPurchase purchase, string name, int count)
    {
        itemName.SetText(name);
        DisplayItemInfo.Of(purchase.Goods).Show(itemIcon);
        confirmText.SetTextLabel(purchase.Kind switch
        {
            kSALE_TYPE.kAP => "SHOP_0057_MESSAGE",
            kSALE_TYPE.kMINDBOX => "SHOP_0056_MESSAGE",
            _ => "SHOP_0055_MESSAGE",
        });
        warningText.Object.Active = purchase.Goods.warningMessage != "";
        warningText.SetTextLabel(purchase.Goods.warningMessage);
        // With 3 in hand, 5 per purchase and a count of 2, it shows 3 before and 13 after.
        counts.Show(purchase, purchase.Now, purchase.Now + count * purchase.Adds);
        cost.Show(purchase, count);
        Open();
    }
}
