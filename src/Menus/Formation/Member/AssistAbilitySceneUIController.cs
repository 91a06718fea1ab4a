/*
 * Show keeps the valid abilities in a static list and loads the scene on top of the current one;
 * the component that wakes there reads the list on its first frame.
 */
namespace Qov;

/// <summary>All that some abilities do, in full, over any screen: <c>AssistAbilitySceneUIController.Show(abilities)</c>.</summary>
public partial class AssistAbilitySceneUIController : Component
{
    const string scene = "AssistAbilityInfoUI";

    static IReadOnlyList<AbilityInfo> abilities = [];

    [Authored] List<AbilityPart> abilityList;

    public static void Show(IEnumerable<AbilityInfo> shown)
    {
        // While something loads or the window is already there, the call is dropped and the list
        // stays untouched.
        if (LoadingManager.Instance.IsLoading || GameSceneManager.Instance.GetSceneByName(scene) is not null)
            return;
        abilities = [.. shown.Where(static ability => ability.IsValid)];
        LoadingManager.Instance.StartAddSceneLoad(scene, LoadUIController.LoadType.Blank);
    }

    protected override void OnFirstFrame()
    {
        foreach (var (i, part) in abilityList.Index())
            part.Show(abilities.ElementAtOrDefault(i));
    }
}
