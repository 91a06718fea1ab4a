using System.Collections;

namespace Qov;

public static class UIUtil
{
    /// <summary>Waits for one pass of this state. Ends after a frame when the animator isn't in it.</summary>
    public static IEnumerator WaitAnimation(Animator? animator, string stateName)
    {
        if (!animator.Exists() || stateName == "")
            yield break;
        yield return null;
        for (float before = 0; animator.IsActive && animator.StateName == stateName; before = animator.NormalizedTime)
        {
            if (animator.NormalizedTime >= 1 || animator.NormalizedTime < before)
                yield break;
            yield return null;
        }
    }
}
