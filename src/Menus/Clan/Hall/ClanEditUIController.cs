/*
 * Runs the window of somebody who has a clan. OnFirstFrame wires the choices and buttons and then
 * opens with Load, which prepares the thumbnails, fetches the clan and turns to the members. Turn
 * shows one page and fills it, either from Clan.ClanInfoCache or by waiting for a coroutine that
 * gets the data. Accepted changes write the clan from the reply back to that cache, so a page
 * opened later shows the new state.
 */
using System.Collections;
using static Qov.ClanCommonUtility;

namespace Qov;

/// <summary>The clan's desk: who belongs to it, who wants to, what it is called, how its town looks, and the way out.</summary>
public partial class ClanEditUIController : Component
{
    /// <summary>In the order of the choice on the left.</summary>
    enum Page { Members, Applicants, Settings, Objects, Places }

    [Authored] BaseToggleGroup pageToggleGroup;
    /// <summary>
    /// Indexed by Page, so the order of the list must follow the enum.
    /// </summary>
    [Authored] List<SceneObject> pageList;

    /// <summary>A mark that somebody waits, on the choice that leads to him.</summary>
    [Authored] SceneObject newApplicant;
    [Authored] BaseImgButtonCallbackEvent leaveClanButton;

    readonly Thumbnails thumbnails = new();

    static ClanManager Clan => ClanManager.Instance;

    /// <summary>
    /// Compares positions as numbers, so the deputy's position and all numbered above it hold
    /// office.
    /// </summary>
    static bool HasOffice => Clan.ClanPosition >= (int)ClanPosition.SubLeader;

    protected override void OnFirstFrame()
    {
        foreach (var page in Enum.GetValues<Page>())
            pageToggleGroup.AddListener((int)page, on =>
            {
                if (on)
                    this.Do(Turn(page));
            });
        this.On(leaveClanButton, Leave);
        // Has to come before Load, which ends by drawing the member list through the callback set
        // here.
        InitMembers();
        this.On(changePolicyButton, OnChangePolicy);
        this.Open(Load());
    }

    protected override void OnDestroyed()
    {
        thumbnails.Release();
        Clan?.IsLeaving = false; // the clan may move, and close this window, before the server has answered
    }

    /// <summary>
    /// Read anew each frame, so the mark follows the flag without being told, for instance after
    /// ShowApplicants.
    /// </summary>
    protected override void OnFrame() => newApplicant.Active = Clan.unapprovedMemberFlg == 1;

    IEnumerator Load()
    {
        yield return thumbnails.Prepare(GameConst.ClanMemberCountMax);
        yield return Clan.GetClanInfoCoroutine(Refuse);
        // Runs over 1 and 2, as these two pages are neighbours in the enum. A page put between
        // them would be closed to plain members as well.
        for (var page = Page.Applicants; page <= Page.Settings; page++)
            pageToggleGroup.SetActive((int)page, HasOffice);
        pageToggleGroup.SetIsOnTrigger((int)Page.Members, isOn: true, forceIgnoreCallRegistFunc: true);
        // Turned directly and waited for, so Load is not over until the members are shown.
        yield return Turn(Page.Members);
    }

    static void Refuse(ResponseParameterCode.Status status) => OpenRequestErrorMsg(status, ClanRequestScene.ClanHome);

    IEnumerator Turn(Page page)
    {
        // Settings is 2, so only pageList[2] stays active.
        for (int i = 0; i < pageList.Count; i++)
            pageList[i].Active = i == (int)page;
        switch (page)
        {
            case Page.Members:
                ShowMembers(Clan.ClanInfoCache);
                break;
            case Page.Applicants:
                yield return OnGetApplicantList();
                break;
            case Page.Settings:
                form.Fill(Clan.ClanInfoCache ?? new());
                break;
            case Page.Objects:
                // Everybody may open this page; the argument only decides whether he may change
                // anything on it.
                yield return clanObjectUIController.Open(HasOffice && IsClanFunction(ClanFunctionType.TOWN_FUNCTION_OBJECT_SET));
                break;
            case Page.Places:
                yield return clanBgUIController.Open(HasOffice && IsClanFunction(ClanFunctionType.TOWN_FUNCTION_MAP_CHANGE));
                break;
        }
    }

    // What it is called

    [Authored] ClanFormController form;
    [Authored] BaseImgButtonCallbackEvent changePolicyButton;

    IEnumerator OnChangePolicy()
    {
        if (!form.Check())
            yield break;
        var reply = Api.Ask(form.Change);
        yield return reply;
        if (!reply.IsOk || OpenRequestErrorMsg(reply.Status, ClanRequestScene.ClanHome))
            yield break;
        Clan.ClanInfoCache = reply.Param.clanInfo;
        HistoryManager.Instance.ExecBack();
    }

    // How its town looks

    [Authored] ClanObjectUIController clanObjectUIController;
    [Authored] ClanBGUIController clanBgUIController;

    // The way out

    IEnumerator Leave()
    {
        bool? wants = null;
        // A count of 1 means that the player is the last one. Any other count, or an empty cache,
        // gets the usual question.
        string question = Clan.ClanInfoCache is { clanMemberNum: 1 } ? "Clan_LeaveLast" : "ClanLeaveInfo";
        CommonUIManager.Instance.OpenTextBox(MultiWindowUIController.Type.Loss, question, "Client_Mes_yes", "Client_Mes_no",
            yes => wants = yes);
        yield return Wait.ForPlayer(() => wants is not null);
        if (wants != true)
            yield break;
        // Raised before the request is sent. A refusal lowers it again below; after a success it
        // stays up until OnDestroyed.
        Clan.IsLeaving = true;
        var reply = Api.Ask(new LeaveClanRequest());
        yield return reply;
        if (!reply.IsOk || OpenRequestErrorMsg(reply.Status, ClanRequestScene.ClanHome))
        {
            Clan.IsLeaving = false;
            yield break;
        }
        Clan.SetError(""); // the town sends him home, without a word
        HistoryManager.Instance.ClearAllHistory();
    }
}
