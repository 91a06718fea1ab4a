using System.Numerics;

namespace Qov.Engine;

/// <summary>Brings what the player does to the widgets, at once, during the input step of the frame.</summary>
public static class PointerEvents
{
    /// <summary>How far, in points of the picture, a press moves before it is a drag.</summary>
    const float DragBegins = 12;

    static readonly List<PointerEvent> pointers = [];

    /// <summary>When off, nothing new can be touched; what is held is still let go.</summary>
    public static bool Enabled { get; set; } = true;

    /// <summary>What gets the keys.</summary>
    public static IFocus? Focus { get; private set; }

    /// <summary>The widget under a mouse that isn't pressed.</summary>
    internal static Widget? Hovered { get; private set; }

    /// <summary>Gives the keys to this, or to nobody. What had them before ends its work first.</summary>
    public static void SetFocus(IFocus? next)
    {
        if (next == Focus)
            return;
        var last = Focus;
        Focus = null;
        if (last is not null)
            Guard(last.Object, last, 0, static (focus, _) => focus.OnFocusLost());
        Focus = next;
    }

    internal static void Take(in InputEvent e)
    {
        switch (e.Kind)
        {
            case InputKind.TouchDown when Enabled && (e.Touch == 0 || Input.MultiTouch):
                Down(Pointer(e.Touch), e.Position);
                break;
            case InputKind.TouchMove when Pointer(e.Touch) is { IsDown: true } pointer:
                Move(pointer, e.Position);
                break;
            case InputKind.TouchUp or InputKind.TouchCancel when Pointer(e.Touch) is { IsDown: true } pointer:
                if (e.Kind == InputKind.TouchUp)
                    Move(pointer, e.Position);
                Up(pointer, mayClick: Enabled && e.Kind == InputKind.TouchUp);
                break;
            case InputKind.Hover:
                var before = Hovered;
                Hovered = Enabled ? CanvasTree.Find(e.Position)?.GetAbove<Widget>() : null;
                if (Hovered != before)
                {
                    before?.ShowRest();
                    Hovered?.ShowRest();
                }
                break;
            case InputKind.Wheel when Enabled && HandlerOf<IWheel>(CanvasTree.Find(e.Position)) is { } target:
                SendTo<IWheel, Vector2>(target, e.Wheel, static (handler, steps) => handler.OnWheel(steps));
                break;
            case InputKind.KeyDown or InputKind.Text or InputKind.Composition when Focus is { } focus:
                Guard(focus.Object, focus, e, static (focus, e) => focus.OnKey(e));
                break;
        }
    }

    /// <summary>Once a frame: a field that was hidden or destroyed loses the keys.</summary>
    internal static void Hold()
    {
        if (Focus is { } focus && !(focus.Object.Exists() && focus.Object.ActiveInHierarchy))
            SetFocus(null);
    }

    /// <summary>Lets go of everything: the window won't tell any more when fingers leave.</summary>
    internal static void ReleaseAll()
    {
        foreach (var pointer in pointers)
            if (pointer.IsDown)
                Up(pointer, mayClick: false);
    }

    /// <summary>Whether a finger on the middle of the object would click it: nothing covers it, and it isn't on its way out.</summary>
    public static bool Reaches(SceneObject item)
    {
        if (!Enabled || item.Area is not { } area)
            return false;
        var target = CanvasTree.Find(CanvasTree.ToPicture(item, (area.Min + area.Max) / 2));
        return HandlerOf<IPointerClick>(target) == item && CanvasTree.HearsTouches(target);
    }

    internal static void Reset()
    {
        pointers.Clear();
        Focus = null;
        Hovered = null;
        Enabled = true;
        Canvas.Reset();
    }

    static PointerEvent Pointer(int touch)
    {
        while (pointers.Count <= touch)
            pointers.Add(new PointerEvent(pointers.Count));
        return pointers[touch];
    }

