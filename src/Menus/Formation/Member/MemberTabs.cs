namespace Qov;

/// <summary>A member of a team: who it is, and on pages what he is worth, what he can do, and what he gives.</summary>
public partial class MemberTabs : Component
{
    [Authored] TeamPlate plate;
    [Authored] RarityPartUI rarity;
    [Authored] MemberNumbers numbers;
    [Authored] StatueInfoUIController infoUIController;
    [Authored] TabPages tabPages;

    /// <summary>Called when the player turns to another page.</summary>
    public Action? onTurned { set => tabPages.onTurned = value; }

    /// <param name="team">In which he stands, or would stand.</param>
    /// <param name="role">His place.</param>
    /// <param name="before">The team as it was, to tell what changes.</param>
    public void Show(TeamInfo team, TeamStatueRole role, TeamInfo? before = null)
    {
        var member = team.GetStatueSetting(role);
        var values = MemberValues.Of(team, role);
        plate.Show(member?.statueInfo);
        rarity.Update(member?.statueInfo);
        numbers.Show(values, before is null ? default : values - MemberValues.Of(before, role), team.stageType != BattleType.Battle);
        infoUIController.Show(member, team);
    }
}
