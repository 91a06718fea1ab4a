/*
 * Builds an event's home from one answer of the server and leads on to its stages, shop, gasha and
 * ranking. StartLoad runs once: it asks for the chapters, turns the player away if the event is
 * over, then shows the event, its banner and its chapters in that order. Tapping a chapter opens
 * its stage list over the chapters, or goes straight to its first stage when directStart is set.
 * Events.openStageListOnTransitionEventHome outlives the screen: SelectChapter sets it, Leave
 * clears it, and ShowChapters reads it to decide whether the stage list opens again on return.
 */
using System.Collections;

namespace Qov;

/// <summary>An event's home: its chapters, what it collects, its shop, and how long it stays.</summary>
public partial class EventHomeUIController : Component, IQuestList
{
    const int MapsKept = 5;

    [Authored] SceneObject chapterGroup;
    [Authored] BaseScrollRectController chapterScrollRect;
    [Authored] VorlanStageSelectUI2Controller stageSelectController;
    [Authored] BaseTextBox endText;

    /// <summary>The event's banner opens its page.</summary>
    [Authored] BaseImgButtonCallbackEvent eventPlateButton;
    [Authored] BaseImgButtonCallbackEvent eventShopButton, rewardCheckButton, eventGashaButton, eventRankingButton;

    [Authored] SceneObject eventPointInfoBase, eventItemInfoBase;
    [Authored] BaseTextBox eventPointValue;
    [Authored] List<ItemIconController> eventItemInfo;

    /// <summary>A chapter leads straight to its first stage.</summary>
    [Authored] bool directStart = false;

    readonly Thumbnails thumbnails = new();
    readonly ChapterMaps maps = new(MapsKept);
    readonly EventBanner banner = new();
    List<ChapterInfo> chapterInfoList = [];
    /// <summary>
    /// In seconds of Clock.RealTime, not a server date; zero until ShowEvent has set it.
    /// </summary>
    double endsAt;
    /// <summary>
    /// The whole seconds last written to endText. It starts at -1, which no count can reach, so the
    /// first call of ShowTimeLeft writes the text.
    /// </summary>
    int secondsLeft = -1;

    static VorlanQuestSceneManager Quest => VorlanQuestSceneManager.Instance;
    static EventDataManager Events => EventDataManager.Instance;
    static DateTime Now => RequestResponseManager.Instance.serverTime;

    /// <summary>What an event shows of itself, by what it collects.</summary>
    public readonly record struct Parts(bool Points, bool Items, bool Rewards, bool Shop)
    {
        public static Parts Of(EventInfo info)
        {
            var type = (EventCollectType)info.eventCollectType;
            bool pays = type is not (EventCollectType.None or EventCollectType.HiScore), hasShop = info.eventShopFlg == 1;
            // At most one of Rewards and Shop is true, as they differ in hasShop alone. Point
            // without a shop gives Points and Rewards; HiScoreShop with a shop gives Items and
            // Shop; None and HiScore give nothing, whatever the shop flag says.
            return new(type == EventCollectType.Point, type is EventCollectType.Item or EventCollectType.HiScoreShop, pays && !hasShop,
                pays && hasShop);
        }
    }

    protected override void OnFirstFrame() => this.Open(StartLoad());

    /// <summary>
    /// Gives back what the three loaders hold, and takes this list from Quest, which got it through
    /// ShowEvent at the end of StartLoad.
    /// </summary>
    protected override void OnDestroyed()
    {
        thumbnails.Release();
        maps.Release();
        banner.Release();
        Quest.Close(this);
    }

    protected override void OnFrame()
    {
        // Once the time is up the text is hidden, and the counting stops with it.
        if (endText.Object.Active)
            ShowTimeLeft();
    }

    void ShowTimeLeft()
    {
        // Cut down to whole seconds and held at zero: 90.7 seconds left give 90, and 0.7 already
        // count as over.
        int left = (int)Math.Max(0, endsAt - Clock.RealTime);
        endText.Object.Active = left > 0;
        // Runs every frame while the text shows, so the text is made anew when the whole second
        // changes and not more often.
        if (left == secondsLeft)
            return;
        secondsLeft = left;
        endText.SetText(TextManager.Instance.GetStringFormat("Event_Ends", TimeLeft.DaysText(TimeSpan.FromSeconds(left))));
    }

    /// <summary>False for a date that nobody can read.</summary>
    public static bool CheckHoldEvent(string date) => TimeManager.GetDateTime(date) > Now;

