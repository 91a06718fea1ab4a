/*
 * Gives the colour of a surface at a place in metres, as red, green and blue, from a function
 * looked up by name. The functions keep no state: the same place gives the same colour, so a
 * surface can be painted in any order and by several threads. Most find the stone, board or tile
 * that a place lies in by rounding down, vary it with Hash, roughen it with Noise and darken its
 * joints with Step. Pictures are built from plain shapes instead. Results may pass 1, as in the
 * glow of the sea, so whoever writes them into bytes has to clamp.
 */
using System.Numerics;

namespace Qov.Content;

/// <summary>What surfaces of maps are made of, by name: a colour for each place in metres.</summary>
static class StonePaint
{
    /// <summary>
    /// Keys are matched by exact case. "gold" and "velvet" are also written out in Rope, so
    /// renaming them here means renaming them there.
    /// </summary>
    static readonly Dictionary<string, Func<float, float, Vector3>> stones = new()
    {
        ["marble"] = static (x, y) => Tiles(x, y, 1.5f, new(0.86f, 0.83f, 0.78f), new(0.42f, 0.42f, 0.47f)),
        ["flags"] = static (x, y) => Blocks(x, y, 1.3f, 0.9f, new(0.56f, 0.56f, 0.56f)),
        ["blocks"] = static (x, y) => Blocks(x, y, 1.6f, 0.62f, new(0.72f, 0.69f, 0.66f)),
        ["plaster"] = static (x, y) =>
            new Vector3(0.74f, 0.7f, 0.66f) * (0.92f + 0.12f * Noise(x * 1.3f, y * 1.3f) + 0.05f * Noise(x * 7, y * 7)),
        ["brick"] = static (x, y) => Blocks(x, y, 0.44f, 0.16f, new(0.6f, 0.36f, 0.28f)),
        ["wood"] = static (x, y) => Planks(x, y, new(0.5f, 0.35f, 0.22f)),
        ["slate"] = static (x, y) => Blocks(x, y, 0.7f, 0.42f, new(0.36f, 0.4f, 0.47f)),
        ["gold"] = static (x, y) => new Vector3(0.85f, 0.64f, 0.3f) * (0.9f + 0.15f * Noise(x * 3, y * 3)),
        ["velvet"] = static (x, y) =>
            new Vector3(0.42f, 0.08f, 0.1f) * (0.85f + 0.2f * MathF.Abs(MathF.Sin(x * 6)) + 0.06f * Noise(x * 20, y * 20)),
        ["crate"] = static (x, y) => Crate(x, y, new(0.56f, 0.4f, 0.25f)),
        ["cask"] = static (x, y) => Planks(x, y, new(0.46f, 0.3f, 0.18f)) * (0.9f + 0.2f * MathF.Sin(y * 3)),
        ["iron"] = static (x, y) => new Vector3(0.3f, 0.31f, 0.35f) * (0.85f + 0.25f * Noise(x * 6, y * 6)),
        ["tiles"] = static (x, y) => Scales(x, y, new(0.44f, 0.3f, 0.29f)),
        ["water"] = static (x, y) =>
            new Vector3(0.22f, 0.36f, 0.48f) * (0.8f + 0.5f * MathF.Pow(Noise(x * 2 + Noise(x, y * 3) * 2, y * 5), 3)),
        ["glass"] = Glass,
        ["sea"] = Sea,
        ["hills"] = Hills,
        ["portrait"] = Portrait,
        ["empty"] = Empty,
        ["parquet"] = static (x, y) => Parquet(x, y, new(0.52f, 0.34f, 0.2f)),
        ["damask"] = static (x, y) => Damask(x, y, new(0.34f, 0.11f, 0.13f)),
        ["sand"] = static (x, y) =>
            new Vector3(0.74f, 0.62f, 0.46f) * (0.82f + 0.16f * Noise(x * 0.7f, y * 0.7f) + 0.14f * Noise(x * 9, y * 9)),
        ["baize"] = Baize,
        ["coats"] = Coats,
        ["moss"] = static (x, y) => new Vector3(0.2f, 0.3f, 0.17f) * (0.7f + 0.5f * Noise(x * 2, y * 2) + 0.3f * Noise(x * 9, y * 9)),
    };

    public static IEnumerable<string> Names => stones.Keys;

    /// <summary>One that is looked at from near.</summary>
    public static bool IsPainting(string stone) => stone is "sea" or "hills" or "portrait" or "empty";

