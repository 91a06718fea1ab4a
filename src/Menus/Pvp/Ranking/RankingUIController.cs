/*
 * Runs an event's ranking screen, with one toggle for players or clans and one for the top or the
 * player's surroundings. OnLoad finds the event's rankings, sets the toggles, then loads a list
 * and its rewards. Later each toggle goes through Choose to a switch routine, which changes the
 * selection, calls UpdateRanking and puts the old selection back if no answer came. UpdateRanking
 * takes a recent reply from the cache or asks the server, and Show draws it. The open ranking, the
 * rewards and the player's place live in RankingDataManager, where the reward screen reads them
 * too.
 */
using System.Collections;
using static Qov.ResponseParameterCode;

namespace Qov;

/// <summary>An event's ranking: the best, or those around the player; his own place, and what it is worth.</summary>
public partial class RankingUIController : Component
{
    /// <summary>Around the player, or the top.</summary>
    public enum Filter { Around, Top }

    const string Nobody = "Clan_Ranking_bou", Ok = "Client_Mes_OK";

    [Authored] BaseTextBox titleText, endDateText, orderText, scoreText;

    /// <summary>Players or clans, for whoever has a place among both.</summary>
    [Authored] BaseToggleGroup typeToggleGroup;
    [Authored] BaseToggleGroup filterToggleGroup;
    [Authored] BaseScrollRectController scrollRect;
    [Authored] List<ItemIconController> rankingRewardIcons;
    [Authored] BaseImgButtonCallbackEvent rewardCheckButton;

    readonly Thumbnails thumbnails = new();

    /// <summary>Whoever goes to and fro sees the same lists for a minute.</summary>
    readonly Dictionary<(string Ranking, Filter), (DateTime At, RankingDetailResponse Reply)> known = [];

    /// <summary>
    /// The reply now on the screen. IsClan, Place and the rows read it and not the toggles, so they
    /// go on matching the visible list while a new one is awaited or after a request has failed.
    /// </summary>
    RankingDetailResponse shown = new();
    Filter currentFilter;

    static RankingDataManager Ranking => RankingDataManager.Instance;
    static CommonUIManager Common => CommonUIManager.Instance;
    static UserInfoMini Me => RequestResponseManager.Instance.responseCacheManager.userInfoMini ?? new();
    static string Key => Ranking.currentRankingInfo?.rankingKey ?? "";

    bool IsClan => shown.type == RankingType.Clan;
    int Place => IsClan ? shown.clanRank : shown.personalRank;

    protected override void OnFirstFrame()
    {
        scrollRect.loadThumnail = FillRow;
        this.On(rewardCheckButton,
            static () => LoadingManager.Instance.StartAddSceneLoad("RankingRewardListUI", LoadUIController.LoadType.Blank));
        this.Open(OnLoad());
    }

    protected override void OnDestroyed()
    {
        thumbnails.Release();
        ClanCommonUtility.DestroyClanEmblem();
    }

    IEnumerator OnLoad()
    {
        yield return thumbnails.Prepare(64);
        yield return ClanCommonUtility.SetupClanEmblem();
        // The manager outlives this screen, so a place from an earlier ranking is cleared; until
        // GetRankingReward sets it again, currentReward is null.
        Ranking.myRankingOrder = 0;
        // IsOwn compares rows with this id. The reply is not read here, because Me takes the id
        // from the response cache.
        if (Me.id == "")
            yield return Api.Ask(new UserInfoMiniRequest());
        yield return Ranking.SetRankingInfo();
        typeToggleGroup.Object.Active = Ranking.rankingList.Count > 1;
        ShowType();
        typeToggleGroup.AddListener(0, isOn => Choose(isOn, RankingType.Personal));
        typeToggleGroup.AddListener(1, isOn => Choose(isOn, RankingType.Clan));
        // A player without points begins at the top, since there may be nobody around him to show.
        SetFilter(Ranking.setRankingPoint < 1 ? Filter.Top : Filter.Around);
        filterToggleGroup.AddListener((int)Filter.Around, isOn => Choose(isOn, Filter.Around));
        filterToggleGroup.AddListener((int)Filter.Top, isOn => Choose(isOn, Filter.Top));
        yield return UpdateRanking(static _ => { });
        yield return GetRankingReward();
    }

