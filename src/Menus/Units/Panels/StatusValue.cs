namespace Qov;

/// <summary>One of a unit's values, and by how much it is higher or lower than it was.</summary>
[Authored]
public partial class StatusValue
{
    static readonly Color more = Color.Parse("#8FE3B0"), less = Color.Parse("#FF9A8A");

    public BaseTextBox valueText;
    public BaseTextBox? changeText;

    public void Show(long value, long change = 0)
    {
        valueText.SetLongText(value);
        ShowChange(change);
    }

    /// <summary>No change isn't told.</summary>
    public void ShowChange(long change)
    {
        UIUtil.SetActiveObject(changeText, change != 0);
        UIUtil.SetNumberText(changeText, change, addPlus: true);
        UIUtil.SetTextColor(changeText, change > 0 ? more : less);
    }

    public void Reset()
    {
        valueText.SetText("-");
        ShowChange(0);
    }
}
