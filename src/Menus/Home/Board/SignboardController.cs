/*
 * Loads the banner list, the pictures and then the quests, and from them runs the turning board
 * and the gold button. StartLoad holds this order: ShowBanners makes one page for each entry of
 * signboardDataList, and the board starts only after the quests have reached the jump helper. A
 * page number is therefore an index into that list, which taps and page texts look up through
 * GetBannerInfo. A failed request ends the loading where it stands.
 */
using System.Collections;
using GwSystem.GwIO;

namespace Qov;

/// <summary>The board of turning banners, each of which leads somewhere. It loads beside the rest of the home screen.</summary>
public partial class SignboardController : Component
{
    [Authored] BaseImgButtonCallbackEvent? leftButton, rightButton;
    [Authored] BaseCycleList signboard;
    [Authored] BaseTextBox signboardInfoTextBox;

    /// <summary>The gold button: what to do tonight, and why.</summary>
    [Authored] BaseImgButtonCallbackEvent tonightButton;
    [Authored] Text tonightText, tonightReason;

    readonly SignboardJump jump = new();
    List<BannerInfo> signboardDataList = [];
    /// <summary>
    /// Takes the result of the last banner jump and isn't cleared elsewhere: once a jump answers
    /// true, further banner taps are ignored. The gold button doesn't ask it.
    /// </summary>
    bool signboardJumpflg;

    /// <summary>
    /// Worked out anew at each use, so before the list has arrived there is nothing for OnDestroyed
    /// to unload.
    /// </summary>
    IEnumerable<string> Archives => signboardDataList.Select(ArchiveOf);

    protected override void OnFirstFrame() => this.Open(StartLoad());

    /// <summary>It stands still behind a window: whoever comes home first sees what to do first.</summary>
    protected override void OnFrame()
    {
        if (GameSceneSetManager.Instance.GetLatestSceneSet()?.SceneSetName != nameof(SceneChangeParam.ScneType.Mypage))
            signboard.AutoCycleTimeReset();
    }

    protected override void OnDestroyed()
    {
        foreach (string archive in Archives)
            ResourceUtility.Instance.UnLoadAllAssetsInRegistAssetBundle(archive);
    }

    /// <summary>
    /// Download, bundle, picture path and unloading all build on this name, so they must keep
    /// getting it from here.
    /// </summary>
    static string ArchiveOf(BannerInfo banner) => banner.banner + "_large";

    IEnumerator StartLoad()
    {
        var banners = Api.Ask(new BannerListRequest());
        yield return banners;
        if (!banners.IsOk)
            yield break;
        // Entries for tonight come in the same reply but get no page. FindAll makes a new list,
        // which leaves the reply whole for ShowTonight.
        signboardDataList = banners.Param.bannerList.FindAll(static banner => banner.eventCampaignId != BannerInfo.Tonight);
        ShowTonight(banners.Param);
        yield return ShowBanners();

        var quests = Api.Ask(new VorlanSelectRequest());
        yield return quests;
        if (!quests.IsOk)
            yield break;
        jump.TakeQuests(quests.Param.questList);
        signboard.PlayStart();
        UpdateSignboardText(0);
    }

    /// <summary>Something has been done: what is next?</summary>
    public IEnumerator AskTonight()
    {
        // Only the gold button is renewed; the pages and their list stay as they were loaded.
        var reply = Api.Ask(new BannerListRequest());
        yield return reply;
        if (reply.IsOk)
            ShowTonight(reply.Param);
    }

    /// <summary>The first that is open to the player. Doors that are closed to him aren't offered.</summary>
    void ShowTonight(BannerListResponse banners)
    {
        // The order of the reply is the order of preference: the first entry without a refusal
        // wins, and if none is left the button goes away.
        var next = banners.bannerList.Find(static way => way.eventCampaignId == BannerInfo.Tonight
            && SignboardJump.Refusal(way.signboardNextScene, way.signboardNum) is null);
        tonightButton.SetActive(next is not null);
        if (next is null)
            return;
        tonightText.Value = TextManager.Instance.GetString(next.infoText);
        // Each infoText used here needs a second label, its own name with _Why added.
        tonightReason.Value = TextManager.Instance.GetString($"{next.infoText}_Why");
        this.On(tonightButton, () => { jump.ExecSignboardEvent(next); });
    }

    IEnumerator ShowBanners()
    {
        var archives = Archives.ToList();
        if (archives.Count > 0)
        {
            yield return ResourceUtility.Instance.DownloadFileAndWait(archives.Select(static name => name + ".bytes"));
            yield return ResourceUtility.Instance.LoadAssetBundle(archives);
        }
        // Each picture is waited for before its page is made, so the pages come in list order, on
        // which GetBannerInfo relies.
        foreach (var banner in signboardDataList)
        {
            string archive = ArchiveOf(banner), path = $"{ResourceConst.BannersAssetPath}{archive}.png";
            yield return ResourceUtility.Instance.LoadAsset(archive, path, typeof(Sprite));
            signboard.CreateItem().Get<SignboardBannerController>()?.Init(ResourceManager.Instance.GetResources(archive, path) as Sprite,
                banner.endDate);
        }
        // With fewer than two banners there is nothing to turn to.
        SetCursorEvent(signboardDataList.Count >= 2);
        signboard.SetOnClickEvent(OnClick);
        signboard.SetOnUpdatePageEvent(UpdateSignboardText);
    }

    void SetCursorEvent(bool shown)
    {
        leftButton?.SetActive(shown);
        rightButton?.SetActive(shown);
        this.On(leftButton, signboard.Prev);
        this.On(rightButton, signboard.Next);
    }

    /// <summary>
    /// Gives null outside the list, as for page 0 of an empty board, and its callers then do
    /// nothing.
    /// </summary>
    BannerInfo? GetBannerInfo(int index) => index >= 0 && index < signboardDataList.Count ? signboardDataList[index] : null;

    void UpdateSignboardText(int index)
    {
        if (GetBannerInfo(index) is not { } banner)
            return;
        // The parent is switched, so that an empty text takes its surroundings away with it.
        signboardInfoTextBox.Object.Parent!.Active = banner.infoText != "";
        if (banner.infoText == "")
            signboardInfoTextBox.ClearText();
        else
            signboardInfoTextBox.SetTextLabel(banner.infoText);
    }

    void OnClick()
    {
        if (signboardJumpflg || UIManager.ButtonTouchLock || !TutorialManager.Instance.IsClearAllTutorial()
            || GetBannerInfo(signboard.CurrentShowIdx) is not { } banner)
            return;
        signboardJumpflg = jump.ExecSignboardEvent(banner);
        // Starts the wait for the next turn afresh, even if the jump was refused.
        signboard.AutoCycleTimeReset();
    }
}
