using System.Collections;
using GwSystem.GwUI;

namespace Qov.dtbattle;

/// <summary>The turn-based battle's display. It decides nothing: the battle fills its parts, and hears what the player does.</summary>
public partial class BaseBattleUIManager : Component
{
    const string LoadReason = "BaseBattleUIManager";

    [Authored] internal BattleCommandUI commands;
    [Authored] internal BattleTeamsUI teams;
    [Authored] internal BattleOrderUI order;
    [Authored] internal BattleReversalUI reversal;
    [Authored] internal BattleBannerUI banners;

    [Authored] CanvasController rootCanvas, skillButtonRootCanvas;
    [Authored] BaseImgButtonCallbackEvent autoButton, speedButton, pauseButton, giveupButton;
    [Authored] SceneObject autoOn, speedOn;

    /// <summary>What the last blow needs least: all but its numbers.</summary>
    [Authored] List<CanvasGroup> besideList;

    // Where the player is on his way through the stage
    [Authored] SceneObject waveCounterGroupObj, getItemGroup;
    [Authored] BaseTextBox currentAreaBox, maxAreaBox, turnCountBox, getItemNumBox, goalText;
    [Authored] SceneObject turnNormalText, turnRestText, fullSallyObj;
    [Authored] Animator getItemAnimator;

    // Waits for a tap in scripted moments
    [Authored] SceneObject touchEventCanvas;
    [Authored] ButtonTouchEvent touchEvent;

    /// <summary>The field behind everything: whoever stands there can be aimed at.</summary>
    [Authored] ButtonTouchEvent touchBack;
    [Authored] SceneObject backdrop;

    AutoMode autoMode;

    /// <summary>As the player last had it, in this battle or the one before.</summary>
    static SpeedMode speedMode;

    protected override void OnFirstFrame()
    {
        Image.Expect(Object);
        foreach (var animator in Object.GetAll<Animator>(withHidden: true))
            animator.Prepare();
        autoButton.SetOnClickEvent(() => SetAutoMode(autoMode == AutoMode.Off ? AutoMode.On : AutoMode.Off, sendEventToBattleProxy: true));
        speedButton.SetOnClickEvent(() => SetSpeedMode(speedMode == SpeedMode.Double ? SpeedMode.Normal : SpeedMode.Double));
        pauseButton.SetOnClickEvent(OpenBattlePause);
        giveupButton.SetOnClickEvent(OpenGiveup);
        touchBack.clickCallEventPos = point =>
        {
            if (BattleUIManager.Instance.Field.Pick(point) is not { Valid: true } picked)
                return;
            BattleProxy.SendEvent(BattleProxyEventType.TargetChanged, picked);
            GameSoundUtil.PlayResidentSE(SoundCueSheet.sysresi.SELECT);
        };
        touchEventCanvas.Active = false;
        Object.Add<DTBattleDamageLogController>();
        CommonUIManager.Instance.RegistEvent(UIEventType.BackKey, OnBack);
        SetShowMode(ShowMode.EraseAll);
        Start(OnLoad());
    }

    protected override void OnDestroyed()
    {
        CommonUIManager.Instance.RemoveEvent(UIEventType.BackKey, OnBack);
        if (BattleUIManager.Instance is { } manager && manager.battleUIManager == this)
            manager.Clean();
        pictures.Release();
    }

    readonly Thumbnails pictures = new();

    IEnumerator OnLoad()
    {
        LoadingManager.Instance.AddLoadExtensionReason(LoadReason);
        try
        {
            yield return pictures.Prepare(GameConst.BattleMaxItemThumnailNum);
        }
        finally
        {
            LoadingManager.Instance.RemoveLoadExtensionReson(LoadReason);
        }
    }

    // Areas

    /// <summary>Without a field a painted hall stands behind the display.</summary>
    public void ShowBackdrop(bool show) => backdrop.Active = show;

    public void ResetOnAreaStart()
    {
        reversal.ResetReversal();
        banners.ResetChainInfo();
        order.Reset();
    }

    /// <summary>Makes the display ready for a new area.</summary>
    public void InitSetting()
    {
        teams.ClearAllTeamController();
        bool isArena = BattleProxy.BattleManager is { BattleMode: BattleMode.PVP };
        getItemGroup.Active = waveCounterGroupObj.Active = !isArena;
        pauseButton.SetActive(!isArena);
        giveupButton.SetActive(isArena);
        fullSallyObj.Active = BattleProxy.BattleManager is { BattleMode: BattleMode.Raid }
            && VorlanQuestSceneManager.Instance.Choice.selectedRaidSallyMode == RaidBattleSallyMode.FullSally;
        reversal.Object.Active = !isArena; // nobody comes back there
        autoButton.SetActive(isArena || TutorialManager.Instance.IsClearAllTutorial());
        SetSpeedMode(speedMode);
        KeepAwake();
    }

    /// <summary>Nobody touches the screen while the battle plays itself.</summary>
    void KeepAwake() => GwSystem.GwHardware.HardwareSettings.ScreenSleep(autoMode == AutoMode.On);

    /// <summary>Whose turn it is shows on his panel; what he does is told as he begins.</summary>
    public void UpdateCharaOrderUI(BattleUIOrderCommand command)
    {
        order.UpdateCharaOrderUI(command);
        if (command.changeType != OrderChangeType.Reset)
            return;
        var coming = command.decideOrderList.Count > 0 ? command.decideOrderList : command.reserveOrderList;
        teams.ShowActor(coming is [var first, ..] ? first.character.Handle : default);
        if (command.decideOrderList is [var acting, ..])
            banners.ShowAction(acting);
    }

