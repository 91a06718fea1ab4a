using System.Collections;
using static Qov.GashaSceneManager;

namespace Qov;

/// <summary>A drawn statue on its pedestal, and what it can do.</summary>
public partial class StatueResultInfoUIController : Component
{
    [Authored] SceneObject newIconObject;
    [Authored] RarityPartUI stars;
    [Authored] BaseTextBox nameText, descriptionText, noteText;
    [Authored] BaseTextBox hpText, atkText, defText, speedText;

    /// <summary>In the order of the types.</summary>
    [Authored] List<SceneObject> typeIcons;

    static GashaSceneManager Manager => GashaSceneManager.Instance;

    protected override void OnFirstFrame()
    {
        Manager.gashaController?.ShowBehind(ViewType.ResultView);
        if (Manager.SelectedResult is not { dataInfo.statueInfo: { } statue } result)
            return;
        newIconObject.Active = result.newFlg != 0;
        stars.Show(statue.rare);
        nameText.SetTextLabel(statue.name);
        descriptionText.SetTextLabel(statue.description);
        noteText.Object.Active = result.newFlg == 0;
        for (int i = 0; i < typeIcons.Count; i++)
            typeIcons[i].Active = (int)statue.statueType == i + 1;
        hpText.SetLongText(statue.hp);
        atkText.SetLongText(statue.atk);
        defText.SetLongText(statue.def);
        speedText.SetLongText(statue.speed);
        this.Open(ShowStatue(statue));
    }

    protected override void OnDestroyed() => Manager.Show(null, ViewType.None);

    static IEnumerator ShowStatue(StatueInfo statue)
    {
        Manager.Show(statue, ViewType.ResultView);
        yield return Wait.While(() => Manager.IsStatueLoading, "a statue");
    }
}
