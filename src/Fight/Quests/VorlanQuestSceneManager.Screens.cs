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
    public SupportUIType supportUIType { get; private set; }

    /// <summary>Those that are open.</summary>
    public IQuestList? stageSelectController { get; private set; }
    public IQuestList? eventHomeUIController { get; private set; }
    public IQuestList? chapterSelectController { get; private set; }

    /// <summary>The player has chosen the stage on the map of its wing.</summary>
    public bool isOnMap { get; private set; }

    /// <summary>The chapter screen shows the one after it next time.</summary>
    public bool forcusNextChapter { get; private set; }

    /// <summary>The player went to change his team and comes back to the quest.</summary>
    public bool toFormation { get; private set; }

    /// <summary>He has not yet said no to an interrupted battle.</summary>
    public bool VorlanResumptionFlg { get; set; }

    /// <summary>All headers show the time to full stamina, not to the next point.</summary>
    public bool ApRecoveryFlg { get; set; }

    public void PrepareSupport(SupportUIType type) => supportUIType = type;

    public void GoToTeams() => toFormation = true;

    /// <summary>True once, for a player who comes back from his teams or statues.</summary>
    public bool ComesFromTeams()
    {
        bool comes = toFormation;
        toFormation = false;
        return comes;
    }

    /// <summary>The player stands among the chapters again.</summary>
    /// <param name="chapter">Where he was; null if it isn't there any more.</param>
    public void ReturnTo(ChapterInfo? chapter)
    {
        Choice = Choice with { selectedChapterInfo = chapter };
        forcusNextChapter = false;
    }

    // Which lists are open

    public void ShowStages(IQuestList list) => stageSelectController = list;
    public void ShowChapters(IQuestList list) => chapterSelectController = list;
    public void ShowEvent(IQuestList list) => eventHomeUIController = list;

    public void Close(IQuestList list)
    {
        if (stageSelectController == list)
            stageSelectController = null;
        if (chapterSelectController == list)
            chapterSelectController = null;
        if (eventHomeUIController == list)
            eventHomeUIController = null;
        Forget(bannerChapterList, list);
        Forget(bannerStageList, list);
    }

    /// <summary>A banner would keep its whole screen in memory, through battles and until the next list is opened.</summary>
    static void Forget(Dictionary<IQuestBanner, string> banners, IQuestList list)
    {
        var scene = (list as Component)?.Object.Scene;
        foreach (var banner in banners.Keys)
            if (banner is Component { IsDestroyed: var isGone } item && (isGone || item.Object.Scene == scene))
                banners.Remove(banner);
    }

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
