/*
 * Shows the question that CommonUIManager has put into multiWindowInfo and hands the answer to its
 * callback. OnFirstFrame fills the window that fits the type and starts its opening animation;
 * OpenAnimationEnd then lets the player answer. Buttons, back key and force close all meet in
 * Close, which stores the answer and starts the closing animation. CloseAnimationEnd removes the
 * scene, brings back the button locks of the screen below and calls the callback last.
 */
using GwSystem.GwUI;

namespace Qov;

/// <summary>The common dialog: a text with one button or two.</summary>
public partial class MultiWindowUIController : Component
{
    /// <summary>
    /// In a <see cref="Loss"/> the player would give something up: the golden button lets things be. In a <see cref="Choice"/> a "no"
    /// does so: the back key, which means no harm, is no answer there.
    /// </summary>
    public enum Type { Single, Multi, Loss, Choice }

    /// <summary>
    /// The first is held from the answer until the dialog has closed, the second from the first
    /// frame on.
    /// </summary>
    const string lockName = "MultiWindowUI", backKeyLockName = "MultiWindow";
    /// <summary>
    /// These names must match the triggers set here, the states that Close tests and the two
    /// callable methods.
    /// </summary>
    const string plays = "In>OpenAnimationEnd Out>End>CloseAnimationEnd";

    [Authored(Plays = plays)] Animator singleWindowAnimator, multiWindowAnimator, lossWindowAnimator;
    [Authored] BaseTextBox singleWindowText, singleWindowButtonText, singleWindowErrorCode;
    [Authored] BaseTextBox multiWindowText, multiWindowYesButtonText, multiWindowNoButtonText, multiWindowErrorCode;
    [Authored] BaseTextBox lossWindowText, lossWindowYesButtonText, lossWindowNoButtonText;
    [Authored] BaseImgButtonCallbackEvent lossWindowYesButton, lossWindowNoButton;
    [Authored] BaseImgButtonCallbackEvent singleWindowButton, multiWindowYesButton, multiWindowNoButton;
    [Authored] SceneObject singleWindowErrorGroup, multiWindowErrorGroup;

    CommonUIManager.MultiWindowInfo info = new();
    bool isOpen, isCancelled, result;

    /// <summary>
    /// Also the answer when no button is pressed: true for a single button, false for the others.
    /// </summary>
    bool IsSingle => info.type == Type.Single;

    /// <summary>
    /// A Choice shares the window of Multi. Told has to choose alike, or the text would land in a
    /// window that isn't shown.
    /// </summary>
    Animator Window => info.type switch
    {
        Type.Single => singleWindowAnimator,
        Type.Loss => lossWindowAnimator,
        _ => multiWindowAnimator,
    };

    BaseTextBox Told => info.type switch
    {
        Type.Single => singleWindowText,
        Type.Loss => lossWindowText,
        _ => multiWindowText,
    };

    protected override void OnFirstFrame()
    {
        Object.Scene.IsWindow = LoadingManager.IsInMenus;
        HistoryManager.LockBackKey(backKeyLockName);
        // Must come before the texts are set, since the type decides which window gets them.
        info = CommonUIManager.Instance.multiWindowInfo;
        // Registered before the window is open, unlike the back key, so that a force close during
        // the opening is remembered.
        CommonUIManager.Instance.RegistEvent(UIEventType.CommonWindowForceClose, OnForceClose);
        if (info.textLabel != "")
            SetText(info.textLabel);
        else
            SetPlaneText(info.text);
        singleWindowButtonText.SetTextLabel(info.yesButtonLabel);
        multiWindowYesButtonText.SetTextLabel(info.yesButtonLabel);
        multiWindowNoButtonText.SetTextLabel(info.noButtonLabel);
        lossWindowYesButtonText.SetTextLabel(info.yesButtonLabel);
        lossWindowNoButtonText.SetTextLabel(info.noButtonLabel);
        if (info.ErrorCode is { } code)
        {
            (IsSingle ? singleWindowErrorCode : multiWindowErrorCode).SetText(code);
            (IsSingle ? singleWindowErrorGroup : multiWindowErrorGroup).Active = true;
            GameSoundUtil.PlayResidentSE(SoundCueSheet.sysresi.ERROR);
        }
        singleWindowButton.SetOnClickEvent(() => Close(true));
        multiWindowYesButton.SetOnClickEvent(() => Close(true));
        multiWindowNoButton.SetOnClickEvent(() => Close(false));
        lossWindowYesButton.SetOnClickEvent(() => Close(true));
        lossWindowNoButton.SetOnClickEvent(() => Close(false));
        Window.SetTrigger("In");
    }

