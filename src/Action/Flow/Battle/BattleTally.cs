namespace Qov;

/// <summary>
/// What a battle has brought so far. It begins empty, is stored when an area begins, and comes back as a whole: whatever else is to be
/// counted needs a field here, and nothing more.
/// </summary>
public partial class BattleTally : Record
{
    /// <summary>What was won, and who was beaten.</summary>
    public List<DropResultInfo> dropInfoList = new(32);
    public List<DefeatEnemyInfo> defeatEnemyInfoList = new(16);

    public BattleLogManager battleLog = new();
}
