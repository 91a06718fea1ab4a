/*
 * Feeds small scene texts to SceneTexts and compares what the compiler finds and complains about.
 * One theory asks which object a field of TestWires gets, the other takes a broken scene and
 * expects a single complaint with its rule and place. Compiling and checking write to the same
 * list of problems, which is what both read. The components here exist to be wired: their field
 * names, types, initial values and attributes decide which cases pass, so a change to one shifts
 * the expected texts.
 */
using Qov.Content;

namespace Qov.Tests.Content;

public sealed partial class TestWires : Component
{
    /// <summary>
    /// Not nullable and without an initial value, so a scene that gives no title is told so. The
    /// nullable fields below may stay empty without a complaint.
    /// </summary>
    [Authored] internal TestText title;
    [Authored] internal TestButton? closeButton;
    /// <summary>
    /// Found by its name in steps: closeButton is the object, and text is the part inside the Push
    /// template.
    /// </summary>
    [Authored] internal TestText? closeButtonText;
    [Authored] internal TestButton[]? slotList;
    /// <summary>
    /// Plays is a promise that SceneTexts.Check holds the animator to. Door keeps it: In calls
    /// Opened, and Out calls Closed and goes on to End. Stuck has an Out that is expected to stay
    /// where it is, which gives the complaint.
    /// </summary>
    [Authored(Plays = "In>Opened Out>End>Closed")] internal Animator? doorAnimator;
    [Authored] internal List<Animator>? slotAnimatorList;
    /// <summary>
    /// The initial value is what spares the scenes from having to give a count; compare
    /// TestNeeds.speed, which has none.
    /// </summary>
    [Authored] internal int count = 0;

    /// <summary>
    /// The states In and Out of the animator Door call these two by name, so a new name here must
    /// also go into the Animators text and into Plays.
    /// </summary>
    [Callable] void Opened() { }
    [Callable] void Closed() { }
}

/// <summary>
/// The lookup case gives it a price without an icon, so the path breaks at its second step; the
/// complaint stands at the TestLooker element.
/// </summary>
[LooksUp("price/icon")]
public sealed class TestLooker : Component;

public class CheckTests : EngineTest
{
    /// <summary>
    /// Put in front of the cases for other fields, since TestWires would otherwise complain about
    /// its missing title as well.
    /// </summary>
    const string Title = "<TestText name=\"title\"/>";

    /// <summary>What a field finds, by the fields' rules; nothing, or the start of the complaint.</summary>
    [Theory]
    [InlineData("title", "<TestText name=\"title\"/>", "TestWires/title<TestText>")] // the name
    [InlineData("title", "<Group><TestText name=\"title\"/></Group>", "TestWires/Group/title<TestText>")] // at any depth
    [InlineData("title", "<Group name=\"title\"/><TestText name=\"title\"/>", "TestWires/title<TestText>")] // the one with the type
    [InlineData("title", "<TestText name=\"head\" as=\"title\"/>", "TestWires/head<TestText>")]
    // own children come before those of others
    [InlineData("title", "<TestWires title=\"head\"/><TestText name=\"title\"/>", "TestWires/title<TestText>", "no such 'head'")]
    [InlineData("title", "", null, "TestWires.title (TestText) finds nothing")]
    [InlineData("title", "<TestText name=\"titel\"/>", null, "did you mean 'titel'?")]
    [InlineData("title", "<TestText each=\"2\" name=\"title\"/>", "TestWires/title<TestText>", "finds 2 times 'title'")]
    // a path in camelCase
    [InlineData("closeButtonText", Title + "<Push name=\"closeButton\" label=\"x\"/>", "TestWires/closeButton/text<TestText>")]
    [InlineData("closeButtonText", Title + "<Push name=\"openButton\" label=\"x\"/>", null)] // inside a template a name is nobody else's
    // the last step is the type
    [InlineData("doorAnimator", Title + "<Group name=\"door\" animator=\"Door\"/>", "TestWires/door<Animator>")]
    [InlineData("slotList", Title + "<Group name=\"slotList\"><TestButton/><Group/><TestButton name=\"b\"/></Group>",
        "2: TestWires/slotList/TestButton<TestButton>, TestWires/slotList/b<TestButton>")]
    [InlineData("slotList", Title + "<TestButton name=\"a\" as=\"slotList[1]\"/><TestButton name=\"b\" as=\"slotList[0]\"/>",
        "2: TestWires/b<TestButton>, TestWires/a<TestButton>")]
    [InlineData("slotAnimatorList", Title + "<Group name=\"slotList\"><Group animator=\"Door\"/></Group>",
        "1: TestWires/slotList/Group<Animator>")]
    public void FieldsFindTheirObjects(string field, string content, string? found, string? problem = null)
    {
        // The content sits below one TestWires, so Roots[0] is the object whose fields are asked,
        // and the found paths begin with its name.
        var scene = SceneTexts.Compile($"<TestWires>{content}</TestWires>");
        // Finds maps a field to the path and type of its object; a field that found nothing has no
        // entry and compares as null. Lists begin with their count, and the index in slotList[1]
        // and slotList[0] decides the order, so b comes before a.
        Assert.Equal(found, scene.Roots[0].Part(typeof(TestWires))!.Finds.GetValueOrDefault(field));
        // A case without a problem demands silence. With one, a matching complaint is enough, and
        // the field may still have found something: of two titles it is expected to take one and
        // to complain too.
        if (problem is null)
            Assert.Empty(scene.Problems.All);
        else
            Assert.Contains(scene.Problems.All, told => told.Text.Contains(problem));
    }

