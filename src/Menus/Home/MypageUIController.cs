/*
 * Runs the home screen from its first load to its teardown. StartLoad lets OnLoad fetch and fill
 * the screen and goes on to Welcome only if that ended with OK. Welcome takes the player through
 * tutorials, login bonus, forced notice and two offers, and ends in Finish, which lets the back
 * key in. After that EventCallback refreshes the badges or the arena button. Replies asked for
 * with keep: true are read again through Requests.GetResponse, so OnLoad has to come before the
 * steps that look for them.
 */
using System.Collections;

namespace Qov;

/// <summary>The home screen: brings the player up to date, then waits for him with live badges.</summary>
public partial class MypageUIController : Component
{
    /// <summary>A number on a menu button; 0 hides it.</summary>
    [Authored]
    public partial class BadgeInfo
    {
        public BaseTextBox? text;
        public Image baseImage;

        int currentValue;

        public void Set(int value)
        {
            // Stored even when 0 hides the badge, because Increment and Decrement count from it:
            // after Set(0), Increment calls Set(1) and both objects appear again.
            currentValue = value;
            baseImage.Object.Active = value != 0;
            text?.Object.Active = value != 0;
            if (value != 0)
                text?.SetIntegerText(value, 0);
        }

        public void Increment() => Set(currentValue + 1);

        public void Decrement() => Set(currentValue - 1);
    }

    /// <summary>Presents, notices, achievements, followers.</summary>
    [Authored] List<BadgeInfo> badgeInfoList;
    [Authored] BaseTextBox clanNameText;
    [Authored] BaseImgButtonCallbackEvent clanButton;
    [Authored] BaseTextBox clanMemberNumText;
    [Authored] SceneObject clanChatIcon;
    [Authored] BaseImgButtonCallbackEvent? optionButton;
    [Authored] BaseImgButtonCallbackEvent pvpButton;
    [Authored(Plays = "On Finish Off")] Animator pvpButtonAnimator;
    [Authored] BaseTextBox pvpLimitTimeText;
    [Authored] SceneObject pvpFeverIcon;
    [Authored] HomeStatueController homeStatue;
    [Authored] SignboardController board;

    static RequestResponseManager Requests => RequestResponseManager.Instance;
    static CommonUIManager Common => CommonUIManager.Instance;

    protected override void OnFirstFrame()
    {
        HistoryManager.Instance.ClearAllHistory(); // home is where every way back ends
        Start(StartLoad());
    }

    protected override void OnFrame()
    {
        // Only switches the icon off, when the time that UpdatePVPInfo handed to VSBattleManager
        // has run out; switching it on is that method's part.
        if (pvpFeverIcon.Active && !LoadingManager.Instance.IsLoading && VSBattleManager.Instance.GetFeverTimeLeftSec() <= 0)
            pvpFeverIcon.Active = false;
    }

    protected override void OnDestroyed()
    {
        HomeResumption.ReleaseLocks();
        // This also runs when the start broke off early, so a type may be removed here that was
        // never registered.
        foreach (var type in (UIEventType[])[UIEventType.MypageNotify, UIEventType.BackKey, UIEventType.BackFromAwakeMovie])
            Common.RemoveEvent(type, EventCallback);
        // Both replies were kept for other steps and for InformationUI, which reads them too;
        // dropped here, they can't be taken for the state of a later visit.
        Requests.ClearResponseCache<CheckForcedNotifyResponse>();
        Requests.ClearResponseCache<VorlanResumptionResponse>();
    }

    // The start

    /// <summary>Each step may have the player's attention for itself: buttons rest until the last one is done.</summary>
    IEnumerator StartLoad()
    {
        // InformationUI reads this flag together with the kept resumption reply to decide whether
        // it closes in favour of home, so it has to be set before Welcome can open that screen.
        VorlanQuestSceneManager.Instance.VorlanResumptionFlg = true;
        var result = new ResponseResult();
        yield return this.Open(OnLoad(result));
        if (result.result != ResponseResult.Result.OK)
            yield break;
        GameSceneSetManager.Instance.messageManager.PushEvent(GameSceneSetManager.SceneEventType.SceneShow, "FooterUI");
        yield return this.Do(Welcome());
    }

