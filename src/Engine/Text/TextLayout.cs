using System.Globalization;
using System.Numerics;
using System.Runtime.InteropServices;
using System.Text;

namespace Qov.Engine;

public enum TextAlign { Left, Center, Right }

/// <summary>
/// Where each glyph of a text stands. Needs no display. Change any property, at any time: it is laid out again when
/// it is next asked for something, and reuses its memory. Its origin is the upper left corner of the text.
/// </summary>
public sealed class TextLayout
{
    /// <summary>Capitals and kanji have their middle this far above the baseline, for size 1.</summary>
    const float MiddleAboveBaseline = 0.37f;

    readonly List<PlacedGlyph> glyphs = [];
    readonly List<TextLine> lines = [];
    readonly List<uint> openTints = [];
    bool current, cutsWords;
    float preferredWidth;

    public string Text { get => Letters.ToString(); set => Letters = value.AsMemory(); }

    /// <summary>The text. Set it again when its memory says something else.</summary>
    internal ReadOnlyMemory<char> Letters
    {
        get;
        set
        {
            field = value;
            current = false;
        }
    } = "".AsMemory();

    public Font Font { get; set => Set(ref field, value); } = Font.Text;

    /// <summary>The height of the font, in the unit of everything here.</summary>
    public float Size { get; set => Set(ref field, value); } = 24;

    /// <summary>Lines are broken at this width, if <see cref="Wraps"/>, and aligned in it.</summary>
    public float Width { get; set => Set(ref field, value); } = float.PositiveInfinity;

    public bool Wraps { get; set => Set(ref field, value); } = true;
    public TextAlign Align { get; set => Set(ref field, value); }

    /// <summary>From one line to the next, for size 1.</summary>
    public float LineHeight { get; set => Set(ref field, value); } = 1.3f;

    /// <summary>Between any two letters, for size 1.</summary>
    public float Spacing { get; set => Set(ref field, value); }

    /// <summary>Understands "&lt;color=#RRGGBB&gt;…&lt;/color&gt;". Off for whatever a player typed: that is shown as it is.</summary>
    public bool HasTags { get; set => Set(ref field, value); }

    /// <summary>How wide it would like to be: its longest line, were none broken.</summary>
    public float PreferredWidth => Current.preferredWidth;

    /// <summary>The height of all lines, empty ones at the end included.</summary>
    public float Height => Current.lines.Count * LineHeight * Size;

    /// <summary>A word is wider than the line, and goes on in the next.</summary>
    internal bool CutsWords => Current.cutsWords;

    public ReadOnlySpan<TextLine> Lines => CollectionsMarshal.AsSpan(Current.lines);

    internal ReadOnlySpan<PlacedGlyph> Glyphs => CollectionsMarshal.AsSpan(Current.glyphs);

    internal void Expect(int letters)
    {
        const int Lines = 4;
        glyphs.EnsureCapacity(letters);
        lines.EnsureCapacity(Lines);
    }

    TextLayout Current
    {
        get
        {
            if (!current)
                Build();
            return this;
        }
    }

    /// <summary>The upper end of the caret before the character of this index.</summary>
    public Vector2 CaretAt(int index)
    {
        var line = Lines[LineOf(index)];
        return new Vector2(line.X + OffsetIn(line, index), line.Top);
    }

    /// <summary>The index whose caret is nearest to a point.</summary>
    public int IndexAt(Vector2 point)
    {
        var lines = Lines;
        var line = lines[Math.Clamp((int)(point.Y / (LineHeight * Size)), 0, lines.Length - 1)];
        float x = point.X - line.X;
        var glyphs = Glyphs.Slice(line.FirstGlyph, line.GlyphCount);
        for (int i = 0; i < glyphs.Length; i++)
        {
            float end = i + 1 < glyphs.Length ? glyphs[i + 1].X : line.FullWidth;
            if (x < (glyphs[i].X + end) / 2)
                return glyphs[i].Index;
        }
        return line.End;
    }

    /// <summary>The areas that mark the characters from one index up to another, one a line.</summary>
    public void GetMarks(int start, int end, List<Rect> marks)
    {
        marks.Clear();
        foreach (var line in Lines)
        {
            if (end <= line.Start || start > line.End)
                continue;
            float from = OffsetIn(line, Math.Max(start, line.Start)), to = OffsetIn(line, Math.Min(end, line.End));
            marks.Add(new Rect(line.X + from, line.Top, to - from, LineHeight * Size));
        }
    }

    int LineOf(int index)
    {
        var lines = Lines;
        int line = lines.Length - 1;
        while (line > 0 && lines[line].Start > index)
            line--;
        return line;
    }

    float OffsetIn(TextLine line, int index)
    {
        foreach (var glyph in Glyphs.Slice(line.FirstGlyph, line.GlyphCount))
            if (glyph.Index >= index)
                return glyph.X;
        return line.FullWidth;
    }

    void Set<T>(ref T field, T value)
    {
        if (EqualityComparer<T>.Default.Equals(field, value))
            return;
        field = value;
        current = false;
    }

