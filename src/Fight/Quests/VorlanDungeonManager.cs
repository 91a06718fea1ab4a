using System.Collections;

namespace Qov;

/// <summary>The towers: which one the player climbs, and what he has chosen for the floor where he stands.</summary>
public partial class VorlanDungeonManager : BaseSingleton<VorlanDungeonManager>
{
    /// <summary>What the towers' screen shows.</summary>
    public enum TopUIType { Non, DungeonSelect, StageSelect, Retire, Clear }

    public TopUIType uiType { get; private set; }

    /// <summary>What it shall show from its next frame on.</summary>
    public TopUIType uiTypeNext { get; private set; }

    // The towers

    public List<DungeonInfo> dungeonList { get; private set; } = [];
    public int selectedDungeonIdx { get; private set; } = -1;
    public string selectedDungeonId { get; private set; } = "";
    public DungeonInfo? selectedDungeonInfo { get; private set; }

    /// <summary>The one that the player is in.</summary>
    public DungeonInfo? playedDungeonInfo { get; private set; }

    // The floor

    public List<DungeonStageInfo> selectedStageList { get; private set; } = [];

    /// <summary>-1 for none.</summary>
    public int playedFloorNum { get; private set; } = -1;

    public int selectedStageStageIdx { get; private set; } = -1;
    public DungeonStageInfo? selectedDungeonStageInfo { get; private set; }
    public StageInfo? selectedStageInfo { get; private set; }

    public List<TeamInfo> teamList { get; private set; } = [];
    public int selectedTeamIdx { get; private set; } = -1;
    public TeamInfo? selectedTeamInfo { get; private set; }

    /// <summary>The battle that begins was interrupted before: its team is looked for again.</summary>
    public bool resumptionSet { get; private set; }

    // The cards

    public List<TarotInfo> selectTarotList { get; private set; } = [];
    public List<TarotInfo> usedTarotList { get; private set; } = [];
    public TarotInfo? selectedTarotInfo { get; private set; }

    /// <summary>What the end of the way has paid, floor by floor.</summary>
    public List<ItemSetInfo> rewardItemList { get; private set; } = [];

    /// <summary>The player comes from a battle after which his way goes on.</summary>
    public bool returnBattle { get; private set; }

    /// <summary>The last request has come to nothing.</summary>
    public bool requestError { get; private set; }

    public void AddTags()
    {
        TextManager.Instance.AddReplaceTag("{PlayingFloor}", () => $"{playedDungeonInfo?.floorNum ?? 0}");
        TextManager.Instance.AddReplaceTag("{CardRevUsedMentarity}", static () => $"{GameConst.DUNGEON_CARD_REV_USED_MENTARITY}");
        TextManager.Instance.AddReplaceTag("{CardRevLeftMentarity}", static () => LeftAfter(GameConst.DUNGEON_CARD_REV_USED_MENTARITY));
        TextManager.Instance.AddReplaceTag("{WayMentarity}", () => $"{selectedStageInfo?.useMentality ?? 0}");
        TextManager.Instance.AddReplaceTag("{WayLeftMentarity}", () => LeftAfter(selectedStageInfo?.useMentality ?? 0));

        static string LeftAfter(int cost) =>
            $"{Math.Max(0, (RequestResponseManager.Instance.responseCacheManager.userInfo?.mentality ?? 0) - cost)}";
    }

    public void SetTopUIType(TopUIType type) => uiType = type;

    /// <summary>From the screen's next frame on.</summary>
    public void Show(TopUIType type) => uiTypeNext = type;

    /// <summary>The screen changes to what was asked for; false if nothing was.</summary>
    public bool TakeNextUIType()
    {
        if (uiTypeNext == TopUIType.Non)
            return false;
        uiType = uiTypeNext;
        uiTypeNext = TopUIType.Non;
        return true;
    }

    // Beginnings and ends

    /// <summary>Forgets everything but the list of towers.</summary>
    public void Clear()
    {
        uiType = uiTypeNext = TopUIType.Non;
        resumptionSet = returnBattle = requestError = false;
        usedTarotList = [];
        ForgetChoice();
    }

