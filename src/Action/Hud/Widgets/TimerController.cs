namespace Qov;

/// <summary>The time that is left. From half a minute on it warns, from ten seconds on it beats, and hundredths run.</summary>
public partial class TimerController : Component
{
    const float Warning = 30, LastSeconds = 10;

    [Authored] Animator animator;
    [Authored] BaseTextBox timeText, timerTitleText;

    float setOldTimeSec = float.MaxValue;
    int shown = -1;

    /// <param name="titleLabel">What happens when it has run out; null hides it.</param>
    public void SetActive(string? titleLabel)
    {
        Object.Active = titleLabel is not null;
        timerTitleText.SetTextLabel(titleLabel);
        if (titleLabel is not null)
            _ = TextOf(0); // writes them all
        Reset();
    }

    public void Reset()
    {
        setOldTimeSec = float.MaxValue;
        if (Object.ActiveInHierarchy)
            animator.SetTrigger("Time1In");
    }

    public void SetTime(float seconds)
    {
        bool isShort = seconds < LastSeconds;
        int whole = (int)(isShort ? seconds * 100 : seconds);
        if (whole != shown)
            timeText.SetText(isShort ? Texts.Hundredths[Math.Max(0, whole)] : TextOf(whole));
        shown = whole;
        if (seconds > setOldTimeSec)
            Reset(); // somebody has paid for more
        if (seconds <= Warning && setOldTimeSec > Warning)
            Beat("Time2In", seconds);
        else if (seconds <= LastSeconds && setOldTimeSec - seconds >= 1)
            Beat("Time3In", seconds);
    }

    static string TextOf(int seconds) => seconds < Texts.Seconds.Length ? Texts.Seconds[seconds] : Texts.Write(seconds, 60, ':');

    /// <summary>They change with every frame in the end: so they are written before the first.</summary>
    static class Texts
    {
        const int Longest = 300;

        public static readonly string[] Hundredths = All((int)LastSeconds * 100, 100, '.'), Seconds = All(Longest, 60, ':');

        static string[] All(int count, int by, char between) => [.. Enumerable.Range(0, count).Select(i => Write(i, by, between))];

        public static string Write(int number, int by, char between) => $"{number / by:00}{between}{number % by:00}";
    }

    void Beat(string trigger, float seconds)
    {
        setOldTimeSec = seconds;
        animator.SetTrigger(trigger);
    }
}
