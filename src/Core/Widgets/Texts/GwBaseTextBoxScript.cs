using System.Globalization;
using System.Runtime.CompilerServices;

namespace GwSystem.GwUI;

/// <summary>A text of a screen: plain texts, numbers and times in fixed forms, between a prefix and a suffix of the scene file.</summary>
public partial class GwBaseTextBoxScript : Component
{
    [Authored(Optional = true)] public Text? textComponent;
    [Authored] public string defaultText = "";
    [Authored] public string frontString = "";
    [Authored] public string backString = "";

    /// <summary>Numbers above <see cref="maxNumber"/> are shown as that, with a sign after it.</summary>
    [Authored] public bool checkMaxNumber = false;

    [Authored] public string maxNumber = "";
    [Authored] public string addStringToOverMaxNumber = "";

    /// <summary>A text was set, so that the one of the scene file has no turn any more.</summary>
    protected bool IsSet { get; private set; }

    /// <summary>0 if what the scene file says is no whole number.</summary>
    public long _maxNumber => Whole(maxNumber);

    Text? TextComponent => textComponent ??= Get<Text>();

    protected override void OnFirstFrame()
    {
        if (!IsSet && defaultText != "")
            SetDefault();
    }

    /// <summary>Shows a text as it stands, without prefix and suffix.</summary>
    void Show(string text)
    {
        IsSet = true;
        TextComponent?.Value = text;
    }

    public virtual void SetText(string? text) => Show(frontString == "" && backString == "" ? text ?? "" : frontString + text + backString);

    /// <summary>For $"…" that changes again and again: no string is made of it.</summary>
    public void Write(DefaultInterpolatedStringHandler text)
    {
        if (frontString == "" && backString == "")
        {
            IsSet = true;
            TextComponent?.Write(text.Text);
        }
        else
            SetText(text.Text.ToString());
        text.Clear();
    }

    public void AddText(string? text) => Show(GetText() + text);

    public void ClearText() => Show("");

    /// <summary>Back to the text of the scene file.</summary>
    public void SetDefault() => Show(defaultText);

    public string GetText() => TextComponent?.Value ?? "";

    /// <param name="number">Shown in plain decimal digits.</param>
    /// <param name="digit">Filled up with zeros to so many places.</param>
    public void SetIntegerText(int number, int digit = 0) => SetLongText(number, digit);

    /// <inheritdoc cref="SetIntegerText"/>
    public void SetLongText(long number, int digit = 0)
    {
        const int LongestNumber = 20;
        if (checkMaxNumber && number > _maxNumber)
            SetText(OverMaximum(digit));
        else if (digit > 0)
            SetText(Padded(number.ToString(CultureInfo.InvariantCulture), digit));
        else
        {
            Span<char> text = stackalloc char[frontString.Length + LongestNumber + backString.Length];
            frontString.CopyTo(text);
            number.TryFormat(text[frontString.Length..], out int length, default, CultureInfo.InvariantCulture);
            backString.CopyTo(text[(frontString.Length + length)..]);
            IsSet = true;
            TextComponent?.Write(text[..(frontString.Length + length + backString.Length)]);
        }
    }

    public void SetNumberText(float number, int digit = 0) =>
        SetText(checkMaxNumber && number > _maxNumber ? OverMaximum(digit) : Padded(number.ToString("G7", CultureInfo.CurrentCulture),
            digit));

    /// <param name="number">Shown with 15 digits at most.</param>
    /// <param name="digit">Places before the point, filled up with zeros.</param>
    /// <param name="pointDigit">Places after the point; 0 shows those that the number has.</param>
    public void SetDoubleText(double number, int digit, int pointDigit)
    {
        bool over = checkMaxNumber && number > _maxNumber;
        if (over)
            number = _maxNumber;
        SetText((Math.Abs(number) < 1e15 ? Decimals((decimal)number, digit, pointDigit) : number.ToString(CultureInfo.CurrentCulture))
            + (over ? addStringToOverMaxNumber : ""));
    }

    static string Decimals(decimal number, int digit, int pointDigit)
    {
        if (pointDigit > 0)
            number = Math.Round(number, pointDigit, MidpointRounding.AwayFromZero);
        string all = Math.Abs(number).ToString(pointDigit > 0 ? "F" + pointDigit : "0.###############", CultureInfo.CurrentCulture);
        string point = CultureInfo.CurrentCulture.NumberFormat.NumberDecimalSeparator;
        int end = all.IndexOf(point, StringComparison.Ordinal);
        return (number < 0 ? "-" : "") + (end < 0 ? Padded(all, digit) : Padded(all[..end], digit) + all[end..]);
    }

    /// <summary>0 when the text is no whole number.</summary>
    public long GetLongValue() => Whole(GetText());

    /// <summary>The time of day.</summary>
    public void SetTimeText(DateTime time) => SetText(time.ToString("HH:mm:ss", CultureInfo.InvariantCulture));

    /// <summary>A span of time; its hours run on past 24. Without prefix and suffix.</summary>
    public void SetTimeText(double seconds)
    {
        var time = TimeSpan.FromMilliseconds(Math.Round(Math.Max(0, double.IsFinite(seconds) ? seconds : 0) * 1000));
        Show(string.Create(CultureInfo.InvariantCulture, $"{(long)time.TotalHours:00}:{time.Minutes:00}:{time.Seconds:00}"));
    }

    public void SetTextColor(float r, float g, float b, float a) => TextComponent?.Color = new Color(r, g, b, a);

    string OverMaximum(int digit) => Padded(_maxNumber.ToString(CultureInfo.InvariantCulture), digit) + addStringToOverMaxNumber;

    static string Padded(string text, int digit) => digit > text.Length ? text.PadLeft(digit, '0') : text;

    static long Whole(string text) => long.TryParse(text, NumberStyles.Integer, CultureInfo.InvariantCulture, out long number) ? number : 0;
}
