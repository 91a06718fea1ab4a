/*
 * Turns a button's index into an OptionMenu value and hands it to OnClickOptionButton, which opens
 * a scene, a web page, a window or a question; a value without a case does nothing there. Windows
 * enter the history when they open, and their close buttons step back through it. Achievements
 * need a login first: ShowAchievement covers the menu, and either its failure branch or the end of
 * ReportAndShow uncovers it.
 */
using System.Collections;

namespace Qov;

/// <summary>The menu of all that is neither play nor progress. Half of its entries open what their buttons name.</summary>
public partial class OptionUIController : Component
{
    public enum OptionMenu
    {
        /// <summary>
        /// The order is the meaning, since a button's index is cast to this type: the button at
        /// index 5 is Help. An entry put in the middle shifts all behind it unless menuButtons
        /// changes alike.
        /// </summary>
        Notification, MyData, Book, SystemSetting, NetworkSetting, Help, Achievement, DataMovePasswprd, BuyList, Birthday, Support,
        TermAndCopyright, PrivacyPolicy, DataDownload, BackToTitle,
    }

    /// <summary>In the order of <see cref="OptionMenu"/>.</summary>
    [Authored] List<BaseImgButtonCallbackEvent> menuButtons;

    [Authored] Animator termAndCopyrightWindow;
    [Authored] UIEventController termWindowEvent;
    [Authored] BaseImgButtonCallbackEvent termButton, copyrightButton, closeTermAndCopyrightButton;

    [Authored] Animator backToTitleWindow;
    [Authored] UIEventController backToTltieWindowEvent;
    [Authored] BaseImgButtonCallbackEvent closeBackToTitleButton;

    /// <summary>Covers the menu while achievements are reported.</summary>
    [Authored] SceneObject blockObject;

    static CommonUIManager Common => CommonUIManager.Instance;

    protected override void OnFirstFrame()
    {
        for (int i = 0; i < menuButtons.Count; i++)
        {
            // Each pass has its own copy for the handler to hold. A lambda over i itself would see
            // menuButtons.Count at every click, because the loop shares one i.
            var menu = (OptionMenu)i;
            this.On(menuButtons[i], () => OnClickOptionButton(menu));
        }
        ResourceDownloadManager.Instance.SetMode(ResourceDownloadManager.Mode.Option);
    }

    public void OnClickOptionButton(OptionMenu menu)
    {
        switch (menu)
        {
            case OptionMenu.Notification:
                LoadingManager.Instance.StartAddSceneLoad("InformationUI", LoadUIController.LoadType.Blank);
                break;
            case OptionMenu.MyData:
                this.Do(ShowMyData());
                break;
            case OptionMenu.Help:
                ShowPage(PlatformConst.HelpURL);
                break;
            case OptionMenu.Achievement:
                ShowAchievement();
                break;
            case OptionMenu.TermAndCopyright:
                ShowTermAndCopyrightWindow();
                break;
            case OptionMenu.PrivacyPolicy:
                this.Do(ShowPrivacyPolicy());
                break;
            case OptionMenu.BackToTitle:
                OpenWindow(backToTitleWindow, backToTltieWindowEvent, closeBackToTitleButton);
                break;
        }
    }

    static void ShowPage(string path)
    {
        if (HttpConst.S3WebURL != "")
            WebViewUIController.StartWebView(HttpConst.S3WebURL + path, show: true, null);
    }

    IEnumerator ShowMyData()
    {
        var profile = UserDataManager.Instance;
        var reply = Api.Ask(new UserInfoMiniRequest());
        yield return reply;
        // A failed reply doesn't stop the way: the profile keeps the userInfoMini it had, and
        // UserDataUI opens with that.
        if (reply.Succeeded)
            profile.userInfoMini = reply.Param.userInfoMini;
        // Waited for, so that the thumbnail pool is set up before the scene starts to load.
        yield return Common.InitPool(ImagePoolType.StatueThumnail, 1, null, null, null);
        LoadingManager.Instance.StartAddSceneLoad("UserDataUI", LoadUIController.LoadType.Blank);
    }

    void ShowTermAndCopyrightWindow()
    {
        this.On(termButton, static () => ShowPage(PlatformConst.TosURL));
        this.On(copyrightButton, static () => ShowPage(PlatformConst.CopyrightURL));
        OpenWindow(termAndCopyrightWindow, termWindowEvent, closeTermAndCopyrightButton);
    }

    /// <summary>The back key closes the window too.</summary>
    static void OpenWindow(Animator window, UIEventController history, BaseImgButtonCallbackEvent close)
    {
        window.SetTrigger("In");
        close.SetOnClickEvent(static () => HistoryManager.Instance.ExecBack());
        // Gives ExecBack this window as its latest step; without the entry, the close button would
        // step back past it.
        history.AddOpenHistory();
    }

    static IEnumerator ShowPrivacyPolicy()
    {
        // Holds the question back until no other text box is open.
        yield return Wait.ForPlayer(static () => !Common.HasTextBox);
        Common.OpenTextBox(MultiWindowUIController.Type.Multi, "TitleText_018", "Client_Mes_0001", "Client_Mes_0002", static yes =>
        {
            if (yes)
                Device.Open(PlatformConst.PrivacyPolicyURL);
        });
    }

    // Achievements

    void ShowAchievement()
    {
        // Covered before the login is asked for, because its answer comes through a callback and
        // the menu could be clicked again until then.
        blockObject.Active = true;
        if (AchievementUtil.Authenticated)
            this.Do(ReportAndShow());
        else
            AchievementUtil.Authenticate(success =>
            {
                if (success)
                {
                    this.Do(ReportAndShow());
                    return;
                }
                // This branch never reaches ReportAndShow and its finally, so it has to uncover
                // the menu itself.
                blockObject.Active = false;
                LoadingManager.Instance.StartAddSceneLoad("TrophyUI", LoadUIController.LoadType.Blank); // without a games service: its own
            });
    }

    IEnumerator ReportAndShow()
    {
        LoadUIManager.Instance.OpenConnectUI(LoadResidentUIController.ControllType.ForPlatform);
        try
        {
            var reply = Api.Ask(new TrophyListRequest { allFlag = 1 });
            yield return reply;
            if (reply.Succeeded)
            {
                var monitor = AchievementUtil.UnlockFromTrophyInfoList(reply.Param.trophyList);
                // The platform's list opens only after the unlocks have been worked off, so that
                // it doesn't come up in the middle of them.
                yield return Wait.Until(() => monitor.IsEnd);
                GwSystem.GwSocial.AchievementManager.Instance.ShowUI();
            }
        }
        finally
        {
            // In finally, so that a failed reply, which shows no list, also closes the connection
            // display and frees the menu.
            LoadUIManager.Instance.CloseConnectUI(LoadResidentUIController.ControllType.ForPlatform);
            blockObject.Active = false;
        }
    }
}
