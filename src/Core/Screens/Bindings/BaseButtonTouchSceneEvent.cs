/*
 * Answers a touch with what the scene file sets and what code has registered. Either the press or
 * the click, as callEventType chooses, reaches OnEventTrigger, which does nothing while buttons
 * are locked. Otherwise touch, sound and scene settings run in that order, then the registered
 * handlers, and at last the default button lock is taken if there was anything to do.
 */
using GwSystem.GwUI;

namespace Qov;

/// <summary>A touch area that leads somewhere, as its scene file says.</summary>
public partial class BaseButtonTouchSceneEvent : ButtonTouchEvent
{
    public enum EventType { OnClick, OnTouchDown }

    [Authored] public EventType callEventType = EventType.OnClick;

    /// <summary>A touch switches all others off until somebody switches them on again.</summary>
    [Authored] public bool onClickTouchDisable;

    [Authored] public SoundCueSheet.sysresi OnClickSoundCue = SoundCueSheet.sysresi.NOTUSE;
    [Authored] public ScneType loadSceneType = ScneType.Non;
    [Authored] public string addLoadSceneName = "";
    [Authored] public LoadUIController.LoadType loadType = LoadUIController.LoadType.Normal;

    /// <summary>Closes what is on top.</summary>
    [Authored] public bool deleteScene;

    [Authored] public bool disableAutoButtonLock;

    Action? onEventList;

    /// <summary>
    /// A handler registered twice runs twice, and each removal takes one away.
    /// </summary>
    public void RegistCustomEvent(Action handler) => onEventList += handler;

    public void RemoveCustomEvent(Action handler) => onEventList -= handler;

    public override void OnPointerDown(PointerEvent e)
    {
        base.OnPointerDown(e);
        if (callEventType == EventType.OnTouchDown)
            OnEventTrigger();
    }

    public override void OnPointerClick(PointerEvent e)
    {
        base.OnPointerClick(e);
        if (callEventType == EventType.OnClick)
            OnEventTrigger();
    }

    public void OnEventTrigger()
    {
        if (UIManager.ButtonTouchLock)
            return;
        // The single | makes every step run; with || a sound would keep the scene from loading.
        // Handlers are counted before they run, so one that removes itself still leads to the
        // lock.
        bool done = ExecTouchSettings() | ExecSoundSettings() | ExecSceneSettings() | onEventList is not null;
        onEventList?.Invoke();
        if (done && !disableAutoButtonLock)
            UIManager.LockButtonTouch(UIManager.DefaultLockName);
    }

    // Each tells whether there was anything to do.

    public bool ExecTouchSettings()
    {
        if (onClickTouchDisable)
            TouchManager.Instance.Disable();
        return onClickTouchDisable;
    }

    public bool ExecSoundSettings()
    {
        GameSoundUtil.PlayResidentSE(OnClickSoundCue);
        return OnClickSoundCue != SoundCueSheet.sysresi.NOTUSE;
    }

    public bool ExecSceneSettings()
    {
        // Closing comes before loading, so the new scene isn't the one that is closed.
        if (deleteScene)
            GameSceneSetManager.Instance.DeleteLatestSceneSet();
        // With a scene type set, the added scene's name goes along with that load; it starts a
        // load of its own only when the type is Non.
        if (loadSceneType != ScneType.Non)
            LoadingManager.Instance.StartLoad(loadSceneType, loadType, addLoadSceneName == "" ? null : [addLoadSceneName]);
        else if (addLoadSceneName != "")
            LoadingManager.Instance.StartAddSceneLoad(addLoadSceneName, loadType);
        return deleteScene || loadSceneType != ScneType.Non || addLoadSceneName != "";
    }
}
