/*
 * Leads a player without a clan to one, by a proposal, a search or a founding. StartLoad sets up
 * the emblems, then asks for the player's status: one who has applied sees the clan he waits for,
 * and anybody else gets a recommendation. Show draws both cases in the same window and keeps the
 * clan in recommendClan, which the apply button uses. Rows of the search go through the same
 * Apply. Once the player belongs to a clan, by joining or founding, the clan's scene is loaded.
 */
using System.Collections;
using static Qov.ClanCommonUtility;

namespace Qov;

/// <summary>Where a player without a clan finds one: one that is proposed, one that he looks for, or his own.</summary>
public partial class ClanEntranceUIController : Component
{
    /// <summary>Of a clan that chooses whom it lets in.</summary>
    const int AsksFirst = 2;

    [Authored] ClanInfomationUI commonInfo;
    [Authored] SceneObject commonClanWindow, nobody, choices, waiting;
    [Authored] BaseTextBox applyText;
    [Authored] BaseImgButtonCallbackEvent applyButton, recommendRefleshButton, withdrawButton;

    /// <summary>The window in which one looks for a clan, and the one in which one is founded.</summary>
    [Authored] BaseImgButtonCallbackEvent openSearchButton, openMakeButton;
    [Authored] ClanWindow searchWindow, makeWindow;

    [Authored] BaseToggleGroup searchToggleGroup;
    [Authored] SceneObject searchWishes;
    [Authored] BaseDropdown searchPolicy, searchActivityTime, searchApproval;
    [Authored] BaseInputField searchField;
    [Authored] BaseImgButtonCallbackEvent searchClanButton;
    [Authored] BaseScrollRectController searchScrollRect;
    [Authored] SceneObject foundNobody;

    [Authored] ClanFormController form;
    [Authored] BaseImgButtonCallbackEvent makeClanButton;

    /// <summary>In the order of the search's choice.</summary>
    enum Mode { Wishes, Name, Id }

    /// <summary>
    /// Decides which fields are shown, and which check and request OnSearchClan uses.
    /// </summary>
    Mode mode;
    ClanInfo? recommendClan;
    List<ClanInfo> searchResult = [];

    protected override void OnFirstFrame()
    {
        this.On(recommendRefleshButton, OnGetRecommend);
        // Reads recommendClan at the press, so it applies to the clan that Show drew last.
        this.On(applyButton, () => Apply(recommendClan));
        this.On(withdrawButton, Withdraw);
        this.On(openSearchButton, searchWindow.Open);
        this.On(openMakeButton, () =>
        {
            // Filled afresh at each opening, so nothing typed the time before is left.
            form.Fill(new());
            makeWindow.Open();
        });
        this.On(searchClanButton, OnSearchClan);
        this.On(makeClanButton, OnMakeClan);
        // A choice that goes off passes the present mode, so that call changes nothing, and only
        // the one that goes on switches.
        foreach (var choice in Enum.GetValues<Mode>())
            searchToggleGroup.AddListener((int)choice, on => Switch(on ? choice : mode));
        searchScrollRect.loadThumnail = (row, index) =>
            row.Get<ClanSearchListWindowController>()?.UpdateUI(searchResult[index], clan => this.Do(Apply(clan)));
        ClanFormController.SetWishes(searchPolicy, searchActivityTime, searchApproval);
        searchToggleGroup.SetIsOnTrigger((int)Mode.Wishes, isOn: true, forceIgnoreCallRegistFunc: true);
        Switch(Mode.Wishes);
        this.Open(StartLoad());
    }

    protected override void OnDestroyed() => DestroyClanEmblem();

    IEnumerator StartLoad()
    {
        // Waited for first, because the clan shown next loads its emblem. OnDestroyed is the
        // counterpart.
        yield return SetupClanEmblem();
        var user = Api.Ask(new UserInfoRequest());
        yield return user;
        if (!user.Succeeded || user.Param.userInfo is not { } player)
            yield break;
        // The clan is fetched by the id in the player's own data, so an application made earlier
        // is shown again when the window opens.
        if (player.addStatus == (int)ClanStatus.Applying)
            yield return ClanManager.GetClanInfoCoroutine(player.clanId, clan => Show(clan, isAsked: true),
                static status => OpenRequestErrorMsg(status, ClanRequestScene.None));
        else
            yield return OnGetRecommend();
    }

