/*
 * Checks how TextLayout breaks lines, measures text and finds carets. Widths are compared between
 * two layouts instead of with fixed numbers, so most cases hold whatever the font's letters
 * measure. Only the line breaks count on signs that are exactly 1 wide.
 */
namespace Qov.Tests;

public class TextLayoutTests
{
    // Kanji and kana are 1 wide for size 1, so that widths in Japanese can be counted.
    [Theory]
    [InlineData("the quick brown fox", 5.5f, "the quick |brown fox")]
    [InlineData("夜の美術館で目を覚ます", 4, "夜の美術|館で目を|覚ます")]
    [InlineData("石像たち、静か", 4, "石像た|ち、静か")] // no line begins with a comma
    [InlineData("石像は「王」だ", 4, "石像は|「王」だ")] // nor ends with an opening bracket
    [InlineData("石king像", 2.2f, "石|king|像")]
    [InlineData("unbreakable", 3, "unbre|akabl|e")]
    [InlineData("two\r\n\nlines\n", 99, "two||lines|")]
    [InlineData("", 4, "")]
    public void Lines_break_where_readers_expect(string text, float width, string lines)
    {
        var layout = new TextLayout { Text = text, Size = 1, Width = width };
        // Lines hold ranges of the text, and the carriage return of a Windows line end is still
        // inside, so it is trimmed here.
        Assert.Equal(lines, string.Join('|', layout.Lines.ToArray().Select(line => text[line.Start..line.End].TrimEnd('\r'))));
        // Empty lines count too: the text that ends with a line break has four lines, and the
        // empty text has one.
        Assert.Equal(lines.Split('|').Length * layout.LineHeight, layout.Height, 4);
    }

    [Theory]
    [InlineData("a\U0001F9FFb", "a□b")] // a sign that no font has
    [InlineData("a\u200D\uFE0Fb", "ab")] // and what nobody sees
    public void A_missing_letter_is_seen(string text, string shown) =>
        Assert.Equal(new TextLayout { Text = shown }.PreferredWidth, new TextLayout { Text = text }.PreferredWidth, 3);

    [Theory]
    [InlineData("<color=#FF0000>ab</color>c", "abc")]
    [InlineData("<color=red>a</colour> < b", "<color=red>a</colour> < b")] // what only looks like a tag is text
    [InlineData("a</color>b", "ab")]
    [InlineData("<\u2060color=#FF0000>a", "<color=#FF0000>a")] // a typed text, made safe
    public void Colour_tags_take_no_room(string text, string shown)
    {
        float width = new TextLayout { Text = shown }.PreferredWidth;
        Assert.Equal(width, new TextLayout { Text = text, HasTags = true }.PreferredWidth, 3);
        // The same text without HasTags must be wider, because its tags are then drawn as letters.
        if (text.Contains("</color>"))
            Assert.True(new TextLayout { Text = text }.PreferredWidth > width, "typed text has no tags");
    }

    [Theory]
    [InlineData(TextAlign.Left)]
    [InlineData(TextAlign.Center)]
    [InlineData(TextAlign.Right)]
    public void Every_caret_is_found_again_by_a_press(TextAlign align)
    {
        // Kerned letters, Japanese, an empty line and a space at the end are all in this text, and
        // 130 may force further breaks.
        var layout = new TextLayout { Text = "AVATAR 石の王 is\n\nawake now ", Width = 130, Align = align };
        // The end of the text is a caret too, hence <=. The press lands a little right of the
        // caret and inside its line, so it must choose this caret and not its neighbour.
        for (int i = 0; i <= layout.Text.Length; i++)
            Assert.Equal(i, layout.IndexAt(layout.CaretAt(i) + new System.Numerics.Vector2(0.1f, 1)));
    }

    [Fact]
    public void Wishes_do_not_depend_on_the_room_given()
    {
        var layout = new TextLayout { Text = "To the old hall\nof kings" };
        float wish = layout.PreferredWidth;
        // The narrow width comes first, so that a wish measured from wrapped lines would show.
        layout.Width = wish / 3;
        Assert.Equal(wish, layout.PreferredWidth, 2);
        // A width equal to the wish must be enough: rounding may not wrap a line, and only the
        // typed break remains.
        layout.Width = wish;
        Assert.Equal(2, layout.Lines.Length);
    }
}
