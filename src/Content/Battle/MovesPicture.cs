/*
 * Paints one clip as a PNG strip: a column for each moment, and in two rows the same moment seen
 * from two angles. Save reads clips and figures through one ContentSource, whose problems are
 * printed before anything is painted. If the clip or its figure is missing, it says which and
 * returns 1 without writing a file; otherwise it writes the picture and returns 0.
 */
using System.Numerics;
using Qov.Engine;
using SkiaSharp;

namespace Qov.Content;

/// <summary>Moments of a clip on one picture, from the side and from before, with the boxes of its blows: <c>content moves out.png
/// 4000/SKILL_01</c>.</summary>
static class MovesPicture
{
    const int Moments = 8, Width = 250, Height = 300;
    const float Size = 2.6f;

    public static int Save(ContentOptions options, string name, string output, int moments = Moments)
    {
        var source = new ContentSource(options, new Problems());
        var clips = source.ReadClips();
        // "4000/SKILL_01" gives the figure whose name begins with 4000. A name without a slash
        // falls back to 4000 too, but the clip is still looked up under the whole name.
        string person = name.Contains('/') ? name.Split('/')[0] : "4000";
        var found = clips.Find(clip => clip.clip.Name == name).clip;
        var figure = FigureBook.Read(source.Texts("figures"), source.Problems)
            .Find(figure => figure.Name.StartsWith(person, StringComparison.Ordinal));
        foreach (var problem in source.Problems.All)
            Console.WriteLine(problem);
        if (found is null || figure is null)
        {
            Console.WriteLine(figure is null ? $"there is no figure {person}"
                : $"there is no clip {name}{Problems.Suggest(name, clips.Select(static clip => clip.clip.Name))}");
            return 1;
        }
        var model = FigureFile.Read(figure.Model.Value);
        // Figures smaller than 0.5 are framed as if they were 0.5, so the size never falls below
        // 1.3.
        float size = Size * MathF.Max(0.5f, model.Size);
        using var surface = SKSurface.Create(new SKImageInfo(Width * moments, Height * 2));
        surface.Canvas.Clear(new SKColor(0xFF1A2236));
        using var font = new SKFont { Size = 15 };
        using var white = new SKPaint { Color = SKColors.White };
        using var ground = new SKPaint { Color = new SKColor(0xFF45506E) };
        // The point given to Paint is 0.95 * size / Size high, so the figure's scale cancels out:
        // 0.95 / 2.6 * 300 puts the line about 110 pixels below the middle of each row.
        surface.Canvas.DrawRect(0, Height * 0.5f + 0.95f / Size * Height, Width * moments, 1, ground);
        surface.Canvas.DrawRect(0, Height * 1.5f + 0.95f / Size * Height, Width * moments, 1, ground);
        float follow = found.WayAt(found.Length).Length() > 1.2f ? 0 : 0.5f; // or it would leave the picture
        for (int i = 0; i < moments; i++)
        {
            // A loop ends where it begins, so its end is left out: of 8 moments the last is at 7/8
            // of the length. Other clips show their very end.
            float time = found.Length * i / (found.Loops ? moments : moments - 1);
            for (int row = 0; row < 2; row++)
            {
                var portrait = new Portrait(Width, Height);
                // The ground stands still: one sees how far the figure has gone.
                portrait.Paint(model, found, time, new Vector3(0, 0.95f * size / Size, 0) - found.WayAt(time) * follow * model.Size, size,
                    new Vector2(row == 0 ? 0 : 8, row == 0 ? -90 : 165));
                using var image = portrait.Take();
                surface.Canvas.DrawImage(image, i * Width, row * Height, SKSamplingOptions.Default);
            }
            surface.Canvas.DrawText($"{time:0.00} s", i * Width + 8, 18, SKTextAlign.Left, font, white);
        }
        using var shot = surface.Snapshot();
        using var data = shot.Encode(SKEncodedImageFormat.Png, 100);
        File.WriteAllBytes(output, data.ToArray());
        return 0;
    }
}
