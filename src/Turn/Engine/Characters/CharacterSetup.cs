namespace Qov.dtbattle;

/// <summary>All that goes into a character when it enters the battle.</summary>
public sealed record CharacterSetup(BaseStatueInfo statueInfo)
{
    public IReadOnlyList<EquipMindInfo> equipMindList { get; init; } = [];
    public IReadOnlyList<AssistStatueEquipInfo> assistStatueList { get; init; } = [];
    public AbilityInfo? leaderAbilityInfo { get; init; }
    public AbilityInfo? supportLeaderAbilityInfo { get; init; }
    public AbilityInfo? tarotAbilityInfo { get; init; }
    public IReadOnlyList<AbilityInfo> sallyAbilityInfoList { get; init; } = [];
    public CharacterManager.CorrectionParameter? correctionParameter { get; init; }
    public string aiId { get; init; } = "";

    /// <summary>Only a raid's boss brings his own.</summary>
    public long currentHp { get; init; } = -1;
    public long maxHp { get; init; } = -1;
}
