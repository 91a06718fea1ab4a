using System.Collections;

namespace Qov;

/// <summary>
/// While a player sees the title for the first time, the program still makes what he is going to download. Who needs something of it
/// waits here.
/// </summary>
public static class FirstStart
{
    const int Steps = 1000;

    /// <summary>Where the processor draws, it has better things to do while the player waits.</summary>
    const int RestfulRate = 12;

    /// <summary>How much is made, from 0 to 1; nothing once all is there.</summary>
    public static Func<double?> Share { get; set; } = static () => null;

    /// <summary>Files are still being made: whoever asks for one may have to wait.</summary>
    public static Func<bool> IsUnderWay { get; set; } = static () => false;

    /// <summary>It could not be made whole: on a full disk, or if the content has mistakes.</summary>
    public static Func<bool> HasFailed { get; set; } = static () => false;

    /// <summary>For all that is downloaded. The player sees how far it is. If it never comes, this doesn't end.</summary>
    public static IEnumerator WaitForDownloads()
    {
        if (Share() is not null)
            yield return ShowShare();
        if (!HasFailed())
            yield break;
        Log.Error("what players download could not be made; the reasons stand above, from the process that makes it");
        CommonUIManager.Instance.OpenTextBox(MultiWindowUIController.Type.Single, "Start_Unfinished", "Start_Close",
            callback: static _ => HardwareConst.ApplicationQuit());
        yield return Wait.ForPlayer(static () => false);
    }

    static IEnumerator ShowShare()
    {
        var signs = LoadUIManager.Instance;
        int rate = Clock.FrameRate;
        if (Device.Window is { Graphics.IsSoftware: true })
            Clock.FrameRate = RestfulRate;
        try
        {
            signs.OpenDownloadUI("Load_Furnish");
            while (Share() is { } share)
            {
                signs.loadResidentUIController?.SetDownloadProgressState((long)(share * Steps), Steps);
                yield return null;
            }
        }
        finally
        {
            Clock.FrameRate = rate;
            signs.CloseDownloadUI();
        }
    }

    /// <summary>For a film with its sound, which come with the application.</summary>
    public static IEnumerator WaitForFilm(string name)
    {
        string file = Path.Combine(Folders.Application, name);
        while (IsUnderWay() && !(File.Exists(file) && File.Exists(file + ".ogg")))
            yield return null;
    }
}