    /// <summary>One that is more than a pattern.</summary>
    public static bool IsFine(string stone) => stone is "coats";

    /// <summary>
    /// Null for a name that isn't there; a null name throws.
    /// </summary>
    public static Func<float, float, Vector3>? Find(string name) => stones.GetValueOrDefault(name);

    /// <summary>An old mirror: two streaks of light, one broad and one thin, and blind spots where the silver has gone.</summary>
    static Vector3 Glass(float x, float y)
    {
        // Equal along slanting lines, so the streaks lean: 0.62 m to the left for each metre up.
        float way = x + y * 0.62f;
        // High powers leave only the crest of the sine: the 60th a much thinner one than the 9th.
        // Max removes the lower half, which the even power would turn into a second streak. The
        // thin one follows about 0.48 m after the broad one, and both come again every 4.8 m.
        float broad = MathF.Pow(MathF.Max(0, MathF.Sin(way * 1.3f)), 9), thin = MathF.Pow(MathF.Max(0, MathF.Sin(way * 1.3f - 0.62f)), 60);
        var silver = Vector3.Lerp(new(0.16f, 0.27f, 0.27f), new(0.36f, 0.52f, 0.5f), Math.Clamp(y / 4, 0, 1));
        float blind = MathF.Max(0, Noise(x * 2.4f, y * 2.4f) - 0.62f);
        return silver * (1 - blind) + new Vector3(0.42f, 0.5f, 0.46f) * (broad * 0.75f + thin * 0.5f);
    }

    // Paintings, 2.4 m wide and 1.6 m high: box faces of that size show one

    /// <summary>The evening sea, with a sail that comes home.</summary>
    static Vector3 Sea(float x, float y)
    {
        const float Horizon = 0.72f;
        float glow = MathF.Exp(-MathF.Abs(x - 1.5f) * 1.1f);
        var sky = Vector3.Lerp(new(0.95f, 0.62f, 0.34f), new(0.2f, 0.26f, 0.5f),
            Math.Clamp((y - Horizon) / 0.8f, 0, 1)) + new Vector3(0.22f, 0.14f, 0.04f) * glow;
        // Noise runs four times as fast upwards as sideways, which draws it out into flat bands of
        // cloud.
        sky = Vector3.Lerp(sky, new(0.62f, 0.42f, 0.46f), MathF.Max(0, Noise(x * 2.2f, y * 9) - 0.55f) * 1.6f);
        float wave = Noise(x * 5, y * 34) * 0.5f + Noise(x * 11, y * 60) * 0.3f;
        // Only crests above 0.42 glitter, and only near x = 1.5, where the glow of the sky is.
        var sea = new Vector3(0.08f, 0.17f, 0.27f) * (0.7f + wave) + new Vector3(0.7f, 0.4f, 0.16f) * glow * MathF.Max(0,
            wave - 0.42f) * 1.8f;
        // The sail is a triangle: 0.136 m to each side at its foot, nothing at 1.14. The hull lies
        // across the horizon, so both are laid over sky and sea afterwards.
        bool isSail = MathF.Abs(x - 0.8f) < (1.14f - y) * 0.34f && y is > 0.74f and < 1.14f, isHull = MathF.Abs(x - 0.8f) < 0.2f
            && y is > 0.68f and < 0.73f;
        var color = y > Horizon ? sky : sea;
        if (isSail)
            color = new(0.9f, 0.82f, 0.7f);
        else if (isHull)
            color = new(0.16f, 0.1f, 0.08f);
        return Strokes(x, y) * color;
    }

    /// <summary>Hills behind hills, and a lonely tree.</summary>
    static Vector3 Hills(float x, float y)
    {
        var color = Vector3.Lerp(new(0.86f, 0.82f, 0.66f), new(0.4f, 0.56f, 0.68f), y / 1.6f);
        // From the farthest ridge to the nearest, each painting over those behind it. The noise
        // gets a fixed second value, so a ridge's height depends on x alone, and row * 7 gives
        // each its own outline.
        for (int row = 3; row >= 0; row--)
            if (y < 0.28f + row * 0.22f + 0.22f * Noise(x * (1.1f + row * 0.5f) + row * 7, 3))
                color = Vector3.Lerp(new(0.16f, 0.26f, 0.14f), new(0.5f, 0.6f, 0.6f), row / 3.4f) * (0.85f + 0.3f * Noise(x * 6, y * 9));
        // Noise adds up to 0.08 to the distance, so the crown's edge lies raggedly between 0.18
        // and 0.26 m from its middle.
        float crown = Vector2.Distance(new(x, y), new(1.7f, 0.9f)) + 0.08f * Noise(x * 12, y * 12);
        bool isTree = crown < 0.26f || (MathF.Abs(x - 1.7f) < 0.025f && y is > 0.35f and < 0.9f);
        return Strokes(x, y) * (isTree ? new Vector3(0.12f, 0.17f, 0.09f) * (0.8f + 0.5f * Noise(x * 14, y * 14)) : color);
    }

