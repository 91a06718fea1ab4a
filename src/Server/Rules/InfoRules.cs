namespace Qov.Server;

/// <summary>Notices, banners and marks on the home screen.</summary>
public static class InfoRules
{
    public static EventListResponse event_list(EventListRequest request, Call call) => new() { userBattleInfo = new(), raidInfo = new() };

    public static NotifyListResponse notify_list(NotifyListRequest request, Call call) =>
        new() { updateUrl = "/information/update.html", failureUrl = "/information/failure.html", otherUrl = "/information/other.html" };

    public static BannerListResponse banner_list(BannerListRequest request, Call call) => new() { bannerList = [.. call.World.Banners] };

    public static GetMenuNotifyResponse get_menu_notify(GetMenuNotifyRequest request, Call call) => new()
    {
        unopenedPresent = PresentRules.Waiting(call),
        unopenedAchievement = TrophyRules.Claimable(call),
        unopenedFollower = call.Player.followers.Count(static tie => tie.isNew == 1),
    };

    public static CheckForcedNotifyResponse check_forced_notify(CheckForcedNotifyRequest request, Call call) => new();
}
