using System.Numerics;
using Qov.Engine;
using SkiaSharp;

namespace Qov.Content;

/// <summary>Shows figures while they are made: each from several sides, and its face.</summary>
static class FigurePicture
{
    const int Width = 340, Height = 620;

    static readonly (Vector3 view, float size, float turn)[] sides = [(new(0, 0.95f, 0), 2.15f, 180), (new(0, 0.95f, 0), 2.15f, 140), (new(0, 0.95f, 0), 2.15f, 0), (new(0, 1.62f, 0), 0.55f, 165)];

    public static int Save(ContentOptions options, List<string> names, string output)
    {
        var problems = new Problems();
        var clips = ClipBook.Read(Texts("clips"), problems).ConvertAll(found => found.clip);
        var figures = FigureBook.Read(Texts("figures"), problems);
        var clip = clips.Find(clip => names.Contains(clip.Name)) ?? clips.Find(clip => clip.Name == "WAIT");
        var chosen = figures.FindAll(figure => names.Exists(name => figure.Name.Contains(name, StringComparison.OrdinalIgnoreCase)));
        foreach (var problem in problems.All)
            Console.WriteLine(problem);
        if (chosen.Count == 0)
        {
            Console.WriteLine($"there are {string.Join(", ", figures.Select(figure => figure.Name))}");
            return 1;
        }
        int columns = chosen.Count > 1 ? 2 : sides.Length;
        using var surface = SKSurface.Create(new SKImageInfo(Width * columns * Math.Min(chosen.Count, 3), Height * ((chosen.Count + 2) / 3)));
        surface.Canvas.Clear(new SKColor(0xFF1A2236));
        for (int i = 0; i < chosen.Count; i++)
        {
            var model = FigureFile.Read(chosen[i].Make());
            Console.WriteLine($"{model.Name}: {string.Join(", ", model.Surfaces.Select(part => part.Mesh))}");
            for (int side = 0; side < columns; side++)
            {
                var (view, size, turn) = sides[columns == 2 && side == 1 ? 3 : side + (columns == 2 ? 1 : 0)];
                var portrait = new Portrait(Width, Height);
                portrait.Paint(model, names.Contains("rest") ? null : clip, 0, view * new Vector3(1, model.Bones[1].Place.Y / 0.97f, 1), size, new Vector2(4, turn));
                using var image = portrait.Take();
                surface.Canvas.DrawImage(image, (i % 3 * columns + side) * Width, i / 3 * Height, SKSamplingOptions.Default);
            }
        }
        using var shot = surface.Snapshot();
        using var data = shot.Encode(SKEncodedImageFormat.Png, 100);
        File.WriteAllBytes(output, data.ToArray());
        return 0;

        IEnumerable<(string, string)> Texts(string folder) =>
            Directory.EnumerateFiles(Path.Combine(options.Source, folder), "*.xml").Order(StringComparer.Ordinal).Select(file => (Path.GetRelativePath(options.Source, file), File.ReadAllText(file)));
    }
}
