namespace Qov;

/// <summary>Who a statue is: its name, its type and how rare it is.</summary>
public partial class StatueNamePartUI : Component
{
    [Authored] BaseTextBox nameText;
    [Authored] BaseTextBox? typeText;
    [Authored] RarityPartUI? rarity;

    /// <summary>In the order of the types.</summary>
    [Authored] List<SceneObject>? typeIcons;

    public void Setup(BaseStatueInfo? statue)
    {
        nameText.SetText(statue is null ? "" : TextManager.Instance.GetString(statue.name));
        typeText?.SetTextLabel(ResourceConst.GetStatueTypeTextLabel(statue?.statueType ?? StatueType.None));
        rarity?.Update(statue);
        for (int i = 0; i < typeIcons?.Count; i++)
            typeIcons[i].Active = (int)(statue?.statueType ?? 0) == i + 1;
    }
}