    /// <summary>A lady before a dark wall. Nobody knows her name.</summary>
    static Vector3 Portrait(float x, float y)
    {
        // From here on 0 is the middle of the picture, 2.4 m wide.
        x -= 1.2f;
        var wall = new Vector3(0.2f, 0.13f, 0.09f) * (0.8f + 0.5f * Noise(x * 2, y * 2) + 0.25f * MathF.Exp(-x * x * 3));
        // Below 1 is inside an oval, 1 is its rim.
        float face = Oval(x, y - 1.08f, 0.16f, 0.21f), hair = Oval(x, y - 1.13f, 0.23f, 0.27f), neck = Oval(x, y - 0.8f, 0.07f, 0.16f);
        // Light falls from the left: 1.25 at x = -0.25, down to 0.75 at 0.25.
        float dress = Oval(x, y - 0.1f, 0.52f, 0.66f), light = 0.75f + 0.5f * Math.Clamp(0.5f - x * 2, 0, 1);
        var skin = new Vector3(0.82f, 0.6f, 0.46f) * light;
        // The inner Abs folds the face in half, so one test finds both eyes.
        bool isEye = MathF.Abs(y - 1.11f) < 0.012f && MathF.Abs(MathF.Abs(x) - 0.062f) < 0.026f, isMouth = MathF.Abs(y - 0.98f) < 0.008f
            && MathF.Abs(x) < 0.035f;
        return Strokes(x, y) * Color();

        // The first match wins, so this goes from front to back: features before the face, the
        // face before the hair around it. The dress covers the neck except for its outermost rim.
        Vector3 Color()
        {
            if (face < 1 && isEye)
                return new(0.1f, 0.07f, 0.06f);
            if (face < 1 && isMouth)
                return new(0.6f, 0.22f, 0.2f);
            if (face < 1)
                return skin;
            if (neck < 1 && dress > 0.93f)
                return skin * 0.86f;
            if (hair < 1)
                return new Vector3(0.24f, 0.13f, 0.07f) * light;
            return dress < 1 ? new Vector3(0.42f, 0.09f, 0.12f) * (light + 0.3f * Noise(x * 9, y * 3)) : wall;
        }

        static float Oval(float x, float y, float wide, float high) => x * x / (wide * wide) + y * y / (high * high);
    }

    /// <summary>The canvas that somebody has left: only its outline in the dust.</summary>
    static Vector3 Empty(float x, float y) =>
        new Vector3(0.42f, 0.38f, 0.34f) * (0.9f + 0.14f * Noise(x * 3, y * 3)) * (MathF.Abs(x - 1.2f) < 0.3f && y < 1.2f ? 1.12f : 1);

    /// <summary>A carpet for many feet: dark green, in lozenges with a thread of brass.</summary>
    static Vector3 Baize(float x, float y)
    {
        const float Wide = 0.9f;
        // Both are 1 at a cell's edge and 0 in its middle, so u + v = 1 draws a lozenge. At x =
        // 0.45, y = 0.45 the sum is 0, inside; at 0, 0 it is 2, outside. Floor keeps this right
        // below 0 too.
        float u = MathF.Abs((x / Wide - MathF.Floor(x / Wide)) * 2 - 1), v = MathF.Abs((y / Wide - MathF.Floor(y / Wide)) * 2 - 1);
        float edge = MathF.Abs(u + v - 1), nap = 0.86f + 0.16f * Noise(x * 1.1f, y * 1.1f) + 0.14f * Noise(x * 34, y * 34);
        if (edge < 0.035f)
            return new Vector3(0.4f, 0.34f, 0.2f) * nap;
        return (u + v < 1 ? new Vector3(0.13f, 0.2f, 0.17f) : new Vector3(0.17f, 0.25f, 0.21f)) * nap;
    }

