namespace GwSystem.GwUtil;

/// <summary>Where an animator stands, and waits for it. One that is gone plays nothing and keeps nobody waiting.</summary>
public static class MotoraUtil
{
    const float FrameRate = 60;

    public static string GetPlayingAnimationClipName(Animator? animator) => animator.Exists() ? animator.StateName : "";

    public static float GetPlayingAnimationCurrentSec(Animator? animator) =>
        animator.Exists() ? animator.StateLength * animator.NormalizedTime : 0;

    public static int GetPlayingAnimationCurrentFrame(Animator? animator) => (int)(GetPlayingAnimationCurrentSec(animator) * FrameRate);

    public static int GetPlayingAnimationMaxFrame(Animator? animator) => animator.Exists() ? (int)(animator.StateLength * FrameRate) : 0;

    /// <summary>1 is one pass; in a loop it goes on.</summary>
    public static float GetCurrentStateNormalizedTime(Animator? animator) => animator.Exists() ? animator.NormalizedTime : 0;

    /// <summary>The first pass of its state isn't over.</summary>
    public static bool IsPlayingAnimation(Animator? animator) => animator.Exists() && animator.NormalizedTime < 1;

    /// <summary>Until the animator is in the state.</summary>
    public static Wait WaitForAnimationState(Animator? animator, string endState) =>
        Wait.Until(() => !animator.Exists() || animator.Is(endState), endState);

    /// <summary>Until the animator has been in the state and has played it once or left it.</summary>
    public static Wait WaitForAnimationTargetStateEnd(Animator? animator, string state)
    {
        bool entered = false;
        return Wait.Until(() =>
        {
            if (!animator.Exists())
                return true;
            bool isThere = animator.Is(state), wasThere = entered;
            entered |= isThere;
            return wasThere && (!isThere || animator.NormalizedTime >= 1);
        }, $"the end of {state}");
    }

    /// <summary>Until the animator has played its present state once or left it.</summary>
    public static Wait WaitForAnimationTime(Animator? animator)
    {
        int state = animator?.StateFullHash ?? 0;
        return Wait.Until(() => !animator.Exists() || animator.StateFullHash != state || animator.NormalizedTime >= 1,
            "the end of the state");
    }
}
