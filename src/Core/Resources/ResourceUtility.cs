using System.Collections;

namespace Qov;

public class ResourceUtility : HostedSingleton<ResourceUtility>
{
    public void UnLoadAllAssetsInRegistAssetBundle(IReadOnlyList<string> names) { }

    public IEnumerator LoadAssetBundle(IReadOnlyList<string> names, bool downloadOnMemory, bool waitLoad) { yield break; }
}
