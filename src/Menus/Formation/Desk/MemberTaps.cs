namespace Qov;

/// <summary>What taps on a member of a team do. Slots count from 1.</summary>
public sealed record MemberTaps
{
    public required Action OnPlace { get; init; }
    public required Action OnSkills { get; init; }

    /// <summary>Before he is asked which other place it is to be: closes the same question at the others.</summary>
    public required Action OnRoles { get; init; }

    /// <summary>Puts the member into another place, or tells why not.</summary>
    public required Func<TeamStatueRole, System.Collections.IEnumerator> Move { get; init; }

    public Action<int>? OnMind { get; init; }
    public Action<int>? OnAssist { get; init; }
    public Action? OnAbilities { get; init; }
}
