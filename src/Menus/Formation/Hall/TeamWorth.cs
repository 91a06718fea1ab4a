namespace Qov;

/// <summary>What a team is worth: its rank, and the points behind it.</summary>
[Authored]
public partial class TeamWorth
{
    public BaseTextBox rankText;
    public StatusValue score;

    /// <summary>How much is missing to the next rank.</summary>
    public BaseTextBox? nextText;
    public BaseImgScript? nextGauge;

    /// <param name="team">As it is.</param>
    /// <param name="saved">As it was, to tell how much better it is now.</param>
    public void Show(TeamInfo team, TeamInfo? saved = null)
    {
        var worth = TeamRankUtil.AnalyzeTeamRank(team);
        rankText.SetText(TeamRankTable.NameOf(worth.teamRank));
        score.Show(worth.teamScore, saved is null ? 0 : worth.teamScore - TeamRankUtil.AnalyzeTeamRank(saved).teamScore);
        ShowNext(worth.teamScore);
    }

    void ShowNext(int points)
    {
        var ranks = TeamRankTable.Table?.paramList ?? [];
        int begins = ranks.Where(rank => rank.passingScore <= points).Select(static rank => rank.passingScore).DefaultIfEmpty().Max();
        var next = ranks.Where(rank => rank.passingScore > points).MinBy(static rank => rank.passingScore);
        nextText?.SetText(next is null ? ""
            : TextManager.Instance.GetStringFormat("Formation_NextRank", next.passingScore - points, TeamRankTable.NameOf(next.rank)));
        nextGauge?.SettingUpdate(next is null ? 1 : points - begins, next is null ? 1 : next.passingScore - begins);
    }
}
