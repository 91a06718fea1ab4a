/*
 * Shows the current error from ErrorManager on the first frame and holds the back key under its
 * own lock name, so that a press can't run the history until Confirm or destruction releases it.
 */
using GwSystem.GwUI;

namespace Qov;

/// <summary>The window of a fatal error; its button leads back to the title.</summary>
public partial class ErrorUIController : Component
{
    const string lockName = "ErrorUIController";

    [Authored] BaseTextBox errorMsgText, errorCodeText;
    [Authored] SceneObject errorCodeRoot;
    [Authored] BaseImgButtonCallbackEvent confirmButton;

    protected override void OnFirstFrame()
    {
        var error = ErrorManager.Instance;
        errorMsgText.SetText(error.errorMessage);
        errorCodeText.SetText(error.errorCodeStr);
        errorCodeRoot.Active = error.showErrorCode;
        GameSoundUtil.PlayResidentSE(SoundCueSheet.sysresi.ERROR);
        confirmButton.SetOnClickEvent(Confirm);
        UIManager.TmpReleaseAllButtonTouch();
        HistoryManager.LockBackKey(lockName);
    }

    /// <summary>
    /// Covers a window destroyed without a press; after Confirm it releases the same name a second
    /// time.
    /// </summary>
    protected override void OnDestroyed() => HistoryManager.ReleaseBackKey(lockName);

    void Confirm()
    {
        // Cleared first, so that another press can't start the load twice.
        confirmButton.SetOnClickEvent(null);
        UIManager.TmpReturnAllButtonTouch();
        UIManager.ReleaseButtonTouch(UIManager.DefaultLockName);
        HistoryManager.ReleaseBackKey(lockName);
        ErrorManager.Instance.StartLoadSceneFromError();
    }
}
