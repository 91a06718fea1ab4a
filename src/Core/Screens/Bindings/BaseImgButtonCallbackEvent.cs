using GwSystem.GwUI;
using static Qov.SoundCueSheet;

namespace Qov;

/// <summary>The button of nearly every screen. What it does without code stands in the scene file.</summary>
public partial class BaseImgButtonCallbackEvent : GwBaseImgButtonScript<TriggerGameAnimationInfo>
{
    /// <summary>Seconds for which the next clicks are refused.</summary>
    [Authored] public float touchDisableSec = 0;

    [Authored] public sysresi OnClickSoundCue = sysresi.NOTUSE;

    /// <summary>The screen that it leads to.</summary>
    [Authored] public ScneType loadSceneType = ScneType.Non;

    /// <summary>The scene that it opens on top.</summary>
    [Authored] public string addLoadSceneName = "";

    [Authored] public LoadUIController.LoadType loadType = LoadUIController.LoadType.Normal;

    [Authored] public bool isBackButton;

    /// <summary>In real time: in a pause buttons work too.</summary>
    readonly Timer enableClickTimer = new(TimeMode.SystemTime);

    public void SetActive(bool active) => Object.Active = active;

    public override bool IsEnableEvent() => isBackButton || loadSceneType != ScneType.Non || base.IsEnableEvent() || addLoadSceneName != "";

    public override void OnClick()
    {
        if (!NotUseButtonTouchLock && UIManager.ButtonTouchLock)
            return;
        if (!enableClickTimer.IsRunning())
        {
            GameSoundUtil.PlayResidentSE(OnClickSoundCue);
            GameSoundUtil.PlayResidentSE(GetTriggerInfo()?.OnClickSoundCue ?? sysresi.NOTUSE);
            if (!OnClickExec())
                return;
        }
        enableClickTimer.SetTimer(touchDisableSec); // each refused click too begins the wait anew
    }

    public override bool OnClickCallEvent()
    {
        if (!base.OnClickCallEvent())
        {
            if (!isBackButton && loadSceneType == ScneType.Non && addLoadSceneName == "")
                return false;
            if (!DisableButtonAutoLock)
                UIManager.LockButtonTouch(UIManager.DefaultLockName);
        }
        if (isBackButton)
            HistoryManager.Instance.ExecBack();
        if (loadSceneType != ScneType.Non)
            LoadingManager.Instance.StartLoad(loadSceneType, loadType, addLoadSceneName == "" ? null : [addLoadSceneName]);
        if (addLoadSceneName != "")
            LoadingManager.Instance.StartAddSceneLoad(addLoadSceneName, loadType);
        return true;
    }
}

/// <summary>A trigger that a click fires, with its sound.</summary>
[Authored]
public partial class TriggerGameAnimationInfo : TriggerAnimationInfo
{
    public sysresi OnClickSoundCue;
}
