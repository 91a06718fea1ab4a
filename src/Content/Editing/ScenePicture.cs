using System.Globalization;
using System.Numerics;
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

    /// <summary>What opens an animated object; the last one is tried when it knows none.</summary>
    static readonly string[] openings = ["In", "On", "in"];

    /// <param name="open">An object to open first: what waits unseen for its trigger.</param>
    internal static void Save(CompiledScene scene, ContentSource source, ContentOptions options, string? open, string file)
    {
        using var window = new Window("picture", 1600, 900, hidden: true);
        var lists = scene.Roots.SelectMany(SampleList.In).ToList();
        Open(scene, source, options);
        foreach (var root in Scenes.Find(scene.Name)!.Roots)
            root.Add<Listener>();
        foreach (var list in lists)
            list.Fill();
        var roots = Scenes.Find(scene.Name)!.Roots;
        var unseen = roots.SelectMany(root => root.GetAll<Animator>(false)).Where(animator => animator.Object.Area is { IsShown: false })
            .ToList();
        if (open is null && roots.SelectMany(root => root.GetAll<Text>(false)).Any(text => !IsUnseen(text.Object)))
            unseen.Clear(); // there is something to see already
        if ((open is null ? unseen.FirstOrDefault() : unseen.Find(animator => animator.Object.Name == open)) is { } next)
            next.SetTrigger(openings.First(name => name == openings[^1] || next.Knows(name)));
        for (int frame = 0; frame < 60; frame++)
            Game.Step();
        File.WriteAllBytes(file, new SceneRenderer(window.Graphics).TakePicture());
    }

    /// <summary>Begins the engine with this scene alone.</summary>
    internal static void Open(CompiledScene scene, ContentSource source, ContentOptions options)
    {
        Game.Start(stepped: true);
        Scenes.Sources.Add(new SourceAssets(source.Pieces, options));
        Scenes.Sources.Add(new One(scene.Name, Prepare(scene, source.TextOf)));
        Scenes.Load(scene.Name);
        Game.Step();
    }

    static bool IsUnseen(SceneObject? item) => item is not null && (item.Area is { IsShown: false } || IsUnseen(item.Parent));

    /// <summary>Stands for the controllers, which animators call.</summary>
    public sealed class Listener : Component
    {
        public override bool Call(string operation, object? argument = null) => true;
    }

    /// <summary>A list and how many of its cells a picture shows.</summary>
    sealed record SampleList(string Name, int Count, Vector2 Cell, int Columns)
    {
        public static IEnumerable<SampleList> In(Node node)
        {
            if (node.Parts.Find(static part => part.Class.Name == "BaseScrollRectController") is { } list
                && node.Settings.TryGetValue("sample", out var sample)
                && int.TryParse(sample.Text, CultureInfo.InvariantCulture, out int count))
            {
                int columns = Convert.ToInt32(Value("thumnailHorizontalNum"), CultureInfo.InvariantCulture);
                yield return new(node.Name, count, new Vector2((float[])Value("thumnailCellSize")!), columns);
            }
            foreach (var found in node.Children.SelectMany(In))
                yield return found;

            object? Value(string member) => list!.Values.First(value => value.Key.Name == member).Value;
        }

        public void Fill()
        {
            if (Scenes.FindObject(Name) is not { Children: [var content, ..] })
                return;
            var cell = content.Children[0];
            for (int i = 0; i < Count; i++)
            {
                var copy = cell.Copy(content);
                copy.Active = true;
                copy.NeedArea().Offset += Cell * new Vector2(i % Columns, -(i / Columns));
            }
        }
    }

    sealed class One(string name, SceneFile file) : ISceneSource
    {
        public Action<Scene>? FindScene(string wanted) => wanted == name ? file.Build : null;
    }
}
