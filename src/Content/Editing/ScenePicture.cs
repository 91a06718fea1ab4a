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
    internal static void Save(CompiledScene scene, ContentSource source, ContentOptions options, string? open, string file)
    {
        using var window = new Window("picture", 1600, 900, hidden: true);
        Game.Start(stepped: true);
        Scenes.Sources.Add(new SourceAssets(source.Pieces, options));
        Scenes.Sources.Add(new One(scene.Name, Prepare(scene, source.TextOf)));
        Scenes.Load(scene.Name);
        Game.Step();
        foreach (var root in Scenes.Find(scene.Name)!.Roots)
            root.Add<Listener>();
        var roots = Scenes.Find(scene.Name)!.Roots;
        var unseen = roots.SelectMany(root => root.GetAll<Animator>(false)).Where(animator => animator.Object.Area is { IsShown: false }).ToList();
        if (open is null && roots.SelectMany(root => root.GetAll<Text>(false)).Any(text => !IsUnseen(text.Object)))
            unseen.Clear(); // there is something to see already
        if ((open is null ? unseen.FirstOrDefault() : unseen.Find(animator => animator.Object.Name == open)) is { } next)
            next.SetTrigger(next.Knows("In") ? "In" : next.Knows("On") ? "On" : "in");
        for (int frame = 0; frame < 60; frame++)
            Game.Step();
        File.WriteAllBytes(file, new SceneRenderer(window.Graphics).TakePicture());
    }

    static bool IsUnseen(SceneObject? item) => item is not null && (item.Area is { IsShown: false } || IsUnseen(item.Parent));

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
