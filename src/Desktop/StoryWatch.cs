/*
 * Starts a story and steps the player until its script ends, answering whatever stands in the way:
 * a choice, a request for a name, or a page to tap on. New text is printed and, if wanted,
 * pictured.
 */
using Qov.Engine;

namespace Qov.Desktop;

/// <summary>Has a story told, always with the first answer, and tells its pages.</summary>
/// <param name="save">Takes a picture of a page; null for none.</param>
sealed class StoryWatch(Player player, Action<string>? save)
{
    /// <summary>
    /// Counted in the game's clock, and anew from each new text; a story that shows none for so
    /// long is given up with an exception.
    /// </summary>
    const double LongestPage = 30;

    public void Run(string story, string? film)
    {
        var scripts = GameScriptManager.Instance;
        // In a battle its scene controller runs the script; without one the script manager does,
        // with a scene change only if no fight is running.
        CommonUIManager.Instance.StartStepRoutine(Fight.Battle?.battleSceneController.OnScriptRun(story)
            ?? scripts.StartScript(story, isSceneChange: !Fight.IsRunning));
        player.Step();
        string page = "";
        int pages = 0;
        for (double end = Clock.Time + LongestPage; scripts.IsScriptRunning; player.Step())
        {
            if (Clock.Time > end)
                throw new PlayerException($"{story} goes on for ever after '{page}'");
            if (player.CanTap("choice0"))
            {
                player.StepSeconds(1);
                // The film folder may be null only when save is null too: then the path isn't
                // built at all.
                save?.Invoke(Path.Combine(film!, $"{pages:000}-choice.png"));
                player.Tap("choice0");
            }
            if (player.CanTap("createUUIDButton"))
            {
                player.Tap("autoCreateButton");
                player.StepSeconds(0.5);
                save?.Invoke(Path.Combine(film!, $"{pages:000}-name.png"));
                player.Tap("createUUIDButton");
                player.Wait(() => !player.Sees("createUUIDButton"), "the name to be taken");
            }
            if (!player.CanTap("touchEventScreen"))
                continue;
            player.StepSeconds(3); // the letters come one by one
            string next = Read("messageText");
            // Text that is empty or unchanged is tapped on, but neither counted nor given more
            // time.
            if (next != page && next != "")
            {
                page = next;
                end = Clock.Time + LongestPage;
                Console.WriteLine($"{Read("nameText"),-12} {page}");
                save?.Invoke(Path.Combine(film!, $"{++pages:000}.png"));
            }
            // Asked again, because the screen may have changed in the three seconds.
            if (player.CanTap("touchEventScreen"))
                player.Tap("touchEventScreen");
        }

        string Read(string text) => player.Sees("ScriptUIController/" + text) ? player.Read("ScriptUIController/" + text) : "";
    }
}
