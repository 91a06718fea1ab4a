/*
 * Holds the battle still for as long as this menu's scene lives: OnFirstFrame pauses it and fills
 * in texts, buttons and switches once, and OnDestroyed resumes it. Resuming, giving up and the
 * back key lead to Close, which just deletes the scene; the clean-up sits in OnDestroyed. A switch
 * takes effect as soon as it is flipped, through the handler that Bind adds, but the settings are
 * saved once, at the end.
 */
using GwSystem.GwUI;

namespace Qov;

/// <summary>The battle stands still: what it is about, what was won so far, sounds, and the way out.</summary>
public partial class BattlePauseUIController : Component
{
    const string Scene = "BattlePauseUI";

    [Authored] BaseTextBox chapterNameText, stageIdText, questPurposeText;
    [Authored] List<BaseTextBox> missionDetailList;

    /// <summary>An uninvited guest sets no missions. What the team has gone out with stands there instead.</summary>
    [Authored] SceneObject missionGroup;
    [Authored] BaseTextBox raidAbilityInfoText;
    [Authored] BattleDropList drops;
    [Authored] BaseTextBox retireText, retireQuestion;
    [Authored] BaseImgButtonCallbackEvent resumeButton, retireStartButton, retireButton, retireCancelButton;
    [Authored(Plays = "In>Open Out>End")] Animator retireWindow;

    // What holds in this stage for everybody
    [Authored] BaseTextBox vorlanDetailText;
    [Authored] BaseImgButtonCallbackEvent vorlanEffectButton, vorlanEffectCloseButton;
    [Authored(Plays = "In>Open Out>End")] Animator vorlanEffectWindowAnimator;
    [Authored] BaseScrollRectController vorlanEffectTextBoxList;

    [Authored] BaseImgButtonCallbackEvent areaInfoButton;
    [Authored] BattleStatueAttributeUIController statueAttribute;

    /// <summary>Music, effects, voices.</summary>
    [Authored] List<Toggle> soundToggles;

    /// <summary>Only where one fights oneself.</summary>
    [Authored] SceneObject actionGroup;
    [Authored] Toggle farCameraSwitch, enemyBarSwitch;

    /// <summary>
    /// Set by the first switch that is flipped; OnDestroyed saves the settings only then.
    /// </summary>
    bool modified;

    static VorlanQuestSceneManager Quest => VorlanQuestSceneManager.Instance;

    protected override void OnFirstFrame()
    {
        RunningBattle.Current.Pause();
        CommonUIManager.Instance.RegistEvent(UIEventType.BackKey, OnBack);
        chapterNameText.SetTextLabel(Quest.selectedChapterInfo?.name);
        stageIdText.SetTextLabel(Quest.selectedStageInfo?.GetStageNameTextLabel());
        questPurposeText.SetTextLabel(RunningBattle.Current.Goal);
        // Boxes without a mission are hidden: with three boxes and two missions, i = 2 gives null
        // and the third goes off. Without a selected stage they all do.
        for (int i = 0; i < missionDetailList.Count; i++)
        {
            var mission = Quest.selectedStageInfo?.starList.ElementAtOrDefault(i);
            missionDetailList[i].Object.Active = mission is not null;
            if (mission is not null)
                missionDetailList[i].SetText(Quest.MakeMissionText(mission));
        }
        bool isRaid = RunningBattle.IsRaid;
        missionGroup.Active = !isRaid;
        raidAbilityInfoText.Object.Active = isRaid;
        // Each ability gives its name on one line and its effects below it, with an empty line
        // before the next ability.
        if (isRaid)
            raidAbilityInfoText.SetText(string.Join("\n\n", RunningBattle.Current.SortieAbilities.Select(static ability =>
                $"{TextManager.Instance.GetString(ability.AbilityName)}\n"
                + AffectTextUtil.CreateAffectText(ability.AbilityParamList, ability.AbilityLevel))));
        drops.Show();
        vorlanDetailText.SetText(string.Join(" ", Quest.MakeBattleCurrentStageCondition()));
        vorlanEffectButton.SetActive(Quest.selectedStageInfo is { HasVorlanEffect: true } || Quest.GetSelectTarotInfo() is not null);
        UIUtil.SetVorlanAbilityWindow(null, null, vorlanEffectTextBoxList, Quest.selectedStageInfo, showAllAreas: true);
        this.On(areaInfoButton, statueAttribute.Open);
        this.On(vorlanEffectButton, () => vorlanEffectWindowAnimator.SetTrigger("In"));
        this.On(vorlanEffectCloseButton, () => vorlanEffectWindowAnimator.SetTrigger("Out"));
        var (button, question) = Retirement;
        retireText.SetTextLabel(button);
        retireQuestion.SetTextLabel(question);
        retireStartButton.Interactable(TutorialManager.Instance.IsClearAllTutorial());
        this.On(retireStartButton, () => retireWindow.SetTrigger("In"));
        this.On(retireCancelButton, () => retireWindow.SetTrigger("Out"));
        this.On(resumeButton, Close);
        // The battle has to hear of the surrender before the scene goes, because deleting the
        // scene leads to OnDestroyed, which lets the battle run on.
        this.On(retireButton, () =>
        {
            RunningBattle.Current.GiveUp();
            Close();
        });
        var settings = SaveDataManager.Instance.systemSettings;
        for (int i = 0; i < soundToggles.Count; i++)
        {
            // A copy for each pass. The lambda runs long after the loop, when i itself has reached
            // soundToggles.Count and would point past the toggles.
            int category = i;
            // A toggle's place in the list is its index in SoundSetting, so reordering the toggles
            // in the scene changes which volume each one switches.
            Bind(soundToggles[i], settings.SoundSetting[i], isOn => settings.SoundSetting[category] = isOn);
        }
        actionGroup.Active = RunningBattle.Current.IsByHand;
        const int Battle = (int)SaveDataSystem.CameraCategory.Battle;
        Bind(farCameraSwitch, settings.CameraSetting[Battle], isOn => settings.CameraSetting[Battle] = isOn);
        Bind(enemyBarSwitch, settings.EnableEnemyHitpoint, isOn => settings.EnableEnemyHitpoint = isOn);
    }

