using GwSystem.GwUI;

namespace Qov;

/// <summary>A text box that is filled from the text tables.</summary>
public class BaseTextBox : GwBaseTextBoxScript
{
    public void SetTextLabel(string label) { }

    public void SetDefaultTextLabel() { }
}
