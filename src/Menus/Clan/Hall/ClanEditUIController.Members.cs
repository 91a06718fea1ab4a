/*
 * Fills the lists of members and applicants, and sends the server what is decided about one of
 * them. InitMembers has to run before either list is shown, as it gives the rows the callbacks
 * that fill them from memberList and applicantList. A touch on a member goes to OpenMenu, which
 * keeps him in chosen, and from there to Change, which asks, sends and redraws from the reply. An
 * applicant's row instead carries its own id into LetIn or TurnAway, and both end in
 * ShowApplicants when the server agrees.
 */
using System.Collections;
using static Qov.ClanCommonUtility;

namespace Qov;

// Who belongs to the clan, and who knocks at its door.
public partial class ClanEditUIController
{
    [Authored] BaseScrollRectController memberListScrollRect, applicantScrollRect;
    [Authored] SceneObject notFoundErrorMsg;

    /// <summary>What the leader can do about a member.</summary>
    [Authored] ClanWindow memberMenu;
    [Authored] BaseTextBox memberMenuName, subMasterText;
    [Authored] BaseImgButtonCallbackEvent subMasterSetButton, memberKickButton;

    /// <summary>
    /// Both lists are replaced whole and not edited in place. Each is set before Init gets its
    /// count, because the rows look up their data by index.
    /// </summary>
    List<ClanMemberList> memberList = [];
    List<UserInfoClan> applicantList = [];
    UserInfoClan? chosen;

    void InitMembers()
    {
        memberListScrollRect.loadThumnail = (row, index) =>
        {
            var member = memberList[index].clanUserInfo!;
            row.Get<ClanMemberInfoWindowController>()?.UpdateUI(member, HasOffice ? () => OpenMenu(member) : null);
        };
        applicantScrollRect.loadThumnail = (row, index) =>
        {
            // Taken out while the row is drawn, so the buttons still mean this applicant after
            // applicantList has been replaced.
            string id = applicantList[index].id;
            row.Get<ClanMemberInfoWindowController>()?.UpdateUI(applicantList[index], letIn: () => this.Do(LetIn(id)),
                refuse: () => this.Do(TurnAway(id)));
        };
        // One request serves both directions, and only the question differs. The lambda reads
        // chosen at the press, so the question fits the member whose menu is open.
        this.On(subMasterSetButton, () => Change(
            chosen?.position == (int)ClanPosition.SubLeader ? "ClanSubMasterRemoval" : "ClanSubMasterPosting",
            static id => Api.Ask(new SetSubMasterRequest { id = id }), static reply => reply.clanInfo));
        this.On(memberKickButton, () => Change("ClanRecommendInfo",
            static id => Api.Ask(new ExplusionClanRequest { id = id }), static reply => reply.clanInfo, MultiWindowUIController.Type.Loss));
    }

    void ShowMembers(ClanInfo? clan)
    {
        memberList = clan?.clanMemberList ?? [];
        memberListScrollRect.Init(memberList.Count);
    }

    void OpenMenu(UserInfoClan member)
    {
        chosen = member;
        memberMenuName.SetText(member.username);
        subMasterText.SetTextLabel(member.position == (int)ClanPosition.SubLeader ? "Clan_Dismiss" : "Clan_Appoint");
        subMasterSetButton.Interactable(Clan.ClanPosition == (int)ClanPosition.Leader
            && IsClanFunction(ClanFunctionType.TOWN_FUNCTION_SUBMASTER));
        memberMenu.Open();
    }

    /// <summary>Asks the player, then the server, and shows who is left.</summary>
    IEnumerator Change<T>(string question, Func<string, ResponseInfo<T>> send, Func<T, ClanInfo?> read,
        MultiWindowUIController.Type window = MultiWindowUIController.Type.Multi) where T : ResponseParamBase, new()
    {
        // The local keeps the question and the request on the same member, whatever happens to
        // chosen while the player thinks.
        if (chosen is not { } member)
            yield break;
        bool? wants = null;
        CommonUIManager.Instance.OpenPlaneTextBox(window,
            TextManager.Instance.GetStringFormat(question, Text.Literal(member.username)), "Client_Mes_yes", "Client_Mes_no",
            yes => wants = yes);
        yield return Wait.ForPlayer(() => wants is not null);
        if (wants != true)
            yield break;
        var reply = send(member.id);
        yield return reply;
        // Closed before the reply is looked at, so the menu goes away after a failure too, while
        // the cache and the list stay as they were.
        memberMenu.Close();
        if (!reply.IsOk || OpenRequestErrorMsg(reply.Status, ClanRequestScene.ClanHome))
            yield break;
        Clan.ClanInfoCache = read(reply.Param);
        ShowMembers(Clan.ClanInfoCache);
    }

    // At the door

    IEnumerator OnGetApplicantList()
    {
        var reply = Api.Ask(new AddListClanRequest());
        yield return reply;
        if (reply.IsOk && !OpenRequestErrorMsg(reply.Status, ClanRequestScene.ClanHome))
            ShowApplicants(reply.Param.requestList);
    }

    void ShowApplicants(List<UserInfoClan> list)
    {
        applicantList = list;
        applicantScrollRect.Init(list.Count);
        notFoundErrorMsg.Active = list.Count == 0;
        Clan.newApplicant = list.Count > 0;
        // Three applicants give 1, none gives 0; OnFrame lights the mark from this number.
        Clan.unapprovedMemberFlg = list.Count > 0 ? 1 : 0;
    }

    IEnumerator LetIn(string id)
    {
        var reply = Api.Ask(new AddApprovalClanRequest { id = id });
        yield return reply;
        if (!reply.IsOk || OpenRequestErrorMsg(reply.Status, ClanRequestScene.ClanHome))
            yield break;
        // The reply brings both the applicants who are left and the clan with its members. The
        // member list is not redrawn here: Turn draws it from the cache when its page is opened.
        ShowApplicants(reply.Param.requestList);
        Clan.ClanInfoCache = reply.Param.clanInfo;
    }

    IEnumerator TurnAway(string id)
    {
        var reply = Api.Ask(new DenialApprovalClanRequest { id = id });
        yield return reply;
        if (reply.IsOk && !OpenRequestErrorMsg(reply.Status, ClanRequestScene.ClanHome))
            ShowApplicants(reply.Param.requestList);
    }
}
