/*
 * Fills a player's card from the userInfoMini that UserDataManager carries. StartLoad keeps the
 * window hidden until the player's own data has been answered and the thumbnails are prepared,
 * then UpdateUI writes the texts, shows the statue and sets up the edit and follow buttons, and
 * SetMindIcons adds the minds. Whether the card is one's own decides which buttons appear. When
 * the card goes, OnDestroyed releases the thumbnails and reports whether the follow status was
 * changed.
 */
using System.Collections;

namespace Qov;

/// <summary>A player's card: one's own, with name and greeting to change, or another's, to follow or to block.</summary>
public partial class UserDataUIController : Component
{
    const string Ok = "Client_Mes_OK";
    const int MaxAbilityLevel = 10;

    [Authored] SceneObject mainWindow;
    [Authored]
    BaseTextBox userIdText, nameText, rankText, introText, nextExpText, followNumText, followerNumText, lastLoginText,
        clanNameText;
    [Authored] BaseImgButtonCallbackEvent clanHelpButton;
    [Authored] BaseImgButtonCallbackEvent statueIcon;
    [Authored] BaseTextBox statueNameText, statusCurLvText, statusMaxLvText;
    [Authored] BaseTextBox leaderAbiLvText, leaderAbiNameText, leaderAbiInstText;
    [Authored] SceneObject leaderAbiLvMaxIcon;

    /// <summary>The picture at i shows the mind in place i + 1.</summary>
    [Authored] List<BaseImgButtonCallbackEvent> mindIcons;

    readonly Thumbnails thumbnails = new();
    /// <summary>
    /// Starts as an empty object, which stays in use if UserDataManager carries nobody.
    /// </summary>
    UserInfoMini userInfoMini = new();

    static CommonUIManager Common => CommonUIManager.Instance;
    static RequestResponseManager Requests => RequestResponseManager.Instance;

    protected override void OnFirstFrame() => this.Open(StartLoad());

    protected override void OnDestroyed()
    {
        thumbnails.Release();
        // The listener, if there is one, is called at each closing, with false when no follow or
        // block request succeeded.
        UserDataManager.Instance.closeDetailEvent?.Invoke(followStatusModified);
    }

    IEnumerator StartLoad()
    {
        mainWindow.Active = false;
        userInfoMini = UserDataManager.Instance.userInfoMini ?? userInfoMini;
        followStatus = userInfoMini.followStatus;
        var own = Api.Ask(new UserInfoRequest());
        yield return own;
        // Without an answer the coroutine ends here and the window stays hidden, since it is
        // turned on only further down.
        if (!own.IsOk)
            yield break;
        yield return thumbnails.Prepare(mindIcons.Count);
        mainWindow.Active = true;
        UpdateUI();
        SetMindIcons();
    }

    void UpdateUI()
    {
        userIdText.SetText(userInfoMini.id);
        nameText.SetText(userInfoMini.username);
        rankText.SetIntegerText(userInfoMini.userRank);
        introText.SetText(userInfoMini.comment);
        followNumText.SetIntegerText(userInfoMini.followNum);
        followerNumText.SetIntegerText(userInfoMini.followerNum);
        // Only the largest unit counts: 1 day and 5 hours ago gives 1 with the label for days, 30
        // seconds ago gives 0 with the one for minutes.
        lastLoginText.SetText(LastLogin.CreateLastLoginText(userInfoMini.lastLoginAt));
        // A clanId of 0 stands for no clan, so a fixed label takes the place of the name.
        if (userInfoMini.clanId == 0)
            clanNameText.SetTextLabel("Clan_Independents");
        else
            clanNameText.SetText(userInfoMini.clanName);
        this.On(clanHelpButton, static () =>
        {
            if (HttpConst.S3WebURL != "")
                WebViewUIController.StartWebView(HttpConst.S3WebURL + PlatformConst.ClanHelpURL, show: true, null);
        });
        ShowStatue(userInfoMini.statueInfo);

        // The two set-ups get opposite values, so a card offers either the edit buttons or the
        // follow and block buttons, not both.
        bool isOwn = userInfoMini.id == SaveDataManager.Instance.LoadUserId();
        SetUpEdits(isOwn);
        SetUpFollow(!isOwn);
        // Has to come after the comment is written above, or the empty text would replace this
        // label. Another player's empty greeting stays empty.
        if (isOwn && userInfoMini.comment == "")
            introText.SetTextLabel("Profile_NoGreeting");
        // The experience still needed is known only for oneself, from the cached user info, and is
        // 0 while there is none; another's card shows a label instead.
        if (isOwn)
            nextExpText.SetIntegerText(Requests.responseCacheManager.userInfo?.nextExp ?? 0);
        else
            nextExpText.SetTextLabel("user_enxtEXP_none");
    }

    void ShowStatue(StatueInfo? statue)
    {
        var ability = statue?.dtLeaderAbilityInfo;
        // Level 9 shows its number, level 10 the icon in its place. Without an ability the
        // comparison with null is false, so the icon is off.
        bool isHighest = ability?.abilityLevel >= MaxAbilityLevel;
        leaderAbiLvMaxIcon.Active = isHighest;
        leaderAbiLvText.Object.Active = !isHighest;
        UIUtil.SetAbilityText(leaderAbiInstText, ability);
        if (ability is not { IsValid: true })
            leaderAbiNameText.SetTextLabel("Profile_NoAbility");
        else
        {
            leaderAbiNameText.SetTextLabel(ability.AbilityName);
            leaderAbiLvText.SetIntegerText(ability.abilityLevel);
        }
        // Leaves only after the ability part, so that a card without a statue still says that
        // there is no ability.
        if (statue is null)
            return;
        Common.LoadResource(ImagePoolType.StatueThumnail, statueIcon.Object, ResourceConst.GetStatueThumnailAssetName(statue.statueId));
        this.On(statueIcon, static () => { });
        statueNameText.SetTextLabel(statue.name);
        statusCurLvText.SetIntegerText(statue.level);
        statusMaxLvText.SetIntegerText(statue.maxLevel);
    }

    void SetMindIcons()
    {
        foreach (var (i, icon) in mindIcons.Index())
        {
            var mind = GameConst.GetEquipMindInfo(userInfoMini.equipMindList, i + 1);
            // The pattern fails both for no mind and for an empty mindId, and either hides the
            // picture.
            icon.SetActive(mind is { mindId.Length: > 0 });
            this.On(icon, static () => { });
            if (mind is not null)
                Common.LoadResource(ImagePoolType.MindThumnail, icon.Object, ResourceConst.GetMindThumnailAssetName(mind.mindId));
        }
    }
}
