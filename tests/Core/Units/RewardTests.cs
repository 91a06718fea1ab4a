namespace Qov.Tests.Units;

public class RewardTests : EngineTest
{
    readonly PurseNumber gold = new(PurseItem.Gold);
    int glows;

    long After(float seconds, long held)
    {
        for (double end = Clock.RealTime + seconds; Clock.RealTime < end; gold.Follow(held, () => glows++))
            Game.Step();
        return gold.Shown;
    }

    /// <summary>The number waits for the picture that brings it, whether the server's word comes before it, with it or after it.</summary>
    [Theory]
    [InlineData(150, 150)]
    [InlineData(100, 150)]
    [InlineData(100, 100)]
    public void TheHeaderCountsWhatHasArrived(long heldInFlight, long heldAtArrival)
    {
        Assert.Equal(100, After(0.1f, held: 100));
        PurseNumber.Expect(PurseItem.Gold, 50);
        Assert.Equal(100, After(1, heldInFlight));
        PurseNumber.Expect(PurseItem.Gold, -50);
        Assert.InRange(After(0.1f, heldAtArrival), 100, 149);
        Assert.Equal(150, After(1, held: 150));
        Assert.Equal(1, glows);

        Assert.Equal(30, After(0.02f, held: 30)); // what is paid is gone at once
    }

    /// <summary>Equal things are one picture, paid stones are stones like others, and what one looks at longest comes last.</summary>
    [Fact]
    public void ManyGiftsAreFewPictures()
    {
        static RewardItemSet Gift(ServerDataType type, string id, int count) => new() { dataType = type, dataId = id, count = count };
        var sum = RewardLines.Sum([Gift(ServerDataType.Statue, "4000_01", 1), Gift(ServerDataType.Stone, "0", 2),
            Gift(ServerDataType.Item, "2001", 1), Gift(ServerDataType.Stone, "10", 3), Gift(ServerDataType.Item, "2001", 1)]);
        Assert.Equal([(5, false), (2, false), (1, true)], sum.Select(static line => (line.count, line.IsTreasure)));
    }
}
