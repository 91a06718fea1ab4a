/*
 * Runs the event's shop in one of two ways, chosen in LoadGoods by the event's shop flag. An event
 * that sells has its goods loaded, turned by Show into the common shop list and drawn by ShowGoods
 * together with the player's event items. An event that doesn't has LoadPoints fill two reward
 * lists, personal and clan, of which one is visible at a time. Purchases pass through shopBuyComm,
 * which sends the event's own request and shows the list from the answer.
 */
using System.Collections;

namespace Qov;

/// <summary>The shop of the running event, which takes the event's own things.</summary>
public partial class Shop3UIController : ShopUIBaseController
{
    /// <summary>Whose points bring something.</summary>
    enum kEVENTLIST { kPERSONAL, kCLAN }

    /// <summary>One of the event's things, and how many the player has.</summary>
    [Authored]
    public partial class EventItem
    {
        public SceneObject rootObject;
        public BaseImgScript icon;
        public BaseTextBox count;
    }

    [Authored] BaseTextBox eventNameText;
    [Authored] List<EventItem> eventItems;

    /// <summary>The event's picture, on the button to its page.</summary>
    [Authored] BaseImgScript eventBanner;
    [Authored] BaseImgButtonCallbackEvent eventInformationButton;

    /// <summary>An event that sells nothing: what its points bring.</summary>
    [Authored] SceneObject eventPointGroup;
    [Authored] BaseTextBox eventPointNum;
    [Authored] BaseScrollRectController scrollRectEvent, clanScrollRectEvent;

    /// <summary>Only for those who have a clan.</summary>
    [Authored] SceneObject pointToggles;
    [Authored] BaseToggle buttonToggle, clanButtonToggle;

    readonly EventBanner banner = new();

    /// <summary>
    /// Read anew at each use. Without a loaded event an empty one stands in, so the callers need no
    /// null check.
    /// </summary>
    static EventInfo Event => EventDataManager.Instance.eventInfo ?? new();

    protected override void OnFirstFrame()
    {
        base.OnFirstFrame();
        // The address is put together at the click, so it follows the event that is loaded then.
        eventInformationButton.SetOnClickEvent(static () =>
            WebViewUIController.StartWebView(HttpConst.S3WebURL + Event.htmlLink, show: true, null));
    }

    protected override void OnDestroyed()
    {
        banner.Release();
        base.OnDestroyed();
    }

    protected override IEnumerator LoadGoods()
    {
        bool sells = Event.eventShopFlg == 1;
        // Goods and points exclude each other, and the terms buttons belong to the goods. The
        // banner below is loaded in both cases.
        eventPointGroup.Active = !sells;
        scrollRectItem.Object.Active = sells;
        termsButton1.SetActive(sells);
        termsButton2.SetActive(sells);
        yield return banner.Load(eventBanner.SetSprite);
        if (!sells)
        {
            yield return LoadPoints();
            yield break;
        }
        var reply = Api.Ask(new EventShopListRequest { eventId = Event.eventCampaignId });
        yield return reply;
        // After a failed answer the name and the goods stay as they were.
        if (!reply.Succeeded)
            yield break;
        Hold(reply.Param.itemList);
        eventNameText.SetTextLabel(reply.Param.eventShopList.FirstOrDefault()?.eventName);
        Show(reply.Param.eventShopList);
    }

    IEnumerator LoadPoints()
    {
        eventItems.ForEach(static slot => slot.rootObject.Active = false);
        eventNameText.SetTextLabel("Event_Rewards");
        var reply = Api.Ask(new EventPointListRequest { eventCampaignId = Event.eventCampaignId });
        yield return reply;
        if (!reply.Succeeded)
            yield break;
        var points = reply.Param;
        Fill(scrollRectEvent, points.userPointRewardList, points.userEventPoint);
        Fill(clanScrollRectEvent, points.clanPointRewardList, points.clanEventPoint);
        // Switching makes sense only when both lists have steps; otherwise the toggles are hidden
        // and the one filled list stays open.
        pointToggles.Active = points.userPointRewardList.Count > 0 && points.clanPointRewardList.Count > 0;
        buttonToggle.RegistOnValueChanged(on => Turn(on, kEVENTLIST.kPERSONAL));
        clanButtonToggle.RegistOnValueChanged(on => Turn(on, kEVENTLIST.kCLAN));
        // Sets the first view by hand, without waiting for a toggle. The personal list goes first;
        // the clan's opens only when the personal one is empty.
        Turn(true, points.userPointRewardList.Count > 0 ? kEVENTLIST.kPERSONAL : kEVENTLIST.kCLAN);

        void Turn(bool on, kEVENTLIST eventListMode)
        {
            // A toggle also reports being switched off. Only the one switched on decides, or the
            // two would undo each other.
            if (!on)
                return;
            bool isClan = eventListMode == kEVENTLIST.kCLAN;
            scrollRectEvent.Object.Active = !isClan;
            clanScrollRectEvent.Object.Active = isClan;
            eventPointNum.SetText($"{(isClan ? points.clanEventPoint : points.userEventPoint):N0}");
        }
    }

    /// <summary>Opens at the step that comes next.</summary>
    static void Fill(BaseScrollRectController list, List<EventPointInfo> steps, long points)
    {
        // The first step that needs more than the player has. With steps at 100, 300 and 500 and
        // 300 points it is index 2, as 300 counts as reached. When all are reached it is -1: no
        // row is marked as next, and the list opens at the top row, index 0.
        int next = steps.FindIndex(step => step.necessaryEventPoint > points);
        list.loadThumnail = (row, index) => row.Get<PvPPointRewardBannerController>()?.UpdateUI(steps[index], isNext: index == next);
        list.Init(steps.Count);
        list.FocusThumbnail(Math.Max(0, next));
    }

    /// <summary>
    /// The scroll position is read before Show puts in the new list and is set again afterwards, so
    /// the player stays at the goods just bought. Without a scroll rect 1 is used.
    /// </summary>
    protected override IEnumerator shopBuyComm(ShopGoodsInfo goods, int count, ResponseResult done) =>
        Buy(new EventShopBuyRequest { eventId = Event.eventCampaignId, goodsId = goods.goodsId, count = count }, done, reply =>
        {
            Take(reply.haveItemSetInfo, reply.itemList);
            float place = scrollRectItem.scrollRect?.VerticalPosition ?? 1;
            Show(reply.eventShopList);
            scrollRectItem.Focus(place, scrollRectItem.clickedLineIdx);
        });

    /// <summary>
    /// Only name and goods are carried over. The shops get no shopId here, so the purchase has to
    /// name the event instead.
    /// </summary>
    void Show(List<EventShopInfo> shops) =>
        SetShopList(shops.ConvertAll(static shop => new ShopInfo { shopName = shop.eventName, goodsList = shop.goodsList }));

    protected override void ShowGoods()
    {
        base.ShowGoods();
        foreach (var (i, slot) in eventItems.Index())
        {
            // Slots beyond the event's items are hidden: with three slots and two items the third
            // goes. Items beyond the slots are not shown.
            slot.rootObject.Active = i < Event.eventItemList.Count;
            if (!slot.rootObject.Active)
                continue;
            DisplayItemInfo.Of(Event.eventItemList[i].itemId).Show(slot.icon);
            slot.count.SetIntegerText(CheckPayItemRemains(Event.eventItemList[i].itemId));
        }
    }
}
