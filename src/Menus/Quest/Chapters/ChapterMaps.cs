/*
 * Downloads the paintings of many chapters at once, then loads them one at a time and unloads the
 * oldest when there are too many. Several callers may ask for the same painting: the first loads
 * it, the others wait until it has left the coming list. Release unloads what is still held, and
 * the owner must call it.
 */
using System.Collections;
using GwSystem.GwIO;

namespace Qov;

/// <summary>The paintings of the chapters that were looked at last.</summary>
/// <param name="most">How many stay loaded; the oldest goes first.</param>
public sealed class ChapterMaps(int most)
{
    /// <summary>
    /// Loaded is in order of first request and also holds what is still coming.
    /// </summary>
    readonly List<string> loaded = [], coming = [];

    public static IEnumerator Download(IEnumerable<ChapterInfo> chapters) =>
        ResourceUtility.Instance.DownloadFileAndWait(
            [.. chapters.Select(static chapter => chapter.chapterMapType).Distinct()
                .Select(static type => WingPicture.ArchiveOf(type) + ".bytes")]);

    public IEnumerator Load(ChapterInfo chapter)
    {
        string archive = WingPicture.ArchiveOf(chapter.chapterMapType);
        if (loaded.Contains(archive))
        {
            yield return Wait.While(() => coming.Contains(archive), archive);
            yield break;
        }
        // Both are noted before the first wait, so that a second call finds them and doesn't load
        // again.
        loaded.Add(archive);
        coming.Add(archive);
        try
        {
            yield return ResourceUtility.Instance.LoadAsset(archive, WingPicture.PathOf(chapter.chapterMapType), typeof(Sprite));
        }
        finally
        {
            coming.Remove(archive); // also if it fails: others wait for it
        }
        if (loaded.Count <= most)
            yield break;
        // Asking again doesn't move an archive back in line. With most at 20, the 21st archive
        // pushes out the first.
        ResourceUtility.Instance.UnLoadAllAssetsInRegistAssetBundle(loaded[0]);
        loaded.RemoveAt(0);
    }

    public void Release()
    {
        ResourceUtility.Instance.UnLoadAllAssetsInRegistAssetBundle([.. loaded]);
        loaded.Clear();
    }
}
