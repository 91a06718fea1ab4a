using System.Numerics;

namespace Qov.Engine;

/// <summary>
/// A thing in a scene: a name, a place, children and components. Space is left-handed: x right, y up, z forward;
/// angles are degrees, a positive yaw turns right.
/// </summary>
public sealed class SceneObject : EngineObject
{
    readonly List<SceneObject> children = [];
    readonly List<Component> components = [];
    Vector3 position, scale = Vector3.One, angles;
    Quaternion rotation = Quaternion.Identity;
    Matrix4x4 world;
    bool worldIsKnown, active = true;

    public SceneObject(string name = "Object", SceneObject? parent = null, Scene? scene = null)
    {
        Name = name;
        Scene = parent?.Scene ?? scene ?? Scene.Current;
        Parent = parent;
        if (parent is null)
            Scene.Add(this);
        else
        {
            parent.children.Add(this);
            Layer = parent.Layer;
        }
        ActiveInHierarchy = IsActiveAbove;
    }

    public string Name { get; set; }

    public Scene Scene { get; private set; }

    public SceneObject? Parent { get; private set; }

    /// <summary>In order; later ones are drawn in front.</summary>
    public IReadOnlyList<SceneObject> Children => children;

    /// <summary>So many more can hang on it without taking memory: effects on a hand, say.</summary>
    public void Expect(int more) => children.EnsureCapacity(children.Count + more);

    public IReadOnlyList<Component> Components => components;

    /// <summary>Which cameras see it and which queries meet it: a number from 0 to 31.</summary>
    public int Layer { get; set; }

    /// <summary>For the log and for messages: "Scene/root/child".</summary>
    public string Path => Parent is null ? $"{Scene.Name}/{Name}" : $"{Parent.Path}/{Name}";

    /// <summary>Its place on the screen, for what belongs to the UI.</summary>
    public Area? Area { get; private set; }

    // Activity

    /// <summary>Its own switch. Hidden objects get no hooks, and their routines end.</summary>
    public bool Active
    {
        get => active;
        set
        {
            if (active == value || IsDestroyed)
                return;
            active = value;
            Area?.Changed();
            Follow(IsActiveAbove);
        }
    }

    /// <summary>True when it and all above it are active.</summary>
    public bool ActiveInHierarchy { get; private set; }

    bool IsActiveAbove => Parent?.ActiveInHierarchy ?? !Scene.IsDraft;

    void Follow(bool above)
    {
        bool now = above && active;
        if (ActiveInHierarchy == now)
            return;
        ActiveInHierarchy = now;
        // From here on its state is asked anew each time: the hooks may show or hide it again.
        for (int i = 0; i < components.Count; i++)
        {
            if (!ActiveInHierarchy)
                components[i].StopRoutines();
            Hooks.Switch(components[i]);
        }
        for (int i = 0; i < children.Count; i++)
            children[i].Follow(ActiveInHierarchy);
    }

    // Place

    public Vector3 LocalPosition
    {
        get
        {
            Area?.Settle();
            return position;
        }
        set
        {
            if (Area is { } area)
                area.Offset += new Vector2(value.X, value.Y) - new Vector2(LocalPosition.X, LocalPosition.Y);
            position = value;
            Moved();
        }
    }

    /// <summary>Where the layout put it last.</summary>
    internal Vector2 Place => new(position.X, position.Y);

    internal void PutAt(Vector2 place)
    {
        if (place == Place)
            return;
        position.X = place.X;
        position.Y = place.Y;
        Moved();
    }

    public Vector3 LocalScale
    {
        get => scale;
        set { scale = value; Moved(); }
    }

    /// <summary>A zero quaternion acts as no rotation.</summary>
    public Quaternion LocalRotation
    {
        get => rotation;
        set
        {
            rotation = Space.Sound(value);
            angles = Space.AnglesOf(rotation);
            Moved();
        }
    }

    /// <summary>Degrees about x, y and z.</summary>
    public Vector3 LocalAngles
    {
        get => angles;
        set
        {
            angles = value;
            rotation = Space.Rotation(value);
            Moved();
        }
    }

    public Vector3 Position
    {
        get => World.Translation;
        set => LocalPosition = Parent is null ? value : Vector3.Transform(value, Space.Inverse(Parent.World));
    }

