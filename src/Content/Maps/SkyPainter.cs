/*
 * Paints a sky pixel by pixel and wraps it round the viewer as a textured mesh. Paint goes through
 * the picture's rows in parallel and asks At for each pixel's colour, given as degrees around and
 * degrees up. At lays the layers from back to front: air, stars, glow and disc of the light,
 * clouds, skyline, mist. Dome then builds the mesh from the same Low and Highest, so a pixel
 * painted for a height lands at that height. Rows share only what is read and never written,
 * besides their own slices of the pixel array.
 */
using System.Numerics;
using Qov.Engine;
using SkiaSharp;
using static Qov.Content.StonePaint;

namespace Qov.Content;

/// <summary>A map's sky, painted on the inside of a wide ring: its colours, stars, clouds, the moon or sun where the light comes from, and
/// what stands at the horizon.</summary>
/// <param name="Moon">Towards the light.</param>
/// <param name="Skyline">"city", "woods", or nothing.</param>
sealed record SkyPainter(Vector3 Top, Vector3 Horizon, Vector3 Moon, Vector3 MoonColor, float Stars, float Clouds, string Skyline)
{
    /// <summary>
    /// At has a branch for the first two; "none", like any other name, leaves the sky as it is.
    /// </summary>
    public static readonly string[] Skylines = ["city", "woods", "none"];

    /// <summary>
    /// 4096 pixels for 360 degrees and 1024 for the 90 from Low to Highest are both about 11.4 a
    /// degree, so nothing is stretched at the horizon. Change them together.
    /// </summary>
    const int Wide = 4096, High = 1024;
    const float Radius = 160, Low = -16, Highest = 74, Degree = MathF.PI / 180;

    /// <summary>
    /// Sine and cosine of each column, worked out once; a row only has to scale them by its own
    /// cosine.
    /// </summary>
    static readonly (float Sin, float Cos)[] around =
        [.. Enumerable.Range(0, Wide).Select(static x => (MathF.Sin(x * 360f / Wide * Degree), MathF.Cos(x * 360f / Wide * Degree)))];

    public byte[] Paint(string name)
    {
        var pixels = new byte[Wide * High * 4];
        Parallel.For(0, High, y =>
        {
            // Row 0 is the top, at 74 degrees; row 512 lies at 29.
            float up = Highest - y * (Highest - Low) / High, wide = MathF.Cos(up * Degree), tall = MathF.Sin(up * Degree);
            var air = Vector3.Lerp(Horizon, Top, MathF.Pow(Math.Clamp((up + 4) / 60, 0, 1), 0.6f));
            // Eight for each row, not for the whole picture: a Field changes as it is used, and
            // rows run side by side.
            Span<Field> clouds = stackalloc Field[8];
            for (int x = 0; x < Wide; x++)
            {
                // The same direction that Way gives; the two must agree, or the light would stand
                // elsewhere than Moon says.
                var way = new Vector3(around[x].Sin * wide, tall, around[x].Cos * wide);
                var color = At(x * 360f / Wide, up, way, air, clouds);
                int at = (y * Wide + x) * 4;
                // Glow is added on top of the air and can pass 1, which would wrap round in a byte
                // if it weren't clamped.
                for (int i = 0; i < 3; i++)
                    pixels[at + i] = (byte)(255 * Math.Clamp(color[i], 0, 1));
                pixels[at + 3] = 255;
            }
        });
        using var image = SKImage.FromPixelCopy(new SKImageInfo(Wide, High, SKColorType.Rgba8888, SKAlphaType.Opaque), pixels);
        using var data = image.Encode(SKEncodedImageFormat.Jpeg, 92);
        return SceneryModel.Write(Dome(name), data.ToArray());
    }

    /// <summary>
    /// A grid of 33 by 9 corners, closed by a fan above and one below. Column 32 stands where
    /// column 0 does but has 1 instead of 0 as its place in the picture; if they shared corners,
    /// the last strip would run backwards through all of it.
    /// </summary>
    static Mesh Dome(string name)
    {
        const int Columns = 32, Rows = 8;
        var vertices = new List<Vertex>();
        var triangles = new List<int>();
        for (int row = 0; row <= Rows; row++)
            for (int column = 0; column <= Columns; column++)
            {
                var way = Way(column * 360f / Columns, Low + row * (Highest - Low) / Rows);
                // Row 0 is the lowest here but the last in the picture, hence 1 minus. The clamp
                // stays two pixels off the upper and lower edge, where a sampler could mix in the
                // opposite one.
                vertices.Add(new Vertex(way * Radius, -way,
                    new Vector2((float)column / Columns, Math.Clamp(1 - (float)row / Rows, 0.002f, 0.998f))));
            }
        vertices.Add(new Vertex(new(0, Radius, 0), -Vector3.UnitY, new(0.5f, 0.002f)));
        // Both indices are taken between the two additions: the grid fills 0 to 296, so top is 297
        // and ground, added next, 298.
        int top = vertices.Count - 1, ground = vertices.Count;
        vertices.Add(new Vertex(new(0, MathF.Sin(Low * Degree) * Radius, 0), Vector3.UnitY, new(0.5f, 0.998f)));
        for (int row = 0; row < Rows; row++)
            for (int column = 0; column < Columns; column++)
            {
                int low = row * (Columns + 1) + column, high = low + Columns + 1;
                triangles.AddRange([low, high, high + 1, low, high + 1, low + 1]);
                if (row == Rows - 1)
                    triangles.AddRange([high, top, high + 1]);
                if (row == 0) // whoever looks down from a roof
                    triangles.AddRange([low, low + 1, ground]);
            }
        return new Mesh(name, [.. vertices], [.. triangles]);
    }

