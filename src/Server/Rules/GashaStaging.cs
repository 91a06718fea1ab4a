namespace Qov.Server;

/// <summary>How a draw is staged. The light in the stone promises what comes; sometimes it promises less at first.</summary>
public static class GashaStaging
{
    const int modest = 4; // one in so many

    public static GashaEffectInfo Choose(ServerDataType type, int rare, Dice dice)
    {
        bool promisesLess = rare > 3 && dice.Below(modest) == 0;
        var color = (rare, promisesLess) switch
        {
            ( <= 3, _) => GashaColorPattern.Silver,
            (4, false) => GashaColorPattern.Gold,
            (4, true) => GashaColorPattern.FakeSilver,
            (5, false) => GashaColorPattern.Rainbow,
            (5, true) => GashaColorPattern.FakeGold,
            (_, false) => GashaColorPattern.Diamond,
            (_, true) => GashaColorPattern.FakeRainbow,
        };
        return type == ServerDataType.Mind
            ? new() { mindEffectInfo = new() { paperPatern = color } }
            : new() { statueEffectInfo = new() { sillPatern = color, bgNum = HourOf(color) } };
    }

    /// <summary>The light outside promises as much as that in the stone.</summary>
    static GashaStageTime HourOf(GashaColorPattern color) => color switch
    {
        GashaColorPattern.Rainbow or GashaColorPattern.FakeRainbow => GashaStageTime.Yu,
        GashaColorPattern.Diamond => GashaStageTime.Hiru,
        _ => GashaStageTime.Yoru,
    };
}
