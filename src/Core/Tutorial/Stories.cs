using System.Collections;

namespace Qov;

/// <summary>Starts stories from anywhere. While nobody has signed up to play them, they are over at once.</summary>
public static class Stories
{
    public static IScriptPlayer? Player { get; set; }

    /// <summary>Also true while a story's screen is still loading or leaving.</summary>
    public static bool IsRunning => Player?.IsScriptRunning ?? false;

    /// <summary>Plays a story and waits until its screen has gone. Without a name nothing happens.</summary>
    /// <param name="changeScene">In place of the screen; else over it.</param>
    /// <param name="end">Runs before the story's screen goes.</param>
    public static IEnumerator Play(string packName, bool changeScene = false, Func<IEnumerator>? end = null)
    {
        if (packName == "" || Player is not { } player)
            yield break;
        yield return player.StartScript(packName, changeScene, end);
        yield return Wait.While(static () => IsRunning, "the end of the story's screen");
    }
}