    /// <summary>
    /// Also covers a scene deleted without its closing animation; the callback isn't called then.
    /// Removing a handler that was never registered changes nothing.
    /// </summary>
    protected override void OnDestroyed()
    {
        var events = CommonUIManager.Instance;
        events.RemoveEvent(UIEventType.BackKey, OnBackKey);
        events.RemoveEvent(UIEventType.CommonWindowChangeText, OnChangeText);
        events.RemoveEvent(UIEventType.CommonWindowForceClose, OnForceClose);
        UIManager.ReleaseButtonTouch(lockName);
        HistoryManager.ReleaseBackKey(backKeyLockName);
    }

    public void SetText(string label) => SetPlaneText(TextManager.Instance.GetString(label));

    public void SetPlaneText(string text) => Told.SetText(text);

    /// <summary>From now on the dialog answers, whatever the screen below has locked.</summary>
    [Callable]
    public void OpenAnimationEnd()
    {
        isOpen = true;
        // Sets the locks aside until TmpReturnAllButtonTouch in CloseAnimationEnd.
        UIManager.TmpReleaseAllButtonTouch();
        CommonUIManager.Instance.RegistEvent(UIEventType.BackKey, OnBackKey);
        CommonUIManager.Instance.RegistEvent(UIEventType.CommonWindowChangeText, OnChangeText);
        TouchManager.Instance.Clear();
        if (isCancelled)
            Close(IsSingle);
    }

    [Callable]
    public void CloseAnimationEnd()
    {
        GameSceneSetManager.Instance.DeleteSceneSet("MultiWindowUI");
        // Asked before the old locks come back, because the lock of a load begun since then may
        // not be among them.
        bool loading = UIManager.IsLockButtonTouch(LoadingManager.LockName);
        UIManager.TmpReturnAllButtonTouch();
        if (loading)
            UIManager.LockButtonTouch(LoadingManager.LockName); // a load that began under the dialog goes on
        UIManager.ReleaseButtonTouch(UIManager.DefaultLockName);
        UIManager.ReleaseButtonTouch(lockName);
        HistoryManager.ReleaseBackKey(backKeyLockName);
        // Comes last, so that locks the callback sets aren't undone by the steps above.
        info.callbackFunc?.Invoke(result);
    }

    void Close(bool answer)
    {
        // The first answer counts. The lock covers the time between the trigger and the change of
        // state, when a second tap could still turn a yes into a no.
        if (UIManager.IsLockButtonTouch(lockName) || Window.StateName is "Out" or "End")
            return;
        result = answer;
        Window.SetTrigger("Out");
        UIManager.LockButtonTouch(lockName);
    }

    /// <summary>While it opens it can't close yet: it does so as soon as it is open.</summary>
    void OnForceClose(CommonUIManager.EventParameter parameter)
    {
        isCancelled = true;
        // The callback still runs: a Single gets true, the others false.
        if (isOpen)
            Close(IsSingle);
    }

    void OnChangeText(CommonUIManager.EventParameter parameter)
    {
        // PushEvent with only the type sends a plain parameter, which has no text and is ignored.
        if (parameter is MultWindowEventParameter change)
            SetText(change.changeTextLabel);
    }

    void OnBackKey(CommonUIManager.EventParameter parameter)
    {
        // A Loss is answered with false here, just as by its "no" button. While something loads,
        // the key does nothing.
        if (info.type != Type.Choice && !LoadingManager.Instance.IsLoading
            && parameter is HistoryManager.HistoryManagerEvent { doHistoryBack: false })
            Close(IsSingle);
    }
}

/// <summary>Gives the open dialog another text.</summary>
public sealed class MultWindowEventParameter(string changeTextLabel) : CommonUIManager.EventParameter(UIEventType.CommonWindowChangeText)
{
    /// <summary>
    /// A label to look up, not the text itself: OnChangeText passes it to SetText.
    /// </summary>
    public string changeTextLabel { get; } = changeTextLabel;
}
