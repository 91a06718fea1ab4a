using SkiaSharp;

namespace Qov.Content;

/// <summary>All pictures of a folder on one, to look at them together.</summary>
static class ContactSheet
{
    const int Width = 1600, Cell = 120, Label = 18;

    public static void Draw(string pictures, string filter, string output)
    {
        string palette = PictureMaker.ReadPalette(File.ReadAllText(Path.Combine(pictures, "palette.svg")));
        string[] files = [.. Directory.EnumerateFiles(pictures, "*.svg", SearchOption.AllDirectories).Where(file => file.Contains(filter) && !file.EndsWith("palette.svg", StringComparison.Ordinal)).Order(StringComparer.Ordinal)];
        int columns = Math.Min(files.Length, Width / Cell), rows = (files.Length + columns - 1) / Math.Max(1, columns);
        float size = files.Length == 1 ? Width : Cell;
        using var surface = SKSurface.Create(new SKImageInfo(files.Length == 1 ? Width : columns * Cell, files.Length == 1 ? 900 : rows * (Cell + Label)));
        surface.Canvas.Clear(new SKColor(0xFF232C44));
        using var font = new SKFont { Size = 11 };
        using var white = new SKPaint { Color = SKColors.White, IsAntialias = true };
        for (int i = 0; i < files.Length; i++)
        {
            using var image = SKImage.FromEncodedData(PictureMaker.Make(File.ReadAllText(files[i]), palette).AsSpan(20));
            float x = i % columns * Cell, y = i / columns * (Cell + Label), room = size - 12, scale = Math.Min(1, Math.Min(room / image.Width, room / image.Height));
            surface.Canvas.DrawImage(image, SKRect.Create(x + (size - image.Width * scale) / 2, y + (files.Length == 1 ? 0 : (size - image.Height * scale) / 2), image.Width * scale, image.Height * scale), new SKSamplingOptions(SKCubicResampler.Mitchell), null);
            if (files.Length > 1)
                surface.Canvas.DrawText(Path.GetFileNameWithoutExtension(files[i]), x + 6, y + Cell + 8, SKTextAlign.Left, font, white);
        }
        using var shot = surface.Snapshot();
        using var data = shot.Encode(SKEncodedImageFormat.Png, 100);
        File.WriteAllBytes(output, data.ToArray());
    }
}
