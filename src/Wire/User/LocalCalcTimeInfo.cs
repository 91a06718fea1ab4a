namespace Qov;

/// <summary>
/// Projects a value that recovers on the server: from the moment when it is full, back to what it is now.
/// Works on wall clocks without zones; the server's is known by its distance from this machine's.
/// </summary>
public class LocalCalcTimeInfo
{
    bool isInitValue;
    DateTime recoveryTime, updateServerTime;
    double recoverySecValue;
    TimeSpan recoveryCurrentTimeSpane;

    /// <summary>Takes effect once.</summary>
    /// <param name="maxTime">When the value is full; a text that is no date means that it is.</param>
    /// <param name="oneRecoveryTime">Seconds a point.</param>
    public void InitRecoverValue(string maxTime, int oneRecoveryTime, DateTime serverTime, DateTime now)
    {
        if (isInitValue) return;
        updateServerTime = serverTime;
        recoveryTime = ServerDate.Parse(maxTime) ?? serverTime;
        recoveryCurrentTimeSpane = serverTime - now;
        recoverySecValue = 1f / oneRecoveryTime;
        isInitValue = true;
    }

    /// <summary>How long until the value is full. It stands still while this machine's clock has been set back.</summary>
    public TimeSpan GetRecoveryTimeSpan(DateTime now)
    {
        if (recoveryCurrentTimeSpane < updateServerTime - now) return recoveryTime - updateServerTime;
        var rest = recoveryTime - (now + recoveryCurrentTimeSpane);
        return rest < TimeSpan.Zero ? TimeSpan.Zero : rest;
    }

    /// <param name="currentServerValue">Counts when it stands above the maximum, as items can lift it, or when the projection falls below
    /// 0.</param>
    public int GetCurrentValue(int currentServerValue, int maxValue, DateTime now)
    {
        var rest = GetRecoveryTimeSpan(now).TotalSeconds;
        if (rest <= 0) return Math.Max(currentServerValue, maxValue);
        var value = maxValue - Math.Round(rest * recoverySecValue, 3, MidpointRounding.ToEven);
        return value >= 0 ? (int)value : currentServerValue;
    }
}
