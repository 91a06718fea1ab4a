using System.Collections;
using static Qov.GashaSceneManager;

namespace Qov;

/// <summary>A drawn mind in its frame, and what it remembers.</summary>
public partial class MindResultInfoUIController : Component
{
    const string Reason = "MindResultInfoUIController";

    [Authored] MindFrame mindFrame;
    [Authored] SceneObject newIconObject;
    [Authored] StarRow stars;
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
        Start(ShowMind(mind));
    }

    protected override void OnDestroyed() => LoadingManager.Instance.RemoveLoadExtensionReson(Reason);

    IEnumerator ShowMind(MindInfo mind)
    {
        LoadingManager.Instance.AddLoadExtensionReason(Reason);
        try
        {
            yield return mindFrame.Show(mind);
        }
        finally
        {
            LoadingManager.Instance.RemoveLoadExtensionReson(Reason);
        }
    }
}
