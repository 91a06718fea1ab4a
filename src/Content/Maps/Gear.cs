/*
 * Builds a wheel out of plain boxes, yielded one by one as the caller asks: teeth and rim pieces
 * in turn, then spokes, then the hub. Part turns an angle and a distance from the middle into a
 * box, for either way the wheel can lie.
 */
using System.Globalization;
using System.Numerics;

namespace Qov.Content;

/// <summary>A toothed wheel, upright on its axle or flat on the floor. It is only seen.</summary>
static class Gear
{
    /// <param name="radius">Up to the points of its teeth.</param>
    /// <param name="isFlat">It lies, and shows its side to the ceiling.</param>
    /// <param name="turn">Degrees about the upright axis.</param>
    public static IEnumerable<Markup> Write(Markup gear, Vector3 middle, float radius, float thick, int teeth, bool isFlat, float turn)
    {
        float tooth = radius * MathF.Tau / teeth, deep = MathF.Min(tooth * 0.5f, radius * 0.16f), rim = radius * 0.14f;
        // The rim is a polygon with one side per tooth, each as long as it takes for outer corners
        // to meet. Radius 1 and 12 teeth give deep 0.16 and side 2 * 0.84 * tan 15° = 0.45.
        float side = (radius - deep) * 2 * MathF.Tan(MathF.PI / teeth);
        for (int i = 0; i < teeth; i++)
        {
            yield return Part(i * 360f / teeth, radius - deep, deep, tooth * 0.46f, thick * 0.92f);
            // Half a step on, so each tooth covers a joint between two pieces.
            yield return Part((i + 0.5f) * 360f / teeth, radius - deep - rim, rim, side, thick);
        }
        for (int spoke = 0; spoke < 5; spoke++)
            yield return Part(spoke * 72, radius * 0.1f, radius - deep - rim - radius * 0.1f, radius * 0.09f, thick * 0.5f);
        // Three bars crossing at 60 degrees make a nearly regular six-sided hub.
        for (int bar = 0; bar < 3; bar++)
            yield return Part(bar * 60, -radius * 0.17f, radius * 0.34f, radius * 0.2f, thick * 1.3f);

        Markup Part(float angle, float from, float length, float wide, float deepness)
        {
            var (sin, cos) = MathF.SinCos(angle * MathF.PI / 180);
            var (turnSin, turnCos) = MathF.SinCos(turn * MathF.PI / 180);
            var way = isFlat ? new Vector3(sin, 0, cos) : new Vector3(sin * turnCos, cos, -sin * turnSin);
            var part = new Markup("Box", gear.Place);
            // Upright, a part is placed by its inner end and its length is the box's height; flat,
            // by its middle, and turn plays no role.
            Set("pos", Text(middle + way * (isFlat ? from + length / 2 : from)));
            Set("size", isFlat ? Text(new(wide, deepness, length)) : Text(new(wide, length, deepness)));
            Set("turn", (isFlat ? angle : turn).ToString("0.##", CultureInfo.InvariantCulture));
            if (!isFlat)
                Set("roll", (-angle).ToString("0.##", CultureInfo.InvariantCulture));
            Set("stone", gear.Text("stone") ?? "iron");
            Set("color", gear.Text("color") ?? "#FFFFFF");
            Set("air", "yes");
            return part;

            void Set(string name, string text) => part.Attributes.Add(new MarkupValue(name, text, gear.Place));
        }
    }

    static string Text(Vector3 value) => string.Create(CultureInfo.InvariantCulture, $"{value.X:0.###} {value.Y:0.###} {value.Z:0.###}");
}
