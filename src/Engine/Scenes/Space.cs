using System.Numerics;

namespace Qov.Engine;

/// <summary>Rotations of the left-handed game space. Degrees are applied about z, then x, then y.</summary>
public static class Space
{
    const float ToRadians = MathF.PI / 180;

    public static Quaternion Rotation(Vector3 degrees) =>
        Quaternion.CreateFromYawPitchRoll(degrees.Y * ToRadians, degrees.X * ToRadians, degrees.Z * ToRadians);

    public static Vector3 AnglesOf(Quaternion q)
    {
        float sin = Math.Clamp(2 * (q.W * q.X - q.Y * q.Z), -1, 1);
        float x = MathF.Asin(sin), y, z;
        if (MathF.Abs(sin) > 0.99999f)
        {
            y = 2 * MathF.Atan2(q.Y, q.W);
            z = 0;
        }
        else
        {
            y = MathF.Atan2(2 * (q.W * q.Y + q.X * q.Z), 1 - 2 * (q.X * q.X + q.Y * q.Y));
            z = MathF.Atan2(2 * (q.W * q.Z + q.X * q.Y), 1 - 2 * (q.X * q.X + q.Z * q.Z));
        }
        return new Vector3(Turn(x), Turn(y), Turn(z));

        static float Turn(float radians)
        {
            float degrees = radians / ToRadians;
            return degrees < 0 ? degrees + 360 : degrees;
        }
    }

    /// <summary>The rotation that looks along a direction; a zero direction gives none.</summary>
    public static Quaternion Look(Vector3 forward, Vector3? up = null)
    {
        if (forward.LengthSquared() < 1e-12f)
            return Quaternion.Identity;
        var z = Vector3.Normalize(forward);
        var x = Vector3.Cross(up ?? Vector3.UnitY, z);
        x = x.LengthSquared() < 1e-10f ? Vector3.UnitX : Vector3.Normalize(x);
        var y = Vector3.Cross(z, x);
        return Quaternion.CreateFromRotationMatrix(new Matrix4x4(x.X, x.Y, x.Z, 0, y.X, y.Y, y.Z, 0, z.X, z.Y, z.Z, 0, 0, 0, 0, 1));
    }

    /// <summary>On from one rotation to another, by so many degrees at most.</summary>
    public static Quaternion Towards(Quaternion from, Quaternion to, float mostDegrees)
    {
        float degrees = 2 * MathF.Acos(Math.Clamp(MathF.Abs(Quaternion.Dot(from, to)), 0, 1)) / ToRadians;
        return degrees <= mostDegrees ? to : Quaternion.Slerp(from, to, mostDegrees / degrees);
    }

    /// <summary>The same rotation at unit length; a zero quaternion is no rotation.</summary>
    public static Quaternion Sound(Quaternion q)
    {
        float length = q.LengthSquared();
        return length < 1e-12f || !float.IsFinite(length) ? Quaternion.Identity : Quaternion.Normalize(q);
    }

    public static Matrix4x4 Inverse(Matrix4x4 m) => Matrix4x4.Invert(m, out var inverse) ? inverse : Matrix4x4.Identity;
}
