/*
 * Shows the selected result if it is a mind: the pedestal is emptied, the frame loads its picture,
 * and the panel is filled again for the battle that is chosen.
 */
using static Qov.GashaSceneManager;

namespace Qov;

/// <summary>A drawn mind in its frame, and all about it.</summary>
public partial class MindResultInfoUIController : Component
{
    [Authored] MindFrame mindFrame;
    [Authored] MindInfoUIController infoUI;
    [Authored] BattleChoiceController battleChoice;
    [Authored] SceneObject newIconObject;

    static GashaSceneManager Manager => GashaSceneManager.Instance;

    protected override void OnFirstFrame()
    {
        Manager.gashaController?.ShowBehind(ViewType.ResultView);
        Manager.Show(null, ViewType.None);
        // Without a mind in the selected result, the backdrop is all that is set.
        if (Manager.SelectedResult is not { dataInfo.mindInfo: { } mind } result)
            return;
        newIconObject.Active = result.newFlg != 0;
        battleChoice.Begin(battle => infoUI.Show(mind, battle));
        this.Open(mindFrame.Show(mind));
    }
}
