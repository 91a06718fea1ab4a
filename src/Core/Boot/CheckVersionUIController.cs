using GwSystem.GwUI;

namespace Qov;

/// <summary>Shown to a client that is too old for the server, whatever it was doing.</summary>
public partial class CheckVersionUIController : Component
{
    const string lockName = "CheckVersionUIController";

    [Authored] BaseTextBox updateText;
    [Authored] BaseImgButtonCallbackEvent toStoreButton, cancelButton;

    protected override void OnFirstFrame()
    {
        this.On(toStoreButton, GoToStore);
        cancelButton.SetOnClickEvent(() =>
        {
            cancelButton.SetOnClickEvent(null);
            UIManager.TmpReturnAllButtonTouch();
            ErrorManager.StartLoadSceneFromError(ErrorReasonType.ConnectError);
        });
        UIManager.TmpReleaseAllButtonTouch();
        HistoryManager.LockBackKey(lockName);
    }

    protected override void OnDestroyed() => HistoryManager.ReleaseBackKey(lockName);

    /// <summary>No dialog would be seen over this window: it says itself that there is no store here.</summary>
    void GoToStore()
    {
        if (!Device.Open(PlatformConst.StoreURL))
        {
            updateText.SetTextLabel("Update_by_hand");
            toStoreButton.SetActive(false);
        }
    }
}
