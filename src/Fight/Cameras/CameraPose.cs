using System.Numerics;

namespace Qov;

/// <summary>Where a camera stands, what it looks at, and how wide it sees.</summary>
/// <param name="Roll">Degrees by which it is tilted to a side.</param>
public readonly record struct CameraPose(Vector3 Position, Vector3 LookAt, float Fov, float Roll = 0)
{
    public Quaternion Rotation => Space.Look(LookAt - Position) * Space.Rotation(new(0, 0, Roll));

    /// <summary>Below 1 at the left and right edge: nobody is cut in two there while a shot is about somebody else.</summary>
    public float InsidePicture(Vector3 body)
    {
        const float Inside = 0.8f, Out = 0.84f; // hardly anybody stays half seen
        var seen = Vector3.Transform(body - Position, Quaternion.Inverse(Rotation));
        float half = MathF.Tan(Fov * MathF.PI / 360) * Picture.Width / Picture.Height;
        return seen.Z <= 0 ? 1 : Math.Clamp((Out - MathF.Abs(seen.X) / seen.Z / half) / (Out - Inside), 0, 1);
    }

    /// <summary>On its way it goes around what it looks at, never through it.</summary>
    public static CameraPose Blend(in CameraPose from, in CameraPose to, float way)
    {
        var (before, after) = (Around.Of(from), Around.Of(to));
        float turn = MathF.IEEERemainder(after.Turn - before.Turn, MathF.Tau);
        var between = new Around(before.Turn + turn * way, float.Lerp(before.Pitch, after.Pitch, way),
            float.Lerp(before.Length, after.Length, way));
        var lookAt = Vector3.Lerp(from.LookAt, to.LookAt, way);
        return new(lookAt + between.Offset, lookAt, float.Lerp(from.Fov, to.Fov, way), float.Lerp(from.Roll, to.Roll, way));
    }

    /// <summary>From this side of a point, in degrees: at 0 one looks along z, and upwards it stands higher.</summary>
    public static CameraPose From(Vector3 lookAt, float turn, float height, float length, float fov)
    {
        var offset = new Around(-turn * MathF.PI / 180 + MathF.PI, height * MathF.PI / 180, length).Offset;
        return new(lookAt + offset, lookAt, fov);
    }

    /// <summary>From another side of what it looks at.</summary>
    public CameraPose Turned(float degrees) =>
        degrees == 0 ? this : this with { Position = LookAt + Vector3.Transform(Position - LookAt, Space.Rotation(new(0, degrees, 0))) };

    /// <summary>Where a camera is, seen from what it looks at. Angles are radians.</summary>
    public readonly record struct Around(float Turn, float Pitch, float Length)
    {
        public Vector3 Offset =>
            new Vector3(MathF.Sin(Turn) * MathF.Cos(Pitch), MathF.Sin(Pitch), MathF.Cos(Turn) * MathF.Cos(Pitch)) * Length;

        public static Around Of(in CameraPose pose)
        {
            var offset = pose.Position - pose.LookAt;
            float length = offset.Length();
            return length == 0 ? default : new(MathF.Atan2(offset.X, offset.Z), MathF.Asin(Math.Clamp(offset.Y / length, -1, 1)), length);
        }
    }
}
