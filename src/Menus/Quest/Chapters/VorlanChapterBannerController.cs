/*
 * Fills a chapter card from the chapter alone or from the chapter and one of its stages. Both ways
 * share the progress, lock and battle icons, but only the first registers the card with the quest
 * manager and sets the time limit and the new, complete and clear marks. The lock comes from
 * VorlanCondition: any condition still open shows it.
 */
namespace Qov;

/// <summary>A chapter on a list, with how far the player is in it.</summary>
public partial class VorlanChapterBannerController : Component, IQuestBanner
{
    [Authored] BaseTextBox chapterTitleText, chapterNameText;
    [Authored] BaseTextBox chapterClearCurrentText, chapterClearMaxText, chapterRewardCurrentText, chapterRewardMaxText;
    [Authored] SceneObject newIcon, completeIcon, clearIcon;
    [Authored(Plays = "Wait In>End")] Animator? unlockAnime;
    [Authored] SceneObject dtBattleIcon;

    /// <summary>How long it can still be played; empty for one that stays.</summary>
    [Authored] BaseTextBox timeLimitText;

    /// <summary>In the order of <see cref="DayNightRistrictionsType"/>.</summary>
    [Authored] List<SceneObject> dayIcon;

    public virtual void UpdateUI(ChapterInfo chapter)
    {
        VorlanQuestSceneManager.Instance.AddBannerChapterList(chapter, this);
        chapterTitleText.SetTextLabel(chapter.chapterId);
        chapterNameText.SetTextLabel(chapter.name);
        // An end that doesn't parse leaves the text empty. The rest is measured against the
        // server's time, not the device's.
        timeLimitText.SetText(ServerDate.Parse(chapter.end) is { } end
            ? CreateTimeLimitText(end - RequestResponseManager.Instance.serverTime) : "");
        ShowProgress(chapter.stageList);
        // A single play of any stage takes the mark away, won or not.
        newIcon.Active = chapter.stageList.TrueForAll(static stage => stage.playCount == 0);
        completeIcon.Active = chapter.stageList.TrueForAll(static stage => stage.specialRewardFlg != 0);
        // Complete goes before clear, so it must be set first. Five stages won with four special
        // rewards show clear; with all five rewards only complete shows.
        clearIcon.Active = !completeIcon.Active && chapter.stageList.TrueForAll(static stage => stage.clearFlg != 0);
        ShowLock(VorlanCondition.GetConditionChapter(chapter) != VorlanCondition.ConditionType.Non);
        ShowBattle(chapter, null);
    }

    /// <summary>The chapter as the place of one of its stages.</summary>
    public virtual void UpdateUI(ChapterInfo chapter, StageInfo stage)
    {
        chapterTitleText.SetTextLabel(chapter.chapterId);
        chapterNameText.SetText($"{TextManager.Instance.GetString(chapter.name)} [{stage.stageNo}]");
        ShowProgress(chapter.stageList);
        ShowLock(VorlanCondition.GetConditionStage(stage) != VorlanCondition.ConditionType.Non);
        ShowBattle(chapter, stage);
    }

    /// <summary>Only the largest unit: days, hours or minutes.</summary>
    public static string CreateTimeLimitText(TimeSpan left)
    {
        (int count, string unit) = left switch
        {
            { Days: >= 1 } => (left.Days, "EQ_hi"),
            { Hours: >= 1 } => (left.Hours, "EQ_ji"),
            _ => (Math.Max(0, left.Minutes), "EQ_hun"),
        };
        // 26 hours give 1 with the day unit, 90 minutes give 1 with the hour unit, and 40 seconds
        // give 0 minutes. A time already past has negative parts, matches neither of the first
        // cases and also ends at 0.
        var texts = TextManager.Instance;
        return $"{texts.GetString("EQ_ato")} {count} {texts.GetString(unit)}";
    }

    void ShowProgress(List<StageCurrentStateInfo> stages)
    {
        chapterClearCurrentText.SetIntegerText(stages.Count(static stage => stage.clearFlg != 0));
        chapterClearMaxText.SetIntegerText(stages.Count);
        chapterRewardCurrentText.SetIntegerText(stages.Count(static stage => stage.specialRewardFlg != 0));
        chapterRewardMaxText.SetIntegerText(stages.Count);
    }

    void ShowLock(bool isLocked)
    {
        // The animator sits on the lock itself, so an open chapter hides it. It is made active
        // before the trigger is set.
        unlockAnime?.Object.Active = isLocked;
        if (isLocked)
            unlockAnime?.SetTrigger("Wait");
    }

    void ShowBattle(ChapterInfo chapter, StageInfo? stage)
    {
        dtBattleIcon.Active = chapter.stageType == BattleType.DTBattle;
        // Without a stage the comparison is with null, which no index equals, so all icons go off;
        // so they do for the action battle. In the turn battle a dayNight of 1 lights the second
        // icon.
        for (int i = 0; i < dayIcon.Count; i++)
            dayIcon[i].Active = dtBattleIcon.Active && i == (int?)stage?.dayNight;
    }

    /// <summary>
    /// Shows only on a card that ShowLock has left locked, as the object is hidden otherwise.
    /// </summary>
    public void PlayUnlockAnime() => unlockAnime?.SetTrigger("In");
}
