using System.Numerics;
using System.Runtime.InteropServices;

namespace Qov.Engine;

/// <summary>
/// Draws pictures, text and boxes, back to front. Everything is placed in units of <see cref="Transform"/>, y downwards;
/// it is collected and reaches the target at the end, in a few calls.
/// </summary>
/// <param name="device">Draws it.</param>
/// <param name="draws">False for one that only collects, for somebody who wants to look at what would be drawn.</param>
public sealed class QuadBatch(GraphicsDevice device, bool draws = true)
{
    const float LargestGlyph = 256;

    readonly List<QuadRun> runs = [];
    readonly Stack<(Rect Area, SoftEnds Ends)> clips = new();
    Quad[] quads = new Quad[1024];
    int count;
    Rect? clip;
    SoftEnds ends;

    /// <summary>From units to pixels of the target.</summary>
    public Matrix3x2 Transform { get; set; } = Matrix3x2.Identity;

    /// <summary>The opacity of all that follows.</summary>
    public float Alpha { get; set; } = 1;

    /// <summary>
    /// Pixels a unit for what stands still. Text of this scale is drawn for exactly these pixels; while it grows or shrinks
    /// by a little, as in an animation, the same glyphs are stretched.
    /// </summary>
    public float PixelsPerUnit { get; private set; } = 1;

    /// <summary>What waits to be drawn.</summary>
    internal ReadOnlySpan<Quad> Waiting => quads.AsSpan(0, count);

    internal List<QuadRun> Runs => runs;

    /// <summary>Nothing since the beginning had to be drawn early, to make room for more letters: all of it still waits.</summary>
    internal bool IsWhole { get; private set; }

    /// <summary>Begins to draw into the device's present target.</summary>
    public void Begin(float pixelsPerUnit = 1)
    {
        PixelsPerUnit = pixelsPerUnit;
        Transform = Matrix3x2.CreateScale(pixelsPerUnit);
        Alpha = 1;
        IsWhole = true;
        clips.Clear();
        clip = null;
        ends = default;
    }

    public void End() => Flush();

    /// <summary>
    /// Cuts off what follows at this rectangle, inside the ones that are set already. A turned one cuts at the upright rectangle around it.
    /// </summary>
    /// <param name="area">In units.</param>
    /// <param name="softTop">The length over which it fades out there, in units.</param>
    /// <param name="softBottom">The same below.</param>
    public void PushClip(Rect area, float softTop = 0, float softBottom = 0)
    {
        var pixels = area.Transformed(Transform);
        pixels = Rect.FromEdges(MathF.Round(pixels.Left), MathF.Round(pixels.Top), MathF.Round(pixels.Right), MathF.Round(pixels.Bottom));
        if (softTop > 0 || softBottom > 0)
        {
            float scale = ScaleOf(Transform);
            ends = new(pixels.Top, softTop * scale, pixels.Bottom, softBottom * scale);
        }
        pixels = pixels.Intersect(clip ?? new Rect(0, 0, device.Width, device.Height));
        clips.Push((pixels, ends));
        clip = pixels;
    }

    public void PopClip()
    {
        clips.Pop();
        clip = clips.Count > 0 ? clips.Peek().Area : null;
        ends = clips.Count > 0 ? clips.Peek().Ends : default;
    }

    /// <summary>Draws a sprite, stretched between its borders if it has some; of a gauge only the filled part.</summary>
    public void Draw(Sprite sprite, Rect area, in Paint paint, Fill fill = Fill.Whole, float amount = 1)
    {
        amount = float.IsNaN(amount) ? 0 : Math.Clamp(amount, 0, 1);
        var shown = fill switch
        {
            Fill.FromLeft => area with { Width = area.Width * amount },
            Fill.FromRight => area with { X = area.X + area.Width * (1 - amount), Width = area.Width * amount },
            Fill.FromTop => area with { Height = area.Height * amount },
            Fill.FromBottom => area with { Y = area.Y + area.Height * (1 - amount), Height = area.Height * amount },
            _ => area,
        };
        if (fill >= Fill.Clockwise && amount < 1)
            AddSector(sprite, area, paint, fill == Fill.CounterClockwise, amount);
        else if (sprite.IsSliced)
            AddSlices(sprite, area, shown, paint);
        else
            AddPicture(sprite.Texture, area, sprite.Part, area, shown, paint);
    }

    /// <summary>
    /// Draws a texture or a part of it, given as shares of its size. A part that reaches beyond the picture repeats it.
    /// </summary>
    public void Draw(Texture texture, Rect area, in Paint paint, Rect? part = null)
    {
        var uv = part ?? new Rect(0, 0, 1, 1);
        int firstColumn = (int)MathF.Floor(uv.X), lastColumn = (int)MathF.Ceiling(uv.Right) - 1;
        int firstRow = (int)MathF.Floor(uv.Y), lastRow = (int)MathF.Ceiling(uv.Bottom) - 1;
        if (uv.IsEmpty)
            return;
        var size = new Vector2(texture.Width, texture.Height);
        var scale = area.Size / uv.Size;
        for (int row = firstRow; row <= lastRow; row++)
            for (int column = firstColumn; column <= lastColumn; column++)
            {
                var tile = new Rect(area.X + (column - uv.X) * scale.X, area.Y + (row - uv.Y) * scale.Y, scale.X, scale.Y);
                AddPicture(texture, tile, new Rect(0, 0, size.X, size.Y), area, tile.Intersect(area), paint);
            }
    }

