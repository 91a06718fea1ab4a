/*
 * Lets the player choose minds on a screen of their own, laid over the workshop. Clicks change the
 * manager's list directly, so level and experience can be previewed at once. A copy taken at the
 * start is put back on leaving unless the decide button was used. The workshop waits until this
 * scene is gone and then reads the list again.
 */
using System.Collections;

namespace Qov;

/// <summary>The workshop's minds on the whole screen. Back puts everything as it was before, only the button keeps the choice.</summary>
public partial class UseMindSelectUIController : Component
{
    public const string SceneName = "UseMindSelectUI";

    [Authored] MaterialPart bench;
    [Authored] LevelPart levels;
    [Authored] BaseTextBox expText, mindCountCurrentText, mindCountMaxText;
    [Authored] BaseImgButtonCallbackEvent decideButton, detailButton;

    readonly Thumbnails thumbnails = new();
    /// <summary>
    /// A copy, made before the list can be clicked; a mere reference would change along with the
    /// choice.
    /// </summary>
    readonly List<int> backupSelectedUIDList = [.. BuildSceneManager.Instance.mindSelectedUIDList];
    bool isDecided;

    static BuildSceneManager Manager => BuildSceneManager.Instance;

    protected override void OnFirstFrame() => this.Open(Load());

    protected override void OnDestroyed()
    {
        if (!isDecided)
        {
            Manager.mindSelectedUIDList.Clear();
            Manager.mindSelectedUIDList.AddRange(backupSelectedUIDList);
        }
        bench.mindSelect.Destroy();
        thumbnails.Release();
    }

    IEnumerator Load()
    {
        yield return thumbnails.Prepare(100);
        mindCountCurrentText.SetIntegerText(BuildSceneManager.DataBase.mindList.Count);
        mindCountMaxText.SetIntegerText(BuildSceneManager.DataBase.MindUpperListNum);
        // The current choice is taken to exist, because Refresh leaves this button usable only
        // while something is selected.
        this.On(detailButton, () => UnitInfoUIController.Show(bench.mindSelect.GetCurrentSelectCommonInfo()!, Refresh));
        this.On(decideButton, () =>
        {
            // Set before going back, since OnDestroyed looks at it to decide whether the old
            // choice returns.
            isDecided = true;
            HistoryManager.Instance.ExecBack();
        });
        // The list must be set up before Refresh, which counts its selected thumbnails.
        bench.Open(Refresh);
        Refresh();
    }

    void Refresh()
    {
        int exp = Manager.GetSelectedMaterialExp();
        levels.Show(Manager.Preview(exp));
        expText.SetText(BuildSceneManager.GetSabunString(exp, 0));
        detailButton.Interactable(bench.mindSelect.GetSelectThumbnailCount() > 0);
        bench.Refresh();
    }
}
