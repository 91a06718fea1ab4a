using System.Numerics;

namespace Qov.Engine;

/// <summary>
/// A finger or the mouse on its way over the UI, as every handler gets it. Positions are points of the picture, 1600 by 900,
/// from its lower left corner.
/// </summary>
public sealed class PointerEvent(int id)
{
    /// <summary>The touch's number. The mouse is 0, as the first finger is.</summary>
    public int Id => id;

    public Vector2 Position { get; internal set; }

    /// <summary>Where it went down.</summary>
    public Vector2 PressPosition { get; internal set; }

    /// <summary>The way since the last event.</summary>
    public Vector2 Move { get; internal set; }

    /// <summary>The foremost object below it that takes touches.</summary>
    public SceneObject? Target { get; internal set; }

    public bool IsDragging { get; internal set; }

    internal bool IsDown;

    /// <summary>The object that was told of the press, and the one that a release on it would click.</summary>
    internal SceneObject? Pressed, Clicked;

    /// <summary>The object that a drag from here moves.</summary>
    internal SceneObject? Dragged;

    /// <summary>The position in the space of a UI object, seen from its pivot.</summary>
    public Vector2 In(SceneObject item) => CanvasTree.FromPicture(item, Position);
}

// Components say by these what they want to hear of. The nearest object at or above the touched one that has a handler gets
// the event, with all its components that handle it.

public interface IPointerDown { void OnPointerDown(PointerEvent e); }

/// <summary>The release of what was pressed here, wherever the pointer is by then.</summary>
public interface IPointerUp { void OnPointerUp(PointerEvent e); }

/// <summary>Released over the object that it was pressed on.</summary>
public interface IPointerClick { void OnPointerClick(PointerEvent e); }

/// <summary>The pointer left the object, or the screen.</summary>
public interface IPointerExit { void OnPointerExit(PointerEvent e); }

/// <summary>A press that may become a drag.</summary>
public interface IDragStart { void OnDragStart(PointerEvent e); }

public interface IDragBegin { void OnDragBegin(PointerEvent e); }

public interface IDrag { void OnDrag(PointerEvent e); }

public interface IDragEnd { void OnDragEnd(PointerEvent e); }

/// <summary>Steps of the wheel over the object.</summary>
public interface IWheel { void OnWheel(Vector2 steps); }

/// <summary>Gets the keys from a press on it until a press elsewhere.</summary>
public interface IFocus
{
    SceneObject Object { get; }
    void OnKey(in InputEvent e);

    /// <summary>The focus goes elsewhere.</summary>
    void OnFocusLost();
}
