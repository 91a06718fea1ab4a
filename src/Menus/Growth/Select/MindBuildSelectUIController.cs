/*
 * Shows the minds of one room in one of two modes. In room 0 without tidying, a single mind is
 * picked and becomes the manager's target for growth; while tidying, or in another room, several
 * are picked to be moved. The fields room and isTidying hold this state, and Show rebuilds list,
 * tabs and hint from them, so they must be set before it is called. A change of selection or
 * sorting ends in UpdateButtons, which sets the target and the buttons. Moving and protecting wait
 * for the server and then redraw from what the database holds.
 */
using System.Collections;
using static Qov.BuildSceneManager;

namespace Qov;

/// <summary>
/// The player's minds: one is chosen to grow, or several are put into another room. What he has with him is room 0; the others only keep.
/// </summary>
public partial class MindBuildSelectUIController : Component
{
    const int StorageSelectableMax = 20;

    [Authored] MindSelectUI mindSelect;
    [Authored] BaseTextBox mindCountCurrentText, mindCountMaxText, hintText;

    /// <summary>Leads to the workshop.</summary>
    [Authored] BaseImgButtonCallbackEvent decideButton;
    [Authored] BaseImgButtonCallbackEvent detailButton, tidyButton;
    [Authored(Plays = "On Off")] Animator tidyButtonAnimator;

    /// <summary>Which room is seen.</summary>
    [Authored] List<BaseImgButtonCallbackEvent> storageTabList;
    [Authored(Plays = "On Off")] List<Animator> storageTabAnimatorList;
    [Authored] List<BaseTextBox> roomCountList;

    /// <summary>Played when minds arrive.</summary>
    [Authored(Plays = "In")] List<Animator> roomCountAnimatorList;

    /// <summary>Puts what is chosen into this room.</summary>
    [Authored] List<BaseImgButtonCallbackEvent> moveButtons;

    /// <summary>Favourites aren't used up.</summary>
    [Authored] FavoriteButtonController favoriteButton;

    readonly Thumbnails thumbnails = new();
    int room;
    /// <summary>
    /// Visit leaves this alone, so whoever comes back to room 0 is still tidying.
    /// </summary>
    bool isTidying;

    static BuildSceneManager Manager => BuildSceneManager.Instance;

    /// <summary>
    /// Looked up at each access, so it follows room and any reload; null shows as a count and
    /// capacity of 0.
    /// </summary>
    FormationDataBase.MindStorageInfo? Room => DataBase.GetMindStorageInfo(room);

    protected override void OnFirstFrame() => Start(Begin());

    protected override void OnDestroyed()
    {
        // Read before mindSelect is destroyed below. The saving runs on CommonUIManager, because
        // this component is on its way out.
        if (mindSelect.GetNewFlagReleaseUIDSet() is { Count: > 0 } seen)
            CommonUIManager.Instance.StartStepRoutine(DataBase.SaveMindNewFlagRelease(seen.Select(static mind => mind.minduId)));
        DataBase.StartCoruetinSaveAllSortParameter();
        mindSelect.Destroy();
        thumbnails.Release();
    }

    IEnumerator Begin()
    {
        yield return this.Open(Load());
        yield return TutorialManager.Instance.CheckAndStartTutorial(GameConst.HintdMindBuildLabel);
    }

    IEnumerator Load()
    {
        Manager.buildType = BuildType.Mind;
        Manager.BeginAnew();
        BuildSceneController.Current?.Hide();
        yield return thumbnails.Prepare(100);
        yield return DataBase.SetupMindList();
        for (int i = 0; i < storageTabList.Count; i++)
        {
            // Each pass needs its own copy: the lambdas would otherwise share i and see its final
            // value, the tab count. The move buttons run by the same index, so there must be at
            // least as many of them as tabs.
            int number = i;
            this.On(storageTabList[i], () => Visit(number));
            this.On(moveButtons[i], () => Move(number));
        }
        this.On(tidyButton, () => Tidy(!isTidying));
        favoriteButton.SetOnClickEvent(isOn => this.Do(Protect(isOn)));
        this.On(detailButton, () =>
        {
            // The pick is looked up at the tap and may be missing; then nothing opens.
            if (mindSelect.GetVisiblePick() is { } mind)
                UnitInfoUIController.Show(mind, Refresh);
        });
        Show();
    }

    IEnumerator Visit(int number)
    {
        // The room is loaded before the field changes, so a redraw during the wait still shows the
        // old one.
        yield return DataBase.SetupMindStorageList(number);
        room = number;
        Show();
    }

    void Tidy(bool isOn)
    {
        isTidying = isOn;
        Show();
    }

    /// <summary>In the other rooms there is nothing to do but to tidy.</summary>
    bool IsMoving => isTidying || room > 0;

