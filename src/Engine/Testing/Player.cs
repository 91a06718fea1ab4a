using System.Numerics;

namespace Qov.Engine;

/// <summary>The player could not do what was asked, and why.</summary>
public sealed class PlayerException(string message) : Exception(message);

/// <summary>
/// Plays the game, with or without a window, and can do only what a player can: look, tap, drag, type, go back, wait. What a
/// player could not touch now, because it is hidden, covered, switched off or outside the screen, is refused.
/// </summary>
/// <param name="frame">Runs one frame with this input; without it the game is stepped by hand.</param>
public sealed class Player(Action<IReadOnlyList<InputEvent>>? frame = null)
{
    const float StandsStill = 0.25f;

    static readonly Rect everywhere = new(-1e6f, -1e6f, 2e6f, 2e6f);

    readonly List<InputEvent> input = [];

    /// <summary>Seconds that it waits for anything before it gives up.</summary>
    public double Patience { get; set; } = 30;

    // Time

    /// <summary>Lets frames pass.</summary>
    public void Step(int frames = 1)
    {
        for (; frames > 0; frames--)
        {
            if (frame is not null)
                frame(input);
            else
                Game.Step(1.0 / 60, input);
            input.Clear();
        }
    }

    public void StepSeconds(double seconds)
    {
        for (double end = Clock.RealTime + seconds; Clock.RealTime < end - 1e-6;)
            Step();
    }

    /// <summary>Waits for something, at most as long as its patience lasts.</summary>
    public void Wait(Func<bool> condition, string what)
    {
        for (double end = Clock.RealTime + Patience; !condition(); Step())
            if (Clock.RealTime >= end || Game.IsOver)
                throw new PlayerException($"waited {(Game.IsOver ? "until the game ended" : $"{Patience} s")} for {what}{Describe(Idle.Held())}");
    }

    /// <summary>Waits until this can be seen.</summary>
    public void WaitFor(string name) => Wait(() => Sees(name), $"'{name}'");

    /// <summary>Waits until the screen is at rest: nothing loads, and no lock or other hold is left. One that stays is a fault.</summary>
    public void WaitIdle()
    {
        int quiet = 0;
        for (double end = Clock.RealTime + Patience; quiet < StandsStill * 60; Step())
        {
            quiet = Idle.Held().Any() ? 0 : quiet + 1;
            if (Clock.RealTime >= end)
                throw new PlayerException($"after {Patience} s the screen is still not at rest{Describe(Idle.Held())}");
        }
    }

    /// <summary>Fails if the screen, which should be at rest now, still holds something.</summary>
    public static void CheckIdle()
    {
        if (Idle.Held().Any())
            throw new PlayerException($"the screen is not at rest{Describe(Idle.Held())}");
    }

    static string Describe(IEnumerable<string> held) => held.Any() ? "; held are " + string.Join(", ", held) : "";

    // Eyes

    /// <summary>Whether an object of this name, or path such as "singleWindow/button", is on the screen.</summary>
    public bool Sees(string name) => FindAll(name).Count > 0;

    /// <summary>What a text, or the first one inside an object, says.</summary>
    public string Read(string name) =>
        Find(name).GetBelow<Text>(withHidden: false)?.Value ?? throw new PlayerException($"'{name}' says nothing");

    /// <summary>Everything that can be read on the screen, from back to front.</summary>
    public IEnumerable<string> ReadAll() =>
        Canvas.Layers.Where(static canvas => canvas.IsLayer).SelectMany(static canvas => Texts(canvas.Object, canvas));

    static IEnumerable<string> Texts(SceneObject item, Canvas canvas)
    {
        if (!CanvasTree.IsVisible(item, canvas))
            return [];
        var below = item.Children.SelectMany(child => Texts(child, canvas));
        return item.Get<Text>() is { Value.Length: > 0 } text ? below.Prepend(text.Value) : below;
    }

    /// <summary>
    /// The one visible object of this name, or with this text if it stands in quotation marks: <c>Tap("'Yes'")</c>. "cell[2]"
    /// is the third of several.
    /// </summary>
    public SceneObject Find(string name)
    {
        var found = FindAll(name);
        return found.Count switch
        {
            1 => found[0],
            0 => throw new PlayerException($"'{name}' is not on the screen"),
            _ => throw new PlayerException($"there are several '{name}': {found[0].Path}, {found[1].Path}; say which by a path or as '{name}[0]'"),
        };
    }

    static List<SceneObject> FindAll(string name)
    {
        int index = -1;
        if (name.EndsWith(']') && name.LastIndexOf('[') is var at and > 0
            && int.TryParse(name.AsSpan(at + 1, name.Length - at - 2), out index))
            name = name[..at];
        List<SceneObject> found = [];
        string[] path = name.Split('/');
        foreach (var canvas in Canvas.Layers)
            if (canvas.IsLayer)
                Search(canvas.Object, canvas, path, everywhere, found);
        if (index < 0)
            return found;
        return index < found.Count ? [found[index]] : [];
    }

    /// <param name="item">Begins here.</param>
    /// <param name="canvas">Whose objects are meant.</param>
    /// <param name="path">A name, after those of objects above.</param>
    /// <param name="sight">What the objects above don't cut off.</param>
    /// <param name="found">Takes them, a parent before its children. Whoever waits asks in every frame: it is all that this costs.</param>
    static void Search(SceneObject item, Canvas canvas, string[] path, Rect sight, List<SceneObject> found)
    {
        if (!CanvasTree.IsVisible(item, canvas))
            return;
        bool isMeant = Answers(item, path[^1]) && IsAt(item, path);
        if (isMeant || item.Area!.Clips)
        {
            var place = PlaceOf(item.Area!);
            if (isMeant && (place.Overlaps(sight) || place.IsEmpty))
                found.Add(item);
            if (item.Area!.Clips)
                sight = sight.Intersect(place);
        }
        for (int i = 0; i < item.Children.Count; i++)
            Search(item.Children[i], canvas, path, sight, found);
    }

