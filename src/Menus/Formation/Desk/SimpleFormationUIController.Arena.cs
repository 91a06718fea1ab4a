/*
 * Follows the player's battle points and the fatigue that makes a PvP team cost more of them.
 * UpdateBPStatus compares the points with the last reading in prevBattlePoint, lowers the fatigue
 * of the PvP teams when they have risen far enough, and has UpdateBpCostUI draw the cost again.
 */
using GwSystem.GwUI;

namespace Qov;

// Teams against players get free again while the desk is open: by the clock, and when battle points are full.
public partial class SimpleFormationUIController
{
    static readonly Color normalBpCostColor = Color.Parse("#FFF6DC"), warningBpCostColor = Color.Parse("#FF5A4A");

    [Authored] SceneObject bpCostUI;
    [Authored] BaseTextBox bpCostText;

    /// <summary>
    /// Starts at the highest int, so that the first reading can't count as a rise.
    /// </summary>
    int prevBattlePoint = int.MaxValue;

    protected override void OnFrame()
    {
        UpdateBPStatus(withRecovery: true);
        if (Formation.GetSelectedEditTeamInfo() is not { IsEditDisable: true } edited
            || Formation.GetSelectedTeamInfo() is not PvpTeamInfo { IsFormationBlocked: false })
            return;
        edited.IsEditDisable = false;
        Refresh();
    }

    void UpdateBPStatus(bool withRecovery)
    {
        if (RequestResponseManager.Instance.responseCacheManager.userInfo is not { } player)
            return;
        int points = player.GetCurrentBattlePoint();
        // Only a rise counts; points that merely stay high don't lower the fatigue again.
        if (withRecovery && points >= GameConst.battlePointFatigue && points > prevBattlePoint)
        {
            int recovery = SystemConfigManager.Instance.SystemConfig?.bpMaxFatiguDown ?? 0;
            Owned.pvpTeamList.ForEach(team => team.fatiguCount = Math.Max(0, team.fatiguCount - recovery));
            UpdateBpCostUI(Formation.GetSelectedTeamInfo());
        }
        prevBattlePoint = points;
    }

    /// <summary>The battle points that the team takes along.</summary>
    void UpdateBpCostUI(TeamInfo? team)
    {
        bpCostUI.Active = team is PvpTeamInfo;
        if (team is not PvpTeamInfo { fatiguCount: var fatigue })
            return;
        // A rested team costs 1. With fatigue 2 it costs 3, in the warning colour.
        bpCostText.SetIntegerText(fatigue + 1);
        UIUtil.SetTextColor(bpCostText, fatigue > 0 ? warningBpCostColor : normalBpCostColor);
    }
}
