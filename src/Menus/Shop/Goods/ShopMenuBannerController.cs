/*
 * Names a shop's tab and plays its state, where a disabled shop looks disabled even when selected.
 */
namespace Qov;

/// <summary>The tab of a shop.</summary>
public partial class ShopMenuBannerController : Component
{
    [Authored] BaseTextBox menuName;
    [Authored(Plays = "Active NotActive Disabled")] Animator animator;

    public void UpdateUI(ShopInfo shop, bool isSelected)
    {
        menuName.SetTextLabel(shop.shopName);
        // Clears triggers still waiting from an earlier update, so only the new state plays.
        animator.ResetTriggers();
        string open = isSelected ? "Active" : "NotActive";
        animator.SetTrigger(shop.displayMode == ShopUIBaseController.DisabledShop ? "Disabled" : open);
    }
}
