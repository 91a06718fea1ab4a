using System.Collections;
using static Qov.GashaSceneManager;

namespace Qov;

/// <summary>A drawn mind in its frame, and what it remembers.</summary>
public partial class MindResultInfoUIController : Component
{
    [Authored] MindFrame mindFrame;
    [Authored] SceneObject newIconObject;
    [Authored] RarityPartUI stars;
    [Authored] BaseTextBox nameText, descriptionText, costText, levelText;

    static GashaSceneManager Manager => GashaSceneManager.Instance;

    protected override void OnFirstFrame()
    {
        Manager.gashaController?.ShowBehind(ViewType.ResultView);
        Manager.Show(null, ViewType.None);
        if (Manager.SelectedResult is not { dataInfo.mindInfo: { } mind } result)
            return;
        newIconObject.Active = result.newFlg != 0;
        stars.Show(mind.rare);
        nameText.SetTextLabel(mind.name);
        descriptionText.SetTextLabel(mind.description);
        costText.SetLongText(mind.cost);
        levelText.SetText($"{mind.level} / {mind.maxLevel}");
        this.Open(mindFrame.Show(mind));
    }

    IEnumerator ShowMind(MindInfo mind)
    {
        yield return mindFrame.Show(mind);
    }
}
