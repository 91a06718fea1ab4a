using System.Numerics;

namespace GwSystem.GwUtil;

public static class MathUtil
{
    public enum CompareType { Equal, Less, LessOrEqual, GreaterOrEqual, Greater, Not }

    /// <summary>Unlike the platform's it also answers when min lies above max: the maximum is tested first.</summary>
    public static T Clamp<T>(T value, T min, T max) where T : IComparable<T> => Bound(value, min, max, below: min, above: max);

    /// <summary>Past one end it goes on at the other: min above max, max below min.</summary>
    public static T Cycle<T>(T value, T min, T max) where T : IComparable<T> => Bound(value, min, max, below: max, above: min);

    static T Bound<T>(T value, T min, T max, T below, T above) where T : IComparable<T>
    {
        if (value.CompareTo(max) > 0)
            return above;
        return value.CompareTo(min) < 0 ? below : value;
    }

    /// <summary>Wraps a value into the range by as many whole turns as it takes. Whole turns beyond an end give that end.</summary>
    public static float Cycle2(float value, float min, float max)
    {
        if (value >= min && value <= max)
            return value;
        float length = max - min;
        return value > max ? max - (length - (value - max) % length) % length : min + (length - (min - value) % length) % length;
    }

    public static bool Compare<T>(CompareType compareType, T left, T right) where T : IComparable<T>
    {
        int order = left.CompareTo(right);
        return compareType switch
        {
            CompareType.Equal => order == 0,
            CompareType.Less => order < 0,
            CompareType.LessOrEqual => order <= 0,
            CompareType.GreaterOrEqual => order >= 0,
            CompareType.Greater => order > 0,
            CompareType.Not => order != 0,
            _ => false,
        };
    }

    public static Vector3 GetY0(Vector3 vector) => vector with { Y = 0 };

    /// <summary>The direction on the ground; zero when there is none.</summary>
    public static Vector3 GetY0Norm(Vector3 vector)
    {
        var ground = GetY0(vector);
        float length = ground.Length();
        return length > 0.00001f ? ground / length : Vector3.Zero;
    }
}
