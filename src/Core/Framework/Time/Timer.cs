namespace GwSystem.GwFrameWork;

public enum TimeMode { GameTime, SystemTime }

/// <summary>A countdown on one of the game's clocks. It needs no ticking: ask it.</summary>
public sealed class Timer(TimeMode timeMode)
{
    double startTimeSec, stopTimeSec, setTime;

    public double GetCurrentTime() =>
        timeMode == TimeMode.GameTime ? TimeManager.Instance.GameTimeSecond : TimeManager.Instance.SystemTimeSecond;

    public void SetTimer(double timeSeconds)
    {
        setTime = timeSeconds;
        ReStart();
    }

    public void AddTimer(double timeSeconds)
    {
        setTime += timeSeconds;
        stopTimeSec += timeSeconds;
    }

    /// <summary>The same length again from now.</summary>
    public void ReStart()
    {
        startTimeSec = GetCurrentTime();
        stopTimeSec = startTimeSec + setTime;
    }

    public void Reset() => setTime = startTimeSec = stopTimeSec = 0;

    public bool IsRunning() => stopTimeSec > GetCurrentTime();

    /// <summary>True while fewer than these seconds have passed since the countdown began.</summary>
    public bool IsRunning(double checkTimeSec) => startTimeSec + checkTimeSec > GetCurrentTime();

    public double GetRestTimeSec() => Math.Max(stopTimeSec - GetCurrentTime(), 0);
}
