using System.Collections;
using GwSystem.GwIO;

namespace Qov;

/// <summary>The picture of the event that the player looks at, for a screen that shows it.</summary>
sealed class EventBanner
{
    string archive = "";

    /// <summary>Shows nothing if the event has none.</summary>
    public IEnumerator Load(Action<Sprite?> show)
    {
        archive = EventDataManager.Instance.eventBannerName;
        if (archive == "")
            yield break;
        string path = $"{ResourceConst.BannersAssetPath}{archive}.png";
        yield return ResourceUtility.Instance.DownloadFileAndWait([archive + ".bytes"]);
        yield return ResourceUtility.Instance.LoadAsset(archive, path, typeof(Sprite));
        show(ResourceManager.Instance.GetResources(archive, path) as Sprite);
    }

    public void Release()
    {
        if (archive != "")
            ResourceUtility.Instance.UnLoadAllAssetsInRegistAssetBundle(archive);
    }
}
