using static Qov.PvPHomeData;

namespace Qov;

/// <summary>Whether the player wants to spend this for it; without any of it, whether he wants to go to the shop.</summary>
public partial class PvPHomeBpRecoveryDialogController : ShopDialogController
{
    public enum kRecoveryType { kRECOVERY_BP, kRECOVERY_HP, kSHUFFLE_TEAM }

    /// <summary>The question, the button, and the question of those who have nothing.</summary>
    static readonly (string Question, string Button, string Shop)[] labels =
    [
        ("PVPHOME_00022_TEXT", "PVPHOME_00053_TEXT", "PVPHOME_00042_TEXT"),
        ("PVPHOME_00037_TEXT", "PVPHOME_00047_TEXT", "PVPHOME_00042_TEXT"),
        ("PVPHOME_00039_TEXT", "PVPHOME_00048_TEXT", "PVPHOME_00043_TEXT"),
    ];

    [Authored] BaseImgScript stockItemIcon;
    [Authored] BaseTextBox brisnelCoinText, leftText, payNameText, warningText, confirmText, confirmButtonText;

    /// <summary>What will be left, behind what there is.</summary>
    [Authored] SceneObject leftGroup;

    public void initDialog(BpRecoveryInfo means, kRecoveryType kind, string warning)
    {
        var (question, button, shop) = labels[(int)kind];
        bool isShop = means.itemNum == 0;
        var texts = TextManager.Instance;
        DisplayItemInfo.Of(means.itemId).Show(stockItemIcon);
        payNameText.SetTextLabel(means.itemName);
        brisnelCoinText.SetIntegerText(means.itemNum);
        leftText.SetIntegerText(means.itemNum - 1); // each of these ways takes one
        leftGroup.Active = !isShop;
        warningText.SetText(warning);
        confirmText.SetText(texts.GetStringFormat(isShop ? shop : question, texts.GetString(means.itemName)));
        confirmButtonText.SetTextLabel(isShop ? "Stamina_ToShop" : button);
        Open();
    }
}
