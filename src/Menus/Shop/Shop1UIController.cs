/*
 * Adds tabs and a stone and ring display to the common shop. The header's events, and the arena's
 * recovery mode at the start, only write wantedShop; OnFrame turns to that tab once the shops are
 * loaded and the buttons are free. A tap on a tab and OnFrame both go through ShopMenuSelect,
 * which sets shopSelect and has ShowGoods draw tabs and goods again.
 */
namespace Qov;

/// <summary>The main shop: a tab for each of the server's shops. The header's buttons turn to the stones and to stamina.</summary>
public partial class Shop1UIController : ShopUIBaseController
{
    const int kMEMORY_RING_ID = 31;

    [Authored] BaseScrollRectController scrollRectMenu;
    [Authored] SceneObject memoryRingDialog, ChargeBrlDialog, testStoreText;
    [Authored] BaseTextBox memoryRingText, ChargeBrlText, FreeBrlText;

    /// <summary>The tab that the header asked for; it waits until no purchase runs.</summary>
    int? wantedShop;

    protected override string Hint => GameConst.HintShopLabel;

    protected override void OnFirstFrame()
    {
        Common.RegistEvent(UIEventType.ShopSelectSTONE, OnMessageCallbackSTONE);
        Common.RegistEvent(UIEventType.ShopSelectAP, OnMessageCallbackAP);
        // The mode is used up here, so the next opening of the shop does not turn to the arena
        // again.
        if (VSBattleManager.Instance.pvpRecoveryMode)
            wantedShop = ArenaShop;
        VSBattleManager.Instance.pvpRecoveryMode = false;
        // Both handlers read shopList and shopSelect when they are called, so a new list needs
        // only another Init.
        scrollRectMenu.loadThumnail = (tab, index) => tab.Get<ShopMenuBannerController>()?.UpdateUI(shopList[index], index == shopSelect);
        scrollRectMenu.onClickThumnail = (_, index) => ShopMenuSelect(index);
        base.OnFirstFrame();
    }

    protected override void OnDestroyed()
    {
        Common.RemoveEvent(UIEventType.ShopSelectSTONE, OnMessageCallbackSTONE);
        Common.RemoveEvent(UIEventType.ShopSelectAP, OnMessageCallbackAP);
        base.OnDestroyed();
    }

    void OnMessageCallbackSTONE(CommonUIManager.EventParameter parameter) => wantedShop = StoneShop;

    void OnMessageCallbackAP(CommonUIManager.EventParameter parameter) => wantedShop = StaminaShop;

    protected override void OnFrame()
    {
        if (bButtonLock || wantedShop is not { } wanted || shopList.Count == 0)
            return;
        // Cleared before the attempt, so a shop that is missing or disabled is not tried again in
        // each frame.
        wantedShop = null;
        ShopMenuSelect(shopList.FindIndex(shop => shop.shopId == wanted));
    }

    /// <summary>
    /// An index of -1 from a failed search finds no shop and changes nothing, like a tap on the
    /// open tab.
    /// </summary>
    void ShopMenuSelect(int index)
    {
        if (bButtonLock || index == shopSelect || shopList.ElementAtOrDefault(index) is null or { displayMode: DisabledShop })
            return;
        shopSelect = index;
        ShowGoods();
    }

    protected override void ShowGoods()
    {
        base.ShowGoods();
        scrollRectMenu.Init(shopList.Count);
        ChargeBrlDialog.Active = testStoreText.Active = SelectedShop?.shopId == StoneShop;
        ChargeBrlText.SetIntegerText(Player.stoneNum);
        FreeBrlText.SetIntegerText(Player.stoneNumFree);
        // The ring count shows only while the open tab sells something for rings.
        memoryRingDialog.Active = SelectedGoods.Exists(static goods => goods is { payType: PayType.Item, payItemId: kMEMORY_RING_ID });
        memoryRingText.SetIntegerText(CheckPayItemRemains(kMEMORY_RING_ID));
    }
}
