namespace Qov.Engine;

/// <summary>Calls its listeners when it is clicked.</summary>
public partial class Button : Widget, IPointerClick
{
    public event Action? Clicked;

    public virtual void OnPointerClick(PointerEvent e) => Click();

    /// <summary>As a finger does, for keys.</summary>
    public void Click()
    {
        if (IsUsable)
            Clicked?.Invoke();
    }
}
