/*
 * Sets speeds and gauges by hand and writes down who is next, turn after turn, without playing any
 * skills. ActionGaugeManager is driven directly: NextReadyTurn names the next one and NextTurn
 * charges him for it, and the letters of those named are compared with the expected order.
 */
namespace Qov.dtbattle.Tests;

public sealed class TurnOrderTests
{
    /// <summary>A stands on the player's side, B and C against him. Each turn costs 50.</summary>
    [Theory]
    [InlineData("100 100 100", "50 50 50", "ABCABC")] // among equals the first one registered
    [InlineData("200 100 100", "50 50 50", "AABCAA")]
    [InlineData("100 100 100", "50 101 50", "BBACBA")]
    [InlineData("100 0 100", "50 101 50", "ACACAC")] // who has no speed never acts
    public void TheFirstFullGaugeActs(string speeds, string gauges, string expected)
    {
        int[] speed = [.. speeds.Split(' ').Select(int.Parse)];
        var data = new BattleSceneControllerData(3, null)
        {
            teamInfo = GameTables.Team("4000"),
            areaInfoList = [GameTables.Area("4010", "4010")]
        };
        data.teamInfo!.teamOrder!.leaderStatue!.statueInfo!.speed = speed[0];
        for (int i = 0; i < 2; i++)
            data.areaInfoList[0].areaSettingList[i].enemyStatueInfo!.speed = speed[i + 1];
        var game = new PlayedBattle(data);
        var order = game.Battle.actionGaugeManager;
        // The order here gives the letters and matches that of speeds and gauges: A, B, C.
        List<ObjectHandle> all = [game.Player(0).Handle, game.Enemy(0).Handle, game.Enemy(1).Handle];
        for (int i = 0; i < 3; i++)
        {
            order.SetGaugeValue(all[i], int.Parse(gauges.Split(' ')[i]));
            // Clears what building the battle may have marked, so that only the gauges and speeds
            // given decide.
            ActionGaugeManager.GetGaugeInfo(all[i], order.actionGaugeInfoList)!.turnDecideMark = false;
        }

        string acted = "";
        for (int turn = 0; turn < expected.Length; turn++)
        {
            var next = order.NextReadyTurn();
            acted += "ABC"[all.IndexOf(next)];
            // Paid before the next one is asked for. In the third case B starts at 101, and with
            // 51 left he is still ahead of the others' 50, so he acts twice.
            order.NextTurn(next, 50, processActionGauge: true);
        }
        Assert.Equal(expected, acted);
    }
}
