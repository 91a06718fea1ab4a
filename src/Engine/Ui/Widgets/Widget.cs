namespace Qov.Engine;

/// <summary>
/// Something of the UI that is used by touch. It tells its animator when it is "Pressed", "Hovered" by a mouse, "Disabled" or
/// "Normal" again, if that knows "Pressed": others belong to the game.
/// </summary>
public abstract partial class Widget : Component, IPointerDown, IPointerUp, IPointerExit
{
    bool interactable = true;
    string look = "Normal";

    /// <summary>Its own switch; see <see cref="IsUsable"/>.</summary>
    [Authored]
    public bool Interactable
    {
        get => interactable;
        set
        {
            interactable = value;
            if (State.IsCreated)
                ShowRest();
        }
    }

    /// <summary>Visible, switched on, and in no group that is off.</summary>
    public bool IsUsable => interactable && IsActive && CanvasGroup.Allows(Object);

    protected internal override void OnCreate() => Object.NeedArea();

    protected internal override void OnEnabled()
    {
        look = "Normal"; // an animator that appears begins anew
        ShowRest();
    }

    public virtual void OnPointerDown(PointerEvent e)
    {
        if (IsUsable)
            Show("Pressed");
    }

    public virtual void OnPointerUp(PointerEvent e) => ShowRest();

    public virtual void OnPointerExit(PointerEvent e) => ShowRest();

    /// <summary>As it looks while nobody presses it.</summary>
    internal void ShowRest()
    {
        bool isHovered = PointerEvents.Hovered == this && Get<Animator>()?.Knows("Hovered") == true;
        string rest = isHovered ? "Hovered" : "Normal";
        Show(IsUsable ? rest : "Disabled");
    }

    void Show(string next)
    {
        if (look == next)
            return;
        look = next;
        if (Get<Animator>() is { IsActive: true } animator && animator.Knows("Pressed"))
            animator.SetTrigger(next);
    }
}
