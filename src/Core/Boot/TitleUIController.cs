/*
 * Runs the title screen from its first frame until it is destroyed. OnFirstFrame hides the root,
 * starts the notice check, opens the login checker and wires the buttons; CheckNotice reveals the
 * root once the notice is settled. From then on OnFrame swaps the start button for the wait group
 * by watching the login checker and the loading manager. OnDestroyed closes the checker and
 * removes both event handlers. The notice is kept in static fields, so a later title screen can
 * show it without asking again.
 */
using System.Collections;

namespace Qov;

/// <summary>The title screen. Once a run it asks the server whether it is to show a notice in place of its side buttons.</summary>
public partial class TitleUIController : Component
{
    /// <summary>
    /// Static like caStatusFlg: when the title opens again and the flag is still set, CheckNotice
    /// shows the notice from these two values.
    /// </summary>
    static int caChkMode;
    static string caText = "";

    [Authored] BaseTextBox? appVersionText, userIdText;
    [Authored] BaseImgButtonCallbackEvent startButton, startDownloadLoginButton, infoButton;

    /// <summary>Signs in to the games service.</summary>
    [Authored] BaseImgButtonCallbackEvent? signInButton;

    [Authored] SceneObject rootObject, fadeObject;

    /// <summary>In place of the button, from the login until the load screen is there.</summary>
    [Authored] SceneObject waitGroup;
    [Authored] SceneObject buttonInfomation, buttonTransferData, buttonClearCash, buttonInquiry;
    [Authored] SceneObject caWindow;
    [Authored] BaseTextBox caWindowText;

    /// <summary>
    /// Remembers that the current load followed a login; see OnFrame.
    /// </summary>
    bool isOnTheWay;

    /// <summary>Where the players' damaged file was put, until the player has read of it.</summary>
    public static string? DamagedStore { get; set; }

    /// <summary>The server was asked in this run. Home clears it, so that the next title asks again.</summary>
    public static bool caStatusFlg { get; set; }

    protected override void OnFirstFrame()
    {
        // The root stays hidden until CheckNotice has finished, so the side buttons don't flash up
        // before a notice replaces them.
        rootObject.Active = startDownloadLoginButton.Object.Active = fadeObject.Active = false;
        Start(CheckNotice());
        ResourceDownloadManager.Instance.userCreate = false;
        LoginChecker.Open();

        appVersionText?.SetText(VersionConst.ApplicationVersion);
        ShowUserId();
        this.On(startButton, () => Login(resourceDownload: true));
        this.On(startDownloadLoginButton, () => Login(resourceDownload: false));
        infoButton.SetOnClickEvent(() => WebViewUIController.StartWebView(HttpConst.FirstNotifyURL, show: true, null));
        if (signInButton is not null)
        {
            this.On(signInButton, () => SignIn(signInButton));
            signInButton.SetActive(!AchievementUtil.Authenticated);
        }
        CommonUIManager.Instance.RegistEvent(UIEventType.UserDataMove, OnUserDataMove);
        CommonUIManager.Instance.RegistEvent(UIEventType.BackKey, OnBackKey);
    }

    protected override void OnFrame()
    {
        bool logsIn = LoginChecker.Instance is { IsRunning: true };
        // Bridges the gap between login and next screen. Login running: true. Login over but a
        // load in progress: stays true. Load over as well: false, and the start button returns. A
        // load without a login before it leaves this false, since the old value is part of the
        // condition.
        isOnTheWay = logsIn || (isOnTheWay && LoadingManager.Instance.IsLoading);
        waitGroup.Active = isOnTheWay;
        startButton.SetActive(!isOnTheWay);
        if (!LoadingManager.Instance.IsLoading) // else that looks after it
            Game.IsInHurry = logsIn && UIManager.ButtonTouchLock; // a dozen requests follow, and each waits for the next frame
    }

    protected override void OnDestroyed()
    {
        LoginChecker.Close();
        CommonUIManager.Instance.RemoveEvent(UIEventType.UserDataMove, OnUserDataMove);
        CommonUIManager.Instance.RemoveEvent(UIEventType.BackKey, OnBackKey);
    }

    IEnumerator CheckNotice()
    {
        if (!caStatusFlg)
        {
            // Set before the request goes out, so a failed one is not repeated until the flag is
            // cleared; the stored mode then keeps its last value, 0 at first.
            caStatusFlg = true;
            var reply = Api.Ask(new GetVersionRequest());
            yield return reply;
            if (reply.IsOk)
            {
                caChkMode = reply.Param.is_ca;
                caText = reply.Param.ca_message;
            }
        }
        if (caChkMode == 1)
        {
            buttonInfomation.Active = buttonTransferData.Active = buttonClearCash.Active = buttonInquiry.Active = false;
            caWindow.Active = true;
            caWindowText.SetText(caText);
            signInButton?.SetActive(false);
        }
        // Reached with or without a notice, and also when the request failed: otherwise the title
        // would stay invisible.
        rootObject.Active = true;
        TellOfDamagedStore();
    }

    static void TellOfDamagedStore()
    {
        if (DamagedStore is not { } file)
            return;
        // Cleared before the box opens, so that the message appears once and not on every return
        // to the title.
        DamagedStore = null;
        CommonUIManager.Instance.OpenPlaneTextBox(MultiWindowUIController.Type.Single,
            $"{TextManager.Instance.GetString("Store_Restored")}\n{Text.Literal(file)}", "Client_Mes_OK");
    }

    void Login(bool resourceDownload) => Start(LoginChecker.Login(resourceDownload));

    static IEnumerator SignIn(BaseImgButtonCallbackEvent button)
    {
        LoadUIManager.Instance.OpenConnectUI(LoadResidentUIController.ControllType.ForPlatform);
        yield return null;
        bool waiting = true;
        AchievementUtil.Authenticate(success =>
        {
            waiting = false;
            button.SetActive(!success);
        });
        // Works whichever comes first: if the callback has already run, the flag is false and the
        // wait ends at once.
        yield return Wait.While(() => waiting);
        LoadUIManager.Instance.CloseConnectUI(LoadResidentUIController.ControllType.ForPlatform);
    }

    void ShowUserId()
    {
        // A missing id and an empty one both fail this pattern and lead to the cleared text.
        if (SaveDataManager.Instance.LoadUserId() is { Length: > 0 } id)
            userIdText?.SetText(id);
        else
            userIdText?.ClearText(); // not even its prefix: nobody lives here yet
    }

    void OnUserDataMove(CommonUIManager.EventParameter parameter) => ShowUserId();

    void OnBackKey(CommonUIManager.EventParameter parameter)
    {
        // The pattern lets through only a history event whose doHistoryBack is false; any other
        // kind of parameter, or a true value, ends here. Loading, an open request or a locked back
        // key do the same, so the question about quitting can't interrupt them.
        if (LoadingManager.Instance.IsLoading || RequestResponseManager.Instance.IsConnecting
            || parameter is not HistoryManager.HistoryManagerEvent { doHistoryBack: false } || HistoryManager.IsLockBackKey)
            return;
        CommonUIManager.Instance.OpenTextBox(MultiWindowUIController.Type.Multi, "Title_back", "Client_Mes_yes", "Client_Mes_no",
            static yes => { if (yes) HardwareConst.ApplicationQuit(); }, checkOpenedTextBox: true);
    }
}
