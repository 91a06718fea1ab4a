using System.Globalization;
using System.Numerics;

namespace Qov.Engine;

/// <summary>
/// A width or height: a share of the parent's and units on top. In scene files a number, <c>fill</c>, <c>fill-48</c>,
/// <c>50%</c>, or <c>fit</c> for as much as the content needs.
/// </summary>
public readonly record struct Extent(float Part, float Add, bool Fits = false)
{
    public static readonly Extent Fill = new(1, 0);
    public static readonly Extent Fit = new(0, 0, true);

    public static implicit operator Extent(float units) => new(0, units);
    public static implicit operator Extent(string text) =>
        TryParse(text, out var extent) ? extent : throw new FormatException($"'{text}' is no width or height");

    public static bool TryParse(ReadOnlySpan<char> text, out Extent extent)
    {
        extent = Fill;
        if (text is "fill")
            return true;
        if (text is "fit")
        {
            extent = Fit;
            return true;
        }
        if (text.StartsWith("fill"))
        {
            bool isGood = Units.TryRead(text[4..], out float more) && text[4] is '-' or '+';
            extent = isGood ? new Extent(1, more) : extent;
            return isGood;
        }
        bool shares = text.EndsWith("%");
        if (!Units.TryRead(shares ? text[..^1] : text, out float number))
            return false;
        extent = shares ? new Extent(number / 100, 0) : new Extent(0, number);
        return shares || number >= 0;
    }
}

/// <summary>
/// Where an object hangs in its parent: a corner, an edge or the middle, and the distance inwards; from the middle to the right
/// and down. In scene files <c>top-right 24 16</c>.
/// </summary>
public readonly record struct Hang(Vector2 Point, Vector2 Inwards = default)
{
    static readonly Dictionary<string, Vector2> points = new()
    {
        ["center"] = new(0.5f, 0.5f), ["left"] = new(0, 0.5f), ["right"] = new(1, 0.5f), ["top"] = new(0.5f, 1), ["bottom"] = new(0.5f, 0),
        ["top-left"] = new(0, 1), ["top-right"] = new(1, 1), ["bottom-left"] = new(0, 0), ["bottom-right"] = new(1, 0),
    };

    public static readonly Hang Center = new(new Vector2(0.5f, 0.5f));

    public static implicit operator Hang(string text) =>
        TryParse(text, out var hang) ? hang : throw new FormatException($"'{text}' is no place: write \"top-right 24 16\"");

    /// <summary>The distance with x to the right and y up.</summary>
    internal Vector2 Distance => new(Point.X > 0.5f ? -Inwards.X : Inwards.X, Point.Y < 0.5f ? Inwards.Y : -Inwards.Y);

    /// <summary>One number alone is the distance from the one edge that is named.</summary>
    public static bool TryParse(ReadOnlySpan<char> text, out Hang hang)
    {
        hang = Center;
        Span<Range> words = stackalloc Range[4];
        int count = text.Split(words, ' ', StringSplitOptions.RemoveEmptyEntries);
        if (count is 0 or 4 || !points.GetAlternateLookup<ReadOnlySpan<char>>().TryGetValue(text[words[0]], out var point))
            return false;
        float x = 0, y = 0;
        if (count > 1 && !Units.TryRead(text[words[1]], out x) || count > 2 && !Units.TryRead(text[words[2]], out y))
            return false;
        if (count == 2)
        {
            if (point.X == 0.5f == (point.Y == 0.5f))
                return false;
            if (point.X == 0.5f)
                (x, y) = (0, x);
        }
        hang = new Hang(point, new Vector2(x, y));
        return true;
    }
}

/// <summary>How an object lays out its children: not at all, or in a row, a column or a grid.</summary>
public enum Flow : byte { Free, Row, Column, Grid }

public enum Align : byte { Center, Start, End }

static class Units
{
    public static bool TryRead(ReadOnlySpan<char> text, out float number) =>
        float.TryParse(text, NumberStyles.AllowLeadingSign | NumberStyles.AllowDecimalPoint, CultureInfo.InvariantCulture, out number);
}
