/*
 * Runs one small state machine for each sign, stored in triggerInfoList at the index of its
 * UIType. Open and Close only note the owner, set a state and start a timer; OnFrame then moves
 * each sign on by at most one state, from Open to OpenWait and from Close through CloseWait back
 * to Wait. A call that comes midway simply turns the sign round.
 */
using GwSystem.GwUI;

namespace Qov;

/// <summary>
/// Three small signs over everything: a request is under way, a download and how far it is, something is loading.
/// Each stays for as long as one of its owners wants it.
/// </summary>
public partial class LoadResidentUIController : Component
{
    public enum UIType { Connect, Download, Load }

    public enum ControllType { Normal, ForPlatform }

    public enum TriggerType { Wait, Open, OpenWait, Close, CloseWait }

    sealed class TriggerInfo(Animator? animator)
    {
        public readonly Animator? animator = animator;
        /// <summary>
        /// A set, so an owner that opens a sign twice still needs only one Close.
        /// </summary>
        public readonly HashSet<ControllType> registControllType = [];
        public readonly Timer openTimer = new(TimeMode.SystemTime), closeTimer = new(TimeMode.SystemTime);
        public TriggerType triggerType;
    }

    [Authored(Plays = "In Out>End")] Animator? connectAnimator, downloadObjAnimator, loadUIAnimator;
    [Authored] internal BaseTextBox? downloadText;
    [Authored] GwBaseTextBoxScript? downloadCurrentValue;
    [Authored] BaseImgScript? downloadProgress;
    [Authored] string StartStateName = "In", EndStateName = "Out", FinishStateName = "End";

    TriggerInfo[] triggerInfoList = [];

    /// <summary>
    /// The order must match UIType, whose values index this array.
    /// </summary>
    protected override void OnCreate() => triggerInfoList = [new(connectAnimator), new(downloadObjAnimator), new(loadUIAnimator)];

    protected override void OnFirstFrame()
    {
        // Only idle signs are hidden, because one may have been asked for before the first frame.
        foreach (var info in triggerInfoList)
            if (info.triggerType == TriggerType.Wait)
                Show(info, false);
    }

    public void Open(UIType type, ControllType owner, double delaySeconds)
    {
        var info = triggerInfoList[(int)type];
        info.registControllType.Add(owner);
        // It already shows, so calling again in every frame doesn't restart its animation.
        if (info.triggerType == TriggerType.OpenWait)
            return;
        info.triggerType = TriggerType.Open;
        info.openTimer.SetTimer(delaySeconds);
    }

    public void Close(UIType type, ControllType owner, double delaySeconds)
    {
        var info = triggerInfoList[(int)type];
        info.registControllType.Remove(owner);
        // Another owner still wants it, or it was never opened.
        if (info.triggerType == TriggerType.Wait || info.registControllType.Count > 0)
            return;
        info.triggerType = TriggerType.Close;
        info.closeTimer.SetTimer(delaySeconds);
    }

    public void SetDownloadProgressState(long current, long max)
    {
        // Guards against division by zero and drops the fraction: 2 of 3 gives 66.
        downloadCurrentValue?.SetIntegerText(max == 0 ? 0 : (int)((float)current / max * 100));
        downloadProgress?.SettingUpdate(current, max);
    }

    protected override void OnFrame()
    {
        foreach (var info in triggerInfoList)
            Step(info);
    }

    void Step(TriggerInfo info)
    {
        switch (info.triggerType)
        {
            case TriggerType.Open when !info.openTimer.IsRunning():
                Show(info, true);
                info.animator?.SetTrigger(StartStateName); // it may be on its way out
                info.triggerType = TriggerType.OpenWait;
                break;
            case TriggerType.Close when !info.closeTimer.IsRunning():
                // A sign closed before its open timer ran out was never shown, so it has no
                // animation to play.
                if (info.animator is { Object.ActiveInHierarchy: true })
                    info.animator.SetTrigger(EndStateName);
                info.triggerType = TriggerType.CloseWait;
                break;
            // Hides the sign once its closing animation has ended, or at once if no initialized
            // animator could ever report that end.
            case TriggerType.CloseWait when info.animator is not { IsInitialized: true } || info.animator.StateName == FinishStateName:
                Show(info, false);
                info.triggerType = TriggerType.Wait;
                break;
        }
    }

    static void Show(TriggerInfo info, bool shown)
    {
        if (info.animator is not null)
            info.animator.Object.Active = shown;
    }
}
