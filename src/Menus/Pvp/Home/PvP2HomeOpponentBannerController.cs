namespace Qov;

/// <summary>Somebody whom the team that is out can fight, and what beating him is worth.</summary>
public partial class PvP2HomeOpponentBannerController : OpponentBanner
{
    [Authored] BaseTextBox playerLevel, playerTeamRank, besideText;

    /// <param name="own">The team that is out for him.</param>
    public void UpdateUI(PvpOpponentTeamInfo opponent, int index, bool isLocked, ArenaPoints points, PvpTeamInfo? own)
    {
        var worth = TeamRankUtil.AnalyzeTeamRank(opponent.pvpTeamInfo);
        playerLevel.SetIntegerText(opponent.enemyRank);
        playerTeamRank.SetText(TeamRankTable.NameOf(worth.teamRank));
        besideText.SetText(TextManager.Instance.GetStringFormat("Arena_Beside",
            Math.Round(100 * worth.Beside(TeamRankUtil.AnalyzeTeamRank(own)))));
        Show(opponent, index, isLocked, $"+{points.Of(worth.teamRank, opponent.winPoints)}");
    }
}

/// <summary>What a win is worth: the opponent's, his team's, and more of both for wins in a row.</summary>
public readonly record struct ArenaPoints(List<TeamPowerBasePoint> Grades, int StreakRate)
{
    const float whole = 10_000;

    public int Of(FormationTeamRank rank, int winPoints) =>
        (int)((StreakRate / whole + 1) * ((Grades.ElementAtOrDefault((int)rank)?.addPoint ?? 0) + winPoints));

    /// <summary>The next win counts already; steps come in order.</summary>
    public static int RateOf(List<winningStreakPointRate> steps, int streak) =>
        steps.TakeWhile(step => step.winningStreakNum <= streak + 1).LastOrDefault()?.pointRate ?? 0;
}
