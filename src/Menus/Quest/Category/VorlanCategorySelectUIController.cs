/*
 * Loads the quest home with one request, splits the quests by banner type, hooks up the buttons,
 * then downloads and shows the banners. StartLoad runs OnLoad to its end before SetQuestLock,
 * which sets the locks from the tutorial flags and the server's dungeon lock. Groups that are open
 * but haven't been announced yet go on to QuestUnLock, which plays them one by one and saves the
 * flags. A tap on a banner chooses a category in the quest manager and changes the scene.
 */
using System.Collections;
using GwSystem.GwIO;

namespace Qov;

/// <summary>The quest home: the story, today's rounds, the clock tower, and what is on for a while.</summary>
public partial class VorlanCategorySelectUIController : Component
{
    const string LockAnimation = "VorlanQuestLockAnim";

    [Authored] BaseImgButtonCallbackEvent storyVorlanButton, dailyVorlanButton;
    [Authored] BaseImgButtonCallbackEvent? dungeonVorlanButton;

    /// <summary>On the story's picture: how the player wants to fight there.</summary>
    [Authored] BaseImgButtonCallbackEvent turnsButton, handButton;
    [Authored] SlidePanelGroupController eventPanelGroup, campaignPanelGroup;
    [Authored(Plays = "On")] Animator storyPickupAnimator;
    [Authored(Plays = "Lock Unlock>Normal")] Animator dailyQuestLockAnimator, eventQuestLockAnimator;
    [Authored(Plays = "Lock")] Animator dungeonLockAnimator;
    [Authored] BaseTextBox? dungeonLockTextBox;
    [Authored] SceneObject? dungeonLockObject;

    /// <summary>
    /// Names of the archives that Load has asked for, unloaded in OnDestroyed. A set, since two
    /// events can share a banner, and it must then be unloaded once.
    /// </summary>
    readonly HashSet<string> loadedArchives = [];
    List<QuestInfo> storyCategoryQuestInfoList = [], weekCategoryQuestInfoList = [], eventCategoryQuestInfoList = [];
    List<EventCampaignInfo> campaigns = [];
    bool dungeonLock;

    /// <summary>A group of quests that has just opened: what shows it, what is said, and what remembers it.</summary>
    sealed record UnLockInfo(Animator targetAnimator, string showTextLabel, string unlockFlagLabel);

    static VorlanQuestSceneManager Quest => VorlanQuestSceneManager.Instance;
    static TutorialManager Tutorial => TutorialManager.Instance;

    protected override void OnFirstFrame() => this.Open(StartLoad());

    protected override void OnDestroyed()
    {
        foreach (string archive in loadedArchives)
            ResourceUtility.Instance.UnLoadAllAssetsInRegistAssetBundle(archive);
    }

    IEnumerator StartLoad()
    {
        // SetQuestLock has to come second: dungeonLock arrives with the reply. When the request
        // fails OnLoad ends early, and the locks are set with dungeonLock still false.
        yield return OnLoad();
        SetQuestLock();
    }

    IEnumerator OnLoad()
    {
        Quest.Clear();
        var reply = Api.Ask(new VorlanSelectRequest());
        yield return reply;
        if (!reply.Succeeded)
            yield break;
        RequestResponseManager.Instance.ClearResponseCache<VorlanSelectResponse>();
        var quests = reply.Param.questList;
        storyCategoryQuestInfoList = quests.FindAll(static quest => quest.bannerType == VorlanBannerType.Story);
        weekCategoryQuestInfoList = quests.FindAll(static quest => quest.bannerType == VorlanBannerType.Daily);
        eventCategoryQuestInfoList = quests.FindAll(static quest => quest.bannerType == VorlanBannerType.Event);
        dungeonLock = reply.Param.dungeonLockFlg == BoolType.True;
        campaigns = reply.Param.eventCampaignList.FindAll(static campaign => campaign.vorlanHomeFlag);
        // Lowest number first: 1 comes before 5. Sort doesn't keep the order of equal priorities.
        // LargeBanner takes the first campaign that matches an event, so this order decides there
        // too.
        campaigns.Sort(static (one, other) => one.signboardPriority.CompareTo(other.signboardPriority));

        // The buttons look into the lists when tapped, not now. A category without quests gives
        // null, which GoToChapters ignores.
        this.On(storyVorlanButton, () => GoToChapters(storyCategoryQuestInfoList.FirstOrDefault()));
        this.On(turnsButton, () => GoToChapters(storyCategoryQuestInfoList.FirstOrDefault(), BattleType.DTBattle));
        this.On(handButton, () => GoToChapters(storyCategoryQuestInfoList.FirstOrDefault(), BattleType.Battle));
        this.On(dailyVorlanButton, () => GoToChapters(weekCategoryQuestInfoList.FirstOrDefault()));
        this.On(dungeonVorlanButton, static () =>
        {
            VorlanDungeonManager.Instance.Clear();
            LoadingManager.Instance.StartLoad(ScneType.VorlanDungeonTop, LoadUIController.LoadType.Normal);
        });
        // Needs campaigns already filtered and sorted, as the event banners take their pictures
        // from them.
        yield return ShowBanners();
        campaignPanelGroup.Object.Active = campaigns.Count > 0;
        yield return SlidePanelGroupController.SetSlidePanel(campaignPanelGroup, campaigns, ResourceConst.BannersAssetPath);
    }

