namespace Qov;

/// <summary>A line in the list of a stage's special effects.</summary>
public partial class VorlanEffectAbilityBannerController : Component
{
    [Authored] BaseTextBox titleTextBox;
    [Authored] BaseTextBox commentTextBox;

    public void UpdateUI(AbilityInfo abilityInfo)
    {
        titleTextBox.SetTextLabel(abilityInfo.AbilityName);
        UIUtil.SetAbilityText(commentTextBox, abilityInfo, GameConst.VorlanEffectAbilityLevel);
    }
}
