/*
 * Runs the battle screen's buttons, keys, team icons, timer and cut-ins. OnCreate subscribes to
 * the events and hides the canvas, OnFirstFrame wires the buttons and starts loading the pictures,
 * and OnFrame does nothing until these are ready. Then, once the team exists, InitSetting fills
 * the icons, and each frame reads the keys and refreshes the buttons. Touches and keys alike
 * become battle events, which come back through BattleEventCallback; for a skill, Use then decides
 * whether the pad gets it. Buttons, BattleCommand.All and the skill slots share one order, and the
 * code pairs them by index.
 */
using System.Collections;
using GwSystem.GwUI;
using static Qov.BattleManager;

namespace Qov;

/// <summary>
/// The display of the action battle. What the player presses is told to the whole battle; the display hears it like everybody else, asks
/// whether it can be done, and only then tells the pad. So it does the same for minds that play for him, also while it is hidden.
/// </summary>
public abstract partial class BaseBattleUIController : Component
{
    /// <summary>
    /// Names the hold on the loading screen. OnLoad adds and removes it under this same text.
    /// </summary>
    const string LoadReason = nameof(BaseBattleUIController);

    /// <summary>Seconds.</summary>
    const double AskedTime = 2;

    [Authored] CanvasController rootCanvas;
    [Authored] BattleIconUIController icons;

    // What he can press
    [Authored] SceneObject virtualStick;
    [Authored] protected SkillButtonController attackButtonController;

    /// <summary>In the order of the slots behind the attack's.</summary>
    [Authored] protected List<SkillButtonController> skillButtonControllerList;
    /// <summary>
    /// strikeArea is a second way to attack: it sends the same events as the attack button.
    /// </summary>
    [Authored] ButtonTouchEvent stepButton, strikeArea;
    [Authored] protected KivakiUIController kivaki;
    [Authored] SkillButtonController assistSkillController;
    [Authored] BattleCuntinController cutin;

    [Authored] protected List<TeamIconController> unitIconList;
    [Authored] protected TimerController timerController;

    readonly BattleStick stick = new();
    readonly Thumbnails pictures = new();
    /// <summary>
    /// Whose skills the buttons show now. The default value makes the next frame set them up again.
    /// </summary>
    ObjectHandle settingObjectHandle;
    bool isLoadEnd, isInit;
    /// <summary>
    /// The slot asked for last. It counts only until askedUntil, which starts at 0, so nothing is
    /// asked for at first.
    /// </summary>
    int askedUnit;
    double askedUntil;

    protected static TeamManager Teams => TeamManager.Instance;
    static GamePlayPadManager Pad => GamePlayPadManager.Instance;

    /// <summary>In the order of the commands.</summary>
    SkillButtonController[] buttons = [];

    protected override void OnCreate()
    {
        // The attack comes first, so that buttons[i] belongs to BattleCommand.All[i]. There may be
        // fewer buttons than commands, but one more would run past the end of that array.
        buttons = [attackButtonController, .. skillButtonControllerList];
        CommonUIManager.Instance.RegistEvent(UIEventType.BattleUION, Show);
        CommonUIManager.Instance.RegistEvent(UIEventType.BattleUIOFF, Hide);
        BattleManager.Instance.RegistBattleEvent(BattleEventCallback);
        // Hidden until BattleUION comes. Only the canvas is switched off; the battle events
        // registered above still arrive.
        Hide(null);
    }

    /// <summary>
    /// Takes back each registration of OnCreate with the same method. The virtual stick is unhooked
    /// too, so that TouchManager doesn't hold on to widgets of a screen that is gone.
    /// </summary>
    protected override void OnDestroyed()
    {
        CommonUIManager.Instance.RemoveEvent(UIEventType.BattleUION, Show);
        CommonUIManager.Instance.RemoveEvent(UIEventType.BattleUIOFF, Hide);
        BattleManager.Instance.RemoveBattleEvent(BattleEventCallback);
        TouchManager.Instance.SetVirtualKey(null, null);
        pictures.Release();
    }

    void Show(CommonUIManager.EventParameter? parameter) => rootCanvas.Enable();
    void Hide(CommonUIManager.EventParameter? parameter) => rootCanvas.Disable();

