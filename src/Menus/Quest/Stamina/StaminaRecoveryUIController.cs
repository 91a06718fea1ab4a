/*
 * Lets the player fill up stamina with stones or a recovery item. ShowApRecover and
 * ShowApNotEnough note why the window opens and load it. OnFirstFrame draws what is known at once,
 * and OnLoad adds the item count and brings the two recovery buttons to life. Recover then checks
 * the purse, asks for consent, sends the request, shows the result and goes back. Player is read
 * from the response cache at each use, so the figures follow the latest answer.
 */
using System.Collections;
using static Qov.ResponseParameterCode;

namespace Qov;

/// <summary>Fills the player's stamina, for a stone or for lamp oil.</summary>
public partial class StaminaRecoveryUIController : Component
{
    public enum Mode { ApRecover, ApNotEnough }

    /// <summary>
    /// Cost is one piece, whether the player pays with a stone or with the item.
    /// </summary>
    const int ApRecoveryItemId = 1001, MoneyItemId = 10, Cost = 1;

    [Authored] BaseTextBox titleText, currentAp, currentMaxAp, waitText;
    [Authored] BaseImgScript apGauge;
    [Authored] BaseImgButtonCallbackEvent moneyButton, itemButton, toShopButton;
    [Authored] BaseImgScript moneyIcon, itemIcon;
    [Authored] BaseTextBox moneyCount, itemCount;
    [Authored] StaminaDialogController confirmWindow, resultWindow;

    readonly Thumbnails thumbnails = new();
    /// <summary>
    /// Zero until the item list has come; UpdateUI is the one place that sets it.
    /// </summary>
    int hasRecoveryItemNum;

    /// <summary>Why the window opens.</summary>
    public static Mode ShowMode { get; set; }

    static CommonUIManager Common => CommonUIManager.Instance;
    static RequestResponseManager Requests => RequestResponseManager.Instance;
    /// <summary>
    /// Without user data an empty UserInfo stands in, so the window can still be drawn.
    /// </summary>
    static UserInfo Player => Requests.responseCacheManager.userInfo ?? new();

    public static void ShowApRecover() => Show(Mode.ApRecover);

    public static void ShowApNotEnough() => Show(Mode.ApNotEnough);

    static void Show(Mode mode)
    {
        // Set before the scene is loaded, because OnFirstFrame picks the title by it.
        ShowMode = mode;
        LoadingManager.Instance.StartAddSimpleLoad(ScneType.StaminaRecovery);
    }

    protected override void OnFirstFrame()
    {
        titleText.SetTextLabel(ShowMode == Mode.ApNotEnough ? "MyPage_Massage_12" : "MyPage_Massage_10");
        int seconds = SystemConfigManager.Instance.SystemConfig?.apOneRecoveryTime ?? 0;
        // Whole minutes, rounded down: 300 seconds give 5, 90 give 1, and a missing configuration
        // gives 0.
        waitText.SetText(TextManager.Instance.GetStringFormat("Stamina_Wait", seconds / 60));
        toShopButton.Interactable(!MaintenanceManager.IsMaintenanceStatus(HaltState.Shop));
        toShopButton.SetOnClickEvent(GoToShop);
        // Draws stamina and stones before the items are known. With an empty list the item count
        // is 0 and its button cannot be used yet.
        UpdateUI([]);
        Start(OnLoad());
    }

    protected override void OnDestroyed() => thumbnails.Release();

    static void GoToShop()
    {
        // With the Clan scene set loaded, the history is emptied before the shop opens, so going
        // back does not lead through the old screens.
        if (GameSceneSetManager.Instance.HasSceneSet("Clan"))
            HistoryManager.Instance.ClearAllHistory();
        LoadingManager.Instance.StartLoad(ScneType.Shop1, LoadUIController.LoadType.Normal);
    }

