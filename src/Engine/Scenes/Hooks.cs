/*
 * Delivers life-cycle and per-frame hooks to components and carries out delayed destruction.
 * Create must come first: it looks up which hooks the class overrides, and Switch treats a
 * component as off until then. Switch then enters it in a list for each per-frame hook it
 * overrides, and each round serves pending first frames before it runs its list. Doom only queues;
 * Bury empties that queue later. All of this state is static, so Reset must empty it.
 */
using System.Reflection;

namespace Qov.Engine;

[Flags]
enum HookKinds { None = 0, FirstFrame = 1, Frame = 2, FrameEnd = 4, FixedStep = 8 }

struct HookState
{
    public HookKinds Kinds;
    public int Order;
    public bool IsOn, HadFirstFrame, IsCreated;
}

/// <summary>Who gets which hook, in which order. An exception ends only the hook that threw it.</summary>
static class Hooks
{
    static readonly Dictionary<Type, (HookKinds kinds, int order)> types = [];
    static readonly HookList frame = new(HookKinds.Frame), frameEnd = new(HookKinds.FrameEnd), fixedStep = new(HookKinds.FixedStep);
    static readonly List<Component> firstFrames = [];
    static readonly List<EngineObject> doomed = new(256);

    public static void Create(Component item)
    {
        if (item.State.IsCreated)
            return;
        // Set before the hook runs, so a nested Create returns at once; the kinds follow before
        // OnCreate because a Switch from inside it already reads them.
        item.State.IsCreated = true;
        (item.State.Kinds, item.State.Order) = Of(item.GetType());
        Guard(item, static c => c.OnCreate());
    }

    /// <summary>Follows a change of the component's switch or of its object's activity.</summary>
    public static void Switch(Component item)
    {
        bool on = item.IsActive && item.State.IsCreated;
        if (on == item.State.IsOn)
            return;
        // Changed before the hook, so a switch back from inside OnEnabled or OnDisabled is seen as
        // a change.
        item.State.IsOn = on;
        if (on)
        {
            // Off and on again before the next round queues it twice; the flag checked in
            // FirstFrames keeps the hook to one run.
            if (!item.State.HadFirstFrame)
                firstFrames.Add(item);
            frame.Add(item);
            frameEnd.Add(item);
            fixedStep.Add(item);
            Guard(item, static c => c.OnEnabled());
        }
        else
        {
            frame.Remove(item);
            frameEnd.Remove(item);
            fixedStep.Remove(item);
            Guard(item, static c => c.OnDisabled());
        }
    }

    public static void FirstFrames()
    {
        // The count is read anew on each pass, so what an OnFirstFrame switches on gets its own
        // first frame in this same round.
        for (int i = 0; i < firstFrames.Count; i++)
        {
            var item = firstFrames[i];
            if (item.State.HadFirstFrame || !item.State.IsOn)
                continue; // hidden again before it came to it: its turn comes when it is next shown
            item.State.HadFirstFrame = true;
            if ((item.State.Kinds & HookKinds.FirstFrame) != 0)
                Guard(item, static c => c.OnFirstFrame());
        }
        firstFrames.Clear();
    }

    public static void Frame() => frame.Run(static c => c.OnFrame());
    public static void FrameEnd() => frameEnd.Run(static c => c.OnFrameEnd());
    public static void FixedStep() => fixedStep.Run(static c => c.OnFixedStep());

    public static void Doom(EngineObject item)
    {
        if (item.IsDestroyed || item.IsDoomed)
            return;
        item.IsDoomed = true;
        doomed.Add(item);
    }

    /// <summary>Destroys what was asked for during the frame; their hooks may ask for more.</summary>
    public static void Bury()
    {
        // Counts by index because hooks may append while it runs. A component may have gone
        // already along with its object, hence the test for destroyed ones.
        for (int i = 0; i < doomed.Count; i++)
        {
            if (doomed[i] is SceneObject item)
                item.Bury();
            else if (doomed[i] is Component { IsDestroyed: false } component)
            {
                Bury(component);
                component.Object.Forget(component);
            }
        }
        doomed.Clear();
    }