    /// <summary>A rectangle with round corners, sharp or soft edges, and a line inside its edge if the paint has one.</summary>
    public void DrawBox(Rect area, in Paint paint, float radius = 0, float softness = 0)
    {
        float scale = ScaleOf(Transform);
        float sharp = radius > 0 ? 0.5f / scale : 0, edge = softness > 0 ? softness : sharp;
        var outer = area.Inset(-edge);
        ref Quad quad = ref Add(QuadKind.Box, null, outer, paint, outer);
        quad.OutlineColor = Packed(paint.OutlineColor);
        quad.A = Byte(radius * scale);
        quad.B = Byte(edge * scale * 2);
        quad.C = Byte(paint.Outline * scale * 8);
    }

    /// <summary>Draws a text with its upper left corner at a point. Its colour tags win over the colour of the paint.</summary>
    public void Draw(TextLayout text, Vector2 at, in Paint paint)
    {
        var transform = Transform;
        float scale = ScaleOf(transform);
        if (!(scale > 0.001f))
            return;
        float ratio = scale / PixelsPerUnit;
        bool stands = transform is { M12: 0, M21: 0 } && MathF.Abs(ratio - 1) < 0.001f;
        // Far from the resting scale new glyphs are drawn, but only for a few steps on the way.
        float drawn = ratio is > 0.8f and < 1.15f ? PixelsPerUnit : PixelsPerUnit * MathF.Pow(2, MathF.Ceiling(MathF.Log2(ratio) * 3) / 3);
        drawn = Math.Min(drawn, LargestGlyph / text.Size);
        float size = text.Size * drawn;
        Vector2 right = new Vector2(transform.M11, transform.M12) / drawn, down = new Vector2(transform.M21, transform.M22) / drawn;
        uint outline = paint.Outline > 0 ? Packed(paint.OutlineColor) : 0;
        uint color = Packed(paint.Color);
        var glyphs = text.Glyphs;

        foreach (var line in text.Lines)
            foreach (ref readonly PlacedGlyph glyph in glyphs.Slice(line.FirstGlyph, line.GlyphCount))
            {
                if (glyph.IsSpace)
                    continue;
                var pen = Vector2.Transform(at + new Vector2(line.X + glyph.X, line.Baseline), transform);
                int shift = 0;
                if (stands)
                {
                    // Lines stand on whole pixels; small letters keep their distances to a quarter of one.
                    float x = size < 48 ? MathF.Floor(pen.X * 4 + 0.5f) / 4 : MathF.Round(pen.X);
                    pen = new Vector2(MathF.Floor(x), MathF.Round(pen.Y));
                    shift = (int)((x - pen.X) * 4);
                }
                GlyphCell cell;
                while (!device.Glyphs.TryFind(glyph.Face, glyph.Id, size, shift, paint.Outline * drawn, out cell))
                    Flush();
                if (cell.Width == 0)
                    continue;

                ref Quad quad = ref Add(QuadKind.Glyph, null);
                quad.Origin = pen + right * cell.Left + down * cell.Top;
                quad.AxisX = right * cell.Width;
                quad.AxisY = down * cell.Height;
                const float Whole = 65535f / GlyphAtlas.Size;
                quad.Left = (ushort)(cell.X * Whole + 0.5f);
                quad.Top = (ushort)(cell.Y * Whole + 0.5f);
                quad.Right = (ushort)((cell.X + cell.Width) * Whole + 0.5f);
                quad.Bottom = (ushort)((cell.Y + cell.Height) * Whole + 0.5f);
                quad.OutlineColor = outline;
                quad.Light = paint.IsLight ? (byte)255 : (byte)0;
                if (glyph.Tint != 0)
                    quad.Color = quad.BottomColor = Packed(Color.FromRgba(glyph.Tint) is var tint
                        ? tint with { A = tint.A * paint.Color.A } : default);
                else if (paint.Bottom is { } bottom)
                {
                    // The gradient belongs to the line: from the height of capitals down to the baseline.
                    quad.Color = Packed(Color.Lerp(paint.Color, bottom, 1 + cell.Top / (0.75f * size)));
                    quad.BottomColor = Packed(Color.Lerp(paint.Color, bottom, 1 + (cell.Top + cell.Height) / (0.75f * size)));
                }
                else
                    quad.Color = quad.BottomColor = color;
            }
    }

