/*
 * Turns short texts into compiled or living scenes for the other tests. Compile gives the scene
 * with its complaints, Check adds those that need knowledge of names and animators, and Load goes
 * on to real objects. The templates and animators used in the tests stand here as text, and so do
 * the components they are built from; expected names, sizes and messages elsewhere depend on them.
 */
using Qov.Content;

namespace Qov.Tests.Content;

/// <summary>Scenes of a few lines, from text to living objects.</summary>
static class SceneTexts
{
    /// <summary>
    /// Attributes of a template are its parameters. The question mark makes label one that must be
    /// given, while kind falls back to Plain. Push has no Slot, so a child inside it is a slip; Box
    /// takes children into inner, or into foot if they ask for it.
    /// </summary>
    const string Kit = """
        <Kit>
          <Template name="Push" label="?" kind="Plain">
            <TestButton sound="1"><Group name="back"/><TestText name="text" text="{label}" kind="{kind}"/></TestButton>
          </Template>
          <Template name="Push.Loud" of="Push" kind="Loud" size="360 88"/>
          <Template name="Box">
            <Group><Group name="inner" column="8"><Slot/></Group><Group name="foot"><Slot name="foot"/></Group></Group>
          </Template>
        </Kit>
        """;

    /// <summary>
    /// Door is the sound one. The others each serve a complaint: Stuck doesn't get out of Out,
    /// Shutter lacks Open, and Bell calls a method that a plain Group doesn't have.
    /// </summary>
    const string Animators = """
        <Animators>
          <Animator name="Door">
            <State name="In" time="0.2" call="Opened" then="Open"/>
            <State name="Open"/>
            <State name="Out" time="0.2" call="Closed" then="End"/>
            <State name="End"/>
          </Animator>
          <Animator name="Stuck" like="Door"><State name="Out" time="30"/></Animator>
          <Animator name="Shutter"><State name="Shut"/></Animator>
          <Animator name="Bell"><State name="Ring" call="Rung"/></Animator>
        </Animators>
        """;

    static readonly SceneCompiler compiler = new(("kit.xml", Kit));

    /// <summary>
    /// A body with its own Scene element is left as it is, so the lines and columns in a complaint
    /// are those of the test's text. The name Test.xml is part of the expected places.
    /// </summary>
    public static CompiledScene Compile(string body) =>
        compiler.Compile("Test.xml", body.StartsWith("<Scene") ? body : $"<Scene>{body}</Scene>");

    /// <summary>All that is looked at once every scene is known.</summary>
    public static void Check(CompiledScene scene)
    {
        // These names stand for the content outside the scene. They are also where suggestions
        // come from: icon/cain is close to icon/coin.
        var known = new Known();
        foreach (var (kind, name) in new[] { ("text", "Hello"), ("sprite", "icon/coin"), ("scene", "Hall"), ("animator", "Door"),
            ("animator", "Stuck"), ("animator", "Bell"), ("animator", "Shutter") })
            known.Add(kind, name);
        // The reader reports to the same problems as the scene, so a slip in the Animators text
        // would show up in each test that calls Check.
        new SceneCheck(known, AnimatorReader.Read([("animators.xml", Animators)], scene.Problems), [scene]).Run(scene);
        new LayoutCheck(static _ => null).Run(scene);
    }

    public static Scene Load(string body)
    {
        var compiled = Compile(body);
        Assert.Empty(compiled.Problems.All);
        var scene = new Scene("Test");
        new SceneFile(compiled.Bytes).Build(scene);
        // Begins after the whole scene is built, when objects named further down in the text exist
        // too.
        foreach (var root in scene.Roots)
            root.Begin();
        return scene;
    }
}

/// <summary>Scenes by their names, as text.</summary>
sealed class TextScenes : Dictionary<string, string>, ISceneSource
{
    /// <summary>
    /// An unknown name gives null. For a known one the text is compiled at once, but objects come
    /// into being when the returned Build is called.
    /// </summary>
    public Action<Scene>? FindScene(string name) =>
        TryGetValue(name, out string? text) ? new SceneFile(SceneTexts.Compile(text).Bytes).Build : null;
}

public enum TestKind { Plain, Loud }

public partial class TestText : Component
{
    [Authored] public string Text { get; set; } = "";
    [Authored] public TestKind Kind { get; set; }
}

public partial class TestButton : Component
{
    [Authored] public int Sound { get; set; }
    /// <summary>
    /// Not authored, so no scene can set it; it counts what Click was told, and shows which of two
    /// copies was called.
    /// </summary>
    public int Clicks;
    [Callable] void Click(int times) => Clicks += times;
}

[Authored]
public partial class TestEntry
{
    public TestKind kind = TestKind.Plain;
    /// <summary>
    /// Gets the object that the entry itself stands for, while button is looked for below it.
    /// </summary>
    public SceneObject? rootObject;
    public TestButton? button;
}

public abstract partial class TestScreen<T> : Component where T : Component
{
    /// <summary>
    /// Declared with T, so the wiring has to see TestButton here, the type that TestController puts
    /// in.
    /// </summary>
    [Authored] protected internal T startButton;
    [Authored] protected internal List<T>? buttonList;
}

public partial class TestController : TestScreen<TestButton>
{
    [Authored] internal TestText? windowButtonText;
    [Authored] internal TestEntry? entry;
    [Authored] internal TestEntry[]? entryList;
    [Authored] internal Color color = Color.White;
    /// <summary>
    /// Given as a path to an object elsewhere, with the scene in front if it is another one, as in
    /// Pad:pads/left.
    /// </summary>
    [Authored] internal TestButton? other;
}