    /// <summary>Degrees: 0 is ahead, 90 to the right.</summary>
    static Vector3 Way(float around, float up) =>
        new(MathF.Sin(around * Degree) * MathF.Cos(up * Degree), MathF.Sin(up * Degree),
        MathF.Cos(around * Degree) * MathF.Cos(up * Degree));

    /// <param name="color">Of the air so high.</param>
    Vector3 At(float around, float up, Vector3 way, Vector3 color, Span<Field> clouds)
    {
        // Degrees between this pixel and the light. It holds only if Moon has length 1; the clamp
        // catches rounding, for which Acos would give NaN.
        float away = MathF.Acos(Math.Clamp(Vector3.Dot(way, Moon), -1, 1)) / Degree;
        float cloud = Cloud(around, up, clouds);
        if (Stars > 0)
            color += Star(around, up) * Math.Clamp(up / 20, 0, 1) * (1 - cloud) * Stars * new Vector3(0.9f, 0.95f, 1);
        // The disc has grey seas; its light lies in the air and on the edges of clouds.
        const float Disc = 2.6f;
        // A tight glow that stays full over the disc and fades within a few degrees, and a faint
        // one that reaches much further.
        color += MoonColor * (0.22f * MathF.Exp(-MathF.Max(0, away - Disc) / 4) + 0.12f * MathF.Exp(-away / 22));
        // The rim is blended over the last sixth of a degree, so it isn't jagged. Full cloud still
        // lets half of the disc through.
        if (away < Disc)
            color = Vector3.Lerp(color,
                Vector3.Min(MoonColor,
                new(0.96f)) * (1 - 0.5f * MathF.Max(0, Noise(around * 1.1f, up * 1.1f) - 0.5f) - 0.1f * Noise(around * 4, up * 4)),
                Math.Clamp((Disc - away) * 6, 0, 1) * (1 - cloud * 0.5f));
        var lit = Vector3.Lerp(Horizon * 1.25f, MoonColor, 0.1f + 0.5f * MathF.Exp(-away / 20));
        // Clouds get brighter and denser near the light: full cloud hides 80 percent of the sky
        // right before it, and 45 far away.
        color = Vector3.Lerp(color, lit, cloud * (0.45f + 0.35f * MathF.Exp(-away / 14)));
        color = Skyline switch
        {
            "city" => City(color, around, up),
            "woods" => Woods(color, around, up),
            _ => color,
        };
        const float Mist = -10, Ground = -14.5f; // lies between the houses
        return Vector3.Lerp(color, Horizon * 0.45f, Math.Clamp((Mist - up) / (Mist - Ground), 0, 1));
    }

    /// <summary>Long banks that thin out upwards.</summary>
    float Cloud(float around, float up, Span<Field> fields)
    {
        if (Clouds <= 0)
            return 0;
        float x = around / 9, y = up / 3.2f, turn = around / 360; // both ends of the ring meet
        // Noise doesn't repeat after 360 degrees, so two stretches 40 cells apart are blended. At
        // 0 degrees only the first counts, at x = 0; at 360 only the second, at 40 - 40 = 0. Each
        // has four fields of its own, or they would push each other's corners out at every pixel.
        float thick = At(0, fields) * (1 - turn) + At(-40, fields[4..]) * turn;
        // More Clouds lower the threshold: at 1 banks begin where thick passes 0.36, at 0.5 only
        // from 0.51. Above 15 degrees they thin out, almost to nothing at the top.
        return Math.Clamp((thick - 0.66f + 0.3f * Clouds) * 3.2f, 0, 1) * Math.Clamp(1.25f - up / 60, 0, 1);

        float At(float shift, Span<Field> own) =>
            own[0].Noise(x + shift, y) * 0.5f + own[1].Noise(x * 2 + shift * 2, y * 2.1f) * 0.28f
            + own[2].Noise(x * 4 + shift * 4, y * 4.3f) * 0.15f + own[3].Noise(x * 9 + shift * 9, y * 9) * 0.07f;
    }

