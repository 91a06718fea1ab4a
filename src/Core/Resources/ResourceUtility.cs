using System.Collections;
using GwSystem.GwIO;

namespace Qov;

public class ResourceUtility : HostedSingleton<ResourceUtility>
{
    public void UnLoadAllAssetsInRegistAssetBundle(IReadOnlyList<string> names) { }

    public IEnumerator LoadAssetBundle(IReadOnlyList<string> names, bool downloadOnMemory, bool waitLoad) { yield break; }

    public ResourceProgress[]? DownloadFile(IReadOnlyList<string> fileNameList) => null;

    public IEnumerator DownloadFile(IReadOnlyList<string> fileNameList, string messageLabel) { yield break; }
}
