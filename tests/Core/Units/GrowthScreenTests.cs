using static Qov.BuildResultUIController;
using static Qov.ExpPartUI;

namespace Qov.Tests.Units;

public class GrowthScreenTests
{
    /// <summary>How the bar runs from one level, and a share of the next, to another. A level without an end is the highest.</summary>
    [Theory]
    [InlineData(5, 20, 5, 60, 100, "0.2-0.6")]
    [InlineData(5, 20, 6, 60, 100, "0.2-1 0-0.6")]
    [InlineData(5, 20, 8, 60, 100, "0.2-1 0-1 0-1 0-0.6")]
    [InlineData(5, 20, 7, 0, 0, "0.2-1 0-1 1-1")]
    public void TheBarRunsThroughEachLevel(int from, int done, int to, int doneThen, int wholeThen, string expected)
    {
        var stretches = GetStretches(new Way(from, done, 100), new Way(to, doneThen, wholeThen));
        Assert.Equal(expected, string.Join(' ', stretches.Select(static part => FormattableString.Invariant($"{part.From}-{part.To}"))));
    }
}
