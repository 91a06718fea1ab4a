using System.Globalization;

namespace Qov;

/// <summary>A chapter or stage on a screen, whose lock can spring open.</summary>
public interface IQuestBanner
{
    void PlayUnlockAnime();
}

/// <summary>A screen with chapters or stages that count what the player has to open them.</summary>
public interface IQuestList
{
    void VorlanConditionItemUse(IReadOnlyList<StartConditionItemInfo> spent);
}

/// <summary>What the quest screens tell each other.</summary>
public partial class VorlanQuestSceneManager
{
    public enum SupportUIType { SupportSelect, SupportSelectStatueCondition, ItemConditionChapter, ItemConditionStage }

    readonly Dictionary<IQuestBanner, string> bannerChapterList = [], bannerStageList = [];

    /// <summary>How far the player is, for the statistics: chapters, then the last cleared stage of the last one, as "305".</summary>
    string chapterClearInfoStr = "";

    /// <summary>What the support screen is opened for.</summary>
    public SupportUIType supportUIType { get; set; }

    /// <summary>Those that are open.</summary>
    public IQuestList? stageSelectController { get; set; }
    public IQuestList? eventHomeUIController { get; set; }
    public IQuestList? chapterSelectController { get; set; }

    void ForgetScreens()
    {
        ClearBannerChapterList();
        ClearBannerStageList();
        stageSelectController = null;
        eventHomeUIController = null;
        chapterSelectController = null;
        chapterClearInfoStr = "";
    }

    /// <summary>A banner that is used again stands for its new chapter alone.</summary>
    public void AddBannerChapterList(ChapterInfo chapter, IQuestBanner banner) => bannerChapterList[banner] = chapter.chapterId;

    public void AddBannerStageList(StageInfo stage, IQuestBanner banner) => bannerStageList[banner] = stage.stageId;

    public IQuestBanner? GetChapterBanner(string chapterId) => Find(bannerChapterList, chapterId);

    public IQuestBanner? GetStageBanner(string stageId) => Find(bannerStageList, stageId);

    static IQuestBanner? Find(Dictionary<IQuestBanner, string> banners, string id) =>
        id == "" ? null : banners.FirstOrDefault(entry => entry.Value == id).Key;

    public void ClearBannerChapterList() => bannerChapterList.Clear();

    public void ClearBannerStageList() => bannerStageList.Clear();

    /// <summary>What was spent on one lock is missing at all others that want the same.</summary>
    public void VorlanConditionItemUse(IReadOnlyList<StartConditionItemInfo> spent)
    {
        stageSelectController?.VorlanConditionItemUse(spent);
        eventHomeUIController?.VorlanConditionItemUse(spent);
        chapterSelectController?.VorlanConditionItemUse(spent);
    }

    // Statistics

    public void UpdateChapterClearInfoStr(IReadOnlyList<ChapterInfo> chapters)
    {
        int cleared = chapters.LastOrDefault()?.stageList.FindLastIndex(static stage => stage.clearFlg == 1) + 1 ?? 0;
        chapterClearInfoStr = chapters.Count == 0 ? "" : string.Create(CultureInfo.InvariantCulture, $"{chapters.Count}{cleared:00}");
    }

    string CategoryName => $"{selectCategoryId}".Replace("VORLAN_TYPE_", "", StringComparison.Ordinal);

    string StageValue => string.Create(CultureInfo.InvariantCulture, $"{selectedChapterInfo?.chapterNum}{selectedStageInfo?.stageNo:00}");

    void SendStartStatistics()
    {
        Analytics.SetTag("Max " + CategoryName, chapterClearInfoStr);
        if (selectedChapterInfo is not null && selectedStageInfo is not null)
            Analytics.Send((IsDungeon ? "Dungeon Play " : "Play ") + CategoryName, StageValue);
    }

    public void SendClearVorlanStatistics()
    {
        if (selectedChapterInfo is not null && selectedStageInfo is not null)
            Analytics.Send("Clear " + CategoryName, StageValue);
    }
}
