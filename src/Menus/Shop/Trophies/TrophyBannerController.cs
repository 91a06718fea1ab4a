/*
 * Fills one row of the trophy list from a trophy: reward, progress, time left, and the button or
 * mark that fits its status. Claiming is left to the callback that the caller passes in.
 */
namespace Qov;

/// <summary>A trophy in the list.</summary>
public partial class TrophyBannerController : Component
{
    [Authored] ItemIconController rewardImage;
    [Authored] BaseTextBox nameText, timeLeftText, currentText, totalText;
    [Authored] BaseImgScript progressGauge;
    [Authored] BaseImgButtonCallbackEvent getButton;
    [Authored] SceneObject notAchievedButton, receivedMark;

    public void Show(TrophyInfo trophy, string endlessDate, Action<TrophyInfo> claim)
    {
        // Only the first summed line is shown; a trophy without rewards hides the icon.
        var reward = RewardLines.Sum(RewardLines.Of(trophy.itemSetInfo)).FirstOrDefault();
        rewardImage.Object.Active = reward is not null;
        if (reward is not null)
            rewardImage.SetThumnail(reward.dataType, reward.dataId, reward.count);
        nameText.SetTextLabel(trophy.achievementText);

        var (done, needed) = Progress(trophy);
        currentText.SetIntegerText(done);
        totalText.SetIntegerText(needed);
        progressGauge.SettingUpdate(done, needed);
        // The end is compared as text, so endlessDate must be written just as the server writes
        // it.
        timeLeftText.SetText(trophy.acEnd == endlessDate ? "" : TimeLeft(TimeManager.GetDateTime(trophy.acEnd)));

        getButton.SetActive(trophy.status == TrophyAchivement.Achived);
        // The handler holds the trophy of this call, so it must be set again whenever the row
        // shows another.
        getButton.SetOnClickEvent(() => claim(trophy));
        notAchievedButton.Active = trophy.status is TrophyAchivement.NotAchieved or TrophyAchivement.NotActive;
        receivedMark.Active = trophy.status == TrophyAchivement.AchivedRecieved;
    }

    static string TimeLeft(DateTime end) =>
        $"{TextManager.Instance.GetString("AchievementText_All_0001")} {RequestResponseManager.Instance.GetRestTime(end)}";

    /// <summary>A trophy without a count is one step.</summary>
    public static (int Done, int Needed) Progress(TrophyInfo trophy)
    {
        // NotAchieved gives 0 of 1, Achived 1 of 1, so the gauge doesn't get a total of 0.
        if (trophy.param == 0)
            return (trophy.status == TrophyAchivement.NotAchieved ? 0 : 1, 1);
        // A count beyond the goal is cut: 12 of 10 shows as 10 of 10.
        return (Math.Min(trophy.count, trophy.param), trophy.param);
    }
}
