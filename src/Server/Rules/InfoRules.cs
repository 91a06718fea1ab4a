/*
 * Answers what the home screen asks about the season, unread notices, banners and the numbers on
 * its menu. Unread decides which notices are new; the notice list, the menu and the forced page
 * share it. read_notify stores a time for a page, and later calls of Unread compare the notices
 * with that time.
 */
namespace Qov.Server;

/// <summary>Notices, banners and marks on the home screen.</summary>
public static class InfoRules
{
    /// <summary>
    /// The one event listed is the current season. A player without an arena record gets the text
    /// of the default date as the end of his fever.
    /// </summary>
    public static EventListResponse event_list(EventListRequest request, Call call)
    {
        var season = Season.At(call.Now);
        return new()
        {
            eventList =
            [
                new()
                {
                    eventCampaignId = season.Id,
                    eventType = EventCampaignType.Pvp,
                    eventEndDate = ServerDate.Text(season.Ends),
                    eventFinishedDate = ServerDate.Text(season.Closes),
                },
            ],
            userBattleInfo = new() { fieverEndTime = ServerDate.Text(call.Player.arena?.feverEnd ?? default) },
            raidInfo = new(),
        };
    }

    public static NotifyListResponse notify_list(NotifyListRequest request, Call call)
    {
        // As a set, several unread notices on one page still make just one mark.
        var unread = Unread(call).Select(static notice => notice.page).ToHashSet();
        return new()
        {
            updateUrl = "/information/update.html",
            failureUrl = "/information/failure.html",
            otherUrl = "/information/other.html",
            updateNewFlg = IsNew(ForceNotifyType.UpdateInfo),
            failureNewFlg = IsNew(ForceNotifyType.FaultInfo),
            otherNewFlg = IsNew(ForceNotifyType.OtherInfo),
        };

        BoolType IsNew(ForceNotifyType page) => unread.Contains(page) ? BoolType.True : BoolType.False;
    }

    /// <summary>He looks at a page: what is new there now is so no longer.</summary>
    public static ReadNotifyResponse read_notify(ReadNotifyRequest request, Call call)
    {
        // The old entry goes first, so a page keeps a single time however often it is opened.
        call.Player.pagesRead.RemoveAll(read => read.page == request.category);
        call.Player.pagesRead.Add(new() { page = request.category, at = call.Now });
        return new();
    }

    /// <summary>
    /// A notice is unread once it has begun, if it is later than newsRead and its page was not
    /// opened since. For one of 10:00, a visit at 10:00 hides it and a visit at 9:59 doesn't. The
    /// order of World.Notices is kept.
    /// </summary>
    static IEnumerable<Notice> Unread(Call call) => call.World.Notices.Where(notice => notice.since <= call.Now
        && notice.since > call.Player.newsRead
        && !call.Player.pagesRead.Exists(read => read.page == notice.page && read.at >= notice.since));

    public static BannerListResponse banner_list(BannerListRequest request, Call call)
    {
        int evenings = call.Player.CountOf("logins");
        // With evenings at 3 a banner hangs up to the third counted login; 0 sets no limit. An
        // empty after asks for nothing cleared.
        var hung = call.World.Banners.Where(banner => (banner.evenings == 0 || evenings <= banner.evenings)
            && (banner.after == "" || call.IsCleared(banner.after)));
        return new() { bannerList = [.. Tonight.Of(call), .. hung.Select(static banner => banner.Copy<BannerInfo>())] };
    }

    public static GetMenuNotifyResponse get_menu_notify(GetMenuNotifyRequest request, Call call)
    {
        var clan = call.OwnClan;
        // Without a clan both are null, and comparisons with null are false, so the flags below
        // come out as False and 0.
        var member = clan?.Member(call.Player.id);
        return new()
        {
            unopenedNotify = Unread(call).Count(),
            unopenedPresent = PresentRules.Waiting(call),
            unopenedAchievement = TrophyRules.Claimable(call),
            unopenedFollower = call.Player.followers.Count(static tie => tie.isNew == 1),
            myTownMember = clan?.members.Count(other => other != member && call.IsInTown(other.id)) ?? 0,
            unreadChatFlg = member?.read < clan?.lastLine ? BoolType.True : BoolType.False,
            unapprovedMemberFlg = member?.position > 0 && clan!.applicants.Count > 0 ? 1 : 0,
        };
    }

    /// <summary>
    /// The last fitting notice in the world's order wins. Asking doesn't mark it as read, so the
    /// same page can be named again until read_notify is called for it.
    /// </summary>
    public static CheckForcedNotifyResponse check_forced_notify(CheckForcedNotifyRequest request, Call call) =>
        new() { category = Unread(call).LastOrDefault(static notice => notice.opensItself)?.page ?? ForceNotifyType.None };
}
