using System.Numerics;
using Qov.Engine;
using SkiaSharp;

namespace Qov.Content;

/// <summary>Shows figures while they are made: each from several sides, and its face.</summary>
static class FigurePicture
{
    const int Width = 340, Height = 620;

    static readonly (Vector3 view, float size, float turn)[] sides = [(new(0, 0.95f, 0), 2.15f, 180), (new(0, 0.95f, 0), 2.15f, 140), (new(0, 0.95f, 0), 2.15f, 0), (new(0, 1.62f, 0), 0.55f, 165)];

    const int ThumbnailSize = 256, FullWidth = 640, FullHeight = 1080;

    /// <summary>What the game shows of a statue where it doesn't stand itself: by the end of the picture's name.</summary>
    public static readonly (string ending, Func<FigureModel, List<Clip>, byte[]> paint)[] Kinds =
    [
        ("", static (model, clips) => Thumbnail(model, clips, isKnown: true)),
        (ResourceConst.UnknownStatueEnding, static (model, clips) => Thumbnail(model, clips, isKnown: false)),
        (ResourceConst.WholeStatueEnding, Whole),
    ];

    /// <summary>How it stands when nothing is asked of it.</summary>
    static Clip? StanceOf(FigureModel model, List<Clip> clips) => clips.Find(clip => clip.Name == $"{model.Name[..4]}/WAIT") ?? clips.Find(clip => clip.Name == "WAIT");

    /// <summary>Head and shoulders before a light in the colour of its cracks; of one that nobody has met yet only the shape before the moon.</summary>
    static byte[] Thumbnail(FigureModel model, List<Clip> clips, bool isKnown)
    {
        var glow = model.Surfaces.Select(static part => part.Material.GetColor("_GlowColor")).FirstOrDefault(static color => color.A > 0);
        var light = isKnown ? new SKColor((byte)(glow.R * 190), (byte)(glow.G * 190), (byte)(glow.B * 190)) : new SKColor(0xFF46557C);
        using var surface = SKSurface.Create(new SKImageInfo(ThumbnailSize, ThumbnailSize));
        using var shader = SKShader.CreateRadialGradient(new SKPoint(ThumbnailSize * 0.5f, ThumbnailSize * 0.42f), ThumbnailSize * 0.75f, [light, new SKColor(0xFF1D2740), new SKColor(0xFF0B0E16)], [0, 0.55f, 1], SKShaderTileMode.Clamp);
        using var paint = new SKPaint { Shader = shader };
        surface.Canvas.DrawPaint(paint);
        var portrait = new Portrait(ThumbnailSize, ThumbnailSize);
        var stance = StanceOf(model, clips);
        portrait.Paint(model, stance, 0, Portrait.HeadOf(model, stance) + new Vector3(0, 0.05f, 0), 0.62f, new Vector2(2, 162));
        using var image = portrait.Take();
        using var shape = new SKPaint { ColorFilter = isKnown ? null : SKColorFilter.CreateBlendMode(new SKColor(0xFF080A12), SKBlendMode.SrcIn) };
        surface.Canvas.DrawImage(image, 0, 0, SKSamplingOptions.Default, shape);
        return Sprite(surface);
    }

    /// <summary>From head to foot, before nothing.</summary>
    static byte[] Whole(FigureModel model, List<Clip> clips)
    {
        using var surface = SKSurface.Create(new SKImageInfo(FullWidth, FullHeight));
        var portrait = new Portrait(FullWidth, FullHeight);
        portrait.Paint(model, StanceOf(model, clips), 0, new Vector3(0, 0.98f * model.Bones[1].Place.Y / 0.97f, 0), 2.2f, new Vector2(3, 164));
        using var image = portrait.Take();
        surface.Canvas.DrawImage(image, 0, 0, SKSamplingOptions.Default);
        return Sprite(surface);
    }

    static byte[] Sprite(SKSurface surface)
    {
        using var shot = surface.Snapshot();
        using var data = shot.Encode(SKEncodedImageFormat.Png, 100);
        return SpriteFile.Write(data.AsSpan(), pixelsPerUnit: 2);
    }

    public static int Save(ContentOptions options, List<string> names, string output)
    {
        var problems = new Problems();
        var clips = ClipBook.Read(Texts("clips"), problems).Clips.ConvertAll(found => found.clip);
        var figures = FigureBook.Read(Texts("figures"), problems);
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
            var model = FigureFile.Read(chosen[i].Model.Value);
            var clip = clips.Find(clip => names.Contains(clip.Name)) ?? StanceOf(model, clips);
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
