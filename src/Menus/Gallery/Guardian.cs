/*
 * Builds the mesh of a winged stone figure on a pedestal from a single MeshBuilder. Build turns
 * the pedestal, then hands the builder to one method for each part of the figure. They share the
 * builder's Place and Tint, so each part has to set its own place before it adds shapes; only Hood
 * relies on the place that Head has left. Curved skins go through Cover, which asks a function for
 * points on a grid and joins them with quads. Paired parts take a side of -1 or 1 and multiply x
 * by it.
 */
using System.Numerics;

namespace Qov;

/// <summary>The winged guardian of the gallery, with a sword set down before it. It looks along -z and stands on its pedestal.</summary>
public static class Guardian
{
    const float Foot = 0.42f; // the pedestal's height

    public static Mesh Build()
    {
        var stone = new MeshBuilder();
        stone.Lathe([new(0, 0), new(0.62f, 0), new(0.62f, 0.1f), new(0.54f, 0.16f), new(0.5f, 0.18f), new(0.5f, 0.32f), new(0.56f, 0.36f),
            new(0.56f, Foot), new(0, Foot)], 8);
        Robe(stone);
        Head(stone);
        foreach (int side in (int[])[-1, 1])
        {
            Arm(stone, side);
            Wing(stone, side);
        }
        Sword(stone);
        return stone.Build("guardian");
    }

    static void Robe(MeshBuilder stone)
    {
        Vector2[] outline = MeshBuilder.Curve([new(0.36f, 0), new(0.31f, 0.2f), new(0.25f, 0.5f), new(0.2f, 0.82f), new(0.165f, 1),
            new(0.19f, 1.16f), new(0.215f, 1.3f), new(0.17f, 1.4f), new(0.07f, 1.46f)], 5);
        stone.At(0, Foot, 0);
        // The last argument is one less than the number of points, because Cover also asks for the
        // height above the last row of quads.
        Cover(stone, 96, outline.Length - 1, (turn, height) =>
        {
            var (radius, y) = (outline[height].X, outline[height].Y);
            // Folds are deepest at the hem (0.1 at y = 0) and gone from y = 1.05 upwards. Max
            // keeps the base of the power from going negative, which would give NaN.
            float folds = 0.1f * MathF.Pow(Math.Max(0, 1 - y / 1.05f), 0.8f);
            float angle = turn * MathF.Tau;
            // The angle is multiplied by whole numbers only, so turn 0 and turn 1 give the same
            // radius and the robe closes without a step.
            radius *= 1 + folds * (MathF.Cos(11 * angle + MathF.Sin(angle * 2 + y * 2)) + 0.4f * MathF.Cos(23 * angle));
            return new Vector3(-MathF.Sin(angle) * radius, y, MathF.Cos(angle) * radius * (y > 1.05f ? 0.68f : 0.68f + (1.05f - y) * 0.2f));
        });
    }

    static void Head(MeshBuilder stone)
    {
        stone.At(0, Foot, 0).Capsule(new(0, 1.4f, 0), new(0, 1.56f, -0.01f), 0.06f, 0.052f);
        stone.At(0, Foot + 1.665f, -0.02f);
        Cover(stone, 32, 16, (turn, height) =>
        {
            var (sin, cos) = MathF.SinCos(turn * MathF.Tau);
            // Heights 0 to 16 become -90 to 90 degrees: y runs from -1 to 1, and ring, the cosine,
            // shrinks to nothing at both poles.
            var (y, ring) = MathF.SinCos((height / 16f - 0.5f) * MathF.PI);
            ring *= y < 0 ? 1 + 0.25f * y : 1; // narrower towards the chin
            return new Vector3(-sin * ring * 0.088f, y * 0.125f, cos * ring * 0.1f);
        });
        stone.Capsule(new(0, 0.024f, -0.094f), new(0, -0.026f, -0.103f), 0.007f, 0.012f);
        stone.Tint = new Color(0.42f, 0.42f, 0.42f); // closed eyes, and a mouth
        foreach (int side in (int[])[-1, 1])
            stone.Capsule(new(side * 0.056f, 0.014f, -0.076f), new(side * 0.02f, 0.008f, -0.095f), 0.005f, 0.007f, 8);
        stone.Capsule(new(-0.018f, -0.064f, -0.08f), new(0.018f, -0.064f, -0.08f), 0.005f, 0.005f, 8);
        stone.Tint = Color.White;
        Hood(stone);
        // Rotation comes first and the move second, so the halo tilts about its own centre, its
        // top leaning back, before it goes behind the head.
        stone.Place = Matrix4x4.CreateRotationX(0.12f) * Matrix4x4.CreateTranslation(0, Foot + 1.74f, 0.13f);
        Ring(stone, 0.27f, 0.011f);
    }

