using System.Numerics;

namespace Qov.Content;

/// <summary>A tower clock's face as those see it who wind it: from behind, the light coming through. In halves of its width.</summary>
/// <param name="Hour">What it says, seen from the street.</param>
sealed record Dial(float Hour)
{
    const float Rim = 0.94f, Numerals = 0.9f, Inside = 0.66f, Track = 0.62f, Hub = 0.07f;

    /// <summary>Light passes there: no rim, no numeral, no hand.</summary>
    /// <param name="x">To the right, as one sees it from inside.</param>
    public bool IsGlass(float x, float y)
    {
        float far = MathF.Sqrt(x * x + y * y);
        if (far is > Rim or < Hub || far is > Track and < Inside - 0.015f)
            return false;
        return !IsHand(x, y, Hour / 12, 0.5f, 0.075f) && !IsHand(x, y, Hour % 1, 0.84f, 0.05f)
            && (far is < Inside or > Numerals || !IsNumeral(x, y, far));
    }

    /// <summary>Strokes, and at each quarter twice as many.</summary>
    static bool IsNumeral(float x, float y, float far)
    {
        float hour = MathF.Atan2(x, y) / MathF.Tau * 12, near = MathF.Round(hour), beside = MathF.Abs(hour - near) / 12 * MathF.Tau * far;
        return (int)near % 3 == 0 ? beside is > 0.02f and < 0.075f : beside < 0.03f;
    }

    /// <param name="turn">1 is all around.</param>
    static bool IsHand(float x, float y, float turn, float length, float wide)
    {
        var (sin, cos) = MathF.SinCos(turn * MathF.Tau);
        float along = y * cos - x * sin, across = MathF.Abs(x * cos + y * sin); // from behind it runs backwards
        return along > -0.16f && along < length && across < wide * (along < length * 0.7f ? 0.62f : (length - along) / (length * 0.3f));
    }
}
