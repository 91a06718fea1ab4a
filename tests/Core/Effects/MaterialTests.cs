/*
 * Compiles a small scene from text, offers it to the engine as a scene source of its own, and lets
 * two movers of materials and a billboard from it run in a stepped player. The constructor does
 * this for each test in a fixed order: compile, register the source, load by name, step. A test
 * then finds its figure by name and adds the renderer or camera that the component works on.
 */
using System.Numerics;
using System.Runtime.CompilerServices;
using GwSystem.GwGraphics.GwMaterial;
using GwSystem.GwGraphics.GwMesh;
using Qov.Content;

namespace Qov.Tests.Effects;

/// <summary>What moves a figure's material, and the figure itself, without an animator: as scene files have it.</summary>
public class MaterialTests : EngineTest, ISceneSource
{
    const string text = """
        <Scene>
          <GwMatUvScroll name="river" StartX="0.25" StartY="0" SpeedX="0.5" SpeedY="0" Loop="no"/>
          <GwMatAlphaFade name="ghost" time="0.5"/>
          <GwMeshBillboard name="moon" VerticalRotation="no"/>
        </Scene>
        """;

    readonly Player player = new();
    readonly CompiledScene scene;

    public MaterialTests()
    {
        // A mere typeof doesn't run a module's constructor, so it is run by hand before the
        // compiler meets the elements of that module.
        RuntimeHelpers.RunModuleConstructor(typeof(GwMatUvScroll).Module.ModuleHandle);
        scene = new SceneCompiler([]).Compile("Figures.xml", text);
        Assert.Empty(scene.Problems.All);
        Scenes.Sources.Add(this);
        Scenes.Load(scene.Name);
        player.Step(2);
    }

    Action<Scene>? ISceneSource.FindScene(string name) => name == scene.Name ? new SceneFile(scene.Bytes).Build : null;

    [Fact]
    public void A_picture_flows_by_once()
    {
        var river = Scenes.FindObject("river")!;
        var material = river.Add<MeshRenderer>().OwnMaterial;
        var scroll = river.Get<GwMatUvScroll>()!;
        scroll.Reset();
        player.StepSeconds(1);
        Assert.Equal(0.75f, material.TextureOffset.X, 0.02f);
        scroll.Pause();
        player.StepSeconds(1);
        Assert.Equal(0.75f, material.TextureOffset.X, 0.02f);
        scroll.Resume();
        // Three more seconds at 0.5 would lead to 2.25, but without a loop the picture stops one
        // whole width after its start: 0.25 + 1.
        player.StepSeconds(3);
        Assert.Equal(1.25f, material.TextureOffset.X, 0.001f);
    }

    [Fact]
    public void A_tint_fades_out_and_in()
    {
        var ghost = Scenes.FindObject("ghost")!;
        ghost.Add<MeshRenderer>();
        var fade = ghost.Get<GwMatAlphaFade>()!;
        fade.SetTintColor(Color.White.WithAlpha(0.5f));
        // Nothing has faded out yet, so there is nothing to fade in.
        Assert.False(fade.FadeIn());
        Assert.True(fade.FadeOut());
        player.StepSeconds(0.25);
        // Half of the 0.5 seconds is over, so half of the tint's own alpha of 0.5 is left.
        Assert.Equal(0.25f, fade.GetTintColor().A, 0.02f);
        Assert.False(fade.FadeOut());
        player.StepSeconds(0.5);
        Assert.Equal(0, fade.GetTintColor().A);
        Assert.True(fade.FadeIn());
        player.StepSeconds(1);
        Assert.Equal(0.5f, fade.GetTintColor().A);
    }

    [Fact]
    public void A_flat_figure_turns_to_the_camera_and_stays_upright()
    {
        var moon = Scenes.FindObject("moon")!;
        var camera = new SceneObject("eye") { LocalPosition = new Vector3(4, 3, 0) }.Add<Camera>();
        moon.Get<GwMeshBillboard>()!.SetCamera(camera);
        player.Step(2);
        // The eye is 4 aside and 3 above. Upright, the figure looks along X alone and the product
        // is 1; tilted towards the eye it would be 4 / 5 = 0.8.
        Assert.Equal(1, Vector3.Dot(Vector3.UnitX, Vector3.Transform(Vector3.UnitZ, moon.Rotation)), 0.001f);
    }
}
