using System.Globalization;
using System.Text;

namespace Qov.Engine;

/// <summary>What text is written in: a font file, and another for the characters that it lacks.</summary>
public sealed class Font
{
    const int Box = '□';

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

    /// <summary>A character that no file has is shown as a box, unless it is one that nobody sees.</summary>
    internal FontGlyph Find(int character)
    {
        for (Font? font = this; font != null; font = font.fallback)
            if (font.face.TryFind(character, out ushort id, out float advance))
                return new FontGlyph(font.face, id, advance);
        return character == Box || IsUnseen(character) ? new FontGlyph(face, 0, 0) : Find(Box);
    }

    /// <summary>Controls, joiners, and what only changes the sign before it.</summary>
    static bool IsUnseen(int character) => !Rune.TryCreate(character, out var rune) || Rune.GetUnicodeCategory(rune)
        is UnicodeCategory.Control or UnicodeCategory.Format or UnicodeCategory.NonSpacingMark or UnicodeCategory.EnclosingMark;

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
