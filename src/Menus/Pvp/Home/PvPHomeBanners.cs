/*
 * Fills the rows of the open ring's two tables, one class for opponents and one for the player's
 * teams. The controller calls UpdateUI for each row it draws, and the team row also listens for
 * fatigue events to change its cost in between. Its teamId and isDisabled link the two: they tell
 * the event handler which cost is its own and whether to show it.
 */
namespace Qov;

/// <summary>Somebody in the open ring, and how many points he has in this season.</summary>
public partial class PvPHomeOpponentBannerController : OpponentBanner
{
    [Authored] BaseTextBox playerRank;

    public void UpdateUI(PvpOpponentTeamInfo opponent, int index, bool isLocked)
    {
        playerRank.SetIntegerText(opponent.enemyRank);
        Show(opponent, index, isLocked, $"{opponent.enemyEventPoint:N0}");
    }
}

/// <summary>One of the player's teams beside the open ring: who stands in it, and what it takes along.</summary>
public partial class PvPHomeTeamBannerController : Component
{
    [Authored(Plays = "Normal Disabled")] Animator animator;
    [Authored] BaseTextBox teamName, bpCost;
    [Authored] SceneObject selectEffect, costGroup;
    [Authored] List<TeamUIInfo> playerTeamIcons;

    int teamId;
    bool isDisabled;

    protected override void OnCreate() => CommonUIManager.Instance.RegistEvent(UIEventType.PvPUpdateFatigue, OnFatigue);
    /// <summary>
    /// Must take off the same handler that OnCreate has registered, or events would still reach a
    /// destroyed row.
    /// </summary>
    protected override void OnDestroyed() => CommonUIManager.Instance.RemoveEvent(UIEventType.PvPUpdateFatigue, OnFatigue);

    public void UpdateUI(PvpTeamInfo team, int index, bool isSelected)
    {
        teamId = index;
        isDisabled = team.IsEmptyMember || team.hp <= 0;
        teamName.SetText($"{(char)('A' + index)}");
        costGroup.Active = !team.IsEmptyMember;
        // A battle costs one more than the fatigue: a count of 0 costs 1, a count of 2 costs 3.
        bpCost.SetIntegerText(team.fatiguCount + 1);
        for (int i = 0; i < playerTeamIcons.Count; i++)
            playerTeamIcons[i].Show(team.GetStatueInfo(i));
        selectEffect.Active = isSelected && !isDisabled;
        animator.SetTrigger(isDisabled ? "Disabled" : "Normal");
    }

    void OnFatigue(CommonUIManager.EventParameter parameter)
    {
        // The list holds finished costs by team place, so nothing is added here. A shorter list
        // leaves the old number standing.
        if (!isDisabled && parameter is PvPHomeData.PvPHomeFatiqueEventParam { fatigueList: var costs } && teamId < costs.Length)
            bpCost.SetIntegerText(costs[teamId]);
    }
}
