namespace GwSystem.GwIO;

/// <summary>An archive to open.</summary>
/// <param name="downloadOnMemory">Always fetched, never kept on the device.</param>
/// <param name="forceDownload">Fetched even if the copy on the device is current.</param>
public readonly record struct BindRequestInfo(string bundlePath, bool downloadOnMemory = false, bool forceDownload = false);
