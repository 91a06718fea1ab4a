using System.Globalization;

namespace Qov;

/// <summary>Sizes of downloads as the player reads them, and the parts in which they come. Halves are rounded to even.</summary>
public static class DownloadSize
{
    const float Kilo = 1024, Mega = Kilo * Kilo;

    public static int CalculateDataSizeMB(long bytes) => (int)MathF.Round(bytes / Kilo / Kilo);

    public static int CalculateDataSizeKB(long bytes) => (int)MathF.Round(bytes / Kilo);

    public static string GetDataSizeText(long bytes) => bytes switch
    {
        >= (long)Mega => CalculateDataSizeMB(bytes).ToString("#,0", CultureInfo.InvariantCulture) + "MB",
        < (long)Kilo => $"{bytes}B",
        _ => CalculateDataSizeKB(bytes).ToString("#,0", CultureInfo.InvariantCulture) + "KB",
    };

    /// <summary>
    /// Cuts a list of files into parts. A part ends after the file that takes it over one of the two limits; each limit's count
    /// starts anew only when that limit ended a part.
    /// </summary>
    public static Queue<List<string>> Split(IEnumerable<(string Name, long Size)> files)
    {
        var parts = new Queue<List<string>>();
        List<string>? part = null;
        long bytes = 0;
        int count = 0;
        foreach (var (name, size) in files)
        {
            if (part is null)
                parts.Enqueue(part = []);
            part.Add(name);
            bytes += size;
            count++;
            if (CalculateDataSizeMB(bytes) > ResourceConst.resourceDownloadPartMaxFileSize)
            {
                part = null;
                bytes = 0;
            }
            else if (count > ResourceConst.resourceDownloadPartMaxFileNumber)
            {
                part = null;
                count = 0;
            }
        }
        return parts;
    }
}
