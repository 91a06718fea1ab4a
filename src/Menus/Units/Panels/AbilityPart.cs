namespace Qov;

/// <summary>What an ability is called and what it does. Without one nothing of this is there.</summary>
[Authored]
public partial class AbilityPart
{
    public SceneObject rootObject;
    public BaseTextBox? nameText;
    public BaseTextBox detailText;
    public BaseTextBox? levelText;

    /// <param name="level">0 for the one that it has.</param>
    public void Show(AbilityInfo? ability, int level = 0)
    {
        bool isValid = ability is { IsValid: true };
        rootObject.Active = isValid;
        if (!isValid)
            return;
        nameText?.SetTextLabel(ability!.AbilityName);
        if (level == 0)
            level = ability!.AbilityLevel;
        UIUtil.SetAbilityText(detailText, ability, level);
        levelText?.SetText(level >= GameConst.AffectLevelMax
            ? TextManager.Instance.GetString("Unit_LevelMost") : $"{TextManager.Instance.GetString("Unit_Level")} {level}");
    }

    public void Show(string text)
    {
        rootObject.Active = text != "";
        detailText.SetText(text);
    }
}
