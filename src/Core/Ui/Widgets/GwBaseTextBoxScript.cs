namespace GwSystem.GwUI;

/// <summary>A text of a screen.</summary>
public class GwBaseTextBoxScript : Component
{
    public void SetText(string? text) { }

    /// <param name="digit">Filled up with zeros to so many places.</param>
    public void SetIntegerText(int number, int digit = 0) { }

    /// <summary>Back to the text of the scene file.</summary>
    public void SetDefault() { }
}