    /// <summary>
    /// Does nothing without a quest. A caller that names no battle gets the turn battle.
    /// </summary>
    static void GoToChapters(QuestInfo? quest, BattleType battle = BattleType.DTBattle)
    {
        if (quest is null)
            return;
        Quest.ChooseCategory(quest.category, battle);
        Quest.GoToVorlanChapterScene(createDummyHistory: false, forcusNextChapter: false);
    }

    // Banners

    IEnumerator ShowBanners()
    {
        var daily = weekCategoryQuestInfoList.FirstOrDefault();
        // Names have no extension yet: events use "_large", campaigns "_small", and the daily
        // quest its bare file name. The query runs only when the list for the download is built
        // below.
        var files = eventCategoryQuestInfoList.Select(LargeBanner).Concat(campaigns.Select(static campaign => campaign.banner + "_small"));
        if (daily is not null)
            files = files.Append(daily.BannerFileName);
        // One download for all the banners, with shared names taken once, so that the loads below
        // find their files there.
        yield return ResourceUtility.Instance.DownloadFileAndWait([.. files.Distinct().Select(static name => name + ".bytes")]);

        if (daily is not null)
            yield return Load(daily.BannerFileName, dailyVorlanButton.SetSprite);
        eventPanelGroup.Object.Active = eventCategoryQuestInfoList.Count > 0;
        // Never more than there are banners: with seven events and five banners, the first five
        // are shown.
        eventPanelGroup.validBannerNum = Math.Min(eventCategoryQuestInfoList.Count, eventPanelGroup.banners.Count);
        for (int i = 0; i < eventPanelGroup.validBannerNum; i++)
        {
            // A panel without the controller is skipped, but its quest is not moved on to the
            // next: banner and quest keep the same index.
            if (eventPanelGroup.banners[i].Get<VorlanCategoryBannerController>() is not { } banner)
                continue;
            var quest = eventCategoryQuestInfoList[i];
            yield return Load(LargeBanner(quest), banner.SetSprite);
            banner.SetName(quest.questHomeId);
            banner.SetNewIcon(false);
            // An event past its end shows 0 rather than a negative number. Days are counted from
            // the server's time.
            banner.SetRemainingText(Math.Max(0, quest.GetRemainingDay(RequestResponseManager.Instance.serverTime)));
            // Asks the panel at the tap which banner is current instead of keeping i, so the
            // panel's index must match the order of the event list.
            this.On(banner.button, () => GoToEvent(eventCategoryQuestInfoList[eventPanelGroup.GetCurrentBannerIndex()]));
        }
    }

    /// <summary>A campaign for the event brings a banner of its own.</summary>
    string LargeBanner(QuestInfo quest)
    {
        // Ids match whatever their case. A campaign banner "a" gives "a_large"; without a matching
        // campaign the quest's own file name gets the ending.
        var campaign = campaigns.Find(campaign => campaign.eventCampaignId.Equals(quest.eventMasterId, StringComparison.OrdinalIgnoreCase));
        return (campaign?.banner ?? quest.BannerFileName) + "_large";
    }

