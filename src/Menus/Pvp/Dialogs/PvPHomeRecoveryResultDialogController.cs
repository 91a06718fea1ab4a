using static Qov.PvPHomeData;

namespace Qov;

/// <summary>Battle points before and after, and what is left of what was spent.</summary>
public partial class PvPHomeRecoveryResultDialogController : ShopDialogController
{
    [Authored] BaseTextBox beforeBpText, afterBpText, beforePayNumber, afterPayNumber, costText;
    [Authored] BaseImgScript costIcon;

    public void initDialog(int before, int after, BpRecoveryInfo paid, int left)
    {
        beforeBpText.SetIntegerText(before);
        afterBpText.SetIntegerText(after);
        beforePayNumber.SetIntegerText(paid.itemNum);
        afterPayNumber.SetIntegerText(left);
        costText.SetTextLabel(paid.itemName);
        DisplayItemInfo.Of(paid.itemId).Show(costIcon);
        Open();
    }
}

/// <summary>The same for stones alone, with a word on what they have brought.</summary>
public partial class PvP2HomeUsedBCoinWindowController : ShopDialogController
{
    [Authored] BaseTextBox beforeBCNumText, afterBCNumText, descriptionText;

    public void initDialog(int before, int after, string description)
    {
        beforeBCNumText.SetIntegerText(before);
        afterBCNumText.SetIntegerText(after);
        descriptionText.SetText(description);
        Open();
    }
}