    /// <summary>One broken scene for each kind of slip. Each is told once, with its line and column.</summary>
    [Theory]
    [InlineData("xml", "<Scene>\n  <Group>\n</Scene>", 3, 3)]
    [InlineData("element", "<Scene>\n  <Grupp/></Scene>", 2, 4, "did you mean 'Group'?")]
    [InlineData("field", "<Scene>\n  <TestText each=\"3\" texd=\"a\"/></Scene>", 2, 22, "did you mean 'Text'?")]
    [InlineData("field", "<Scene>\n  <TestNeeds/></Scene>", 2, 4, "TestNeeds.speed (Single) has no value")]
    [InlineData("field", "<Scene><TestController><Push name=\"startButton\" label=\"\"/>\n <entryList kidn=\"Loud\"/></TestController></Scene>", 2, 13, "did you mean 'kind'?")]
    [InlineData("value", "<Scene>\n  <TestText kind=\"Lout\"/></Scene>", 2, 13, "did you mean 'Loud'?")]
    [InlineData("value", "<Scene>\n  <Group size=\"wide\"/></Scene>", 2, 10)]
    [InlineData("param", "<Scene>\n  <Push/></Scene>", 2, 4, "Push needs label")]
    [InlineData("param", "<Scene>\n  <TestText text=\"{it}\"/></Scene>", 2, 13)]
    [InlineData("slot", "<Scene>\n  <Push label=\"a\"><Group/></Push></Scene>", 2, 20)]
    [InlineData("slot", "<Scene>\n  <Box><Group slot=\"hed\"/></Box></Scene>", 2, 9)]
    [InlineData("absent", "<Scene><TestWires\n absent=\"closeButton\">" + Title + "<TestButton name=\"closeButton\"/></TestWires></Scene>",
        2, 2)]
    [InlineData("lookup", "<Scene>\n <TestLooker><Group name=\"price\"/></TestLooker></Scene>", 2, 3)]
    [InlineData("text", "<Scene>\n <BaseTextBox defaultTextLabel=\"Bye\"/></Scene>", 2, 15)]
    [InlineData("asset", "<Scene>\n <Image sprite=\"icon/cain\"/></Scene>", 2, 9, "did you mean 'icon/coin'?")]
    [InlineData("button", "<Scene>\n <BaseImgButtonCallbackEvent name=\"lost\"/></Scene>", 2, 3, "lost does nothing")]
    [InlineData("button", "<Scene>\n <BaseImgButtonCallbackEvent loadSceneType=\"Shop1\" addLoadSceneName=\"Hall\"/></Scene>", 2, 3,
        "load twice")]
    [InlineData("animator", "<Scene>\n <Group animator=\"Dor\"/></Scene>", 2, 9, "did you mean 'Door'?")]
    [InlineData("animator", "<Scene>\n <Group animator=\"Bell\"/></Scene>", 2, 3, "Bell calls Rung")]
    [InlineData("animator", "<Scene><TestWires>" + Title + "\n <Group name=\"door\" animator=\"Stuck\"/></TestWires></Scene>", 2, 3,
        "after 'Out' Stuck never comes to End and Closed; it stays in 'Out'")]
    [InlineData("animator", "<Scene>\n <TestNight animator=\"Shutter\"/></Scene>", 2, 3,
        "TestNight.openState: Shutter has no state 'Open'")]
    [InlineData("layout", "<Scene>\n <Group size=\"100 50\" row=\"10\"><Group each=\"2\" size=\"50 50\"/></Group></Scene>", 2, 3,
        "10 more than it is wide")]
    [InlineData("layout", "<Scene>\n <Button size=\"64 40\"/></Scene>", 2, 3, "fingers need 64 by 64")]
    [InlineData("layout", "<Scene>\n <Button at=\"right -20\" size=\"64 64\"/></Scene>", 2, 3, "beyond the screen")]
    public void SlipsAreToldWhereTheyAre(string rule, string text, int line, int column, string? part = null)
    {
        var scene = SceneTexts.Compile(text);
        // The check runs even where compiling has already complained, so the single problem below
        // also proves that it adds no second complaint about the same slip.
        SceneTexts.Check(scene);
        var problem = Assert.Single(scene.Problems.All);
        // Lines and columns count from 1, and the column is that of the name's first letter: in
        // two spaces and <Grupp it is 4, after the bracket. A slip in an attribute points at the
        // attribute's name, as texd at 22.
        Assert.Equal((rule, new Place("Test.xml", line, column)), (problem.Rule, problem.Place));
        // Cases without a part leave the wording open and test the rule and place alone.
        Assert.Contains(part ?? "", problem.Text);
    }
}

public sealed partial class TestNight : Component
{
    [Authored] internal Animator animator;
    /// <summary>
    /// The scene gives no value, yet the complaint speaks of 'Open': the state's name comes from
    /// the field's own. Shutter knows just Shut, so the case fails on it.
    /// </summary>
    [Authored(State = true)] internal string openState;
}

public sealed partial class TestNeeds : Component
{
    /// <summary>
    /// Neither nullable nor initialised, so an element that leaves speed out is a slip of the rule
    /// field.
    /// </summary>
    [Authored] internal float speed;
}
