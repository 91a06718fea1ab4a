using System.Collections;

namespace Qov;

/// <summary>
/// What plays the story scripts of tutorials and hints. The script player of the menus signs up in <see cref="Stories.Player"/>.
/// </summary>
public interface IScriptPlayer
{
    /// <summary>Also true while its screen is still loading or leaving.</summary>
    bool IsScriptRunning { get; }

    /// <summary>Plays a pack to its end; the end routine runs before the script's screen goes.</summary>
    IEnumerator StartScript(string packName, bool changeScene, Func<IEnumerator>? endRoutine);

    /// <summary>Runs a routine that outlives the screen that asked for it.</summary>
    Routine StartStepRoutine(IEnumerator routine);

    void Reset();
}
