using System.Collections;

namespace GwSystem.GwIO;

public class ResourceManager : HostedSingleton<ResourceManager>
{
    public ResourceProgress[] BindBundle(IReadOnlyList<string> bundlePaths, bool languageOption = false, bool downloadOnMemory = false, bool forceDownload = false) =>
        [ResourceProgress.CreateErrorProgress()];

    public ResourceProgress[] ReplaceCacheAB(IReadOnlyList<string> bundlePathList, bool languageOption = false, bool downloadOnMemory = false) =>
        BindBundle(bundlePathList);

    public ResourceProgress[]? LoadAssets(string bundlePath, IReadOnlyList<string> assetsList, Type? type, bool isLoadingCheck) => null;

    public object? GetResources(string bundlePath, string assetName) => null;

    public void UnloadAllAssets(string bundlePath) { }

    public void UnloadBundle(string bundlePath) { }

    public void Cancel() { }

    public IEnumerator WaitForBinding(string location) { yield break; }

    public IEnumerator WaitForLoading(string location) { yield break; }
}
