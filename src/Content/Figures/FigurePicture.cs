using System.Numerics;
using Qov.Engine;
using SkiaSharp;

namespace Qov.Content;

/// <summary>Shows figures while they are made: each from several sides, and its face.</summary>
static class FigurePicture
{
    /// <param name="Look">The middle of the view.</param>
    /// <param name="Size">How high a piece of the world it shows.</param>
    readonly record struct View(Vector3 Look, float Size, float Turn);

    const int Width = 340, Height = 620, ThumbnailSize = 256, FullWidth = 640, FullHeight = 1080;

    static readonly View front = new(new(0, 0.95f, 0), 2.15f, 180), face = new(new(0, 1.62f, 0), 0.55f, 165);

    /// <summary>One alone is shown from all sides, several by their looks.</summary>
    static readonly View[] sides = [front, front with { Turn = 140 }, front with { Turn = 0 }, face];
    static readonly View[] looks = [front with { Turn = 140 }, face];

    /// <summary>What the game shows of a statue where it doesn't stand itself: by the end of the picture's name.</summary>
    public static readonly (string ending, Func<FigureModel, List<Clip>, byte[]> paint)[] Kinds =
    [
        ("", static (model, clips) => Thumbnail(model, clips, isKnown: true)),
        (ResourceConst.UnknownStatueEnding, static (model, clips) => Thumbnail(model, clips, isKnown: false)),
        (ResourceConst.WholeStatueEnding, Whole),
    ];

    /// <summary>How it stands when nothing is asked of it.</summary>
    static Clip? StanceOf(FigureModel model, List<Clip> clips) =>
        clips.Find(clip => clip.Name == $"{model.Name[..4]}/WAIT") ?? clips.Find(clip => clip.Name == "WAIT");

    /// <summary>How tall it is beside the skeleton as it was written.</summary>
    static float StatureOf(FigureModel model) => Array.Find(model.Bones, static bone => bone.Name == "WAIST").Place.Y / 0.97f;

    /// <summary>
    /// Head and shoulders before a light in the colour of its cracks; of one that nobody has met yet only the shape before the moon.
    /// </summary>
    static byte[] Thumbnail(FigureModel model, List<Clip> clips, bool isKnown)
    {
        var glow = model.Surfaces.Select(static part => part.Material.GetColor("_GlowColor")).FirstOrDefault(static color => color.A > 0);
        var light = new SKColor(0xFF46557C);
        if (isKnown)
            light = new SKColor((byte)(glow.R * 190), (byte)(glow.G * 190), (byte)(glow.B * 190));
        using var surface = SKSurface.Create(new SKImageInfo(ThumbnailSize, ThumbnailSize));
        var middle = new SKPoint(ThumbnailSize * 0.5f, ThumbnailSize * 0.42f);
        SKColor[] colors = [light, new(0xFF1D2740), new(0xFF0B0E16)];
        using var shader = SKShader.CreateRadialGradient(middle, ThumbnailSize * 0.75f, colors, [0, 0.55f, 1], SKShaderTileMode.Clamp);
        using var paint = new SKPaint { Shader = shader };
        surface.Canvas.DrawPaint(paint);
        var portrait = new Portrait(ThumbnailSize, ThumbnailSize);
        var stance = StanceOf(model, clips);
        portrait.Paint(model, stance, 0, Portrait.HeadOf(model, stance) + new Vector3(0, 0.05f, 0), 0.62f, new Vector2(2, 162));
        using var image = portrait.Take();
        using var shape = new SKPaint
        {
            ColorFilter = isKnown ? null : SKColorFilter.CreateBlendMode(new SKColor(0xFF080A12), SKBlendMode.SrcIn)
        };
        surface.Canvas.DrawImage(image, 0, 0, SKSamplingOptions.Default, shape);
        return Sprite(surface);
    }

    /// <summary>From head to foot, before nothing.</summary>
    static byte[] Whole(FigureModel model, List<Clip> clips)
    {
        using var surface = SKSurface.Create(new SKImageInfo(FullWidth, FullHeight));
        var portrait = new Portrait(FullWidth, FullHeight);
        portrait.Paint(model, StanceOf(model, clips), 0, new Vector3(0, 0.98f * StatureOf(model), 0), 2.2f, new Vector2(3, 164));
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
        var views = chosen.Count > 1 ? looks : sides;
        int figuresInRow = Math.Min(chosen.Count, 3), rows = (chosen.Count + 2) / 3;
        using var surface = SKSurface.Create(new SKImageInfo(Width * views.Length * figuresInRow, Height * rows));
        surface.Canvas.Clear(new SKColor(0xFF1A2236));
        for (int i = 0; i < chosen.Count; i++)
        {
            var model = FigureFile.Read(chosen[i].Model.Value);
            var clip = clips.Find(clip => names.Contains(clip.Name)) ?? StanceOf(model, clips);
            Console.WriteLine($"{model.Name}: {string.Join(", ", model.Surfaces.Select(part => part.Mesh))}");
            var stature = new Vector3(1, StatureOf(model), 1);
            for (int side = 0; side < views.Length; side++)
            {
                var (look, size, turn) = views[side];
                var portrait = new Portrait(Width, Height);
                portrait.Paint(model, names.Contains("rest") ? null : clip, 0, look * stature, size, new Vector2(4, turn));
                using var image = portrait.Take();
                surface.Canvas.DrawImage(image, (i % 3 * views.Length + side) * Width, i / 3 * Height, SKSamplingOptions.Default);
            }
        }
        using var shot = surface.Snapshot();
        using var data = shot.Encode(SKEncodedImageFormat.Png, 100);
        File.WriteAllBytes(output, data.ToArray());
        return 0;

        IEnumerable<(string, string)> Texts(string folder) =>
            Directory.EnumerateFiles(Path.Combine(options.Source, folder), "*.xml").Order(StringComparer.Ordinal)
                .Select(file => (Path.GetRelativePath(options.Source, file), File.ReadAllText(file)));
    }
}
