using GwSystem.GwUI;

namespace Qov;

/// <summary>A text box that is filled from the text tables.</summary>
public partial class BaseTextBox : GwBaseTextBoxScript
{
    [Authored] public string defaultTextLabel = "";

    /// <summary>For this platform, where the one above is empty.</summary>
    [Authored] public string defaultAndroidTextLabel = "";

    [Authored] public string defaultIOSTextLabel = "";

    protected override void OnFirstFrame()
    {
        if (!IsSet && !UpdateDefaultTextFromLabel())
            base.OnFirstFrame();
    }

    /// <summary>Shows the default label's text; false if there is no such label.</summary>
    public bool UpdateDefaultTextFromLabel()
    {
        string label = defaultTextLabel != "" ? defaultTextLabel : defaultAndroidTextLabel;
        SetTextLabel(label);
        return label != "";
    }

    /// <summary>Back to what the scene file shows.</summary>
    public void SetDefaultTextLabel()
    {
        if (!UpdateDefaultTextFromLabel())
            SetDefault();
    }

    /// <summary>An empty label changes nothing.</summary>
    public void SetTextLabel(string? label)
    {
        if (!string.IsNullOrEmpty(label))
            SetText(TextManager.Instance.GetString(label));
    }

    public void SetTextLabel(int labelHash)
    {
        if (labelHash != 0)
            SetText(TextManager.Instance.GetString(labelHash));
    }
}
