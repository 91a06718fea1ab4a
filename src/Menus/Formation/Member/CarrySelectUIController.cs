/*
 * Holds the common course of the screens that change what one member carries. Load remembers the
 * role, makes the working copy and wires the desk; after that each action changes the copy or the
 * choice and ends in Refresh, which redraws from both. Decide hands the copy to the subclass's
 * Save and leaves unless that failed. The choice and the copy live in the shared
 * FormationSceneManager, so OnDestroyed clears them there.
 */
using System.Collections;
using static Qov.FormationSceneManager;

namespace Qov;

/// <summary>
/// What the selected member of a saved team carries. It is changed on a copy, by the same taps as at the desk; one request saves it when
/// the player decides, and leaving forgets it.
/// </summary>
public abstract partial class CarrySelectUIController : Component
{
    /// <summary>Beside the list: all about the member as he would be, and his slots.</summary>
    [Authored]
    public partial class CarryDesk
    {
        public MemberTabs memberTabs;
        public List<SlotPart> slotList;
        public BaseTextBox hintText, pickedText;
        public BaseImgButtonCallbackEvent allRemoveEquipButton, decideButton, infoButton;
    }

    [Authored] protected CarryDesk desk;

    protected readonly Thumbnails thumbnails = new();
    protected readonly UnitMarks marks = new(Formation);

    /// <summary>Choices forget which member is picked; this screen is about one.</summary>
    TeamStatueRole role;

    protected static FormationSceneManager Formation => FormationSceneManager.Instance;
    protected static FormationDataBase Owned => Formation.DataBase;

    // What minds and assists have of their own

    protected abstract SimpleFormationMode Mode { get; }

    /// <summary>Asked before all is taken off.</summary>
    protected abstract string RemoveQuestion { get; }

    protected abstract string Hint { get; }

    protected abstract IEnumerator LoadList();
    protected abstract void SetupList();
    protected abstract void RefreshList();
    protected abstract void TapSlot(int seq);
    protected abstract void ShowSlots(EditStatueSetting member);
    protected abstract bool CarriesAnything(EditStatueSetting member);
    protected abstract void TakeAllOff(EditStatueSetting member);
    protected abstract void ClearChoice();
    /// <summary>
    /// Failed in the result is how a subclass keeps the screen open; see Decide.
    /// </summary>
    protected abstract IEnumerator Save(TeamInfo team, TeamStatueRole role, EditStatueSetting member, ResponseResult result);

    protected override void OnFirstFrame() => Start(Begin());

    protected override void OnDestroyed()
    {
        Owned.StartCoruetinSaveAllSortParameter();
        thumbnails.Release();
        Formation.clearSimpleTeamInfo();
        Formation.SimpleSelectClear();
        // Put back last, because the clearing above can forget it and the next screen may ask for
        // the same member.
        Formation.selectedStatuePositionRole = role;
    }

    IEnumerator Begin()
    {
        yield return this.Open(Load());
        yield return TutorialManager.Instance.CheckAndStartTutorial(Hint);
    }

    IEnumerator Load()
    {
        // Taken before anything else, as SimpleSelectClear below may wipe it from the manager.
        role = Formation.selectedStatuePositionRole;
        yield return thumbnails.Prepare(100);
        yield return LoadList();
        Formation.SimpleSelectClear();
        Formation.SimpleFormationExecMode = Mode;
        // Makes the copy that Member reads, so it has to come before SetupList and the first
        // Refresh.
        Formation.setupSimpleTeamInfo();
        // Slots are numbered from 1: the first button calls TapSlot(1).
        foreach (var (i, slot) in desk.slotList.Index())
            this.On(slot.button, () => TapSlot(i + 1));
        desk.memberTabs.onTurned = () =>
        {
            ClearChoice();
            Refresh();
        };
        this.On(desk.infoButton, LookUp);
        this.On(desk.allRemoveEquipButton, TakeOff);
        this.On(desk.decideButton, Decide);
        SetupList();
        Refresh();
    }

    /// <summary>
    /// Looked up at each use and never kept, so it follows the current copy; null when there is
    /// none for the role.
    /// </summary>
    protected EditStatueSetting? Member => Formation.GetEditStatueSetting(role);

    /// <summary>After each tap.</summary>
    protected void Refresh()
    {
        // Subclasses pass this role on with a tapped slot, and a choice may just have cleared it.
        Formation.selectedStatuePositionRole = role;
        if (Member is not { } member || Formation.GetSelectedTeamInfo() is not { } saved)
            return;
        // The copy is turned into a TeamInfo so that the tabs can set it against the saved team
        // and show the difference.
        desk.memberTabs.Show(Formation.GetSelectedEditTeamInfo()!.ToTeamInfo(Formation.CurrentTeamType), role, saved);
        ShowSlots(member);
        desk.allRemoveEquipButton.Interactable(CarriesAnything(member));
        desk.infoButton.Object.Active = Formation.SimpleSelectedStatueInfo is not null || Formation.SimpleSelectedMindInfo is not null;
        RefreshList();
    }

    /// <summary>All about what is picked.</summary>
    static void LookUp()
    {
        if (Formation.SimpleSelectedMindInfo is { } mind)
            UnitInfoUIController.Show(mind);
        else if (Formation.SimpleSelectedStatueInfo is { } statue)
            UnitInfoUIController.Show(statue);
    }

    IEnumerator TakeOff()
    {
        // Null means not answered yet, which the wait below needs to tell from a no.
        bool? takesOff = null;
        CommonUIManager.Instance.OpenTextBox(MultiWindowUIController.Type.Multi, RemoveQuestion, "Client_Mes_yes", "Client_Mes_no",
            yes => takesOff = yes);
        yield return Wait.ForPlayer(() => takesOff is not null);
        if (takesOff == true && Member is { } member)
            TakeAllOff(member);
        // Runs after a no as well: the pick is dropped either way, but what is carried changes
        // only on a yes.
        ClearChoice();
        Refresh();
    }

    IEnumerator Decide()
    {
        var result = new ResponseResult();
        if (Member is { } member && Formation.GetSelectedTeamInfo() is { } team)
            yield return Save(team, role, member, result);
        // A failure with no dialog flag set keeps the player here with his changes. Any other
        // result leaves, and so does a failure with a flag set.
        if (result.result != ResponseResult.Result.Failed || Formation.dialogBitFlags != 0)
            StatueSelectUIController.Leave();
    }
}
