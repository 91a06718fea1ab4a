using System.Numerics;

namespace Qov.Engine;

/// <summary>
/// The place of a UI object in that of its parent, in design units (1280 by 720), x right, y up. The object's local position
/// is where its pivot stands, seen from the parent's pivot.
/// </summary>
public sealed class Area(SceneObject item)
{
    public SceneObject Object => item;

    /// <summary>The part of the parent that it holds on to: 0 is left or bottom, 1 right or top.</summary>
    public Vector2 AnchorMin { get; set; } = new(0.5f, 0.5f);

    public Vector2 AnchorMax { get; set; } = new(0.5f, 0.5f);

    public Vector2 Pivot { get; set; } = new(0.5f, 0.5f);

    /// <summary>The pivot's distance from its place between the anchors.</summary>
    public Vector2 Offset { get; set; }

    /// <summary>How much larger it is than the part between its anchors.</summary>
    public Vector2 SizeDelta { get; set; } = new(100, 100);

    public Vector2 Size => SizeDelta;
}
