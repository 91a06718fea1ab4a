using static Qov.SceneChangeParam;

namespace Qov.Tests.Screens;

public class SceneSetTests : ScreenTest
{
    /// <param name="steps">"A=x,y" changes to set A, "A!=x" to a permanent one, "+x,y" opens on top, "-x" closes, "~x" drops all but x; a
    /// blank lets it settle.</param>
    /// <param name="loads">Scenes that were loaded, each time.</param>
    [Theory]
    [InlineData("A=x,f B=y,f", "x f y", "f y", "+A +B")]
    [InlineData("A=x,f ~f,g;B=f,g", "x f g", "f g", "+A +tmp_scene_set +B")] // as a screen change does
    [InlineData("S!=s A=x B=y", "s x y", "s y", "+S -S +A -S +B")]
    [InlineData("A=x +w,v;+w +w", "x w v", "v w x", "+A -A +w")] // open already
    [InlineData("A=x +w -w;+w +w", "x w w", "w x", "+A -A +w +A -A +w")] // still closing, then gone
    [InlineData("A=x +w +v -w", "x w v", "v x", "+A -A +w -w +v")] // below the top: nobody is told
    [InlineData("A=x B=x", "x", "x", "+A +B")]
    public void SetsShareScenesAndTellWhoIsOnTop(string steps, string loads, string left, string told)
    {
        var loaded = new List<string>();
        var events = new List<string>();
        foreach (string scene in "fgsvwxy".Select(letter => letter.ToString()))
            Made[scene] = _ => loaded.Add(scene);
        Sets.messageManager.RegistCallbackFunc((type, set) =>
            events.Add((type == GameSceneSetManager.SceneEventType.SceneShow ? "+" : "-") + set));

        foreach (string moment in steps.Split(' '))
        {
            foreach (string step in moment.Split(';'))
                Do(step);
            for (int i = 0; i < 8; i++)
                Game.Step();
        }

        Assert.Equal((loads, left, told), (string.Join(' ', loaded), LoadedScenes, string.Join(' ', events)));
    }

    static void Do(string step)
    {
        string[] Names(string text) => text.Split(',');
        if (step[0] == '+')
            Sets.AddSceneList(Names(step[1..]));
        else if (step[0] == '-')
            Sets.DeleteSceneSet(step[1..]);
        else if (step[0] == '~')
            Sets.DeleteScene(Names(step[1..]));
        else
            Sets.ChangeSceneSet(step[..1], Names(step.Split('=')[1]), null, step[1] == '!');
    }

    /// <summary>The footer goes on while the screens above it change.</summary>
    [Fact]
    public void SceneOfTwoSuccessiveScreensSurvivesWithItsState()
    {
        Made["FooterUI"] = _ => { };
        Loading.StartLoad(ScneType.Shop1, LoadUIController.LoadType.Normal);
        StepUntilIdle();
        var footer = Scenes.Find("FooterUI")!.Roots[0];
        Loading.StartLoad(ScneType.Gasha, LoadUIController.LoadType.Normal);
        StepUntilIdle();
        Assert.Same(footer, Scenes.Find("FooterUI")!.Roots[0]);
        Assert.DoesNotContain("Shop1UI", LoadedScenes);
    }
}
