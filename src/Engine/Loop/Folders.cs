namespace Qov.Engine;

/// <summary>Where the program's files are. A run of its own, as in tests, gets another data folder before it starts.</summary>
public static class Folders
{
    /// <summary>What belongs to the player on this machine: settings, saves.</summary>
    public static string Data { get; set; } =
        Path.Combine(Environment.GetFolderPath(Environment.SpecialFolder.LocalApplicationData, Environment.SpecialFolderOption.DoNotVerify),
            AppDomain.CurrentDomain.FriendlyName);

    /// <summary>Downloaded files and nothing else: players can empty it.</summary>
    public static string Downloads { get => field ?? Path.Combine(Data, "downloads"); set; }

    /// <summary>
    /// Where a server on this machine keeps what it gives for download: a player reads it there and needs no copy. Nothing if the server
    /// is elsewhere.
    /// </summary>
    public static string? Shelf { get; set; }

    /// <summary>What came with the program; never written to.</summary>
    public static string Application { get; set; } = Path.Combine(AppContext.BaseDirectory, "app");

    /// <summary>Free space where the folder lies or would lie, in whole megabytes; 0 when it can't be told.</summary>
    public static int FreeMegabytes(string folder)
    {
        try
        {
            var place = new DirectoryInfo(folder);
            while (!place.Exists && place.Parent is { } parent)
                place = parent;
            return (int)(new DriveInfo(place.FullName).AvailableFreeSpace >> 20);
        }
        catch (Exception error) when (error is IOException or UnauthorizedAccessException or ArgumentException)
        {
            return 0;
        }
    }
}
