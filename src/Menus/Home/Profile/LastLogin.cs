namespace Qov;

/// <summary>How long ago a player was here, in words.</summary>
public static class LastLogin
{
    /// <summary>Nothing for a text that is no date.</summary>
    public static string CreateLastLoginText(string time) => DateTime.TryParse(time, out var date) ? CreateLastLoginText(date) : "";

    public static string CreateLastLoginText(DateTime time)
    {
        var span = RequestResponseManager.Instance.serverTime - time;
        var (count, unit) = span switch
        {
            { Days: >= 1 } => (span.Days, "MyPage_Massage_27"),
            { Hours: >= 1 } => (span.Hours, "MyPage_Massage_28"),
            _ => (span.Minutes, "MyPage_Massage_29"),
        };
        return $"{count} {TextManager.Instance.GetString(unit)}";
    }
}