    public Quaternion Rotation
    {
        get => Parent is null ? rotation : Space.Sound(Parent.Rotation * rotation);
        set => LocalRotation = Parent is null ? value : Quaternion.Inverse(Parent.Rotation) * Space.Sound(value);
    }

    public Vector3 Forward => Vector3.Transform(Vector3.UnitZ, Rotation);
    public Vector3 Right => Vector3.Transform(Vector3.UnitX, Rotation);

    /// <summary>From its own space to the scene's.</summary>
    public Matrix4x4 World
    {
        get
        {
            Area?.Settle();
            if (!worldIsKnown)
            {
                world = Matrix4x4.CreateScale(scale) * Matrix4x4.CreateFromQuaternion(rotation);
                world.Translation = position;
                if (Parent is not null)
                    world *= Parent.World;
                worldIsKnown = true;
            }
            return world;
        }
    }

    internal void Moved()
    {
        if (!worldIsKnown)
            return; // then nobody below knows its own either
        worldIsKnown = false;
        for (int i = 0; i < children.Count; i++)
            children[i].Moved();
    }

    // The tree

    /// <summary>Hangs it under another object, or at the root of its scene; it keeps its place there or in the world.</summary>
    public void SetParent(SceneObject? parent, bool keepWorldPlace = false)
    {
        if (parent == Parent)
            return;
        for (var above = parent; above is not null; above = above.Parent)
            if (above == this)
                throw new InvalidOperationException($"{Path} can't hang under itself");
        var (place, turn) = keepWorldPlace ? (Position, Rotation) : default;
        Area?.Changed();
        if (Parent is null)
            Scene.Remove(this);
        else
            Parent.children.Remove(this);
        Parent = parent;
        if (parent is null)
            Scene.Add(this);
        else
        {
            parent.children.Add(this);
            MoveTo(parent.Scene);
        }
        Area?.Changed();
        worldIsKnown = true;
        Moved();
        if (keepWorldPlace)
        {
            Position = place;
            Rotation = turn;
        }
        Follow(IsActiveAbove);
    }

    /// <summary>Its place among its siblings; the last one is drawn in front.</summary>
    public int SiblingIndex
    {
        get => Parent?.children.IndexOf(this) ?? Scene.IndexOf(this);
        set
        {
            if (Parent is null)
            {
                Scene.Remove(this);
                Scene.Insert(value, this);
                return;
            }
            Parent.children.Remove(this);
            Parent.children.Insert(Math.Clamp(value, 0, Parent.children.Count), this);
            Area?.Changed();
        }
    }

    /// <summary>Makes it outlive scene changes.</summary>
    public void Persist()
    {
        SetParent(null);
        if (Scene == Scene.Permanent)
            return;
        Scene.Remove(this);
        Scene.Permanent.Add(this);
        MoveTo(Scene.Permanent);
    }

    void MoveTo(Scene scene)
    {
        Scene = scene;
        foreach (var child in children)
            child.MoveTo(scene);
    }

    /// <summary>A child by its name, or by a path such as "window/title"; hidden ones too.</summary>
    public SceneObject? Find(string path)
    {
        int slash = path.IndexOf('/');
        var name = slash < 0 ? path.AsSpan() : path.AsSpan(0, slash);
        foreach (var child in children)
            if (name.SequenceEqual(child.Name))
                return slash < 0 ? child : child.Find(path[(slash + 1)..]);
        return null;
    }

    /// <summary>The first object of this name at any depth below.</summary>
    public SceneObject? FindDeep(string name)
    {
        foreach (var child in children)
            if ((child.Name == name ? child : child.FindDeep(name)) is { } found)
                return found;
        return null;
    }

    public void SetLayer(int layer, bool withChildren = true)
    {
        Layer = layer;
        if (withChildren)
            foreach (var child in children)
                child.SetLayer(layer);
    }

    // Components

    /// <summary>Adds a component; its created hook runs inside this call.</summary>
    public T Add<T>() where T : Component, new()
    {
        var item = new T();
        Add(item);
        Hooks.Create(item);
        Hooks.Switch(item);
        return item;
    }

    /// <summary>Adds one that is still to be wired: its created hook waits for <see cref="Begin"/>.</summary>
    public void Add(Component item)
    {
        item.Attach(this);
        components.Add(item);
    }