    /// <summary>On hooks, side by side, each with its brass number: two metres high. Nobody has fetched them.</summary>
    static Vector3 Coats(float x, float y)
    {
        const float Wide = 0.62f, Shoulders = 1.68f, Cuffs = 0.86f;
        // This number feeds each hash below, so length, colour, cuffs and folds stay the same all
        // over one coat.
        int coat = (int)MathF.Floor(x / Wide);
        // -1 to 1 across the coat, with 0 at its buttons.
        float u = (x / Wide - coat) * 2 - 1, side = MathF.Abs(u);
        // Hems hang between 0.3 and 0.62 m; shoulders drop with the square of the distance, from
        // 1.68 in the middle to about 1.39 at the sleeve's outer edge.
        float hem = 0.3f + 0.32f * Hash(coat, 3), slope = Shoulders - 0.34f * side * side;
        var cloth = ((int)(Hash(coat, 1) * 6)) switch
        {
            0 => new Vector3(0.32f, 0.38f, 0.58f),
            1 => new Vector3(0.56f, 0.42f, 0.29f),
            2 => new Vector3(0.46f, 0.48f, 0.52f),
            3 => new Vector3(0.26f, 0.42f, 0.34f),
            4 => new Vector3(0.5f, 0.2f, 0.23f),
            _ => new Vector3(0.66f, 0.58f, 0.43f),
        };
        float across = side * Wide / 2, tag = MathF.Abs(y - 1.86f);
        // Before the hook, which would otherwise run across the number.
        if (across < 0.04f && tag < 0.04f)
            return new(0.95f, 0.74f, 0.36f);
        if (across < 0.012f && y > slope)
            return new(0.4f, 0.38f, 0.36f); // its hook
        bool isSleeve = side > 0.62f && y > Cuffs - 0.06f * Hash(coat, 5);
        // What is left over is the dark behind the coats. The body ends at 0.7 and only sleeves
        // reach on to 0.93, so below the cuffs there is a gap between neighbours.
        if (y > slope || y < hem || side > 0.93f || side > 0.7f && !isSleeve)
            return new Vector3(0.1f, 0.085f, 0.075f) * (0.8f + 0.3f * Noise(x * 6, y * 2));
        if (MathF.Abs(side - 0.62f) < 0.035f || across < 0.01f)
            return cloth * 0.42f; // where sleeves begin, and where it is buttoned
        float fold = MathF.Sin(u * (6 + 3 * Hash(coat, 7)) + Noise(x * 2, y * 1.5f) * 2.4f);
        return cloth * (0.86f + 0.2f * fold) * (isSleeve ? 0.82f : 1);
    }

    /// <summary>
    /// A factor from 0.93 to 1.07 for brush strokes: long sideways and narrow upwards. The inner
    /// noise bends them, so they don't lie in straight rows.
    /// </summary>
    static float Strokes(float x, float y) => 0.93f + 0.14f * Noise(x * 18 + Noise(x, y) * 6, y * 44);

    /// <summary>Two colours in turn, with veins.</summary>
    static Vector3 Tiles(float x, float y, float size, Vector3 light, Vector3 dark)
    {
        int column = (int)MathF.Floor(x / size), row = (int)MathF.Floor(y / size);
        // Distance to the nearest joint, turned back into metres, so joints keep their width
        // whatever the tile's size.
        float u = x / size - column, v = y / size - row, edge = MathF.Min(MathF.Min(u, 1 - u), MathF.Min(v, 1 - v)) * size;
        // + binds before &, so this is the parity of the sum; it alternates below 0 as well.
        var stone = (column + row & 1) == 0 ? light : dark;
        // Veins run where the noise crosses its middle, which makes thin lines rather than spots.
        // Column and row shift the noise, so a vein breaks off at the joint as it would between
        // two slabs.
        float vein = MathF.Abs(Noise(x * 0.9f + column * 7.3f, y * 0.9f + row * 3.1f) * 2 - 1 + 0.35f * Noise(x * 5, y * 5));
        stone *= 0.9f + 0.14f * Hash(column, row) - 0.16f * MathF.Max(0, 1 - vein * 9) + 0.05f * Noise(x * 11, y * 11);
        return stone * Step(0.004f, 0.018f, edge, 0.55f);
    }

