namespace Qov;

/// <summary>A trophy in the list.</summary>
public partial class TrophyBannerController : Component
{
    [Authored] SceneObject rewardImage;
    [Authored] BaseTextBox rewardNumText, nameText, timeLeftText, currentText, totalText;
    [Authored] BaseImgScript progressGauge;
    [Authored] BaseImgButtonCallbackEvent getButton;
    [Authored] SceneObject notAchievedButton, receivedMark;

    public void Show(TrophyInfo trophy, string endlessDate, Action<TrophyInfo> claim)
    {
        var reward = trophy.itemSetInfo ?? new();
        // Items come last in a reward, and are shown first.
        int first = reward.itemList.Count > 0 ? reward.statueList.Count + reward.mindList.Count : 0;
        rewardImage.Get<BaseImgScript>()?.RemoveSprite();
        reward.LoadResource(rewardImage, first);
        int many = reward.statueList.Count > 0 ? reward.statueList.Count : reward.mindList.Count;
        rewardNumText.SetIntegerText(reward.itemList.Count > 0 ? reward.itemList[0].count : many);
        nameText.SetTextLabel(trophy.achievementText);

        var (done, needed) = Progress(trophy);
        currentText.SetIntegerText(done);
        totalText.SetIntegerText(needed);
        progressGauge.SettingUpdate(done, needed);
        timeLeftText.SetText(trophy.acEnd == endlessDate ? "" : TimeLeft(TimeManager.GetDateTime(trophy.acEnd)));

        getButton.SetActive(trophy.status == TrophyAchivement.Achived);
        getButton.SetOnClickEvent(() => claim(trophy));
        notAchievedButton.Active = trophy.status is TrophyAchivement.NotAchieved or TrophyAchivement.NotActive;
        receivedMark.Active = trophy.status == TrophyAchivement.AchivedRecieved;
    }

    static string TimeLeft(DateTime end) =>
        $"{TextManager.Instance.GetString("AchievementText_All_0001")} {RequestResponseManager.Instance.GetRestTime(end)}";

    /// <summary>A trophy without a count is one step.</summary>
    public static (int Done, int Needed) Progress(TrophyInfo trophy)
    {
        if (trophy.param == 0)
            return (trophy.status == TrophyAchivement.NotAchieved ? 0 : 1, 1);
        return (Math.Min(trophy.count, trophy.param), trophy.param);
    }
}
