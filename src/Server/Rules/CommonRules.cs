namespace Qov.Server;

/// <summary>The server's addresses, settings and state.</summary>
public static class CommonRules
{
    // Also the sign of life during long downloads, whose reply has no fields of its own.
    public static GetVersionResponse get_version(GetVersionRequest request, Call call) =>
        new() { url = call.World.Address, s3_url = call.World.Address };

    /// <summary>Asked for on the way in, when the first download is done.</summary>
    public static SystemConfigResponse get_system_config(SystemConfigRequest request, Call call)
    {
        call.World.IsVisited = true;
        return new() { configList = call.World.Config };
    }

    public static GetMaintenanceInfoResponse get_maint_sts(GetMaintenanceInfoRequest request, Call call) => new();
}
