namespace Qov.Engine;

/// <summary>A named tree of objects that is loaded and unloaded as one.</summary>
public sealed class Scene(string name)
{
    readonly List<SceneObject> roots = [];

    /// <summary>Holds what outlives scene changes.</summary>
    public static Scene Permanent { get; private set; } = new("Permanent") { IsLoaded = true };

    /// <summary>Gets the objects that are made without a parent.</summary>
    public static Scene Current { get; internal set; } = Permanent;

    public string Name { get; } = name;

    public IReadOnlyList<SceneObject> Roots => roots;

    /// <summary>True once all its first-frame hooks have run.</summary>
    public bool IsLoaded { get; internal set; }

    /// <summary>How much there is of its user interface, from 0 to 1: a window comes and goes.</summary>
    public float Presence { get; set; } = 1;

    /// <summary>It lies over a screen. While its veil is whole, the world behind it stands still.</summary>
    public bool IsWindow { get; set; }

    /// <summary>When off, touches go through to what lies behind it, and a player counts it as not there.</summary>
    public bool TakesTouches { get; set; } = true;

    internal bool IsUnloading;

    /// <summary>Done when it has gone.</summary>
    internal Scenes.Loading? End;

    /// <summary>It holds something that was made ahead: nothing in it is active.</summary>
    internal bool IsDraft;

    internal void Add(SceneObject item) => roots.Add(item);
    internal void Remove(SceneObject item) => roots.Remove(item);
    internal void Insert(int at, SceneObject item) => roots.Insert(Math.Clamp(at, 0, roots.Count), item);
    internal int IndexOf(SceneObject item) => roots.IndexOf(item);

    /// <summary>The first root object of this name.</summary>
    public SceneObject? Root(string name)
    {
        foreach (var root in roots)
            if (root.Name == name)
                return root;
        return null;
    }

    internal static void Reset() => Current = Permanent = new Scene("Permanent") { IsLoaded = true };

    public override string ToString() => Name;
}
