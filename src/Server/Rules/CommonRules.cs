using static Qov.ResponseParameterCode;

namespace Qov.Server;

/// <summary>"/common/", "/client/" and "/info/": addresses, settings, keys and notices.</summary>
public static class CommonRules
{
    // Also the sign of life during long downloads, whose reply has no fields of its own.
    public static GetVersionResponse get_version(GetVersionRequest request, Call call) => new() { url = call.World.Address, s3_url = call.World.Address };

    /// <summary>Asked for on the way in, when the first download is done.</summary>
    public static SystemConfigResponse get_system_config(SystemConfigRequest request, Call call)
    {
        call.World.IsVisited = true;
        return new() { configList = call.World.Config };
    }

    public static GetMaintenanceInfoResponse get_maint_sts(GetMaintenanceInfoRequest request, Call call) => new();

    public static GetKeyResponse getkey(GetKeyRequest request, Call call) =>
        new() { assetkey = call.World.Keys.Asset, assetvector = call.World.Keys.Vector, soundkey = call.World.Keys.Sound };

    /// <summary>A name is a platform's folder, "/data/" and the file; all platforms share the files.</summary>
    public static GetFileDataResponse getfiledata(GetFileDataRequest request, Call call) =>
        new() { url = request.filename.ConvertAll(name => call.World.Address + Downloads.Path + Uri.EscapeDataString(Path.GetFileName(name))) };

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