    void AddSlices(Sprite sprite, Rect area, Rect shown, in Paint paint)
    {
        var border = sprite.Border;
        var part = sprite.Part;
        // Borders shrink together where there is no room for them.
        float unit = 1 / sprite.PixelsPerUnit;
        float fitX = Math.Min(unit, area.Width / Math.Max(border.Left + border.Right, 1e-6f));
        float fitY = Math.Min(unit, area.Height / Math.Max(border.Top + border.Bottom, 1e-6f));
        float fit = Math.Min(fitX, fitY);
        Span<float> xs = [area.X, area.X + border.Left * fit, area.Right - border.Right * fit, area.Right];
        Span<float> ys = [area.Y, area.Y + border.Top * fit, area.Bottom - border.Bottom * fit, area.Bottom];
        Span<float> us = [part.X, part.X + border.Left, part.Right - border.Right, part.Right];
        Span<float> vs = [part.Y, part.Y + border.Top, part.Bottom - border.Bottom, part.Bottom];
        for (int row = 0; row < 3; row++)
            for (int column = 0; column < 3; column++)
                AddPicture(sprite.Texture, Rect.FromEdges(xs[column], ys[row], xs[column + 1], ys[row + 1]),
                    Rect.FromEdges(us[column], vs[row], us[column + 1], vs[row + 1]), area, shown, paint);
    }

    /// <summary>
    /// Draws the part of the texture over the rectangle, but only where it is to be shown; the gradient runs over the whole.
    /// </summary>
    void AddPicture(Texture texture, Rect over, Rect part, Rect whole, Rect shown, in Paint paint)
    {
        var seen = over.Intersect(shown);
        if (seen.IsEmpty || part.IsEmpty)
            return;
        var scale = part.Size / over.Size;
        float left = part.X + (seen.X - over.X) * scale.X, top = part.Y + (seen.Y - over.Y) * scale.Y;
        ref Quad quad = ref Add(QuadKind.Picture, texture, seen, paint, whole);
        SetPart(ref quad, texture, new Rect(left, top, seen.Width * scale.X, seen.Height * scale.Y));
    }

    void AddSector(Sprite sprite, Rect area, in Paint paint, bool counter, float amount)
    {
        if (amount <= 0)
            return;
        ref Quad quad = ref Add(QuadKind.Sector, sprite.Texture, area, paint, area);
        SetPart(ref quad, sprite.Texture, sprite.Part);
        int share = (int)(amount * 65535);
        quad.A = (byte)(share >> 8);
        quad.B = (byte)share;
        quad.C = counter ? (byte)255 : (byte)0;
    }

    static void SetPart(ref Quad quad, Texture texture, Rect part)
    {
        float x = 65535f / texture.Width, y = 65535f / texture.Height;
        quad.Left = (ushort)(part.Left * x + 0.5f);
        quad.Top = (ushort)(part.Top * y + 0.5f);
        quad.Right = (ushort)Math.Min(65535, part.Right * x + 0.5f);
        quad.Bottom = (ushort)Math.Min(65535, part.Bottom * y + 0.5f);
    }

    ref Quad Add(QuadKind kind, Texture? texture, Rect area, in Paint paint, Rect gradient)
    {
        ref Quad quad = ref Add(kind, texture);
        quad.Origin = Vector2.Transform(area.Position, Transform);
        quad.AxisX = new Vector2(Transform.M11, Transform.M12) * area.Width;
        quad.AxisY = new Vector2(Transform.M21, Transform.M22) * area.Height;
        quad.Light = paint.IsLight ? (byte)255 : (byte)0;
        if (paint.Bottom is { } bottom)
        {
            quad.Color = Packed(Color.Lerp(paint.Color, bottom, (area.Top - gradient.Top) / gradient.Height));
            quad.BottomColor = Packed(Color.Lerp(paint.Color, bottom, (area.Bottom - gradient.Top) / gradient.Height));
        }
        else
            quad.Color = quad.BottomColor = Packed(paint.Color);
        return ref quad;
    }

    ref Quad Add(QuadKind kind, Texture? texture)
    {
        if (count == quads.Length)
            Array.Resize(ref quads, count * 2);
        var all = CollectionsMarshal.AsSpan(runs);
        if (all.Length > 0 && all[^1] is var last && last.Kind == kind && last.Texture == texture && last.Clip == clip
            && last.Ends == ends)
            all[^1] = last with { Count = last.Count + 1 };
        else
            runs.Add(new QuadRun(kind, texture, clip, ends, count, 1));
        ref Quad quad = ref quads[count++];
        quad = default;
        return ref quad;
    }

    uint Packed(Color color) => color.WithAlpha(color.A * Alpha).Packed;

    static byte Byte(float value) => (byte)Math.Clamp(value + 0.5f, 0, 255);

    static float ScaleOf(in Matrix3x2 transform) => MathF.Sqrt(MathF.Abs(transform.GetDeterminant()));

    void Flush()
    {
        if (count > 0 && draws)
            device.Quads.Draw(quads.AsSpan(0, count), runs);
        device.Glyphs.EndUse();
        runs.Clear();
        count = 0;
        IsWhole = false;
    }
}
