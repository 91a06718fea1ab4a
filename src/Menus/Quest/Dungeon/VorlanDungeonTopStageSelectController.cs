/*
 * Shows a floor with its stages, the details of the chosen one and the team. UpdateUI registers
 * the way back, settles stage and team in VorlanDungeonManager, and then lets the list, the info
 * panel and the team panel draw themselves from that shared state. The next button leads through a
 * confirmation and a tarot request to the card scene. The retire button leads through a
 * confirmation to the result of the tower.
 */
using System.Collections;
using static Qov.VorlanDungeonManager;

namespace Qov;

/// <summary>A floor of the tower: its stages, who waits in them, and the team that goes in.</summary>
public partial class VorlanDungeonTopStageSelectController : Component
{
    const string CloseLabel = "DUNGEON_DIALOG_CLOSE";

    [Authored] SceneObject rootLeft, rootRight;
    [Authored(Plays = "In>Open Down>End")] Animator backAnime;
    [Authored] BaseTextBox currentFloorText, maxFloorText;
    [Authored] BaseScrollRectController scrollListRect;
    [Authored] BaseImgButtonCallbackEvent rewardCheckButton, retireButton, nextButton;
    [Authored] VorlanDungeonTopStageSelectInfoController infoController;
    [Authored] VorlanDungeonTopStageTeamController teamController;

    static VorlanDungeonManager Dungeon => VorlanDungeonManager.Instance;

    public void SetDisp(bool disp_flag) => rootLeft.Active = rootRight.Active = backAnime.Object.Active = disp_flag;

    public void UpdateUI()
    {
        backAnime.SetTrigger("In");
        // Registered ahead of the check below, so that the player can go back even from a floor
        // without stages or teams.
        HistoryManager.Instance.AddHistoryData(new AnimatorHistoryData(backAnime, "Down", static () =>
            Dungeon.Show(TopUIType.DungeonSelect)));
        // Without a stage or a team there is nothing to fight with, and the code below would
        // select from an empty list.
        bool isReady = Dungeon.selectedStageList.Count > 0 && Dungeon.teamList.Count > 0;
        nextButton.Interactable(isReady);
        if (!isReady)
            return;

        int stage = Dungeon.selectedStageStageIdx;
        // An earlier choice is kept if it still fits: with three stages, 2 stays 2, while 3 or -1
        // becomes 0.
        Dungeon.SelectStage(stage >= 0 && stage < Dungeon.selectedStageList.Count ? stage : 0);
        // Comes before teamController.UpdateUI, which draws whichever team the manager has
        // selected.
        Dungeon.FindTeam();
        currentFloorText.SetIntegerText(Dungeon.playedFloorNum);
        maxFloorText.SetIntegerText(Dungeon.selectedDungeonInfo?.floorMax ?? 0);
        scrollListRect.loadThumnail = static (row, index) =>
            row.Get<VorlanDungeonTopStageSelectBunnerController>()?.UpdateUI(Dungeon.selectedStageList[index],
                index == Dungeon.selectedStageStageIdx);
        scrollListRect.onClickThumnail = (_, index) =>
        {
            // The choice is stored first because both the rows and the info panel read it back
            // from the manager.
            Dungeon.SelectStage(index);
            scrollListRect.RePaint();
            infoController.UpdateInfo();
        };
        scrollListRect.Init(Dungeon.selectedStageList.Count);
        scrollListRect.FocusThumbnail(Dungeon.selectedStageStageIdx);
        infoController.UpdateInfo();
        teamController.UpdateUI();

        bool isOnWay = Dungeon.IsPlayedDungeon(Dungeon.selectedDungeonInfo);
        // Only the tower being played can be given up, so the button is hidden for others.
        retireButton.SetActive(isOnWay);
        this.On(rewardCheckButton, static () => LoadingManager.Instance.StartLoad(ScneType.VorlanDungeonReward,
            LoadUIController.LoadType.Normal));
        this.On(retireButton, static () => Confirm("DUNGEON_DIALOG_003", Retire));
        this.On(nextButton, () => Confirm("DUNGEON_DIALOG_001", () => this.Do(NextCardSelect())));
    }

    /// <summary>
    /// The text of the yes button is found by suffix: DUNGEON_DIALOG_003 goes with
    /// DUNGEON_DIALOG_003_YES, so a new label needs both texts. Closing the box without a yes does
    /// nothing.
    /// </summary>
    static void Confirm(string label, Action then) =>
        CommonUIManager.Instance.OpenTextBox(MultiWindowUIController.Type.Multi, label, label + "_YES", CloseLabel, yes =>
        {
            if (yes)
                then();
        });

    /// <summary>The floor is left for good: back must not lead to it.</summary>
    static void Retire()
    {
        // Takes off the newest entry, which has to be the one that UpdateUI added; a screen that
        // puts its own entry on top must have removed it by now.
        HistoryManager.Instance.RemoveLatestHistory();
        Dungeon.Show(TopUIType.Retire);
    }

    static IEnumerator NextCardSelect()
    {
        yield return Dungeon.RequestTarotSelect();
        // After an error the player stays on this floor and can try again.
        if (!Dungeon.requestError)
            LoadingManager.Instance.StartLoad(ScneType.VorlanDungeonCardSelect, LoadUIController.LoadType.Normal);
    }
}

public partial class VorlanDungeonTopStageSelectBunnerController : Component
{
    [Authored] BaseTextBox StageName, maxArea, difficulty, usedMentarity;
    [Authored] SceneObject clearIcon, completeIcon, selected;

    public void UpdateUI(DungeonStageInfo dungeonStageInfo, bool isSelected)
    {
        // The row can't be drawn without stageInfo, so each stage in the list must carry one.
        var stage = dungeonStageInfo.stageInfo!;
        StageName.SetTextLabel(stage.name);
        maxArea.SetIntegerText(stage.areaMax);
        difficulty.SetIntegerText(stage.stageDifficulty);
        usedMentarity.SetIntegerText(stage.useMentality);
        completeIcon.Active = stage.specialRewardFlg == BoolType.True;
        // At most one of the two icons shows: the special reward flag wins over the clear flag,
        // and a stage with neither has no icon.
        clearIcon.Active = stage.specialRewardFlg != BoolType.True && stage.clearFlg == BoolType.True;
        selected.Active = isSelected;
    }
}
