namespace Qov;

public class VorlanDungeonManager : BaseSingleton<VorlanDungeonManager>
{
    /// <summary>The battle that begins was interrupted before.</summary>
    public bool resumptionSet { get; set; }

    public TeamInfo? selectedTeamInfo { get; set; }
    public StageInfo? selectedStageInfo { get; private set; }
    public List<TarotInfo> selectTarotList { get; private set; } = [];
    public List<TarotInfo> usedTarotList { get; private set; } = [];
    public string dungeonId { get; private set; } = "";
    public int floorNum { get; private set; }

    /// <summary>The last battle ended the way through the dungeon, one way or the other.</summary>
    public int dungeonClearFlag { get; private set; }
    public int dungeonGameoverFlag { get; private set; }

    public void SetBattleEndParam(int clear, int gameover, string dungeon)
    {
        dungeonClearFlag = clear;
        dungeonGameoverFlag = gameover;
        dungeonId = dungeon;
    }

    /// <summary>The card selection opens where the player left it.</summary>
    public void SetResumptionCard(List<TarotInfo> offered, List<TarotInfo> used, string dungeon, StageInfo? stage, int floor, TeamInfo? team) =>
        (selectTarotList, usedTarotList, dungeonId, selectedStageInfo, floorNum, selectedTeamInfo) = (offered, used, dungeon, stage, floor, team);

    /// <summary>The way begins anew.</summary>
    public void Clear()
    {
        SetResumptionCard([], [], "", null, -1, null);
        SetBattleEndParam(0, 0, "");
        resumptionSet = false;
    }
}
