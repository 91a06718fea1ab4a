using System.Numerics;

namespace Qov.Engine;

/// <summary>Distances from the four edges, in pixels of the picture.</summary>
public readonly record struct Border(float Left, float Top, float Right, float Bottom)
{
    public Border(float all) : this(all, all, all, all) { }
}

/// <summary>
/// A picture, or a part of one, as the user interface draws it. With borders, its corners keep their size and
/// only its middle stretches.
/// </summary>
public sealed class Sprite(Texture texture, Rect part, Border border = default, float pixelsPerUnit = 1)
{
    public Sprite(Texture texture, Border border = default, float pixelsPerUnit = 1)
        : this(texture, new Rect(0, 0, texture.Width, texture.Height), border, pixelsPerUnit) { }

    public Texture Texture { get; } = texture;

    /// <summary>In pixels of the texture.</summary>
    public Rect Part { get; } = part;

    public Border Border { get; } = border;

    /// <summary>Pictures are drawn finer than the units of the layout, so that they stay sharp in large windows.</summary>
    public float PixelsPerUnit { get; } = pixelsPerUnit;

    public string Name => Texture.Name;

    /// <summary>In units.</summary>
    public Vector2 Size => Part.Size / PixelsPerUnit;

    public bool IsSliced => Border != default;

    public override string ToString() => Name;
}
