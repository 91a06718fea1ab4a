/*
 * Looks at statues as 3D objects: the leader on the home screen, and the manager that shows
 * statues on pedestals. The first test follows his animation clips through a touch and back to
 * waiting. The second drives StatueAndPedestalObjectManager directly, with a place of its own:
 * Show asks for a model, the test waits for the load, and then checks what is visible, what is
 * kept and what is cleared away.
 */
using Qov.Engine;
using Xunit;
using static Qov.SceneChangeParam;

namespace Qov.Tests.Play;

public static class StatuesOnShow
{
    /// <summary>The leader waits at home, answers a touch and goes when the player does.</summary>
    [Play]
    public static void The_leader_stands_at_home(Session session)
    {
        session.Start();
        session.GoTo(ScneType.Mypage);
        var leader = Scenes.FindObject("4000_0_ilvaro")!;
        var clips = leader.GetBelow<ClipPlayer>()!;
        Assert.Equal("4000/WAIT", clips.Clip?.Name);
        Assert.True(leader.GetAll<MeshRenderer>().TrueForAll(static part => part.IsSeen));

        // The clip changes with the tap, the line is there half a second later, and three seconds
        // after that he is waiting again.
        session.Player.Tap("charaTouchArea");
        Assert.Equal("4000/TOUCHED", clips.Clip?.Name);
        session.Player.StepSeconds(0.5);
        Assert.Contains("door", session.Player.Find("lineText").Get<Text>()!.Value);
        session.Player.StepSeconds(3);
        Assert.Equal("4000/WAIT", clips.Clip?.Name);

        session.Player.Tap("shop");
        session.SkipHint();
        Assert.Null(Scenes.FindObject("4000_0_ilvaro"));
    }

    /// <summary>
    /// A screen shows statues one after another at its place; those that leave come back at once, and the oldest are forgotten.
    /// </summary>
    [Play]
    public static void Statues_come_and_go_on_their_pedestals(Session session)
    {
        session.Start();
        session.GoTo(ScneType.Mypage);
        var display = StatueAndPedestalObjectManager.Instance;
        // The test's own object serves as the centre. The manager holds a reference to it, so
        // hiding it later reaches the statue.
        var place = display.centerViewPosition = new SceneObject("place") { LocalPosition = new(0, 0, 3) };
        display.SetViewMode(StatueAndPedestalObjectManager.ViewType.CenterView);

        foreach (string model in (string[])["4000_0_ilvaro", "4010_0_dafwin", "4020_0_brenzi", "4080_0_zanmire", "4110_0_morpel",
            "3040_0_grisandel"])
        {
            Show(model);
            session.Player.Wait(() => !display.IsStatueLoading, model);
            var statue = display.GetSelectStatueObject(IdOf(model))!;
            Assert.Equal((true, place.Position), (statue.ActiveInHierarchy, statue.Position));
            Assert.Equal(2, statue.Parent!.Children.Count(static child => child.ActiveInHierarchy)); // and its pedestal
        }
        // The first statue still exists, merely hidden, which is why it can be shown again below
        // without loading.
        Assert.False(display.GetSelectStatueObject("4000_01")!.ActiveInHierarchy);
        Show("4000_0_ilvaro");
        Assert.False(display.IsStatueLoading);

        Show("4010_0_dafwin");
        place.Active = false; // the screen hides its place
        // The statue follows its hidden place when a frame has passed, not at the assignment.
        session.Player.Step();
        Assert.False(display.GetSelectStatueObject("4010_01")!.ActiveInHierarchy);

        // What counts is when a statue was last shown. 4000 and 4010 were shown again after 3040,
        // so with room for two they stay and 3040 goes, though it was loaded last.
        display.Clear(maxCache: 2, fullClean: false);
        Assert.Equal([false, true, true], new[] { "3040_01", "4000_01", "4010_01" }.Select(display.IsExistStatue));
        display.Clear(fullClean: true);
        // The objects leave their parent with the next frame; before it the list may still hold
        // them.
        session.Player.Step();
        Assert.Empty(display.HostObject.Children);

        // Init comes before each new task. The part is the model's first digit, so "4000_0_ilvaro"
        // gives 4.
        void Show(string model)
        {
            display.InitCreateStatue();
            display.AddCreateStatueObjTask(new StatueInfo
            {
                statueId = IdOf(model), modelDataList = [model], appearedPart = model[0] - '0',
                rare = 3
            }, TeamStatueRole.None);
        }

        // Takes the first four characters: "4000_0_ilvaro" becomes "4000_01".
        static string IdOf(string model) => $"{model[..4]}_01";
    }
}
