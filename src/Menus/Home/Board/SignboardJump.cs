/*
 * Turns a tapped home banner into a move to another scene, a web page or a message.
 * ExecSignboardEvent asks Refusal first and shows its text in a box; only when nothing stands in
 * the way does it switch on signboardNextScene. Targets are written into the singleton managers
 * before LoadingManager changes the scene, so that the next scene finds its choice there. The
 * workshop and the event shop need a server reply first and run as routines. TakeQuests has to run
 * before a story or daily banner is followed, since GoToQuests takes the category from the lists
 * it fills.
 */
using System.Collections;
using System.Globalization;

namespace Qov;

/// <summary>Where the home screen's banners lead.</summary>
public sealed class SignboardJump
{
    const string Ok = "Client_Mes_OK";

    /// <summary>
    /// Filled in the order the quests arrive, and GoToQuests uses the first entry, so that order
    /// decides which category opens.
    /// </summary>
    readonly List<QuestInfo> storyCategoryQuestInfoList = [], weekCategoryQuestInfoList = [];

    public void TakeQuests(IEnumerable<QuestInfo> quests)
    {
        // Quests of other banner types give null, and the ?. then skips the Add. Each call adds to
        // what earlier calls left in the lists.
        foreach (var quest in quests)
            (quest.bannerType switch
            {
                VorlanBannerType.Story => storyCategoryQuestInfoList,
                VorlanBannerType.Daily => weekCategoryQuestInfoList,
                _ => null,
            })?.Add(quest);
    }

    /// <summary>What keeps the player from going there: the text of the refusal and its button; null when nothing does.</summary>
    public static (string Text, string Button)? Refusal(string nextScene, string number) => nextScene switch
    {
        "vorlan" when CategoryOf(number) is { } category && VorlanCategory.IsEvent((int)category)
            && !IsOpen(GameConst.OPEN_FLAG_VORLAN_EVENT) => ("QuestConfune_003", Ok),
        "vorlan" when CategoryOf(number) is { } category && IsDaily(category) && !IsOpen(GameConst.OPEN_FLAG_VORLAN_DAILY) =>
            ("QuestConfune_004", Ok),
        "gasha" when MaintenanceManager.IsMaintenanceStatus(HaltState.Gasha) => ("MyPage_Massage_25", Ok),
        "clan" when MaintenanceManager.IsMaintenanceStatus(HaltState.Clan) => ("MyPage_Massage_24", Ok),
        _ => null,
    };

    static bool IsOpen(string flag) => TutorialManager.Instance.IsFlagOn(flag);

    /// <summary>
    /// Both ends of the range count as daily.
    /// </summary>
    static bool IsDaily(VorlanCategoryType category) =>
        category is >= VorlanCategory.VORLAN_TYPE_DAILY_START and <= VorlanCategory.VORLAN_TYPE_DAILY_END;

    /// <summary>
    /// The cast doesn't check that the number is a declared category; only text that isn't a number
    /// gives null.
    /// </summary>
    static VorlanCategoryType? CategoryOf(string number) => NumberOf(number) is { } category ? (VorlanCategoryType)category : null;

    /// <summary>
    /// "12" and " 12 " give 12; "", "abc" and "3000000000", which overflows an int, give null. The
    /// invariant culture keeps the device's language out of the parsing.
    /// </summary>
    static int? NumberOf(string text) =>
        int.TryParse(text, NumberStyles.Integer, CultureInfo.InvariantCulture, out int number) ? number : null;

    /// <summary>Goes where the banner leads. True when the player leaves the home screen, which then takes no more taps.</summary>
    public bool ExecSignboardEvent(BannerInfo banner)
    {
        // The pattern matches only when Refusal returned a value, and takes it apart in the same
        // step.
        if (Refusal(banner.signboardNextScene, banner.signboardNum) is var (text, button))
        {
            CommonUIManager.Instance.OpenTextBox(MultiWindowUIController.Type.Single, text, button);
            return false;
        }
        switch (banner.signboardNextScene)
        {
            case "webview":
                OpenPage(banner);
                return false;
            case "vorlan":
                GoToQuests(banner);
                return true;
            case "gasha":
                GoToGasha(banner);
                return true;
            // When the number can't be read the guard fails and the banner falls through to
            // default, which does nothing. The same holds for growth, tree and evolution.
            case "eventshop" when CategoryOf(banner.signboardNum) is { } category:
                // The move depends on a reply that is still to come, so home goes on taking taps.
                // This class is no component, so the routine runs on the manager's host.
                CommonUIManager.Instance.HostComponent.Do(GoToEventShop(category));
                return false;
            case "clan":
                LoadingManager.Instance.JumpLoad(ScneType.Clan);
                return true;
            case "growth" when NumberOf(banner.signboardNum) is { } grower:
                CommonUIManager.Instance.HostComponent.Do(GoToWorkshop(grower));
                return true;
            case "tree" when NumberOf(banner.signboardNum) is { } learner:
                FormationSceneManager.Instance.selectTreeStatueUID = learner;
                LoadingManager.Instance.StartLoad(ScneType.GrowthTreeBoard, LoadUIController.LoadType.Normal);
                return true;
            case "evolution" when NumberOf(banner.signboardNum) is { } ready:
                // Both fields go in before the load: which statue, and that its detail is wanted
                // at once.
                FormationSceneManager.Instance.backupSelectEvolutionStatueUID = ready;
                FormationSceneManager.Instance.isJumpEvolutionDetailPhase = true;
                LoadingManager.Instance.StartLoad(ScneType.EvolutionSelect, LoadUIController.LoadType.Normal);
                return true;
            case "tower":
                VorlanDungeonManager.Instance.Clear();
                LoadingManager.Instance.StartLoad(ScneType.VorlanDungeonTop, LoadUIController.LoadType.Normal);
                return true;
            case "books":
                LoadingManager.Instance.StartLoad(ScneType.AdventureBook, LoadUIController.LoadType.Normal);
                return true;
            // Without a cached event list, or with no season in it, the banner does nothing.
            case "arena" when RequestResponseManager.Instance.GetResponse<EventListResponse>()?.GetNearyPVPInfo() is { } season:
                GoToArena(season);
                return true;
            case "window":
                LoadingManager.Instance.StartAddSceneLoad(banner.signboardParam, LoadUIController.LoadType.Blank);
                return false;
            default:
                return false;
        }
    }