    void SetFilter(Filter filter)
    {
        // Set before the toggle, so that Choose would find nothing to change if the toggle called
        // it.
        currentFilter = filter;
        filterToggleGroup.SetIsOnTrigger((int)filter, true, forceIgnoreCallRegistFunc: true);
    }

    void Choose(bool isOn, RankingType type)
    {
        if (isOn && type != Ranking.currentRankingInfo?.type)
            this.Do(SwitchType(type));
    }

    /// <summary>It begins at the top: a clan may have a place before its member has one.</summary>
    IEnumerator SwitchType(RankingType type)
    {
        // UpdateRanking reads its key and range from the shared selection, so both must change
        // before it is called. The old pair is kept for the way back.
        var before = (Ranking: Ranking.currentRankingInfo, Filter: currentFilter);
        Ranking.currentRankingInfo = Ranking.rankingList.Find(ranking => ranking.type == type);
        SetFilter(Filter.Top);
        bool isShown = false;
        yield return UpdateRanking(answer => isShown = answer);
        // The flag turns true only when UpdateRanking reports an answer, so every way it can end
        // early counts as a failure. The old list is still on the screen and fits the restored
        // toggles.
        if (!isShown)
        {
            Ranking.currentRankingInfo = before.Ranking;
            SetFilter(before.Filter);
            ShowType();
            yield break;
        }
        // Rewards belong to a ranking and not to a filter, so they are loaded again here but not
        // in SwitchFilter.
        yield return GetRankingReward();
    }

    void ShowType() => typeToggleGroup.SetIsOnTrigger(Ranking.currentRankingInfo?.type == RankingType.Clan ? 1 : 0, true,
        forceIgnoreCallRegistFunc: true);

    void Choose(bool isOn, Filter filter)
    {
        if (isOn && filter != currentFilter)
            this.Do(SwitchFilter(filter));
    }

    /// <summary>Nobody stands around a player without a place: he is told so, and stays at the top.</summary>
    IEnumerator SwitchFilter(Filter filter)
    {
        // Place comes from the reply on the screen, so this needs no request. currentFilter has
        // not changed yet; only the toggle has to go back.
        if (filter == Filter.Around && Place < 1)
        {
            filterToggleGroup.SetIsOnTrigger((int)Filter.Top, true, forceIgnoreCallRegistFunc: true);
            string label = IsClan ? "Clan_Ranking_Not_Participation" : "Per_Ranking_Not_Participation";
            Common.OpenTextBox(MultiWindowUIController.Type.Single, label, Ok);
            yield return Wait.ForPlayer(static () => !Common.HasTextBox, "the player to read");
            yield break;
        }
        var before = currentFilter;
        currentFilter = filter;
        bool isShown = false;
        yield return UpdateRanking(answer => isShown = answer);
        if (!isShown)
            SetFilter(before);
    }

    /// <param name="result">Whether there is an answer. Without one the lists stay as they are.</param>
    IEnumerator UpdateRanking(Action<bool> result)
    {
        // Replies are kept by ranking and filter together, so the top and the surroundings of one
        // ranking age separately. One that is too old is asked for again and replaced.
        bool isFresh = known.TryGetValue((Key, currentFilter), out var last)
            && (Clock.Now - last.At).TotalSeconds < GameConst.WaitSecondForUpdateRanking;
        if (!isFresh)
        {
            var reply = Api.Ask(new RankingDetailRequest
            {
                eventCampaignId = Ranking.campaignId,
                rankingKey = Key,
                rankingRange = (int)currentFilter,
            });
            yield return reply;
            if (!reply.Succeeded)
            {
                // Only an answer that came with a refusal is explained here; either way the
                // routine ends without calling result, which tells the caller to go back.
                if (reply.IsOk)
                    yield return Refuse(reply.Status);
                yield break;
            }
            last = known[(Key, currentFilter)] = (Clock.Now, reply.Param);
        }
        shown = last.Reply;
        Show();
        result(true);
    }

