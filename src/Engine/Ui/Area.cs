using System.Numerics;

namespace Qov.Engine;

/// <summary>
/// The place of a UI object in that of its parent, in design units (1280 by 720), x right, y up. The object's local position
/// is where its pivot stands, seen from the parent's pivot. Set what you like at any time: it is laid out when it is next
/// asked for or drawn, and only what changed.
/// </summary>
[Authored]
public sealed partial class Area(SceneObject item)
{
    Vector2 anchorMin, anchorMax = Vector2.One, hold = new(0.5f), pivot = new(0.5f), offset, sizeDelta, shift, gap, padding;
    bool fitsWidth, fitsHeight, isFull;
    Flow flow;
    Align align;
    int columns = 1;

    /// <summary>What a root of the UI is laid out in.</summary>
    public static readonly Vector2 DesignSize = new(1280, 720);

    /// <summary>How far the design's own area ends before the edges of the picture: left, bottom and right, top.</summary>
    public static (Vector2 Min, Vector2 Max) SafeMargins { get; set; }

    public SceneObject Object => item;

    /// <summary>The part of the parent that it holds on to: 0 is left or bottom, 1 right or top.</summary>
    public Vector2 AnchorMin { get => anchorMin; set => Set(ref anchorMin, value); }

    public Vector2 AnchorMax { get => anchorMax; set => Set(ref anchorMax, value); }

    /// <summary>The point about which it turns and grows, and which its local position tells.</summary>
    public Vector2 Pivot { get => pivot; set => Set(ref pivot, value); }

    /// <summary>The point by which it hangs between the anchors, and which stays in place when its size changes.</summary>
    public Vector2 Hold { get => hold; set => Set(ref hold, value); }

    /// <summary>How far from its place between the anchors it hangs.</summary>
    public Vector2 Offset
    {
        get => offset;
        set
        {
            if (settled)
                item.PutAt(item.Place + value - offset);
            offset = value;
        }
    }

    /// <summary>How much larger it is than the part between its anchors.</summary>
    public Vector2 SizeDelta { get => sizeDelta; set => Set(ref sizeDelta, value); }

    /// <summary>Is as wide as its content needs, whatever its anchors say. Scenes set it by its name.</summary>
    public bool FitsWidth { get => fitsWidth; set => Set(ref fitsWidth, value); }

    public bool FitsHeight { get => fitsHeight; set => Set(ref fitsHeight, value); }

    /// <summary>How it lays out its children, if at all.</summary>
    public Flow Flow { get => flow; set => Set(ref flow, value); }

    /// <summary>Between neighbours that it lays out.</summary>
    public Vector2 Gap { get => gap; set => Set(ref gap, value); }

    /// <summary>Of a grid.</summary>
    public int Columns { get => columns; set => Set(ref columns, Math.Max(1, value)); }

    /// <summary>Where the row, column or grid stands if it doesn't fill the space.</summary>
    public Align Align { get => align; set => Set(ref align, value); }

    /// <summary>Kept free inside its edges when it lays out its children: left and right, top and bottom.</summary>
    public Vector2 Padding { get => padding; set => Set(ref padding, value); }

    /// <summary>Covers the whole picture, wherever its parent stands.</summary>
    public bool IsFull { get => isFull; set => Set(ref isFull, value); }

    /// <summary>Cuts off what its children draw beyond it; nothing there can be touched.</summary>
    public bool Clips { get; set; }

    /// <summary>Over how much of its upper and lower end that fades out, where it clips.</summary>
    internal float SoftTop, SoftBottom;

    /// <summary>The opacity of the object with all below it.</summary>
    public float Alpha { get; set; } = 1;

    /// <summary>Colours the object with all below it, on top of their own colours.</summary>
    public Color Tint { get; set; } = Color.White;

    /// <summary>When off, the object and all below it are neither drawn nor touchable, but live on.</summary>
    public bool IsShown { get; set; } = true;

    /// <summary>When off, new touches end here unheard, as on a window that is closing.</summary>
    public bool HearsTouches { get; set; } = true;

    /// <summary>Moves it away from its place; animators use this.</summary>
    public Vector2 Shift
    {
        get => shift;
        set
        {
            if (settled)
                item.PutAt(item.Place + value - shift);
            shift = value;
        }
    }

    /// <summary>Places it as scene files do.</summary>
    public void Place(Hang at, Extent width, Extent height)
    {
        Vector2 part = new(width.Part, height.Part);
        anchorMin = at.Point * (Vector2.One - part);
        anchorMax = anchorMin + part;
        hold = at.Point;
        offset = at.Distance;
        sizeDelta = new Vector2(width.Add, height.Add);
        fitsWidth = width.Fits;
        fitsHeight = height.Fits;
        Changed();
    }

    public Vector2 Size
    {
        get
        {
            Settle();
            return size;
        }
    }

    /// <summary>Its lower left corner, seen from its pivot.</summary>
    public Vector2 Min => -pivot * Size;

    /// <summary>Its upper right corner, seen from its pivot.</summary>
    public Vector2 Max => (Vector2.One - pivot) * Size;

    /// <summary>True for a point of its own space that lies inside it.</summary>
    public bool Contains(Vector2 point)
    {
        Vector2 min = Min, max = Max;
        return point.X >= min.X && point.Y >= min.Y && point.X < max.X && point.Y < max.Y;
    }

    /// <summary>A point of the picture, 1600 by 900 from its lower left corner, in the object's own space.</summary>
    public Vector2 FromPicture(Vector2 point) => CanvasTree.FromPicture(item, point);

    /// <summary>A point of the object's own space as one of the picture.</summary>
    public Vector2 ToPicture(Vector2 point) => CanvasTree.ToPicture(item, point);

    void Set<T>(ref T field, T value)
    {
        if (EqualityComparer<T>.Default.Equals(field, value))
            return;
        field = value;
        Changed();
    }
}
