namespace Qov;

/// <summary>Tells what a member can do, with what his minds teach him and what he does for the team as its leader.</summary>
public partial class MemberSkillWindow : Component
{
    [Authored] UIEventController uiEventController;
    [Authored] StatueInfoUIController infoUIController;

    public void Open(TeamInfo team, TeamStatueRole role)
    {
        if (team.GetStatueSetting(role) is not { IsExistsStatue: true } member)
            return;
        infoUIController.Show(member, team);
        uiEventController.Open();
    }
}
