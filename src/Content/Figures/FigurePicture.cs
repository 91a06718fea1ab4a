using System.Numerics;
using Qov.Engine;
using SkiaSharp;

namespace Qov.Content;

/// <summary>Pictures of statues, for where they don't stand themselves.</summary>
static class FigurePicture
{
    const int ThumbnailSize = 256, FullWidth = 640, FullHeight = 1080;

    /// <summary>A shape that fills more of its picture isn't one: who has wings or a wheel behind him is seen from farther away.</summary>
    const float MostCovered = 0.68f, StepBack = 1.3f, Farthest = 2.4f;

    /// <summary>
    /// What the game shows of a statue where it doesn't stand itself: by the end of the picture's name. Raise the version of a kind
    /// that comes out otherwise.
    /// </summary>
    public static readonly (string ending, string version, Func<FigureModel, List<Clip>, byte[]> paint)[] Kinds =
    [
        ("", "2", static (model, clips) => Thumbnail(model, clips, isKnown: true)),
        (ResourceConst.UnknownStatueEnding, "3", static (model, clips) => Thumbnail(model, clips, isKnown: false)),
        (ResourceConst.WholeStatueEnding, "2", Whole),
    ];

    /// <summary>How it stands when nothing is asked of it.</summary>
    public static Clip? StanceOf(FigureModel model, List<Clip> clips) =>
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
        var stance = StanceOf(model, clips);
        var (place, size) = FaceOf(model, stance);
        var portrait = Paint();
        while (!isKnown && portrait.Covered > MostCovered && size < Farthest)
        {
            size *= StepBack;
            portrait.Dispose();
            portrait = Paint();
        }
        portrait.ClearEdges();
        using var image = portrait.Take();
        portrait.Dispose();
        using var shape = new SKPaint
        {
            ColorFilter = isKnown ? null : SKColorFilter.CreateBlendMode(new SKColor(0xFF080A12), SKBlendMode.SrcIn)
        };
        surface.Canvas.DrawImage(image, 0, 0, SKSamplingOptions.Default, shape);
        return Sprite(surface);

        Portrait Paint()
        {
            var painted = new Portrait(ThumbnailSize, ThumbnailSize) { IsShape = !isKnown };
            painted.Paint(model, stance, 0, place, size, new Vector2(2, 162));
            return painted;
        }
    }

    /// <summary>Where one looks to know somebody, and how much of him that is: his head. Who has none is known by most of him.</summary>
    static (Vector3 Place, float Size) FaceOf(FigureModel model, Clip? stance)
    {
        var vertices = model.Surfaces.SelectMany(static surface => surface.Mesh.Vertices);
        int head = Array.FindIndex(model.Bones, static bone => bone.Name == "HEAD");
        if (vertices.Any(vertex => (byte)vertex.Bones == head))
            return (Portrait.HeadOf(model, stance) + new Vector3(0, 0.05f, 0), 0.62f);
        float tall = vertices.Max(static vertex => vertex.Position.Y), size = tall * 0.84f;
        return (new Vector3(0, tall - size * 0.46f, 0), size);
    }

    /// <summary>From head to foot, before nothing.</summary>
    static byte[] Whole(FigureModel model, List<Clip> clips)
    {
        const float Step = 1.15f, Farthest = 2.9f;
        using var surface = SKSurface.Create(new SKImageInfo(FullWidth, FullHeight));
        float size = 2.2f;
        var portrait = Paint();
        while (portrait.IsCutAside && size < Farthest)
        {
            size *= Step;
            portrait.Dispose();
            portrait = Paint();
        }
        using var image = portrait.Take();
        portrait.Dispose();
        surface.Canvas.DrawImage(image, 0, 0, SKSamplingOptions.Default);
        return Sprite(surface);

        Portrait Paint()
        {
            var painted = new Portrait(FullWidth, FullHeight);
            painted.Paint(model, StanceOf(model, clips), 0, new Vector3(0, 0.98f * StatureOf(model), 0), size, new Vector2(3, 164));
            return painted;
        }
    }

    static byte[] Sprite(SKSurface surface)
    {
        using var shot = surface.Snapshot();
        using var data = PictureMaker.Pack(shot);
        return SpriteFile.Write(data.AsSpan(), pixelsPerUnit: 2);
    }
}
