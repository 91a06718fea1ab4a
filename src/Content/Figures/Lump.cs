using System.Numerics;

namespace Qov.Content;

/// <summary>How far a point is from a form in the form's own space; below 0 inside.</summary>
public delegate float Form(Vector3 point);

/// <summary>A piece of clay on a bone.</summary>
public sealed record Lump(Form Form, float Radius, Matrix4x4 Place, float Scale, int Bone)
{
    readonly Matrix4x4 toForm = Engine.Space.Inverse(Place);
    readonly Vector3 center = Place.Translation;

    /// <summary>How far it flows into what is there already; metres.</summary>
    public float Soft { get; init; }

    /// <summary>It takes clay away.</summary>
    public bool Cuts { get; init; }

    /// <summary>Cloth follows the legs below its upper edge.</summary>
    public Skirt? Sways { get; init; }

    /// <summary>A cloak hangs on a row of bones: each holds what is near its height.</summary>
    public (int Bone, float Height)[] Along { get; init; } = [];

    public Vector3 Center => center;

    public float Reach => Radius * Scale;

    public float Distance(Vector3 point) => Form(Vector3.Transform(point, toForm)) * Scale;

    /// <summary>No surface of it is nearer than this.</summary>
    public float AtLeast(Vector3 point) => Vector3.Distance(point, center) - Reach;
}

/// <summary>
/// How cloth hangs over legs: more on them the further down, from the knees on it follows the shins, or its hem would fly ahead.
/// </summary>
/// <param name="Thighs">Right, left.</param>
/// <param name="Shins">Right, left.</param>
/// <param name="From">The height at which it begins to follow.</param>
/// <param name="To">The height from which on it follows wholly.</param>
/// <param name="Knee">The height of the knees.</param>
public sealed record Skirt((int Right, int Left) Thighs, (int Right, int Left) Shins, float From, float To, float Knee)
{
    const float Most = 0.85f, Fold = 0.16f;

    /// <summary>Adds what legs have of a point, and says how much that is.</summary>
    public float Share(Vector3 place, float share, Span<float> bones)
    {
        float swing = Math.Clamp((From - place.Y) / (From - To), 0, 1) * Most;
        float side = Math.Clamp(0.5f + place.X / 0.24f, 0, 1);
        side = side * side * (3 - 2 * side);
        float shin = Math.Clamp((Knee + Fold - place.Y) / (2 * Fold), 0, 1);
        bones[Thighs.Right] += share * swing * side * (1 - shin);
        bones[Thighs.Left] += share * swing * (1 - side) * (1 - shin);
        bones[Shins.Right] += share * swing * side * shin;
        bones[Shins.Left] += share * swing * (1 - side) * shin;
        return swing;
    }
}
