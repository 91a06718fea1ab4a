using GwSystem.GwObject;
using Qov.Desktop;
using Qov.Engine;
using Xunit;

namespace Qov.Tests.Play;

public static class Benches
{
    /// <summary>Whoever tries statues lets them come and go, and sees a special skill's scene; nobody needs a server.</summary>
    [Play]
    public static void Statues_come_and_go_on_the_bench(Session session)
    {
        using var client = Client.Show("BattleBenchUI", stepped: true);
        var player = session.Player;
        player.WaitFor("enemyButton");
        player.StepSeconds(1);
        Assert.Equal((1, 1), Sides());
        player.Tap("enemyButton");
        player.StepSeconds(1);
        player.Tap("friendButton");
        player.StepSeconds(1);
        Assert.Equal((2, 2), Sides());
        player.Tap("awayButton");
        player.StepSeconds(0.2);
        Assert.Equal((2, 1), Sides());

        player.Tap("sceneButton");
        player.Wait(static () => Scenes.Find("SpecialSkill") is not null, "the scene");
        player.Wait(static () => Scenes.Find("SpecialSkill") is null, "its end");
        player.StepSeconds(1);
        player.Tap("turnSwitch");
        Assert.DoesNotContain("AUTO_POSITIONING", player.ReadAll());
        player.Tap("content/Button[2]");
        player.StepSeconds(0.2);
        Assert.Contains("APPEAL_PLAYER_SKILL", player.Read("stateText"));
    }

    static (int own, int foes) Sides()
    {
        var all = GameObjectManager.Instance.GetObjects(GameObjectManager.ObjectType.Normal).OfType<CharacterObject>().ToList();
        return (all.Count(static one => one.Side == CharacterSide.Player), all.Count(static one => one.Side == CharacterSide.Enemy));
    }
}