    IEnumerator Load(string archive, Action<Sprite?> show)
    {
        // Noted before the load starts, so that an archive is also unloaded if the screen goes
        // away halfway through.
        loadedArchives.Add(archive);
        string path = $"{ResourceConst.BannersAssetPath}{archive}.png";
        yield return ResourceUtility.Instance.LoadAsset(archive, path, typeof(Sprite));
        // Gives null when the resource is missing or isn't a sprite, so whatever is passed as show
        // must take null.
        show(ResourceManager.Instance.GetResources(archive, path) as Sprite);
    }

    void GoToEvent(QuestInfo quest)
    {
        Analytics.Send("Event Enter " + quest.eventMasterId);
        // Extra categories use the ordinary chapter scene with the turn battle; the others go to
        // the event scene.
        if (VorlanCategory.IsExtra((int)quest.category))
        {
            GoToChapters(quest);
            return;
        }
        Quest.ChooseCategory(quest.category);
        Quest.GoToVorlanChapterSceneEvent(createDummyHistory: false);
    }

    // What the story hasn't opened yet

    void SetQuestLock()
    {
        List<UnLockInfo> opened = [];
        // Points to the story only while the daily quests are closed and the whole tutorial is
        // done.
        if (!Tutorial.IsFlagOn(GameConst.OPEN_FLAG_VORLAN_DAILY) && Tutorial.IsClearAllTutorial())
            storyPickupAnimator.SetTrigger("On");
        // The order of these two calls is the order in which newly opened groups are announced.
        Lock(GameConst.OPEN_FLAG_VORLAN_DAILY, new(dailyQuestLockAnimator, "QuestConfune_000", GameConst.OPEN_FLAG_VORLAN_DAILY_ANIM));
        Lock(GameConst.OPEN_FLAG_VORLAN_EVENT, new(eventQuestLockAnimator, "QuestConfune_001", GameConst.OPEN_FLAG_VORLAN_EVENT_ANIM));

        dungeonLockObject?.Active = dungeonLock;
        // The dungeon also stays locked until the event quests are open. The lock object and its
        // text, however, follow the server's lock alone.
        if (dungeonLock || !Tutorial.IsFlagOn(GameConst.OPEN_FLAG_VORLAN_EVENT))
            dungeonLockAnimator.SetTrigger("Lock");
        if (dungeonLock)
            dungeonLockTextBox?.SetTextLabel("QuestConfune_010");
        if (opened.Count > 0)
            this.Do(QuestUnLock(opened));

        // Two flags give three cases. Not open: it locks and stays so. Open but not yet announced:
        // it locks too and goes on the list, so that the unlocking can be seen. Open and
        // announced: the animator is left alone.
        void Lock(string openFlag, UnLockInfo group)
        {
            bool isOpen = Tutorial.IsFlagOn(openFlag);
            if (isOpen && Tutorial.IsFlagOn(group.unlockFlagLabel))
                return;
            group.targetAnimator.SetTrigger("Lock");
            if (isOpen)
                opened.Add(group);
        }
    }

    static IEnumerator QuestUnLock(List<UnLockInfo> groups)
    {
        yield return Wait.While(static () => LoadingManager.Instance.IsLoading);
        // Held through all the animations and messages; the finally gives it back even if one of
        // them throws.
        HistoryManager.LockBackKey(LockAnimation);
        try
        {
            foreach (var group in groups)
            {
                // A "Lock" trigger that the animator hasn't used yet would stay set and could lock
                // the group again after the unlocking.
                group.targetAnimator.ResetTrigger("Lock");
                group.targetAnimator.SetTrigger("Unlock");
                // The message waits for the end of the animation, so the player sees the lock open
                // before reading about it.
                yield return Wait.Until(() => group.targetAnimator.Is("Normal"));
                CommonUIManager.Instance.OpenTextBox(MultiWindowUIController.Type.Single, group.showTextLabel, "Client_Mes_OK");
                yield return Wait.ForPlayer(static () => !CommonUIManager.Instance.HasTextBox);
                // Set only after the player has closed the message; a group that was cut short
                // before this keeps its flag off and is announced again.
                Tutorial.SetFlagOn(group.unlockFlagLabel);
            }
        }
        finally
        {
            HistoryManager.ReleaseBackKey(LockAnimation);
        }
        // One save for all groups, after the back key is free again.
        yield return Tutorial.SaveFlagToServer(forceSave: true);
    }
}
