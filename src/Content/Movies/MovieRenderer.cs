/*
 * Renders a film to the bytes of an AVI file whose frames are JPEG images. The constructor
 * prepares one image for each picture layer, then Render calls Frame for each frame number in
 * parallel and hands the results to AviFile in order. Frame paints the layers in the film's order,
 * placing each by its tracks before Picture or Words draws it around the origin. The prepared
 * images and the typeface are shared by the frames and only read, until Dispose frees them.
 */
using Qov.Engine;
using SkiaSharp;

namespace Qov.Content;

/// <summary>Draws a film's pictures, one on each processor.</summary>
public sealed class MovieRenderer : IDisposable
{
    /// <summary>Raised when films come out otherwise.</summary>
    public const int Version = 3;

    /// <summary>Films are drawn smaller than the design, which nobody sees in what moves.</summary>
    const float Scale = Movie.Width / 1280f;

    readonly Movie movie;
    /// <summary>
    /// Layers are records, but their track arrays compare by reference, so two layers read from the
    /// same words still have an entry each.
    /// </summary>
    readonly Dictionary<MovieLayer, SKImage> pictures = [];
    readonly SKTypeface letters;

    /// <param name="draw">Draws the picture of this name so many pixels wide.</param>
    public MovieRenderer(Movie movie, Func<string, float, SKImage> draw, string fontFile)
    {
        this.movie = movie;
        letters = SKTypeface.FromFile(fontFile);
        foreach (var same in movie.Layers.Where(static layer => !layer.IsWords).GroupBy(static layer => layer.Name))
        {
            var picture = draw(same.Key, same.Max(Widest));
            // Widest first, since the picture only shrinks from here on. Drawn 960 pixels wide for
            // one layer, it is halved once to 480 for a layer that needs 300, and stops there
            // because 480 is less than twice 300.
            foreach (var layer in same.OrderByDescending(Widest))
            {
                while (picture.Width >= Widest(layer) * 2)
                    picture = Halved(picture);
                pictures.Add(layer, picture);
            }
        }
    }

    static float Widest(MovieLayer layer) => layer.Size * layer.Scale.Max() * Scale;

    /// <summary>To look for the right size in each frame anew would take longer than all else about it.</summary>
    static SKImage Halved(SKImage image)
    {
        using var surface = SKSurface.Create(image.Info with { Width = image.Width / 2, Height = image.Height / 2 });
        surface.Canvas.Clear(SKColors.Transparent);
        surface.Canvas.DrawImage(image, SKRect.Create(image.Width / 2, image.Height / 2), new SKSamplingOptions(SKFilterMode.Linear));
        return surface.Snapshot();
    }

    public byte[] Render()
    {
        // A part of a frame at the end is dropped: 2.55 seconds give 76 frames. Each call fills
        // only its own slot, so the order holds however the threads finish.
        var frames = new byte[(int)(movie.Seconds * Movie.Rate)][];
        Parallel.For(0, frames.Length, i => frames[i] = Frame(i));
        var file = new MemoryStream();
        AviFile.Write(file, Movie.Width, Movie.Height, Movie.Rate, frames);
        return file.ToArray();
    }

    byte[] Frame(int number)
    {
        double time = (double)number / Movie.Rate;
        using var surface = SKSurface.Create(new SKImageInfo(Movie.Width, Movie.Height, SKColorType.Rgba8888, SKAlphaType.Opaque));
        var canvas = surface.Canvas;
        canvas.Clear(new SKColor(5, 7, 12));
        foreach (var layer in movie.Layers)
        {
            // The smooth line can swing past its values: a track of 0, 1, 1 reaches 1.0625 at
            // three quarters of its time, which would no longer fit the byte that the alpha
            // becomes.
            float alpha = Math.Clamp(layer.At(layer.Alpha, time), 0, 1);
            // The end is left out, so where one layer ends at 2 and another starts at 2, frame 59
            // shows the first and frame 60 the second, never both.
            if (time < layer.From || time >= layer.To || alpha <= 0)
                continue;
            canvas.Save();
            // The canvas counts y downwards and turns clockwise, hence the minus signs here and
            // below. Moving comes before turning and scaling, so both happen around the layer's
            // own middle; an x of 320 puts that at 480 + 240 = 720.
            canvas.Translate(Movie.Width / 2f + layer.At(layer.X, time) * Scale, Movie.Height / 2f - layer.At(layer.Y, time) * Scale);
            canvas.RotateDegrees(-layer.At(layer.Turn, time));
            canvas.Scale(layer.At(layer.Scale, time) * Scale);
            if (layer.IsWords)
                Words(canvas, layer, alpha);
            else
                Picture(canvas, pictures[layer], layer.Size, alpha);
            canvas.Restore();
        }
        using var image = surface.Snapshot();
        using var data = image.Encode(SKEncodedImageFormat.Jpeg, 82);
        return data.ToArray();
    }

    static void Picture(SKCanvas canvas, SKImage image, float width, float alpha)
    {
        float height = width * image.Height / image.Width;
        // Linear filtering alone skips pixels when an image shrinks much, so mipmaps step in below
        // 0.6 of its width: 960 pixels shown at 480 use them, at 600 they don't.
        bool isSmall = canvas.TotalMatrix.ScaleX * width < image.Width * 0.6f;
        using var paint = new SKPaint { Color = SKColors.White.WithAlpha((byte)(alpha * 255)) };
        canvas.DrawImage(image, SKRect.Create(-width / 2, -height / 2, width, height),
            new SKSamplingOptions(SKFilterMode.Linear, isSmall ? SKMipmapMode.Linear : SKMipmapMode.None), paint);
    }

    void Words(SKCanvas canvas, MovieLayer layer, float alpha)
    {
        using var font = new SKFont(letters, layer.Size) { Subpixel = true };
        using var shadow = new SKPaint
        {
            Color = new SKColor(5, 7, 12, (byte)(alpha * 220)), IsAntialias = true,
            Style = SKPaintStyle.StrokeAndFill, StrokeWidth = layer.Size / 10
        };
        using var gold = new SKPaint { IsAntialias = true, Color = SKColors.White.WithAlpha((byte)(alpha * 255)) };
        gold.Shader = SKShader.CreateLinearGradient(new SKPoint(0, -layer.Size * 0.7f), default,
            [new SKColor(0xFFF6E3A8), new SKColor(0xFFB98C3A)], SKShaderTileMode.Clamp);
        // The baseline lies below the origin to bring the letters' middle near it, 14 units for
        // size 40. The dark, widened letters go first so that the gold covers all but their rim.
        canvas.DrawText(layer.Name, 0, layer.Size * 0.35f, SKTextAlign.Center, font, shadow);
        // The gradient's points are relative to the origin, so that moves to the baseline: light
        // at 0.7 of the size above it, dark on it. Frame's Restore undoes the move.
        canvas.Translate(0, layer.Size * 0.35f);
        canvas.DrawText(layer.Name, 0, 0, SKTextAlign.Center, font, gold);
    }

    public void Dispose()
    {
        // Layers of one name may share an image, which must be freed just once.
        foreach (var image in pictures.Values.Distinct())
            image.Dispose();
        letters.Dispose();
    }
}
