using System.Globalization;
using System.Numerics;

namespace Qov.Engine;

/// <summary>A colour with straight (not premultiplied) opacity, each part from 0 to 1.</summary>
public readonly record struct Color(float R, float G, float B, float A = 1)
{
    public static readonly Color White = new(1, 1, 1);
    public static readonly Color Black = new(0, 0, 0);
    public static readonly Color Clear = new(0, 0, 0, 0);

    public Color WithAlpha(float alpha) => this with { A = alpha };

    public static Color operator *(Color a, Color b) => new(a.R * b.R, a.G * b.G, a.B * b.B, a.A * b.A);

    public static Color Lerp(Color from, Color to, float t) => new(
        from.R + (to.R - from.R) * t, from.G + (to.G - from.G) * t,
        from.B + (to.B - from.B) * t, from.A + (to.A - from.A) * t);

    /// <summary>From the first of some colours to the last as t goes from 0 to 1.</summary>
    public static Color Mix(ReadOnlySpan<Color> colors, float t)
    {
        float at = t * (colors.Length - 1);
        int i = Math.Clamp((int)at, 0, Math.Max(0, colors.Length - 2));
        return colors.Length == 1 ? colors[0] : Lerp(colors[i], colors[i + 1], at - i);
    }

    /// <summary>Reads "#RRGGBB" or "#RRGGBBAA"; the sign may be missing.</summary>
    public static bool TryParse(ReadOnlySpan<char> text, out Color color)
    {
        color = White;
        text = text.TrimStart('#');
        if (text.Length is not (6 or 8) || !uint.TryParse(text, NumberStyles.AllowHexSpecifier, CultureInfo.InvariantCulture,
            out uint bits))
            return false;
        color = FromRgba(text.Length == 6 ? bits << 8 | 0xFF : bits);
        return true;
    }

    public static Color Parse(string text) =>
        TryParse(text, out Color color) ? color : throw new FormatException($"'{text}' is no colour: write #RRGGBB or #RRGGBBAA");

    /// <summary>From 0xRRGGBBAA.</summary>
    public static Color FromRgba(uint bits) =>
        new((bits >> 24) / 255f, (bits >> 16 & 0xFF) / 255f, (bits >> 8 & 0xFF) / 255f, (bits & 0xFF) / 255f);

    public override string ToString() => $"#{Rgba:X8}";

    /// <summary>As 0xRRGGBBAA.</summary>
    internal uint Rgba => Byte(R) << 24 | Byte(G) << 16 | Byte(B) << 8 | Byte(A);

    internal Vector4 Premultiplied => new(R * A, G * A, B * A, A);

    /// <summary>Premultiplied, as four bytes in the order that the graphics memory reads.</summary>
    internal uint Packed => Byte(R * A) | Byte(G * A) << 8 | Byte(B * A) << 16 | Byte(A) << 24;

    /// <summary>The same bytes, not premultiplied.</summary>
    internal uint Straight => Byte(R) | Byte(G) << 8 | Byte(B) << 16 | Byte(A) << 24;

    static uint Byte(float part) => (uint)(Math.Clamp(part, 0, 1) * 255 + 0.5f);
}
