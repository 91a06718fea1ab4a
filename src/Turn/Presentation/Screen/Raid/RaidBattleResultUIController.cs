/*
 * Shows the raid guest in one of two modes: just discovered, or after a battle with what that
 * battle brought. Open reads the static mode and the cached RaidEndResponse once, decides from
 * them which groups are visible, then fills in the guest, the result and the buttons. OnFrame
 * keeps the time left and the raid points current. The gifts come later, when the popup event
 * arrives, and are shown one window after another. A fight button goes through CheckRaidPoint,
 * which asks for payment if points are short and then hands over to RaidWay.
 */
using System.Collections;
using GwSystem.GwUI;

namespace Qov;

/// <summary>
/// The guest, and what can be done about him: after a battle what it has brought, then the next one, help from others, or the way back.
/// </summary>
public partial class RaidBattleResultUIController : Component
{
    /// <summary>
    /// DamageResult makes Open look for the battle's response; DiscoveryResult leaves it out, and
    /// with it the result groups.
    /// </summary>
    public enum Mode { DiscoveryResult, DamageResult }

    /// <summary>
    /// Divisor for the damage point rate, which comes in ten-thousandths: 15000 is shown as 1.5.
    /// </summary>
    const float whole = 10_000;

    /// <summary>A way to fight, and the raid points that it takes.</summary>
    [Authored]
    public partial class ButtonData
    {
        public SceneObject rootObject;
        public BaseImgButtonCallbackEvent button;
        public BaseTextBox npValueText;
    }

    [Authored] SceneObject statueImage, itemListGroup, helpGroup, damageResultGroup, goToBattleGroup, rulesText, goneGroup;
    [Authored] BaseTextBox nameText, levelText, hpText, leavesText;
    [Authored] BaseImgScript hpGauge;
    [Authored] List<ItemIconController> itemList;
    [Authored] BaseImgButtonCallbackEvent allRescueButton, followFollowerRescueButton;
    [Authored] BaseTextBox rescueQuestionText, rescueResultText, totalDamageText, damagePointRateText, eventPointText, defeatPointText;

    /// <summary>Back to the quests: past a guest who is there, and the only way on once he is gone.</summary>
    [Authored] BaseImgButtonCallbackEvent gotoStageSelectButton, goneButton;

    /// <summary>One team, all teams, and one team when that costs nothing.</summary>
    [Authored] List<ButtonData> buttonDataList;

    [Authored] BaseTextBox rpRecoverTimeText, raidPointCurrentValueText, raidPointMaxValueText;
    [Authored] BaseImgScript raidPointImage;
    [Authored] BattleResultClearRewardUIController eventItemPopup, defeatItemPopup;
    [Authored] RaidPointWindow rpCheckWindow;

    /// <summary>
    /// Prepared in Open and released in OnDestroyed.
    /// </summary>
    readonly Thumbnails thumbnails = new();

    static VorlanQuestSceneManager Quest => VorlanQuestSceneManager.Instance;
    static RequestResponseManager Requests => RequestResponseManager.Instance;
    /// <summary>
    /// With nothing cached or selected, this and the two below give a new empty object at each
    /// access, so the screen shows empty values rather than failing, and what is written to such an
    /// object is gone at the next access.
    /// </summary>
    static UserInfo Player => Requests.responseCacheManager.userInfo ?? new();
    static RaidStageInfo Stage => Quest.selectedStageInfo as RaidStageInfo ?? new();
    static RaidBossInfo Boss => Quest.selectedRaidBossInfo ?? new();

    /// <summary>What the screen is opened for.</summary>
    public static Mode mode { get; set; }

    /// <summary>
    /// Registered at creation, because RaidWay pushes this event only once the scenes have loaded
    /// and the entrance is over.
    /// </summary>
    protected override void OnCreate() =>
        CommonUIManager.Instance.RegistEvent(UIEventType.RaidBattleResultItemPopupStart, OnPopupStart);

    protected override void OnDestroyed()
    {
        CommonUIManager.Instance.RemoveEvent(UIEventType.RaidBattleResultItemPopupStart, OnPopupStart);
        // Open and the gift popup both read this response, so it must last as long as the screen.
        // It must not last longer: the popup doesn't look at the mode and would show these gifts
        // again with the next guest.
        Requests.ClearResponseCache<RaidEndResponse>();
        thumbnails.Release();
    }

