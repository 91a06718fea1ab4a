using Qov.dtbattle;

namespace Qov;

/// <summary>What the player has chosen on his way into a quest, carried from screen to screen.</summary>
public partial class VorlanQuestSceneManager : BaseSingleton<VorlanQuestSceneManager>
{
    /// <param name="battleGuideUIIntervalSec">Seconds between two hints.</param>
    public sealed record BattleSettings(bool isPlayerInvincible = false, bool isFinishLock = false, bool isResultSkip = false,
        string battleGuideUIName = "", float battleGuideUIIntervalSec = 0);

    /// <summary>Against whom the player is about to fight, and so whose teams he edits.</summary>
    public BattleMode CurrentBattleMode { get; set; } = BattleMode.Unknown;

    public UserInfo? startUserInfo { get; set; }
    public VorlanCategoryType selectCategoryId { get; set; }
    public ChapterInfo? selectedChapterInfo { get; set; }
    public StageInfo? selectedStageInfo { get; set; }
    public TeamInfo? selectedTeamInfo { get; set; }
    public int selectedTeamInfoIndex { get; set; }
    public UserInfoMini? selectedSupportMemberInfo { get; set; }
    public List<AreaInfo> selectedAreaInfoList { get; set; } = [];
    public int continueCount { get; set; }
    public List<TarotInfo> selectTarotList { get; set; } = [];
    public List<TarotInfo> usedTarotList { get; set; } = [];
    public string dungeonId { get; set; } = "";
    public int floorNum { get; set; }
    public DungeonStartFlg dungeonStartFlg { get; set; }
    public int dtBattleSeed { get; set; }

    /// <summary>The player went to change his team and comes back to the quest.</summary>
    public bool toFormation { get; set; }

    /// <summary>He has not yet said no to an interrupted battle.</summary>
    public bool VorlanResumptionFlg { get; set; }

    /// <summary>All headers show the time to full stamina, not to the next point.</summary>
    public bool ApRecoveryFlg { get; set; }

    /// <summary>Set by stories for the quest that follows: everybody is offered a stand-in as support, the campaign is left out.</summary>
    public BoolType useDummySupportMember { get; set; }

    public BoolType useCampaignSkip { get; set; }

    /// <summary>What is special about the area that the player is in; null if nothing is.</summary>
    public VorlanEffectInfo? GetCurrentVorlanEffectInfo() => selectedStageInfo?.GetVorlanEffectInfo(0);

    /// <summary>What the server started or kept for the player becomes his choice.</summary>
    public void Take(StageSessionResponse session)
    {
        startUserInfo = session.userInfo;
        selectCategoryId = (VorlanCategoryType)(session.chapterInfo?.category ?? 0);
        selectedChapterInfo = session.chapterInfo;
        selectedStageInfo = session.stageInfo;
        selectedTeamInfo = session.teamInfo;
        selectedTeamInfoIndex = (session.teamInfo?.teamNum ?? 1) - 1;
        selectedSupportMemberInfo = session.supportUserInfo;
        selectedAreaInfoList = session.areaList;
        continueCount = session.continueCount;
    }

    /// <summary>Forgets the choice, not the two flags of the menus.</summary>
    public void Clear()
    {
        startUserInfo = null;
        selectCategoryId = VorlanCategoryType.VORLAN_TYPE_NONE;
        selectedChapterInfo = null;
        selectedStageInfo = null;
        selectedTeamInfo = null;
        selectedSupportMemberInfo = null;
        selectedAreaInfoList = [];
        selectTarotList = [];
        usedTarotList = [];
        selectedTeamInfoIndex = continueCount = floorNum = dtBattleSeed = 0;
        dungeonId = "";
        dungeonStartFlg = DungeonStartFlg.NormalBattle;
        useDummySupportMember = useCampaignSkip = BoolType.False;
    }

    /// <summary>Goes into the battle of the chosen stage.</summary>
    public void StartVorlanQuest(bool fromScript, BattleSettings settings)
    {
        if (selectedTeamInfo is null || selectedAreaInfoList.Count == 0)
            return;
        HistoryManager.Instance.ClearAllHistory();
        LoadingManager.Instance.StartLoad(selectedChapterInfo?.stageType == BattleType.Battle ? ScneType.Battle : ScneType.DTBattle, LoadUIController.LoadType.Normal);
    }

    public void GoToVorlanChapterScene(bool createDummyHistory, bool forcusNextChapter)
    {
        selectedStageInfo = null;
        if (VorlanCategory.IsEvent((int)selectCategoryId))
            GoToVorlanChapterSceneEvent(createDummyHistory);
        else
            GoTo(dungeonStartFlg == DungeonStartFlg.DungeonBattle ? ScneType.VorlanDungeonTop : ScneType.VorlanQuestChapterSelect, createDummyHistory);
    }

    public void GoToVorlanChapterSceneEvent(bool createDummyHistory) => GoTo(ScneType.VorlanQuestChapterSelectEvent, createDummyHistory);

    /// <param name="createDummyHistory">Back leads to the choice of categories.</param>
    static void GoTo(ScneType screen, bool createDummyHistory)
    {
        if (createDummyHistory)
            HistoryManager.Instance.AddDummyHistory(ScneType.VorlanQuestCategorySelect, LoadUIController.LoadType.Normal);
        LoadingManager.Instance.StartLoad(screen, LoadUIController.LoadType.Normal);
    }
}
