using System.Collections;

namespace Qov;

/// <summary>
/// While a player already plays for the first time, the program still makes what he is going to meet. Each file is made when it is asked
/// for, so nobody waits for all of them.
/// </summary>
public static class FirstStart
{
    /// <summary>Files are still being made: whoever asks for one may have to wait, longer than for any server.</summary>
    public static Func<bool> IsUnderWay { get; set; } = static () => false;

    /// <summary>Whether this file of the application is still being made. It is made next.</summary>
    public static Func<string, bool> IsComing { get; set; } = static _ => false;

    /// <summary>Whether this file needn't be waited for any longer. It is made in its turn, after what somebody waits for.</summary>
    public static Func<string, bool> IsSettled { get; set; } = static _ => true;

    /// <summary>Why some file can't be had for good, in a text's label: on a full disk, or in a damaged copy of the game.</summary>
    public static Func<string?> Trouble { get; set; } = static () => null;

    public static IEnumerator WaitFor(string file)
    {
        while (IsComing(file))
            yield return null;
    }
}
