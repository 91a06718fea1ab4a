using System.Numerics;

namespace Qov.dtbattle;

/// <summary>
/// The part of the picture that the display leaves free, as shares of it from the lower left corner. Whoever matters is seen there.
/// </summary>
public readonly record struct FreeView(float Left, float Bottom, float Right, float Top)
{
    const float HalfWidth = 0.5f, LowestEye = 0.5f;

    /// <summary>While the player decides, between his commands and the order; while somebody acts, down to the ground.</summary>
    public static readonly FreeView Deciding = new(0.24f, 0.2f, 0.78f, 0.86f), Acting = new(0.25f, 0.08f, 0.78f, 0.83f);

    /// <summary>Moves a camera sideways and back, never nearer, until all of them stand in this part.</summary>
    /// <param name="subjects">Where their feet are, and as w how tall they are.</param>
    public CameraPose Fit(CameraPose wanted, List<Vector4> subjects)
    {
        const int Steps = 4;
        if (subjects.Count == 0)
            return wanted;
        var turn = Space.Look(wanted.LookAt - wanted.Position);
        float half = MathF.Tan(wanted.Fov * MathF.PI / 360), aspect = Picture.Width / Picture.Height;
        var low = new Vector2((2 * Left - 1) * aspect, 2 * Bottom - 1) * half;
        var high = new Vector2((2 * Right - 1) * aspect, 2 * Top - 1) * half;
        var (right, up, ahead) = (Vector3.Transform(Vector3.UnitX, turn), Vector3.Transform(Vector3.UnitY, turn),
            Vector3.Transform(Vector3.UnitZ, turn));
        var moved = Vector3.Zero;
        for (int i = 0; i < Steps; i++)
        {
            var (from, to, depth) = Seen(wanted.Position + moved, subjects, right, up, ahead);
            float tooWide = MathF.Max((to.X - from.X) / (high.X - low.X), (to.Y - from.Y) / (high.Y - low.Y));
            var off = (from + to - low - high) / 2;
            moved += (right * off.X + up * off.Y - ahead * MathF.Max(0, tooWide - 1)) * depth;
        }
        moved.Y = MathF.Max(moved.Y, LowestEye - wanted.Position.Y);
        return wanted with { Position = wanted.Position + moved, LookAt = wanted.LookAt + moved };
    }

    /// <summary>The box around all of them in the picture, a metre before the camera, and how far away they are.</summary>
    static (Vector2 From, Vector2 To, float Depth) Seen(Vector3 eye, List<Vector4> subjects, Vector3 right, Vector3 up, Vector3 ahead)
    {
        var (from, to, depth) = (new Vector2(float.MaxValue), new Vector2(float.MinValue), 0f);
        foreach (var subject in subjects)
        {
            var way = subject.AsVector3() - eye;
            var top = way + new Vector3(0, subject.W, 0);
            float feetDepth = MathF.Max(0.5f, Vector3.Dot(way, ahead)), topDepth = MathF.Max(0.5f, Vector3.Dot(top, ahead));
            float middle = Vector3.Dot(way, right) / feetDepth, wide = HalfWidth / feetDepth;
            from = Vector2.Min(from, new(middle - wide, Vector3.Dot(way, up) / feetDepth));
            to = Vector2.Max(to, new(middle + wide, Vector3.Dot(top, up) / topDepth));
            depth += feetDepth / subjects.Count;
        }
        return (from, to, depth);
    }
}