    /// <summary>A tree was put together and wired: runs all created hooks, then the enabled ones.</summary>
    public void Begin()
    {
        Each(Hooks.Create);
        Each(Hooks.Switch);
    }

    void Each(Action<Component> step)
    {
        for (int i = 0; i < components.Count; i++)
            step(components[i]);
        for (int i = 0; i < children.Count; i++)
            children[i].Each(step);
    }

    /// <summary>The first component of this class, base class or interface.</summary>
    public T? Get<T>() where T : class
    {
        foreach (var item in components)
            if (item is T found)
                return found;
        return null;
    }

    /// <summary>The same, adding it when there is none.</summary>
    public T Need<T>() where T : Component, new() => Get<T>() ?? Add<T>();

    /// <summary>The first one here or below, in tree order.</summary>
    public T? GetBelow<T>(bool withHidden = true) where T : class
    {
        if (!withHidden && !active)
            return null;
        if (Get<T>() is { } found)
            return found;
        foreach (var child in children)
            if (child.GetBelow<T>(withHidden) is { } below)
                return below;
        return null;
    }

    /// <summary>The nearest one here or above.</summary>
    public T? GetAbove<T>() where T : class
    {
        for (var item = this; item is not null; item = item.Parent)
            if (item.Get<T>() is { } found)
                return found;
        return null;
    }

    /// <summary>All of them here and below, in tree order.</summary>
    public List<T> GetAll<T>(bool withHidden = true) where T : class
    {
        var found = new List<T>();
        Collect(found, withHidden);
        return found;
    }

    public void Collect<T>(List<T> into, bool withHidden = true) where T : class
    {
        if (!withHidden && !active)
            return;
        foreach (var item in components)
            if (item is T found)
                into.Add(found);
        foreach (var child in children)
            child.Collect(into, withHidden);
    }

    /// <summary>Runs the marked operation of this name on all its components, and on those below if asked. True if any had it.</summary>
    public bool Call(string operation, object? argument = null, bool withChildren = false)
    {
        bool called = false;
        for (int i = 0; i < components.Count; i++)
            called |= components[i].Call(operation, argument);
        if (withChildren)
            for (int i = 0; i < children.Count; i++)
                called |= children[i].Call(operation, argument, true);
        return called;
    }

    /// <summary>Gives it a place on the screen; objects of the UI have one from the start.</summary>
    public Area NeedArea()
    {
        if (Area is null)
        {
            Area = new Area(this);
            Area.Changed();
        }
        return Area;
    }

    /// <summary>
    /// Copies it with all below it and puts the copy under a parent, or at the root of its own scene. References that stay inside
    /// the tree lead to the copies. The copy is as hidden as the template is.
    /// </summary>
    public SceneObject Copy(SceneObject? parent = null) => SceneCopy.Of(this, parent, parent?.Scene ?? Scene);

    /// <summary>
    /// A copy that stands nowhere yet, made ahead so that no frame has to wait for it: its hooks begin with <see cref="Enter"/>.
    /// </summary>
    /// <param name="parent">Another draft.</param>
    public SceneObject Draft(SceneObject? parent = null) =>
        SceneCopy.Draft(this, parent, parent?.Scene ?? new Scene(Name) { IsDraft = true });

    /// <summary>A draft begins, as if it were made in this moment.</summary>
    public void Enter(SceneObject? parent = null)
    {
        if (parent is null)
        {
            Scene.IsDraft = false;
            Follow(IsActiveAbove);
        }
        SetParent(parent);
        Each(static item => item.BecomeYoungest());
        Begin();
    }

    // The end

    public override void Destroy() => Hooks.Doom(this);

    internal void Forget(Component item) => components.Remove(item);

    internal void Bury()
    {
        if (IsDestroyed)
            return;
        BuryTree();
        Area?.Changed();
        if (Parent is null)
            Scene.Remove(this);
        else
            Parent.children.Remove(this);
    }

    void BuryTree()
    {
        for (int i = 0; i < children.Count; i++)
            children[i].BuryTree();
        for (int i = 0; i < components.Count; i++)
            if (!components[i].IsDestroyed)
                Hooks.Bury(components[i]);
        IsDestroyed = true;
        active = ActiveInHierarchy = false;
    }

    public override string ToString() => Path;
}
