/*
 * Lets the player pick a count from 1 to ShopPurchase.Most, with a slider and two step buttons.
 * The buttons only move the slider; its Changed event leads to Show, which keeps the number and
 * redraws counts and cost. The opener reads getSliderResult once the window has closed.
 */
namespace Qov;

/// <summary>How many?</summary>
public partial class BuySelectDialogController : ShopDialogController
{
    [Authored] BaseTextBox itemName, numText, minText, maxText;
    [Authored] Slider slider;
    [Authored] BaseImgButtonCallbackEvent plusButton, minusButton;
    [Authored] ShopCountPane counts;
    [Authored] ShopCostPane cost;

    ShopPurchase? purchase;
    int number;

    public int getSliderResult => number;

    protected override void OnFirstFrame()
    {
        base.OnFirstFrame();
        this.On(plusButton, () => Step(1));
        this.On(minusButton, () => Step(-1));
        slider.Changed += value => Show((int)value);
    }

    public void initDialog(ShopPurchase wish)
    {
        // Set before the slider, whose changes run Show, and Show reads the purchase.
        purchase = wish;
        itemName.SetText(ShopItemBannerController.NameOf(wish.Goods));
        minText.SetIntegerText(1);
        maxText.SetIntegerText(wish.Most);
        slider.Least = 1;
        slider.Most = wish.Most;
        slider.Value = 1;
        // Needed as well as the slider's value: a slider that stands at 1 already reports no
        // change.
        Show(1);
        Open();
    }

    void Show(int count)
    {
        if (purchase is null)
            return;
        number = count;
        numText.SetIntegerText(count);
        counts.Show(purchase, purchase.Now, purchase.Now + count * purchase.Adds);
        cost.Show(purchase, count);
    }

    /// <summary>At an end nothing changes, and the slider says nothing.</summary>
    void Step(int by) => slider.Value = number + by;
}
