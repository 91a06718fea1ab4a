namespace Qov;

/// <summary>A small header inside a screen that comes and goes with it.</summary>
public partial class MiniHeaderGroupController : Component, IInOutAnimation
{
    public enum ActionMode
    {
        /// <summary>Comes in by itself.</summary>
        Aut,
        Manual,
    }

    [Authored] ActionMode actionMode = ActionMode.Aut;
    [Authored] Animator? animator;
    [Authored] string animationInTriggerName = "In", animationOutTriggerName = "Out";

    protected override void OnFirstFrame()
    {
        if (actionMode == ActionMode.Aut)
            InAnimation();
    }

    public void InAnimation() => animator?.SetTrigger(animationInTriggerName);

    public void OutAnimation() => animator?.SetTrigger(animationOutTriggerName);
}
