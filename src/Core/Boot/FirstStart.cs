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

    /// <summary>For all that is downloaded. The player sees how far it is.</summary>
    public static IEnumerator WaitForDownloads()
    {
        if (Share() is null)
            yield break;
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
        while (Share() is not null && !(File.Exists(file) && File.Exists(file + ".ogg")))
            yield return null;
    }
}
