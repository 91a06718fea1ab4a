/*
 * Loads the gift lists page by page and lets the player take gifts singly or together. LoadList
 * asks for a page and, on success, keeps page and type and hands the reply to Show, which fills
 * presentInfoList and the scroll list. Receive and ReceiveAll show the rewards, then any
 * awakenings, and end in Handle, which gives the reply's own list to Show. These paths share
 * presentListType, currentPageNum and maxPageNum.
 */
using System.Collections;
using static Qov.ResponseParameterCode;

namespace Qov;

/// <summary>What the museum has put aside for the player: two lists, page by page, to be taken singly or all at once.</summary>
public partial class GiftBoxUIController : Component
{
    const string Ok = "Client_Mes_OK";
    const int PoolSize = 20;

    [Authored] BaseScrollRectController scrollRect;
    [Authored] BaseImgButtonCallbackEvent allReceiveButton, nextPageButton, prevPageButton, aboutButton;
    [Authored] BaseTextBox currentPageText, lastPageText, allPresentText;
    [Authored] SceneObject emptyGroup, pageGroup;
    [Authored] BaseTextBox emptyText;

    /// <summary>In the order of <see cref="PresentListType"/>.</summary>
    [Authored] BaseToggleGroup listTypeToggle;

    readonly Thumbnails thumbnails = new();
    List<PresentInfo> presentInfoList = [];
    PresentListType presentListType;
    int currentPageNum = 1, maxPageNum;
    /// <summary>
    /// Set once gifts have been asked for with success; the menu is then told when this screen
    /// goes, not at each gift.
    /// </summary>
    bool updateMypageMenuNotify;

    static CommonUIManager Common => CommonUIManager.Instance;

    protected override void OnFirstFrame() => this.Open(Load());

    protected override void OnDestroyed()
    {
        thumbnails.Release();
        if (updateMypageMenuNotify)
            Common.PushEvent(UIEventType.MypageNotify);
    }

    IEnumerator Load()
    {
        // Looks into presentInfoList at the time a row is filled, so the list has to be replaced
        // before scrollRect.Init announces its count.
        scrollRect.loadThumnail = (row, index) =>
            row.Get<GiftBoxBannerController>()?.Show(presentInfoList[index], (gift, picture) => this.Do(Receive(gift, picture)));
        allReceiveButton.Interactable(false);
        yield return thumbnails.Prepare(PoolSize);
        // The page buttons get their handlers only after this, when a first reply can have set
        // maxPageNum.
        yield return LoadList(1, PresentListType.NonReceived);

        aboutButton.SetOnClickEvent(static () => WebViewUIController.StartWebView(HttpConst.S3WebURL + PlatformConst.GiftboxCautionURL,
            show: true, null));
        this.On(allReceiveButton, ReceiveAll);
        // Paging goes round: after page 3 of 3 comes 1, and back from 1 leads to 3.
        this.On(nextPageButton, () => LoadList(currentPageNum < maxPageNum ? currentPageNum + 1 : 1, presentListType));
        this.On(prevPageButton, () => LoadList(currentPageNum > 1 ? currentPageNum - 1 : maxPageNum, presentListType));
        foreach (var type in (PresentListType[])[PresentListType.NonReceived, PresentListType.Received])
            listTypeToggle.AddListener((int)type, on =>
            {
                // The toggle that goes off is ignored, and so is a choice of the list already on
                // show.
                if (on && type != presentListType)
                    this.Do(LoadList(1, type));
            });
    }

    IEnumerator LoadList(int page, PresentListType type)
    {
        try
        {
            var reply = Api.Ask(new PresentListRequest { prevNum = page, receivedFlag = type });
            yield return reply;
            if (!reply.Succeeded)
                yield break;
            // Kept only after a successful reply, so that a failed request leaves page, type and
            // rows in agreement.
            currentPageNum = page;
            presentListType = type;
            Show(reply.Param.presentList, reply.Param.allPageNum, reply.Param.allPresentNum);
        }
        finally
        {
            // Runs after a failure too, and sets the toggle back to the list that is really shown.
            listTypeToggle.SetIsOnTrigger((int)presentListType, isOn: true, forceIgnoreCallRegistFunc: true);
        }
    }

    void Show(List<PresentInfo> gifts, int pages, int all)
    {
        bool received = presentListType == PresentListType.Received;
        // Reads as (notify == True) == received: the received list keeps gifts marked True, the
        // other one the rest.
        presentInfoList = gifts.FindAll(gift => gift.notify == BoolType.True == received);
        if (received)
            presentInfoList = [.. presentInfoList.OrderByDescending(static gift => TimeManager.GetDateTime(gift.receiveDate))];
        maxPageNum = pages;
        // Taking gifts can shorten the list: on page 5 with 4 pages left, the number becomes 4.
        // With 0 pages it becomes 0, as the upper bound is applied last.
        currentPageNum = Math.Min(Math.Max(currentPageNum, 1), pages);
        scrollRect.Init(presentInfoList.Count);
        currentPageText.SetIntegerText(currentPageNum);
        lastPageText.SetIntegerText(pages);
        allPresentText.SetIntegerText(all);
        emptyGroup.Active = presentInfoList.Count == 0;
        emptyText.SetTextLabel(received ? "Gifts_NoneTaken" : "Gifts_None");
        allReceiveButton.Interactable(!received && presentInfoList.Count > 0);
        pageGroup.Active = pages > 1;
    }

