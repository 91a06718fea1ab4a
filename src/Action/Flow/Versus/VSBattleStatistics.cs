using System.Globalization;

namespace Qov;

/// <summary>What is told of a match in the arena's season: how it was begun, and how often the player has won or lost by then.</summary>
static class VSBattleStatistics
{
    static VSBattleManager Arena => VSBattleManager.Instance;

    public static void TellStart()
    {
        if (Arena is not { pvpEventCampaignInfo.eventCampaignId: var season, pvpBattleStartResponse.pvpTeamInfo: { } team })
            return;
        Analytics.Send("Battle Play" + season);
        Analytics.Send((Arena.GetFeverTimeLeftSec() > 0 ? "Battle Fv Play" : "Battle Nrml Play") + season);
        Analytics.Send("Battle Play BP", Text(team.fatiguCount)); // a tired team costs as many points as it has fought
        Analytics.Send("Battle Play Team", Text(team.teamNum));
    }

    public static void TellEnd(bool isWon)
    {
        if (Arena is not { pvpEventCampaignInfo.eventCampaignId: var season, pvpBattleEndResponse: { } end })
            return;
        if (isWon)
            Analytics.SetTag("Battle Win" + season, Text(end.totalWin));
        else
            Analytics.SetTag("Battle Lose" + season, Text(end.totalLose));
    }

    static string Text(int number) => number.ToString(CultureInfo.InvariantCulture);
}
