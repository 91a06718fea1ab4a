using System.Collections;

namespace Qov;

/// <summary>Something that comes into the screen and leaves it.</summary>
public interface IInOutAnimation
{
    void InAnimation();
    void OutAnimation();
}

/// <summary>Fires one pair of triggers on several animators: a screen comes in and leaves.</summary>
public partial class InOutAnimationController : Component, IInOutAnimation
{
    public enum ActionMode
    {
        /// <summary>Comes in by itself.</summary>
        Aut,
        Manual,
    }

    [Authored] public ActionMode actionMode = ActionMode.Aut;
    [Authored] public List<Animator> animatorList = [];

    /// <summary>The states have the names of their triggers.</summary>
    [Authored] public string AnimationInTriggerName { get; set; } = "In";

    [Authored] public string AnimationOutTriggerName { get; set; } = "Out";

    protected override void OnFirstFrame()
    {
        if (actionMode == ActionMode.Aut)
            InAnimation();
    }

    public virtual void InAnimation() => Fire(AnimationInTriggerName);

    public virtual void OutAnimation() => Fire(AnimationOutTriggerName);

    void Fire(string trigger)
    {
        foreach (var animator in animatorList)
            if (animator.Exists())
                animator.SetTrigger(trigger);
    }

    /// <summary>Waits until each animator has finished coming in or leaving.</summary>
    public IEnumerator WaitAnimation()
    {
        foreach (var animator in animatorList)
        {
            yield return UIUtil.WaitAnimation(animator, AnimationInTriggerName);
            yield return UIUtil.WaitAnimation(animator, AnimationOutTriggerName);
        }
    }
}

/// <summary>The same for a whole scene, with its small header.</summary>
public partial class SceneInOutAnimation : InOutAnimationController
{
    [Authored(Optional = true)] public IInOutAnimation? miniHeaderGroupController;

    public override void InAnimation()
    {
        base.InAnimation();
        miniHeaderGroupController?.InAnimation();
    }

    public override void OutAnimation()
    {
        base.OutAnimation();
        miniHeaderGroupController?.OutAnimation();
    }
}
