namespace Qov.Engine;

/// <summary>What text is written in: a font file, and another for the characters that it lacks.</summary>
public sealed class Font
{
    static readonly Lazy<Font> text = new(() => BuiltIn("NotoSansJP-Medium", null));
    static readonly Lazy<Font> title = new(() => BuiltIn("Cinzel-Medium", Text));

    readonly FontFace face;
    readonly Font? fallback;

    public Font(ReadOnlySpan<byte> file, Font? fallback = null)
    {
        face = new FontFace(file);
        this.fallback = fallback;
    }

    /// <summary>For everything that is read: Latin and Japanese.</summary>
    public static Font Text => text.Value;

    /// <summary>For names of places and screens: Latin as it is cut in stone.</summary>
    public static Font Title => title.Value;

    /// <summary>A character that no file has gets this font's sign for that, an empty box.</summary>
    internal FontGlyph Find(int character)
    {
        for (Font? font = this; font != null; font = font.fallback)
            if (font.face.TryFind(character, out ushort id, out float advance))
                return new FontGlyph(font.face, id, advance);
        face.TryFind(character, out _, out float width);
        return new FontGlyph(face, 0, width);
    }

    static Font BuiltIn(string name, Font? fallback)
    {
        using var stream = typeof(Font).Assembly.GetManifestResourceStream(name + ".ttf")!;
        byte[] file = new byte[stream.Length];
        stream.ReadExactly(file);
        return new Font(file, fallback);
    }
}

/// <summary>A glyph with its width for size 1.</summary>
readonly record struct FontGlyph(FontFace Face, ushort Id, float Advance);