    /// <summary>
    /// At most one star to a cell of 1.5 degrees. Its centre keeps 0.3 degrees from the cell's
    /// edges and its radius is 0.17, so it is enough to look at the cell the pixel lies in.
    /// </summary>
    static float Star(float around, float up)
    {
        const float Cell = 1.5f;
        float y = up / Cell;
        int row = (int)MathF.Floor(y);
        // Circles get shorter higher up, so they get fewer cells. The cosine is the row's and not
        // the pixel's, which keeps a cell's sides straight.
        float x = around * MathF.Max(0.2f, MathF.Cos(row * Cell * Degree)) / Cell;
        int column = (int)MathF.Floor(x);
        float bright = Hash(column, row);
        if (bright < 0.72f)
            return 0;
        float dx = x - column - 0.2f - 0.6f * Hash(column + 71, row), dy = y - row - 0.2f - 0.6f * Hash(column, row + 53);
        return MathF.Max(0, 1 - MathF.Sqrt(dx * dx + dy * dy) * Cell / 0.17f) * (bright - 0.66f) * 3;
    }

    /// <summary>Three rows of houses, the far ones pale; some windows are lit.</summary>
    Vector3 City(Vector3 sky, float around, float up)
    {
        // Told from the sky's colour alone: a Top of 0.2, 0.3, 0.35 adds up to 0.85 and is night.
        bool isNight = Top.X + Top.Y + Top.Z < 0.9f;
        for (int row = 2; row >= 0; row--)
        {
            float wide = row switch { 0 => 7.5f, 1 => 5, _ => 3 };
            // A whole number of houses goes round, 48, 72 or 120, so none is cut where the ring
            // closes.
            int count = (int)(360 / wide), house = (int)(around / (360f / count)) % count;
            float inside = around / (360f / count) - (int)(around / (360f / count));
            float high = row switch { 0 => -7, 1 => -1.5f, _ => 1.5f } + Hash(house, row) * (row == 0 ? 7 : 8);
            // Six kinds of roof, added to the wall's height. The last branch is a gable; it also
            // takes kind 2 in row 0, which has no steeples, and the rare hash of exactly 1.
            float middle = 0.5f - MathF.Abs(inside - 0.5f), top = high + (int)(Hash(house, row + 31) * 6) switch
            {
                0 => inside is > 0.62f and < 0.78f ? 1.4f : 0, // a chimney
                1 => MathF.Sqrt(MathF.Max(0, 0.25f - (inside - 0.5f) * (inside - 0.5f))) * wide * 0.7f, // a dome
                2 when row > 0 => middle > 0.27f ? 2.5f + (middle - 0.27f) * wide * 5 : 0, // a steeple
                _ => middle * wide * 0.9f,
            };
            if (up > top)
                continue;
            var wall = Vector3.Lerp(Horizon, isNight ? new Vector3(0.035f, 0.045f, 0.085f) : new Vector3(0.42f, 0.43f, 0.5f),
                0.96f - row * 0.26f) * (0.9f + 0.2f * Hash(house, row + 17));
            wall *= 1 + 0.25f * MathF.Max(0, 1 - (top - up) / 0.5f); // light along the ridge
            float size = row switch { 0 => 1.5f, 1 => 1.05f, _ => 0.75f }, x = inside * wide / size, y = up / size / 1.3f;
            // No panes in the roof or at the house's sides. Heights go below 0, so they need Floor
            // where x, never negative, can do with %.
            bool isPane = up < high - 0.5f && x % 1 is > 0.28f and < 0.68f && y - MathF.Floor(y) is > 0.25f and < 0.75f
                && inside is > 0.08f and < 0.92f;
            // Built from whole numbers only, so a pane is lit or dark as one.
            float lamp = Hash(house * 31 + (int)x, (int)MathF.Floor(y) * 7 + row);
            if (!isPane)
                return wall;
            return isNight && lamp > 0.7f ? Vector3.Lerp(wall, new Vector3(1, 0.72f, 0.36f), 0.9f - row * 0.2f) : wall * 0.82f;
        }
        return sky;
    }

    /// <summary>
    /// Each tree is a spike whose height falls off to both sides, roughened by noise. Neighbours
    /// overlap, so the trees to the left and right are tried as well and the highest counts.
    /// </summary>
    Vector3 Woods(Vector3 sky, float around, float up)
    {
        for (int row = 1; row >= 0; row--)
        {
            // Starting at 0 leaves no gap between trees below the horizon.
            float tall = 0;
            for (int shift = -1; shift <= 1; shift++)
            {
                float wide = row == 0 ? 2.4f : 1.5f;
                // Only the hash uses the wrapped number: of 240 trees, -1 becomes 239, so both
                // ends of the ring agree. The distance below needs the unwrapped one.
                int count = (int)(360 / wide), tree = (int)(around / 360 * count) + shift, own = (tree % count + count) % count;
                float from = MathF.Abs(around / 360 * count - tree - 0.5f);
                tall = MathF.Max(tall,
                    (row == 0 ? 3 : 5.5f) + Hash(own, row + 3) * 5 - from * (row == 0 ? 7 : 5.5f) + 0.7f * Noise(around * 4, up * 4));
            }
            if (up < tall)
                return Vector3.Lerp(Horizon, Top * 0.4f + new Vector3(0.01f, 0.03f, 0.02f), row == 0 ? 0.92f
                    : 0.6f) * (0.85f + 0.3f * Noise(around * 5, up * 6));
        }
        return sky;
    }
}