    void Show()
    {
        var setting = DataBase.defaultMindSortSetting;
        // Set on each Show, since a visit or the tidy button may have changed the mode. Growing
        // takes one pick, moving takes up to StorageSelectableMax.
        mindSelect.isCycleSelect = !IsMoving;
        mindSelect.isSwitchSelectOnOff = mindSelect.isExcessSelectDisable = IsMoving;
        mindSelect.maxSelectableNum = IsMoving ? StorageSelectableMax : 1;
        mindSelect.Initialize(Room?.mindList, SortUIController.SortSceneType.MindDefault, setting.sortOrderType, setting.sortType,
            setting.filterSet, ImagePoolType.MindThumnail, Mark);
        mindSelect.onClickThumnail = (_, _, _, _) => UpdateButtons();
        mindSelect.onChangedAnySort = () =>
        {
            setting.Remember(mindSelect);
            UpdateButtons();
        };
        // UpdateButtons clears the target while moving, so after tidying uid 0 is looked for and
        // the earlier pick isn't brought back.
        var last = mindSelect.FindThumbnailIndexFromCommonUid(Manager.TargetMindInfo?.minduId ?? 0);
        if (!IsMoving && mindSelect.SetSelectThumbnail(last, isForceFocus: true))
            mindSelect.RePaint(false);
        for (int i = 0; i < storageTabList.Count; i++)
        {
            storageTabAnimatorList[i].SetTrigger(i == room ? "On" : "Off");
            // A room that is missing or has no capacity gets no tab.
            storageTabList[i].SetActive(DataBase.GetMindStorageInfo(i) is { capacity: > 0 });
            roomCountList[i].SetIntegerText(DataBase.GetMindStorageInfo(i)?.count ?? 0);
        }
        tidyButton.SetActive(room == 0);
        tidyButtonAnimator.SetTrigger(isTidying ? "On" : "Off");
        hintText.SetTextLabel(IsMoving ? "Growth_TidyHint" : "Growth_MindHint");
        mindCountCurrentText.SetIntegerText(Room?.count ?? 0);
        mindCountMaxText.SetIntegerText(Room?.capacity ?? 0);
        UpdateButtons();
    }

    void Mark(ThumbnailAppendMindSelect marks)
    {
        if (mindSelect.GetCommonInfo(marks.commonIndex) is not { } mind)
            return;
        if (IsMoving)
        {
            // A mind in use can't be picked for moving, and the mark says why. The marks for
            // growth further down don't matter in this mode.
            marks.isDisable = marks.isEquippedText = mind.useFlg > 0;
            return;
        }
        marks.isImpossibleBuildText = !CanGrow(mind);
        marks.isMaxLevel = mind.level >= mind.maxLevel;
    }

    /// <summary>Others are only there to be used up.</summary>
    static bool CanGrow(MindInfo mind) => mind.mindType is not (MindType.Boost or MindType.Kakusei);

    /// <summary>
    /// Derives the target and the state of each button from the selection and the mode. It must run
    /// after anything that changes either of them.
    /// </summary>
    void UpdateButtons()
    {
        var chosen = mindSelect.GetVisiblePick();
        // The target follows the current pick, but the buttons go by the visible one: a mind
        // hidden by the filter stays the target and can't be led on with.
        Manager.TargetMindInfo = IsMoving ? null : mindSelect.GetCurrentSelectCommonInfo();
        decideButton.SetActive(!IsMoving);
        bool canGrow = chosen is not null && CanGrow(chosen);
        // When canGrow holds, chosen isn't null, so the level may be read. A mind at its highest
        // level stays visible but can't go on.
        decideButton.Interactable(canGrow && chosen!.level < chosen.maxLevel);
        favoriteButton.interactable = canGrow;
        favoriteButton.ChangeFavoriteState(canGrow && chosen!.protectedFlg > 0);
        detailButton.Interactable(chosen is not null);
        // Without a visible pick the count is 0, which shuts the move buttons.
        int count = chosen is null ? 0 : mindSelect.GetSelectThumbnailCount();
        for (int i = 0; i < moveButtons.Count; i++)
        {
            // Minds travel only between room 0 and the others: in room 0 the buttons from 1
            // upwards show, in room 2 only button 0.
            moveButtons[i].SetActive(IsMoving && (room == 0 ? i > 0 : i == 0) && DataBase.GetMindStorageInfo(i) is { capacity: > 0 });
            // All that are chosen must fit at once: with 15 of 20 places taken, 5 may go and 6 may
            // not.
            moveButtons[i].Interactable(count > 0 && DataBase.GetMindStorageInfo(i) is { } there && there.count + count <= there.capacity);
        }
    }

    /// <summary>The lists are asked for anew: what a refusal leaves as it was is seen as it is.</summary>
    IEnumerator Move(int to)
    {
        // Taken before the request, because the reload below replaces the counts. Only a count
        // that has grown plays the arrival.
        int before = DataBase.GetMindStorageInfo(to)?.count ?? 0;
        yield return DataBase.MoveMindStorage(room, to, mindSelect.GetSelectedCommonInfos().ConvertAll(static mind => mind.minduId));
        // The cache has to go before the lists are set up again, so that they don't come from what
        // was held before the move.
        DataBase.ClearMindListCache();
        yield return DataBase.SetupMindList();
        yield return DataBase.SetupMindStorageList(room);
        bool hasArrived = DataBase.GetMindStorageInfo(to)?.count > before;
        Show();
        if (hasArrived)
            roomCountAnimatorList[to].SetTrigger("In");
    }

    /// <summary>All that are chosen. What the server refuses stays as it was, and is shown so.</summary>
    IEnumerator Protect(bool isOn)
    {
        // The comparison with 0 binds first, so only minds whose state differs from the wish are
        // sent: with isOn true, a flag of 1 drops out and a flag of 0 stays.
        var minds = mindSelect.GetSelectedCommonInfos().FindAll(mind => CanGrow(mind) && mind.protectedFlg > 0 != isOn);
        if (minds.Count > 0)
            yield return DataBase.SaveMindProtectedMultiFlag(minds.ConvertAll(static mind => mind.minduId), isOn, room);
        // Runs even if nothing was sent, which puts the favourite button back to the mind's real
        // state.
        Refresh();
    }

    /// <summary>
    /// The marks are worked out before the repaint that shows them; the buttons then read the flags
    /// and levels again.
    /// </summary>
    void Refresh()
    {
        mindSelect.UpdateThumbnailAppendMap();
        mindSelect.RePaint(false);
        UpdateButtons();
    }
}
