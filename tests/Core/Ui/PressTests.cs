/*
 * Runs the work of a screen component as a coroutine and checks the button lock and the reported
 * errors at each way it can end. One test walks a single purchase through a question, a dialog and
 * a wait; the other starts the same work twice and lets it fail, be destroyed or begin hidden.
 * Local flags steer the coroutines, and Player steps the frames between the assertions.
 */
using System.Collections;
using GwSystem.GwUI;
using Qov.Tests.Screens;

namespace Qov.Tests.Ui;

/// <summary>What a screen takes when it opens and when a button is pressed comes back, whichever way the work ends.</summary>
public class PressTests : AuthoredScreenTest
{
    sealed class Shop : Component;

    static CommonUIManager Ui => CommonUIManager.Instance;

    [Fact]
    public void TouchesRestWhileAScreenWorksAndAreFreeWhileItAsks()
    {
        bool isAnswered = false, isDone = false;
        var shop = new SceneObject("shop").Add<Shop>();
        UIManager.LockButtonTouch(UIManager.DefaultLockName); // as a press does
        shop.Do(Buy());

        IEnumerator Buy()
        {
            yield return null;
            yield return Ask();
            Ui.OpenPlaneTextBox(MultiWindowUIController.Type.Single, "bought", "ok");
            yield return Wait.ForPlayer(() => !Ui.HasTextBox);
            yield return Wait.Until(() => isDone);
        }

        IEnumerator Ask()
        {
            yield return Wait.ForPlayer(() => isAnswered);
        }

        Assert.True(UIManager.ButtonTouchLock);
        // The first step passes the plain yield; by the second, the nested Ask waits for the
        // player, and that wait lets go of the lock.
        Player.Step(2);
        Assert.False(UIManager.ButtonTouchLock);
        isAnswered = true;
        Player.Step();
        Assert.True(UIManager.ButtonTouchLock);
        Player.Tap("singleWindow/button");
        Player.Wait(() => !Ui.HasTextBox, "the end of the dialog");
        Player.Step();
        Assert.True(UIManager.ButtonTouchLock);
        isDone = true;
        Player.WaitIdle();
    }

    [Theory]
    [InlineData("fails")]
    [InlineData("goes away")]
    [InlineData("was hidden already")]
    public void NothingStaysHeldWhenAScreen(string end)
    {
        var shop = new SceneObject("shop").Add<Shop>();
        shop.Object.Active = end != "was hidden already";
        shop.Open(Work());
        shop.Do(Work());
        Player.Step(3);
        shop.Object.Destroy();
        Player.WaitIdle();
        // Open and Do each run one Work, so a throw or a hidden object gives two errors, one per
        // run; destroying a waiting screen gives none.
        Assert.Equal(end == "goes away" ? 0 : 2, TakeErrors().Count);

        IEnumerator Work()
        {
            yield return null;
            if (end == "fails")
                throw new InvalidOperationException("no such goods");
            yield return Wait.Until(() => false);
        }
    }
}
