namespace Qov;

/// <summary>From the battle back to the screen that led there.</summary>
public partial class VorlanQuestSceneManager
{
    bool IsDungeon => dungeonStartFlg == DungeonStartFlg.DungeonBattle;

    /// <summary>Where the chapters of the last battle stand.</summary>
    ScneType ChapterScreen
    {
        get
        {
            if (IsDungeon)
                return ScneType.VorlanDungeonTop;
            bool isEvent = selectedChapterInfo is { IsEventQuest: true };
            return isEvent ? ScneType.VorlanQuestChapterSelectEvent : ScneType.VorlanQuestChapterSelect;
        }
    }

    /// <summary>Where the player goes after a victory.</summary>
    public void LandAfterVictory()
    {
        if (TutorialManager.Instance.StartTutorials(TutorialFlagTable.LaunchType.Tutorial) is not null)
            return;
        if (!TutorialManager.Instance.IsClearAllTutorial())
        {
            InitialLoad.launchMode = InitialLoad.LaunchMode.TitleSkip;
            LoadingManager.Instance.StartLoad(ScneType.InitialLoad, LoadUIController.LoadType.Normal);
        }
        else if (TutorialManager.Instance.IsVorlanCategoryUnLock())
            LoadingManager.Instance.StartLoad(ScneType.VorlanQuestCategorySelect, LoadUIController.LoadType.Normal);
        else if (selectedChapterInfo is { IsStoryQuest: true } chapter && chapter.lastStageId == selectedStageInfo?.stageId)
            GoToVorlanChapterScene(createDummyHistory: true, forcusNextChapter: true);
        else
            GoToVorlanStageScene(createDummyHistory: true);
    }

    /// <param name="createDummyHistory">Back leads to the choice of categories.</param>
    /// <param name="forcusNextChapter">The next chapter is looked at, if there is one.</param>
    public void GoToVorlanChapterScene(bool createDummyHistory, bool forcusNextChapter)
    {
        this.forcusNextChapter = forcusNextChapter;
        ChooseStage(null);
        GoTo(ChapterScreen, createDummyHistory);
    }

    /// <summary>The stages of the chosen chapter open again, on the list or on the map, as the player had left them.</summary>
    public void GoToVorlanStageScene(bool createDummyHistory)
    {
        bool hasMap = isOnMap && ChapterScreen == ScneType.VorlanQuestChapterSelect;
        GoTo(hasMap ? ScneType.VorlanQuestStageSelect : ChapterScreen, createDummyHistory);
    }

    public void GoToVorlanFromBattleRetire() => GoToVorlanStageScene(createDummyHistory: !IsDungeon);

    public void GoToVorlanChapterSceneEvent(bool createDummyHistory) => GoTo(ScneType.VorlanQuestChapterSelectEvent, createDummyHistory);

    /// <summary>After a lost battle the player first looks after his statues. Back leads from there to where he would have come.</summary>
    public bool trainsFirst { get; set; }

    void GoTo(ScneType screen, bool createDummyHistory)
    {
        if (createDummyHistory)
        {
            HistoryManager.Instance.AddDummyHistory(ScneType.VorlanQuestCategorySelect, LoadUIController.LoadType.Normal);
            if (screen == ScneType.VorlanQuestStageSelect)
                HistoryManager.Instance.AddDummyHistory(ScneType.VorlanQuestChapterSelect, LoadUIController.LoadType.Normal);
        }
        if (screen == ScneType.VorlanDungeonTop)
            VorlanDungeonManager.Instance.SetBattleEndParam(Choice.dungeonClearFlag, Choice.dungeonGameoverFlag, dungeonId);
        if (trainsFirst)
        {
            trainsFirst = false;
            HistoryManager.Instance.AddDummyHistory(screen, LoadUIController.LoadType.Normal);
            screen = ScneType.StatueBuildSelect;
        }
        LoadingManager.Instance.StartLoad(screen, LoadUIController.LoadType.Normal);
    }
}
