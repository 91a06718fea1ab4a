namespace Qov;

/// <summary>What was bought, and what is left in the purse.</summary>
public partial class BuyResultDialogController : ShopDialogController
{
    [Authored] BaseTextBox itemName, resultText;
    [Authored] BaseImgScript itemIcon;
    [Authored(Plays = "In>Open")] Animator prize;
    [Authored] ShopCountPane counts;
    [Authored] ShopCostPane cost;

    /// <param name="before">The purchase as it stood before.</param>
    /// <param name="after">As it stands now.</param>
    /// <param name="name">With its number.</param>
    public void initDialog(ShopPurchase before, ShopPurchase after, string name)
    {
        itemName.SetText(name);
        DisplayItemInfo.Of(before.Goods).Show(itemIcon);
        resultText.SetTextLabel(before.Kind switch
        {
            kSALE_TYPE.kAP => "SHOP_0060_MESSAGE",
            kSALE_TYPE.kMINDBOX => "SHOP_0059_MESSAGE",
            _ => "SHOP_0058_MESSAGE",
        });
        counts.Show(before, before.Now, after.Now);
        cost.Show(before.PayItemId, before.Purse - after.Purse, before.Purse, after.Purse);
        Open();
        prize.Play("In");
        GameSoundUtil.PlayResidentSE(SoundCueSheet.sysresi.GET);
    }

    /// <summary>Out of the window into the header.</summary>
    public void Fly(IEnumerable<RewardItemSet> bought) => RewardUIController.Fly(bought, itemIcon.Object);
}
