using System.Collections;
using static Qov.ResponseResult;

namespace Qov;

// Saving and leaving. If anything goes wrong, the player stays, with all that he has changed.
public partial class SimpleFormationUIController
{
    /// <summary>A step back that stays at the desk at first.</summary>
    sealed class DeskStep(Action back) : HistoryData(HistoryType.Window, LoadUIController.LoadType.Blank)
    {
        public override void RunBack() => back();

        public override string ToString() => "A step at the desk";
    }

    readonly DeskStep leavingStep, infoStep;

    /// <summary>Windows that open later are closed first.</summary>
    void AskBeforeLeaving()
    {
        if (!HistoryManager.Instance.historyDataList.Contains(leavingStep))
            HistoryManager.Instance.AddHistoryData(leavingStep);
    }

    static void GoBack() => HistoryManager.Instance.ExecBack();

    /// <summary>To where something grows; from there back leads to the desk again.</summary>
    IEnumerator LeaveFor(ScneType scene, LoadUIController.LoadType load) =>
        AskAndLeave(() => LoadingManager.Instance.StartLoad(scene, load));

    /// <param name="leave">Goes, once all is saved that has to be.</param>
    IEnumerator AskAndLeave(Action leave)
    {
        bool? saves = false;
        if (Formation.IsEdittingTeam)
        {
            saves = null;
            CommonUIManager.Instance.OpenTextBox(MultiWindowUIController.Type.Multi, "Formation_Massage_16", "Client_Mes_yes",
                "Client_Mes_no", yes => saves = yes);
            yield return Wait.ForPlayer(() => saves is not null);
        }
        yield return SaveAndLeave(savesTeams: saves == true, leave);
    }

    /// <summary>The step that would ask is still there, and not needed.</summary>
    IEnumerator Decide()
    {
        HistoryManager.Instance.ForgetWindows();
        yield return SaveAndLeave(savesTeams: true, GoBack);
    }

    IEnumerator SaveAndLeave(bool savesTeams, Action leave)
    {
        yield return SaveMarks();
        var result = new ResponseResult();
        if (savesTeams)
            yield return SaveTeams(result);
        if (result.result == Result.Failed)
        {
            yield return Formation.ShowFormationDialog();
            AskBeforeLeaving();
            if (IsLookingUp)
                HistoryManager.Instance.AddHistoryData(infoStep);
        }
        else
            leave();
    }

    static IEnumerator SaveTeams(ResponseResult result)
    {
        yield return Formation.SetTeamAllAPI(result);
        if (result.result != Result.Failed)
            yield return Formation.PvpSetTeamAllAPI(result);
    }

    IEnumerator SaveMarks()
    {
        Formation.statueNewReleaseUIdList.Clear();
        Formation.statueNewReleaseUIdList.UnionWith(statueSelect.GetNewFlagReleaseUIDSet().Select(static seen => seen.statueuId));
        var result = new ResponseResult();
        yield return Formation.SaveAllFlgAPI(result);
        if (result.result == Result.OK)
            statueSelect.ClearNewReleaseUIDSet();
    }
}
