using System.Numerics;

namespace Qov.dtbattle;

/// <summary>A blow is felt in the picture: a stronger shake takes over from a weaker one, and it fades.</summary>
sealed class CameraShake
{
    /// <summary>Metres and seconds, by level.</summary>
    static readonly (float power, float seconds)[] levels = [(0.02f, 0.075f), (0.04f, 0.12f), (0.09f, 0.25f), (0.12f, 0.45f)];

    float power, seconds, left;

    public void Request(int level)
    {
        var (wanted, length) = levels[Math.Clamp(level, 0, levels.Length - 1)];
        if (left <= 0 || wanted >= power * left / seconds)
            (power, seconds, left) = (wanted, length, length);
    }

    public void Reset() => left = 0;

    public Vector3 Update(float deltaTime)
    {
        left = MathF.Max(0, left - deltaTime);
        if (left <= 0)
            return default;
        float time = seconds - left, strength = power * left / seconds;
        return new Vector3(MathF.Sin(time * 97) * 0.6f, MathF.Cos(time * 113), 0) * strength;
    }
}