    void Build()
    {
        var text = Letters.Span;
        current = true;
        glyphs.Clear();
        lines.Clear();
        openTints.Clear();
        preferredWidth = 0;
        float x = 0; // where the next glyph of the line stands
        float before = 0; // the width of the earlier lines of the same paragraph
        int first = 0, start = 0; // of the line: its first glyph and character
        cutsWords = false;
        int breakAt = 0; // the last glyph before which the line may be broken
        int last = 0;
        FontGlyph lastGlyph = default;

        for (int i = 0; i < text.Length;)
        {
            int index = i;
            if (HasTags && text[i] == '<' && ReadTag(ref i))
                continue;
            Rune.DecodeFromUtf16(text[i..], out Rune rune, out int length);
            i += length;
            int character = rune.Value;
            if (character != '\n' && character != '\t'
                && Rune.GetUnicodeCategory(rune) is UnicodeCategory.Control or UnicodeCategory.Format)
                continue;
            if (character == '\n')
            {
                preferredWidth = Math.Max(preferredWidth, before + x);
                EndLine(first, glyphs.Count, start, index, x, x);
                x = 0;
                before = 0;
                first = glyphs.Count;
                start = i;
                last = 0;
                continue;
            }

            var glyph = Font.Find(character == '\t' ? ' ' : character);
            if (last != 0 && glyph.Face == lastGlyph.Face)
                x += glyph.Face.Kerning(lastGlyph.Id, glyph.Id) * Size;
            if (last != 0 && LineBreak.Allows(last, character))
                breakAt = glyphs.Count;
            uint tint = openTints.Count > 0 ? openTints[^1] : 0;
            glyphs.Add(new PlacedGlyph(glyph.Face, glyph.Id, x, index, tint, LineBreak.IsSpace(character)));
            x += (glyph.Advance * (character == '\t' ? 4 : 1) + Spacing) * Size;
            last = character;
            lastGlyph = glyph;

            if (!Wraps || x - Spacing * Size <= Width + 0.01f || LineBreak.IsSpace(character) || glyphs.Count - first < 2)
                continue;
            cutsWords |= breakAt <= first;
            int next = breakAt > first ? breakAt : glyphs.Count - 1;
            float shift = glyphs[next].X;
            EndLine(first, next, start, glyphs[next].Index, ShownWidth(first, next, shift), shift);
            foreach (ref PlacedGlyph moved in CollectionsMarshal.AsSpan(glyphs)[next..])
                moved.X -= shift;
            x -= shift;
            before += shift;
            first = next;
            start = glyphs[next].Index;
        }
        preferredWidth = Math.Max(preferredWidth, before + x);
        EndLine(first, glyphs.Count, start, text.Length, x, x);
        AlignLines();
    }

    void EndLine(int firstGlyph, int endGlyph, int start, int end, float width, float fullWidth)
    {
        float top = lines.Count * LineHeight * Size;
        float baseline = top + (LineHeight / 2 + MiddleAboveBaseline) * Size;
        lines.Add(new TextLine(start, end, firstGlyph, endGlyph - firstGlyph, 0, top, baseline, width, fullWidth));
    }

    /// <summary>Without the spaces at the end, which would push an aligned line aside.</summary>
    float ShownWidth(int first, int end, float fullWidth)
    {
        while (end > first && glyphs[end - 1].IsSpace)
            fullWidth = glyphs[--end].X;
        return fullWidth;
    }

    void AlignLines()
    {
        if (Align == TextAlign.Left)
            return;
        float width = Width;
        if (!float.IsFinite(width))
            width = preferredWidth;
        foreach (ref TextLine line in CollectionsMarshal.AsSpan(lines))
            line = line with { X = (width - line.Width) * (Align == TextAlign.Center ? 0.5f : 1) };
    }

    /// <summary>Steps over a tag if one stands here. What only looks like one is text.</summary>
    bool ReadTag(ref int at)
    {
        const string Open = "<color=", Close = "</color>";
        var rest = Letters.Span[at..];
        if (rest.StartsWith(Close, StringComparison.OrdinalIgnoreCase))
        {
            if (openTints.Count > 0)
                openTints.RemoveAt(openTints.Count - 1);
            at += Close.Length;
            return true;
        }
        int end = rest.IndexOf('>');
        if (end < 0 || !rest.StartsWith(Open, StringComparison.OrdinalIgnoreCase)
            || !Color.TryParse(rest[Open.Length..end].Trim('"'), out Color color))
            return false;
        openTints.Add(color.Rgba);
        at += end + 1;
        return true;
    }
}

/// <summary>One line: its characters from Start up to End, its place, and its width without and with the spaces at its end.</summary>
public readonly record struct TextLine(
    int Start, int End, int FirstGlyph, int GlyphCount, float X, float Top, float Baseline, float Width, float FullWidth);

/// <summary>X counts from the start of the line. A tint of 0 is none.</summary>
record struct PlacedGlyph(FontFace Face, ushort Id, float X, int Index, uint Tint, bool IsSpace);
