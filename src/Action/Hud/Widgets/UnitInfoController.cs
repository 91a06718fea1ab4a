namespace Qov;

/// <summary>How a member of the team is: he leads, waits, or has fallen; or the place is empty.</summary>
public partial class UnitInfoController : Component
{
    public enum State { None, Normal, Lead, Die, Disable }

    [Authored] Animator animator;
    [Authored] Image intervalGaugeImage;
    [Authored] BaseTextBox intervalCountText;

    static readonly string[] triggers = Enum.GetNames<State>();

    State state;

    public void Show(State next)
    {
        if (next == state)
            return;
        state = next;
        animator.SetTrigger(triggers[(int)next]);
    }

    /// <summary>Seconds until he may come again, rounded up.</summary>
    public void UpdateInterval(float restSec, float maxSec)
    {
        intervalGaugeImage.FillAmount = maxSec > 0 ? restSec / maxSec : 0;
        int seconds = (int)MathF.Ceiling(restSec);
        if (seconds > 0)
            intervalCountText.SetIntegerText(seconds);
        else
            intervalCountText.ClearText();
    }
}
