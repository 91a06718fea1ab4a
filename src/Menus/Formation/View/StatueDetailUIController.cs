using System.Collections;

namespace Qov;

/// <summary>All about one statue, which stands there: an own one, or one from a book.</summary>
public partial class StatueDetailUIController : Component
{
    [Authored] SceneObject statuePoint;
    [Authored] StatueInfoUIController infoUIController;

    readonly StatueOnShow onShow = new();

    static FormationSceneManager Formation => FormationSceneManager.Instance;

    protected override void OnFirstFrame() => this.Open(Load());

    protected override void OnFrame() => onShow.Turn();

    protected override void OnDestroyed()
    {
        onShow.StandBack();
        Formation.detailStatueInfo = null;
    }

    IEnumerator Load()
    {
        GameSceneSetManager.Instance.messageManager.PushEvent(GameSceneSetManager.SceneEventType.CloseFooter, "");
        FormationShareBGController.UpdateBackGroundUI(FormationShareBGController.BgType.Default);
        infoUIController.SetPvpMode(Formation.isPvPEditMode);
        if (Formation.isDtEditMode)
            infoUIController.DtUpdateUI(Formation.detailStatueInfo);
        else
            infoUIController.UpdateUI(Formation.detailStatueInfo);
        onShow.Show(Formation.detailStatueInfo, statuePoint);
        yield return Wait.While(static () => StatueAndPedestalObjectManager.Instance.IsStatueLoading, "the statue");
    }
}
