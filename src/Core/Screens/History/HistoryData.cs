namespace Qov;

/// <summary>A step that the back key can take back.</summary>
public abstract class HistoryData(HistoryData.HistoryType historyType, LoadUIController.LoadType loadType)
{
    public enum HistoryType { None, Window, Scene }

    public HistoryType historyType { get; set; } = historyType;

    /// <summary>The load screen that led here.</summary>
    public LoadUIController.LoadType loadType { get; set; } = loadType;

    /// <summary>Shows this step again.</summary>
    public virtual void RunHistory(LoadUIController.LoadType loadType) { }

    /// <summary>Closes it.</summary>
    public virtual void RunBack() { }

    public abstract override string ToString();
}
