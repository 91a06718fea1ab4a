/*
 * Lets the player pick a statue for the selected place of a team, or empty that place. Load fills
 * the thumbnails and selects whoever stands there now; each click then runs Compare, which sets
 * the decide button and previews the result in the member's panel without saving. Decide asks
 * MayChange first, sends one request and goes back through Leave. What the next screen has to tell
 * travels as bits in the dialogBitFlags of FormationSceneManager, which also holds the selected
 * role.
 */
using System.Collections;
using static Qov.FormationSceneManager;
using static Qov.LoadUIController;

namespace Qov;

/// <summary>
/// Who is to stand in the selected place of a saved team. The member's panel shows what each of them would change; one request makes the
/// change.
/// </summary>
public partial class StatueSelectUIController : Component
{
    [Authored] StatueSelectUI statueSelectUI;
    [Authored] BaseTextBox statuePossessionCurrentText, pickedText;
    [Authored] BaseImgButtonCallbackEvent decideButton;

    readonly Thumbnails thumbnails = new();
    readonly UnitMarks marks = new(Formation);

    static FormationSceneManager Formation => FormationSceneManager.Instance;
    static FormationDataBase Owned => Formation.DataBase;

    protected override void OnFirstFrame()
    {
        CommonUIManager.Instance.PushEvent(UIEventType.EnterStatueSelectUI);
        this.On(decideButton, Decide);
        this.Open(Load());
    }

    /// <summary>
    /// The simple selection and team info that Load sets up live in FormationSceneManager, which
    /// outlasts this screen, so they are cleared here.
    /// </summary>
    protected override void OnDestroyed()
    {
        Owned.Leave(statueSelectUI);
        thumbnails.Release();
        Formation.clearSimpleTeamInfo();
        Formation.SimpleSelectClear();
        CommonUIManager.Instance.PushEvent(UIEventType.LeaveStatueSelectUI);
    }

    IEnumerator Load()
    {
        yield return thumbnails.Prepare(100);
        yield return Owned.SetupStatueList();
        yield return Wait.Until(static () => Formation.statueInfoUIController.Exists(), "the member's panel");
        Formation.SimpleSelectClear();
        Formation.setupSimpleTeamInfo();
        Formation.SimpleFormationSelectStateStatue = SimpleFormationSelectState.Equip; // the place is picked already
        var setting = Owned.statueSortSetting;
        statueSelectUI.Initialize(Owned.statueList, SortUIController.SortSceneType.StatueDefault, setting.sortOrderType, setting.sortType,
            setting.filterSet, ImagePoolType.StatueThumnail, thumbnail =>
        {
            var statue = statueSelectUI.GetCommonInfo(thumbnail.commonIndex);
            marks.Mark(thumbnail, statue); // who stands in another place changes places by the buttons there, not here
            // "|=" keeps what Mark has set already; an entry without a statue adds nothing.
            thumbnail.isPvpTeamEqipped |= statue is not null && AssistsAnotherTeam(statue);
            // "&&" binds before "||": an entry is barred if it assists another team, or if it is
            // in this team but is not the one standing in the selected place.
            thumbnail.isDisable |= thumbnail.isPvpTeamEqipped || thumbnail.isMyTeamMemberText && !thumbnail.isMyself;
        });
        statueSelectUI.onClickThumnail = (_, _, _, _) => Compare();
        statueSelectUI.onChangedAnySort = () => setting.Remember(statueSelectUI);
        int own = Formation.GetSelectedStatueInfo()?.statueuId ?? GameConst.InvalidStatueUID;
        // An empty place starts on the entry that empties it, so some entry is selected from the
        // outset.
        statueSelectUI.SetSelectThumbnail(own == GameConst.InvalidStatueUID
            ? StatueSelectUI.DISENGAGE_INDEX : statueSelectUI.FindThumbnailIndexFromCommonUid(own), isForceFocus: true);
        statueSelectUI.RePaint(false);
        statuePossessionCurrentText.SetIntegerText(Owned.statueList.Count);
        // Button, text and panel have to match the selection before the first click.
        Compare();
    }

    /// <summary>Against players nobody serves two teams.</summary>
    static bool AssistsAnotherTeam(StatueInfo statue) => Formation.GetSelectedEditTeamInfo() is { } team
        && Formation.IsExistEditTeam(team.teamNum, statue.statueuId, out _, out _) == EditTeamExistCondition.ExistOtherTeamAssist;

