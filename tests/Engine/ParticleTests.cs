/*
 * Checks particles by their number and places, partly on a bare ParticleSimulation advanced by
 * hand, partly on a ParticleSystem that the game steps. The first way leaves seed, time step and
 * place to the test; the second brings in the clock's scale, pause and stop.
 */
using System.Numerics;

namespace Qov.Tests;

public class ParticleTests : EngineTest
{
    static readonly ParticleStyle sparks = new() { Burst = 20, Rate = 50, Duration = 0.5f, Life = new(0.2f, 0.4f), Shape = EmitShape.Ball };

    [Fact]
    public void The_same_seed_looks_the_same()
    {
        Assert.Equal(Run(7), Run(7));
        // Two empty results would be equal too, so this also shows that there was something to
        // compare.
        Assert.NotEqual(Run(7), Run(8));

        static Vector3[] Run(uint seed)
        {
            var simulation = new ParticleSimulation(sparks);
            simulation.Restart(seed);
            for (int i = 0; i < 12; i++)
                simulation.Advance(1 / 60f, Matrix4x4.Identity);
            return [.. simulation.Particles.ToArray().Select(p => p.Position)];
        }
    }

    [Fact]
    public void An_effect_lives_until_its_last_light_is_out()
    {
        var system = new SceneObject("effect").Add<ParticleSystem>();
        system.Style = sparks;
        system.Play();
        Game.Step();
        // The burst gives 20, and a rate of 50 a second adds less than one in a frame.
        Assert.InRange(system.Simulation.Count, 20, 22);

        Clock.Scale = 0;
        int count = system.Simulation.Count;
        Assert.False(Game.StepUntil(() => system.Simulation.Count != count, 1), "it stands still with the game's time");
        Clock.Scale = 1;

        system.Pause();
        Assert.False(Game.StepUntil(() => system.Simulation.Count != count, 1), "it stands still in a pause");
        system.Play();

        system.Stop();
        Assert.True(system.IsAlive, "the living may end their lives");
        Assert.True(Game.StepUntil(() => !system.IsAlive, 0.45));

        system.Play();
        // Emission lasts 0.5 seconds and the longest life 0.4, so 0.9 and a little more is enough.
        // After the stop above, the 0.4 alone counted.
        Assert.True(Game.StepUntil(() => !system.IsAlive, 0.95), "it ends by itself");
        system.Play();
        Game.Step();
        system.Stop(atOnce: true);
        Assert.False(system.IsAlive);
    }

    [Fact]
    public void A_trail_has_no_gaps_however_fast_its_object_moves()
    {
        var simulation = new ParticleSimulation(new ParticleStyle { Loops = true, RateByWay = 10, Speed = 0, Life = 9 });
        simulation.Restart(1);
        for (int i = 0; i <= 5; i++)
            simulation.Advance(1 / 60f, Matrix4x4.CreateTranslation(i * 2, 0, 0));
        float[] places = [.. simulation.Particles.ToArray().Select(p => p.Position.X).Order()];
        // Five moves of 2 units with 10 particles to a unit make 100, spread 0.1 apart. If the 20
        // of one frame all began at the same place, the gaps would be 0 and 2.
        Assert.InRange(places.Length, 99, 101);
        Assert.All(places.Zip(places.Skip(1)), pair => Assert.InRange(pair.Second - pair.First, 0.05f, 0.15f));
    }
}
