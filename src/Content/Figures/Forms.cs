using System.Numerics;
using Qov.Engine;

namespace Qov.Content;

/// <summary>The forms that figures are made of, as distances. Some only come near the true distance: enough to find the surface.</summary>
static class Forms
{
    public static Form Ball(Vector3 radii) => p =>
    {
        float near = (p / radii).Length(), slope = (p / (radii * radii)).Length();
        return slope < 1e-6f ? -MathF.Min(radii.X, MathF.Min(radii.Y, radii.Z)) : near * (near - 1) / slope;
    };

    public static Form Limb(Vector3 from, Vector3 to, float thick, float thin)
    {
        var along = to - from;
        float length = along.LengthSquared();
        return p =>
        {
            float share = length < 1e-8f ? 0 : Math.Clamp(Vector3.Dot(p - from, along) / length, 0, 1);
            return Vector3.Distance(p, from + along * share) - float.Lerp(thick, thin, share);
        };
    }

    public static Form Box(Vector3 size, float round)
    {
        var half = size / 2 - new Vector3(round);
        return p =>
        {
            var q = Vector3.Abs(p) - half;
            return Vector3.Max(q, Vector3.Zero).Length() + MathF.Min(MathF.Max(q.X, MathF.Max(q.Y, q.Z)), 0) - round;
        };
    }

    /// <summary>A ring about the y axis, as high as it is thick or higher.</summary>
    public static Form Ring(float wide, float deep, float thick, float high) => p =>
    {
        float angle = MathF.Atan2(p.Z / deep, p.X / wide);
        var (sin, cos) = MathF.SinCos(angle);
        float away = new Vector2(p.X, p.Z).Length() - new Vector2(wide * cos, deep * sin).Length();
        float up = MathF.Max(0, MathF.Abs(p.Y) - high / 2);
        return new Vector2(away, up).Length() - thick;
    };

    /// <summary>What hangs about the y axis: its outline by height, flatter from the front, with folds that deepen downwards.</summary>
    /// <param name="thick">0 fills it; otherwise it is a sheet.</param>
    /// <param name="from">Degrees about the axis between which there is cloth; 0 is in front, positive to the right.</param>
    public static Form Cloth(Vector2[] outline, float flat, int folds, float depth, float thick, float from, float to, float seed)
    {
        float top = outline.Max(point => point.Y), bottom = outline.Min(point => point.Y);
        float[] radii = Table(outline, bottom, top);
        return p =>
        {
            float share = Math.Clamp((p.Y - bottom) / (top - bottom), 0, 1), down = 1 - share;
            float at = share * (radii.Length - 1);
            int i = Math.Min((int)at, radii.Length - 2);
            float radius = float.Lerp(radii[i], radii[i + 1], at - i);
            float x = p.X, z = p.Z / flat, angle = MathF.Atan2(x, z);
            radius += depth * (seed == 0 ? Strip(angle) : Fold(angle, down));
            float away = (MathF.Sqrt(x * x + z * z) - radius) * MathF.Min(1, flat) * 0.8f;
            if (thick > 0)
                away = MathF.Abs(away) - thick / 2;
            float ends = MathF.Max(p.Y - top, bottom - p.Y);
            if (to - from < 360)
            {
                float middle = (from + to) / 2 * MathF.PI / 180, half = (to - from) / 2 * MathF.PI / 180;
                float turn = MathF.Abs(MathF.IEEERemainder(angle - middle, MathF.Tau));
                ends = MathF.Max(ends, (turn - half) * MathF.Max(0.02f, radius));
            }
            return MathF.Max(away, ends) < 0 ? MathF.Max(away, ends) : new Vector2(MathF.Max(away, 0), MathF.Max(ends, 0)).Length();
        };

        // Strips side by side, with a groove between them.
        float Strip(float angle) => MathF.Min(1, 3 * MathF.Abs(MathF.Sin(angle * folds / 2))) - 1;

        // Folds of two widths that wander a little, so that none is like its neighbour.
        float Fold(float angle, float down)
        {
            float wave = angle * folds + (0.9f * MathF.Sin(angle * 2 + seed) + 0.5f * MathF.Sin(down * 4 + seed * 3));
            return MathF.Min(1, down * 1.5f) * (MathF.Sin(wave) + 0.45f * MathF.Sin(wave * 0.5f + 1.3f + seed));
        }
    }

    static float[] Table(Vector2[] outline, float bottom, float top)
    {
        var curve = MeshBuilder.Curve(outline, 12);
        float[] radii = new float[64];
        for (int i = 0; i < radii.Length; i++)
        {
            float y = float.Lerp(bottom, top, i / 63f);
            int next = Math.Max(1, Array.FindIndex(curve, 1, point => (point.Y - y) * (curve[^1].Y - curve[0].Y) >= 0));
            var (a, b) = (curve[next - 1], curve[next]);
            radii[i] = float.Lerp(a.X, b.X, Math.Clamp(a.Y == b.Y ? 0 : (y - a.Y) / (b.Y - a.Y), 0, 1));
        }
        return radii;
    }

    /// <summary>Furrows that run from pole to pole, as in hair or on a shell.</summary>
    public static Form Furrowed(Form form, int count, float depth, float twist) =>
        p => form(p) + depth * (MathF.Abs(MathF.Sin(MathF.Atan2(p.X, p.Z) * count / 2 + p.Y * twist)) - 0.5f) * -1;
}
