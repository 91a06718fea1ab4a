using System.Collections;

namespace Qov;

/// <summary>
/// The pictures of things, statues and minds, for as long as a screen shows them. What a screen below has made ready is used with it and
/// left to it.
/// </summary>
public sealed class Thumbnails
{
    static readonly ImagePoolType[] kinds = [ImagePoolType.ItemThumnail, ImagePoolType.StatueThumnail, ImagePoolType.MindThumnail];

    readonly List<ImagePoolType> own = [];

    /// <param name="most">How many of each kind are kept.</param>
    public IEnumerator Prepare(int most)
    {
        foreach (var kind in kinds)
        {
            if (CommonUIManager.Instance.IsExist(kind))
                continue;
            own.Add(kind);
            yield return CommonUIManager.Instance.InitPool(kind, most);
        }
    }

    /// <summary>What the faces are called that were asked for: in a battle the same ones come again and again.</summary>
    static readonly Dictionary<string, string> faces = [];

    /// <summary>Shows a statue's face as soon as its picture is there.</summary>
    public static void ShowStatue(SceneObject place, string? statueId)
    {
        statueId ??= "";
        if (!faces.TryGetValue(statueId, out string? face))
            faces.Add(statueId, face = ResourceConst.GetStatueThumnailAssetName(statueId));
        CommonUIManager.Instance.LoadResource(ImagePoolType.StatueThumnail, place, face);
    }

    /// <summary>The same from head to foot.</summary>
    public static void ShowWholeStatue(SceneObject place, string statueId) =>
        CommonUIManager.Instance.LoadResource(ImagePoolType.StatueThumnail, place, ResourceConst.GetWholeStatueAssetName(statueId));

    public void Release()
    {
        foreach (var kind in own)
            CommonUIManager.Instance.DestroyPool(kind, forceDestroy: false);
        own.Clear();
    }
}
