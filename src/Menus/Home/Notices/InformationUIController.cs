using System.Collections;
using System.Globalization;
using GwSystem.GwUI;

namespace Qov;

/// <summary>The museum's notices: three web pages of the server's, which can also lead the player elsewhere.</summary>
public partial class InformationUIController : Component
{
    public enum PageType { None = -1, Update, Fault, Other }

    /// <summary>In the order of <see cref="PageType"/>, as the marks of unread pages are.</summary>
    [Authored] BaseToggleGroup webViewToggleGroup;
    [Authored] List<Image> newIconList;
    [Authored] BaseWebView webView;

    readonly SignboardJump jump = new();
    string[] addresses = ["", "", ""];

    /// <summary>The pages that tell something new, until the player has looked at them.</summary>
    readonly HashSet<PageType> unread = [];

    PageType currentPageType = PageType.None;
    bool closed, webDetailsFlg;

    static RequestResponseManager Requests => RequestResponseManager.Instance;

    protected override void OnFirstFrame()
    {
        WebViewUIController.sceneMoveFlg = false; // an older page's wish
        webView.AddOnReceivedMessageFunc(WebViewUIController.OnMessage);
        this.Do(StartLoad(Requests.GetResponse<CheckForcedNotifyResponse>()?.category ?? ForceNotifyType.UpdateInfo));
    }

    protected override void OnDestroyed() => CommonUIManager.Instance.PushEvent(UIEventType.MypageNotify);

    /// <param name="notice">The page that the player has to see; the first one if he hasn't to see any.</param>
    IEnumerator StartLoad(ForceNotifyType notice)
    {
        var pages = Api.Ask(new NotifyListRequest());
        CommonUIManager.Instance.PushEvent(UIEventType.MypageNotify);
        yield return pages;
        if (!pages.Succeeded)
            yield break;
        var reply = pages.Param;
        addresses = [reply.updateUrl, reply.failureUrl, reply.otherUrl];
        foreach (var (i, isNew) in ((BoolType[])[reply.updateNewFlg, reply.failureNewFlg, reply.otherNewFlg]).Index())
        {
            newIconList[i].Object.Active = isNew == BoolType.True && i + 1 != (int)notice;
            if (isNew == BoolType.True)
                unread.Add((PageType)i);
        }

        var quests = Api.Ask(new VorlanSelectRequest());
        yield return quests;
        if (!quests.Succeeded)
            yield break;
        jump.TakeQuests(quests.Param.questList);

        var first = (PageType)((int)notice - 1);
        if (first is < PageType.Update or > PageType.Other) // none, or one that only a newer client has
            first = PageType.Update;
        webViewToggleGroup.SetIsOnTrigger((int)first, isOn: true, forceIgnoreCallRegistFunc: true);
        foreach (var page in (PageType[])[PageType.Update, PageType.Fault, PageType.Other])
            webViewToggleGroup.AddListener((int)page, on =>
            {
                if (on)
                    LoadPage(page);
            });
        LoadPage(first);
    }

    void LoadPage(PageType page)
    {
        if (currentPageType != PageType.None)
            newIconList[(int)currentPageType].Object.Active = false;
        currentPageType = page;
        webView.Load(HttpConst.S3WebURL + addresses[(int)page], true, null);
        if (unread.Remove(page))
            Api.Ask(new ReadNotifyRequest { category = (ForceNotifyType)((int)page + 1) });
    }

    protected override void OnFrame()
    {
        if (webDetailsFlg && !WebViewUIController.webDetailsFlg)
        {
            webDetailsFlg = false;
            webView.Show();
        }
        if (!WebViewUIController.sceneMoveFlg)
            return;
        WebViewUIController.sceneMoveFlg = false;
        // With a battle to go back to, home asks about that first.
        if (VorlanQuestSceneManager.Instance.VorlanResumptionFlg
            && Requests.GetResponse<VorlanResumptionResponse>() is { status: ResponseParameterCode.Status.E_OK })
            Close();
        else if (WebViewUIController.scene == "Details")
            Start(StartWebDetails());
        else if (WebViewUIController.scene == "vorlan")
            jump.ExecSignboardEvent(new BannerInfo
            {
                signboardNextScene = "vorlan", signboardNum = WebViewUIController.category,
                chapterId = WebViewUIController.chapterId
            });
    }

    void Close()
    {
        if (!closed)
            HistoryManager.Instance.ExecBack();
        closed = true;
    }

    /// <summary>Lays a page with more to read over this one.</summary>
    IEnumerator StartWebDetails()
    {
        string address = HttpConst.S3WebURL + WebViewUIController.urlWeb;
        if (int.TryParse(WebViewUIController.urlMode, NumberStyles.Integer, CultureInfo.InvariantCulture, out int box) && box != 0)
        {
            var reply = Api.Ask(new GetBoxGashaRequest { gashaId = box });
            yield return reply;
            if (!reply.Succeeded)
                yield break;
            WebViewUIController.StartWebView(reply.Param.html, address, show: true, null);
        }
        else
            WebViewUIController.StartWebView(address, show: true, null);
        webView.Hide();
        WebViewUIController.webDetailsFlg = webDetailsFlg = true;
    }
}
