/*
 * Follows scenes from text to living objects and looks at the fields of TestController. The tests
 * cover wiring by name, what a copy keeps for itself and what it shares, and references between
 * scenes that come and go. SceneTexts.Load stops at any complaint, so the first two begin with a
 * scene that compiled without one.
 */
using System.Numerics;

namespace Qov.Tests.Content;

public class SceneTests : EngineTest
{
    [Fact]
    public void TextBecomesWiredObjects()
    {
        var scene = SceneTexts.Load("""
            <TestController color="#FF000080">
              <Push.Loud name="startButton" label="Go" at="top 20"/>
              <Box name="window"><Push name="button" label="Hello"/></Box>
              <Box name="buttonList"><Push each="A B" label="{it}{i}"/><Push slot="foot" label="apart"/></Box>
              <Group name="entry"><Push name="button" label="in entry"/></Group>
              <entryList kind="Loud"/><entryList/>
            </TestController>
            """);
        var controller = scene.Roots[0].Get<TestController>()!;
        Assert.Equal("startButton", controller.startButton.Object.Name);
        // The scene gives no size; it comes from Push.Loud, as does the kind that is handed down
        // to the text within.
        Assert.Equal(new Vector2(360, 88), controller.startButton.Object.Area!.Size);
        Assert.Equal(TestKind.Loud, controller.startButton.Object.GetBelow<TestText>()!.Kind);
        // The name is walked as window, button, text, though the Box puts an inner group between
        // the first two.
        Assert.Equal("Hello", controller.windowButtonText!.Text);
        // The name in it runs through A and B while i counts from 0. The button put into the slot
        // foot isn't expected in the list.
        Assert.Equal(["A0", "B1"], controller.buttonList!.Select(button => button.Object.GetBelow<TestText>()!.Text));
        Assert.Equal(("entry", "in entry"), (controller.entry!.rootObject!.Name,
            controller.entry.button!.Object.GetBelow<TestText>()!.Text));
        // Each entryList element makes one entry, in the order of the text; the second gives no
        // kind and keeps the initial Plain.
        Assert.Equal([TestKind.Loud, TestKind.Plain], controller.entryList!.Select(entry => entry.kind));
        // The last two digits are the opacity: 80 in hexadecimal is 128 of 255.
        Assert.Equal(new Color(1, 0, 0, 128 / 255f), controller.color);
    }

    [Fact]
    public void ACopyRefersToItsOwnParts()
    {
        var scene = SceneTexts.Load("""
            <TestController other="far"><Push name="startButton" label="Go"/><Group name="entry"><Push name="button" label="x"/></Group></TestController>
            <Push name="far" label="far"/>
            """);
        var template = scene.Roots[0].Get<TestController>()!;
        // Changed before the copy is made, to show that a copy takes over the present state and
        // not what the scene text said.
        template.startButton.Object.GetBelow<TestText>()!.Text = "changed";
        var copy = template.Object.Copy().Get<TestController>()!;
        Assert.Equal(copy.Object, copy.startButton.Object.Parent);
        Assert.Equal(copy.Object.Find("entry"), copy.entry!.rootObject);
        Assert.Equal("changed", copy.startButton.Object.GetBelow<TestText>()!.Text);
        // far stands outside the copied object, so both refer to the same one, while references to
        // parts within have moved to the copy's own.
        Assert.Same(template.other, copy.other);
        // The argument is text and becomes the int that Click takes. The method sits on a child,
        // hence withChildren.
        Assert.True(copy.Object.Call("Click", "3", withChildren: true));
        Assert.Equal((3, 0), (copy.startButton.Clicks, template.startButton.Clicks));
    }

    [Fact]
    public void AReferenceToAnotherSceneLastsAsLongAsThat()
    {
        Scenes.Sources.Add(new TextScenes
        {
            ["Hud"] = "<TestController other=\"Pad:pads/left\"><Push name=\"startButton\" label=\"\"/></TestController>",
            ["Pad"] = "<Group name=\"pads\"><Push name=\"left\" label=\"\"/></Group>",
        });
        // Hud comes before Pad on purpose: a reference to a scene that isn't loaded is null, and
        // it fills once that scene is there, without Hud being loaded again.
        var hud = Scenes.LoadNow("Hud").Roots[0].Get<TestController>()!;
        Assert.Null(hud.other);
        var pad = Scenes.LoadNow("Pad");
        Assert.Equal("left", hud.other!.Object.Name);
        Scenes.Unload(pad);
        // One step passes before the last look, so the test promises nothing about the moment
        // right after Unload.
        Game.Step();
        Assert.Null(hud.other);
    }
}
