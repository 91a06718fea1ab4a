namespace Qov.Tests.Growth;

public sealed class FilmTests
{
    /// <summary>The first one is shown from the beginning, those after him from the dark on.</summary>
    [Theory]
    [InlineData(1, "0:0 0:1 0:2 0:3")]
    [InlineData(3, "0:0 0:1 0:2 0:3 1:2 1:3 2:2 2:3")]
    public void EachAwakeningHasItsShots(int statues, string expected) => Assert.Equal(expected,
        string.Join(' ', AwakeMovieUIController.Order(statues, shots: 4, laterStart: 2).Select(static at => $"{at.Statue}:{at.Shot}")));
}
