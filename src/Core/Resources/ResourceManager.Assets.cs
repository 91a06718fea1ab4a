using System.Collections;
using GwSystem.GwSecurity;
using Qov;

namespace GwSystem.GwIO;

// What is in open archives.
public partial class ResourceManager
{
    /// <summary>Loads an asset from the first of these archives that is open and has it.</summary>
    public ResourceProgress[] LoadAsset(IReadOnlyList<string> bundlePaths, string assetName, Type? type = null) =>
        bundlePaths.FirstOrDefault(path => IsAssetInBundle(path, assetName) == ResultAssetInBundle.HAVE_ASSET) is { } archive
            ? LoadAssets(archive, [assetName], type)
            : Refuse(1);

    /// <summary>
    /// Loads assets, one progress for each name. Each request for an asset counts: it stays until it was unloaded as often.
    /// </summary>
    /// <param name="type">Null for any.</param>
    public ResourceProgress[] LoadAssets(string bundlePath, IReadOnlyList<string> assetsList, Type? type = null)
    {
        string name = checkBundleName(bundlePath);
        if (!CanWork() || depot.Find(name) is not { } archive)
            return Refuse(assetsList.Count);
        return [.. assetsList.Select(asset => Load(archive, name, checkAssetName(asset), type))];
    }

    public ResourceProgress[] LoadAllAssets(string bundlePath) => LoadAssets(bundlePath, GetAllAssetNameInBundle(bundlePath));

    /// <summary>Loads something that came with the application, at once.</summary>
    public object? LoadInAppAsset(string assetName)
    {
        string name = checkAssetName(assetName);
        object? asset = ApplicationArchive.Current?.Load(name);
        if (asset is not null)
            depot.AddAsset(checkBundleName(ResourceConst.InAppAssetBundleName), name, asset, 1);
        else
            Log.Missing("asset of the application", assetName);
        return asset;
    }

    /// <summary>The asset if it is loaded. It takes no reference: ask every frame if you like.</summary>
    public object? GetResources(string bundlePath, string assetName) =>
        depot.FindAsset(checkBundleName(bundlePath), checkAssetName(assetName));

    /// <summary>From the first of these archives that has it loaded.</summary>
    public object? GetResources(IReadOnlyList<string> bundlePaths, string assetName)
    {
        for (int i = 0; i < bundlePaths.Count; i++)
            if (GetResources(bundlePaths[i], assetName) is { } asset)
                return asset;
        return null;
    }

    public bool IsResources(string bundlePath, string assetName) => GetResources(bundlePath, assetName) is not null;

    public bool IsResources(IReadOnlyList<string> bundlePaths, string assetName) => GetResources(bundlePaths, assetName) is not null;

    public bool IsLoadResourcesAll(string bundlePath) => depot.HasAll(checkBundleName(bundlePath));

    /// <summary>Takes back one reference, or with force all of them.</summary>
    public void UnloadAsset(string bundlePath, string assetName, bool forceRemove = false) =>
        depot.Release(checkBundleName(bundlePath), checkAssetName(assetName), forceRemove);

    /// <summary>In whichever of these archives it is.</summary>
    public void UnloadAsset(IReadOnlyList<string> bundlePaths, string assetName, bool forceRemove = false)
    {
        foreach (string path in bundlePaths)
            UnloadAsset(path, assetName, forceRemove);
    }

    /// <summary>Drops everything that was loaded from the archive; it stays open.</summary>
    public void UnloadAllAssets(string bundlePath) => depot.ReleaseAll(checkBundleName(bundlePath));

    ResourceProgress Load(Archive archive, string archiveName, string name, Type? type)
    {
        if (name == "" || depot.AddReference(archiveName, name))
            return ResourceProgress.CreateFinishProgress();
        return Run(ResourceTaskType.LOAD, $"{archiveName}/{name}", task => Load(task, archive, archiveName, name, type));
    }

    IEnumerator Load(RequestTask task, Archive archive, string archiveName, string name, Type? type)
    {
        if (!archive.Contains(name))
        {
            Log.Missing("asset", $"{name} in {archiveName}");
            yield break;
        }
        var key = crypt;
        var load = Job.Run($"asset {name}", () => LoadAsset(archive, name, type, key));
        yield return load;
        if (load.Error is { } error)
        {
            Log.Error($"asset {name} in {archiveName}", error);
            FatalError.Show(ErrorReasonType.Load, "ERROR_TEXT_00000005", ResourceException.CodeOf(error));
        }
        if (load.Result is not { } asset)
            yield break;
        depot.AddAsset(archiveName, name, asset, task.Askers);
        task.Succeeded = true;
    }

    /// <summary>Runs beside the frames. An enciphered asset is an archive of its own, whose first asset is the one that is meant.</summary>
    static object? LoadAsset(Archive archive, string name, Type? type, Cryptgraphy? key)
    {
        if (archive.Load(name) is TextAsset text && Cryptgraphy.checkCryptHeader(text.Bytes, out _))
        {
            byte[] inner = key?.Unseal(text.Bytes) ?? throw new ResourceException(eResMgrError.DECRYPTION_LOAD_ERROR);
            archive = Archive.Open(inner, name);
            name = archive.Names.FirstOrDefault() ?? throw new ResourceException(eResMgrError.ASSET_LOAD_ERROR);
        }
        object? asset = archive.Load(name, type);
        if (type is not null) // it is about to be shown
            ((asset as Sprite)?.Texture ?? asset as Texture)?.Prepare();
        return asset;
    }
}
