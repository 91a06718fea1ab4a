namespace Qov;

/// <summary>A wipe or a fade that covers the screen and uncovers it again.</summary>
[Authored]
public sealed partial class TransitionUIInfo
{
    public enum State { Wait, Open, OpenWait, Close }

    const string coverTrigger = "in", uncoverTrigger = "out", stayTrigger = "lp", finished = "END";
    const float slowest = 0.01f;

    [Authored(Plays = "in>END out>END lp>END")] public Animator animator;

    /// <summary>Begins clear each time, for an animator that only darkens it.</summary>
    public Image? alphaBaseImage;

    State state;

    public bool IsOpen => IsShown && state is State.Open or State.OpenWait;

    public bool IsAnim => IsShown && state is State.Open or State.Close;

    public bool IsWait => IsShown && state is State.Wait or State.OpenWait;

    bool IsShown => animator.Exists() && animator.Object.ActiveInHierarchy;

    /// <summary>Covers the screen. More time than the animation has slows it down; it never plays faster.</summary>
    public void Open(float seconds)
    {
        Play(coverTrigger, seconds);
        state = State.Open;
    }

    public void Close(float seconds)
    {
        if (state is not (State.Open or State.OpenWait))
            return;
        Play(uncoverTrigger, seconds);
        state = State.Close;
    }

    /// <summary>Covers the screen at once.</summary>
    public void Show()
    {
        Appear();
        animator.SetTrigger(stayTrigger);
        state = State.Open;
    }

    public void Clear()
    {
        if (animator.Exists())
            animator.Object.Active = false;
    }

    internal void Step()
    {
        if (!animator.Exists() || !animator.Is(finished))
            return;
        if (state == State.Open)
            state = State.OpenWait;
        else if (state == State.Close)
        {
            state = State.Wait;
            Clear();
        }
    }

    /// <summary>Forgets triggers that the animator has not heard yet.</summary>
    public void ResetAnimator()
    {
        animator.ResetTrigger(coverTrigger);
        animator.ResetTrigger(uncoverTrigger);
        animator.ResetTrigger(stayTrigger);
    }

    void Appear()
    {
        animator.Object.Active = true;
        if (alphaBaseImage.Exists())
            alphaBaseImage.Color = alphaBaseImage.Color with { A = 0 };
    }

    void Play(string trigger, float seconds)
    {
        Appear();
        animator.Speed = 1;
        animator.SetTrigger(trigger);
        animator.Advance(0); // into the state, to know how long it lasts
        animator.Speed = seconds > 0 && animator.StateLength > 0 ? Math.Clamp(animator.StateLength / seconds, slowest, 1) : 1;
    }
}