    /// <summary>Stones in rows, each shifted against the one below.</summary>
    static Vector3 Blocks(float x, float y, float wide, float high, Vector3 color)
    {
        int row = (int)MathF.Floor(y / high);
        // Every other row moves by half a stone, and each by up to a fifth more, so joints don't
        // line up over many rows. This has to come before column is taken.
        x += (row & 1) * wide / 2 + Hash(row, 5) * wide * 0.2f;
        int column = (int)MathF.Floor(x / wide);
        float u = x - column * wide, v = y - row * high, edge = MathF.Min(MathF.Min(u, wide - u), MathF.Min(v, high - v));
        float rough = Noise(x * 3, y * 3) * 0.6f + Noise(x * 13, y * 13) * 0.4f;
        color *= 0.82f + 0.24f * Hash(column, row) + 0.16f * (rough - 0.5f);
        // The roughness moves the edge by up to 6 mm either way, so joints aren't ruled lines.
        return color * Step(0.006f, 0.03f, edge + (rough - 0.5f) * 0.012f, 0.5f);
    }

    /// <summary>
    /// Boards run along y without end, 0.24 m wide. Grain changes quickly across and slowly along,
    /// and is shifted for each board so that it stops at the joint. For boards that run along x,
    /// callers swap x and y.
    /// </summary>
    static Vector3 Planks(float x, float y, Vector3 color)
    {
        const float Width = 0.24f;
        int plank = (int)MathF.Floor(x / Width);
        float u = x - plank * Width, edge = MathF.Min(u, Width - u), grain = Noise(x * 26 + plank * 9, y * 1.1f + plank * 4);
        return color * (0.78f + 0.28f * Hash(plank, 3) + 0.22f * (grain - 0.5f)) * Step(0.002f, 0.014f, edge, 0.4f);
    }

    /// <summary>Short boards that meet at right angles.</summary>
    static Vector3 Parquet(float x, float y, Vector3 color)
    {
        // Three boards of Planks, 3 * 0.24; any other size would cut boards at the edge of a
        // square.
        const float Size = 0.72f;
        int column = (int)MathF.Floor(x / Size), row = (int)MathF.Floor(y / Size);
        return (column + row & 1) == 0 ? Planks(x, y, color) : Planks(y, x, color * 0.9f);
    }

    /// <summary>Silk on walls: a flower in a diamond, shiny on dull.</summary>
    static Vector3 Damask(float x, float y, Vector3 color)
    {
        const float Wide = 0.6f, High = 0.9f;
        int row = (int)MathF.Floor(y / High);
        float u = MathF.Abs((x / Wide + (row & 1) * 0.5f) % 1 - 0.5f) * 2, v = MathF.Abs(y / High - row - 0.5f) * 2;
        if (x < 0)
            u = MathF.Abs(1 + (x / Wide + (row & 1) * 0.5f) % 1 - 0.5f) * 2 % 2;
        // Two outlines, not filled shapes: a wavy one for the flower, which starts at u = 0.51 for
        // v = 0 and closes at v = 1, and the straight sides of the diamond.
        float flower = MathF.Abs(u - 0.34f * (1 - v) * (1 + 0.5f * MathF.Cos(v * 9))), edge = MathF.Abs(u + v - 0.96f);
        return color * ((flower < 0.1f || edge < 0.04f ? 1.35f : 1) + 0.05f * Noise(x * 30, y * 30));
    }

    /// <summary>Boards in a frame of boards, 1.2 m wide and high, with a slanting one across.</summary>
    static Vector3 Crate(float x, float y, Vector3 color)
    {
        const float Size = 1.2f, Frame = 0.13f;
        float u = x - MathF.Floor(x / Size) * Size, v = y - MathF.Floor(y / Size) * Size, edge =
            MathF.Min(MathF.Min(u, Size - u), MathF.Min(v, Size - v));
        // 0.7 is about 1 / sqrt(2), which makes it the distance from the diagonal in metres.
        float across = MathF.Abs(u - v) * 0.7f;
        bool isFrame = edge < Frame, isSlat = !isFrame && across < Frame * 0.6f;
        // How far it is to the nearest edge of the board one is on, frame or slat, so that both
        // get the same dark line.
        float border = isSlat ? Frame * 0.6f - across : MathF.Min(edge, Frame - edge);
        // The boards behind run sideways and are darker; they lie in a shadow that reaches 0.09 m
        // out from frame and slat.
        return isFrame || isSlat
            ? color * (0.95f + 0.2f * Noise(x * 4, y * 24)) * Step(0, 0.014f, border, 0.45f)
            : Planks(y + 0.05f, x, color * 0.72f) * Step(0, 0.09f, MathF.Min(edge - Frame, across - Frame * 0.6f), 0.55f);
    }