    /// <summary>What it is called to give up here, and what that costs.</summary>
    static (string Button, string Question) Retirement
    {
        // The dungeon is asked about first, so its texts win over those of a raid.
        get
        {
            if (Quest.dungeonStartFlg == DungeonStartFlg.DungeonBattle)
                return ("Battle_Dungeon_Pause_Retire", "Tower_RetireAsk");
            return RunningBattle.IsRaid ? ("RAID_MES_25_001", "Raid_RetireAsk") : ("Battle_Pause_Retire", "Battle_Pause_RetireAsk");
        }
    }

    /// <summary>What is changed can be heard and seen at once.</summary>
    void Bind(Toggle toggle, bool now, Action<bool> change)
    {
        // Set before the handler is added, so that showing the stored value can't reach the
        // handler and mark the settings as modified.
        toggle.IsOn = now;
        toggle.Changed += isOn =>
        {
            // The new value must be written first: the camera call below reads it back from the
            // settings. Volume, camera and battle are all refreshed, whichever switch was flipped.
            change(isOn);
            modified = true;
            GameSoundUtil.UpdateSaveDataVolume();
            // The switch means far and the parameter means near, hence the negation. Without a
            // current camera manager the call is left out.
            CameraManagerProxy.CurrentManager?.SetCameraDistanceMode(
                near: !SaveDataManager.Instance.systemSettings.CameraSetting[(int)SaveDataSystem.CameraCategory.Battle]);
            RunningBattle.Current.OnOptionsChanged();
        };
    }

    /// <summary>What lies over the menu goes first.</summary>
    void OnBack(CommonUIManager.EventParameter parameter)
    {
        // One press closes one window, the first in this order that is coming in or open. A window
        // already playing "Out" doesn't count, so a second press during that time closes the menu
        // itself if nothing else is open.
        Animator[] windows = [retireWindow, vorlanEffectWindowAnimator, statueAttribute.animator];
        if (Array.Find(windows, static window => window.Is("In") || window.Is("Open")) is { } open)
            open.SetTrigger("Out");
        else
            Close();
    }

    static void Close() => GameSceneSetManager.Instance.DeleteSceneSet(Scene);

    protected override void OnDestroyed()
    {
        CommonUIManager.Instance.RemoveEvent(UIEventType.BackKey, OnBack);
        if (modified)
            SaveDataManager.Instance.SaveSystemData(SaveDataManager.Instance.systemSettings);
        RunningBattle.Current.Resume();
    }
}
