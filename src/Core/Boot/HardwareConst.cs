using System.Collections;
using System.Runtime.InteropServices;

namespace Qov;

/// <summary>
/// What the device tells of itself. It has neither SIM card nor telephone, and its hardware is nobody's business:
/// one random number, made at the first start and kept beside the save data, stands for its identity.
/// </summary>
public static class HardwareConst
{
    public static string DeviceModel { get; } = $"PC {RuntimeInformation.OSArchitecture}";

    public static string OperatingSystem { get; } = RuntimeInformation.OSDescription;

    public static string OperatingSystemVersion => OperatingSystem;

    public static bool HasSim => false;

    public static string ICCID => "";

    public static string IMSI => "";

    public static string MacAddr => InstallId;

    public static string AndroidId => InstallId;

    public static string PlatformUserId => AndroidId;

    static string InstallId => SaveDataManager.Instance.LoadInstallId();

    public static bool IsGetBackupID => HasSimId || (MacAddr != "" && AndroidId != "");

    static bool HasSimId => HasSim && ICCID != "" && IMSI != "";

    /// <summary>By this the server knows a device again whose save data is gone.</summary>
    public static string GetBackupID() => HasSimId ? ICCID + IMSI : MacAddr + AndroidId;

    public static void ApplicationQuit() => Game.Quit();

    /// <summary>Hands over the id, whether tracking is allowed and an error text. There is no such id here.</summary>
    public static IEnumerator GetAdvertisingIdentifier(Action<string, bool, string> callback)
    {
        callback("", false, "not support get advertising id");
        yield break;
    }
}