    static IEnumerator Refuse(Status status)
    {
        // A closed event leaves nothing to show, so the player leaves the screen; after any other
        // refusal he reads the message and stays.
        if (status == Status.E_EVENT_NOT_OPEN)
        {
            yield return Ranking.Leave();
            yield break;
        }
        Common.OpenTextBox(MultiWindowUIController.Type.Single, status, GetErrorTextLabel(status), Ok);
        yield return Wait.ForPlayer(static () => !Common.HasTextBox, "the player to read");
    }

    void Show()
    {
        var texts = TextManager.Instance;
        titleText.SetTextLabel(shown.rankingName);
        var left = TimeManager.GetDateTime(shown.endDate) - RequestResponseManager.Instance.serverTime;
        endDateText.SetText($"{texts.GetString("PVPHOME_00018_TEXT")} {TimeLeft.DaysText(left)}");
        orderText.SetText(Place < 1 ? texts.GetString(Nobody) : texts.GetStringFormat("Arena_Place", Place));
        scoreText.SetLongText(IsClan ? shown.clanEventPoint : shown.userEventPoint);
        int count = IsClan ? shown.clanRankList.Count : shown.personalRankList.Count;
        scrollRect.Init(count);
        // The list around the player is scrolled to put his own row in the middle; the top list
        // stays where Init puts it.
        if (currentFilter == Filter.Around)
            scrollRect.Focus(CentreOf(FindOwn(), count), 0);
    }

    int FindOwn() => IsClan ? shown.clanRankList.FindIndex(IsOwn) : shown.personalRankList.FindIndex(IsOwn);
    static bool IsOwn(PersonalRankingInfo row) => row.userId == Me.id;
    static bool IsOwn(ClanRankingInfo row) => row.clanId == RequestResponseManager.Instance.responseCacheManager.userInfo?.clanId;

    /// <summary>How far the list is scrolled, from 1 at the top to 0, when this row stands in the middle.</summary>
    float CentreOf(int row, int count)
    {
        // Hidden is the height that does not fit into the view. With 14 rows of 100 in a view of
        // 400 it is 1000: row 6 has its middle at 650, so (650 - 200) / 1000 = 0.45 and the result
        // is 0.55. Row 0 would give 1.15 and row 13 -0.15, hence the clamp. A missing row, or a
        // list that fits, gives 1.
        float cell = scrollRect.thumnailCellSize.Y, view = scrollRect.Object.NeedArea().Size.Y, hidden = cell * count - view;
        return row < 0 || hidden <= 0 ? 1 : Math.Clamp(1 - ((row + 0.5f) * cell - view / 2) / hidden, 0, 1);
    }

    void FillRow(SceneObject cell, int index)
    {
        var row = cell.Get<RankingBannerController>();
        if (IsClan)
            row?.SetTownInfo(shown.clanRankList[index], IsOwn(shown.clanRankList[index]));
        else
            row?.SetUserInfo(shown.personalRankList[index], IsOwn(shown.personalRankList[index]));
    }

    IEnumerator GetRankingReward()
    {
        yield return Ranking.LoadRewards();
        // Must come before currentReward is read, which looks for the first band whose rankMax
        // reaches this place: with bands up to 1, 10 and 100, place 7 gets the second. A place
        // below 1 gives null.
        Ranking.myRankingOrder = Place;
        RewardIcon.ShowAll(rankingRewardIcons, Ranking.currentReward?.rewardItemSet);
        // The reward screen sends the player away when there are no rewards, so the button is
        // active only if some were loaded.
        rewardCheckButton.SetActive(Ranking.rewardList.Count > 0);
    }
}
