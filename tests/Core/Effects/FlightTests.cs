/*
 * Sends twelve effects from one start point to a goal that jumps in mid-flight, and checks that
 * they land where the goal is by then and call back in the order of their start.
 */
using System.Numerics;
using GwSystem.GwGraphics;

namespace Qov.Tests.Effects;

public class FlightTests : EffectTest
{
    [Fact]
    public void An_effect_reaches_its_goal_though_that_moves_on()
    {
        Effects.CreateEffectPool("coin", Sparks(loops: true), 1, EffectManager.NotEnoughMode.Increase);
        var purse = new Vector3(5, 1, 0);
        var arrived = new List<(float, Vector3)>();
        for (int i = 0; i < 12; i++) // more than are ready
            EffectController.Instance.StartEffect("coin", Vector3.One, new(0, i, 0), (from, offset) => purse + offset, Vector3.UnitY, 0.5f,
                default, Vector3.One, goalCallbackFunc: i => arrived.Add((i, Playing[0].Object.Position)), goalCallbackArg1: i);
        Step(0.25);
        Assert.Equal(12, Playing.Count(coin => coin.Object.Position.X is > 1 and < 4.9f));
        // The goal function reads this variable anew, so the jump counts for coins under way; 0.25
        // + 0.35 seconds outlast the 0.5 given.
        purse = new Vector3(-5, 1, 0);
        Step(0.35);
        Assert.Equal(Enumerable.Range(0, 12).Select(i => ((float)i, new Vector3(-5, 2, 0))), arrived);
        Assert.Empty(Playing);
    }
}
