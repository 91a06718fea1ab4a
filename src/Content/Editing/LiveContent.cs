using GwSystem.GwGraphics;
using Qov.AI;
using Qov.Engine;

namespace Qov.Content;

/// <summary>
/// While the game runs in development: whoever saves a file of the content sees it at once. New values go onto the living objects,
/// a scene whose tree has changed is loaded again, pictures, animators and effects are exchanged.
/// </summary>
public sealed class LiveContent : Component, ISceneSource
{
    const double Quiet = 0.25;

    /// <summary>What figures do, and think.</summary>
    static readonly string[] actionKinds =
    [
        "clip", nameof(ActionSetSet), nameof(AnimationClipSet), nameof(FrameEventAssetData),
        nameof(AIDataType), nameof(AIDataLogic), nameof(AIDataBehaviour),
    ];

    ContentOptions options = new();
    readonly Dictionary<string, object> made = [];
    FileSystemWatcher? watcher;
    Task<ContentSource>? before;
    long savedAt;

    /// <summary>Begins to watch. Call it once the game has started.</summary>
    /// <param name="delay">Seconds until it first reads the content, which takes a moment of one processor.</param>
    public static LiveContent Start(ContentOptions? options = null, double delay = 0)
    {
        var live = new SceneObject("LiveContent", scene: Scene.Permanent).Add<LiveContent>();
        live.Watch(options ?? live.options, delay);
        return live;
    }

    /// <summary>It knows how things stand, so that it can tell what changes.</summary>
    public bool IsReady => before is { IsCompleted: true };

    void Watch(ContentOptions options, double delay)
    {
        this.options = options;
        before = Task.Run(async () =>
        {
            await Task.Delay(TimeSpan.FromSeconds(delay));
            return Read();
        });
        watcher = new FileSystemWatcher(options.Source) { IncludeSubdirectories = true, EnableRaisingEvents = true };
        watcher.Changed += (_, _) => Touch();
        watcher.Created += (_, _) => Touch();
        watcher.Renamed += (_, _) => Touch();

        void Touch() => Interlocked.Exchange(ref savedAt, Environment.TickCount64);
    }

    protected override void OnDestroyed() => watcher?.Dispose();

    protected override void OnFrame()
    {
        long saved = Interlocked.Read(ref savedAt);
        if (saved == 0 || Environment.TickCount64 - saved < Quiet * 1000 || !IsReady)
            return;
        Interlocked.Exchange(ref savedAt, 0);
        Update();
    }

    ContentSource Read()
    {
        var source = new ContentSource(options, new Problems());
        source.Read();
        return source;
    }

    /// <summary>Takes over what has changed since the last time.</summary>
    public void Update()
    {
        var (old, now) = (before!.Result, Read());
        now.Check();
        foreach (var problem in now.Problems.All)
            Log.Warning(problem.ToString());
        if (now.Problems.Count > 0)
            return; // the next saving mends it
        before = Task.FromResult(now);
        Scenes.Sources.Remove(this); // it is to be asked first
        Scenes.Sources.Add(this);
        var keys = old.Pieces.GroupBy(piece => (piece.Kind, piece.Name)).ToDictionary(same => same.Key, same => same.First().Key);
        foreach (var piece in now.Pieces)
            if (keys.GetValueOrDefault((piece.Kind, piece.Name)) != piece.Key)
                Exchange(piece);
        foreach (var scene in now.Scenes)
            if (Scenes.Find(scene.Name) is { } living && old.Scenes.FirstOrDefault(other => other.Name == scene.Name) is { } was
                && !was.Bytes.AsSpan().SequenceEqual(scene.Bytes)
                && !ScenePatch.Apply(was, scene, living))
            {
                Scenes.Unload(living);
                Scenes.Load(scene.Name);
            }
    }

    void Exchange(Piece piece)
    {
        if (piece.Kind == "scene")
            made[piece.Name] = (Action<Scene>)new SceneFile(piece.Make()).Build;
        string effect = System.IO.Path.GetFileNameWithoutExtension(piece.Name);
        if (piece.Kind == "object" && EffectManager.Instance?.HasEffect(effect) == true)
            EffectManager.Instance.CreateEffectPool(effect, new SceneFile(piece.Make()).BuildTemplate(effect), 0,
                EffectManager.NotEnoughMode.Increase);
        if (actionKinds.Contains(piece.Kind))
            SavedActions.Take(piece.Archive, piece.Name, AssetKinds.Load(piece.Kind, piece.Name, piece.Make()));
        if (piece.Kind is not ("sprite" or "animator"))
            return;
        object asset = made[piece.ShortName] = piece.Kind == "sprite"
            ? SpriteFile.Read(piece.Name, piece.Make()) : AnimatorFile.Read(piece.Make());
        foreach (var root in Scenes.All.Prepend(Scene.Permanent).SelectMany(scene => scene.Roots))
            if (asset is Sprite sprite)
            {
                foreach (var image in root.GetAll<Image>())
                    if (string.Equals(image.Sprite?.Name, piece.Name, StringComparison.OrdinalIgnoreCase))
                        image.Sprite = sprite;
            }
            else
                foreach (var animator in root.GetAll<Animator>())
                    if (animator.Template?.Name == ((AnimatorTemplate)asset).Name)
                        animator.Template = (AnimatorTemplate)asset;
    }

    public Action<Scene>? FindScene(string name) => made.GetValueOrDefault(name) as Action<Scene>;

    public object? FindAsset(Type type, string name) => made.GetValueOrDefault(name);
}
