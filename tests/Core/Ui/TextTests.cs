/*
 * Checks how TextManager finds a text by label or hash and fills the braces in it. The constructor
 * loads two tables and four tag registrations that every test shares. They include repeated
 * labels, labels that refer to themselves or to each other, and a tag whose value is null.
 */
using GwSystem.GwText;

namespace Qov.Tests.Ui;

public class TextTests : EngineTest
{
    readonly TextManager texts = new();

    public TextTests()
    {
        texts.RegistTextData(Table(("Gasha_Now", "{GashaName}, {0}"), ("Hello", "Hello, {Name}! {Hello_2}"),
            ("Hello_2", "{Unknown}{0} {braces are fine} {}"), ("Self", "I am {Self}"), ("Ping", "{Pong}"), ("Pong", "-{Ping}-"),
            ("Same", "first"), ("Same", "second"), ("Empty", "")));
        texts.RegistTextData(Table(("Same", "third"), ("Later", "later")));
        texts.AddReplaceTag("{GashaName}", () => "Night of {Jade} {0}");
        // The first registration of a tag wins, as does the first text of a label, so this value
        // must never show up.
        texts.AddReplaceTag("{GashaName}", () => "never");
        texts.AddReplaceTag("{Name}", () => "{Self}");
        texts.AddReplaceTag("{Nothing}", () => null);
    }

    /// <summary>
    /// A label inside braces is replaced by its text, but one already being resolved is reduced to
    /// its bare name: Ping leads to Pong, which leads back to Ping and ends as -Ping-. An unknown
    /// name loses its braces too.
    /// </summary>
    [Theory]
    [InlineData("Same", "first")]
    [InlineData("Later", "later")]
    [InlineData("Missing_Label", "Missing_Label")]
    [InlineData("", "")]
    [InlineData("Empty", "")]
    [InlineData("Self", "I am Self")]
    [InlineData("Ping", "-Ping-")]
    [InlineData("Hello", "Hello, {Self}! Unknown{0} {braces are fine} {}")] // what a player called himself is no tag
    public void ALabelGivesItsText(string label, string expected) => Assert.Equal(expected, texts.GetString(label));

    [Fact]
    public void OnlyPlacesWithAnArgumentAreFilled()
    {
        Assert.Equal("Night of {Jade} {0}, 5", texts.GetStringFormat("Gasha_Now", 5));
        Assert.Equal("Hello, {Self}! Unknownyou {braces are fine} {}", texts.GetStringFormat("Hello", "you"));
        // The manager returns a{1}2a{{ here: 0 is filled, 1 has no argument and stays, 2a is an
        // unknown name, and the null tag vanishes. Replace only puts the braces back for the
        // comparison.
        Assert.Equal("a{1}{2a}{{", texts.GetStringFormatDirect("{0}{1}{2a}{{{Nothing}", "a").Replace("2a", "{2a}"));
        Assert.Equal("Missing {0}", texts.GetStringFormat("Missing {0}", 5));
    }

    [Fact]
    public void HashesStandInDataFiles()
    {
        // The hash multiplies by 31 for each character: 97 * 961 + 98 * 31 + 99 = 96354. Longer
        // labels overflow into negative numbers.
        Assert.Equal((96354, -575945509), (HashString.Hash("abc"), HashString.Hash("ERROR_TEXT_00000011")));
        Assert.Equal("first", texts.GetString(HashString.Hash("Same")));
        // By hash, an empty text counts as missing and gives the number itself; by label it gives
        // the empty text.
        Assert.Equal(HashString.Hash("Empty").ToString(), texts.GetString(HashString.Hash("Empty")));
        Assert.Equal("42", texts.GetString(42));

        var table = TextData.Read(Table(("Same", "first"), ("Same", "second")).Write());
        Assert.Equal(("first", "", 2), (table.GetText("Same"), table.GetText("Other"), table.Contents.Count));
    }

    static TextData Table(params (string Label, string Text)[] texts)
    {
        var table = new TextData();
        foreach (var (label, text) in texts)
            table.SetText(label, text);
        return table;
    }
}
