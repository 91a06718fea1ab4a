/*
 * Shows the selected result if it is a statue, with its figure on the shared pedestal and a panel
 * that follows the chosen battle. Opening waits until the figure is loaded, and leaving empties
 * the pedestal.
 */
using System.Collections;
using static Qov.GashaSceneManager;

namespace Qov;

/// <summary>A drawn statue on its pedestal, and all about it.</summary>
public partial class StatueResultInfoUIController : Component
{
    [Authored] StatueInfoUIController infoUI;
    [Authored] BattleChoiceController battleChoice;
    [Authored] SceneObject newIconObject, noteText;

    static GashaSceneManager Manager => GashaSceneManager.Instance;

    protected override void OnFirstFrame()
    {
        Manager.gashaController?.ShowBehind(ViewType.ResultView);
        if (Manager.SelectedResult is not { dataInfo.statueInfo: { } statue } result)
            return;
        newIconObject.Active = result.newFlg != 0;
        noteText.Active = result.newFlg == 0;
        // If one draw brought the same statueuId twice, the panel shows the last of them, while
        // figure and new mark follow the selected one. The selected one is itself among the
        // results, so Last finds a match.
        battleChoice.Begin(battle => infoUI.Show(AsHeIsNow(statue), battle));
        this.Open(ShowStatue(statue));
    }

    /// <summary>A twin has joined the player's own, and perhaps another one after him.</summary>
    static StatueInfo AsHeIsNow(StatueInfo statue) =>
        Manager.Results.Select(static result => result.dataInfo?.statueInfo).Last(same => same?.statueuId == statue.statueuId)!;

    protected override void OnDestroyed() => Manager.Show(null, ViewType.None);

    static IEnumerator ShowStatue(StatueInfo statue)
    {
        Manager.Show(statue, ViewType.ResultView);
        yield return Wait.While(() => Manager.IsStatueLoading, "a statue");
    }
}
