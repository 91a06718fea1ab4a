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

    /// <summary>Cloth follows the legs below its upper edge: their bones, right and left, and from where to where down.</summary>
    public (int Right, int Left, float From, float To)? Sways { get; init; }

    /// <summary>A cloak hangs on a row of bones: each holds what is near its height.</summary>
    public (int Bone, float Height)[] Along { get; init; } = [];

    public Vector3 Center => center;

    public float Reach => Radius * Scale;

    public float Distance(Vector3 point) => Form(Vector3.Transform(point, toForm)) * Scale;

    /// <summary>No surface of it is nearer than this.</summary>
    public float AtLeast(Vector3 point) => Vector3.Distance(point, center) - Reach;
}