    IEnumerator Welcome()
    {
        bool continueHome = true;
        // A null result means that there is nothing to wait for. A row whose continueHome is false
        // ends Welcome below, and then neither the badges are asked for nor the events registered.
        if (TutorialManager.Instance.StartTutorials(TutorialFlagTable.LaunchType.Home, row =>
            continueHome = row.continueHome) is { } tutorials)
            yield return Wait.ForPlayer(() => tutorials.IsDone);
        if (!continueHome)
            yield break;

        var bonus = Api.Ask(new GetLoginBonusRequest(), keep: true); // before the badges, which would wait behind it anyway
        yield return UpdateMenuNotify();
        yield return bonus;
        if (!bonus.IsOk)
            yield break;
        if (bonus.Param.HasShowLoginBonusInfo)
            yield return Show("LoginBonusUI");

        // Registered before InformationUI can open, since that screen pushes MypageNotify when it
        // starts and when it is destroyed; the badges then follow what the player has read there.
        Common.RegistEvent(UIEventType.MypageNotify, EventCallback);
        if (Requests.GetResponse<CheckForcedNotifyResponse>() is { category: not ForceNotifyType.None })
            yield return Show("InformationUI");

        TitleUIController.caStatusFlg = false;
        // Either offer can clear this through its callback. The steps after it are then skipped,
        // Finish included, so the back key stays without an answer from home.
        bool goesOn = true;
        yield return HomeResumption.Offer(() => goesOn = false);
        if (goesOn)
            yield return UnseenDraw.Offer(() => goesOn = false);
        if (goesOn)
            Finish();
    }

    /// <summary>Lays a screen over this one and waits until the player has closed it.</summary>
    static IEnumerator Show(string scene)
    {
        LoadingManager.Instance.StartAddSceneLoad(scene, LoadUIController.LoadType.Blank);
        // While the scene is still loading the wait goes on, whatever IsSceneDeleted says by then;
        // it ends only when loading is over and the scene is gone.
        yield return Wait.ForPlayer(() => !LoadingManager.Instance.IsLoading && GameSceneManager.Instance.IsSceneDeleted(scene));
    }

    void Finish()
    {
        EventDataManager.Instance.openStageListOnTransitionEventHome = false;
        VorlanQuestSceneManager.Instance.ComesFromTeams();
        // Registered last, so that the back key can't bring up the question about the title while
        // a bonus, a notice or an offer has the player's attention.
        Common.RegistEvent(UIEventType.BackKey, EventCallback);
        Common.RegistEvent(UIEventType.BackFromAwakeMovie, EventCallback);
        GameSceneSetManager.Instance.messageManager.PushEvent(GameSceneSetManager.SceneEventType.VorlanOpenCheck, "");
    }

    /// <summary>All that the screen shows, asked for at once; the answers come one after another.</summary>
    IEnumerator OnLoad(ResponseResult result)
    {
        // Failed stands until the last line sets OK, so each early exit below stops StartLoad
        // before Welcome without having to report anything.
        result.result = ResponseResult.Result.Failed;
        yield return InAppPurchaseManager.Instance.UpdateProductListForWaiting();
        yield return InAppPurchaseManager.Instance.checkUnsentReceipt(isWait: false);
        var user = Api.Ask(new UserInfoRequest());
        var teams = Api.Ask(new TeamInfoRequest());
        ResponseInfo[] replies =
        [
            user, teams, Api.Ask(new CheckForcedNotifyRequest(), keep: true), Api.Ask(new EventListRequest(), keep: true),
            Api.Ask(new VorlanResumptionRequest(), keep: true),
        ];
        foreach (var reply in replies)
        {
            yield return reply;
            if (!reply.IsOk)
                yield break;
        }
        yield return Wait.Until(() => GameSceneSetManager.Instance.IsEndLoadAllSceneSetAsync());

        // A reply without userInfo takes the same way as a player without a clan.
        if (user.Param.userInfo is { IsJoinClan: true } member)
            clanNameText.SetText(member.clanName);
        else
            clanNameText.SetTextLabel("Clan_Independents");
        clanButton.SetOnClickEvent(static () => LoadingManager.Instance.JumpLoad(ScneType.Clan));
        yield return homeStatue.Show(teams.Param.teamList ?? []);
        optionButton?.SetOnClickEvent(static () => HistoryManager.Instance.ClearAllHistory());
        UpdateMaintananceUI();
        // Reads the kept EventListResponse, so it has to stay behind the loop that waits for the
        // replies.
        UpdatePVPInfo();
        result.result = ResponseResult.Result.OK;
    }

