namespace Qov.Server;

/// <summary>What the client needs to download and open the content.</summary>
public static class ClientRules
{
    public static GetKeyResponse getkey(GetKeyRequest request, Call call) =>
        new() { assetkey = call.World.Keys.Asset, assetvector = call.World.Keys.Vector, soundkey = call.World.Keys.Sound };

    /// <summary>A name is a platform's folder, "/data/" and the file; all platforms share the files.</summary>
    public static GetFileDataResponse getfiledata(GetFileDataRequest request, Call call) =>
        new()
        {
            url = request.filename.ConvertAll(name =>
            {
                call.World.Announce(Path.GetFileName(name));
                return call.World.Address + Downloads.Path + Uri.EscapeDataString(Path.GetFileName(name));
            })
        };
}
