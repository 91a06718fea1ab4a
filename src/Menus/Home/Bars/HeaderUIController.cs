/*
 * Keeps the top bar in step with the player's data in two ways. Rank, name and stamina maximum are
 * written when UpdateUserInfo arrives; stamina, timers, stones and money are checked at the end of
 * each frame and written only on a change. Both do nothing while no user info is cached. The
 * buttons lead to stamina recovery and to the shop, and where the shop is already open they only
 * turn its page.
 */
namespace Qov;

/// <summary>The bar at the top of the menus: who the player is and what he has.</summary>
public partial class HeaderUIController : Component
{
    [Authored] BaseTextBox rankText, nameText;
    [Authored] BaseTextBox staminaCurrentText, staminaMaxText;
    [Authored] BaseImgScript staminaGauge;
    [Authored] BaseTextBox stoneText, moneyText;

    /// <summary>Light up when something arrives there.</summary>
    [Authored(Plays = "Lit")] Animator stones, money;

    [Authored] BaseImgButtonCallbackEvent staminaRecoverButton, shopButton;

    /// <summary>In place of the points, while a newcomer needs none.</summary>
    [Authored] SceneObject apUnlimitRoot, staminaPoints;
    [Authored] BaseTextBox apUnlimitRankText;

    /// <summary>Seen only while something recovers.</summary>
    [Authored] SceneObject recoveryTimes;

    /// <summary>Time to the next point, or to all of them: a touch on the timer changes between the two.</summary>
    [Authored] SceneObject apNextGroup, apAllGroup;
    [Authored] BaseTextBox apNextRecoveryMinText, apNextRecoverySecText;
    [Authored] BaseTextBox apAllRecoveryHourText, apAllRecoveryMinText, apAllRecoverySecText;
    [Authored] ButtonTouchEvent apTouchInvisibleBox;

    /// <summary>
    /// What the timer texts show now; OnFrameEnd compares with it, so only ShowTimes may set it.
    /// </summary>
    HeaderTimes shownTimes;
    (int Stamina, int Max) shownPoints = (-1, -1);
    readonly PurseNumber stoneNumber = new(PurseItem.Stones), moneyNumber = new(PurseItem.Gold);

    readonly Action lightStones, lightMoney; // kept, since they are asked for each frame

    /// <summary>
    /// Passing the methods themselves to Follow would make a new delegate at every call.
    /// </summary>
    public HeaderUIController()
    {
        lightStones = LightStones;
        lightMoney = LightMoney;
    }

    static UserInfo? Player => RequestResponseManager.Instance.responseCacheManager.userInfo;

    protected override void OnFirstFrame()
    {
        CommonUIManager.Instance.RegistEvent(UIEventType.UpdateUserInfo, OnMessageCallback);
        apTouchInvisibleBox.clickCallEvent = _ => OnClick();
        this.On(staminaRecoverButton, OnClickStamina);
        this.On(shopButton, OnClickShop);
        ShowTimer();
        // shownTimes starts as default as well, so with full stamina OnFrameEnd would see no
        // change and leave the authored texts standing. This writes them once.
        ShowTimes(default);
        UpdateUI();
    }

    protected override void OnEnabled()
    {
        stoneNumber.Restart();
        moneyNumber.Restart();
    }

    /// <summary>
    /// Must name the same event and method as the registration in OnFirstFrame, or CommonUIManager
    /// would keep hold of a destroyed bar.
    /// </summary>
    protected override void OnDestroyed() =>
        CommonUIManager.Instance.RemoveEvent(UIEventType.UpdateUserInfo, OnMessageCallback);

    void OnMessageCallback(CommonUIManager.EventParameter parameter) => UpdateUI();

    void UpdateUI()
    {
        if (Player is not { } player)
            return;
        rankText.SetIntegerText(player.userRank, 0);
        nameText.SetText(Text.Literal(player.username ?? ""));
        staminaMaxText.SetIntegerText(player.staminaMax, 0);
    }

