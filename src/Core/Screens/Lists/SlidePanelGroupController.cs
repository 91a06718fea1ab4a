using System.Collections;
using GwSystem.GwIO;
using GwSystem.GwUI;
using GwSystem.GwUtil;

namespace Qov;

/// <summary>
/// Banners of event campaigns, up to ten, one at a time. An animator turns the pages by itself; dots and arrows follow it. A tap
/// opens the campaign's page.
/// </summary>
public partial class SlidePanelGroupController : Component
{
    enum ArrowDir { Right, Left }

    const int Positions = 10;

    static readonly int[] _hash = [.. Enumerable.Range(0, Positions)
        .Select(static place => Animator.Hash($"{Animator.LayerName}Position{place}"))];

    [Authored] public Animator animator;
    [Authored] public List<SceneObject> banners = [];
    [Authored] public List<Animator> index_dots = [];

    /// <summary>The banners' words; their labels are the names of the pictures in capitals.</summary>
    [Authored] public List<BaseTextBox> titles = [];
    [Authored(Optional = true)] public BaseImgButtonCallbackEvent? rightArrow;
    [Authored(Optional = true)] public BaseImgButtonCallbackEvent? leftArrow;

    readonly List<string> loadedArchives = [];
    int _validBannerNum = -1, animStatePrev;

    public static IReadOnlyList<int> GetHashList() => _hash;

    /// <summary>How many banners are in use; setting it goes back to the first page.</summary>
    public int validBannerNum
    {
        get => _validBannerNum;
        set
        {
            _validBannerNum = value;
            animator.SetNumber("SingBoardMaxNum", value);
            animator.SetTrigger("Pos0");
            for (int i = index_dots.Count - 1; i >= 0; i--)
                index_dots[i].Object.Active = i < value && value > 1;
            UpdateIndexDots();
            SetEnableArrows(value > 1);
            animStatePrev = animator.StateFullHash;
        }
    }

    /// <summary>Fills the banners from a list of campaigns; those beyond the places for them are left out.</summary>
    public static IEnumerator SetSlidePanel(SlidePanelGroupController controller, IReadOnlyList<EventCampaignInfo> campaignInfoList,
        string bannerDirPath)
    {
        controller.validBannerNum = Math.Min(campaignInfoList.Count, controller.banners.Count);
        for (int i = 0; i < controller.validBannerNum; i++)
        {
            string archive = campaignInfoList[i].banner + "_small", path = $"{bannerDirPath}{archive}.png";
            controller.loadedArchives.Add(archive);
            yield return ResourceUtility.Instance.LoadAsset(archive, path, typeof(Sprite));
            controller.titles.ElementAtOrDefault(i)?.SetTextLabel(campaignInfoList[i].banner.ToUpperInvariant());
            if (controller.banners[i].Get<BaseImgButtonCallbackEvent>() is not { } button)
                continue;
            button.SetSprite(ResourceManager.Instance.GetResources(archive, path) as Sprite);
            button.SetOnClickEvent(() => Open(campaignInfoList[controller.GetCurrentBannerIndex()]));
        }
    }

    /// <summary>The page that is shown; 0 between two pages.</summary>
    public int GetCurrentBannerIndex() => Math.Max(0, Array.IndexOf(_hash, animator.StateFullHash));

    protected override void OnFrame() => CheckStateChange();

    protected override void OnDestroyed()
    {
        foreach (string archive in loadedArchives)
            ResourceManager.Instance.UnloadAllAssets(archive);
    }

    void CheckStateChange()
    {
        int state = animator.StateFullHash;
        if (state == animStatePrev)
            return;
        animStatePrev = state;
        UpdateIndexDots();
    }

    void UpdateIndexDots()
    {
        int current = GetCurrentBannerIndex();
        for (int i = 0; i < index_dots.Count && index_dots[i].Object.Active; i++)
            index_dots[i].SetTrigger(i == current ? "On" : "Off");
    }

    void SetEnableArrows(bool on)
    {
        Wire(rightArrow, ArrowDir.Right);
        Wire(leftArrow, ArrowDir.Left);

        void Wire(BaseImgButtonCallbackEvent? arrow, ArrowDir dir)
        {
            arrow?.SetActive(on);
            if (on)
                arrow?.SetOnClickEvent(() => OnClickArrowButton(dir));
        }
    }

    /// <summary>The right arrow steps back and the left one forward, as the banners come from the left.</summary>
    void OnClickArrowButton(ArrowDir dir)
    {
        int next = (GetCurrentBannerIndex() + (dir == ArrowDir.Left ? 1 : validBannerNum - 1)) % validBannerNum;
        animator.SetTrigger($"Pos{next}");
        UIManager.ReleaseButtonTouch(UIManager.DefaultLockName);
    }

    static void Open(EventCampaignInfo campaign)
    {
        if (campaign.signboardParam == "browser")
        {
            SystemUtil.OpenWebBrowser(campaign.htmlLink);
            UIManager.Clear();
        }
        else if (PageOf(campaign.htmlLink) is { } page)
            WebViewUIController.StartWebView(page, true, null); // and leaves the lock to the page's screen
        else
            UIManager.ReleaseButtonTouch(UIManager.DefaultLockName);
    }

    /// <summary>The address of a page on the game's own web server; null for anything that leads elsewhere.</summary>
    internal static string? PageOf(string link) =>
        Uri.TryCreate(HttpConst.S3WebURL, UriKind.Absolute, out var server)
            && Uri.TryCreate(HttpConst.S3WebURL + link, UriKind.Absolute, out var page)
        && (page.Scheme, page.Authority) == (server.Scheme, server.Authority) ? page.AbsoluteUri : null;
}
