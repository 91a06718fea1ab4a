using System.Collections;
using static Qov.ResponseResult;

namespace Qov;

// Saving and leaving. If anything goes wrong, the player stays, with all that he has changed.
public partial class SimpleFormationUIController
{
    /// <summary>A step back from the desk, which asks first.</summary>
    sealed class LeavingStep(Action ask) : HistoryData(HistoryType.Window, LoadUIController.LoadType.Blank)
    {
        public override void RunBack() => ask();
        public override string ToString() => "Leaving the desk";
    }

    /// <summary>Windows that open later are closed first.</summary>
    void AskBeforeLeaving() => HistoryManager.Instance.AddHistoryData(new LeavingStep(() => this.Do(AskAndLeave())));

    IEnumerator AskAndLeave()
    {
        bool? saves = false;
        if (Formation.IsEdittingTeam)
        {
            saves = null;
            CommonUIManager.Instance.OpenTextBox(MultiWindowUIController.Type.Multi, "Formation_Massage_16", "Client_Mes_yes",
                "Client_Mes_no", yes => saves = yes);
            yield return Wait.ForPlayer(() => saves is not null);
        }
        yield return SaveAndLeave(savesTeams: saves == true);
    }

    /// <summary>The step that would ask is still there, and not needed.</summary>
    IEnumerator Decide()
    {
        HistoryManager.Instance.RemoveLatestHistory();
        yield return SaveAndLeave(savesTeams: true);
    }

    IEnumerator SaveAndLeave(bool savesTeams)
    {
        yield return SaveMarks();
        var result = new ResponseResult();
        if (savesTeams)
            yield return SaveTeams(result);
        if (result.result == Result.Failed)
        {
            yield return Formation.ShowFormationDialog();
            AskBeforeLeaving();
        }
        else
            HistoryManager.Instance.ExecBack();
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
