/*
 * Pins down how download sizes are written and how a list of files is split into parts by size and
 * by number.
 */
namespace Qov.Tests.Boot;

public class DownloadTests
{
    const long Megabyte = 1 << 20;

    /// <summary>
    /// Halves go to the even number. The unit is chosen before rounding, so one byte less than a
    /// megabyte reads 1,024KB.
    /// </summary>
    [Theory]
    [InlineData(0, "0B")]
    [InlineData(1023, "1023B")]
    [InlineData(1024, "1KB")]
    [InlineData(2560, "2KB")] // 2.5
    [InlineData(3584, "4KB")] // 3.5
    [InlineData(Megabyte - 1, "1,024KB")]
    [InlineData(Megabyte, "1MB")]
    [InlineData(2345 * Megabyte, "2,345MB")]
    public void SizesAreReadable(long bytes, string text) => Assert.Equal(text, DownloadSize.GetDataSizeText(bytes));

    /// <summary>The file that goes over a limit still belongs to its part; the other limit goes on counting.</summary>
    [Fact]
    public void FilesComeInParts()
    {
        Assert.Equal([1, 2, 1], Parts(31, 30, 1, 5));
        Assert.Equal([101, 99], Parts([.. Enumerable.Repeat(0, 200)]));
        // The 31 closes the first part by size at 51 files, but the count runs on: 50 more make
        // 101, which closes the second and leaves 49.
        Assert.Equal([51, 50, 49], Parts([.. Enumerable.Repeat(0, 50), 31, .. Enumerable.Repeat(0, 99)]));
        Assert.Empty(Parts());

        static int[] Parts(params int[] megabytes) =>
            [.. DownloadSize.Split(megabytes.Select(static (size, i) => ($"{i}", size * Megabyte))).Select(static part => part.Count)];
    }
}
