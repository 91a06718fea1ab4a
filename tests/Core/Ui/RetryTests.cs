/*
 * Sends a request to a local port where no server is expected, waits for the question box, loads
 * the title scene over it and checks that the question returns until it is answered.
 */
using Qov.Tests.Screens;
using static Qov.SceneChangeParam;

namespace Qov.Tests.Ui;

public class RetryTests : ScreenTest
{
    [Fact]
    public void QuestionLostToAScreenChangeIsAskedAgain()
    {
        HttpManager.RetryInterval = TimeSpan.Zero;
        HttpConst.SetURL("http://127.0.0.1:1");
        var reply = RequestResponseManager.Instance.Request(new GetKeyRequest());
        var ui = CommonUIManager.Instance;
        Assert.True(Game.StepUntil(() => ui.IsOpenTextBox));
        // Kept for comparison: the second question must be a new object with the same text, so a
        // box that merely stayed open would fail.
        var asked = ui.multiWindowInfo;

        Loading.StartLoad(ScneType.Title, LoadUIController.LoadType.Normal);
        Assert.True(Game.StepUntil(() => !ui.IsOpenTextBox, 5));
        StepUntilIdle();
        Assert.True(Game.StepUntil(() => ui.IsOpenTextBox, 1));
        Assert.NotSame(asked, ui.multiWindowInfo);
        Assert.Equal(asked.textLabel, ui.multiWindowInfo.textLabel);

        ui.multiWindowInfo.callbackFunc!(false); // back to the title
        StepUntilIdle();
        Assert.False(reply.IsConnecting);
        Assert.Equal("InitialLoad", LoadedScenes);
    }
}
