using SkiaSharp;

namespace Qov.Engine;

/// <summary>
/// Glyphs as they were last drawn, in one picture of two bytes a pixel: the glyph, and the glyph with its outline.
/// It is cut into bands; when all are full, the one that was not used for longest is emptied.
/// </summary>
sealed class GlyphAtlas
{
    public const int Size = 2048;
    const int BandHeight = 512, Gap = 1;

    readonly Dictionary<ulong, GlyphCell> cells = [];
    readonly Band[] bands = [.. Enumerable.Range(0, Size / BandHeight).Select(i => new Band(i * BandHeight))];
    readonly Dictionary<FontFace, ulong> faces = [];
    readonly SKPaint fill = new() { IsAntialias = true };
    readonly SKPaint stroke = new() { IsAntialias = true, Style = SKPaintStyle.StrokeAndFill, StrokeJoin = SKStrokeJoin.Round };
    SKBitmap scratch = new(new SKImageInfo(256, 256, SKColorType.Alpha8));
    SKCanvas canvas;
    Band current;
    int use = 1;

    public GlyphAtlas()
    {
        current = bands[0];
        canvas = new(scratch);
    }

    public byte[] Pixels { get; } = new byte[Size * Size * 2];

    /// <summary>The rows that were painted since they were last copied to the graphics memory.</summary>
    public (int From, int To) Changed { get; set; } = (0, Size);

    /// <summary>Everything handed out so far has been drawn: its place may be used again.</summary>
    public void EndUse() => use++;

    /// <summary>
    /// Finds or paints a glyph, for a size and an outline in pixels and a shift of so many quarters of a pixel. False means that
    /// the atlas is full of glyphs that are still to be drawn.
    /// </summary>
    public bool TryFind(FontFace face, ushort glyph, float size, int shift, float outline, out GlyphCell cell)
    {
        if (!faces.TryGetValue(face, out ulong number))
            faces.Add(face, number = (ulong)faces.Count);
        uint size16 = (uint)(size * 16 + 0.5f), outline8 = (uint)(outline * 8 + 0.5f);
        ulong key = number << 52 | (ulong)glyph << 36 | (ulong)size16 << 16 | outline8 << 2 | (uint)shift;
        if (cells.TryGetValue(key, out cell))
        {
            if (cell.Width > 0)
                bands[cell.Y / BandHeight].LastUse = use;
            return true;
        }
        return TryPaint(key, face.Outline(glyph, size16 / 16f, shift / 4f), outline8 / 8f, out cell);
    }

    bool TryPaint(ulong key, SKPath? path, float outline, out GlyphCell cell)
    {
        cell = default;
        if (path != null)
        {
            var bounds = path.TightBounds;
            int left = (int)MathF.Floor(bounds.Left - outline), top = (int)MathF.Floor(bounds.Top - outline);
            int width = (int)MathF.Ceiling(bounds.Right + outline) - left, height = (int)MathF.Ceiling(bounds.Bottom + outline) - top;
            if (!TryPlace(width + Gap, height + Gap, out int x, out int y))
                return false;
            cell = new GlyphCell((ushort)x, (ushort)y, (ushort)width, (ushort)height, (short)left, (short)top);
            Paint(path, fill, cell, 0);
            stroke.StrokeWidth = outline * 2;
            Paint(path, outline > 0 ? stroke : fill, cell, 1);
            Changed = (Math.Min(Changed.From, y), Math.Max(Changed.To, y + height));
            path.Dispose();
        }
        current.Keys.Add(key);
        cells.Add(key, cell);
        return true;
    }

    bool TryPlace(int width, int height, out int x, out int y)
    {
        if (current.TryPlace(width, height, out x, out y))
        {
            current.LastUse = use;
            return true;
        }
        var oldest = bands.MinBy(band => band.LastUse)!;
        if (oldest.LastUse == use)
            return false;
        foreach (ulong key in oldest.Keys)
            cells.Remove(key);
        oldest.Clear();
        current = oldest;
        current.LastUse = use;
        return current.TryPlace(width, height, out x, out y);
    }

    unsafe void Paint(SKPath path, SKPaint paint, GlyphCell cell, int channel)
    {
        if (scratch.Width < cell.Width || scratch.Height < cell.Height)
        {
            canvas.Dispose();
            scratch = new SKBitmap(new SKImageInfo(Math.Max(scratch.Width, cell.Width), Math.Max(scratch.Height, cell.Height),
                SKColorType.Alpha8));
            canvas = new(scratch);
        }
        scratch.Erase(SKColor.Empty);
        canvas.ResetMatrix();
        canvas.Translate(-cell.Left, -cell.Top);
        canvas.DrawPath(path, paint);
        for (int row = 0; row < cell.Height; row++)
        {
            byte* from = (byte*)scratch.GetPixels() + row * scratch.RowBytes;
            var to = Pixels.AsSpan(((cell.Y + row) * Size + cell.X) * 2 + channel);
            for (int column = 0; column < cell.Width; column++)
                to[column * 2] = from[column];
        }
    }

    /// <summary>Rows of cells of like height.</summary>
    sealed class Band(int top)
    {
        readonly List<(int Y, int Height, int X)> shelves = [];
        int used;

        public List<ulong> Keys { get; } = [];
        public int LastUse { get; set; }

        public bool TryPlace(int width, int height, out int x, out int y)
        {
            for (int i = 0; i < shelves.Count; i++)
            {
                (int shelfY, int shelfHeight, int shelfX) = shelves[i];
                if (height > shelfHeight || height < shelfHeight * 3 / 4 || shelfX + width > Size)
                    continue;
                x = shelfX;
                y = shelfY;
                shelves[i] = (shelfY, shelfHeight, shelfX + width);
                return true;
            }
            x = 0;
            y = top + used;
            int room = Math.Min((height + 7) / 8 * 8, BandHeight - used);
            if (height > room || width > Size)
                return false;
            shelves.Add((y, room, width));
            used += room;
            return true;
        }

        public void Clear()
        {
            shelves.Clear();
            Keys.Clear();
            used = 0;
        }
    }
}

/// <summary>A glyph's place in the atlas, and where its upper left corner lies from the point where it is written.</summary>
readonly record struct GlyphCell(ushort X, ushort Y, ushort Width, ushort Height, short Left, short Top);
