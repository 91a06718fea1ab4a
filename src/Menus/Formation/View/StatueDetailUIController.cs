/*
 * Shows the statue that another screen has left in detailStatueInfo, with its data beside it; each
 * frame lets the player's input turn it.
 */
using System.Collections;

namespace Qov;

/// <summary>All about one statue, which stands there: an own one, or one from a book.</summary>
public partial class StatueDetailUIController : UnitDetailUIController
{
    [Authored] SceneObject statuePoint;
    [Authored] StatueInfoUIController infoUIController;

    readonly StatueOnShow onShow = new();

    protected override FormationShareBGController.BgType Background => FormationShareBGController.BgType.Default;

    protected override void OnFrame() => onShow.Turn();

    /// <summary>
    /// Clears the choice as well, so it must be set anew before each visit.
    /// </summary>
    protected override void OnDestroyed()
    {
        onShow.StandBack();
        Formation.detailStatueInfo = null;
    }

    protected override IEnumerator Load()
    {
        infoUIController.SetPvpMode(Formation.isPvPEditMode);
        infoUIController.Show(Formation.detailStatueInfo, Formation.EditedBattle);
        onShow.Show(Formation.detailStatueInfo, statuePoint);
        // Load ends only when the statue has been brought, not when it is asked for.
        yield return Wait.While(static () => StatueAndPedestalObjectManager.Instance.IsStatueLoading, "the statue");
    }
}
