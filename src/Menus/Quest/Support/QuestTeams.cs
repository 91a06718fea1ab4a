namespace Qov;

/// <summary>The player's teams for one kind of battle, among all that he has. Whoever has none for it goes in with the others.</summary>
public sealed class QuestTeams
{
    readonly List<TeamInfo> own;
    readonly int offset;

    /// <param name="all">Both kinds, in the server's order.</param>
    /// <param name="type">The kind that the chapter asks for.</param>
    /// <param name="chosen">The place in the whole list of the team chosen before.</param>
    public QuestTeams(List<TeamInfo> all, BattleType type, int chosen)
    {
        own = all.Exists(team => team.stageType == type) ? all.FindAll(team => team.stageType == type) : all;
        offset = own is [var first, ..] ? 1 - first.teamNum : 0;
        Current = all.ElementAtOrDefault(chosen) is { } last && own.Contains(last) ? last
            : own.Find(static team => team.mainFlg == 1) ?? own.FirstOrDefault();
    }

    /// <summary>None when he has no team for these battles.</summary>
    public TeamInfo? Current { get; private set; }

    public bool HasMore => own.Count > 1;

    /// <summary>As the player counts them: from 1 in each kind of battle.</summary>
    public int Number => Current is null ? 0 : Current.teamNum + offset;

    /// <summary>After the last comes the first.</summary>
    public void Turn(int by)
    {
        if (Current is not null)
            Current = own[(own.IndexOf(Current) + by + own.Count) % own.Count];
    }
}
