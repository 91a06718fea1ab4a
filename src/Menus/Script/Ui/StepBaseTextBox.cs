using System.Collections;
using GwSystem.GwUI;

namespace Qov;

/// <summary>A text box that reveals a page letter by letter. It has all the page's lines from the start, so that nothing moves.</summary>
public partial class StepBaseTextBox : GwBaseTextBoxScript
{
    /// <summary>Frames a second that a wait is counted in. A slow device shows several steps at once: people read at one pace.</summary>
    const float Pace = 60;

    const string tagStart = "<", tagEnd = ">";

    string dispText = "", buffText = "", buffTagEnd = "";
    float waitFrame;
    int countFrame, countChar, countLine;
    Action? onComplete;
    Routine? reveal;

    /// <summary>Frames between two steps; 0 shows pages at once.</summary>
    public void SetWaitFrame(float frames) => waitFrame = Math.Max(0, frames);

    /// <summary>Runs each time a whole page has been revealed.</summary>
    public void RegisterCompleteEvent(Action? callback) => onComplete = callback;

    public bool IsStepComplete() => countChar >= dispText.Length;

    /// <summary>How much of the page the player sees, in letters, tags included.</summary>
    public int Shown => countChar;

    public new string GetText() => dispText;

    public new void AddText(string? text)
    {
        dispText += text;
        if (waitFrame == 0)
            base.AddText(text);
    }

    public new void SetDefault()
    {
        dispText = defaultText;
        base.SetDefault();
    }

    public override void SetText(string? text)
    {
        reveal?.Stop();
        dispText = text ?? "";
        buffText = "";
        buffTagEnd = "";
        countFrame = 0;
        countChar = 0;
        countLine = dispText.Count('\n') + 1;
        if (waitFrame == 0 || !Object.ActiveInHierarchy)
        {
            ShowAll();
            return;
        }
        Write("");
        reveal = Start(Step());
    }

    /// <summary>Shows the whole page. Refused while it has hardly begun: that tap was meant for the page before.</summary>
    public bool ShowText()
    {
        if (countChar <= 1 && countFrame < 2 && !IsStepComplete())
            return false;
        ShowAll();
        return true;
    }

    void ShowAll()
    {
        base.SetText(dispText);
        countChar = dispText.Length;
    }

    IEnumerator Step()
    {
        while (!IsStepComplete())
        {
            for (int frames = Math.Max(1, (int)MathF.Round(Clock.RealDelta * Pace)); frames > 0 && !IsStepComplete(); frames--)
            {
                if (++countFrame >= waitFrame)
                    RevealMore();
            }
            yield return null;
        }
        onComplete?.Invoke();
    }

    void RevealMore()
    {
        int length = Math.Min(Math.Max(1, (int)(1 / waitFrame)), dispText.Length - countChar);
        for (int search = countChar, open; (open = dispText.IndexOf(tagStart, search, StringComparison.Ordinal)) >= 0 && open < countChar
            + length;)
        {
            int close = dispText.IndexOf(tagEnd, open, StringComparison.Ordinal);
            if (close < 0)
                break;
            search = close + 1;
            length += close - open; // the tag counts as one letter
            buffTagEnd = buffTagEnd == "" ? NextTag(search) : "";
        }
        length = Math.Min(length, dispText.Length - countChar);
        buffText += dispText.Substring(countChar, length);
        countChar += length;
        countFrame = 0;
        Write(buffText + buffTagEnd + new string('\n', countLine - 1 - buffText.Count('\n')));
    }

    /// <summary>Closes the pair while its words are still coming.</summary>
    string NextTag(int from) =>
        dispText.IndexOf(tagStart, from, StringComparison.Ordinal) is >= 0 and var open
            && dispText.IndexOf(tagEnd, open, StringComparison.Ordinal) is >= 0 and var close
            ? dispText[open..(close + 1)]
            : "";

    void Write(string shown)
    {
        textComponent ??= Get<Text>();
        if (textComponent is not null)
            textComponent.Value = shown;
    }
}
