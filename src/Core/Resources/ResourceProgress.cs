namespace GwSystem.GwIO;

/// <summary>How far a request for an archive, a file or an asset has come. All who ask for the same share one.</summary>
public class ResourceProgress : IOperation
{
    /// <summary>The download that it waits for, which others may share.</summary>
    internal ResourceProgress? Download { get; set; }

    /// <summary>From 0 to 1.</summary>
    public float Progress { get => Download?.Progress ?? field; set; }

    public long BytesReceived { get => Download?.BytesReceived ?? field; set; }
    public long FileSize { get => Download?.FileSize ?? field; set; }

    /// <summary>It needs a download.</summary>
    public bool IsDownload { get => field || Download is not null; set; }

    /// <summary>It has ended, well or not.</summary>
    public bool IsDone { get; set; }

    public bool IsError { get; set; }

    public static ResourceProgress CreateErrorProgress() => new() { IsDone = true, IsError = true };

    public static ResourceProgress CreateFinishProgress() => new() { IsDone = true, Progress = 1 };
}