    protected override void OnFirstFrame() => Start(Open());

    IEnumerator Open()
    {
        yield return thumbnails.Prepare(20);
        var end = mode == Mode.DamageResult ? Requests.GetResponse<RaidEndResponse>() : null;
        // The guest is still there if no battle result is at hand, or if the battle ended in a
        // withdrawal. Any other result switches to the group and button for a guest who is gone.
        bool isThere = end is null or { clearResult: RaidResultType.Withdraw };
        bool isOwn = Boss.rescueStatus is { discoveryUser: RaidDiscoveryUserType.My, status: RaidReliefStatusType.BeforeRelief };
        // Turns the remaining seconds into a fixed end, from which OnFrame subtracts the clock:
        // 3600 gives one hour from now.
        Boss.appearanceEndTime = Clock.Now.AddSeconds(Boss.appearanceTime);
        itemListGroup.Active = damageResultGroup.Active = end is not null;
        goToBattleGroup.Active = isThere;
        rulesText.Active = end is null;
        goneGroup.Active = !isThere;
        gotoStageSelectButton.SetActive(isThere);
        goneButton.SetActive(!isThere);
        // Help can be called only after a battle, for a guest the player discovered himself, who
        // is still there and for whom none has been called yet.
        helpGroup.Active = isThere && isOwn && end is not null;
        rescueResultText.Object.Active = false;
        ShowBoss();
        if (end is not null)
            ShowResult(end);
        ShowButtons();
    }

    void ShowBoss()
    {
        Thumbnails.ShowWholeStatue(statueImage, Boss.statueId);
        nameText.SetTextLabel(Stage.GetStageNameTextLabel());
        levelText.SetIntegerText(Boss.level);
        hpText.SetText($"{Boss.hp:N0} / {Boss.maxHp:N0}");
        hpGauge.SettingUpdate(Boss.hp, Boss.maxHp);
    }

    void ShowResult(RaidEndResponse end)
    {
        // Flattens the item sets among the drops into single items. Slots without an item are
        // hidden, and items beyond the number of slots aren't shown.
        var things = end.GetAllDropList().OfType<ItemSetInfo>().SelectMany(static set => set.itemList).ToList();
        for (int i = 0; i < itemList.Count; i++)
        {
            itemList[i].Object.Active = i < things.Count;
            if (i < things.Count)
                itemList[i].SetItem(things[i].itemId, things[i].count);
        }
        totalDamageText.SetLongText(end.raidEventResult?.damage ?? 0);
        damagePointRateText.SetText($"{Boss.damagePointRate / whole:0.0}");
        eventPointText.SetLongText(end.raidEventResult?.getUserEventPoint ?? 0);
    }

    void ShowButtons()
    {
        // The ways stand in the order of buttonDataList, as Zip pairs them by position. The first
        // and third are the same sally: at a cost of 3 the first is shown, at a cost of 0 the
        // third takes its place.
        int normal = Stage.GetUseRp(RaidBattleSallyMode.NormalSally), full = Stage.GetUseRp(RaidBattleSallyMode.FullSally);
        (RaidBattleSallyMode Mode, int Cost, bool Shown)[] ways =
        [
            (RaidBattleSallyMode.NormalSally, normal, normal > 0),
            (RaidBattleSallyMode.FullSally, full, true),
            (RaidBattleSallyMode.NormalSally, normal, normal == 0),
        ];
        foreach (var (data, way) in buttonDataList.Zip(ways))
        {
            data.rootObject.Active = way.Shown;
            data.npValueText.SetIntegerText(way.Cost);
            data.button.Get<EnterKey>()?.Enabled = way.Mode == RaidBattleSallyMode.NormalSally; // the golden ones
            // The cost is worked out again at the press, since points may have come back after the
            // buttons were filled.
            this.On(data.button, () => CheckRaidPoint(way.Mode));
        }
        this.On(allRescueButton, () => RequestRescue(RaidOfferType.All));
        this.On(followFollowerRescueButton, () => RequestRescue(RaidOfferType.FollowFollower));
        // Followers of followers can be asked only by a player who follows somebody.
        followFollowerRescueButton.Interactable(Player.followNum > 0);
        this.On(gotoStageSelectButton, RaidWay.Leave);
        this.On(goneButton, RaidWay.Leave);
    }