    protected override void OnFirstFrame()
    {
        Image.Expect(Object);
        TouchManager.Instance.SetVirtualKey(virtualStick.Get<GwSystem.GwTouch.GwTouchEventScript>(), virtualStick.Get<FlickChecker>());
        for (int i = 0; i < buttons.Length; i++)
            Listen(buttons[i].button, BattleCommand.All[i]);
        Listen(strikeArea, BattleCommand.All[0]);
        stepButton.downCallEvent = _ => stick.StepAside();
        kivaki.kivakiModeButton.downCallEvent = static _ => Push(BattleEventType.KivakiTrigger);
        assistSkillController.button.downCallEvent = static _ => Push(BattleEventType.AssistSkillTrigger);
        for (int i = 0; i < unitIconList.Count; i++)
        {
            // A copy for each round: the lambda captures the variable, not its value, and i is
            // shared by the whole loop. With i itself every icon would ask for slot
            // unitIconList.Count.
            int slot = i;
            unitIconList[i].button.downCallEvent = _ => AskForUnit(slot);
        }
        Start(OnLoad());
    }

    /// <summary>
    /// The handlers only announce the press. Whether the skill can be used is asked later, in Use,
    /// so a touch, a key and an event pushed from elsewhere pass the same test.
    /// </summary>
    static void Listen(ButtonTouchEvent button, BattleCommand command)
    {
        button.downCallEvent = _ => Push(command.Trigger);
        button.touchingCallEvent = () => Push(command.Hold);
    }

    protected static void Push(BattleEventType eventType) => BattleManager.Instance.PushEvent(eventType);

    /// <summary>Another member of the team steps in as soon as the one in play can leave, unless that takes too long.</summary>
    void AskForUnit(int slot)
    {
        // A later ask replaces the earlier one and starts the time anew. ChangeUnit does the
        // change itself.
        askedUnit = slot;
        askedUntil = Clock.Time + AskedTime;
    }

    /// <summary>
    /// Tries again each frame that the player may act. An ask at second 10 lasts until 12: if the
    /// one in play can leave at 11.3, the change goes out then; after 12 it is forgotten.
    /// </summary>
    void ChangeUnit()
    {
        if (Clock.Time > askedUntil || Teams.GetControllerCharacter() is not { Status: { } status } led || status.IsDead()
            || !status.CanPlayerCharacterChange())
            return;
        // Cleared before the slots are compared, so asking for the one already in play uses up the
        // ask instead of leaving it open.
        askedUntil = 0;
        if (askedUnit != Teams.GetCurrentTeamControllerSlotIdx())
            BattleManager.Instance.PushEvent(BattleEventType.UnitChangeTrigger, led, askedUnit);
    }

    IEnumerator OnLoad()
    {
        LoadingManager.Instance.AddLoadExtensionReason(LoadReason);
        // The finally lets the loading screen go even if the pictures fail. In that case isLoadEnd
        // stays false and OnFrame keeps returning early.
        try
        {
            yield return pictures.Prepare(GameConst.BattleMaxStatueThumnailNum);
            isLoadEnd = true;
        }
        finally
        {
            LoadingManager.Instance.RemoveLoadExtensionReson(LoadReason);
        }
    }

    /// <summary>A new area: its buttons are shown anew.</summary>
    public void Clear()
    {
        // The pictures stay loaded. With the handle emptied, the skill buttons are set up again
        // even if the same character is in play, and InitSetting runs once more when a team is
        // there.
        settingObjectHandle = default;
        isInit = false;
    }

    protected override void OnFrame()
    {
        if (!isLoadEnd)
            return;
        // The team may arrive later than the pictures, so this is asked each frame until the list
        // has somebody in it.
        if (!isInit && Teams.GetManageCharacterList() is { Count: > 0 })
        {
            isInit = true;
            InitSetting();
        }
        // A pause stops only the input; icons and cut-ins below go on. ChangeUnit comes after
        // PushKeys, so a change asked for by key can happen in the same frame.
        if (IsPlayedByHand && !PauseManager.Instance.IsPause)
        {
            PushKeys();
            stick.Push();
            ChangeUnit();
        }
        UpdateIconStatus();
        NameSkill();
    }

    /// <summary>The team is there.</summary>
    protected virtual void InitSetting()
    {
        // Icons beyond the team's size are given null: with three icons and two members, the third
        // gets nobody.
        for (int i = 0; i < unitIconList.Count; i++)
            unitIconList[i].Set(Teams.GetManageCharacterList()!.ElementAtOrDefault(i));
        InitCalled(assistSkillController, Teams.GetAssistTeamUnitInfo());
    }

