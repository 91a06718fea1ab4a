using static Qov.PvpHomeInfoResponse;

namespace Qov;

/// <summary>Why the home asks for news.</summary>
public enum PollKind { First, AfterBattle, Timed, Forced }

/// <summary>
/// What the teams' gauges show, and what has yet to be played on them: while the player was away others have come for his teams. Between
/// the news and its telling the gauges still stand where he has left them.
/// </summary>
public sealed class TeamStrength
{
    public const int Teams = 5;
    const int full = (int)GameConst.PVP_TEAM_HP_MAX;

    /// <summary>What befell one team, and how much it cost it altogether.</summary>
    public sealed record damageInfo(List<DefenseInfo> defenseInfo, int totalDamage);

    readonly SortedDictionary<int, damageInfo> news = [];

    /// <summary>By the team's place in the list.</summary>
    public int[] Shown { get; } = [full, full, full, full, full];

    public IReadOnlyDictionary<int, damageInfo> News => news;

    /// <summary>Takes a reply in.</summary>
    /// <param name="before">How strong a team was as far as the player knows; after a battle, when he went into it.</param>
    /// <param name="entries">Teams count from 1; what names no team is passed over.</param>
    public void Update(PollKind kind, Func<int, int> before, IReadOnlyList<PvpTeamInfo> teams, IEnumerable<DefenseInfo> entries)
    {
        news.Clear();
        var byTeam = entries.ToLookup(static entry => entry.teamNo - 1);
        for (int i = 0; i < Math.Min(teams.Count, Teams); i++)
        {
            int hp = teams[i].hp;
            var told = byTeam[i].ToList();
            Shown[i] = hp;
            if (told.Count == 0)
                continue;
            if (kind == PollKind.First)
                Shown[i] = Math.Min(full, hp + told.Sum(static entry => entry.damage));
            else if (kind != PollKind.Forced)
                Shown[i] = Math.Max(before(i), hp);
            news[i] = new(told, Shown[i] - hp);
        }
    }

    /// <summary>It has been told.</summary>
    public void Settle(int team, int hp)
    {
        news.Remove(team);
        Shown[team] = hp;
    }
}