    public void UpdateCommonUIInfo(BattleUICommonCommand command)
    {
        currentAreaBox.SetIntegerText(command.areaIdx + 1);
        maxAreaBox.SetIntegerText(command.areaMaxNum);
        getItemNumBox.SetIntegerText(command.getItemNum);
        if (command.addItemNum != 0)
            getItemAnimator.SetTrigger("Get");
        bool isLimited = command.restTurnNum >= 0;
        turnNormalText.Active = !isLimited;
        turnRestText.Active = isLimited;
        turnCountBox.SetIntegerText(isLimited ? command.restTurnNum : command.stageTurnNum);
        goalText.SetTextLabel(command.goalPurposeTextLabel);
    }

    /// <summary>What of it is shown.</summary>
    public ShowMode Mode { get; private set; }

    public void SetShowMode(ShowMode mode)
    {
        Mode = mode;
        rootCanvas.SetShown(mode != ShowMode.EraseAll);
        skillButtonRootCanvas.SetShown(mode == ShowMode.ShowAll);
        foreach (var beside in besideList)
            beside.Alpha = 1;
        CommonUIManager.Instance.PushEvent(mode == ShowMode.ShowAll ? UIEventType.ShowBattleGuideUI : UIEventType.HideBattleGuideUI);
    }

    /// <summary>The last blow has the picture for itself, until another mode is set.</summary>
    public void MakeRoomForFinish()
    {
        foreach (var beside in besideList)
            beside.Alpha = 0;
    }

    // Auto and speed

    public void SetAutoMode(AutoMode mode, bool sendEventToBattleProxy)
    {
        autoMode = mode;
        autoOn.Active = mode == AutoMode.On;
        KeepAwake();
        if (mode != AutoMode.Off)
            commands.ForceCancelInpuWait();
        if (sendEventToBattleProxy)
            BattleProxy.SendEvent(BattleProxyEventType.AutoModeChanged, new EventMessageData((long)mode));
    }

    public void SetSpeedMode(SpeedMode mode)
    {
        speedMode = mode;
        speedOn.Active = mode == SpeedMode.Double;
        BattleProxy.SendEvent(BattleProxyEventType.SpeedModeChanged, new EventMessageData((long)mode));
    }

    // Leaving

    static bool CanPause =>
        BattleProxy.BattleManager is { BattleMode: not BattleMode.PVP } && !GameSceneSetManager.Instance.HasSceneSet("BattlePauseUI")
        && !SpecialSkillScene.IsShown && LoadingManager.Instance.State == LoadingManager.StateType.None
        && !TransitionUIController.IsOpenWait && !Stories.IsRunning && Clock.Scale != 0 && BattleProxy.IsEnableOpenPause();

    public void OpenBattlePause()
    {
        if (!CanPause)
            return;
        TimeManager.TimeScale = 0;
        GameSceneSetManager.Instance.AddScene("BattlePauseUI");
    }

    /// <summary>Back doesn't lead out of a battle, but to where it can be left.</summary>
    void OnBack(CommonUIManager.EventParameter parameter)
    {
        if (parameter is HistoryManager.HistoryManagerEvent { doHistoryBack: false })
            OpenBattlePause();
    }

    protected override void OnAppPause(bool paused)
    {
        if (paused)
            OpenBattlePause();
    }

    /// <summary>Not once it is decided: nobody is to lose what he has just won.</summary>
    void OpenGiveup()
    {
        if (!BattleProxy.IsEnableOpenPause())
            return;
        BattleProxy.SendEvent(BattleProxyEventType.ShowGiveup);
        giveupButton.SetOnClickEvent(null);
        CommonUIManager.Instance.OpenTextBox(MultiWindowUIController.Type.Loss, "PVPHOME_00060_TEXT", "Client_Mes_yes", "Client_Mes_no",
            Answer);

        void Answer(bool isYes)
        {
            BattleProxy.SendEvent(BattleProxyEventType.HideGiveup);
            if (isYes)
                GiveUp();
            else
                giveupButton.SetOnClickEvent(OpenGiveup);
        }
    }

    /// <summary>Ends the battle at once, also while it waits for a command.</summary>
    public static void GiveUp()
    {
        BattleProxy.SendEvent(BattleProxyEventType.Retire);
        BattleProxy.SendEvent(BattleProxyEventType.ForceChangeBattleScene, new EventMessageData((long)NextSceneControllType.Retired));
    }

    // Scripted moments

    public void ShowTouchEventUI(Action clicked)
    {
        touchEvent.clickCallEvent = _ => clicked();
        touchEventCanvas.Active = true;
    }

    public void HideTouchEventUI()
    {
        touchEvent.clickCallEvent = null;
        touchEventCanvas.Active = false;
    }

    public static void ShowBossCut(string nameLabel)
    {
        if (Scenes.FindObject("BattleBossCutUIController")?.Get<BattleBossCutUIController>() is not { } cut)
            return;
        cut.SetInfo(nameLabel);
        cut.StartCut();
        GameSoundUtil.PlayResidentSE(SoundCueSheet.sysresi.BATTLE_CUTIN2);
    }
}

/// <summary>The display of a quest.</summary>
public partial class VorlanBattleUIManager : BaseBattleUIManager;