    static void Down(PointerEvent e, Vector2 position)
    {
        if (e.IsDown)
            Up(e, mayClick: false);
        e.Position = e.PressPosition = position;
        e.Move = default;
        var target = CanvasTree.Find(position);
        if (Focus is { } focus && !IsWithin(target, focus.Object))
        {
            SetFocus(null);
            target = CanvasTree.Find(position); // the end of its work may have changed the screen
        }
        e.IsDown = true;
        e.Target = target;
        if (!CanvasTree.HearsTouches(target))
            return;
        e.Pressed = HandlerOf<IPointerDown>(target);
        e.Clicked = HandlerOf<IPointerClick>(target);
        e.Dragged = HandlerOf<IDrag>(target);
        SendTo<IPointerDown>(e.Pressed, e, static (handler, e) => handler.OnPointerDown(e));
        e.Pressed ??= e.Clicked;
        SendTo<IDragStart>(e.Dragged, e, static (handler, e) => handler.OnDragStart(e));
    }

    static void Move(PointerEvent e, Vector2 position)
    {
        if (position == e.Position)
            return;
        e.Move = position - e.Position;
        e.Position = position;
        Enter(e, CanvasTree.Find(position));
        if (!e.IsDragging && e.Dragged.Exists() && (position - e.PressPosition).LengthSquared() >= DragBegins * DragBegins)
        {
            e.IsDragging = true;
            SendTo<IDragBegin>(e.Dragged, e, static (handler, e) => handler.OnDragBegin(e));
            if (e.Pressed != e.Dragged)
                Release(e); // a list that moves under the finger is no press on its cells
            if (e.Clicked != e.Dragged)
                e.Clicked = null;
        }
        if (e.IsDragging)
            SendTo<IDrag>(e.Dragged, e, static (handler, e) => handler.OnDrag(e));
    }

    static void Up(PointerEvent e, bool mayClick)
    {
        e.IsDown = false;
        Release(e);
        var clicked = e.Clicked;
        e.Clicked = null;
        if (mayClick && clicked is not null && CanvasTree.HearsTouches(clicked)
            && HandlerOf<IPointerClick>(CanvasTree.Find(e.Position)) == clicked)
            SendTo<IPointerClick>(clicked, e, static (handler, e) => handler.OnPointerClick(e));
        if (e.IsDragging)
        {
            e.IsDragging = false;
            SendTo<IDragEnd>(e.Dragged, e, static (handler, e) => handler.OnDragEnd(e), toHidden: true);
        }
        e.Dragged = null;
        Enter(e, null);
    }

    static void Release(PointerEvent e)
    {
        var pressed = e.Pressed;
        e.Pressed = null;
        SendTo<IPointerUp>(pressed, e, static (handler, e) => handler.OnPointerUp(e), toHidden: true);
    }

    /// <summary>Tells all objects that the pointer was over and no longer is.</summary>
    static void Enter(PointerEvent e, SceneObject? target)
    {
        var last = e.Target;
        e.Target = target;
        for (; last is not null && !IsWithin(target, last); last = last.Parent)
            SendTo<IPointerExit>(last, e, static (handler, e) => handler.OnPointerExit(e), toHidden: true);
    }

    static bool IsWithin(SceneObject? item, SceneObject outer)
    {
        while (item is not null && item != outer)
            item = item.Parent;
        return item is not null;
    }

    /// <summary>The nearest object here or above with a component that handles this.</summary>
    internal static SceneObject? HandlerOf<T>(SceneObject? item) where T : class
    {
        for (; item is not null; item = item.Parent)
            foreach (var component in item.Components)
                if (component is T && component.IsActive)
                    return item;
        return null;
    }

    static void SendTo<T>(SceneObject? item, PointerEvent e, Action<T, PointerEvent> call, bool toHidden = false) where T : class =>
        SendTo<T, PointerEvent>(item, e, call, toHidden);

    /// <summary>Releases reach hidden objects too, so that nothing believes itself touched for ever.</summary>
    static void SendTo<T, TValue>(SceneObject? item, TValue value, Action<T, TValue> call, bool toHidden = false) where T : class
    {
        for (int i = 0; i < (item?.Components.Count ?? 0); i++)
            if (item!.Components[i] is T handler && (item.Components[i].IsActive || toHidden && !item.IsDestroyed))
                Guard(item, handler, value, call);
    }

    static void Guard<T, TValue>(SceneObject item, T handler, TValue value, Action<T, TValue> call)
    {
        try
        {
            call(handler, value);
        }
        catch (Exception error)
        {
            Log.Error(item.Path, error);
        }
    }
}
