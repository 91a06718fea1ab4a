/*
 * Adds to the shared battle display what a quest needs: the way through its areas, the enemies
 * left, finds, the support skill, auto mode, the boss gauge and the warning card. UpdateIconStatus
 * and PushKeys read the managers and the input, while BattleEventCallback reacts to events.
 * Presses of the support skill leave as an event through Push, and its animation starts only when
 * that event comes back. Auto mode runs through autoButton, whose Changed calls SetAuto.
 * VorlanQuestManager holds this display from OnCreate to OnDestroyed.
 */
using GwSystem.GwUI;
using static Qov.BattleManager;

namespace Qov;

/// <summary>The display of a quest's battle: also the way through its areas, what was found, the boss, and a friend to call.</summary>
public partial class BattleUIController : BaseBattleUIController, IBattleHud
{
    [Authored] SkillButtonController supportSkillController;
    [Authored] Toggle autoButton;
    [Authored] ButtonTouchEvent pauseButton;
    [Authored] BattleUIComboController comboController;
    [Authored] BattleBossUIController bossUIController;

    [Authored] BaseTextBox areaCurrent, areaMax, enemyRestNum, getItemNumBox, goalText;
    [Authored] Animator getItemAnimator;
    [Authored] FlyingFinds finds;

    /// <summary>A card that warns of what the room is about to do.</summary>
    [Authored(Plays = "In>Open Out>Wait")] Animator mindPredictAnimator;
    [Authored] SceneObject mindPredictImage;

    Action countFinds = null!;
    /// <summary>
    /// The number last written. -1 differs from a count of 0, so the first update writes the text
    /// even then.
    /// </summary>
    int shownEnemies = -1;

    static VorlanQuestManager Quest => VorlanQuestManager.Instance;

    /// <summary>
    /// Registers before base.OnCreate, so what runs in there already finds this display. The
    /// delegate is made once and handed to every flight of a find.
    /// </summary>
    protected override void OnCreate()
    {
        Quest.battleUIController = this;
        countFinds = CountFinds;
        base.OnCreate();
    }

    protected override void OnDestroyed()
    {
        // Another display may have registered since; only its own entry may be cleared.
        if (Quest.battleUIController == this)
            Quest.battleUIController = null;
        base.OnDestroyed();
    }

    protected override void OnFirstFrame()
    {
        base.OnFirstFrame();
        supportSkillController.button.downCallEvent = static _ => Push(BattleEventType.SupportSkillTrigger);
        // Set before SetAuto is attached, so taking over the stored mode doesn't run it here;
        // InitSetting applies a mode that is already on.
        autoButton.IsOn = BattleManager.Instance.AutoMode;
        autoButton.Changed += SetAuto;
        pauseButton.clickCallEvent = static _ => Quest.OpenBattlePause();
    }

    /// <summary>Minds play for the player. Whatever he presses still counts.</summary>
    void SetAuto(bool isAuto)
    {
        // The flag alone changes nothing in play: the led character, if there is one, must be told
        // to run its AI, and the pad's updates stop while it does.
        BattleManager.Instance.AutoMode = isAuto;
        Teams.GetControllerCharacter()?.RunAI(isAuto);
        GamePlayPadManager.Instance.PadUpdateEnable = !isAuto;
        if (isAuto)
            BattleManager.Instance.SendLog(BattleLogManager.LogType.UseAutoMode, 1, isAdd: false);
        GwSystem.GwHardware.HardwareSettings.ScreenSleep(isAuto);
    }

    protected override void InitSetting()
    {
        base.InitSetting();
        InitCalled(supportSkillController, Teams.GetSupportTeamUnitInfo());
        // Auto mode may already be on in BattleManager; its effects have to be applied to the
        // character who is led now.
        if (BattleManager.Instance.AutoMode)
            SetAuto(true);
    }

    /// <summary>
    /// Runs when a find lands. It shows the length of the whole list instead of adding one, so if
    /// three are listed when the first lands, the number is 3 at once.
    /// </summary>
    void CountFinds()
    {
        getItemAnimator.SetTrigger("Get");
        getItemNumBox.SetIntegerText(BattleManager.Instance.getDropItemInfo.Count);
    }

    // The way through the quest

