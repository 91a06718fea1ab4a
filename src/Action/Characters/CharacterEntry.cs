namespace Qov;

/// <summary>All that makes a character what it is in this battle.</summary>
public sealed record CharacterEntry(BaseStatueInfo statueInfo, CharacterSide side)
{
    public IReadOnlyList<MindInfo> mindList { get; init; } = [];
    public IReadOnlyList<VemoLinkInfo> linkList { get; init; } = [];
    public IReadOnlyList<MindLinkInfo> mindLinkList { get; init; } = [];
    public IReadOnlyList<AssistStatueEquipInfo> assistStatueList { get; init; } = [];

    /// <summary>What works on all of its team: the leader's, the support's, the tarot's.</summary>
    public AbilityInfo? leaderAbility { get; init; }
    public AbilityInfo? supportAbility { get; init; }
    public AbilityInfo? tarotAbility { get; init; }

    public int supportSkillId { get; init; } = GameConst.InvalidSkillId;

    /// <summary>-1 for one without a mind of its own.</summary>
    public int aiId { get; init; } = -1;

    /// <summary>What it is beside a member of its team: a boss, a support, called by a skill.</summary>
    public CharacterAttribute attribute { get; init; }

    /// <summary>Without the figure beside it.</summary>
    public bool isOnlyMain { get; init; }

    public StatueCueSheetKey statueCueSheetKey { get; init; }
}
