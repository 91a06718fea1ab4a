/*
 * Shows the free and paid stones at once, and fetches the purchases only when the player asks for
 * them. Load wires the list and reads the balances from the shared cache; the button's request
 * leads to DisplayHistory, which opens the window over the rows.
 */
using System.Collections;

namespace Qov;

/// <summary>The player's stones, and on request what he bought.</summary>
public partial class BuyingHistoryUIController : Component
{
    [Authored] BaseImgButtonCallbackEvent getHistroyButton, closeHistroyButton;
    [Authored] UIEventController viewHistoryUiEvent;
    [Authored] BaseTextBox freeMoneyText, paidMoneyText, noHistoryText;
    [Authored] Animator historyWindow;
    [Authored] BaseScrollRectController scrollRect;

    List<BuyListResponse.BuyDate> buyDateList = [];

    protected override void OnFirstFrame() => Start(Load());

    IEnumerator Load()
    {
        scrollRect.loadThumnail = (row, index) => row.Get<BuyingHistoryTextController>()?.Show(buyDateList[index]);
        this.On(getHistroyButton, OnClickGetHistroyButton);
        var cache = RequestResponseManager.Instance.responseCacheManager;
        // Asks the server only if the cache is empty. The balances are read from the cache
        // afterwards, not from the reply, and count as 0 if it still has none.
        if (cache.userInfo is null)
            yield return Api.Ask(new UserInfoRequest());
        freeMoneyText.SetIntegerText(cache.userInfo?.stoneNumFree ?? 0, 0);
        paidMoneyText.SetIntegerText(cache.userInfo?.stoneNum ?? 0, 0);
    }

    IEnumerator OnClickGetHistroyButton()
    {
        var reply = Api.Ask(new BuyListRequest());
        yield return reply;
        // After a failed request the window stays shut and the list as it was.
        if (reply.Succeeded)
            DisplayHistory(reply.Param.buyDateList);
    }

    void DisplayHistory(List<BuyListResponse.BuyDate> list)
    {
        // Comes before Init, because the row callback looks up its entry here by index.
        buyDateList = list;
        if (list.Count == 0)
            noHistoryText.SetTextLabel("button_kakin_nashi");
        historyWindow.SetTrigger("In");
        scrollRect.Init(list.Count);
        viewHistoryUiEvent.AddOpenHistory();
        closeHistroyButton.SetOnClickEvent(static () => HistoryManager.Instance.ExecBack());
    }
}

/// <summary>A row of the list.</summary>
public partial class BuyingHistoryTextController : Component
{
    [Authored] BaseTextBox dateText, nameText, priceText;

    public void Show(BuyListResponse.BuyDate entry)
    {
        dateText.SetText(entry.date);
        nameText.SetTextLabel(entry.name);
        // The 0 in the format keeps a price of 0 visible.
        priceText.SetText($"¥{entry.price:#,0}");
    }
}
