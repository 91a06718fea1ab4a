/*
 * Gives the panels of a result their course. A derived panel is filled by its own Setup; then Open
 * brings it in and lets its rewards appear in turn, Close sends them off, and IsClose tells the
 * waiting result screen to go on.
 */
using System.Collections;
using GwSystem.GwUI;

namespace Qov;

/// <summary>Something special about a result. It opens over it, and the player closes it.</summary>
public abstract partial class BattleResultPanel : Component
{
    [Authored(Plays = "In>Open Out>End")] Animator animator;
    [Authored] BaseImgButtonCallbackEvent closeButton;

    const float RewardGap = 0.2f;

    bool isClosing;

    /// <summary>
    /// The flag alone would be true while the window is still leaving; "End" counts only after
    /// Close.
    /// </summary>
    public bool IsClose => isClosing && animator.Is("End");

    protected override void OnFirstFrame() => this.On(closeButton, Close);

    public void Open()
    {
        isClosing = false;
        animator.SetTrigger("In");
        Start(ShowRewards());
    }

    /// <summary>
    /// Looked up anew at each use. Places that Setup has hidden are left out, so they neither
    /// appear nor fly.
    /// </summary>
    IEnumerable<BattleResultRewardController> Rewards => Object.GetAll<BattleResultRewardController>(withHidden: false);

    /// <summary>One after the other.</summary>
    IEnumerator ShowRewards()
    {
        foreach (var reward in Rewards)
        {
            yield return Wait.RealSeconds(RewardGap);
            reward.Appear();
        }
    }

    protected void Close()
    {
        foreach (var reward in Rewards)
            reward.Fly();
        isClosing = true;
        animator.SetTrigger("Out");
    }
}
