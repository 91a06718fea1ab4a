/*
 * Joins a TextEdit, which holds the text, caret and selection, to pointer, focus and key events
 * and to a label that shows the result. A press or a tab reaches BeginEdit, which takes the focus;
 * while the field has it, OnKey changes the edit and Follow refreshes the label and raises
 * Changed. Holding the focus is the whole state of editing, so the closing work sits in
 * OnFocusLost. DrawMarks leaves behind the scroll and the layout of the last drawing, which
 * IndexAt and StepLine need to turn places into indexes.
 */
using System.Numerics;

namespace Qov.Engine;

public enum FieldKind : byte
{
    Any,
    Digits,

    /// <summary>Letters and digits of plain Latin, as codes and passwords have them.</summary>
    Code,

    /// <summary>Shown as dots.</summary>
    Password,
}

/// <summary>
/// A text that the player types. A press on it begins the editing; enter, escape or a press elsewhere ends it, and tab goes on to the field
/// beside it.
/// </summary>
public partial class TextField : Widget, IPointerClick, IDragBegin, IDrag, IFocus
{
    const float CaretWidth = 2, BlinkTime = 0.5f;

    static readonly Color marked = Color.FromRgba(0x4A8DFF80);

    readonly TextEdit edit = new();
    readonly List<Rect> marks = [];
    /// <summary>
    /// Not yet part of the edit: Value and Changed know nothing of it until a Text event brings the
    /// final letters.
    /// </summary>
    string composition = "";
    /// <summary>
    /// Counts from the start of the composition, not of the text.
    /// </summary>
    int compositionCaret;
    double caretSince;
    Vector2 scroll;
    (TextLayout Lines, Vector2 Corner)? drawn;

    /// <summary>Each change of the text, typed or set by code.</summary>
    public event Action<string>? Changed;

    /// <summary>The editing has ended.</summary>
    public event Action<string>? Ended;

    /// <summary>Shows the text.</summary>
    [Authored] public Text? Label { get; set; }

    /// <summary>Shown while the field is empty.</summary>
    [Authored] public Text? Placeholder { get; set; }

    /// <summary>The most letters; 0 is no limit.</summary>
    [Authored] public int Limit { get => edit.Limit; set => edit.Limit = value; }

    [Authored] public FieldKind Kind { get; set; }

    /// <summary>Enter begins a new line.</summary>
    [Authored] public bool HasLines { get => edit.MayBreakLines; set => edit.MayBreakLines = value; }

    public bool IsEditing => PointerEvents.Focus == this;

    [Authored]
    public string Value
    {
        get => edit.Text;
        // SetText filters like typing does, so the result may be shorter than the value given.
        // With a Limit of 2 and "ab" in the field, setting "abc" gives "ab" again and Changed
        // stays silent.
        set
        {
            string old = edit.Text;
            edit.SetText(value ?? "");
            Follow(old);
        }
    }

    protected internal override void OnCreate()
    {
        base.OnCreate();
        Object.NeedArea().Clips = true;
        // Kind is read anew for each letter, so a later change of it holds for what is typed next
        // but leaves the present text alone.
        edit.Allows = letter => Kind switch
        {
            FieldKind.Digits => char.IsAsciiDigit(letter),
            FieldKind.Code => char.IsAsciiLetterOrDigit(letter),
            _ => true,
        };
        if (Label is not null)
        {
            Label.Field = this;
            Label.HasTags = false;
            Label.Wraps = HasLines;
        }
        ShowText();
    }

    protected internal override void OnDisabled() => EndEdit();

    public override void OnPointerDown(PointerEvent e)
    {
        base.OnPointerDown(e);
        if (!IsUsable)
            return;
        BeginEdit();
        // Sets the anchor together with the caret; a drag that follows selects from here.
        edit.MoveTo(IndexAt(e));
    }

    public virtual void OnPointerClick(PointerEvent e) { }

    public void OnDragBegin(PointerEvent e) { }

    public void OnDrag(PointerEvent e)
    {
        if (IsEditing)
            edit.MoveTo(IndexAt(e), select: true);
    }

    public virtual void BeginEdit()
    {
        if (IsEditing)
            return;
        PointerEvents.SetFocus(this);
        caretSince = Clock.RealTime;
        Vector2 low = CanvasTree.ToPicture(Object, Object.NeedArea().Min), high = CanvasTree.ToPicture(Object, Object.NeedArea().Max);
        Device.BeginText(new Rect(low.X, low.Y, high.X - low.X, high.Y - low.Y));
    }

    public void EndEdit()
    {
        if (IsEditing)
            PointerEvents.SetFocus(null);
    }

    /// <summary>
    /// An unfinished composition is dropped, not inserted, and the selection shrinks to the caret.
    /// Ended comes last, when the label is up to date, and also if nothing was changed.
    /// </summary>
    public void OnFocusLost()
    {
        composition = "";
        edit.MoveTo(edit.Caret);
        Device.EndText();
        ShowText();
        Ended?.Invoke(Value);
    }

    public void OnKey(in InputEvent e)
    {
        string old = edit.Text;
        switch (e.Kind)
        {
            case InputKind.Text:
                composition = "";
                edit.Insert(e.Text ?? "");
                break;
            case InputKind.Composition:
                composition = e.Text ?? "";
                compositionCaret = e.Caret;
                break;
            case InputKind.KeyDown when composition.Length == 0: // while it composes, the keys are the input method's
                Press(e);
                break;
        }
        caretSince = Clock.RealTime;
        Follow(old);
    }

