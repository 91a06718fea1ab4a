using GwSystem.GwSecurity;
using Qov.Engine;

namespace Qov.Content;

/// <summary>Shows a scene without the game: its layout and look, with sample texts where code will write.</summary>
public static class ScenePicture
{
    /// <summary>What the engine alone needs of a scene.</summary>
    /// <param name="textOf">The text of a label.</param>
    public static SceneFile Prepare(CompiledScene scene, Func<string, string?> textOf)
    {
        foreach (var root in scene.Roots)
            Prepare(root, textOf);
        return new SceneFile(SceneWriter.Write(scene.Roots));
    }

    static void Prepare(Node node, Func<string, string?> textOf)
    {
        if (node.Part(typeof(Text)) is { } text && LayoutCheck.SampleOf(node, textOf) is { } sample)
            text.Values[text.Class.Member("Value")!] = sample;
        node.Parts.RemoveAll(static part => part.Class.Type.Assembly != typeof(Component).Assembly);
        foreach (var child in node.Children)
            Prepare(child, textOf);
    }

    /// <param name="open">An object to open first: what waits unseen for its trigger.</param>
    public static void Save(CompiledScene scene, Func<string, string?> textOf, ContentOptions options, string? open, string file)
    {
        using var window = new Window("picture", 1600, 900, hidden: true);
        Game.Start(stepped: true);
        var keys = ContentKeys.Load(options);
        foreach (string archive in Directory.EnumerateFiles(options.Served))
            if (new Cryptgraphy(keys.assetkey, keys.assetvector).Unseal(File.ReadAllBytes(archive)) is { } bytes)
                Scenes.Sources.Add(Archive.Open(bytes));
        Scenes.Sources.Add(Archive.Open(Path.Combine(options.App, ResourceConst.InAppAssetBundleName)));
        Scenes.Sources.Add(new One(scene.Name, Prepare(scene, textOf)));
        Scenes.Load(scene.Name);
        Game.Step();
        foreach (var root in Scenes.Find(scene.Name)!.Roots)
            root.Add<Listener>();
        foreach (var animator in Scenes.Find(scene.Name)!.Roots.SelectMany(root => root.GetAll<Animator>(false)))
            if (animator.Object.Area is { IsShown: false } && (open is null || animator.Object.Name == open))
            {
                animator.SetTrigger(animator.Knows("In") ? "In" : animator.Knows("On") ? "On" : "in");
                if (open is null)
                    break; // one is enough to see: several would lie on each other
            }
        for (int frame = 0; frame < 60; frame++)
            Game.Step();
        File.WriteAllBytes(file, new SceneRenderer(window.Graphics).TakePicture());
    }

    /// <summary>Stands for the controllers, which animators call.</summary>
    public sealed class Listener : Component
    {
        public override bool Call(string operation, object? argument = null) => true;
    }

    sealed class One(string name, SceneFile file) : ISceneSource
    {
        public Action<Scene>? FindScene(string wanted) => wanted == name ? file.Build : null;
    }
}
