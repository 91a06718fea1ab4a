namespace Qov.Engine;

/// <summary>
/// One screen gives way to the next without a dark moment. What the player saw stands there as a picture while the scenes behind it
/// change: its walls stay, its things step back. Then the new ones come in from a side. Some layers stay lit through all of it.
/// </summary>
public static class Changeover
{
    const float BackSeconds = 0.15f, InSeconds = 0.2f;

    /// <summary>The first frames of a new screen may take long; it is seen coming all the same.</summary>
    const float LongestStep = 0.05f;

    /// <summary>In units of the design.</summary>
    const float BackWay = 28, InWay = 72;

    /// <summary>How much is left of the old things while the new ones are awaited.</summary>
    const float WaitingAlpha = 0.45f;

    static Predicate<Canvas>? staysLit;
    static float side, back, progress;

    public static bool IsOn => staysLit is not null;

    /// <summary>The new screen isn't there yet: only what stays lit can be seen and touched beside the old picture.</summary>
    public static bool Covers { get; private set; }

    /// <summary>Tells the renderer which picture to keep.</summary>
    internal static int Number { get; private set; }

    /// <summary>How much there is of the new screen, from 0 to 1.</summary>
    internal static float New => Ease(progress);

    /// <summary>How far from its place it is, to the right.</summary>
    internal static float NewShift => side * InWay * (1 - New);

    internal static float Old => (1 - (1 - WaitingAlpha) * Ease(back)) * (1 - New);

    internal static float OldShift => -side * (BackWay * Ease(back) + InWay / 2 * New);

    /// <summary>Keeps the screen as the next frame still shows it. From then on its scenes may go.</summary>
    /// <param name="fromRight">Where the next one comes from.</param>
    /// <param name="staysLit">Layers that both screens share.</param>
    public static void Begin(bool fromRight, Predicate<Canvas> staysLit)
    {
        if (!Covers) // else the old picture stands there already
        {
            Number++;
            back = progress = 0;
        }
        Changeover.staysLit = staysLit;
        side = fromRight ? 1 : -1;
        Covers = true;
    }

    /// <summary>The new screen is whole and comes in.</summary>
    public static void End() => Covers = false;

    internal static bool IsLit(Canvas canvas) => staysLit!(canvas);

    internal static bool Hides(Canvas canvas) => Covers && !IsLit(canvas);

    internal static void Advance()
    {
        if (!IsOn)
            return;
        float step = Math.Min((float)Clock.RealDelta, LongestStep);
        back = Math.Min(1, back + step / BackSeconds);
        if (Covers)
            return;
        progress += step / InSeconds;
        if (progress >= 1)
            staysLit = null;
    }

    internal static void Reset()
    {
        staysLit = null;
        Covers = false;
    }

    static float Ease(float share) => 1 - MathF.Pow(1 - Math.Min(share, 1), 3);
}