    protected override void OnFrame()
    {
        leavesText.SetText(TimeLeft.Text(Boss.appearanceEndTime - Clock.Now));
        // Read anew in each frame, so that recovered points show without another answer from the
        // server.
        int points = Player.GetCurrentRaidPoint();
        raidPointCurrentValueText.SetIntegerText(points);
        raidPointMaxValueText.SetIntegerText(Player.raidPointMax);
        raidPointImage.SettingUpdate(points, Player.raidPointMax);
        var next = Player.GetRaidPointRecoveryTimeSpan();
        // Leaves only the part below one recovery step: with 4000 seconds to go and a step of
        // 1800, 400 remain, shown as 06:40. The lower bound of 1 keeps a step of 0 from dividing
        // by zero.
        int seconds = (int)next.TotalSeconds % Math.Max(1, SystemConfigManager.Instance.SystemConfig?.rpOneRecoveryTime ?? 1);
        // With full points there is nothing to wait for, and the text is emptied.
        rpRecoverTimeText.SetText(points < Player.raidPointMax ? $"{seconds / 60:00}:{seconds % 60:00}" : "");
    }

    // Once more

    /// <summary>Points that have come back since the last answer count: nobody pays for them.</summary>
    IEnumerator CheckRaidPoint(RaidBattleSallyMode sallyMode)
    {
        // A cost of 3 with 1 point in hand gives 2. Zero or less means there are enough, and the
        // battle is requested with PayType.UnUsed.
        int shortage = Stage.GetUseRp(sallyMode) - Player.GetCurrentRaidPoint();
        var payType = PayType.UnUsed;
        if (shortage > 0)
            yield return rpCheckWindow.Ask(shortage, sallyMode, chosen => payType = chosen);
        // The window leaves payType untouched when the player declines, so a shortage with UnUsed
        // means no battle.
        if (shortage <= 0 || payType != PayType.UnUsed)
            yield return RaidWay.OnStartRequestRaidBattle(Stage, sallyMode, payType);
    }

    IEnumerator RequestRescue(RaidOfferType offerType)
    {
        var reply = Api.Ask(new RaidOfferRescueRequest { offerType = offerType });
        yield return reply;
        // After a failure the buttons stay as they are, so the player can ask again; only a
        // success replaces them with the confirmation.
        if (!reply.Succeeded)
            yield break;
        allRescueButton.SetActive(false);
        followFollowerRescueButton.SetActive(false);
        rescueQuestionText.Object.Active = false;
        rescueResultText.Object.Active = true;
        rescueResultText.SetTextLabel(offerType == RaidOfferType.All ? "RAID_MES_30_001" : "RAID_MES_30_002");
    }

    // Gifts

    void OnPopupStart(CommonUIManager.EventParameter parameter) => this.Do(StartResultItemPopup());

    /// <summary>
    /// Event rewards come first, each waiting for the one before it to close, then the reward for
    /// the defeat. Without a cached response there are no gifts, and both windows are passed over.
    /// </summary>
    IEnumerator StartResultItemPopup()
    {
        var result = Requests.GetResponse<RaidEndResponse>()?.raidEventResult;
        foreach (var gift in result?.eventRewardList ?? [])
            yield return Show(eventItemPopup, gift.itemSetInfo);
        defeatPointText.SetIntegerText(result?.subjugateEventPoint ?? 0);
        yield return Show(defeatItemPopup, result?.subjugateRewardList);
    }

    static IEnumerator Show(BattleResultClearRewardUIController window, ItemSetInfo? reward)
    {
        // A reward that is missing, invalid or refused by Setup ends this at once, so the next
        // gift follows without an empty window.
        if (reward is not { IsValid: true } || !window.Setup(reward))
            yield break;
        window.Open();
        yield return Wait.ForPlayer(() => window.IsClose, "the gift to be taken");
    }
}
