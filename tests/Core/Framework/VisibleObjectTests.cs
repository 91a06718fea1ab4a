/*
 * Checks that a VisibleObject's visibility can follow its figure's pose and not just its place.
 * The camera and the posed matrices are near x = 20 while the statue stands at the origin, so the
 * pose alone brings the figure into view, and identity matrices take it out again.
 */
using System.Numerics;
using GwSystem.GwObject;

namespace Qov.Tests.Framework;

public class VisibleObjectTests : EngineTest
{
    [Fact]
    public void AFigureThatItsClipCarriesAwayIsSeenWhereItIs()
    {
        new SceneObject("camera") { LocalPosition = new(20, 0, -8) }.Add<Camera>();
        var statue = new SceneObject("statue").Add<VisibleObject>();
        var figure = new SceneObject("figure", statue.Object).Add<MeshRenderer>();
        figure.Mesh = new MeshBuilder().Box(Vector3.One).Build("block");
        figure.Pose = [Matrix4x4.CreateTranslation(20, 0, 0), Matrix4x4.CreateRotationY(1) * Matrix4x4.CreateTranslation(21, 0, 0)];
        Game.Step();

        Assert.False(statue.IsRendered);
        statue.SetBoundsUpdateEnable(true);
        Assert.True(statue.IsRendered);
        figure.Pose = [Matrix4x4.Identity, Matrix4x4.Identity];
        Assert.False(statue.IsRendered);
    }
}
