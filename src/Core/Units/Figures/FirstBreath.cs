using static Qov.CharacterBoneList;

namespace Qov;

/// <summary>How statues wake: asleep they bow their head, then the chest fills, and they stand as they always have.</summary>
public static class FirstBreath
{
    public const float Seconds = 2.4f;

    /// <summary>Degrees forward: asleep, and with a full chest.</summary>
    public static readonly (Bone Bone, float Asleep, float Full)[] Bones =
    [
        (Bone.SPINE1, 3, -2), (Bone.SPINE2, 6, -7), (Bone.NECK, 12, -3), (Bone.HEAD, 20, -6),
    ];

    /// <summary>How full the chest is, from 0 to 1.</summary>
    /// <param name="seconds">Since it has begun to breathe in.</param>
    public static float Chest(double seconds) =>
        MathF.Sin(MathF.PI * MathF.Pow((float)Math.Clamp(seconds / Seconds, 0, 1), 0.7f));
}