    void ForgetChoice()
    {
        selectedDungeonIdx = playedFloorNum = selectedStageStageIdx = selectedTeamIdx = -1;
        selectedDungeonId = "";
        playedDungeonInfo = selectedDungeonInfo = null;
        selectedStageList = [];
        selectedDungeonStageInfo = null;
        selectedStageInfo = null;
        teamList = [];
        selectedTeamInfo = null;
        rewardItemList = [];
        selectedTarotInfo = null;
        selectTarotList = [];
    }

    /// <summary>A battle is over: the way goes on, has led to the top, or has ended.</summary>
    public void SetBattleEndParam(int dungeonClearFlag, int dungeonGameoverFlag, string dungeonId)
    {
        if (dungeonClearFlag == 1 || dungeonGameoverFlag == 1)
        {
            Clear();
            uiType = dungeonClearFlag == 1 ? TopUIType.Clear : TopUIType.Non;
            return;
        }
        selectedDungeonId = dungeonId;
        selectedStageStageIdx = -1;
        returnBattle = true;
        uiType = TopUIType.StageSelect;
    }

    /// <summary>The card selection opens where the player left it.</summary>
    public void SetResumptionCard(List<TarotInfo> offered, List<TarotInfo> used, string dungeon, StageInfo? stage, int floor,
        TeamInfo? team)
    {
        Clear();
        selectTarotList = offered;
        usedTarotList = used;
        selectedDungeonId = dungeon;
        selectedStageInfo = stage;
        playedFloorNum = floor;
        selectedTeamInfo = team;
    }

    // Choices

    public void SelectDungeon(int index)
    {
        selectedDungeonIdx = index;
        selectedDungeonInfo = dungeonList[index];
        selectedDungeonId = selectedDungeonInfo.dungeonId;
        playedFloorNum = selectedDungeonInfo.floorNum;
    }

    /// <summary>Looks for the tower where the player comes from.</summary>
    public IEnumerator ReturnFromBattle()
    {
        yield return RequestDungeonList(selectedDungeonInfoMake: true);
        returnBattle = false;
    }

    /// <summary>A battle that was interrupted goes on, with the team that it began with.</summary>
    public void TakeUp(TeamInfo? team)
    {
        resumptionSet = true;
        selectedTeamInfo = team;
    }

    /// <summary>The player begins to climb, or goes on.</summary>
    public void Enter()
    {
        playedFloorNum = Math.Max(0, playedFloorNum);
        Show(TopUIType.StageSelect);
    }

    public void ChooseCard(TarotInfo card) => selectedTarotInfo = card;

    /// <summary>The same tower in a new list.</summary>
    void SetSelectedDungeonInfo()
    {
        if (selectedDungeonId == "")
            return;
        selectedDungeonIdx = dungeonList.FindIndex(dungeon => dungeon.dungeonId == selectedDungeonId);
        selectedDungeonInfo = dungeonList.ElementAtOrDefault(selectedDungeonIdx);
    }

    public bool IsPlayedDungeon(DungeonInfo? dungeon) => dungeon is not null && dungeon.dungeonId == playedDungeonInfo?.dungeonId;

    public bool IsDungeonClear => dungeonList.Exists(static dungeon => dungeon.floorMax < dungeon.floorNum);

    public void SelectStage(int index)
    {
        selectedStageStageIdx = index;
        selectedDungeonStageInfo = selectedStageList.ElementAtOrDefault(index);
        selectedStageInfo = selectedDungeonStageInfo?.stageInfo;
    }

    /// <summary>The team that was there before, or the main one.</summary>
    public void FindTeam()
    {
        if (resumptionSet)
            selectedTeamIdx = teamList.FindIndex(team => team.teamNum == selectedTeamInfo?.teamNum);
        resumptionSet = false;
        if (selectedTeamInfo is null || selectedTeamIdx < 0)
            selectedTeamIdx = Math.Max(0, teamList.FindIndex(static team => team.mainFlg == 1));
        TurnTeam(0);
    }

    /// <summary>To the next team or to the one before, in a circle.</summary>
    public void TurnTeam(int step)
    {
        if (teamList.Count > 0)
            selectedTeamIdx = (selectedTeamIdx + step + teamList.Count) % teamList.Count;
        selectedTeamInfo = teamList.ElementAtOrDefault(selectedTeamIdx);
    }
}
