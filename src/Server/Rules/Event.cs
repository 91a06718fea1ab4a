namespace Qov.Server;

public sealed class Event : EventInfo
{
    public VorlanCategoryType category;
    public int shopId;
    public string eventName = "";

    /// <summary>What its shop is paid with.</summary>
    public List<int> items = [];

    /// <summary>Without a date it ends with the month, and begins anew.</summary>
    public bool ComesBack => endDate == "";

    public bool IsRunning(DateTime now) => ComesBack || ServerDate.Parse(endDate) > now;

    /// <summary>When nothing of it is left, its shop neither.</summary>
    public string LastDate(DateTime now)
    {
        if (ComesBack)
            return ServerDate.Text(new DateTime(now.Year, now.Month, 1).AddMonths(1));
        return finishedDate == "" ? endDate : finishedDate;
    }
}
