/*
 * Compiles the Gallery scene and the kit's animators straight from the content folder, serves them
 * through an in-memory scene source and works the widgets with a simulated player. The constructor
 * sets up the managers, refuses to go on if compiling reported problems, and loads the scene, so
 * both tests start from an idle gallery. Ticker passes the engine's frames on to TimeManager.
 */
using System.Runtime.CompilerServices;
using GwSystem.GwSound;
using GwSystem.GwText;
using GwSystem.GwUI;
using Qov.Content;

namespace Qov.Tests.Ui;

/// <summary>The kit's widgets, from the texts that describe them, in a player's hands.</summary>
public class GalleryTests : EngineTest
{
    readonly Player player = new() { Patience = 5 };

    public GalleryTests()
    {
        TimeManager.CreateInstance();
        TextManager.CreateInstance().Clear();
        SoundPlayerManager.CreateInstance();
        // Module initializers otherwise wait for the first use of the module's code, so they are
        // run here, before the scene is compiled and built.
        RuntimeHelpers.RunModuleConstructor(typeof(GalleryUIController).Module.ModuleHandle);
        new SceneObject("clock", scene: Scene.Permanent).Add<Ticker>();
        var problems = new Problems();
        var scene = new SceneCompiler(Files("kit")).Compile("Gallery.xml", File.ReadAllText(Path.Combine(Folder(), "scenes/Gallery.xml")));
        Scenes.Sources.Add(new Texts(scene, AnimatorReader.Read(Files("animators"), problems)));
        // Problems from the animators and from the scene are checked together, before anything is
        // loaded.
        Assert.Empty(problems.All.Concat(scene.Problems.All));
        Scenes.Load("Gallery");
        player.WaitIdle();
    }

    [Fact]
    public void EveryWidgetAnswers()
    {
        player.Tap("nameField");
        player.Type("エイヴァ");
        player.Tap("lampSwitch"); // once: the field gives its lock back first
        Assert.Equal("エイヴァ", player.Find("nameField").Get<BaseInputField>()!.GetText());
        Assert.True(player.Find("lampSwitch").Get<Toggle>()!.IsOn);

        player.Tap("stonePicker");
        player.Tap("option3");
        Assert.Equal("Gallery_Obsidian", player.Read("stonePicker"));
        player.Drag("polishSlide", 100, 0);
        Assert.InRange(int.Parse(player.Read("polishText")), 70, 90);
        player.Drag("flickArea", 150, 0, 0.1);
        player.Drag("statue5", 0, 500);
        player.StepSeconds(2);
        // Looks from statue 20 to 119 and throws if none is seen, so this also proves that the
        // drag moved the list far on.
        int seen = Enumerable.Range(20, 100).First(number => player.Sees($"statue{number}"));
        player.Tap($"statue{seen + 3}"); // the first line may be cut off

        player.Tap("turnButton");
        player.StepSeconds(5); // so that the push is over
        var statue = Scenes.FindObject("statue")!;
        // Two angles a second apart may differ by one degree at most: the statue must have come to
        // rest.
        float angle = statue.LocalAngles.Y;
        player.StepSeconds(1);
        Assert.Equal(angle, statue.LocalAngles.Y, 1f);

        player.Tap("windowButton");
        // The open window lies over the button, so the player refuses the tap instead of reaching
        // through.
        var error = Assert.Throws<PlayerException>(() => player.Tap("lockButton"));
        Assert.Contains("covers it", error.Message);
        player.Tap("closeButton");
        player.WaitIdle();
    }

    [Fact]
    public void AHeldLockFreezesThemAll()
    {
        player.Tap("lockButton");
        // With underLocks the player taps despite the lock, so it is the widgets that have to
        // ignore the touch.
        foreach (string name in (string[])["windowButton", "statue1", "nameField", "iconButtonList/icon[0]"])
            player.Tap(name, underLocks: true);
        // Neither has the window opened nor has the field taken the focus.
        Assert.False(player.Sees("closeButton") || PointerEvents.Focus is not null);
        player.Tap("windowButton"); // waits until it answers
        player.WaitFor("closeButton");
    }

    sealed class Ticker : Component
    {
        protected internal override void OnFrame() => TimeManager.Instance.OnFrame();
    }

    /// <summary>What the build would put into archives, without drawing the pictures.</summary>
    sealed class Texts(CompiledScene scene, Dictionary<string, CompiledAnimator> animators) : ISceneSource
    {
        /// <summary>
        /// One picture of a single pixel answers for all sprite names.
        /// </summary>
        readonly Sprite sprite = new(Texture.FromPixels(1, 1, new byte[4]));

        public Action<Scene>? FindScene(string name) => name == scene.Name ? new SceneFile(scene.Bytes).Build : null;

        public object? FindAsset(Type type, string name)
        {
            if (type == typeof(Sprite))
                return sprite;
            // Cuts off as many characters as "animator/" has without comparing them, so a shorter
            // name throws. An animator that is not known gives null.
            return type == typeof(AnimatorTemplate) ? animators.GetValueOrDefault(name["animator/".Length..])?.Template : null;
        }
    }

    /// <summary>
    /// Sorted, because the file system promises no order.
    /// </summary>
    static IEnumerable<(string, string)> Files(string folder) =>
        Directory.GetFiles(Path.Combine(Folder(), folder)).Order().Select(static file => (file, File.ReadAllText(file)));

    /// <summary>
    /// The compiler fills in the path of this source file, and three folders up from its own lies
    /// content's parent. The tests thus don't depend on the working directory, but need the sources
    /// where they were compiled.
    /// </summary>
    static string Folder([CallerFilePath] string here = "") => Path.Combine(Path.GetDirectoryName(here)!, "../../../content");
}
