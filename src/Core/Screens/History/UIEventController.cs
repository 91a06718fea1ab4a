using System.Collections;
using GwSystem.GwUI;

namespace Qov;

/// <summary>
/// A window inside a screen that opens and closes by its animator and that the back key can close. Animators and buttons call it.
/// </summary>
public partial class UIEventController : Component
{
    Action? closeCallback;

    /// <summary>Its own if the scene names no other.</summary>
    [Authored] public Animator? animator;

    [Authored] public string openWindowStateName = "In", closeWindowStateName = "Out";

    /// <summary>Opening it is a step in the history.</summary>
    [Authored] public bool monitorBackKey;

    [Authored] public bool lockButtonWithBackKey;

    protected override void OnCreate() => animator ??= Get<Animator>();

    [Callable] public void PlayOpen() => animator?.SetTrigger(openWindowStateName);

    /// <summary>Opens it; back closes it again.</summary>
    public void Open()
    {
        PlayOpen();
        AddOpenHistory();
    }

    public IEnumerator WaitOpen() => UIUtil.WaitAnimation(animator, openWindowStateName);

    public IEnumerator WaitClose() => UIUtil.WaitAnimation(animator, closeWindowStateName);

    [Callable]
    public void AddOpenHistory() =>
        HistoryManager.Instance.AddHistoryData(new AnimatorHistoryData(animator, closeWindowStateName, closeCallback,
            lockButtonWithBackKey));

    [Callable]
    public void AutoAddOpenHistory()
    {
        if (monitorBackKey)
            AddOpenHistory();
    }

    [Callable] public void RemoveOpenHistory() => HistoryManager.Instance.RemoveLatestHistory();

    public void RegistCloseCallback(Action callback) => closeCallback += callback;

    public void UnRegistCloseCallback(Action callback) => closeCallback -= callback;

    [Callable] public void LockButtonTouch() => UIManager.LockButtonTouch(UIManager.DefaultLockName);
    [Callable] public void ReleaseButtonTouch() => UIManager.ReleaseButtonTouch(UIManager.DefaultLockName);
    [Callable] public void LockBackKey() => HistoryManager.LockBackKey(UIManager.DefaultLockName);
    [Callable] public void ReleaseBackKey() => HistoryManager.ReleaseBackKey(UIManager.DefaultLockName);
    [Callable] public void PlaySoundSE(SoundCueSheet.sysresi cue) => GameSoundUtil.PlayResidentSE(cue);
}

/// <summary>Puts a window on the history when its animator calls for it.</summary>
public partial class BackButtonEvent : Component
{
    [Authored] public Animator animator;
    [Authored] public string closeWindowStateName = "Out";

    [Callable]
    public void AddOpenHistory() =>
        HistoryManager.Instance.AddHistoryData(new AnimatorHistoryData(animator, closeWindowStateName));
}
