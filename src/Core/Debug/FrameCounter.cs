namespace GwSystem.GwDebug;

/// <summary>Frames a second, as they were over the last moment, and the fewest so far.</summary>
public sealed partial class FrameCounter : Component
{
    const double Span = 0.3;

    /// <summary>Fewer than this come from loading, not from drawing.</summary>
    const int fps_min = 10;

    int frameCount;
    double prevTime;

    public int fps_now { get; private set; }
    public int fps_low { get; private set; } = 70;

    protected override void OnFirstFrame() => prevTime = Clock.RealTime;

    protected override void OnFrame()
    {
        frameCount++;
        double passed = Clock.RealTime - prevTime;
        if (passed < Span)
            return;
        fps_now = (int)(frameCount / passed);
        if (fps_now > fps_min && fps_now < fps_low)
            fps_low = fps_now;
        frameCount = 0;
        prevTime = Clock.RealTime;
    }

    public override string ToString() => $"FPS:{fps_now}  LOW:{fps_low}";
}
