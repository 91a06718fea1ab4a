/*
 * Lets the player choose the assists of one member, on top of the flow of CarrySelectUIController,
 * which loads, redraws, asks and saves. Taps on the list or on a slot go to AssistChoice, and
 * Refresh then draws what came of them. Automatic filling skips the taps: it ranks the free
 * statues with AssistAutoSet and writes them straight into the edited copy. Nothing is sent until
 * the base class calls Save.
 */
using System.Collections;
using static Qov.AssistStatueAddParamCalculator;
using static Qov.FormationSceneManager;
using static Qov.ThumbnailGroupController;

namespace Qov;

/// <summary>Who assists one member: three slots, what each of them brings, and one press that fills them.</summary>
public partial class AssistSelectUIController : CarrySelectUIController
{
    [Authored] StatueSelectUI statueSelectUI;
    [Authored] BaseTextBox assistSkillName, statueThumnailCurrentNum;

    [Authored] BaseImgButtonCallbackEvent abilityDetailButton;
    [Authored] AssistAbilityWindowUIController assistAbilityWindow;
    [Authored] BaseImgButtonCallbackEvent autsetButton;
    [Authored] UIEventController assistAutsetWindow;

    /// <summary>In the order of <see cref="AutoSetType"/>.</summary>
    [Authored] List<BaseImgButtonCallbackEvent> autosetTypeButtonList;

    readonly AssistChoice choice = new(Formation);

    protected override SimpleFormationMode Mode => SimpleFormationMode.AssistSelect;
    protected override string RemoveQuestion => "Formation_Massage_13";
    protected override string Hint => GameConst.HintAssistSelectLabel;

    /// <summary>
    /// Built anew at each read, because what a statue gives can depend on the type of the member.
    /// </summary>
    AssistAutoSet Ranking => AssistAutoSet.For(Member?.statueInfo);

    protected override void OnDestroyed()
    {
        // The list is left before the base class lets go of the thumbnails and clears the shared
        // choice.
        Owned.Leave(statueSelectUI);
        base.OnDestroyed();
    }

    protected override IEnumerator LoadList() => Owned.SetupStatueList();

    protected override void SetupList()
    {
        var setting = Owned.statueSortSetting;
        // Binds to one ranking made now; that holds because the member does not change while the
        // screen is open.
        statueSelectUI.brings = Ranking.Gives;
        statueSelectUI.Initialize(Owned.statueList, SortUIController.SortSceneType.StatueDefault, setting.sortOrderType, setting.sortType,
            setting.filterSet, ImagePoolType.StatueThumnail, thumbnail =>
        {
            var statue = statueSelectUI.GetCommonInfo(thumbnail.commonIndex);
            marks.Mark(thumbnail, statue);
            // Only adds a reason to disable: a mark that already disabled the thumbnail stays. A
            // thumbnail with no statue behind it is left alone.
            thumbnail.isDisable |= statue is not null && AssistsAnother(statue);
        });
        statueSelectUI.Listen(setting, (statue, isPicked) =>
        {
            choice.TapStatue(statue, isPicked);
            Refresh();
        });
        statueThumnailCurrentNum.SetIntegerText(Owned.statueList.Count);
        this.On(autsetButton, assistAutsetWindow.Open);
        // The assists are read from the edited copy at the tap, so changes not yet saved count
        // too. Without a member the window opens empty.
        this.On(abilityDetailButton, () => assistAbilityWindow.Open(Member?.ToStatueSetting().assistStatueList ?? []));
        // The position in the list becomes the type: button 0 fills by TotalPower, 1 by Atk, 2 by
        // Def, 3 by Hp. Moving a button changes what it does.
        foreach (var (i, button) in autosetTypeButtonList.Index())
            this.On(button, () => Fill((AutoSetType)i));
    }

    /// <summary>Only one member is seen here: nobody is taken from the others.</summary>
    static bool AssistsAnother(StatueInfo statue) => Formation.GetSelectedEditTeamInfo() is { } team
        && IsExistEditTeam(team, statue.statueuId, out var place) == EditTeamExistCondition.ExistAssist
        && place != Formation.selectedStatuePositionRole;

    protected override void RefreshList()
    {
        // The name of the selection state is part of the text label, so each state that can occur
        // needs a text of its own, and renaming one breaks the lookup.
        desk.hintText.SetTextLabel($"Formation_Hint_AssistSelect_{Formation.SimpleFormationSelectStateAssist}");
        desk.pickedText.SetText(Formation.SimpleSelectedStatueInfo is { } picked ? About(picked) : "");
        statueSelectUI.Redraw(isPicked: Formation.SimpleFormationSelectStateAssist == SimpleFormationSelectState.Inventory);
    }

    string About(StatueInfo statue)
    {
        var gives = Ranking.Gives(statue);
        return TextManager.Instance.GetStringFormat("Formation_AssistGives", gives.hp, gives.atk, gives.def)
            + "\n" + PickedTexts.AboutAssist(statue);
    }

    protected override void TapSlot(int seq)
    {
        // The role is handed over with the slot, since a choice may clear it; Refresh puts it back
        // afterwards.
        choice.TapSlot(Formation.selectedStatuePositionRole, seq);
        Refresh();
    }

    protected override void ShowSlots(EditStatueSetting member)
    {
        SlotPart.ShowAssists(desk.slotList, member, isPicked: true);
        SlotPart.ShowHelp(assistSkillName, member, Formation.selectedStatuePositionRole);
    }

    /// <summary>The member's own slots are emptied first: who was in them may be taken again.</summary>
    void Fill(AutoSetType type)
    {
        if (Member is { } member)
        {
            member.RemoveAssistStatue();
            // Not run yet: Rank walks it to the end and returns a finished list. So IsFree looks
            // at the slots after they were emptied and before the first is filled again.
            var free = Owned.statueList.Where(IsFree);
            // Slots count from 1, so the best statue goes to slot 1. With only two free statues,
            // the slots after 2 stay empty.
            foreach (var (i, statue) in Ranking.Rank(free, type).Take(GameConst.MaxEquipAssistNum).Index())
                member.GetEditAssistInfo(i + 1).SetStatueInfo(statue);
        }
        HistoryManager.Instance.ExecBack();
        choice.Clear();
        Refresh();
    }

    /// <summary>Nobody is taken from another member.</summary>
    bool IsFree(StatueInfo statue) => choice.WhyNot(statue) == MessageType.None
        && IsExistEditTeam(Formation.GetSelectedEditTeamInfo()!, statue.statueuId, out _) == EditTeamExistCondition.None;

    protected override bool CarriesAnything(EditStatueSetting member) => member.assistStatueList.Exists(static assist => assist.IsValid);
    protected override void TakeAllOff(EditStatueSetting member) => member.RemoveAssistStatue();
    protected override void ClearChoice() => choice.Clear();

    protected override IEnumerator Save(TeamInfo team, TeamStatueRole role, EditStatueSetting member, ResponseResult result)
    {
        // One entry for every slot from 1 to MaxEquipAssistNum, whatever AssistIn finds there, so
        // the request describes the whole set and not just the changes.
        var wanted = Enumerable.Range(1, GameConst.MaxEquipAssistNum).ToDictionary(static seq => seq, member.AssistIn);
        return Formation.SaveEquipMultipleAssistsAPI(Formation.CurrentTeamType, team.teamNum, role, wanted, result);
    }
}
