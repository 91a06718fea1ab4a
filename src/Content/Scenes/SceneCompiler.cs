namespace Qov.Content;

/// <summary>A scene on its way from text to the client.</summary>
public sealed record CompiledScene(string File, string Name, List<Node> Roots, byte[] Bytes, Problems Problems)
{
    /// <summary>Those that it has for itself.</summary>
    public IReadOnlyList<string> Templates { get; init; } = [];
}

/// <summary>Turns scene text into the compact form, with the kit's templates and the game's component classes.</summary>
public sealed class SceneCompiler
{
    readonly ClassSet classes = new();

    public TemplateSet Kit { get; } = new();

    /// <summary>Slips in the kit itself.</summary>
    public Problems KitProblems { get; } = new();

    /// <param name="kitFiles">Paths for messages and texts.</param>
    public SceneCompiler(params IEnumerable<(string file, string text)> kitFiles)
    {
        var templates = new List<Markup>();
        foreach (var (file, text) in kitFiles)
            if (Markup.Read(file, text, KitProblems) is { } root)
                foreach (var child in root.Children)
                    if (child.Tag == "Template")
                        templates.Add(child);
                    else
                        KitProblems.Add(child.Place, "element", "the kit holds only Templates");
        Kit.Add(templates, KitProblems);
    }

    /// <param name="tag">What the text is in: a Scene, or Effects, whose roots stand in the world and are assets of their own.</param>
    public CompiledScene Compile(string file, string text, string tag = "Scene")
    {
        var problems = new Problems();
        string name = Path.GetFileNameWithoutExtension(file);
        if (Markup.Read(file, text, problems) is not { } scene)
            return new CompiledScene(file, name, [], [], problems);
        if (scene.Tag != tag)
            problems.Add(scene.Place, "element", $"this text belongs in <{tag}>, not <{scene.Tag}>");
        return Compile(file, name, scene, inWorld: tag != "Scene", problems);
    }

    /// <summary>One that stands in the middle of another text.</summary>
    public CompiledScene Compile(string file, string name, Markup scene, bool inWorld) =>
        Compile(file, name, scene, inWorld, new Problems());

    CompiledScene Compile(string file, string name, Markup scene, bool inWorld, Problems problems)
    {
        var templates = new TemplateSet(Kit);
        templates.Add(scene.Children.Where(child => child.Tag == "Template"), problems);
        var roots = new Expander(templates, classes, problems).Expand(scene);
        new Placing(problems).Run(scene, roots, inWorld);
        new Wiring(roots, problems).Run();
        return new CompiledScene(file, name, roots, SceneWriter.Write(roots), problems) { Templates = [.. templates.Own] };
    }
}
