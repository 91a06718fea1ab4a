namespace Qov;

/// <summary>A window inside a screen: its own buttons and the back key close it.</summary>
public partial class ClanWindow : UIEventController
{
    public bool IsOpen => animator is { } own && (own.Is("In") || own.Is("Open"));

    /// <summary>As the back key would.</summary>
    public void Close()
    {
        if (IsOpen)
            HistoryManager.Instance.ExecBack();
    }
}
