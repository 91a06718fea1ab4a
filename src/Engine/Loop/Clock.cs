namespace Qov.Engine;

/// <summary>
/// The one clock of the game: frames, dates and time-outs share it. Kept as doubles, so that it doesn't coarsen with play time.
/// </summary>
public static class Clock
{
    static DateTime startDate = DateTime.Now;

    /// <summary>Game seconds that this frame lasts; 0 while the time scale is 0.</summary>
    public static float Delta { get; private set; }

    /// <summary>Real seconds that this frame lasts.</summary>
    public static float RealDelta { get; private set; }

    /// <summary>Game seconds since the start.</summary>
    public static double Time { get; private set; }

    /// <summary>Real seconds since the start, counted in frames.</summary>
    public static double RealTime { get; private set; }

    /// <summary>Game seconds that fixed steps have covered.</summary>
    public static double FixedTime { get; private set; }

    /// <summary>The number of the running frame; the first is 1.</summary>
    public static long Frame { get; private set; }

    /// <summary>How fast game time runs; 0 stops it, while frames, input and dialogs go on.</summary>
    public static float Scale { get; set; } = 1;

    /// <summary>The longest time that one frame advances the clock by.</summary>
    public static float MaxDelta { get; set; } = 0.1f;

    /// <summary>Game seconds of one fixed step.</summary>
    public static float FixedDelta { get; set; } = 1f / 60;

    /// <summary>Frames a second that the loop holds: 60 or 30.</summary>
    public static int FrameRate { get; set; } = 60;

    /// <summary>The date and time of the device. In a stepped run it moves with the frames.</summary>
    public static DateTime Now => Stepped ? startDate.AddSeconds(RealTime) : DateTime.Now;

    /// <summary>True when frames are stepped by hand, as fast as the machine allows.</summary>
    public static bool Stepped { get; set; }

    /// <summary>Moves the device's date, as a player could. Only in stepped runs.</summary>
    public static void SetDate(DateTime date) => startDate = date.AddSeconds(-RealTime);

    internal static void Advance(double seconds)
    {
        Frame++;
        double real = Math.Min(Math.Max(seconds, 0), MaxDelta);
        RealDelta = (float)real;
        Delta = (float)(real * Scale);
        RealTime += real;
        Time += real * Scale;
    }

    /// <summary>
    /// Whether another fixed step belongs to this frame: the one that ends nearest to the frame's time. So frames of about a
    /// step's length get one each, though none of them is exactly as long.
    /// </summary>
    internal static bool BeginFixedStep()
    {
        if (FixedTime + FixedDelta / 2 > Time)
            return false;
        FixedTime += FixedDelta;
        return true;
    }

    internal static void Reset()
    {
        startDate = Now; // no start of a stepped run turns the date back
        Delta = RealDelta = 0;
        Time = RealTime = FixedTime = 0;
        Frame = 0;
        Scale = 1;
        MaxDelta = 0.1f;
        FixedDelta = 1f / 60;
        FrameRate = 60;
    }
}
