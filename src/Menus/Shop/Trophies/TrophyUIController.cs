/*
 * Shows the trophies of one tab at a time and lets the player claim rewards singly or all at once.
 * Load settles the state of the daily tab from tutorial flags, reads the list, and only then
 * attaches the listeners. Each new list passes through Separate, which rebuilds the tabs, badges
 * and claim-all button, and then Select, which draws the rows. Both kinds of claim run through one
 * generic routine guarded by busy. If the daily tab has just opened, StageDailyUnlock plays its
 * animation and records that it was seen.
 */
using System.Collections;

namespace Qov;

/// <summary>The game's tasks in three tabs, with their progress and rewards.</summary>
public partial class TrophyUIController : Component
{
    public enum TrophyToggleType { Daily, All, Limited }

    /// <summary>The daily tab opens in the course of the story; its first visit after that is staged.</summary>
    enum ToggleLockType { Normal, Lock, UnLock }

    const string UnlockReason = "TrophyUIDailyUnlock";

    /// <summary>How many rewards of a tab can be claimed.</summary>
    [Authored]
    public partial class Badge
    {
        public Image baseImage;
        public BaseTextBox text;

        public void Set(int count)
        {
            baseImage.Object.Active = text.Object.Active = count > 0;
            text.SetText(count > 0 ? $"{count}" : "");
        }
    }

    /// <summary>The pictures that each pool keeps.</summary>
    [Authored] int ImagePoolNum = 10;

    /// <summary>An end that stands for none.</summary>
    [Authored] string trophyEndInfinite = ServerDate.NeverText;

    /// <summary>In the order of <see cref="TrophyToggleType"/>, as the toggles are.</summary>
    [Authored] List<Badge> badgeList;
    [Authored] BaseToggleGroup toggleGroup;
    [Authored(Plays = "Lock Unlock>Normal")] Animator dailyLockAnimator;
    [Authored] BaseScrollRectController scrollRect;
    [Authored] BaseImgButtonCallbackEvent allGetButton;
    [Authored] SceneObject emptyGroup;

    readonly Thumbnails thumbnails = new();
    TrophyTabs tabs = new([]);
    List<TrophyInfo> selectTrophyInfoList = [];
    TrophyToggleType toggleType;
    ToggleLockType dailyLockType;
    /// <summary>
    /// The first successful claim sets updateMypageMenuNotify; the event itself goes out once, when
    /// the screen is destroyed.
    /// </summary>
    bool busy, updateMypageMenuNotify;

    static CommonUIManager Common => CommonUIManager.Instance;
    static TutorialManager Tutorial => TutorialManager.Instance;

    protected override void OnFirstFrame() => this.Open(Load());

    protected override void OnDestroyed()
    {
        thumbnails.Release();
        if (updateMypageMenuNotify)
            Common.PushEvent(UIEventType.MypageNotify);
    }

    IEnumerator Load()
    {
        bool isOpen = Tutorial.IsFlagOn(GameConst.OPEN_FLAG_VORLAN_DAILY) && Tutorial.IsFlagOn(GameConst.OPEN_FLAG_VORLAN_EVENT);
        bool wasShown = Tutorial.IsFlagOn(GameConst.OPEN_FLAG_MISSION_DAILY_ANIM);
        // Open but not yet staged gives UnLock, which turns to Normal once the animation has
        // played.
        dailyLockType = (isOpen, wasShown) switch
        {
            (false, _) => ToggleLockType.Lock,
            (true, false) => ToggleLockType.UnLock,
            (true, true) => ToggleLockType.Normal,
        };
        toggleType = isOpen ? TrophyToggleType.Daily : TrophyToggleType.All;
        // UnLock starts from the locked look too, since its animation leads out of it.
        if (dailyLockType != ToggleLockType.Normal)
            dailyLockAnimator.SetTrigger("Lock");
        toggleGroup.GetToggle((int)TrophyToggleType.Daily)?.Interactable = isOpen;
        toggleGroup.SetIsOnTrigger((int)toggleType, isOn: true, forceIgnoreCallRegistFunc: true);
        // Stays off until Separate has found something to claim, and so also when the list can't
        // be read.
        allGetButton.Interactable(false);
        scrollRect.loadThumnail = (row, index) =>
            row.Get<TrophyBannerController>()?.Show(selectTrophyInfoList[index], trophyEndInfinite, trophy => this.Do(Claim(trophy)));
        yield return thumbnails.Prepare(ImagePoolNum);

        var reply = Api.Ask(new TrophyListRequest());
        yield return reply;
        if (!reply.Succeeded)
            yield break;
        Separate(reply.Param.trophyList);
        // With nothing to claim in the daily tab and, say, 2 in All, the screen opens on All.
        // Claims in Limited don't move it.
        if (tabs.Claimable(toggleType) == 0 && tabs.Claimable(TrophyToggleType.All) > 0)
            toggleGroup.SetIsOnTrigger((int)(toggleType = TrophyToggleType.All), isOn: true, forceIgnoreCallRegistFunc: true);
        Select(toggleType);
        // Attached after the first Select, which is called directly. A toggle going off, or the
        // tab already shown, is ignored.
        foreach (var tab in Enum.GetValues<TrophyToggleType>())
            toggleGroup.AddListener((int)tab, on =>
            {
                if (on && tab != toggleType)
                    Select(tab);
            });
        this.On(allGetButton, ClaimAll);
        // Needs the list in place, because the staging separates the same trophies again.
        if (dailyLockType == ToggleLockType.UnLock)
            this.Do(StageDailyUnlock());
    }

