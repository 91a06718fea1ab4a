using GwSystem.GwIO;
using GwSystem.GwUI;

namespace Qov;

/// <summary>
/// The load screen. The loading manager opens and closes it; one of several displays covers the screen, some with a tip or with
/// the player's way through a quest.
/// </summary>
public partial class LoadUIController : Component
{
    public enum LoadType { None = -1, Normal, Normal2, Normal3, Blank, TimeWait, ButtonWait, Normal4 }

    public enum State { Stop, Start, AnimStart, TipsPrepare, TipsBindWait, TipsLoadWait, Run, AnimEnd, AnimEndWait }

    /// <summary>How far the player has come in a quest of several areas.</summary>
    public sealed record VorlanLoadInfo(int nextAreaNum, int totalAreaNum, string clearConditionLabel, string missions = "");

    const string plays = "In>Open Out>End";

    /// <summary>Lead on as a tap does: those of other pages, and with what one strikes.</summary>
    static readonly Key[] tapKeys = [Key.Enter, Key.Space, Key.J, Key.PadSouth, Key.PadWest];

    [Authored(Plays = plays)]
    Animator? normalObjAnimator, normal2Animator, normal3Animator, normal4Animator, blankObjAnimator,
        timeWaitObjAnimator;
    [Authored(Plays = plays + " Touch>Touch Out>End")] Animator? buttonWaitObjAnimator;
    [Authored] ButtonTouchEvent? buttonWaitTouchArea;

    /// <summary>The player's way through a quest; hidden without one.</summary>
    [Authored] SceneObject? questObject;

    [Authored] BaseTextBox? nextAreaNum, totalAreaNum, clearCondition, missions;
    [Authored] BaseTextBox? tipsTitle, tipsMessage;
    [Authored] BaseImgScript? tipsBaseImg;

    /// <summary>Labels for loads that bring no tip of their own; each load takes the next.</summary>
    [Authored] List<string> generalTips = [];

    /// <summary>What the player looks at meanwhile, in turn too.</summary>
    [Authored] List<Sprite> exhibitList = [];

    [Authored] Image? exhibit;

    [Authored] string StartStateName = "In", EndStateName = "Out", FinishStateName = "End", ButtonWaitStateName = "Touch";

    static int loads;

    Animator? useLoadObjAnimator;
    TipsInfo? tipsInfo;
    ResourceProgress? tipsLoadProgress;
    long openedInFrame;

    public LoadType loadType { get; set; }

    public State state { get; set; }

    /// <summary>Seconds that a load screen of the kind TimeWait stays at least.</summary>
    public float timeWaitTimer { get; set; }

    public bool IsWait => state is not (State.Stop or State.Run);

    /// <summary>The opening animation is done, so that nobody sees what happens behind it.</summary>
    public bool Covers =>
        !useLoadObjAnimator.Exists() || (Clock.Frame > openedInFrame + 1 && useLoadObjAnimator.StateName != StartStateName);

    Animator?[] Displays =>
        [normalObjAnimator, normal2Animator, normal3Animator, normal4Animator, blankObjAnimator, timeWaitObjAnimator,
            buttonWaitObjAnimator];

    protected override void OnFirstFrame() => Init();

    public void Init()
    {
        HideDisplays();
        if (buttonWaitTouchArea is not null)
            buttonWaitTouchArea.clickCallEvent = _ => Tap();
        ReleaseTips();
        state = State.Stop;
    }

    public void Open(LoadType type)
    {
        loadType = type;
        state = State.Start;
    }

    public void Close() => state = State.AnimEnd;

    public void SetTipsInfo(TipsInfo? tips)
    {
        ReleaseTips();
        tipsInfo = tips;
        Show(tipsTitle, tips?.tipsTitleText);
        Show(tipsMessage, tips?.tipsText ?? Next(generalTips));
        if (exhibit is not null)
            exhibit.Sprite = Next(exhibitList) ?? exhibit.Sprite;
        loads++;
    }

    public void SetNextAreaInfo(VorlanLoadInfo? info)
    {
        if (questObject is not null)
            questObject.Active = info is not null;
        Show(clearCondition, info?.clearConditionLabel);
        missions?.SetText(info?.missions ?? "");
        if (info is null)
        {
            nextAreaNum?.SetDefaultTextLabel();
            totalAreaNum?.SetDefaultTextLabel();
            return;
        }
        nextAreaNum?.SetIntegerText(info.nextAreaNum);
        totalAreaNum?.SetIntegerText(info.totalAreaNum);
    }