    void Press(in InputEvent e)
    {
        switch (e.Key)
        {
            case Key.Enter:
                if (HasLines)
                    edit.Insert("\n");
                else
                    EndEdit();
                Input.Use(Key.Enter);
                break;
            case Key.Tab: GoOn(e.Shift ? -1 : 1); break;
            case Key.Back:
                Input.Use(Key.Back);
                EndEdit();
                break;
            case Key.Backspace: edit.Delete(-1); break;
            case Key.Delete: edit.Delete(1); break;
            case Key.Left: edit.Step(-1, e.Shift); break;
            case Key.Right: edit.Step(1, e.Shift); break;
            // Has to stand before the next two cases, which take Up and Down as start and end of
            // the text when there is only one line.
            case Key.Up or Key.Down when HasLines: StepLine(e.Key == Key.Up ? -1 : 1, e.Shift); break;
            case Key.Home or Key.Up: edit.MoveTo(0, e.Shift); break;
            case Key.End or Key.Down: edit.MoveTo(edit.Text.Length, e.Shift); break;
            case Key.A when e.Control: edit.SelectAll(); break;
            // A password can be neither copied nor cut. Cutting inserts nothing in the place of
            // the selection.
            case Key.C or Key.X when e.Control && edit.Selected.Length > 0 && Kind != FieldKind.Password:
                Device.Clipboard = edit.Selected;
                if (e.Key == Key.X)
                    edit.Insert("");
                break;
            case Key.V when e.Control: edit.Insert(Device.Clipboard); break;
        }
    }

    void GoOn(int step)
    {
        if (Object.Parent is not { } row)
            return;
        var fields = row.Children.Select(child => child.Get<TextField>()).OfType<TextField>().Where(field => field.IsUsable).ToList();
        // Adding the count keeps the sum from going negative: of 3 fields, a step of -1 from the
        // first gives (0 - 1 + 3) % 3 = 2, the last.
        var next = fields[(fields.IndexOf(this) + step + fields.Count) % fields.Count];
        next.BeginEdit();
        next.edit.SelectAll();
    }

    void StepLine(int direction, bool select)
    {
        if (drawn is not { } shown)
            return;
        var from = shown.Lines.CaretAt(edit.Caret);
        // Aims at the middle of the neighbouring line, measured from the top of the caret's: -0.5
        // lines for up, 1.5 for down.
        edit.MoveTo(shown.Lines.IndexAt(from + new Vector2(0, (direction + 0.5f) * shown.Lines.LineHeight * shown.Lines.Size)), select);
    }

    /// <summary>
    /// Shows the text even if it is the same, since the composition may have changed.
    /// </summary>
    void Follow(string old)
    {
        ShowText();
        if (old != edit.Text)
            Changed?.Invoke(edit.Text);
    }

    void ShowText()
    {
        // One dot for each char, not each letter, so that indexes in the dots and in the edit
        // agree.
        string text = Kind == FieldKind.Password ? new string('●', edit.Text.Length) : edit.Text;
        if (composition.Length > 0)
            text = text.Remove(edit.Start, edit.End - edit.Start).Insert(edit.Start, composition);
        Label?.Value = text;
        Placeholder?.Enabled = text.Length == 0;
    }

    int IndexAt(PointerEvent e)
    {
        if (Label?.Area is not { } area)
            return edit.Text.Length;
        var lines = Label.LayOut(area.Size, out var corner);
        var point = e.In(Label.Object);
        // Turns y to point down from the upper left corner, then adds the scroll that DrawMarks
        // took off.
        return lines.IndexAt(new Vector2(point.X - area.Min.X, area.Max.Y - point.Y) - corner + scroll);
    }

    /// <summary>
    /// Draws the caret and what is selected, and says where the text itself begins: a long one is moved so that the caret stays in sight.
    /// </summary>
    internal Vector2 DrawMarks(QuadBatch batch, TextLayout lines, Vector2 corner, Rect area)
    {
        int caretIndex = composition.Length > 0 ? edit.Start + compositionCaret : edit.Caret;
        float height = lines.LineHeight * lines.Size;
        var caret = corner + lines.CaretAt(caretIndex);
        float down = HasLines ? Keep(scroll.Y, caret.Y, height, area.Height) : 0;
        // Without the focus the text goes back to its beginning.
        scroll = IsEditing ? new Vector2(Keep(scroll.X, caret.X, CaretWidth, area.Width), down) : Vector2.Zero;
        corner -= scroll;
        caret -= scroll;
        drawn = (lines, corner);
        if (!IsEditing)
            return corner;

        int start = edit.Start, end = composition.Length > 0 ? start + composition.Length : edit.End;
        lines.GetMarks(start, end, marks);
        foreach (var mark in marks)
        {
            var place = mark.Offset(corner);
            batch.DrawBox(composition.Length > 0 ? new Rect(place.X, place.Bottom - 2, place.Width, 2) : place,
                composition.Length > 0 ? Label!.Color : marked);
        }
        // Shown for the first half of each second since the last key, thus at once after typing.
        if ((Clock.RealTime - caretSince) % (2 * BlinkTime) < BlinkTime)
            batch.DrawBox(new Rect(caret.X, caret.Y + height * 0.1f, CaretWidth, height * 0.8f), Label!.Color);
        return corner;
    }

    /// <summary>
    /// Changes the scroll only as far as needed to keep the caret in the room. With the caret at
    /// 250, size 2 and room 200, it may lie from 52 to 250: 0 becomes 52, 100 stays. The Max keeps
    /// the bounds in order where the room is smaller than the caret, as Clamp throws otherwise.
    /// </summary>
    static float Keep(float scroll, float at, float size, float room) =>
        Math.Clamp(scroll, at + size - room, Math.Max(at, at + size - room));
}
