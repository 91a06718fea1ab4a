using GwSystem.GwIO;

namespace Qov;

/// <summary>
/// The painting of a chapter: a wing of the museum, with a corner for each of its stages from left to right. Shows all of it or one corner.
/// The chapter screen below keeps the paintings loaded.
/// </summary>
public partial class WingPicture : Component
{
    /// <summary>So many are painted, side by side.</summary>
    const int Corners = 5;

    /// <summary>How much of the painting's width a corner takes up.</summary>
    [Authored] float cornerWidth = 0.3f;

    /// <summary>Darkness over each corner, which goes as the player gets on.</summary>
    [Authored(Plays = "Dark Next Lit")] List<Animator> shades = [];

    /// <summary>Where the things stand that one looks at, as a share of the painting's height from below.</summary>
    const float EyeLevel = 0.46f;

    RawImage? Picture => Get<RawImage>();

    public static string ArchiveOf(int mapType) => $"{ResourceConst.VorlanChapterAssetBundleNamePrefix}{mapType:D3}";

    public static string PathOf(int mapType) => $"{ResourceConst.VorlanChapterMapPath}{mapType:D3}.png";

    public void Show(ChapterInfo? chapter)
    {
        if (Picture is not { } picture)
            return;
        int type = chapter?.chapterMapType ?? 0;
        var painting = ResourceManager.Instance.GetResources(ArchiveOf(type), PathOf(type)) as Sprite;
        picture.Texture = painting?.Texture;
        picture.Uv = new Rect(0, 0, 1, 1);
        picture.Enabled = painting is not null;
        Light(chapter?.stageList ?? []);
    }

    void Light(List<StageCurrentStateInfo> stages)
    {
        int next = stages.FindIndex(static stage => stage.clearFlg == 0);
        for (int i = 0; i < shades.Count; i++)
        {
            bool isLit = i < stages.Count && stages[i].clearFlg != 0;
            shades[i].ResetTriggers();
            if (i == next)
                shades[i].SetTrigger("Next");
            else
                shades[i].SetTrigger(isLit ? "Lit" : "Dark");
        }
    }

    public void ShowCorner(ChapterInfo? chapter, string stageId)
    {
        Show(chapter);
        int corner = chapter?.stageList.FindIndex(stage => stage.stageId == stageId) ?? -1;
        if (corner >= 0)
            Picture?.Uv = CornerOf(corner, chapter!.stageList.Count, cornerWidth);
    }

    /// <summary>The part of the painting, which has the same proportions as the whole.</summary>
    public static Rect CornerOf(int corner, int count, float width)
    {
        int painted = count <= Corners ? corner : corner * Corners / count;
        float middle = (painted + 0.5f) / Corners;
        return new Rect(Math.Clamp(middle - width / 2, 0, 1 - width), Math.Clamp(EyeLevel - width / 2, 0, 1 - width), width, width);
    }
}