    /// <summary>Roof tiles: rounded below, each row shifted.</summary>
    static Vector3 Scales(float x, float y, Vector3 color)
    {
        const float Wide = 0.34f, High = 0.3f;
        int row = (int)MathF.Floor(y / High);
        x += (row & 1) * Wide / 2;
        int column = (int)MathF.Floor(x / Wide);
        // The square of u lets the dark joint climb at both sides: in the middle of a tile it is
        // already half gone at v = 0.055, at the sides it stays fully dark up to v = 0.25.
        float u = (x / Wide - column) * 2 - 1, v = y / High - row, round = v - 0.3f * u * u;
        return color * (0.78f + 0.34f * Hash(column, row) + 0.1f * Noise(x * 9, y * 9)) * Step(-0.05f, 0.16f, round, 0.4f);
    }

    /// <summary>A joint: dark at the edge.</summary>
    static float Step(float from, float to, float edge, float dark)
    {
        // Gives dark up to from, 1 beyond to, and a soft curve between. For Tiles, an edge of
        // 0.011 lies halfway from 0.004 to 0.018: 0.55 + 0.45 * 0.5 = 0.775. The two limits must
        // differ, or this divides by 0.
        float t = Math.Clamp((edge - from) / (to - from), 0, 1);
        return dark + (1 - dark) * t * t * (3 - 2 * t);
    }

    /// <summary>The corners of the field that a place lies in: who goes on in small steps stays in it for long.</summary>
    public struct Field
    {
        /// <summary>
        /// Noise writes to these, so a Field must be used where it lies, as in a span; a copy would
        /// keep its corners to itself. One that jumps between distant places saves nothing.
        /// </summary>
        int column, row;
        float lowLeft, lowRight, highLeft, highRight;
        bool isKnown;

        /// <summary>As <see cref="StonePaint.Noise"/> has it.</summary>
        public float Noise(float x, float y)
        {
            int nowColumn = (int)MathF.Floor(x), nowRow = (int)MathF.Floor(y);
            // A new Field has column and row 0, which is a real cell; without isKnown its corners
            // would be taken as 0 there.
            if (!isKnown || nowColumn != column || nowRow != row)
            {
                column = nowColumn;
                row = nowRow;
                isKnown = true;
                lowLeft = Hash(column, row);
                lowRight = Hash(column + 1, row);
                highLeft = Hash(column, row + 1);
                highRight = Hash(column + 1, row + 1);
            }
            // The same blend as in StonePaint.Noise; change both or neither.
            float u = x - column, v = y - row;
            u = u * u * (3 - 2 * u);
            v = v * v * (3 - 2 * v);
            float low = lowLeft + (lowRight - lowLeft) * u, high = highLeft + (highRight - highLeft) * u;
            return low + (high - low) * v;
        }
    }

    /// <summary>
    /// Smooth noise from 0 to 1: each whole-numbered corner has its Hash, and places between blend
    /// the four around them. At a corner it is that Hash, in a cell's middle the mean of all four.
    /// Multiplying x and y by more makes it finer.
    /// </summary>
    public static float Noise(float x, float y)
    {
        int column = (int)MathF.Floor(x), row = (int)MathF.Floor(y);
        float u = x - column, v = y - row;
        // Flattens the blend at both ends, so no creases show where cells meet.
        u = u * u * (3 - 2 * u);
        v = v * v * (3 - 2 * v);
        float low = Hash(column, row) + (Hash(column + 1, row) - Hash(column, row)) * u, high =
            Hash(column, row + 1) + (Hash(column + 1, row + 1) - Hash(column, row + 1)) * u;
        return low + (high - low) * v;
    }

    /// <summary>0 to 1, always the same for the same place.</summary>
    public static float Hash(int x, int y)
    {
        // The products may pass the range of int and are meant to wrap; in a checked context this
        // would throw. Any change to these numbers repaints all that is built on Hash.
        uint h = (uint)(x * 374761393 + y * 668265263);
        h = (h ^ h >> 13) * 1274126177;
        // 65535 is itself among the values, so exactly 1 can come out: (int)(Hash(coat, 1) * 6)
        // may be 6, which the default branch in Coats takes.
        return ((h ^ h >> 16) & 0xFFFF) / 65535f;
    }
}
