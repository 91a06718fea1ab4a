/*
 * Shows the mind that another screen has left in detailMindInfo: its data in the info panel, and
 * the mind itself hung at mindPoint.
 */
using System.Collections;

namespace Qov;

/// <summary>All about one mind, which hangs there in its frame.</summary>
public partial class MindDetailUIController : UnitDetailUIController
{
    [Authored] SceneObject mindPoint;
    [Authored] MindInfoUIController infoUIController;

    readonly HangingMinds hanging;

    /// <summary>
    /// Made in the constructor because a field initializer can't use this.
    /// </summary>
    public MindDetailUIController() => hanging = new(this);

    protected override FormationShareBGController.BgType Background => FormationShareBGController.BgType.Focus;

    /// <summary>
    /// Forgets the mind on leaving, so whoever opens the screen must set it before.
    /// </summary>
    protected override void OnDestroyed()
    {
        hanging.TakeDown();
        Formation.detailMindInfo = null;
    }

    protected override IEnumerator Load()
    {
        Formation.ShowNobody();
        infoUIController.SetPvpMode(Formation.isPvPEditMode);
        infoUIController.Show(Formation.detailMindInfo, Formation.EditedBattle);
        // Hanging waits for Prepare; without a mind nothing is hung.
        yield return HangingMinds.Prepare();
        if (Formation.detailMindInfo is { } mind)
            hanging.Hang(mind, mindPoint, MindFramePoolManager.MindPlace.MindDetail);
        yield return Wait.While(static () => HangingMinds.IsLoading, "the mind's picture");
    }
}
