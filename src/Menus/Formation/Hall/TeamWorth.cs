namespace Qov;

/// <summary>What a team is worth: its rank, and the points behind it.</summary>
[Authored]
public partial class TeamWorth
{
    public BaseTextBox rankText;
    public StatusValue score;

    /// <param name="team">As it is.</param>
    /// <param name="saved">As it was, to tell how much better it is now.</param>
    public void Show(TeamInfo team, TeamInfo? saved = null)
    {
        var worth = TeamRankUtil.AnalyzeTeamRank(team);
        rankText.SetText(TeamRankTable.NameOf(worth.teamRank));
        score.Show(worth.teamScore, saved is null ? 0 : worth.teamScore - TeamRankUtil.AnalyzeTeamRank(saved).teamScore);
    }
}
