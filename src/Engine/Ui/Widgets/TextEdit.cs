using System.Globalization;

namespace Qov.Engine;

/// <summary>
/// A text that is being typed: its caret, what is selected, and how keys change it. Letters of two halves and more stay whole.
/// </summary>
public sealed class TextEdit
{
    public string Text { get; private set; } = "";

    /// <summary>Where the next letter goes.</summary>
    public int Caret { get; private set; }

    /// <summary>The other end of what is selected; the caret's place if nothing is.</summary>
    public int Anchor { get; private set; }

    /// <summary>The most letters that it takes; 0 is no limit.</summary>
    public int Limit { get; set; }

    public bool MayBreakLines { get; set; }

    /// <summary>Says which letters it takes.</summary>
    public Func<char, bool>? Allows { get; set; }

    public int Start => Math.Min(Caret, Anchor);
    public int End => Math.Max(Caret, Anchor);
    public string Selected => Text[Start..End];

    public void SetText(string text)
    {
        Text = "";
        Caret = Anchor = 0;
        Insert(text);
    }

    public void MoveTo(int place, bool select = false)
    {
        Caret = Math.Clamp(place, 0, Text.Length);
        if (!select)
            Anchor = Caret;
    }

    public void SelectAll()
    {
        Anchor = 0;
        Caret = Text.Length;
    }

    /// <summary>Puts text in the place of what is selected, as much as the limit leaves room for.</summary>
    public void Insert(string text)
    {
        string rest = Text.Remove(Start, End - Start);
        int at = Start, room = Limit > 0 ? Limit - CountLetters(rest) : int.MaxValue;
        var taken = new System.Text.StringBuilder();
        var letters = StringInfo.GetTextElementEnumerator(text.Replace("\r\n", "\n").Replace('\r', '\n'));
        while (room > 0 && letters.MoveNext())
        {
            string letter = letters.GetTextElement();
            if (letter == "\n" ? !MayBreakLines : char.IsControl(letter[0]) || Allows?.Invoke(letter[0]) == false)
                continue;
            taken.Append(letter);
            room--;
        }
        Text = rest.Insert(at, taken.ToString());
        Caret = Anchor = at + taken.Length;
    }

    /// <summary>Takes away what is selected, or the letter before (-1) or after (1) the caret.</summary>
    public void Delete(int direction)
    {
        if (Caret == Anchor)
            Anchor = Next(Caret, direction);
        int at = Start;
        Text = Text.Remove(at, End - at);
        Caret = Anchor = at;
    }

    /// <summary>One letter to the left (-1) or right (1); what is selected is left at that end.</summary>
    public void Step(int direction, bool select)
    {
        int end = direction < 0 ? Start : End;
        MoveTo(!select && Caret != Anchor ? end : Next(Caret, direction), select);
    }

    int Next(int at, int direction)
    {
        int[] starts = StringInfo.ParseCombiningCharacters(Text);
        if (direction > 0)
            return Array.Find(starts, start => start > at) is var next and > 0 ? next : Text.Length;
        return Array.FindLast(starts, start => start < at);
    }

    static int CountLetters(string text) => new StringInfo(text).LengthInTextElements;
}
