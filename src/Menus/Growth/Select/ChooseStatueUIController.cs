/*
 * Lets the player pick one statue from a sorted and filtered list, and leaves it to the subclass
 * where the pick is kept, which hint is given and what is prepared. Begin opens the scene with
 * Load and only then offers the tutorial. A tap, a change of sorting and a refresh all end in
 * TakePick, which stores the pick in Chosen and sets the buttons to match.
 */
using System.Collections;

namespace Qov;

/// <summary>Which of the player's statues something is about. What the filter hides stays chosen, but leads nowhere.</summary>
public abstract partial class ChooseStatueUIController : Component
{
    [Authored] StatueSelectUI statueSelect;
    [Authored] BaseTextBox statuePossessionCurrentText;

    /// <summary>Leads on, as its scene says.</summary>
    [Authored] BaseImgButtonCallbackEvent decideButton;

    [Authored] BaseImgButtonCallbackEvent detailButton;
    [Authored] FavoriteButtonController favoriteButton;

    readonly Thumbnails thumbnails = new();

    protected static FormationDataBase DataBase => BuildSceneManager.DataBase;

    /// <summary>Who was chosen last, and is now; 0 for nobody.</summary>
    protected abstract int Chosen { get; set; }

    /// <summary>What somebody new is told here.</summary>
    protected abstract string Hint { get; }

    protected abstract void Prepare();

    protected override void OnFirstFrame() => Start(Begin());

    protected override void OnDestroyed()
    {
        DataBase.Leave(statueSelect);
        thumbnails.Release();
    }

    IEnumerator Begin()
    {
        yield return this.Open(Load());
        yield return TutorialManager.Instance.CheckAndStartTutorial(Hint);
    }

    IEnumerator Load()
    {
        Prepare();
        yield return thumbnails.Prepare(100);
        yield return DataBase.SetupStatueList();
        var setting = DataBase.statueSortSetting;
        statueSelect.Initialize(DataBase.statueList, SortUIController.SortSceneType.StatueDefault, setting.sortOrderType, setting.sortType,
            setting.filterSet, ImagePoolType.StatueThumnail);
        statueSelect.onClickThumnail = (_, _, _, _) => TakePick();
        statueSelect.onChangedAnySort = () =>
        {
            setting.Remember(statueSelect);
            TakePick();
        };
        statuePossessionCurrentText.SetIntegerText(DataBase.statueList.Count);
        favoriteButton.SetOnClickEvent(isOn => this.Do(Protect(isOn)));
        // The pick can't be null here as long as TakePick has shut the button whenever no pick is
        // visible.
        this.On(detailButton, () => UnitInfoUIController.Show(statueSelect.GetVisiblePick()!, Refresh));
        // If the lookup finds nobody, the first statue in the list is taken; with an empty list,
        // uid 0 is looked for below.
        var last = DataBase.GetStatueInfoByUID(Chosen) ?? DataBase.statueList.FirstOrDefault();
        if (statueSelect.SetSelectThumbnail(statueSelect.FindThumbnailIndexFromCommonUid(last?.statueuId ?? 0), isForceFocus: true))
            statueSelect.RePaint(false);
        // Runs even if nothing could be selected, so that Chosen and the buttons agree with the
        // list from the start.
        TakePick();
    }

    void TakePick()
    {
        // Chosen follows the current pick, while the buttons below follow the visible one. A
        // statue hidden by the filter thus stays chosen with its buttons shut.
        Chosen = statueSelect.GetCurrentSelectCommonInfo()?.statueuId ?? 0;
        var statue = statueSelect.GetVisiblePick();
        decideButton.Interactable(statue is not null);
        detailButton.Interactable(statue is not null);
        favoriteButton.interactable = statue is not null;
        // The pattern fails on null too, so no visible pick shows the favourite mark as off.
        favoriteButton.ChangeFavoriteState(statue is { protectedFlg: > 0 });
    }

    /// <summary>What the server refuses stays as it was.</summary>
    IEnumerator Protect(bool isOn)
    {
        yield return DataBase.SaveStatueProtectedFlag(Chosen, isOn);
        Refresh();
    }

    void Refresh()
    {
        statueSelect.UpdateThumbnailAppendMap();
        statueSelect.RePaint(false);
        TakePick();
    }
}
