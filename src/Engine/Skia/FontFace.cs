using System.Buffers.Binary;
using SkiaSharp;

namespace Qov.Engine;

/// <summary>One font file: which glyph draws a character, how wide it is, and its outline.</summary>
sealed class FontFace
{
    const uint KernTable = 'k' << 24 | 'e' << 16 | 'r' << 8 | 'n';

    readonly SKTypeface typeface;
    readonly SKFont unitFont, drawnFont;
    /// <summary>Whatever a player reads has room: no frame of a fight makes the table larger.</summary>
    readonly Dictionary<int, (ushort Id, float Advance)> glyphs = new(2048);
    readonly Dictionary<uint, float> kerning = [];

    public FontFace(ReadOnlySpan<byte> file)
    {
        // Only what is loaded from bytes is the same on every system.
        typeface = SKTypeface.FromData(SKData.CreateCopy(file)) ?? throw new InvalidDataException("This is no font file that can be read.");
        unitFont = new SKFont(typeface, typeface.UnitsPerEm) { Hinting = SKFontHinting.None, LinearMetrics = true, Subpixel = true };
        drawnFont = new SKFont(typeface) { Hinting = SKFontHinting.None, LinearMetrics = true, Subpixel = true };
        ReadKerning();
    }

    /// <summary>Its glyph for a character with the width for size 1; false if the file has none.</summary>
    public bool TryFind(int character, out ushort id, out float advance)
    {
        if (!glyphs.TryGetValue(character, out (ushort Id, float Advance) found))
        {
            found.Id = unitFont.GetGlyph(character);
            found.Advance = Advance(found.Id);
            glyphs.Add(character, found);
        }
        (id, advance) = found;
        return id != 0;
    }

    /// <summary>How much closer (negative) two glyphs stand than their widths say, for size 1.</summary>
    public float Kerning(ushort left, ushort right) => kerning.GetValueOrDefault((uint)left << 16 | right);

    /// <summary>The outline for a size in pixels, shifted right by part of a pixel; nothing for a space.</summary>
    public SKPath? Outline(ushort id, float size, float shift)
    {
        drawnFont.Size = size;
        SKPath? path = drawnFont.GetGlyphPath(id);
        if (path == null || path.IsEmpty)
            return null;
        path.Transform(SKMatrix.CreateTranslation(shift, 0));
        return path;
    }

    float Advance(ushort id)
    {
        Span<float> width = stackalloc float[1];
        unitFont.GetGlyphWidths([id], width, []);
        return width[0] / typeface.UnitsPerEm;
    }

    void ReadKerning()
    {
        // Version, count of tables, then one of them: version, length, coverage, count of pairs, 6 bytes of search help.
        if (!typeface.TryGetTableData(KernTable, out byte[]? table) || table == null || table.Length < 18)
            return;
        int count = BinaryPrimitives.ReadUInt16BigEndian(table.AsSpan(10));
        for (int at = 18; count > 0 && at + 6 <= table.Length; at += 6, count--)
            kerning[BinaryPrimitives.ReadUInt32BigEndian(table.AsSpan(at))] =
                BinaryPrimitives.ReadInt16BigEndian(table.AsSpan(at + 4)) / (float)typeface.UnitsPerEm;
    }
}
