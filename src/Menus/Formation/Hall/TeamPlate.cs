/*
 * Fills one plate from a statue: null only hides it, while a statue that is not valid hides it too
 * but still has its texts written.
 */
namespace Qov;

/// <summary>The plate before a pedestal: who stands there.</summary>
[Authored]
public partial class TeamPlate
{
    public SceneObject rootObject;
    public BaseTextBox nameText, levelText;

    /// <summary>How often it was woken.</summary>
    public BaseTextBox convergenceText;

    public List<SceneObject> typeIcons;

    public void Show(StatueInfo? statue)
    {
        rootObject.Active = statue is { IsValid: true };
        if (statue is null)
            return;
        nameText.SetTextLabel(GameConst.GetShortNameLabel(statue.name));
        levelText.SetIntegerText(statue.level, 0);
        if (statue.GetDisplayConvergence() is > 0 and var times)
            convergenceText.SetText($"+{times}");
        else
            convergenceText.ClearText();
        // Icons count from 0 and types from 1: type 3 lights the icon at index 2, and type 0
        // lights none.
        for (int i = 0; i < typeIcons.Count; i++)
            typeIcons[i].Active = i + 1 == (int)statue.statueType;
    }
}
