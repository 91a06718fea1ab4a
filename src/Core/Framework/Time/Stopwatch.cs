namespace GwSystem.GwFrameWork;

/// <summary>Adds up scaled frame time while it runs; its owner calls <see cref="Update"/> once a frame.</summary>
public sealed class Stopwatch
{
    double startTimeSec;

    public bool IsRunning { get; private set; }

    public double time { get; set; }

    /// <summary>Unscaled seconds since the last start or reset, whether it runs or not.</summary>
    public double AutoTime => TimeManager.Instance.SystemTimeSecond - startTimeSec;

    /// <summary>Goes on from the time that it has.</summary>
    public void Start()
    {
        IsRunning = true;
        startTimeSec = TimeManager.Instance.SystemTimeSecond;
    }

    public void Stop() => IsRunning = false;

    public void Reset(double setTime = 0)
    {
        time = setTime;
        startTimeSec = TimeManager.Instance.SystemTimeSecond;
    }

    public void Update()
    {
        if (IsRunning)
            time += TimeManager.DeltaTime;
    }
}
