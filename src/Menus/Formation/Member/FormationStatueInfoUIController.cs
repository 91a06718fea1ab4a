namespace Qov;

/// <summary>The member of a team that screens are about, beside them or over them.</summary>
public partial class FormationStatueInfoUIController : Component
{
    [Authored(Plays = "In Out")] Animator pageAnimator;
    [Authored] MemberTabs memberTabs;
    [Authored] BaseTextBox mindCostText, mindCapacityText;

    static FormationSceneManager Formation => FormationSceneManager.Instance;

    protected override void OnCreate() => Formation.statueInfoUIController = this;

    protected override void OnDestroyed() => Formation.statueInfoUIController = null;

    /// <inheritdoc cref="MemberTabs.Show"/>
    public void UpdateUI(TeamInfo team, TeamStatueRole role, TeamInfo? before = null)
    {
        memberTabs.Show(team, role, before);
        var member = team.GetStatueSetting(role);
        mindCostText.SetIntegerText(member?.GetCurrentMindCost() ?? 0);
        mindCapacityText.SetIntegerText(member?.statueInfo?.mindCapacity ?? 0);
    }

    /// <summary>Somebody else is coming, or is there.</summary>
    public void Turn(bool isThere) => pageAnimator.SetTrigger(isThere ? "In" : "Out");

    public void SetVisible(bool isVisible) => Object.Active = isVisible;
}
