using Qov.Server;
using Qov.Tests.Server;

namespace Qov.dtbattle.Tests;

/// <summary>What works on a whole battle from outside: the air of its area, and the card that the player has drawn.</summary>
public sealed class AirTests : IDisposable
{
    readonly TestServer server = new();

    public void Dispose() => server.Dispose();

    /// <summary>As the server sends them: both are told without the battle that they are for.</summary>
    [Fact]
    public void CardsAndTheAirAreFelt()
    {
        TurnWorld.UseTables();
        server.Restart(static options => options with { OpensAll = true });
        var caller = new Caller(server).Begin();
        var stage = caller.Ask(new VorlanStartRequest { stageId = "STAGE_14_01_02", teamNo = 1 });
        var calm = Begin(new(), null);
        var storm = Begin(stage.stageInfo!, null);
        var helped = Begin(new(), new Card { upright = "DTAB_TAROT_00_UP" }.Lying(TarotPosition.Normal).abilityInfo);
        Assert.Equal((1.2f, 1.2f), More(storm));
        Assert.Equal((1.1f, 1f), More(helped));

        PlayedBattle Begin(StageInfo about, AbilityInfo? drawn) => new(new BattleSceneControllerData(1, about)
        {
            areaInfoList = stage.areaList, teamInfo = stage.teamInfo, tarotAbilityInfo = drawn,
        });
        (float, float) More(PlayedBattle battle) => (Times(battle.Player(0), calm.Player(0)), Times(battle.Enemy(0), calm.Enemy(0)));
        static float Times(Character one, Character other) => MathF.Round((float)one.Status.Offense / other.Status.Offense, 1);
    }
}
