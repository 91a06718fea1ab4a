using System.Numerics;

namespace GwSystem.GwTouch;

/// <summary>A stick on the screen: it stands where a finger went down, and its knob follows the finger as far as it reaches.</summary>
public partial class Joystick : Component
{
    /// <summary>How far the knob moves, in points of the picture.</summary>
    [Authored] public int movementRange = 100;

    [Authored(Optional = true)] public SceneObject? knob;

    public bool IsTouched { get; private set; }
    public Vector2 StartPosition { get; private set; }
    public Vector2 Position { get; private set; }

    /// <summary>At most its range.</summary>
    public float DragLength => Math.Min((Position - StartPosition).Length(), movementRange);

    public void PointerDown(Vector2 position)
    {
        IsTouched = true;
        StartPosition = Position = position;
        PutAt(Object, position);
        ShowKnob();
    }

    public void Drag(Vector2 position)
    {
        Position = position;
        ShowKnob();
    }

    public void PointerUp(Vector2 position)
    {
        Position = StartPosition;
        IsTouched = false;
        ShowKnob();
    }

    void ShowKnob()
    {
        if (knob is null)
            return;
        var way = Position - StartPosition;
        if (way.Length() > movementRange)
            way = Vector2.Normalize(way) * movementRange;
        knob.LocalPosition = new Vector3(way / Canvas.PointsPerUnit, 0);
    }

    /// <summary>Puts a UI object at a point of the picture.</summary>
    internal static void PutAt(SceneObject item, Vector2 position)
    {
        if (item.Parent?.Area is { } outer)
            item.LocalPosition = new Vector3(outer.FromPicture(position), 0);
    }
}
