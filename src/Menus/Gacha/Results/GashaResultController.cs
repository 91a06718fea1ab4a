/*
 * Lays out the results of the last draw in a fixed set of cells and leads from a pressed cell to
 * the detail of its result. The first frame sets the backdrop, empties the pedestal and starts
 * Load, which prepares the image pools, fills the cells and ends when the thumbnails are there. A
 * press leaves its index in the shared manager, where SelectedResult picks it up for the detail
 * screen.
 */
using System.Collections;
using static Qov.GashaSceneManager;

namespace Qov;

/// <summary>Everything that a many-draw brought, to be looked at one by one.</summary>
public partial class GashaResultController : Component
{
    [Authored] List<GashaResultCell> cells;
    [Authored] BaseTextBox titleText;

    static GashaSceneManager Manager => GashaSceneManager.Instance;

    protected override void OnFirstFrame()
    {
        GameSoundUtil.StopResidentSE();
        Manager.gashaController?.ShowBehind(ViewType.ResultView);
        Manager.Show(null, ViewType.None);
        titleText.SetTextLabel($"GASHA_{Manager.gashaType}Results");
        this.Open(Load());
    }

    IEnumerator Load()
    {
        foreach (var pool in (ImagePoolType[])[ImagePoolType.StatueThumnail, ImagePoolType.MindThumnail])
            yield return CommonUIManager.Instance.InitPool(pool, cells.Count);
        for (int i = 0; i < cells.Count; i++)
        {
            // With 10 cells and 3 results, cells 3 to 9 are switched off and left unfilled, so
            // Fill gets no index past the results.
            cells[i].panelObject.Active = i < Manager.Results.Count;
            if (i < Manager.Results.Count)
                Fill(cells[i], i);
        }
        yield return Wait.While(CommonUIManager.Instance.IsLoading, "thumbnails");
    }

    static void Fill(GashaResultCell cell, int index)
    {
        var result = Manager.Results[index];
        var (statue, mind) = (result.dataInfo?.statueInfo, result.dataInfo?.mindInfo);
        // The mind decides the pool. A result with neither mind nor statue takes the statue's way,
        // with an empty id, no name and 0 stars.
        if (mind is not null)
            CommonUIManager.Instance.LoadResource(ImagePoolType.MindThumnail, cell.button.Object,
                ResourceConst.GetMindThumnailAssetName(mind.mindId));
        else
            CommonUIManager.Instance.LoadResource(ImagePoolType.StatueThumnail, cell.button.Object,
                ResourceConst.GetStatueThumnailAssetName(statue?.statueId ?? ""));
        cell.newIcon.Active = result.newFlg != 0;
        cell.bonusIcon.Active = mind?.IsBonus(BattleType.DTBattle) ?? false;
        cell.pvpIcon.Active = mind is { IsForPvp: true };
        cell.natureIcon.Active = mind is { characteristicList.Count: > 0 };
        cell.nameText.SetTextLabel(statue?.name ?? mind?.name);
        cell.stars.Show(statue?.rare ?? mind?.rare ?? 0);
        // The handler captures Fill's own parameter, so each cell keeps its index; Load's loop
        // variable would have moved on by the time of a press.
        cell.button.SetOnClickEvent(() =>
        {
            Manager.resultSelectIndex = index;
            LoadingManager.Instance.StartLoad(mind is not null ? ScneType.GashaResultMind : ScneType.GashaResultStatue,
                LoadUIController.LoadType.Blank);
        });
    }
}

[Authored]
public partial class GashaResultCell
{
    public SceneObject panelObject;
    public BaseImgButtonCallbackEvent button;
    public SceneObject newIcon;

    /// <summary>What is special about a mind.</summary>
    public SceneObject bonusIcon, pvpIcon, natureIcon;
    public BaseTextBox nameText;
    public RarityPartUI stars;
}
