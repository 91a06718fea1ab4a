namespace Qov.Engine;

/// <summary>Something that scenes come from: the application's own archive, one that was downloaded, a test.</summary>
public interface ISceneSource
{
    /// <summary>Null when it has no scene of that name. Otherwise puts the scene's objects together, wired, no hook run yet.</summary>
    Action<Scene>? FindScene(string name);

    /// <summary>A picture, sound or whatever else scenes call by this name; null when it has none.</summary>
    object? FindAsset(Type type, string name) => null;
}

/// <summary>Loads and unloads scenes by name. Loaded scenes are switched in at the start of a frame.</summary>
public static class Scenes
{
    static readonly List<Scene> all = [];
    static readonly List<Loading> loading = [];
    static readonly List<Loading> unloading = [];

    public static SceneSources Sources { get; } = new();

    /// <summary>What scenes call by this name; null when no source has it.</summary>
    public static object? FindAsset(Type type, string name)
    {
        foreach (var source in Sources.Now)
            if (source.FindAsset(type, name) is { } asset)
                return asset;
        return null;
    }

    /// <summary>All scenes that are loaded, loading or being unloaded, oldest first.</summary>
    public static IReadOnlyList<Scene> All => all;

    /// <summary>The scene that new objects without a parent belong to.</summary>
    public static Scene Active { get => Scene.Current; set => Scene.Current = value; }

    public static Scene? Find(string name)
    {
        foreach (var scene in all)
            if (scene.Name == name)
                return scene;
        return null;
    }

    /// <summary>
    /// Adds a scene beside the others. It appears with the next frame and is done once its first-frame hooks have run.
    /// One that nobody knows is logged and counts as loaded.
    /// </summary>
    public static IOperation Load(string name)
    {
        var scene = new Scene(name);
        scene.End = new Loading(scene, null); // now, while it is waited for: it may go in the midst of a fight
        var load = new Loading(scene, FindBuilder(name));
        all.Add(scene);
        loading.Add(load);
        return load;
    }

    /// <summary>
    /// The same within this call: created and enabled hooks have run when it returns, first-frame hooks run with the next frame.
    /// </summary>
    public static Scene LoadNow(string name)
    {
        var load = (Loading)Load(name);
        load.Build();
        return load.Scene;
    }

    /// <summary>Loads a scene in place of all others.</summary>
    public static IOperation Change(string name)
    {
        foreach (var scene in all)
            Unload(scene);
        return Load(name);
    }

    /// <summary>Destroys the scene's objects with this frame; the scene exists until that is done.</summary>
    public static IOperation Unload(Scene scene)
    {
        var end = scene.End ??= new Loading(scene, null);
        if (!scene.IsUnloading)
            unloading.Add(end);
        scene.IsUnloading = true;
        return end;
    }

    /// <summary>The first active object of this name in any scene.</summary>
    public static SceneObject? FindObject(string name)
    {
        var found = In(Scene.Permanent.Roots);
        for (int i = 0; found is null && i < all.Count; i++)
            found = In(all[i].Roots);
        return found;

        SceneObject? In(IReadOnlyList<SceneObject> items)
        {
            for (int i = 0; i < items.Count; i++)
            {
                var item = items[i];
                if (!item.Active)
                    continue;
                if (item.Name == name)
                    return item;
                if (In(item.Children) is { } below)
                    return below;
            }
            return null;
        }
    }

    static Action<Scene>? FindBuilder(string name)
    {
        foreach (var source in Sources.Now)
            if (source.FindScene(name) is { } build)
                return build;
        Log.Missing("scene", name);
        return null;
    }

    /// <summary>Builds the scenes that were asked for; their first-frame hooks run right after this.</summary>
    internal static void SwitchIn()
    {
        for (int i = 0; i < loading.Count; i++)
            loading[i].Build();
    }

    /// <summary>After the first-frame hooks: what was switched in now counts as loaded.</summary>
    internal static void Settle()
    {
        for (int i = 0; i < loading.Count; i++)
            if (loading[i].IsBuilt)
                loading[i].Finish();
        loading.RemoveAll(static load => load.IsDone);
    }

    /// <summary>At the end of a frame, before destroyed objects go.</summary>
    internal static void BeginUnloads()
    {
        foreach (var unload in unloading)
            for (int i = 0; i < unload.Scene.Roots.Count; i++)
                unload.Scene.Roots[i].Destroy();
    }

    internal static void EndUnloads()
    {
        if (unloading.Count == 0)
            return;
        foreach (var unload in unloading)
        {
            if (unload.Scene.Roots.Count > 0)
                continue; // the last hooks made something, or asked for this only now: it goes with the next frame
            all.Remove(unload.Scene);
            foreach (var load in loading)
                if (load.Scene == unload.Scene)
                    load.Finish();
            if (Scene.Current == unload.Scene)
                Scene.Current = all.Count > 0 ? all[0] : Scene.Permanent;
            unload.Finish();
        }
        loading.RemoveAll(static load => load.IsDone);
        unloading.RemoveAll(static unload => unload.IsDone);
        SceneLinks.Follow();
    }

    internal static void Reset()
    {
        all.Clear();
        loading.Clear();
        unloading.Clear();
        Sources.Clear();
        Scene.Reset();
        SceneLinks.Reset();
    }

    internal sealed class Loading(Scene scene, Action<Scene>? build) : IOperation
    {
        public Scene Scene => scene;
        public bool IsBuilt { get; private set; }
        public bool IsDone { get; private set; }

        public void Build()
        {
            if (IsBuilt)
                return;
            IsBuilt = true;
            if (Scene.Current == Scene.Permanent)
                Scene.Current = scene;
            if (build is null)
                return;
            try
            {
                build(scene);
            }
            catch (Exception error)
            {
                Log.Error($"scene {scene.Name}", error);
            }
            SceneLinks.Follow();
            for (int i = 0; i < scene.Roots.Count; i++)
                scene.Roots[i].Begin();
        }

        public void Finish()
        {
            IsDone = true;
            scene.IsLoaded = !scene.IsUnloading;
        }

        public override string ToString() => $"scene {scene.Name}";
    }
}
