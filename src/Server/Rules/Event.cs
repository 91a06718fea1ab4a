namespace Qov.Server;

public sealed class Event : EventInfo
{
    public VorlanCategoryType category;
    [Names("shop")] public int shopId;
    [Names("text")] public string eventName = "";

    /// <summary>What its shop is paid with.</summary>
    [Names("item")] public List<int> items = [];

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
