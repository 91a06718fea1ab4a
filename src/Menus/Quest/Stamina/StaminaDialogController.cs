namespace Qov;

/// <summary>Stamina before and after, and what that costs: first as a question, then as a result.</summary>
public partial class StaminaDialogController : ShopDialogController
{
    [Authored] BaseTextBox currentAp, recoveredAp, maxAp;
    [Authored] ShopCostPane cost;

    public void initDialog(int before, int after, int max, int payItemId, int price, int purse)
    {
        currentAp.SetIntegerText(before);
        recoveredAp.SetIntegerText(after);
        maxAp.SetIntegerText(max);
        cost.Show(payItemId, price, purse, purse - price);
        Open();
    }
}