    /// <summary>Somebody who can be called in; his button is there only if he is.</summary>
    protected static void InitCalled(SkillButtonController button, BaseUsableTeamUnitInfo? unit)
    {
        // Without a unit the button disappears, which is why UpdateCalled can leave it alone.
        button.Object.Active = unit is not null;
        button.Init(unit is not null);
        if (unit?.Character?.Status is CharacterStatus status && button.skillIconImage is { } picture)
            Thumbnails.ShowStatue(picture.Object, status.param.statueId);
    }

    /// <summary>Elsewhere the player only watches.</summary>
    protected virtual bool IsPlayedByHand => true;

    /// <summary>What the player presses on a keyboard or a gamepad. Not asked while the battle pauses.</summary>
    protected virtual void PushKeys()
    {
        for (int i = 0; i < buttons.Length; i++)
        {
            var command = BattleCommand.All[i];
            if (!IsThere(buttons[i].button))
                continue;
            // Trigger and Hold are tested apart, so one frame may push both. A key and its pad
            // twin in the same frame still make one event.
            if (Input.IsPressed(command.Key) || Input.IsPressed(command.PadKey))
                Push(command.Trigger);
            if (Input.IsDown(command.Key) || Input.IsDown(command.PadKey))
                Push(command.Hold);
        }
        if (Input.IsPressed(Key.Space) || Input.IsPressed(Key.PadSouth))
            stick.StepAside();
        if (IsThere(kivaki.kivakiModeButton) && (Input.IsPressed(Key.R) || Input.IsPressed(Key.PadView)))
            Push(BattleEventType.KivakiTrigger);
        if (IsThere(assistSkillController.button) && (Input.IsPressed(Key.G) || Input.IsPressed(Key.PadRightStick)))
            Push(BattleEventType.AssistSkillTrigger);
        // The key is reckoned from the slot: slot 0 is D1 or PadCrossLeft, slot 1 the enum's next
        // value after each. More icons need keys that follow on in the enum.
        for (int slot = 0; slot < unitIconList.Count; slot++)
            if (Input.IsPressed(Key.D1 + slot) || Input.IsPressed(Key.PadCrossLeft + slot))
                AskForUnit(slot);
    }

    /// <summary>Its key does nothing before the player has the button.</summary>
    protected static bool IsThere(ButtonTouchEvent button) =>
        button.Object.ActiveInHierarchy && CanvasGroup.Allows(button.Object);

    protected virtual void UpdateIconStatus()
    {
        if (Teams.GetCurrentTeamControllerCharacter() is not { Status: CharacterStatus status } led)
            return;
        // Setting up the buttons is left to the frame in which somebody else comes into play; the
        // lines below refresh cooldowns and costs each frame.
        if (led.Handle != settingObjectHandle)
            UpdateSkillButton(led.Handle, status);
        attackButtonController.UpdateUse(status.CanUseSkill(SkillSlotType.Attack));
        for (int i = 0; i < skillButtonControllerList.Count; i++)
        {
            // Index 0 is the first slot behind the attack, hence the 1. UpdateSkillButton reckons
            // the same way.
            var slot = SkillSlotType.Attack + i + 1;
            var button = skillButtonControllerList[i];
            button.UpdateCoolTime(status.GetSkillCoolTimeCurrent(slot), status.GetSkillCoolTimeMax(slot), status.CanUseSkill(slot));
            button.UpdateCost(status.GetSkillUsableCountLeft(slot));
        }
        UpdateCalled(assistSkillController, Teams.GetAssistTeamUnitInfo(), Teams.CanUseAssist());
    }

    protected static void UpdateCalled(SkillButtonController button, BaseUsableTeamUnitInfo? unit, bool canUse)
    {
        if (unit is null)
            return;
        button.UpdateCoolTime(unit.CurrentCoolTime, unit.MaxCoolTime, canUse);
        button.UpdateCost(unit.UsableCount);
    }

    void UpdateSkillButton(ObjectHandle led, CharacterStatus status)
    {
        // The skill list needs one entry more than there are skill buttons, as entry 0 is the
        // attack's.
        settingObjectHandle = led;
        attackButtonController.Init(status.skill[0], SkillSlotType.Attack, icons);
        for (int i = 0; i < skillButtonControllerList.Count; i++)
            skillButtonControllerList[i].Init(status.skill[i + 1], SkillSlotType.Attack + i + 1, icons);
    }

