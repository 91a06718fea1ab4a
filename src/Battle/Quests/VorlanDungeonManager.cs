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

    /// <summary>The card selection opens where the player left it.</summary>
    public void SetResumptionCard(List<TarotInfo> offered, List<TarotInfo> used, string dungeon, StageInfo? stage, int floor, TeamInfo? team) =>
        (selectTarotList, usedTarotList, dungeonId, selectedStageInfo, floorNum, selectedTeamInfo) = (offered, used, dungeon, stage, floor, team);
}