    /// <summary>The picture's place in its archive; null without one.</summary>
    public string? GetTipsPath() =>
        string.IsNullOrEmpty(tipsInfo?.tipsPicture) ? null : $"{ResourceConst.TipsResourcePath}{tipsInfo.tipsPicture}.png";

    public void UpdateTimeWaitTimer() => timeWaitTimer -= TimeManager.DeltaTime;

    protected override void OnFrame()
    {
        if (loadType == LoadType.TimeWait)
            UpdateTimeWaitTimer();
        if (buttonWaitTouchArea?.Object.ActiveInHierarchy == true && Array.Exists(tapKeys, Input.IsPressed))
            Tap();
        switch (state)
        {
            case State.Start:
                state = State.AnimStart;
                break;
            case State.AnimStart:
                StartAnimation();
                state = tipsInfo is null ? State.Run : State.TipsPrepare;
                break;
            case State.TipsPrepare:
                tipsLoadProgress = GetTipsPath() is null ? null : ResourceManager.Instance.BindBundle([tipsInfo!.tipsPicture])
                    .FirstOrDefault();
                state = State.TipsBindWait;
                break;
            case State.TipsBindWait when tipsLoadProgress is null or { IsDone: true }:
                LoadPicture();
                break;
            case State.TipsLoadWait when tipsLoadProgress is null or { IsDone: true }:
                tipsBaseImg?.SetSprite(ResourceManager.Instance.GetResources(tipsInfo!.tipsPicture, GetTipsPath()!) as Sprite);
                state = State.Run;
                break;
            case State.AnimEnd when EndAnimation():
                state = State.AnimEndWait;
                break;
            case State.AnimEndWait when !useLoadObjAnimator.Exists() || !useLoadObjAnimator.IsInitialized
                || useLoadObjAnimator.StateName == FinishStateName:
                Init();
                break;
        }
    }

    void StartAnimation()
    {
        HideDisplays(); // one may still stand there from a load that was broken off
        useLoadObjAnimator = loadType switch
        {
            LoadType.Normal => normalObjAnimator,
            LoadType.Normal2 => normal2Animator,
            LoadType.Normal3 => normal3Animator,
            LoadType.Normal4 => normal4Animator,
            LoadType.TimeWait => timeWaitObjAnimator,
            LoadType.ButtonWait => buttonWaitObjAnimator,
            _ => blankObjAnimator,
        };
        openedInFrame = Clock.Frame;
        if (useLoadObjAnimator is null)
            return;
        useLoadObjAnimator.Object.Active = true;
        useLoadObjAnimator.SetTrigger(StartStateName);
    }

    /// <summary>False as long as it must stay.</summary>
    bool EndAnimation()
    {
        if (loadType == LoadType.TimeWait && timeWaitTimer > 0 && useLoadObjAnimator.Exists())
            return false;
        useLoadObjAnimator?.SetTrigger(loadType == LoadType.ButtonWait ? ButtonWaitStateName : EndStateName);
        return true;
    }

    /// <summary>A picture that can't be had is left out.</summary>
    void LoadPicture()
    {
        state = State.Run;
        if (GetTipsPath() is not { } path
            || ResourceManager.Instance.LoadAssets(tipsInfo!.tipsPicture, [path], typeof(Sprite)) is not [var progress, ..])
            return;
        tipsLoadProgress = progress;
        state = State.TipsLoadWait;
    }

    void Tap()
    {
        if (state == State.AnimEndWait && useLoadObjAnimator?.Is(EndStateName) == false) // tapping on doesn't begin it anew
            useLoadObjAnimator.SetTrigger(EndStateName);
    }

    void HideDisplays()
    {
        useLoadObjAnimator = null;
        foreach (var display in Displays)
            if (display is not null)
                display.Object.Active = false;
    }

    void ReleaseTips()
    {
        if (GetTipsPath() is not null)
        {
            tipsBaseImg?.SetSprite(null);
            ResourceManager.Instance.UnloadAllAssets(tipsInfo!.tipsPicture);
            ResourceManager.Instance.UnloadBundle(tipsInfo.tipsPicture);
        }
        tipsInfo = null;
    }

    static T? Next<T>(List<T> list) where T : class => list.Count == 0 ? null : list[loads % list.Count];

    static void Show(BaseTextBox? box, string? label)
    {
        if (label is null)
            box?.SetDefaultTextLabel();
        else
            box?.SetTextLabel(label);
    }
}
