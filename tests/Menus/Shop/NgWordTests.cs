/*
 * Checks two filters for text a player types: ReplaceEmoji, which puts ※ in place of signs, and
 * NgCheck, which refuses certain shapes of text.
 */
namespace Qov.Tests.Shop;

public sealed class NgWordTests
{
    readonly NgWordManager words = new();

    [Theory]
    [InlineData("a\r\nb|c", true, "abc")]
    [InlineData("a\r\nb|c", false, "a\r\nb|c")]
    [InlineData("👍🏽 ❤\uFE0F ♥♪", false, "※※ ※※ ♥♪")]
    [InlineData("한\uE000\uFFFD\u200D", false, "※※※※")]
    [InlineData("Zoë 夜の番人 №1 ※", false, "Zoë 夜の番人 №1 ※")]
    public void SignsThatOthersMayNotSeeAreReplaced(string text, bool removeNewLine, string shown) =>
        Assert.Equal(shown, words.ReplaceEmoji(text, removeNewLine));

    /// <summary>
    /// The samples are cut at plain spaces, so none can hold one itself: · stands for it and is
    /// turned back afterwards, "123·456" being checked as "123 456".
    /// </summary>
    [Theory]
    [InlineData("12345 １２３ 123·456 ··· \u3000 123-4567 012-3456-7890 xｱx 123\n", true)]
    [InlineData("１２３-４５６７ ゛ﾞ Ann 4you 7-11 1234-567", false)]
    public void SomeShapesOfTextAreRefused(string texts, bool refused) =>
        Assert.All(texts.Split(' '), text => Assert.Equal(refused, words.NgCheck(text.Replace('·', ' '))));

    [Fact]
    public void AnEmptyTextIsNotRefused() => Assert.False(words.NgCheck(""));
}
