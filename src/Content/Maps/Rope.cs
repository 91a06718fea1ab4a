using System.Globalization;
using System.Numerics;

namespace Qov.Content;

/// <summary>
/// Brass posts with a velvet bar, as museums have them. Nobody passes, not even in flight; whoever looks from behind sees over it.
/// </summary>
static class Rope
{
    /// <summary>How far one stays away from it: whoever leans on it must not look as if he stood outside.</summary>
    const float Berth = 0.45f;

    const float Span = 2.2f, Height = 0.94f;
    const int Sides = 12;

    /// <summary>All around the map's middle.</summary>
    public static IEnumerable<Markup> WriteRing(Place place, float radius)
    {
        return Enumerable.Range(0, Sides).SelectMany(side => Write(place, Corner(side), Corner(side + 1), isClosed: false));

        Vector2 Corner(int i) => radius * new Vector2(MathF.Sin((i + 0.5f) * MathF.Tau / Sides), MathF.Cos((i + 0.5f) * MathF.Tau / Sides));
    }

    /// <param name="from">x and z.</param>
    /// <param name="isClosed">With a post at its end, too.</param>
    public static IEnumerable<Markup> Write(Place place, Vector2 from, Vector2 to, bool isClosed = true)
    {
        var way = to - from;
        float length = way.Length(), turn = MathF.Atan2(-way.Y, way.X) * 180 / MathF.PI;
        int spans = Math.Max(1, (int)MathF.Round(length / Span));
        for (int post = 0; post < (isClosed ? spans + 1 : spans); post++)
        {
            var at = from + way * post / spans;
            yield return Part("Box", at, 0, "0.3 0.03 0.3", "gold");
            yield return Part("Pillar", at, 0.03f, $"0.06 {Text(Height)}", "gold");
            yield return Part("Pillar", at, Height + 0.03f, "0.11 0.08", "gold");
        }
        yield return Part("Box", (from + to) / 2, Height - 0.1f, $"{Text(length)} 0.045 0.045", "velvet");
        yield return Part("Barrier", (from + to) / 2, 0, $"{Text(length)} 8 {Text(Berth * 2)}", null);

        Markup Part(string tag, Vector2 at, float height, string size, string? stone)
        {
            var part = new Markup(tag, place);
            void Set(string name, string text) => part.Attributes.Add(new MarkupValue(name, text, place));
            Set("pos", $"{Text(at.X)} {Text(height)} {Text(at.Y)}");
            Set("size", size);
            Set("turn", Text(turn));
            if (stone is null)
                return part;
            Set("stone", stone);
            if (stone == "gold")
                Set("color", "#B4A898"); // old brass: the sun must not set it alight
            Set("air", "yes");
            return part;
        }
    }

    static string Text(float value) => value.ToString("0.###", CultureInfo.InvariantCulture);
}