    void Separate(List<TrophyInfo> trophies)
    {
        tabs = new(trophies);
        // While the daily tab isn't Normal its claims are hidden: with 3 claimable there, its
        // badge shows none and they don't enable the claim-all button.
        foreach (var tab in Enum.GetValues<TrophyToggleType>())
            badgeList[(int)tab].Set(tab == TrophyToggleType.Daily && dailyLockType != ToggleLockType.Normal ? 0 : tabs.Claimable(tab));
        allGetButton.Interactable(Enum.GetValues<TrophyToggleType>().Any(tab =>
            tabs.Claimable(tab) > 0 && (tab != TrophyToggleType.Daily || dailyLockType == ToggleLockType.Normal)));
    }

    void Select(TrophyToggleType tab)
    {
        toggleType = tab;
        // Must be set before Init, because the rows are read from this list by index.
        selectTrophyInfoList = tabs.Of(tab);
        scrollRect.Init(selectTrophyInfoList.Count);
        emptyGroup.Active = selectTrophyInfoList.Count == 0;
    }

    IEnumerator Claim(TrophyInfo trophy)
    {
        // The reader passed along brings this reply into the same shape as that of ClaimAll, where
        // the rewards come as several sets.
        var request = new TrophyResultGetRequest { achievementId = trophy.achievementId };
        return Claim(request, static reply => (reply.trophyList, RewardLines.Of(reply.itemSetInfo), reply.popupFlg));
    }

    IEnumerator ClaimAll() =>
        Claim(new GetAllTrophyResult(), static reply => (reply.trophyList, reply.itemSetList.SelectMany(RewardLines.Of), reply.popupFlg));

    /// <summary>One claim at a time. The list stays where the player has scrolled it to.</summary>
    IEnumerator Claim<T>(RequestParam<T> request,
        Func<T, (List<TrophyInfo> Trophies, IEnumerable<RewardItemSet> Rewards, bool AskForReview)> read) where T : ResponseParamBase, new()
    {
        // Stands before the try: inside it, a second call would run the finally and clear the flag
        // of the claim still under way.
        if (busy)
            yield break;
        busy = true;
        try
        {
            var reply = Api.Ask(request);
            yield return reply;
            if (!reply.Succeeded)
                yield break;
            updateMypageMenuNotify = true;
            var (trophies, rewards, askForReview) = read(reply.Param);
            Separate(trophies);
            // Read before Select fills the list anew, and given back through Focus. Without a
            // scroll view the place is 1.
            var (place, row) = (scrollRect.scrollRect?.VerticalPosition ?? 1, scrollRect.clickedLineIdx);
            Select(toggleType);
            scrollRect.Focus(place, row);
            // Not waited for, so the rewards appear without delay.
            Api.Ask(new UserInfoRequest()); // the reply has no purse
            // A task may have begun anew since the list was read: then there was nothing to take.
            yield return RewardUIController.Show(rewards, rewards.Any() ? "AchievementText_All_0005" : "Trophies_Over");
            if (askForReview)
                yield return AskForReview();
        }
        finally
        {
            // Reached after a failed reply as well; otherwise no further claim could start.
            busy = false;
        }
    }

    static IEnumerator AskForReview()
    {
        Common.OpenTextBox(MultiWindowUIController.Type.Multi, "TutorialMes_004", "TutorialMes_005", "TutorialMes_006", static yes =>
        {
            if (yes)
                Device.Open(PlatformConst.ReviewURL);
        });
        // The claim waits here too, so busy stays set until the question is answered.
        yield return Wait.ForPlayer(static () => !Common.HasTextBox);
    }

    IEnumerator StageDailyUnlock()
    {
        HistoryManager.LockBackKey(UnlockReason);
        try
        {
            // A "Lock" trigger from Load that is still pending could otherwise lock the tab again.
            dailyLockAnimator.ResetTrigger("Lock");
            dailyLockAnimator.SetTrigger("Unlock");
            yield return Wait.Until(() => dailyLockAnimator.Is("Normal"));
            // Must come before Separate, which leaves the daily claims out of badge and button
            // until the state is Normal.
            dailyLockType = ToggleLockType.Normal;
            Separate(tabs.All);
            Common.OpenTextBox(MultiWindowUIController.Type.Single, "QuestConfune_002", "Client_Mes_OK");
            yield return Wait.ForPlayer(static () => !Common.HasTextBox);
        }
        finally
        {
            HistoryManager.ReleaseBackKey(UnlockReason);
        }
        // Set only after the message has been closed. If the staging breaks off earlier, the flag
        // stays off and the next visit plays it again.
        Tutorial.SetFlagOn(GameConst.OPEN_FLAG_MISSION_DAILY_ANIM);
        yield return Tutorial.SaveFlagToServer(forceSave: true);
    }
}
