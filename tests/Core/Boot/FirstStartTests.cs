using Qov.Tests.Screens;

namespace Qov.Tests.Boot;

public sealed class FirstStartTests : ScreenTest
{
    /// <summary>Nobody is led into a game without its pictures: he is told, and the way on stays shut.</summary>
    [Fact]
    public void WhatCouldNotBeMadeIsTold()
    {
        FirstStart.HasFailed = static () => true;
        try
        {
            var ui = CommonUIManager.Instance;
            var way = ui.StartStepRoutine(FirstStart.WaitForDownloads())!;
            Assert.True(Game.StepUntil(() => ui.IsOpenTextBox));
            Game.StepUntil(() => way.IsDone, 3);
            Assert.False(way.IsDone);
            Assert.Single(TakeErrors());
        }
        finally
        {
            FirstStart.HasFailed = static () => false;
        }
    }
}
