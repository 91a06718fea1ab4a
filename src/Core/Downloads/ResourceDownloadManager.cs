namespace Qov;

/// <summary>Stands between the download screen and whoever opened it.</summary>
public class ResourceDownloadManager : BaseSingleton<ResourceDownloadManager>
{
    public enum Mode { Non, Login, Option }

    /// <summary>"Non" while the screen runs.</summary>
    public enum Result { Non, OK, Cansel, Error }

    public Mode mode { get; private set; }

    public Result result { get; set; }

    /// <summary>The account was made a moment ago: the player may choose how much to download.</summary>
    public bool userCreate { get; set; }

    public void SetMode(Mode value)
    {
        mode = value;
        result = Result.Non;
    }
}
