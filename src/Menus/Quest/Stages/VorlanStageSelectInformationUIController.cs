/*
 * Shows the stage chosen in Quest: its rewards, missions, enemies, conditions and effects, with a
 * button that leads on to picking support. OnFirstFrame drops the cached teams and support
 * members, then runs Load if both a chapter and a stage are chosen. Load prepares the thumbnails,
 * fills the page part by part and plays its opening last. The rows are fixed places in the scene,
 * so spare ones are hidden, while enemies and effects use scrolling lists.
 */
using System.Collections;

namespace Qov;

/// <summary>What waits in a stage and what it brings, before the player picks who comes along.</summary>
public partial class VorlanStageSelectInformationUIController : Component
{
    /// <summary>A mission of the stage, with its star.</summary>
    [Authored]
    public partial class SpecialRewardCondition
    {
        public SceneObject rootObject, startIcon;
        public BaseTextBox condition;
    }

    /// <summary>What is given once.</summary>
    [Authored]
    public partial class Prize
    {
        public SceneObject rootObject, complete;
        public List<ItemIconController> iconList;

        /// <summary>
        /// Without rewards the whole block is hidden. isTaken sets the mark for a prize that has
        /// already been given.
        /// </summary>
        public void Show(List<RewardItemSet> rewards, BoolType isTaken)
        {
            rootObject.Active = rewards.Count > 0;
            complete.Active = isTaken == BoolType.True;
            RewardIcon.ShowAll(iconList, rewards);
        }
    }

    [Authored(Plays = "In>Open")] Animator page;
    [Authored] WingPicture corner;
    [Authored] BaseTextBox titleText, stageNameText, difficultText, expText, apText;

    /// <summary>What every clear brings.</summary>
    [Authored] List<ItemIconController> rewardList;
    [Authored] Prize firstReward, specialReward;
    [Authored] SceneObject missionGroup;
    [Authored] List<SpecialRewardCondition> specialRewardConditionList;
    [Authored] BaseScrollRectController enemyList;
    [Authored] List<BaseTextBox> battleConditionTextList;
    [Authored] BaseImgButtonCallbackEvent startVorlanButton;

    [Authored] BaseImgButtonCallbackEvent vorlanEffectButton;
    [Authored(Plays = "In>Open Out>End")] Animator vorlanEffectWindowAnimator;
    [Authored] UIEventController vorlanEffectWindow;
    [Authored] BaseScrollRectController vorlanEffectTextBoxList;

    readonly Thumbnails thumbnails = new();

    static VorlanQuestSceneManager Quest => VorlanQuestSceneManager.Instance;

    protected override void OnFirstFrame()
    {
        // The screen for the support asks anew.
        RequestResponseManager.Instance.responseCacheManager.teamInfoList = null;
        RequestResponseManager.Instance.responseCacheManager.supportMemberList = null;
        // Without a chapter or a stage nothing is loaded, and the page never gets its opening
        // trigger.
        if (Quest is { selectedChapterInfo: { } chapter, selectedStageInfo: { } stage })
            this.Open(Load(chapter, stage));
    }

    protected override void OnDestroyed() => thumbnails.Release();

    IEnumerator Load(ChapterInfo chapter, StageInfo stage)
    {
        yield return thumbnails.Prepare(20);
        corner.ShowCorner(chapter, stage.stageId);
        titleText.SetTextLabel(chapter.chapterId);
        stageNameText.SetTextLabel(stage.GetStageNameTextLabel());
        difficultText.SetIntegerText(stage.stageDifficulty);
        expText.SetIntegerText(stage.gainRankExp);
        apText.SetIntegerText(stage.StaminaPrice);
        ShowRewards(stage);
        ShowMissions(stage.starList);
        ShowEnemies(stage.enemyList);
        var conditions = Quest.MakeBattleCondition(stage);
        // Goes through the text boxes and not the conditions: spare boxes are hidden and given
        // null, and conditions beyond the last box are not shown.
        for (int i = 0; i < battleConditionTextList.Count; i++)
        {
            battleConditionTextList[i].Object.Active = i < conditions.Count;
            battleConditionTextList[i].SetText(conditions.ElementAtOrDefault(i));
        }
        ShowEffects(stage);
        // Comes after the filling, so the page does not open on empty texts.
        page.SetTrigger("In");
        // Worked out once while loading. A stage that wants certain statues sends the player to
        // the support screen made for that condition.
        bool wantsStatues = VorlanCondition.GetConditionStage(stage) == VorlanCondition.ConditionType.Statue;
        this.On(startVorlanButton, () => VorlanChapterSelectUIController.OpenSupport(wantsStatues
            ? VorlanQuestSceneManager.SupportUIType.SupportSelectStatueCondition : VorlanQuestSceneManager.SupportUIType.SupportSelect));
    }

    /// <summary>
    /// Three kinds: steadyItemSet has no taken mark, rewardItemSet counts as taken once clearFlg is
    /// set, and reward3StarsItemSet follows specialRewardFlg.
    /// </summary>
    void ShowRewards(StageInfo stage)
    {
        RewardIcon.ShowAll(rewardList, stage.steadyItemSet);
        firstReward.Show(stage.rewardItemSet, stage.clearFlg);
        specialReward.Show(stage.reward3StarsItemSet, stage.specialRewardFlg);
    }

    /// <summary>
    /// Without missions the group is hidden as a whole. Missions beyond the last row are not shown.
    /// </summary>
    void ShowMissions(List<StarInfo> missions)
    {
        missionGroup.Active = missions.Count > 0;
        for (int i = 0; i < specialRewardConditionList.Count; i++)
        {
            var row = specialRewardConditionList[i];
            row.rootObject.Active = i < missions.Count;
            // Past the end of the list there is no mission to read, so the hidden row keeps its
            // old text.
            if (!row.rootObject.Active)
                continue;
            row.condition.SetText(Quest.MakeMissionText(missions[i]));
            row.startIcon.Active = missions[i].clearFlg == BoolType.True;
        }
    }

    void ShowEnemies(List<EnemyStatueInfo> enemies)
    {
        // Set before Init hands over the number of enemies. Each cell looks up its statue's
        // picture by index when it is loaded.
        enemyList.loadThumnail = (cell, index) =>
        {
            string picture = ResourceConst.GetStatueThumnailAssetName(enemies[index].statueId);
            CommonUIManager.Instance.LoadResource(ImagePoolType.StatueThumnail, cell, picture);
        };
        enemyList.Init(enemies.Count);
    }

    /// <summary>
    /// The list of effects is filled along with the page, so a tap has only to open the window.
    /// </summary>
    void ShowEffects(StageInfo stage)
    {
        vorlanEffectButton.SetActive(stage.HasVorlanEffect);
        UIUtil.SetVorlanAbilityWindow(null, null, vorlanEffectTextBoxList, stage, showAllAreas: true);
        this.On(vorlanEffectButton, () =>
        {
            vorlanEffectWindowAnimator.SetTrigger("In");
            // The window is entered in the history as it opens, as a step of its own above this
            // page.
            vorlanEffectWindow.AddOpenHistory();
        });
    }
}