    /// <param name="isAsked">The player has applied, and waits for an answer.</param>
    void Show(ClanInfo? clan, bool isAsked)
    {
        // Everything below follows from two facts: whether there is a clan, and whether the player
        // waits for its answer. One who waits can only withdraw; one who doesn't can apply, if
        // there is a clan, or ask for another.
        recommendClan = clan;
        commonClanWindow.Active = clan is not null;
        nobody.Active = clan is null;
        if (clan is not null)
            commonInfo.Fill(clan);
        choices.Active = !isAsked;
        waiting.Active = isAsked;
        applyButton.SetActive(!isAsked && clan is not null);
        // An approval of 2 offers to knock, any other to join. Without a clan the comparison is
        // false, but then the button is hidden anyway.
        applyText.SetTextLabel(clan?.approval == AsksFirst ? "Clan_Knock" : "Clan_Join");
        recommendRefleshButton.SetActive(!isAsked);
        withdrawButton.SetActive(isAsked);
    }

    IEnumerator OnGetRecommend()
    {
        var reply = Api.Ask(new GetRecommendClanRequest());
        yield return reply;
        // A missing clan and one with an id of 0 both count as none, and Show then says that
        // nobody was found.
        if (reply.IsOk && !OpenRequestErrorMsg(reply.Status, ClanRequestScene.Recommend))
            Show(reply.Param.clanInfo is { clanId: > 0 } clan ? clan : null, isAsked: false);
    }

    IEnumerator Apply(ClanInfo? clan)
    {
        if (clan is null)
            yield break;
        var reply = Api.Ask(new AddClanRequest { clanId = clan.clanId });
        yield return reply;
        if (!reply.IsOk || OpenRequestErrorMsg(reply.Status, ClanRequestScene.EntranceApplication))
            yield break;
        // Three outcomes: a player who is a member at once goes to the clan's scene, one who has
        // applied sees the waiting window, and any other status leaves all as it is.
        if (reply.Param.addStatus == (int)ClanStatus.AlreadyMember)
        {
            LoadingManager.Instance.JumpLoad(ScneType.Clan);
            yield break;
        }
        if (reply.Param.addStatus != (int)ClanStatus.Applying)
            yield break;
        // The application may come from a row of the search, and the window that shows the waiting
        // clan is the one outside it.
        searchWindow.Close();
        Show(clan, isAsked: true);
    }

    IEnumerator Withdraw()
    {
        var reply = Api.Ask(new CancelAddClanRequest());
        yield return reply;
        // The new recommendation also brings the apply button back, as its Show comes with isAsked
        // false.
        if (reply.IsOk && !OpenRequestErrorMsg(reply.Status, ClanRequestScene.EntranceApplication))
            yield return OnGetRecommend();
    }

    IEnumerator OnMakeClan()
    {
        if (!form.Check())
            yield break;
        var reply = Api.Ask(form.Founding);
        yield return reply;
        if (reply.IsOk && !OpenRequestErrorMsg(reply.Status, ClanRequestScene.EntranceNoApplication))
            LoadingManager.Instance.JumpLoad(ScneType.Clan);
    }

    // Looking for one

    void Switch(Mode choice)
    {
        mode = choice;
        searchWishes.Active = choice == Mode.Wishes;
        searchField.Object.Active = choice != Mode.Wishes;
    }

    IEnumerator OnSearchClan()
    {
        string text = searchField.GetText().Trim();
        int id = 0;
        string? wrong = null;
        // The empty text is tested first, so it gets its own message and not the one for a bad
        // number. In Id mode " 12 " is trimmed and becomes 12, while "abc" is refused. Wishes need
        // no text, so neither test concerns them.
        if (mode != Mode.Wishes && text == "")
            wrong = "ERROR_TEXT_00900005";
        else if (mode == Mode.Id && !int.TryParse(text, out id))
            wrong = "ERROR_TEXT_00900039";
        if (wrong is not null)
        {
            CommonUIManager.Instance.OpenTextBox(MultiWindowUIController.Type.Single, wrong, "Client_Mes_0001");
            yield break;
        }
        // All three requests answer with the same type, so what follows need not know the mode.
        // Emoji in a name are replaced as the form replaces them in a clan's name, so that both
        // are spelled alike.
        var reply = mode switch
        {
            Mode.Wishes => Api.Ask(new SearchPolicyClanRequest
            {
                policy = searchPolicy.GetSelectedItemIdx(), activityTime = searchActivityTime.GetSelectedItemIdx(),
                approval = searchApproval.GetSelectedItemIdx(),
            }),
            Mode.Id => Api.Ask(new SearchIDClanRequest { clanId = id }),
            _ => Api.Ask(new SearchNameClanRequest { clanName = NgWordManager.Instance.ReplaceEmoji(text, removeNewLine: false) }),
        };
        yield return reply;
        if (!reply.IsOk || OpenRequestErrorMsg(reply.Status, ClanRequestScene.EntranceNoApplication))
            yield break;
        // Set before Init, because the rows read searchResult by index.
        searchResult = reply.Param.clanList;
        searchScrollRect.Init(searchResult.Count);
        foundNobody.Active = searchResult.Count == 0;
    }
}
