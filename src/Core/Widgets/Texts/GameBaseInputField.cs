using GwSystem.GwUI;

namespace Qov;

/// <summary>A field that begins with a text of the tables.</summary>
public partial class GameBaseInputField : BaseInputField
{
    [Authored] public string defaultTextLabel = "";

    protected override void OnFirstFrame()
    {
        if (defaultTextLabel != "")
            SetText(TextManager.Instance.GetString(defaultTextLabel));
    }
}