    /// <summary>After all routines: whoever lets a reward fly here has said so by then.</summary>
    protected override void OnFrameEnd()
    {
        if (Player is not { } player)
            return;
        var config = SystemConfigManager.Instance.SystemConfig;
        var times = HeaderTimes.Of(player.GetStaminaRecoveryTimeSpan(), config?.apOneRecoveryTime ?? 0);
        if (times != shownTimes)
            ShowTimes(times);

        var points = (player.GetCurrentStamina(), player.staminaMax);
        // The start value (-1, -1) matches no real points, so the first frame with a player writes
        // them. A new maximum alone moves the gauge too, but its text waits for UpdateUserInfo.
        if (points != shownPoints)
        {
            shownPoints = points;
            staminaCurrentText.SetIntegerText(shownPoints.Stamina, 0);
            staminaGauge.SettingUpdate(shownPoints.Stamina, shownPoints.Max);
        }
        if (stoneNumber.Follow(player.GetStoneNum(), lightStones))
            stoneText.SetLongText(stoneNumber.Shown);
        if (moneyNumber.Follow(player.vm, lightMoney))
            moneyText.SetLongText(moneyNumber.Shown);

        bool unlimited = player.NeedsNoStamina;
        // The object's own state serves as memory, so what follows runs only when the need for
        // stamina begins or ends. Anything added below this return would be skipped in nearly all
        // frames.
        if (apUnlimitRoot.Active == unlimited)
            return;
        apUnlimitRoot.Active = unlimited;
        staminaPoints.Active = !unlimited;
        apUnlimitRankText.SetIntegerText(config?.gameStartStamina0Rank ?? 0, 0);
    }

    void LightStones() => stones.SetTrigger("Lit");
    void LightMoney() => money.SetTrigger("Lit");

    void ShowTimes(HeaderTimes times)
    {
        shownTimes = times;
        // All zeros means that nothing recovers, or that less than a second is left.
        recoveryTimes.Active = times != default;
        apNextRecoveryMinText.SetIntegerText(times.NextMinutes, 2);
        // Both timers share the seconds of the whole time, which fits where a point takes full
        // minutes: at 300 seconds a point, 1:02:20 is 3740 seconds and leaves 140, so 2:20 to the
        // next.
        apNextRecoverySecText.SetIntegerText(times.Seconds, 2);
        apAllRecoveryHourText.SetIntegerText(times.Hours, 2);
        apAllRecoveryMinText.SetIntegerText(times.Minutes, 2);
        apAllRecoverySecText.SetIntegerText(times.Seconds, 2);
    }

    void OnClick()
    {
        // The choice lies in VorlanQuestSceneManager and not in this bar, so it outlasts the bar,
        // and ShowTimer can restore it on the first frame.
        VorlanQuestSceneManager.Instance.ApRecoveryFlg = !VorlanQuestSceneManager.Instance.ApRecoveryFlg;
        ShowTimer();
    }

    void ShowTimer()
    {
        apAllGroup.Active = VorlanQuestSceneManager.Instance.ApRecoveryFlg;
        // Derived from the other group, so that exactly one of them is on.
        apNextGroup.Active = !apAllGroup.Active;
    }

    static bool IsOpen(string sceneSet) => GameSceneSetManager.Instance.HasSceneSet(sceneSet);

    /// <summary>An open shop only turns to another page.</summary>
    static bool TurnShop(UIEventType page)
    {
        if (!IsOpen("Shop1"))
            return false;
        CommonUIManager.Instance.PushEvent(new CommonUIManager.EventParameter(page));
        return true;
    }

    static void OnClickStamina()
    {
        // An open shop comes first, even for a player who needs no stamina.
        if (TurnShop(UIEventType.ShopSelectAP))
            return;
        if (Player is not { } player)
            return;
        // Asked before the points are compared, since a player with free stamina may be below the
        // maximum and would be offered a recovery.
        if (player.NeedsNoStamina)
            OpenBox("Header_NeedsNone");
        else if (player.GetCurrentStamina() < player.staminaMax)
            StaminaRecoveryUIController.ShowApRecover();
        else
            OpenBox("ERROR_TEXT_00600008");
    }

    static void OnClickShop()
    {
        if (TurnShop(UIEventType.ShopSelectSTONE))
            return;
        if (IsOpen("Clan"))
            HistoryManager.Instance.ClearAllHistory();
        if (MaintenanceManager.IsMaintenanceStatus(HaltState.Shop))
            OpenBox("MyPage_Massage_26");
        else
            LoadingManager.Instance.StartLoad(ScneType.Shop1, LoadUIController.LoadType.Normal);
    }

    static void OpenBox(string label) => CommonUIManager.Instance.OpenTextBox(MultiWindowUIController.Type.Single, label, "Client_Mes_OK");
}