    // What happens in the battle

    /// <summary>What works on him, beside his picture.</summary>
    void ShowStatus(ObjectHandle handle, int icons)
    {
        // The parameter icons hides the field of that name: here it is the number that came with
        // the event. A handle that no icon shows changes nothing.
        foreach (var icon in unitIconList)
            if (icon.targetObjectHandle == handle)
            {
                icon.SetStatus(icons);
                return;
            }
    }

    protected virtual void BattleEventCallback(BattleEventType eventType, QovObject? target, float arg1, float arg2)
    {
        // Skill events are handled here, before the switch, which has no case for them.
        for (int i = 0; i < buttons.Length; i++)
            if (BattleCommand.All[i] is var command && (eventType == command.Trigger || eventType == command.Hold))
                Use(command, buttons[i], isTrigger: eventType == command.Trigger);
        switch (eventType)
        {
            case BattleEventType.StickChange:
                // The stick's state doesn't fit the two float arguments, so it is read from
                // BattleManager.
                var pushed = BattleManager.Instance.stickChangeEventData;
                Pad.SetStickState(pushed.stickDir, pushed.stickFlickVelocity, pushed.stickStrength, pushed.stickTouchDown);
                break;
            case BattleEventType.KivakiTrigger:
                Pad.PushKivakiMode();
                break;
            case BattleEventType.BeginKivakiMode:
                if (Teams.GetControllerCharacter() is { } rushing)
                    cutin.StartCutin(rushing, "Battle_Rush");
                GameSoundUtil.PlayResidentSE(SoundCueSheet.sysresi.GUBBUBU);
                GameSoundUtil.PlayBGM(KivakiMusic);
                break;
            // Once the battle has ended, this case doesn't apply and the music is left as it is.
            case BattleEventType.EndKivakiMode when BattleManager.Instance.mode != Mode.EndBattle:
                if (LoadingManager.Instance.IsLoading)
                    GameSoundUtil.FadeStopBGM(MusicFade); // the next screen has its own
                else
                    PlayFightMusic();
                break;
            // The status number travels as a float and is cast back; a float holds whole numbers
            // exactly up to 16,777,216.
            case BattleEventType.AbnormalStatusUpdate when target is not null:
                ShowStatus(target.Handle, (int)arg1);
                break;
            case BattleEventType.ChangeBattleRestTime:
                timerController.SetTime(arg1);
                break;
            case BattleEventType.Continue:
                timerController.Reset();
                break;
            // The guard itself calls the helper in, and is evaluated only for this event. The
            // button moves only if that worked.
            case BattleEventType.AssistSkillTrigger when Teams.ChangeAssistUnit():
                assistSkillController.OnDownAnimationStart();
                break;
        }
    }

    const int KivakiMusic = 211;
    const float MusicFade = 0.5f;

    /// <summary>What was heard before the rush.</summary>
    protected abstract void PlayFightMusic();

    /// <summary>The one in play does it if he can.</summary>
    void Use(BattleCommand command, SkillButtonController button, bool isTrigger)
    {
        // A press that can't be carried out now is dropped, not kept for later.
        if (Teams.GetControllerCharacter() is not { Status: { } status } led || !status.CanUseSkill(command.Slot))
            return;
        (isTrigger ? command.Push : command.HoldDown)(Pad);
        // Holding sends its own event, which mustn't start the button's animation over.
        if (isTrigger)
            button.OnDownAnimationStart();
    }

    /// <summary>A press may have to wait, or come to nothing: a skill is named as it begins.</summary>
    void NameSkill()
    {
        if (Teams.GetControllerCharacter() is not { Status: { } status } led)
            return;
        // Doing nothing counts as Attack. So Skill1, a pause and Skill1 again is named twice,
        // while one long Skill1 is named once.
        var slot = led.GetCurrentActionSkillSlot(out var begun) ? begun : SkillSlotType.Attack;
        if (slot == named)
            return;
        // Remembered before the test below, so that attacks and special skills count as a change
        // too, though they show no name.
        named = slot;
        if (slot != SkillSlotType.Attack && !EnumUtil.IsSpecialSkill(slot)) // those have a scene of their own
            cutin.StartCutin(led, status.GetSkillName(slot));
    }

    SkillSlotType named = SkillSlotType.Attack;
}
