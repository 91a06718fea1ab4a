using System.Numerics;

namespace Qov.Engine;

public enum CanvasSpace
{
    /// <summary>Lies over the picture of the cameras.</summary>
    Screen,

    /// <summary>Fills the picture too, but below all canvases of the screen; with an order below 0 also behind all figures.</summary>
    Camera,

    /// <summary>Stands in the world, among the figures.</summary>
    World,
}

/// <summary>
/// A layer of the screen: the UI below its object, over that of every canvas with a lower order. Touches go by the same order.
/// What has no canvas above it gets one of order 0.
/// </summary>
public sealed partial class Canvas : Component
{
    static readonly List<Canvas> layers = [];
    static bool sorted = true;

    const float DarkVeil = 0.7f;

    int order;

    /// <summary>The layers that show something now, lowest first.</summary>
    public static IReadOnlyList<Canvas> Layers
    {
        get
        {
            if (!sorted)
                layers.Sort(static (a, b) => a.Rank.CompareTo(b.Rank) is var byRank and not 0 ? byRank : a.Id.CompareTo(b.Id));
            sorted = true;
            return layers;
        }
    }

    /// <summary>Points of the picture, 1600 by 900, that one unit of the design covers.</summary>
    public const float PointsPerUnit = Picture.Width / Picture.DesignWidth;

    [Authored]
    public int Order
    {
        get => order;
        set
        {
            order = value;
            sorted = false;
        }
    }

    [Authored] public CanvasSpace Space { get; set; }

    /// <summary>The camera whose picture it belongs to, if not to the screen; the main one unless given.</summary>
    [Authored] public Camera? Camera { get; set; }

    /// <summary>The camera that has to draw it, since its picture isn't the screen's.</summary>
    internal Camera? Painter => Space != CanvasSpace.Screen && Camera?.Target is not null ? Camera : null;

    /// <summary>Lies behind what the camera sees.</summary>
    internal bool IsBackdrop => Space == CanvasSpace.Camera && order < 0;

    /// <summary>Made for UI that had none: it is a layer of its own only while no other canvas lies above it.</summary>
    [Authored] internal bool IsStandIn { get; set; }

    long Rank => (Space == CanvasSpace.Screen ? 1L << 40 : 0) + order;

    /// <summary>False for one that is drawn with the canvas above it.</summary>
    internal bool IsLayer => !IsStandIn || Object.Parent?.GetAbove<Canvas>() is null;

    /// <summary>A window lies over the whole picture, and so much darkness with it that nobody misses what moves behind.</summary>
    internal static bool IsWorldVeiled
    {
        get
        {
            foreach (var canvas in layers)
                if (canvas.Object.Scene is { IsWindow: true, Presence: >= 1 } && canvas.Space == CanvasSpace.Screen
                    && FirstShown(canvas.Object) is (Image { TakesTouches: true } veil, var alpha) && veil.Color.A * alpha > DarkVeil
                    && veil.Area.Size.X >= Area.DesignSize.X && veil.Area.Size.Y >= Area.DesignSize.Y)
                    return true;
            return false;
        }
    }

    /// <summary>What lies lowest in a tree, and the opacity of all that it stands in.</summary>
    static (Graphic Lowest, float Alpha)? FirstShown(SceneObject item, float alpha = 1)
    {
        alpha *= CanvasTree.OwnAlpha(item);
        if (!item.Active || alpha <= 0)
            return null;
        var components = item.Components;
        var children = item.Children;
        for (int i = 0; i < components.Count; i++)
            if (components[i] is Graphic { Enabled: true, Color.A: > 0 } graphic and not TouchArea)
                return (graphic, alpha);
        for (int i = 0; i < children.Count; i++)
            if (FirstShown(children[i], alpha) is { } found)
                return found;
        return null;
    }

    protected internal override void OnCreate() => Object.NeedArea();

    protected internal override void OnEnabled()
    {
        layers.Add(this);
        sorted = false;
    }

    protected internal override void OnDisabled() => layers.Remove(this);

    /// <summary>From the space that its objects stand in to points of the picture, x right, y up.</summary>
    internal Matrix3x2 ToPicture
    {
        get
        {
            if (Space != CanvasSpace.World)
                return new Matrix3x2(PointsPerUnit, 0, 0, PointsPerUnit, Picture.Width / 2, Picture.Height / 2);
            if ((Camera ?? Camera.Main)?.View is not { } view)
                return default;
            // A board in the world is drawn flat, as it lies about its own middle.
            var world = Object.World;
            var origin = view.ToPicture(world.Translation);
            if (origin.Z < view.Near)
                return default;
            var right = view.ToPicture(Vector3.Transform(Vector3.UnitX, world)) - origin;
            var up = view.ToPicture(Vector3.Transform(Vector3.UnitY, world)) - origin;
            Matrix3x2.Invert(Flat(world), out var own);
            return own * new Matrix3x2(right.X, right.Y, up.X, up.Y, origin.X, origin.Y);
        }
    }

    /// <summary>The part of a transform that plays in the plane of the UI.</summary>
    internal static Matrix3x2 Flat(in Matrix4x4 m) => new(m.M11, m.M12, m.M21, m.M22, m.M41, m.M42);

    internal static void Reset()
    {
        layers.Clear();
        sorted = true;
    }
}
