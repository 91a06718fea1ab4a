using System.Collections;

namespace GwSystem.GwIO;

public class ResourceManager : HostedSingleton<ResourceManager>
{
    public ResourceProgress[] BindBundle(IReadOnlyList<string> bundlePaths, bool languageOption = false, bool downloadOnMemory = false, bool forceDownload = false) =>
        [ResourceProgress.CreateErrorProgress()];

    public ResourceProgress[] ReplaceCacheAB(IReadOnlyList<string> bundlePathList, bool languageOption = false, bool downloadOnMemory = false) =>
        BindBundle(bundlePathList);

    public ResourceProgress[]? LoadAssets(string bundlePath, IReadOnlyList<string> assetsList, Type? type, bool isLoadingCheck) => null;

    public ResourceProgress[] LoadAsset(IReadOnlyList<string> bundlePaths, string assetName, Type? type, bool isLoadingCheck) =>
        [ResourceProgress.CreateErrorProgress()];

    public object? GetResources(string bundlePath, string assetName) => null;

    public object? GetResources(IReadOnlyList<string> bundlePaths, string assetName) => null;

    /// <summary>The names as they stand: lower case.</summary>
    public bool IsResourcesSimple(IReadOnlyList<string> bundlePaths, string assetName) => false;

    public void UnloadAsset(IReadOnlyList<string> bundlePaths, string assetName, bool forceRemove) { }

    public void UnloadAllAssets(string bundlePath) { }

    public void UnloadBundle(string bundlePath) { }

    public void Cancel() { }

    public IEnumerator WaitForBinding(string location) { yield break; }

    public IEnumerator WaitForLoading(string location) { yield break; }
}
