/*
 * Shows the row of quick defeats by polling BeatComboManager in each frame. The two fields keep
 * what the last frame saw, so that a trigger fires on a change and not continuously. Open and
 * Close set them for a new row and for none.
 */
namespace Qov;

/// <summary>How many have fallen in quick succession, and how long that still counts.</summary>
public partial class BattleUIComboController : Component
{
    [Authored(Plays = "In>Open Limit Out>Wait")] Animator countAnimator;
    [Authored] Animator rewardAnimator;
    [Authored] BaseTextBox comboText;
    [Authored] Image restImage;

    int currentSetComboCount;
    float currentComboDurationLeftRate;

    static BeatComboManager Combo => BattleManager.Instance.beatComboManager;

    public void Open()
    {
        currentSetComboCount = 0;
        // Starts full, so that the first drop to the limit is noticed.
        currentComboDurationLeftRate = 1;
    }

    public void Close()
    {
        // A row below 2 was never brought in, so there is nothing to take out.
        if (currentSetComboCount > 1)
            countAnimator.SetTrigger("Out");
        currentSetComboCount = 0;
        currentComboDurationLeftRate = 0;
    }

    protected override void OnFrame()
    {
        if (Combo.DefeatCount != currentSetComboCount)
            Count(Combo.DefeatCount);
        float left = Combo.ComboDurationTimeLeftRate;
        restImage.FillAmount = left;
        // Fires only in the frame that crosses the limit: the last rate was above it, this one is
        // at or below it. A rate that rises again can cross anew.
        if (currentSetComboCount > 1 && left <= GameConst.ComboCountLimit && currentComboDurationLeftRate > GameConst.ComboCountLimit)
            countAnimator.SetTrigger("Limit");
        currentComboDurationLeftRate = left;
    }

    void Count(int fallen)
    {
        currentSetComboCount = fallen;
        if (fallen < 2)
            return; // one alone is no row
        comboText.SetIntegerText(fallen);
        countAnimator.SetTrigger("In");
        if (RewardOf(fallen) is { } reward)
            rewardAnimator.SetTrigger(reward);
    }

    /// <summary>
    /// Tested from the top: 6 gives "Reward2". From 3 on, each new count triggers its reward again.
    /// </summary>
    static string? RewardOf(int fallen) => fallen switch { >= 8 => "Reward3", >= 5 => "Reward2", >= 3 => "Reward1", _ => null };
}
