/*
 * Runs the evolution scene by switching between the selection list and the detail view. Fetch
 * loads thumbnails, statues and items in turn, then restores the statue chosen last and, if asked
 * to, goes straight to its details. The choice lives in selectedStatueInfo, and its id also in
 * FormationSceneManager, from where it is read back when the scene opens again. Player and Items
 * are the source against which the other evolution screens measure costs.
 */
using System.Collections;

namespace Qov;

/// <summary>Evolution: first who, then all about what would become of it.</summary>
public partial class EvolutionSceneController : Component
{
    [Authored] EvolutionSelectUIController selectUI;
    [Authored] EvolutionDetailUIController detailUI;

    readonly Thumbnails thumbnails = new();
    StatueInfo? selectedStatueInfo;

    static FormationSceneManager Formation => FormationSceneManager.Instance;

    public static UserInfo Player => RequestResponseManager.Instance.responseCacheManager.userInfo ?? new();
    public static List<ItemInfo> Items => Formation.DataBase.itemList;

    /// <summary>
    /// False for null as well, so callers needn't check first.
    /// </summary>
    public static bool CanEvolve(StatueInfo? statue) => statue?.IsPossibleEvolutionConditionAll(Player, Items) == true;

    protected override void OnFirstFrame()
    {
        FormationShareBGController.UpdateBackGroundUI(FormationShareBGController.BgType.Focus);
        Formation.ShowNobody();
        detailUI.Object.Active = false;
        detailUI.OnExecBackDelegate = BackDetailUI;
        Start(Load());
    }

    protected override void OnDestroyed()
    {
        Formation.ShowNobody();
        thumbnails.Release();
    }

    IEnumerator Load()
    {
        yield return this.Open(Fetch());
        yield return TutorialManager.Instance.CheckAndStartTutorial("HINT_13");
    }

    IEnumerator Fetch()
    {
        yield return thumbnails.Prepare(100);
        yield return Formation.DataBase.SetupStatueList();
        yield return Formation.DataBase.SetupItemList();
        selectUI.Initialize(SetSelectedStatue, () => this.Do(ShowDetailUI()));
        // Looked up only after the statue list has loaded. An id that is no longer in it gives
        // null, for which CanEvolve is false.
        var last = Formation.DataBase.statueList.Find(static statue => statue.statueuId == Formation.backupSelectEvolutionStatueUID);
        selectUI.Choose(last);
        if (Formation.isJumpEvolutionDetailPhase && CanEvolve(last))
            yield return ShowDetailUI();
        // The wish to jump counts once: it is cleared whether or not the details were opened.
        Formation.isJumpEvolutionDetailPhase = false;
    }

    void SetSelectedStatue(StatueInfo? statue)
    {
        selectedStatueInfo = statue;
        Formation.backupSelectEvolutionStatueUID = statue?.statueuId ?? 0;
    }

    IEnumerator ShowDetailUI()
    {
        if (selectedStatueInfo is null)
            yield break;
        yield return detailUI.ShowUI(selectedStatueInfo);
        // If no preview came, the detail view is still inactive and the list stays, so the player
        // isn't left with neither.
        selectUI.Object.Active = !detailUI.Object.Active;
    }

    void BackDetailUI()
    {
        Formation.ShowNobody();
        selectUI.Object.Active = true;
    }
}
