namespace Qov;

/// <summary>Stones in a window, for whoever runs out of them in the middle of something.</summary>
public partial class Shop2UIController : ShopUIBaseController
{
    const long stoneDispLimit = 1_000_000_000;

    [Authored] BaseTextBox stoneNum;

    protected override void ShowGoods()
    {
        shopSelect = Math.Max(0, shopList.FindIndex(static shop => shop.shopId == StoneShop));
        base.ShowGoods();
        stoneNum.SetText(StoneText((long)Player.stoneNum + Player.stoneNumFree));
    }

    public static string StoneText(long number) => number <= stoneDispLimit ? $"{number}" : $"{stoneDispLimit}+";
}