    /// <summary>Whoever hasn't been told what is done there chooses first, and is told.</summary>
    static IEnumerator GoToWorkshop(int statue)
    {
        var reply = Api.Ask(new StatueInfoRequest { statueuId = statue });
        yield return reply;
        if (!reply.Succeeded)
            yield break;
        // Cleared only after a good reply, so a failed request leaves the workshop's state as it
        // was. The target has to follow Clear, not precede it.
        BuildSceneManager.Instance.Clear();
        BuildSceneManager.Instance.targetStatueInfo = reply.Param.statueInfo;
        LoadingManager.Instance.StartLoad(IsOpen(GameConst.HintStatueBuildLabel) ? ScneType.StatueBuildHome : ScneType.StatueBuildSelect,
            LoadUIController.LoadType.Normal);
    }

    static IEnumerator GoToEventShop(VorlanCategoryType category)
    {
        var reply = Api.Ask(new VorlanListRequest { category = (int)category });
        yield return reply;
        // A missing event or an empty campaign id means there is no shop to enter, and the player
        // stays where he is.
        if (reply.Succeeded && reply.Param.eventInfo is { eventCampaignId.Length: > 0 } running)
        {
            EventDataManager.Instance.eventInfo = running;
            LoadingManager.Instance.StartLoad(ScneType.Shop3, LoadUIController.LoadType.Normal);
        }
    }

    public static void GoToArena(EventListResponse.EventCampaignInfo season)
    {
        // Clear comes first, so that it can't wipe the season set on the next line.
        VSBattleManager.Instance.Clear();
        VSBattleManager.Instance.pvpEventCampaignInfo = season;
        LoadingManager.Instance.JumpLoad(ScneType.PvpHome);
    }

    static void OpenPage(BannerInfo banner)
    {
        // Unless the parameter is "browser", htmlLink is only the tail of an address and is joined
        // to S3WebURL. For "browser" it goes to the device as it stands.
        if (banner.signboardParam != "browser")
        {
            WebViewUIController.StartWebView(HttpConst.S3WebURL + banner.htmlLink, show: true, null);
            return;
        }
        Device.Open(banner.htmlLink);
        UIManager.Clear();
    }

    void GoToQuests(BannerInfo banner)
    {
        // An unreadable number still leads somewhere: to the choice of categories.
        if (CategoryOf(banner.signboardNum) is not { } category)
        {
            GoToCategories();
            return;
        }
        // Both flags describe the category the banner names. They are taken before category may be
        // replaced below, and the later branches rely on them.
        bool isEvent = VorlanCategory.IsEvent((int)category), isDaily = IsDaily(category);
        if (!isEvent)
        {
            // The banner names any category of its kind; what is open now stands in the server's list.
            if ((isDaily ? weekCategoryQuestInfoList : storyCategoryQuestInfoList).FirstOrDefault() is not { } open)
            {
                GoToCategories();
                return;
            }
            // If a daily banner names one daily category but the first daily quest received
            // belongs to another, the latter opens. Events skip this and keep the banner's own
            // category.
            category = open.category;
        }
        var quest = VorlanQuestSceneManager.Instance;
        quest.Clear();
        // Only ByHand gives Battle; any other parameter gives DTBattle. The same value goes into
        // both the category and the chapter, so the two agree.
        var battle = banner.signboardParam == BannerInfo.ByHand ? BattleType.Battle : BattleType.DTBattle;
        quest.ChooseCategory(category, battle);
        quest.ChooseChapter(new() { category = (int)category, stageType = battle, chapterId = banner.chapterId });
        if (!isDaily)
            quest.ChooseStage(new()); // its chapter opens at once, at the next stage
        if (isEvent)
        {
            // With a chapter named, the event's home is told to open its stage list on arrival;
            // with "" it isn't.
            EventDataManager.Instance.openStageListOnTransitionEventHome = banner.chapterId != "";
            quest.GoToVorlanChapterSceneEvent(createDummyHistory: true);
        }
        else
            quest.GoToVorlanStageScene(createDummyHistory: true);
    }

    static void GoToCategories() => LoadingManager.Instance.JumpLoad(ScneType.VorlanQuestCategorySelect);

    static void GoToGasha(BannerInfo banner)
    {
        var gasha = GashaSceneManager.Instance;
        // "7" sets both group ids to 7. Text that is no number leaves both untouched, while the
        // category below is set either way.
        if (NumberOf(banner.signboardNum) is { } group)
            gasha.gashaGroupId = gasha.gashaStepGroupId = group;
        gasha.gashaCategoryId = banner.signboardParam switch
        {
            "event" => GashaCategory.Event,
            "statue" => GashaCategory.Statue,
            "mind" => GashaCategory.Mind,
            _ => GashaCategory.None,
        };
        LoadingManager.Instance.JumpLoad(ScneType.Gasha);
    }
}
