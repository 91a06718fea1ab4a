/*
 * Copies a tree of scene objects in two passes. The first builds the new objects and components
 * and records which stands for which; the second fills in the components' members. By then the
 * whole tree exists, so a reference to a later sibling also finds its copy through Same. Of then
 * starts the hooks, while Draft leaves that to its caller.
 */
namespace Qov.Engine;

/// <summary>One copy of a tree of objects: knows which new object stands for which old one.</summary>
public sealed class SceneCopy
{
    readonly Dictionary<EngineObject, EngineObject> copies = [];
    readonly List<(Component from, Component to)> components = [];

    internal static SceneObject Of(SceneObject template, SceneObject? parent, Scene scene)
    {
        var root = Draft(template, parent, scene);
        root.Begin();
        return root;
    }

    /// <summary>No hook has run yet.</summary>
    internal static SceneObject Draft(SceneObject template, SceneObject? parent, Scene scene)
    {
        var copy = new SceneCopy();
        var root = copy.Tree(template, parent, scene);
        foreach (var (from, to) in copy.components)
        {
            (from as Animator)?.RestCopies(copy);
            to.CopyMembers(from, copy);
        }
        return root;
    }

    SceneObject Tree(SceneObject from, SceneObject? parent, Scene scene)
    {
        // The constructor takes the parent's layer, so the template's own is set after it. Active
        // is switched while there are no components yet, so no hook runs.
        var to = new SceneObject(from.Name, parent, scene) { Active = from.Active, Layer = from.Layer };
        // Set before the area exists: with one, the setter would also shift the area's Offset.
        to.LocalPosition = from.LocalPosition;
        to.LocalAngles = from.LocalAngles;
        to.LocalScale = from.LocalScale;
        if (from.Area is { } area)
            to.NeedArea().CopyMembers(area, this);
        copies.Add(from, to);
        foreach (var component in from.Components)
        {
            var other = ComponentTypes.Create(component.GetType());
            other.Enabled = component.Enabled;
            // This overload only attaches; the created hook waits for Begin, when the members are
            // filled in.
            to.Add(other);
            copies.Add(component, other);
            components.Add((component, other));
        }
        foreach (var child in from.Children)
            Tree(child, to, scene);
        return to;
    }

    /// <summary>What stands for a reference in the copy: the copy of what lies in the copied tree, anything else itself.</summary>
    public T Same<T>(T item) => item is EngineObject key && copies.TryGetValue(key, out var copy) ? (T)(object)copy : item;

    public T Record<T>(T from) where T : IAuthored?, new()
    {
        // A settled record is shared by template and copy, not duplicated.
        if (from is null or ISettled)
            return from;
        // A struct is boxed here, so CopyMembers fills the box that is unboxed on return.
        IAuthored to = new T()!;
        to.CopyMembers(from, this);
        return (T)to;
    }

    public T[] Array<T>(T[] from, Func<T, SceneCopy, T> item)
    {
        if (from is null)
            return null!;
        // A new array, so replacing an element in the copy leaves the template's alone.
        var to = new T[from.Length];
        for (int i = 0; i < to.Length; i++)
            to[i] = item(from[i], this);
        return to;
    }

    public List<T> List<T>(List<T> from, Func<T, SceneCopy, T> item)
    {
        if (from is null)
            return null!;
        var to = new List<T>(from.Count);
        foreach (var value in from)
            to.Add(item(value, this));
        return to;
    }
}
