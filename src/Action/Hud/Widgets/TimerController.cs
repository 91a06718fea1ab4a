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
            timeText.SetText(isShort ? $"{whole / 100:00}.{whole % 100:00}" : $"{whole / 60:00}:{whole % 60:00}");
        shown = whole;
        if (seconds > setOldTimeSec)
            Reset(); // somebody has paid for more
        if (seconds <= Warning && setOldTimeSec > Warning)
            Beat("Time2In", seconds);
        else if (seconds <= LastSeconds && setOldTimeSec - seconds >= 1)
            Beat("Time3In", seconds);
    }

    void Beat(string trigger, float seconds)
    {
        setOldTimeSec = seconds;
        animator.SetTrigger(trigger);
    }
}
