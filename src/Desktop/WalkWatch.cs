using System.Diagnostics;
using Qov.Engine;

namespace Qov.Desktop;

/// <summary>How long a player waits between a press and the screen that it leads to.</summary>
static class WalkWatch
{
    public static void Run(Player player, Road road, string[] buttons)
    {
        foreach (string button in buttons)
        {
            player.Tap(button);
            long pressed = Stopwatch.GetTimestamp(), frame = Clock.Frame;
            player.Wait(IsUncovered, $"the screen behind '{button}'");
            double seen = Stopwatch.GetElapsedTime(pressed).TotalMilliseconds;
            player.Wait(static () => !LoadingManager.Instance.IsLoading, $"the way to '{button}' to end");
            double whole = Stopwatch.GetElapsedTime(pressed).TotalMilliseconds;
            Console.WriteLine($"{button,-16} seen after {seen,5:0} ms, whole after {whole,5:0} ms, {Clock.Frame - frame} frames");
            road.Rest(); // who is somewhere for the first time is told a story
        }
    }

    static bool IsUncovered() => LoadingManager.Instance.State is LoadingManager.StateType.FadeInWait or LoadingManager.StateType.None;
}