    /// <summary>Open at the front, with an inner side.</summary>
    static void Hood(MeshBuilder stone)
    {
        foreach (float inside in (float[])[0, 0.012f])
            Cover(stone, 28, 14, (turn, height) =>
            {
                // At the bottom 0.14 of a turn is left free on either side of the front, about 100
                // degrees together; at the top the gap has closed.
                float rise = height / 14f, open = 0.14f * (1 - rise * rise * rise);
                // Half a turn is added because angle 0 points to the back. The inner sheet runs
                // the other way round, which turns its quads to face inwards.
                float angle = MathF.PI + (open + (inside > 0 ? 1 - turn : turn) * (1 - 2 * open)) * MathF.Tau;
                float radius = 0.143f * MathF.Sqrt(1 - MathF.Pow(Math.Max(0, rise - 0.4f) / 0.6f, 2.5f))
                    + 0.07f * MathF.Max(0, 0.3f - rise) - inside;
                return new Vector3(-MathF.Sin(angle) * radius, -0.23f + rise * 0.39f - inside, MathF.Cos(angle) * radius * 1.1f);
            });
    }

    static void Arm(MeshBuilder stone, int side)
    {
        stone.At(0, Foot, 0);
        Vector3 shoulder = new(side * 0.185f, 1.33f, 0.01f), elbow = new(side * 0.285f, 1.05f, -0.06f),
            hand = new(side * 0.018f, 1.05f, -0.31f);
        stone.Capsule(shoulder, elbow, 0.074f, 0.066f, 20);
        stone.Capsule(elbow, Vector3.Lerp(elbow, hand, 0.72f), 0.066f, 0.058f, 20);
        // The hand starts at 0.7 of the forearm while the sleeve ends at 0.72, so no gap shows.
        // Both hands end around the sword's grip; move one and the other has to follow.
        stone.Capsule(Vector3.Lerp(elbow, hand, 0.7f), hand, 0.034f, 0.034f);
    }

    static void Wing(MeshBuilder stone, int side)
    {
        for (int row = 0; row < 3; row++)
            for (int i = 0; i < 10 - 2 * row; i++)
            {
                // Rows have 10, 8 and 6 feathers, and share runs from 0 to 1 in each. The first
                // feather of row 0 is 0.98 long and its last 0.48; row 2 has 0.4 of that.
                float share = i / (9f - 2 * row), length = (0.98f - 0.5f * share) * (1 - row * 0.3f), bend = -side * 0.1f * length;
                var feather = MeshBuilder.Curve([new(0, 0), new(-0.05f + bend * 0.2f, length * 0.4f),
                    new(-0.045f + bend * 0.6f, length * 0.8f), new(bend, length), new(0.045f + bend * 0.6f, length * 0.8f),
                    new(0.05f + bend * 0.2f, length * 0.4f), new(0, 0)], 3);
                // Feathers fan out from 0.3 to 2.3 radians off the upright. The small steps in z
                // keep overlapping feathers out of one plane, with the shorter rows in front.
                stone.Place = Matrix4x4.CreateRotationZ(-side * (0.3f + share * 2)) * Matrix4x4.CreateRotationY(side * 0.3f)
                    * Matrix4x4.CreateTranslation(side * (0.1f + 0.12f * (1 - share)), Foot + 1.2f + 0.2f * (1 - share),
                        0.2f - row * 0.022f + i * 0.004f);
                // The outline comes back to its starting point, so the repeated last point is
                // dropped.
                stone.Extrude(feather[..^1], 0.018f, 0.006f);
            }
    }

    static void Sword(MeshBuilder stone)
    {
        // The blade's tip is at y = 0 here, which is the top of the pedestal.
        stone.At(0, Foot, -0.32f).Extrude([new(-0.03f, 0.9f), new(0.03f, 0.9f), new(0.024f, 0.12f), new(0, 0), new(-0.024f, 0.12f)],
            0.022f, 0.008f);
        stone.Capsule(new(-0.14f, 0.92f, 0), new(0.14f, 0.92f, 0), 0.018f, 0.018f);
        stone.Capsule(new(0, 0.92f, 0), new(0, 1.1f, 0), 0.016f, 0.016f);
        stone.At(0, Foot + 1.13f, -0.32f).Sphere(0.032f, 12);
    }

    static void Ring(MeshBuilder stone, float radius, float thickness) => Cover(stone, 64, 10, (turn, height) =>
    {
        var (sin, cos) = MathF.SinCos(turn * MathF.Tau);
        // Height 10 is a full turn again, which closes the tube; the 10 must match the one given
        // to Cover.
        var (depth, outwards) = MathF.SinCos(height / 10f * MathF.Tau);
        return new Vector3(sin * (radius + thickness * outwards), cos * (radius + thickness * outwards), thickness * depth);
    });

    /// <summary>A surface of so many places around and upwards.</summary>
    static void Cover(MeshBuilder stone, int around, int up, Func<float, int, Vector3> place)
    {
        for (int y = 0; y < up; y++)
            for (int x = 0; x < around; x++)
            {
                float here = (float)x / around, next = (x + 1f) / around;
                stone.Quad(place(here, y), place(here, y + 1), place(next, y + 1), place(next, y));
            }
    }
}
