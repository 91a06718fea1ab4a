/*
 * Lays images out in a grid with their file names below and writes the sheet as a PNG file. The
 * internal Draw renders SVG drawings through PictureMaker, while the two Join methods load
 * finished images; each chooses a cell size and a loader and passes them to the private Draw,
 * which does the layout. Files from a folder are sorted by ordinal comparison, those given as an
 * array keep their order.
 */
using SkiaSharp;

namespace Qov.Content;

/// <summary>Many pictures on one, to look at them together.</summary>
public static class ContactSheet
{
    const int Width = 1600, Label = 18;

    /// <summary>The drawings of a folder, or those with a word in their path; a single one fills the sheet.</summary>
    internal static void Draw(string pictures, string filter, string output)
    {
        string palette = PictureMaker.ReadPalette(File.ReadAllText(Path.Combine(pictures, "palette.svg")));
        string[] files = [.. Directory.EnumerateFiles(pictures, "*.svg", SearchOption.AllDirectories)
            .Where(file => file.Contains(filter) && !file.EndsWith("palette.svg", StringComparison.Ordinal)).Order(StringComparer.Ordinal)];
        var cell = files.Length == 1 ? new SKSizeI(Width, 900) : new SKSizeI(120, 120);
        // Make returns a sprite file, but the decoder wants the bare image, so the first 20 bytes
        // are skipped. This has to match what SpriteFile.Write puts ahead of the picture.
        Draw(files, cell, file => SKImage.FromEncodedData(PictureMaker.Make(File.ReadAllText(file), palette).AsSpan(20)), output);
    }

    /// <summary>The PNG files of a folder.</summary>
    public static void Join(string folder, string output) => Draw(
        [.. Directory.EnumerateFiles(folder, "*.png").Where(file => file != output).Order(StringComparer.Ordinal)],
        new SKSizeI(400, 225), SKImage.FromEncodedData, output);

    /// <summary>Fewer, and larger: three in a row.</summary>
    public static void Join(string[] files, string output) => Draw(files, new SKSizeI(533, 300), SKImage.FromEncodedData, output);

    static void Draw(string[] files, SKSizeI cell, Func<string, SKImage> load, string output)
    {
        // Cells of 120 allow 13 columns, and 14 files then need (14 + 12) / 13 = 2 rows. Without
        // files there is one column and no row, which is raised to one below because a surface
        // needs a height.
        int columns = Math.Clamp(files.Length, 1, Width / cell.Width), rows = (files.Length + columns - 1) / columns;
        using var surface = SKSurface.Create(new SKImageInfo(columns * cell.Width, Math.Max(1, rows) * (cell.Height + Label)));
        surface.Canvas.Clear(new SKColor(0xFF232C44));
        using var font = new SKFont { Size = 11 };
        using var white = new SKPaint { Color = SKColors.White, IsAntialias = true };
        var smooth = new SKSamplingOptions(SKCubicResampler.Mitchell);
        for (int i = 0; i < files.Length; i++)
        {
            using var image = load(files[i]);
            float x = i % columns * cell.Width, y = i / columns * (cell.Height + Label);
            // Leaves 4 pixels free on each side and never enlarges: in a cell of 120, an image 224
            // pixels square is halved to 112, one of 50 stays as it is.
            float scale = Math.Min(1, Math.Min((cell.Width - 8f) / image.Width, (cell.Height - 8f) / image.Height));
            var size = new SKSize(image.Width * scale, image.Height * scale);
            var corner = new SKPoint(x + (cell.Width - size.Width) / 2, y + (cell.Height - size.Height) / 2);
            surface.Canvas.DrawImage(image, SKRect.Create(corner, size), smooth, null);
            surface.Canvas.DrawText(Path.GetFileNameWithoutExtension(files[i]), x + 6, y + cell.Height + 8, SKTextAlign.Left, font, white);
        }
        using var shot = surface.Snapshot();
        using var data = shot.Encode(SKEncodedImageFormat.Png, 100);
        File.WriteAllBytes(output, data.ToArray());
    }
}
