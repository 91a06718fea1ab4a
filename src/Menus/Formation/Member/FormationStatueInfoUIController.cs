namespace Qov;

/// <summary>The member of a team that screens are about: what he is worth with all that he carries, and what would change.</summary>
public partial class FormationStatueInfoUIController : Component
{
    [Authored] TeamPlate plate;
    [Authored] RarityPartUI rarity;
    [Authored] MemberNumbers numbers;
    [Authored] BaseTextBox mindCostText, mindCapacityText, leaderAbilityText, mindLinkText;

    static FormationSceneManager Formation => FormationSceneManager.Instance;

    protected override void OnCreate() => Formation.statueInfoUIController = this;

    protected override void OnDestroyed() => Formation.statueInfoUIController = null;

    /// <param name="team">In which he stands, or would stand.</param>
    /// <param name="role">His place.</param>
    /// <param name="before">The team as it is now, if it would be another one.</param>
    public void UpdateUI(TeamInfo team, TeamStatueRole role, TeamInfo? before = null)
    {
        var member = team.GetStatueSetting(role);
        var values = MemberValues.Of(team, role);
        plate.Show(member?.statueInfo);
        rarity.Object.Active = member is { IsExistsStatue: true };
        if (member?.statueInfo is { } statue)
            rarity.Update(statue);
        numbers.Show(values, before is null ? default : values - MemberValues.Of(before, role), Formation.isDtEditMode);
        mindCostText.SetIntegerText(member?.GetCurrentMindCost() ?? 0);
        mindCapacityText.SetIntegerText(member?.statueInfo?.mindCapacity ?? 0);
        leaderAbilityText.SetText(PickedTexts.TextOf(member?.statueInfo?.LeaderAbilityIn(team.stageType)));
        var links = Formation.isDtEditMode ? [] : member?.mindLinkList ?? [];
        mindLinkText.Object.Active = links.Count > 0;
        mindLinkText.SetText(string.Join('\n', links.Select(static link =>
            $"{TextManager.Instance.GetString(link.abilityInfo!.AbilityName)}: {PickedTexts.TextOf(link.abilityInfo)}")));
    }

    public void SetVisible(bool isVisible) => Object.Active = isVisible;
}
