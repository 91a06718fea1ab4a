/*
 * Runs the pause menu of a battle. OnFirstFrame pauses the battle, fills in the texts, missions
 * and drops, and wires the buttons and sound toggles. Resume, the back key and a confirmed retreat
 * all go through Close, which deletes the scene set; OnDestroyed then undoes the pause and saves
 * changed settings. Pause and resume, and adding and removing the back key event, must stay
 * paired.
 */
using GwSystem.GwUI;
using Qov.dtbattle;

namespace Qov;

/// <summary>The battle stands still: what it is about, what was won so far, sounds, and the way out.</summary>
public partial class BattlePauseUIController : Component
{
    const string Scene = "BattlePauseUI";

    [Authored] BaseTextBox chapterNameText, stageIdText, questPurposeText;
    [Authored] List<BaseTextBox> missionDetailList;
    [Authored] BattleDropList drops;
    [Authored] BaseTextBox retireText;
    [Authored] BaseImgButtonCallbackEvent resumeButton, retireStartButton, retireButton, retireCancelButton;
    [Authored(Plays = "In>Open Out>End")] Animator retireWindow;

    /// <summary>Music, effects, voices.</summary>
    [Authored] List<Toggle> soundToggles;

    /// <summary>
    /// Set by a toggle, so that the settings are written once at the end and only if one was
    /// touched.
    /// </summary>
    bool modified;

    static VorlanQuestSceneManager Quest => VorlanQuestSceneManager.Instance;

    protected override void OnFirstFrame()
    {
        BattleProxy.BattleManager?.BattlePauseForMenu();
        CommonUIManager.Instance.RegistEvent(UIEventType.BackKey, OnBack);
        chapterNameText.SetTextLabel(Quest.selectedChapterInfo?.name);
        stageIdText.SetTextLabel(Quest.selectedStageInfo?.stageId);
        questPurposeText.SetTextLabel(BattleUIManager.Instance.CommonPublicInfo.goalPurposeTextLabel);
        for (int i = 0; i < missionDetailList.Count; i++)
        {
            // A text box without a mission at its place is hidden; a missing stage hides them all.
            var mission = Quest.selectedStageInfo?.starList.ElementAtOrDefault(i);
            missionDetailList[i].Object.Active = mission is not null;
            if (mission is not null)
                missionDetailList[i].SetText(Quest.MakeMissionText(mission));
        }
        drops.Show();
        bool isDungeon = Quest.dungeonStartFlg == DungeonStartFlg.DungeonBattle;
        retireText.SetTextLabel(isDungeon ? "Battle_Dungeon_Pause_Retire" : "Battle_Pause_Retire");
        // Retreat stays locked until all tutorials are cleared.
        retireStartButton.Interactable(TutorialManager.Instance.IsClearAllTutorial());
        this.On(retireStartButton, () => retireWindow.SetTrigger("In"));
        this.On(retireCancelButton, () => retireWindow.SetTrigger("Out"));
        this.On(resumeButton, Close);
        // This is the button inside the confirmation window; retireStartButton only opens that
        // window.
        this.On(retireButton, () =>
        {
            BaseBattleUIManager.GiveUp();
            Close();
        });
        var settings = SaveDataManager.Instance.systemSettings;
        for (int i = 0; i < soundToggles.Count; i++)
        {
            // A copy for each toggle: the handler runs later, when i has already passed the end of
            // the list.
            int category = i;
            soundToggles[i].IsOn = settings.SoundSetting[i];
            // Set before the handler is attached, so that showing the stored value does not count
            // as a change.
            soundToggles[i].Changed += isOn =>
            {
                settings.SoundSetting[category] = isOn;
                modified = true;
                // Makes the new setting heard at once; saving waits for OnDestroyed.
                GameSoundUtil.UpdateSaveDataVolume();
            };
        }
    }

    static void OnBack(CommonUIManager.EventParameter parameter) => Close();

    static void Close() => GameSceneSetManager.Instance.DeleteSceneSet(Scene);

    protected override void OnDestroyed()
    {
        // The handler must be the same method that was registered, or the back key would still
        // call it after the menu is gone.
        CommonUIManager.Instance.RemoveEvent(UIEventType.BackKey, OnBack);
        if (modified)
            SaveDataManager.Instance.SaveSystemData(SaveDataManager.Instance.systemSettings);
        BattleProxy.BattleManager?.BattleResumeForMenu();
    }
}
