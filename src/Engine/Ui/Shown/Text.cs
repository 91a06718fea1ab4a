using System.Numerics;

namespace Qov.Engine;

public enum FontKind : byte { Text, Title }

/// <summary>A text in its area.</summary>
public sealed partial class Text : Graphic, IContent
{
    /// <summary>Longer ones are read as a block.</summary>
    const int MostBalanced = 5;

    readonly TextLayout layout = new() { Align = TextAlign.Center, HasTags = true };
    FontKind font;
    float fontSize = 24, fittedSize, fittedWidth;
    Vector2 fittedTo;
    bool isFitted;
    char[] written = new char[16]; // any number has room, also the first in a fight

    /// <summary>What it says.</summary>
    [Authored]
    public string Value
    {
        get => layout.Text;
        set
        {
            if (layout.Letters.Span.SequenceEqual(value))
                return;
            layout.Text = value ?? "";
            Changed();
        }
    }

    /// <summary>As <see cref="Value"/>, for what changes again and again: it takes no memory.</summary>
    public void Write(ReadOnlySpan<char> value)
    {
        if (layout.Letters.Span.SequenceEqual(value))
            return;
        if (written.Length < value.Length)
            written = new char[value.Length * 2];
        value.CopyTo(written);
        layout.Letters = written.AsMemory(0, value.Length);
        Changed();
    }

    /// <summary>So many letters will take no memory either, when it first says them.</summary>
    public void Expect(int letters)
    {
        if (written.Length < letters)
            written = new char[letters];
        layout.Expect(letters);
    }

    [Authored] public FontKind Font { get => font; set { font = value; Changed(); } }
    [Authored] public float FontSize { get => fontSize; set { fontSize = value; Changed(); } }
    [Authored] public TextAlign Align { get => layout.Align; set => layout.Align = value; }

    /// <summary>Where the lines stand if they are fewer than fit; the start is the top.</summary>
    [Authored] public Align Lines { get; set; }

    /// <summary>Breaks lines that are wider than its area.</summary>
    [Authored] public bool Wraps { get => layout.Wraps; set { layout.Wraps = value; Changed(); } }

    /// <summary>Gets smaller, down to half its size, rather than reach beyond its area.</summary>
    [Authored] public bool Shrinks { get; set; } = true;

    /// <summary>Understands colour tags. Off for whatever a player typed: that is shown as it is.</summary>
    [Authored] public bool HasTags { get => layout.HasTags; set { layout.HasTags = value; Changed(); } }

    /// <summary>From one line to the next, for size 1.</summary>
    [Authored] public float LineHeight { get => layout.LineHeight; set { layout.LineHeight = value; Changed(); } }

    /// <summary>Between any two letters, for size 1.</summary>
    [Authored] public float Spacing { get => layout.Spacing; set { layout.Spacing = value; Changed(); } }

    /// <summary>The width of the line around each letter.</summary>
    [Authored] public float Outline { get; set; }

    [Authored] public Color OutlineColor { get; set; } = Color.Black;

    /// <summary>The colour at the foot of the letters, for a gradient.</summary>
    [Authored] public Color? FootColor { get; set; }

    /// <summary>How wide it would like to be: its longest line, were none broken.</summary>
    public float PreferredWidth => Measured(float.PositiveInfinity).PreferredWidth;

    /// <summary>As high as its lines are at this width, empty ones at the end included.</summary>
    public float PreferredHeight(float width) => Measured(width).Height;

    bool IContent.Stretches => false;

    /// <summary>The index of the character nearest to a point, which is seen from the object's pivot.</summary>
    public int CharacterAt(Vector2 point)
    {
        var lines = LayOut(Area.Size, out var corner);
        return lines.IndexAt(new Vector2(point.X - Area.Min.X, Area.Max.Y - point.Y) - corner);
    }

    /// <summary>Typed text that is to stand inside a text with tags: it can't pass for one.</summary>
    public static string Literal(string typed) => typed.Replace("<", "<\u2060");

    /// <summary>The field that edits it, which draws its caret and marks.</summary>
    internal TextField? Field { get; set; }

    /// <summary>The lines as they stand in an area of this size, and where their upper left corner is.</summary>
    internal TextLayout LayOut(Vector2 size, out Vector2 corner)
    {
        if (!isFitted || fittedTo != size)
        {
            Measured(size.X);
            if (Shrinks && Field is null)
                Shrink(size);
            isFitted = true;
            fittedTo = size;
            fittedSize = layout.Size;
            fittedWidth = Balanced(size.X);
        }
        layout.Width = fittedWidth;
        layout.Size = fittedSize;
        float left = size.Y - layout.Height;
        corner = new Vector2((size.X - fittedWidth) / 2, Lines switch { Engine.Align.Start => 0, Engine.Align.End => left, _ => left / 2 });
        return layout;
    }

    void Shrink(Vector2 size)
    {
        float least = fontSize / 2;
        while (layout.Size > least && (Wraps ? layout.Lines.Length > 1
            && layout.Height > size.Y + 1 : layout.PreferredWidth > size.X + 0.5f))
            layout.Size = Math.Max(least, layout.Size * 0.95f);
    }

    /// <summary>The least width that takes as many lines, if they are centred: no word stands alone on the last one.</summary>
    float Balanced(float width)
    {
        int lines = layout.Lines.Length;
        if (Align != TextAlign.Center || !Wraps || Field is not null || lines is < 2 or > MostBalanced)
            return width;
        float least = width / 2, most = width;
        while (most - least > 4)
        {
            layout.Width = (least + most) / 2;
            if (layout.Lines.Length == lines && !layout.CutsWords)
                most = layout.Width;
            else
                least = layout.Width;
        }
        return most;
    }

    TextLayout Measured(float width)
    {
        layout.Font = font == FontKind.Title ? Engine.Font.Title : Engine.Font.Text;
        layout.Size = fontSize;
        layout.Width = width;
        return layout;
    }

    void Changed()
    {
        isFitted = false;
        ContentChanged();
    }

    protected internal override void Draw(QuadBatch batch, Rect area)
    {
        if (layout.Letters.Length == 0 && Field is null)
            return;
        var lines = LayOut(area.Size, out var corner);
        if (Field is { } field)
        {
            batch.PushClip(area.Inset(-2)); // a long text moves beneath the edges
            corner = field.DrawMarks(batch, lines, corner, area);
        }
        var paint = Paint;
        batch.Draw(lines, corner, paint with
        {
            Outline = Outline,
            OutlineColor = OutlineColor with { A = OutlineColor.A * paint.Color.A },
            Bottom = FootColor * CanvasTree.Tint ?? paint.Bottom
        });
        if (Field is not null)
            batch.PopClip();
    }
}
