/*
 * Loads one sprite per tower from archives named after the tower's imgNo and hands them out while
 * a screen is open. Load notes the archives in a list, Of looks a picture up by the same archive
 * and path, and Release unloads what the list names.
 */
using System.Collections;
using GwSystem.GwIO;

namespace Qov;

/// <summary>The paintings of the towers, for as long as a screen shows them.</summary>
public sealed class DungeonPictures
{
    readonly List<string> loaded = [];

    static string ArchiveOf(DungeonInfo dungeon) => $"{ResourceConst.VorlanDungeonAssetBundleNamePrefix}{dungeon.imgNo:D3}";
    static string PathOf(DungeonInfo dungeon) => $"{ResourceConst.VorlanDungeonImgPath}{dungeon.imgNo:D3}.png";

    public IEnumerator Load(IReadOnlyCollection<DungeonInfo> dungeons)
    {
        // A filled list makes a further call do nothing, so towers missing from the first call are
        // not loaded before Release.
        if (loaded.Count > 0 || dungeons.Count == 0)
            yield break;
        loaded.AddRange(dungeons.Select(ArchiveOf).Distinct());
        yield return ResourceUtility.Instance.DownloadFileAndWait([.. loaded.Select(static archive => archive + ".bytes")]);
        foreach (var dungeon in dungeons)
            yield return ResourceUtility.Instance.LoadAsset(ArchiveOf(dungeon), PathOf(dungeon), typeof(Sprite));
    }

    public static Sprite? Of(DungeonInfo dungeon) =>
        ResourceManager.Instance.GetResources(ArchiveOf(dungeon), PathOf(dungeon)) as Sprite;

    public void Release()
    {
        ResourceUtility.Instance.UnLoadAllAssetsInRegistAssetBundle([.. loaded]);
        loaded.Clear();
    }
}