    public void InitVorlanQuestInfo()
    {
        // Comes before the check, so it happens even without a quest or area; the texts and the
        // timer are then not set.
        Clear();
        if (Quest.vorlanQuest is not { } quest || Quest.GetCurrentAreaInfo() is not { } area)
            return;
        // The index counts from 0: index 0 in a list of three areas reads as 1 of 3.
        areaCurrent.SetIntegerText(Quest.currentAreaIdx + 1);
        areaMax.SetIntegerText(quest.areaInfoList.Count);
        goalText.SetTextLabel(Quest.GetCurrentAreaGoalPurposeText());
        getItemNumBox.SetIntegerText(BattleManager.Instance.getDropItemInfo.Count);
        timerController.SetActive(TimeLabel(quest.stageInfo, area));
    }

    /// <summary>
    /// The first match wins: the stage goes before the area, and a limit before an endurance. A
    /// stage with only an endureTime of 60 in an area with a limitTime of 30 gives
    /// "stage_enduretime". A missing stage falls through to the area, and null means that neither
    /// sets a time.
    /// </summary>
    static string? TimeLabel(StageInfo? stage, AreaInfo area) => (stage, area) switch
    {
        ({ limitTime: > 0 }, _) => "stage_limittime",
        ({ endureTime: > 0 }, _) => "stage_enduretime",
        (_, { limitTime: > 0 }) => "area_limittime",
        (_, { endureTime: > 0 }) => "area_enduretime",
        _ => null,
    };

    public void StartBossGauge(ObjectHandle boss) => bossUIController.StartBossGauge(boss);
    public ObjectHandle Boss => bossUIController.bossObjHandle;

    protected override void UpdateIconStatus()
    {
        base.UpdateIconStatus();
        UpdateCalled(supportSkillController, Teams.GetSupportTeamUnitInfo(), Teams.CanUseSupport());
        // Those spawned less those dead: 5 and 2 leave 3. The text is written only when this
        // changes.
        int enemies = GameObjectSpawnManager.Instance.GetSpawnEndTotalNum() - GameObjectSpawnManager.Instance.GetSpawnDeadTotalNum();
        if (enemies != shownEnemies)
            enemyRestNum.SetIntegerText(enemies);
        shownEnemies = enemies;
    }

    protected override void PushKeys()
    {
        base.PushKeys();
        if (IsThere(supportSkillController.button) && (Input.IsPressed(Key.F) || Input.IsPressed(Key.PadCrossDown)))
            Push(BattleEventType.SupportSkillTrigger);
        // Flips the toggle instead of calling SetAuto, so that the button and the mode stay
        // together.
        if (Input.IsPressed(Key.T))
            autoButton.IsOn = !autoButton.IsOn;
    }

    protected override void PlayFightMusic() => GameSoundUtil.PlayBGM(Quest.GetCurrentAreaInfo()?.bgmCueId ?? 0);

    protected override void BattleEventCallback(BattleEventType eventType, QovObject? target, float arg1, float arg2)
    {
        base.BattleEventCallback(eventType, target, arg1, arg2);
        switch (eventType)
        {
            case BattleEventType.BeginBeatCombo:
                comboController.Open();
                break;
            case BattleEventType.EndBeatCombo:
                comboController.Close();
                break;
            // An event without a target doesn't match, as null equals no handle. The status bits
            // travel as a float and are cast back.
            case BattleEventType.AbnormalStatusUpdate when target?.Handle == bossUIController.bossObjHandle:
                bossUIController.SetStatusIcon((int)arg1);
                break;
            // The guard also acts: it asks for the change to the support unit, and the button is
            // animated only if that succeeded.
            case BattleEventType.SupportSkillTrigger when Teams.ChangeSupportUserUnit():
                supportSkillController.OnDownAnimationStart();
                break;
            case BattleEventType.PredictMindInit:
                // Loaded on its own event, apart from the one that shows the card. The number is
                // padded to four digits: 12 gives MIND_0012.
                CommonUIManager.Instance.LoadResource(ImagePoolType.MindThumnail, mindPredictImage,
                    ResourceConst.GetMindThumnailAssetName($"MIND_{(int)arg1:0000}"));
                break;
            case BattleEventType.PredictMindIn:
                mindPredictAnimator.SetTrigger("In");
                break;
            case BattleEventType.PredictMindOut:
                mindPredictAnimator.SetTrigger("Out");
                break;
            case BattleEventType.GetDropItemEffectEnd when target is not null:
                // CountFinds is called on landing, or at once if the place is not in front of the
                // camera.
                finds.Fly(target.Position, getItemAnimator.Object, countFinds);
                break;
        }
    }
}