    /// <summary>
    /// Ends early if the request fails or the event is over; nothing of the page has been filled by
    /// then.
    /// </summary>
    IEnumerator StartLoad()
    {
        var reply = Api.Ask(new VorlanListRequest { category = (int)Quest.selectCategoryId });
        yield return reply;
        if (!reply.Succeeded)
            yield break;
        RequestResponseManager.Instance.ClearResponseCache<VorlanListResponse>();
        // Over means no event in the answer, an empty campaign id, or a finishedDate that has
        // passed. An empty finishedDate sets no limit.
        if (reply.Param.eventInfo is not { eventCampaignId: not "" } info || info.finishedDate != "" && !CheckHoldEvent(info.finishedDate))
        {
            CommonUIManager.Instance.OpenTextBox(MultiWindowUIController.Type.Single, "EQ_CAUTION_EXPIRED", "Client_Mes_0001",
                callback: static _ =>
            {
                // This page leaves the history before the category screen loads, so that going
                // back from there does not lead to the ended event again.
                HistoryManager.Instance.RemoveLatestHistory();
                LoadingManager.Instance.StartLoad(ScneType.VorlanQuestCategorySelect, LoadUIController.LoadType.Normal);
            });
            yield break;
        }
        Events.eventInfo = info;
        chapterInfoList = reply.Param.chapterList;
        // If eventBgm is not a number, no new music is started.
        if (int.TryParse(info.eventBgm, out int music))
            GameSoundUtil.PlayBGM(music);
        yield return thumbnails.Prepare(20);
        ShowEvent(info);
        yield return ShowBanner(info);
        yield return ShowChapters();
        Quest.ShowEvent(this);
        // Started on its own, so StartLoad ends without waiting for the tutorial or the windows.
        Start(AfterOpening());
    }

    /// <summary>
    /// Fills the parts that depend on the event alone and ties the buttons to their screens. The
    /// chapters follow in ShowChapters.
    /// </summary>
    void ShowEvent(EventInfo info)
    {
        var parts = Parts.Of(info);
        eventPointInfoBase.Active = parts.Points;
        eventPointValue.SetIntegerText(info.userEventPoint);
        eventItemInfoBase.Active = parts.Items;
        SetEventItemIcon(info.eventItemList);
        rewardCheckButton.SetActive(parts.Rewards);
        eventShopButton.SetActive(parts.Shop);
        eventShopButton.Interactable(!MaintenanceManager.IsMaintenanceStatus(HaltState.EventShop));
        // endDate closes the gasha and ends the countdown, while finishedDate, checked in
        // StartLoad, closes the whole page. Between the two the page still opens without the gasha
        // button.
        eventGashaButton.SetActive(CheckHoldEvent(info.endDate));
        eventRankingButton.SetActive(info.eventRankingFlg == 1);
        // The time left is measured in server time and then laid on the local running clock, so
        // OnFrame needs no server time to count down.
        endsAt = Clock.RealTime + (TimeManager.GetDateTime(info.endDate) - Now).TotalSeconds;
        // Called here because OnFrame skips a hidden text, and the text may have been hidden while
        // endsAt was still zero.
        ShowTimeLeft();

        // This button and the next lead to the same shop; Parts lets one of them show at most.
        this.On(eventShopButton, () => Leave(ScneType.Shop3));
        this.On(rewardCheckButton, () => Leave(ScneType.Shop3));
        this.On(eventGashaButton, () =>
        {
            GashaSceneManager.Instance.gashaGroupId = -1; // it opens on what is on top there
            Leave(ScneType.Gasha);
        });
        this.On(eventRankingButton, () =>
        {
            RankingDataManager.Instance.SetRankingParam(info.eventCampaignId, RankingEventType.Normal, info.userEventPoint);
            LoadingManager.Instance.StartAddSceneLoad("RankingUI", LoadUIController.LoadType.Blank);
        });
    }

    void SetEventItemIcon(List<ItemInfo> items)
    {
        for (int i = 0; i < eventItemInfo.Count; i++)
        {
            // Places beyond the end of the list get null and are hidden; items beyond the last
            // place are not shown.
            var item = items.ElementAtOrDefault(i);
            eventItemInfo[i].Object.Active = item is not null;
            if (item is null)
                continue;
            eventItemInfo[i].SetItem(item.itemId, item.count);
            eventItemInfo[i].GetNumTextBox()?.SetIntegerText(item.count, 0); // who has none yet is told so
        }
    }

    /// <summary>
    /// For leaving to another screen: with the flag cleared, the player finds the chapters on
    /// return and not the stage list that was last open.
    /// </summary>
    static void Leave(ScneType screen)
    {
        Events.openStageListOnTransitionEventHome = false;
        LoadingManager.Instance.StartLoad(screen, LoadUIController.LoadType.Normal);
    }

    IEnumerator ShowBanner(EventInfo info)
    {
        this.On(eventPlateButton, () =>
        {
            // Without a link the banner is still shown, but a tap does nothing.
            if (info.htmlLink != "")
                WebViewUIController.StartWebView(HttpConst.S3WebURL + info.htmlLink, show: true, null);
        });
        yield return banner.Load(eventPlateButton.SetSprite);
    }

    // Chapters

