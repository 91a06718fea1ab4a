namespace Qov;

/// <summary>All that is shown of a game that can't begin: why, and what the player can do.</summary>
public partial class StartTroubleUIController : Component
{
    [Authored] BaseTextBox reasonText, folderText;
    [Authored] BaseImgButtonCallbackEvent closeButton;

    /// <summary>Set before the scene is loaded.</summary>
    public static (string ReasonLabel, string Folder) Trouble { get; set; } = ("Store_Unknown", "");

    protected override void OnFirstFrame()
    {
        reasonText.SetTextLabel(Trouble.ReasonLabel);
        folderText.SetText(Text.Literal(Trouble.Folder));
        closeButton.SetOnClickEvent(HardwareConst.ApplicationQuit);
    }
}
