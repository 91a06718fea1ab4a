/*
 * Fills the list of points that the clan's members earned in the running event. OnFirstFrame ties
 * the reload button to Count and starts Load, which prepares the thumbnails and then goes through
 * Count as well. Count asks for the points, then runs ClanManager's clan info request, and Show
 * needs the results of both. Each row finds its member by user id and draws itself through
 * UpdateUI.
 */
using System.Collections;
using static Qov.ClanCommonUtility;

namespace Qov;

/// <summary>What each member of the clan has brought for the running event.</summary>
public partial class ClanPointListUIController : Component
{
    [Authored] BaseTextBox eventName, eventPoint;
    [Authored] BaseScrollRectController memberPointListScroll;
    [Authored] BaseImgButtonCallbackEvent memberPointListReloadBtn;

    readonly Thumbnails thumbnails = new();

    protected override void OnFirstFrame()
    {
        this.On(memberPointListReloadBtn, Count);
        this.Open(Load());
    }

    protected override void OnDestroyed() => thumbnails.Release();

    IEnumerator Load()
    {
        yield return thumbnails.Prepare(GameConst.ClanMemberCountMax);
        yield return Count();
    }

    IEnumerator Count()
    {
        var points = Api.Ask(new EventClanMemberPointListRequest());
        yield return points;
        // Both ways out, a failed request or a status that OpenRequestErrorMsg answers with true,
        // leave the list as it was.
        if (!points.IsOk || OpenRequestErrorMsg(points.Status, ClanRequestScene.ClanHome))
            yield break;
        bool isRefused = false;
        yield return ClanManager.Instance.GetClanInfoCoroutine(status => isRefused = OpenRequestErrorMsg(status, ClanRequestScene.None));
        // Without a running event eventInfo is null, and nothing is drawn anew.
        if (!isRefused && ClanManager.Instance.ClanInfoCache?.eventInfo is { } running)
            Show(running, points.Param.clanMemberList);
    }

    void Show(ClanEventData running, List<EventMemberPointInfo> pointInfo)
    {
        eventName.SetTextLabel(running.eventCampaignName);
        eventPoint.SetLongText(running.clanEventPoint);
        // The index counts within pointInfo, so Init gets the Count of the same list. An id that
        // MemberList lacks gives null, and UpdateUI then blanks the row.
        memberPointListScroll.loadThumnail = (row, index) => row.Get<ClanMemberPointListWindowController>()
            ?.UpdateUI(ClanManager.Instance.MemberList.GetValueOrDefault(pointInfo[index].userId), pointInfo[index].userEventPoint);
        memberPointListScroll.Init(pointInfo.Count);
    }
}

/// <summary>A member and his points. Who has left the clan meanwhile leaves his row empty.</summary>
public partial class ClanMemberPointListWindowController : Component
{
    [Authored] SceneObject thumbnail;
    [Authored] BaseTextBox userName, eventPoint;

    public void UpdateUI(ClanMemberList? member, int points)
    {
        thumbnail.Active = member is not null;
        if (member is not null)
            Thumbnails.ShowStatue(thumbnail, member.clanUserInfo?.statueInfo?.statueId);
        userName.SetText(member?.clanUserInfo?.username ?? "");
        eventPoint.SetText(member is null ? "" : $"{points:N0}");
    }
}
