using System.Numerics;
using GwSystem.GwGraphics;

namespace Qov.Tests.Effects;

/// <summary>A test with all managers and with effects made of code.</summary>
public abstract class EffectTest : EngineTest
{
    protected static EffectManager Effects => EffectManager.Instance;

    protected EffectTest()
    {
        MenuLayer.Register();
        new SceneObject("Manager").Add<QovManager>();
        Game.Step();
    }

    /// <summary>Three lights at once that live for half a second, over and over if it loops.</summary>
    protected static SceneObject Sparks(bool loops = false)
    {
        var root = new SceneObject("sparks", scene: new Scene("templates")) { LocalScale = new Vector3(2) };
        root.Add(new ParticleSystem { Style = new ParticleStyle { Burst = 3, Duration = 0.1f, Life = 0.5f, Speed = 0, Loops = loops } });
        return root;
    }

    protected static void Step(double seconds)
    {
        for (double end = Clock.RealTime + seconds - 0.001; Clock.RealTime < end;)
            Game.Step();
    }

    /// <summary>The copies that play, oldest first.</summary>
    protected static List<EffectControlComponent> Playing =>
        [.. Scenes.All.Prepend(Scene.Permanent).SelectMany(scene => scene.Roots)
            .SelectMany(root => root.GetAll<EffectControlComponent>(withHidden: false))];

    protected static ParticleSimulation LightsOf(EffectControlComponent effect) => effect.Object.GetBelow<ParticleSystem>()!.Simulation;
}
