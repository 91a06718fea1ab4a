/*
 * Prints a scene set's name with the seconds since the process started, once per name, at the end
 * of the first frame in which loading no longer hides it.
 */
using System.Diagnostics;
using Qov.Engine;

namespace Qov.Desktop;

/// <summary>Tells when each screen could be seen, in seconds since the program began.</summary>
sealed class StartClock : Component
{
    static readonly DateTime start = Process.GetCurrentProcess().StartTime;

    readonly HashSet<string> seen = [];

    public static void Tell(string what) => Console.WriteLine($"{(DateTime.Now - start).TotalSeconds,6:0.0} s  {what}");

    protected override void OnFrameEnd()
    {
        // The name is added last, so a screen that is still covered isn't marked as seen too
        // early.
        if (LoadingManager.Instance.State is LoadingManager.StateType.FadeInWait or LoadingManager.StateType.None
            && GameSceneSetManager.Instance.GetLatestSceneSet()?.SceneSetName is { } screen && seen.Add(screen))
            Tell(screen);
    }
}