    IEnumerator OnLoad()
    {
        // Asked before the thumbnails are prepared and awaited after the icons are shown, so the
        // two waits overlap.
        var items = Api.Ask(new ItemListRequest());
        yield return thumbnails.Prepare(2);
        DisplayItemInfo.Of(MoneyItemId).Show(moneyIcon);
        DisplayItemInfo.Of(ApRecoveryItemId).Show(itemIcon);
        yield return items;
        // Without the item list the recovery buttons get no action; the way to the shop still
        // works.
        if (!items.Succeeded)
            yield break;
        UpdateUI(items.Param.itemList);
        this.On(moneyButton, () => Recover(PayType.Free));
        this.On(itemButton, () => Recover(PayType.Item));
    }

    void UpdateUI(List<ItemInfo> items)
    {
        // The same item may stand in several entries, which are added up: 3 and 2 give 5.
        hasRecoveryItemNum = items.Where(static item => item.itemId == ApRecoveryItemId).Sum(static item => item.count);
        moneyCount.SetIntegerText(Player.GetStoneNum());
        itemCount.SetIntegerText(hasRecoveryItemNum);
        itemButton.Interactable(hasRecoveryItemNum >= Cost);
        currentAp.SetIntegerText(Player.GetCurrentStamina());
        currentMaxAp.SetIntegerText(Player.staminaMax);
        apGauge.SettingUpdate(Player.GetCurrentStamina(), Player.staminaMax);
    }

    /// <summary>
    /// One path for both ways to pay; payType decides which purse is counted and which icon the
    /// dialogs show.
    /// </summary>
    IEnumerator Recover(PayType payType)
    {
        bool byItem = payType == PayType.Item;
        int purse = byItem ? hasRecoveryItemNum : Player.GetStoneNum(), payItem = byItem ? ApRecoveryItemId : MoneyItemId;
        // Nothing is sent without enough to pay. The player is offered the shop instead, and this
        // attempt ends whatever the answer.
        if (purse < Cost)
        {
            Common.OpenTextBox(MultiWindowUIController.Type.Multi, "Stamina_NoStones", "Stamina_ToShop", "Client_Mes_Cancel", static yes =>
            {
                if (yes)
                    GoToShop();
            });
            yield break;
        }
        var before = Player;
        // Kept for the result window, since Player holds the new stamina by then.
        int now = before.GetCurrentStamina();
        // A forecast for the question: one full bar is added, up to twice the maximum. With a
        // maximum of 100, 30 become 130, and 150 become 200 instead of 250.
        confirmWindow.initDialog(now, Math.Min(now + before.staminaMax, 2 * before.staminaMax), before.staminaMax, payItem, Cost, purse);
        yield return confirmWindow.Closed;
        if (!confirmWindow.IsAccepted)
            yield break;

        var reply = Api.Ask(new RecoverStaminaRequest { payType = payType });
        var items = Api.Ask(new ItemListRequest());
        yield return reply;
        yield return items;
        // Speaks up if an answer came with an error status; a request that brought no answer gets
        // no message here.
        if (reply.IsOk && !reply.Succeeded)
            Tell(reply.Status);
        if (!reply.Succeeded || !items.Succeeded)
            yield break;
        UpdateUI(items.Param.itemList);
        // The stamina after comes from the player's data and not from the forecast. purse is still
        // the amount before paying, because initDialog takes off the price itself.
        resultWindow.initDialog(now, Player.staminaPt, Player.staminaMax, payItem, Cost, purse);
        yield return resultWindow.Closed;
        HistoryManager.Instance.ExecBack();
    }

    /// <summary>
    /// Three known refusals have texts of their own; any other status goes into the general error
    /// text.
    /// </summary>
    static void Tell(Status status)
    {
        string? label = status switch
        {
            Status.E_STAMINAPT_FULL => "ERROR_TEXT_00600008",
            Status.E_ITEM_LACK => "ERROR_TEXT_00600009",
            Status.E_STONE_LACK => "ERROR_TEXT_00600004",
            _ => null,
        };
        if (label is not null)
            Common.OpenTextBox(MultiWindowUIController.Type.Single, label, "Client_Mes_OK");
        else
            Common.OpenTextBox(MultiWindowUIController.Type.Single, status, CommonErrorTextLabel, "Client_Mes_OK");
    }
}
