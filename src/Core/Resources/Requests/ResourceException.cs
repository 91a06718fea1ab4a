namespace GwSystem.GwIO;

/// <summary>What can be wrong with a file that arrived well; the support knows the numbers.</summary>
enum eResMgrError
{
    UNKOWN_FILE_ERROR = -3000,
    DECRYPTION_BIND_ERROR = -3002,
    ASSET_LOAD_ERROR = -3003,
    DECRYPTION_LOAD_ERROR = -3004,
}

sealed class ResourceException(eResMgrError error) : Exception(error.ToString())
{
    /// <summary>Such as "RS_FFFFF445".</summary>
    public static string CodeOf(Exception error) =>
        $"RS_{(int)(error is ResourceException known ? known.Error : eResMgrError.ASSET_LOAD_ERROR):X8}";

    eResMgrError Error => error;
}