    IEnumerator Receive(PresentInfo gift, SceneObject picture)
    {
        var reply = Api.Ask(new GetPresentRequest { presentuId = gift.presentuId, prevNum = currentPageNum });
        yield return reply;
        // IsOk is the wider test: a reply can pass it without having Succeeded, and then goes on
        // to Handle, which explains the status.
        if (!reply.IsOk)
            yield break;
        if (reply.Succeeded)
            yield return RewardUIController.Take(reply.Param.getPresentList.ConvertAll(RewardLines.Of), picture, "Gifts_Got");
        yield return ShowAwakenings(reply.Param);
        yield return Handle(reply);
    }

    IEnumerator ReceiveAll()
    {
        var reply = Api.Ask(new GetPresentAllRequest { prevNum = currentPageNum });
        yield return reply;
        if (!reply.IsOk)
            yield break;
        // When nothing was taken there is no reward window, but Handle still runs and tells the
        // player why.
        if (reply.Succeeded && reply.Param.getPresentList.Count > 0)
        {
            yield return RewardUIController.Show(reply.Param.getPresentList.Select(RewardLines.Of), "Gifts_Got",
                note: reply.Param.recieveFlg == GiftRecieveType.Part ? "MyPage_Massage_21" : "");
            yield return ShowAwakenings(reply.Param);
        }
        yield return Handle(reply);
    }

    /// <summary>A statue that the player has already becomes part of the one that he has, and more of that one wakes.</summary>
    IEnumerator ShowAwakenings(GetPresentResponse reply)
    {
        if (reply.dataList is null)
            yield break;
        // The statues have changed with the gift, so the cached list is dropped before the
        // awakening is prepared.
        FormationSceneManager.Instance.DataBase.ClearStatueListCache();
        // Keyed by statueuId, which must be unique in the reply: ToDictionary throws on a
        // duplicate.
        var now = reply.dataList.statueList.ToDictionary(static statue => statue.statueuId);
        if (!BuildSceneManager.Instance.SetAwakening(AwakeBeforeScene.PresentBox, reply.originalStatueInfo, now))
            yield break;
        // The rewards have to arrive before the movie's scene is loaded over this one.
        yield return RewardUIController.Arrived;
        LoadingManager.Instance.StartLoad(ScneType.AwakeMovieOnOtherScene, LoadUIController.LoadType.Blank);
        // Holds back Handle, and with it the redrawn list, until loading has ended and the movie's
        // scene is gone.
        yield return Wait.ForPlayer(static () =>
            !LoadingManager.Instance.IsLoading && GameSceneManager.Instance.IsSceneDeleted("AwakeMovie"));
    }

    /// <summary>Shows what is left, and tells what did not fit.</summary>
    IEnumerator Handle(ResponseInfo<GetPresentResponse> reply)
    {
        // Asked first, so that a full store gets its own message and not the general error
        // handling.
        if (Refusal(reply.Status) is { } full)
            Common.OpenTextBox(MultiWindowUIController.Type.Single, full, Ok);
        else if (!reply.Succeeded)
            yield return ResponseParameterCode.CheckResponseStatusError(reply.Status);
        else
        {
            updateMypageMenuNotify = true;
            // Read before Show, whose Init sets the list up anew; Focus then brings the player
            // back to the place and row. Without a scroll rect the place is 1.
            var (place, row) = (scrollRect.scrollRect?.VerticalPosition ?? 1, scrollRect.clickedLineIdx);
            Show(reply.Param.presentList, reply.Param.allPageNum, reply.Param.allPresentNum);
            scrollRect.Focus(place, row);
            if (reply.Param.recieveFlg == GiftRecieveType.None)
                Common.OpenTextBox(MultiWindowUIController.Type.Single, "MyPage_Massage_20", Ok);
        }
        // The caller's coroutine ends only when the message has been closed.
        yield return Wait.ForPlayer(static () => !Common.HasTextBox);
    }

    /// <summary>Why a gift has to stay in the box.</summary>
    static string? Refusal(Status status) => status switch
    {
        Status.E_ADD_LIMIT => "ERROR_TEXT_00400003",
        Status.E_ADD_VM_LIMIT => "ERROR_TEXT_00400002",
        Status.E_ADD_FP_LIMIT => "ERROR_TEXT_00400008",
        Status.E_ADD_STONE_LIMIT => "ERROR_TEXT_00400001",
        Status.E_MIND_ADD_LIMIT => "ERROR_TEXT_00400004",
        _ => null,
    };
}