    /// <summary>Null without a pick; 0 empties the place.</summary>
    int? PickedUid => statueSelectUI.GetSelectThumbnailIndex() switch
    {
        var index when index == ThumbnailIndex.INVALID => null,
        var index when index == StatueSelectUI.DISENGAGE_INDEX => GameConst.InvalidStatueUID,
        var index => statueSelectUI.GetCommonInfo(index)?.statueuId,
    };

    void Compare()
    {
        var picked = statueSelectUI.GetCurrentSelectCommonInfo();
        // Without a pick the uid is null and the button stays off. The pick that empties the place
        // is 0, which is still a value and goes on to the second test.
        decideButton.Interactable(PickedUid is { } uid && !Formation.IsChangeTeamStatue(uid));
        pickedText.SetText(PickedTexts.About(picked, Formation.EditedBattle));
        if (Formation.GetSelectedTeamInfo() is not { } saved || Formation.GetSelectedEditTeamInfo() is not { } team)
            return;
        var role = Formation.selectedStatuePositionRole;
        // With no statue picked, or the one who stands there already, there is nothing to compare
        // and the saved team is shown alone. Otherwise the panel gets the team with the pick in
        // this role, and the saved one to set against it.
        if (picked is null || picked.statueuId == team.GetStatueSetting(role)!.statueuId)
            Formation.statueInfoUIController?.UpdateUI(saved, role);
        else
            Formation.statueInfoUIController?.UpdateUI(team.With(role, picked).ToTeamInfo(Formation.CurrentTeamType), role, saved);
    }

    IEnumerator Decide()
    {
        // Without a pick, or when MayChange refuses, no request is sent; the reason for a refusal
        // is already in the flags.
        if (PickedUid is not { } uid || !MayChange(uid))
        {
            Leave();
            yield break;
        }
        // Taken ahead of the request, because SetupRemoveEquipDialogFlag needs the team from
        // before and after it.
        var before = Formation.GetSelectedTeamInfo();
        // A coroutine can't return a value, so the outcome comes back in this object.
        var result = new ResponseResult();
        yield return Formation.ChangeCurrentTeamStatu(uid, result);
        if (result.result != ResponseResult.Result.OK)
            Formation.dialogBitFlags &= ~DialogBitFlag.Pvp_LeaderHasPrioritySetup; // nothing was done instead
        // A failure with nothing to tell keeps the player here to pick again; one that has left a
        // flag goes on, so that the next screen can tell it.
        if (result.result != ResponseResult.Result.OK && Formation.dialogBitFlags == 0)
            yield break;
        if (result.result == ResponseResult.Result.OK)
            Formation.SetupRemoveEquipDialogFlag(before, Formation.GetSelectedTeamInfo(), Formation.selectedStatuePositionRole);
        CommonUIManager.Instance.PushEvent(UIEventType.ChangedStatueSelectUI);
        Leave();
    }

    /// <summary>Against players a team may be empty, but never without a leader. What is done instead is told on the next screen.</summary>
    static bool MayChange(int uid)
    {
        if (!Formation.isPvPEditMode || Formation.GetSelectedTeamInfo()?.teamOrder is not { } members)
            return true;
        bool isLeader = Formation.selectedStatuePositionRole == TeamStatueRole.Leader;
        if (uid == GameConst.InvalidStatueUID)
        {
            // A leader who stands alone may go, which empties the team. With someone still at Left
            // or Right he has to stay.
            bool leavesOthers = isLeader
                && (members.IsExistsStatue(TeamStatueRole.Left) || members.IsExistsStatue(TeamStatueRole.Right));
            if (leavesOthers)
                Formation.dialogBitFlags |= DialogBitFlag.Pvp_LeaderCanNotDisengage;
            return !leavesOthers;
        }
        // Picking for Left while no leader stands moves the selected role to Leader. This has to
        // happen before the request, which is passed only the uid.
        if (!isLeader && !members.IsExistsStatue(TeamStatueRole.Leader))
        {
            Formation.selectedStatuePositionRole = TeamStatueRole.Leader;
            Formation.dialogBitFlags |= DialogBitFlag.Pvp_LeaderHasPrioritySetup;
        }
        return true;
    }

    /// <summary>A team that rests is told about where all teams are.</summary>
    public static void Leave()
    {
        if (Formation.dialogBitFlags.HasFlag(DialogBitFlag.Pvp_IntervalFormationNg))
            LoadingManager.Instance.StartLoad(ScneType.FormationTop, LoadType.Blank);
        else
            HistoryManager.Instance.ExecBack();
    }
}
