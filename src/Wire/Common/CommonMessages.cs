namespace Qov;

/// <summary>Find the game and web server addresses.</summary>
public partial class GetVersionRequest() : RequestParam<GetVersionResponse>("/common/get_version");

public partial class GetVersionResponse : ResponseParamBase
{
    public string url = "", s3_url = "";
    public int is_ca;
    public string ca_message = "";
}

/// <summary>Keep-alive during long downloads; same path as the version request.</summary>
public partial class HearbeatRequest() : RequestParam<HeartbeatResponse>("/common/get_version");

public partial class HeartbeatResponse : ResponseParamBase;

/// <summary>The system configuration.</summary>
public partial class SystemConfigRequest() : RequestParam<SystemConfigResponse>("/common/get_system_config");

public partial class SystemConfigResponse : ResponseParamBase { public ConfigInfo? configList; }

/// <summary>Maintenance state, checked before shop purchases.</summary>
public partial class GetMaintenanceInfoRequest() : RequestParam<GetMaintenanceInfoResponse>("/common/get_maint_sts");

public partial class GetMaintenanceInfoResponse : ResponseParamBase { public int halt; }

/// <summary>Keys of the asset archives and the sound pack.</summary>
public partial class GetKeyRequest() : RequestParam<GetKeyResponse>("/client/getkey");

public partial class GetKeyResponse : ResponseParamBase { public string assetkey = "", assetvector = "", soundkey = ""; }

/// <summary>Download addresses of files; each name is a platform folder, /data/ and the file's path.</summary>
public partial class GetFileDataRequest() : RequestParam<GetFileDataResponse>("/client/getfiledata") { public List<string> filename = []; }

public partial class GetFileDataResponse : ResponseParamBase { public List<string> url = []; }
