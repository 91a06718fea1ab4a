using System.Globalization;
using System.Text.RegularExpressions;
using Qov.Engine;
using SkiaSharp;
using Svg.Skia;

namespace Qov.Content;

/// <summary>
/// Draws an SVG file as a sprite. The file's size is in units of the design; <c>data-border="24"</c> on its root says how much of
/// its edges never stretches (all sides, or left, top, right, bottom), <c>data-scale="2"</c> how many pixels a unit gets.
/// </summary>
public static partial class PictureMaker
{
    /// <summary>Raised when pictures come out otherwise: all are drawn again.</summary>
    public const int Version = 2;

    /// <summary>Sharp in a window twice as large as the design.</summary>
    const float StandardScale = 2;

    /// <param name="palette">Definitions that every picture may use, such as <c>url(#gold)</c>.</param>
    public static byte[] Make(string svg, string palette = "")
    {
        string root = RootTag().Match(svg).Value;
        float scale = Number(root, "data-scale") is [var given] ? given : StandardScale;
        float[] border = Number(root, "data-border") ?? [0];
        using var image = Draw(svg, palette, _ => scale);
        using var data = Pack(image);
        var edges = border.Length == 4 ? new Border(border[0], border[1], border[2], border[3]) : new Border(border[0]);
        return SpriteFile.Write(data.AsSpan(), new Border(edges.Left * scale, edges.Top * scale, edges.Right * scale,
            edges.Bottom * scale), scale);
    }

    /// <summary>A tenth larger than it could be, in less than half of the time.</summary>
    public static SKData Pack(SKImage image)
    {
        using var pixels = image.PeekPixels();
        return pixels.Encode(new SKPngEncoderOptions(SKPngEncoderFilterFlags.Paeth, zLibLevel: 4))!;
    }

    /// <param name="scaleFor">Pixels for each unit, by the width in units.</param>
    public static SKImage Draw(string svg, string palette, Func<float, float> scaleFor)
    {
        var root = RootTag().Match(svg);
        if (!root.Success)
            throw new InvalidDataException("this is no SVG file");
        if (svg.Contains("<text", StringComparison.Ordinal))
            throw new InvalidDataException("a picture holds no text: fonts differ from machine to machine. Draw letters as paths");
        using var drawing = new SKSvg();
        if (drawing.FromSvg(svg.Insert(root.Index + root.Length, palette)) is not { } picture)
            throw new InvalidDataException("it can't be drawn");
        var bounds = picture.CullRect;
        float scale = scaleFor(bounds.Width);
        using var surface = SKSurface.Create(new SKImageInfo((int)MathF.Ceiling(bounds.Width * scale),
            (int)MathF.Ceiling(bounds.Height * scale), SKColorType.Rgba8888, SKAlphaType.Premul));
        surface.Canvas.Clear(SKColors.Transparent);
        surface.Canvas.Scale(scale);
        surface.Canvas.Translate(-bounds.Left, -bounds.Top);
        surface.Canvas.DrawPicture(picture);
        return surface.Snapshot();
    }

    /// <summary>What stands in the palette's <c>defs</c>.</summary>
    public static string ReadPalette(string svg)
    {
        int start = svg.IndexOf("<defs>", StringComparison.Ordinal), end = svg.LastIndexOf("</defs>", StringComparison.Ordinal);
        return start < 0 || end < start ? "" : svg[start..(end + "</defs>".Length)];
    }

    static float[]? Number(string tag, string attribute)
    {
        int start = tag.IndexOf(attribute + "=\"", StringComparison.Ordinal);
        if (start < 0)
            return null;
        start += attribute.Length + 2;
        return [.. tag[start..tag.IndexOf('"', start)].Split(' ', StringSplitOptions.RemoveEmptyEntries)
            .Select(word => float.Parse(word, CultureInfo.InvariantCulture))];
    }

    [GeneratedRegex("<svg[^>]*>")]
    private static partial Regex RootTag();
}
