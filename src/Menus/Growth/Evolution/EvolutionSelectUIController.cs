/*
 * Initialize fills the list with the statues that have an evolution target and ties thumbnail taps
 * and sort changes to Show; Choose sets the pick from outside and ends in Show as well. Show is
 * thus the one place that hands the selection to the caller's callback and brings side panel and
 * buttons in line with it. Call Initialize first, since the callback does nothing until then.
 */
namespace Qov;

/// <summary>Those who can become more, and how far each of them is.</summary>
public partial class EvolutionSelectUIController : Component
{
    [Authored] StatueSelectUI statueSelectUI;
    [Authored] BaseTextBox statuePossessionCurrentText;
    [Authored] EvolutionConditionUIController conditionSideUI;
    [Authored] BaseImgButtonCallbackEvent evoDetailButton, detailButton;

    /// <summary>For one who has nobody like that.</summary>
    [Authored] SceneObject emptyGroup;

    Action<StatueInfo?> OnSetSelectedStatue = static _ => { };

    static FormationDataBase DataBase => FormationSceneManager.Instance.DataBase;

    public void Initialize(Action<StatueInfo?> selected, Action decided)
    {
        OnSetSelectedStatue = selected;
        var able = DataBase.statueList.FindAll(static statue => statue.IsExistEvolutionTarget);
        var setting = DataBase.statueSortSetting;
        statueSelectUI.Initialize(able, SortUIController.SortSceneType.StatueDefault, setting.sortOrderType, setting.sortType,
            setting.filterSet, ImagePoolType.StatueThumnail,
            marks => marks.isUseColorTrigger = !EvolutionSceneController.CanEvolve(statueSelectUI.GetCommonInfo(marks.commonIndex)));
        statueSelectUI.onClickThumnail = (_, _, _, _) => Show();
        statueSelectUI.onChangedAnySort = () =>
        {
            setting.Remember(statueSelectUI);
            Show();
        };
        statuePossessionCurrentText.SetIntegerText(able.Count);
        emptyGroup.Active = able.Count == 0;
        this.On(evoDetailButton, decided);
        // The ! rests on Show, which disables this button while GetVisiblePick gives null.
        this.On(detailButton, () => UnitInfoUIController.Show(statueSelectUI.GetVisiblePick()!));
    }

    protected override void OnDestroyed() => DataBase.Leave(statueSelectUI);

    /// <summary>Somebody, or whoever is first.</summary>
    public void Choose(StatueInfo? statue)
    {
        var first = DataBase.statueList.Find(static other => other.IsExistEvolutionTarget);
        // Null, or a statue without a target, gives way to the first in statueList that has one;
        // with none at all the search runs for uid 0.
        var place = statueSelectUI.FindThumbnailIndexFromCommonUid((statue?.IsExistEvolutionTarget == true ? statue : first)?.statueuId
            ?? 0);
        if (statueSelectUI.SetSelectThumbnail(place, isForceFocus: true))
            statueSelectUI.RePaint(false);
        // Runs even when no thumbnail was set, so that panel and buttons also follow an empty
        // pick.
        Show();
    }

    void Show()
    {
        OnSetSelectedStatue(statueSelectUI.GetCurrentSelectCommonInfo());
        var statue = statueSelectUI.GetVisiblePick();
        conditionSideUI.Object.Active = statue is not null;
        conditionSideUI.UpdateUI(statue);
        evoDetailButton.Interactable(statue is not null);
        detailButton.Interactable(statue is not null);
    }
}