    static Rect PlaceOf(Area area)
    {
        Vector2 a = area.ToPicture(area.Min), b = area.ToPicture(area.Max), low = Vector2.Min(a, b), high = Vector2.Max(a, b);
        return Rect.FromEdges(low.X, low.Y, high.X, high.Y);
    }

    static bool Answers(SceneObject item, string name) =>
        name is ['\'', .. var text, '\''] ? item.Get<Text>() is { IsActive: true } shown && shown.Value == text : item.Name == name;

    /// <summary>The earlier names of a path stand anywhere above, in this order.</summary>
    static bool IsAt(SceneObject item, string[] path)
    {
        int left = path.Length - 2;
        for (var above = item.Parent; above is not null && left >= 0; above = above.Parent)
            if (above.Name == path[left])
                left--;
        return left < 0;
    }

    // Hands

    /// <summary>Taps the middle of a widget as soon as it can be touched and would answer.</summary>
    /// <param name="name">Its name, as <see cref="Find"/> takes it.</param>
    /// <param name="underLocks">Taps it even while touch locks are held, as an impatient player does.</param>
    public void Tap(string name, bool underLocks = false) => Press(name, 3, underLocks);

    /// <summary>Whether a tap on it would do something now.</summary>
    public bool CanTap(string name)
    {
        Vector2 point = default;
        return Refusal(name, false, ref point) is null;
    }

    /// <summary>Keeps a finger on a widget for some seconds.</summary>
    public void Hold(string name, double seconds) => Press(name, (int)(seconds * 60), false);

    void Press(string name, int frames, bool underLocks)
    {
        var point = Reach(name, underLocks);
        Touch(InputKind.TouchDown, point);
        Step(frames);
        Touch(InputKind.TouchUp, point);
        Step();
    }

    /// <summary>Draws a finger from the middle of a widget over so many units to the right and up.</summary>
    public void Drag(string name, float right, float up, double seconds = 0.2)
    {
        Vector2 from = Reach(name, false), way = new Vector2(right, up) * Canvas.PointsPerUnit;
        int steps = Math.Max(2, (int)(seconds * 60));
        Touch(InputKind.TouchDown, from);
        for (int i = 1; i <= steps; i++)
        {
            Step();
            Touch(InputKind.TouchMove, from + way * i / steps);
        }
        Step();
        Touch(InputKind.TouchUp, from + way);
        Step();
    }

    /// <summary>Types a text into the field that has the focus.</summary>
    public void Type(string text)
    {
        if (PointerEvents.Focus is null)
            throw new PlayerException($"no field takes '{text}': tap one first");
        input.Add(new InputEvent(InputKind.Text) { Text = text });
        Step();
    }

    /// <summary>From the next frame on, until it is let go.</summary>
    public void Hold(Key key, bool isDown) => input.Add(new InputEvent(isDown ? InputKind.KeyDown : InputKind.KeyUp) { Key = key });

    public void Press(Key key, bool control = false, bool shift = false)
    {
        input.Add(new InputEvent(InputKind.KeyDown) { Key = key, Control = control, Shift = shift });
        Step();
        Hold(key, isDown: false);
        Step();
    }

    /// <summary>Presses the back key.</summary>
    public void Back() => Press(Key.Back);

    /// <summary>Puts the window away, or fetches it back.</summary>
    public void Minimise(bool isAway) => input.Add(new InputEvent(isAway ? InputKind.Minimised : InputKind.Restored));

    void Touch(InputKind kind, Vector2 point) => input.Add(new InputEvent(kind) { Position = point });

    /// <summary>Waits until a widget can be touched, and tells where.</summary>
    Vector2 Reach(string name, bool underLocks)
    {
        Vector2 point = default;
        for (double end = Clock.RealTime + Patience; Refusal(name, underLocks, ref point) is { } reason; Step())
            if (Clock.RealTime >= end || Game.IsOver)
                throw new PlayerException($"'{name}' can't be touched: {reason}");
        return point;
    }

    string? Refusal(string name, bool underLocks, ref Vector2 point)
    {
        if (!Sees(name))
            return "it is not on the screen";
        var item = Find(name);
        var area = item.Area!;
        point = CanvasTree.ToPicture(item, (area.Min + area.Max) / 2);
        if (!(point is { X: >= 0 and < Picture.Width, Y: >= 0 and < Picture.Height }))
            return $"it lies outside the screen, at {point}";
        if (item.GetAbove<Widget>() is { IsUsable: false } widget)
            return $"{widget.Path} is switched off";
        var touched = CanvasTree.Find(point);
        if (touched is null || !IsWithin(touched, item) && !IsWithin(item, touched))
            return touched is null ? "nothing there takes touches" : $"{touched.Path} covers it";
        if (!CanvasTree.HearsTouches(touched))
            return $"{touched.Path} is on its way out";
        return underLocks || PointerEvents.Focus is not null || !Idle.BlocksTouches() ? null : "it is locked" + Describe(Idle.Held());
    }

    static bool IsWithin(SceneObject? item, SceneObject outer)
    {
        while (item is not null && item != outer)
            item = item.Parent;
        return item is not null;
    }
}