    IEnumerator ShowChapters()
    {
        Quest.UpdateChapterClearInfoStr(chapterInfoList);
        Quest.ClearBannerChapterList();
        Quest.ClearBannerStageList();
        yield return ChapterMaps.Download(chapterInfoList);
        // -1 if no chapter was chosen before, or if the chosen one belongs to another event.
        int focus = chapterInfoList.FindIndex(static chapter => chapter.chapterId == Quest.selectedChapterInfo?.chapterId);
        bool returns = focus >= 0;
        // The flag was set for a chapter that is not in this list, so it must not open a stage
        // list here.
        if (!returns)
            Events.openStageListOnTransitionEventHome = false;
        // Taken before focus moves on, so ReturnTo gets the chapter that the player comes from and
        // not the one after it.
        var last = returns ? chapterInfoList[focus] : null;
        // With four chapters, coming back from index 2 gives 3 if the next one is wanted, and
        // index 3 stays 3. Without a return it is 0, and an empty list gives -1, which ends the
        // method after Init.
        focus = Math.Min(Math.Max(0, focus) + (returns && Quest.forcusNextChapter ? 1 : 0), chapterInfoList.Count - 1);
        Quest.ReturnTo(last);

        chapterScrollRect.loadThumnail = (row, index) => row.Get<VorlanChapterBannerController>()?.UpdateUI(chapterInfoList[index]);
        chapterScrollRect.onClickThumnail = (_, index) => OnClickChapterThumnail(chapterInfoList[index]);
        chapterScrollRect.Init(chapterInfoList.Count);
        if (focus < 0)
            yield break;
        chapterScrollRect.FocusThumbnail(focus);
        // Opens the stages of the focused chapter, which may already be the one after the chapter
        // just played.
        if (Quest.selectedStageInfo is not null && Events.openStageListOnTransitionEventHome)
            yield return SelectChapter(chapterInfoList[focus]);
    }

    /// <summary>
    /// Three ways: straight to the first stage, into the stage list, or, where the chapter takes
    /// items to open, to the window that asks for them. That window works on the chosen chapter, so
    /// ChooseChapter comes first.
    /// </summary>
    void OnClickChapterThumnail(ChapterInfo chapter)
    {
        if (directStart)
        {
            this.Do(OnChapterStartScriptDirect(chapter));
            return;
        }
        if (VorlanCondition.GetConditionChapter(chapter) != VorlanCondition.ConditionType.Item)
        {
            this.Do(SelectChapter(chapter));
            return;
        }
        Quest.ChooseChapter(chapter);
        VorlanChapterSelectUIController.OpenSupport(VorlanQuestSceneManager.SupportUIType.ItemConditionChapter);
    }

    /// <summary>
    /// Skips the stage list. If the request fails or the chapter has no stages, the chapter stays
    /// chosen and no window opens.
    /// </summary>
    IEnumerator OnChapterStartScriptDirect(ChapterInfo chapter)
    {
        Quest.ChooseChapter(chapter);
        var reply = Api.Ask(new StageListRequest { chapterId = chapter.chapterId, stageType = chapter.stageType });
        yield return reply;
        if (reply.Succeeded && reply.Param.stageList is [var first, ..])
            VorlanStageSelectUI2Controller.Choose(first, this, isOnMap: false);
    }

    IEnumerator SelectChapter(ChapterInfo chapter)
    {
        Quest.EnterChapter(chapter);
        Events.openStageListOnTransitionEventHome = true;
        yield return maps.Load(chapter); // each stage shows a corner of it
        // Hidden after the map has loaded, so the chapters stay in sight meanwhile. The callback
        // brings them back, both when the stage list closes and when its request fails.
        chapterGroup.Active = false;
        yield return stageSelectController.Open(chapter, () => chapterGroup.Active = true);
    }

    /// <summary>
    /// The tutorial comes first and is waited for. The windows open again if the player comes from
    /// the teams with both a chapter and a stage still chosen.
    /// </summary>
    IEnumerator AfterOpening()
    {
        yield return TutorialManager.Instance.CheckAndStartTutorial(GameConst.HintVorlanEventLabel);
        if (Quest.ComesFromTeams() && Quest is { selectedChapterInfo: not null, selectedStageInfo: not null })
            yield return VorlanChapterSelectUIController.ReopenWindows();
    }

    /// <summary>
    /// Settles paid items without asking the server: first in the conditions of the chapters, then
    /// in what the player holds.
    /// </summary>
    public void VorlanConditionItemUse(IReadOnlyList<StartConditionItemInfo> spent)
    {
        VorlanCondition.Spend(chapterInfoList.SelectMany(static chapter => chapter.startConditionItemList), spent);
        var held = Events.eventInfo?.eventItemList ?? [];
        // Changes the items of Events.eventInfo themselves. Prices of the same item add up: 5
        // held, with 2 and 1 spent, leave 2.
        foreach (var item in held)
            item.count -= spent.Where(price => price.itemId == item.itemId).Sum(static price => price.count);
        SetEventItemIcon(held);
    }
}