    void UpdateMaintananceUI()
    {
        if (MaintenanceManager.IsMaintenanceStatus(HaltState.Clan))
            clanButton.SetActive(false);
    }

    // What changes while the screen is open

    IEnumerator UpdateMenuNotify()
    {
        var reply = Api.Ask(new GetMenuNotifyRequest());
        yield return reply;
        if (!reply.IsOk)
            yield break;
        var menu = reply.Param;
        // Paired by position: the list must be authored as presents, notices, achievements,
        // followers. Zip stops at the shorter side, so a fifth badge would stay untouched.
        foreach (var (badge, number) in badgeInfoList.Zip([menu.unopenedPresent, menu.unopenedNotify, menu.unopenedAchievement,
            menu.unopenedFollower]))
            badge.Set(number);
        clanMemberNumText.Object.Active = menu.myTownMember != 0;
        clanMemberNumText.SetText(TextManager.Instance.GetStringFormat("Home_InTown", menu.myTownMember));
        clanChatIcon.Active = menu.unreadChatFlg == BoolType.True || menu.unapprovedMemberFlg == 1;
    }

    void UpdatePVPInfo()
    {
        // Without a kept event list or a campaign the arena button, its text and the fever icon
        // stay as they are.
        if (Requests.GetResponse<EventListResponse>() is not { } events
            || events.GetNearyPVPInfo() is not { } campaign)
            return;
        var now = Requests.serverTime;
        var end = TimeManager.GetDateTime(campaign.eventEndDate);
        var closes = TimeManager.GetDateTime(campaign.eventFinishedDate);
        bool runs = now < end;
        // Three states, with each limit belonging to the later one. If end is 18:00 and closes is
        // 20:00, then 17:59 gives On, 18:00 gives Finish and 20:00 gives Off.
        string rests = now < closes ? "Finish" : "Off";
        // The method runs again after an awake movie, so an Off still waiting from an earlier call
        // is cleared before the new trigger is set.
        pvpButtonAnimator.ResetTrigger("Off");
        pvpButtonAnimator.SetTrigger(runs ? "On" : rests);
        pvpLimitTimeText.SetText(TimeLeft.SeasonText(now, end, closes));

        var fever = TimeManager.GetDateTime(events.userBattleInfo?.fieverEndTime);
        // The earlier of the two limits counts, so fever can't outlast the season: with fever
        // until 21:00 and end at 20:00, the time left is measured to 20:00.
        VSBattleManager.Instance.InitFeverTimeLeftSec(now, fever < end ? fever : end, extended: false);
        pvpFeverIcon.Active = VSBattleManager.Instance.GetFeverTimeLeftSec() > 0;
        pvpButton.Interactable(true);
        // Set in all three states. The handler holds this campaign, so a newer event list reaches
        // the button only when the method runs again.
        pvpButton.SetOnClickEvent(() => SignboardJump.GoToArena(campaign));
    }

    void EventCallback(CommonUIManager.EventParameter parameter)
    {
        switch (parameter.EventType)
        {
            case UIEventType.MypageNotify:
                Start(UpdateMenuNotify());
                Start(board.AskTonight());
                break;
            case UIEventType.BackFromAwakeMovie:
                UpdatePVPInfo();
                break;
            case UIEventType.BackKey:
                // An event of another class fails the pattern and is ignored, as is one with
                // doHistoryBack set, or any that comes during loading or while the key is locked.
                if (!LoadingManager.Instance.IsLoading && parameter is HistoryManager.HistoryManagerEvent { doHistoryBack: false }
                    && !HistoryManager.IsLockBackKey)
                    Common.OpenTextBox(MultiWindowUIController.Type.Multi, "Option_ToTitle_Ask", "Client_Mes_yes", "Client_Mes_no",
                        static yes =>
                    {
                        if (yes)
                            LoadingManager.Instance.StartLoad(ScneType.InitialLoad, LoadUIController.LoadType.Normal3);
                    }, checkOpenedTextBox: true);
                break;
        }
    }
}