    /// <summary>
    /// Leaves the lists by hand, since Switch would see a component that is still active and do
    /// nothing. The mark comes last, so both hooks still find it undestroyed.
    /// </summary>
    public static void Bury(Component item)
    {
        item.StopRoutines();
        if (item.State.IsOn)
        {
            item.State.IsOn = false;
            frame.Remove(item);
            frameEnd.Remove(item);
            fixedStep.Remove(item);
            Guard(item, static c => c.OnDisabled());
        }
        if (item.State.IsCreated)
            Guard(item, static c => c.OnDestroyed());
        item.MarkDestroyed();
    }

    /// <summary>Runs a hook on every living component that is switched on.</summary>
    public static void Broadcast(Action<Component> hook)
    {
        // Copied to a list first, as a hook may add or remove objects; the switch is tested only
        // when its turn comes.
        var items = Scenes.All.Prepend(Scene.Permanent).SelectMany(scene => scene.Roots).SelectMany(root => root.GetAll<Component>())
            .ToList();
        foreach (var item in items)
            if (item.State.IsOn)
                Guard(item, hook);
    }

    /// <summary>
    /// The error is logged and the caller goes on: a throwing OnDestroyed, for instance, still lets
    /// Bury mark the component destroyed.
    /// </summary>
    public static void Guard(Component item, Action<Component> hook)
    {
        try
        {
            hook(item);
        }
        catch (Exception error)
        {
            Log.Error(item.Path, error);
        }
    }

    /// <summary>
    /// The cache of types stays, as it depends on the classes alone.
    /// </summary>
    public static void Reset()
    {
        frame.Clear();
        frameEnd.Clear();
        fixedStep.Clear();
        firstFrames.Clear();
        doomed.Clear();
    }

    /// <summary>
    /// Reflection runs once per class. One that overrides OnFrame and OnFrameEnd gets 2 | 4 = 6,
    /// and order 1 if it has no attribute.
    /// </summary>
    static (HookKinds, int) Of(Type type)
    {
        if (types.TryGetValue(type, out var found))
            return found;
        var kinds = HookKinds.None;
        if (Overrides(nameof(Component.OnFirstFrame))) kinds |= HookKinds.FirstFrame;
        if (Overrides(nameof(Component.OnFrame))) kinds |= HookKinds.Frame;
        if (Overrides(nameof(Component.OnFrameEnd))) kinds |= HookKinds.FrameEnd;
        if (Overrides(nameof(Component.OnFixedStep))) kinds |= HookKinds.FixedStep;
        return types[type] = (kinds, type.GetCustomAttribute<OrderAttribute>()?.Number ?? 1);

        // An override inherited from a class in between counts too, since its declaring type is
        // not Component.
        bool Overrides(string hook) =>
            type.GetMethod(hook, BindingFlags.Instance | BindingFlags.NonPublic | BindingFlags.Public,
                [])!.DeclaringType != typeof(Component);
    }

    /// <summary>Components with one kind of hook, by their class's number, then by age. May change while it runs.</summary>
    sealed class HookList(HookKinds kind)
    {
        readonly List<Component?> items = new(256);
        bool sorted = true, holes;

        public void Add(Component item)
        {
            if ((item.State.Kinds & kind) == 0)
                return;
            items.Add(item);
            sorted = false;
        }

        public void Remove(Component item)
        {
            if ((item.State.Kinds & kind) == 0)
                return;
            int at = items.IndexOf(item);
            if (at < 0)
                return;
            // Leaves a hole instead of shifting the items, so a running round neither skips nor
            // repeats anyone.
            items[at] = null;
            holes = true;
        }

        public void Run(Action<Component> hook)
        {
            FirstFrames(); // of what has appeared since the last round
            // Holes must go before the sort, whose comparison reads both items.
            if (holes)
                items.RemoveAll(static item => item is null);
            holes = false;
            if (!sorted)
                items.Sort(static (a, b) => a!.State.Order != b!.State.Order
                    ? a.State.Order.CompareTo(b.State.Order) : a.Id.CompareTo(b.Id));
            // Cleared up before the hooks run, so that an Add from one of them marks the list
            // unsorted for the next round.
            sorted = true;
            int count = items.Count; // what joins now has its first turn in the next frame
            for (int i = 0; i < count; i++)
                if (items[i] is { } item)
                    Guard(item, hook);
        }

        public void Clear() => items.Clear();
    }
}
