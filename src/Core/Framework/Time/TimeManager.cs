namespace GwSystem.GwFrameWork;

/// <summary>
/// The game's two clocks. System time always runs; game time stands still while counting is off (a pause, a special
/// skill's scene) and follows the time scale.
/// </summary>
public class TimeManager : BaseSingleton<TimeManager>
{
    /// <summary>Seconds, as a double, so that timers stay exact after hours of play.</summary>
    public double GameTimeSecond { get; set; }

    public double SystemTimeSecond { get; set; }

    public bool CountGameTime { get; set; }

    public static float DeltaTime => Clock.Delta;

    public static float UnscaledDeltaTime => Clock.RealDelta;

    public static float TimeScale { get => Clock.Scale; set => Clock.Scale = value; }

    /// <summary>60; any other value becomes 30.</summary>
    public static int TargetFrameRate { get => Clock.FrameRate; set => Clock.FrameRate = value == 60 ? 60 : 30; }

    /// <summary>The longest time that one frame may last for the game.</summary>
    public static float MaximumDeletaTime { get => Clock.MaxDelta; set => Clock.MaxDelta = value; }

    public static float FixedDeltaTime { get => Clock.FixedDelta; set => Clock.FixedDelta = value; }

    /// <summary>The device's local date and time.</summary>
    public static DateTime CurrentTime => Clock.Now;

    /// <summary>The date that the text gives; the smallest date when it gives none.</summary>
    public static DateTime GetDateTime(string? text) => DateTime.TryParse(text, out var date) ? date : DateTime.MinValue;

    public override void OnFrame()
    {
        SystemTimeSecond += UnscaledDeltaTime;
        if (CountGameTime)
            GameTimeSecond += DeltaTime;
    }
}
