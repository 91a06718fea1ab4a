/*
 * Switches the desk between showing the team and showing one statue or mind. LookUp stores the
 * mode and the pick in FormationSceneManager and calls Refresh, which comes to ShowInfo to show or
 * hide pickedInfo. Going back runs infoStep, whose action is CloseInfo. As the state lies in the
 * manager, LookedUp can still read it when the desk is loaded again.
 */
namespace Qov;

// Looking something up: all about a statue or a mind, in the place of the team. The list stays, to look at the next one.
public partial class SimpleFormationUIController
{
    static bool IsLookingUp => Formation.SimpleFormationInfoDispMode != SimpleFormationInfoMode.Main;

    /// <summary>What he looked at before he went to where it grows.</summary>
    static (SimpleFormationInfoMode mode, int uid) LookedUp => Formation.SimpleFormationInfoDispMode switch
    {
        SimpleFormationInfoMode.StatueInfo => (SimpleFormationInfoMode.StatueInfo, Formation.SimpleSelectedStatueInfo?.statueuId ?? 0),
        SimpleFormationInfoMode.MindInfo => (SimpleFormationInfoMode.MindInfo, Formation.SimpleSelectedMindInfo?.minduId ?? 0),
        _ => default,
    };

    void LookUpPicked()
    {
        if (Formation.SimpleFormationExecMode == SimpleFormationMode.MindSelect)
            LookUp(SimpleFormationInfoMode.MindInfo, Formation.SimpleSelectedMindInfo?.minduId ?? GameConst.InvalidMindUID);
        else
            LookUp(SimpleFormationInfoMode.StatueInfo, Formation.SimpleSelectedStatueInfo?.statueuId ?? GameConst.InvalidStatueUID);
    }

    void LookUp(SimpleFormationInfoMode mode, int uid)
    {
        var statue = mode == SimpleFormationInfoMode.StatueInfo ? Owned.GetStatueInfoByUID(uid) : null;
        var mind = mode == SimpleFormationInfoMode.MindInfo ? Owned.GetMindInfoByUID(uid) : null;
        // Nothing has been changed up to here, so a uid that finds nothing leaves the desk as it
        // was.
        if (statue is null && mind is null)
            return;
        // The step is added only on the way in. Looking at three statues in a row still takes one
        // step back to reach the team.
        if (!IsLookingUp)
            HistoryManager.Instance.AddHistoryData(infoStep);
        members.Clear();
        assists.Clear();
        minds.Clear();
        Formation.SimpleFormationInfoDispMode = mode;
        Formation.SimpleSelectedStatueInfo = statue;
        Formation.SimpleSelectedMindInfo = mind;
        if (statue is not null)
        {
            // RefreshLists passes this state on to Redraw, which would take the mark off the
            // thumbnail again if nothing counted as picked.
            Formation.SimpleFormationSelectStateStatue = SimpleFormationSelectState.Inventory;
            statueSelect.ResetSelectThumbnail();
            statueSelect.SetSelectThumbnail(statueSelect.FindThumbnailIndexFromCommonUid(uid));
        }
        else
        {
            // The mode decides which list is visible, so a mind needs it set for its own list to
            // show.
            Formation.SimpleFormationExecMode = SimpleFormationMode.MindSelect;
            Formation.SimpleFormationSelectStateMind = SimpleFormationSelectState.Inventory;
            mindSelect.ResetSelectThumbnail();
            mindSelect.SetSelectThumbnail(mindSelect.FindThumbnailIndexFromCommonUid(uid));
        }
        Refresh();
    }

    void CloseInfo()
    {
        // Set before ClearChoice, because the Refresh in there draws by this mode.
        Formation.SimpleFormationInfoDispMode = SimpleFormationInfoMode.Main;
        ClearChoice();
    }

    void ShowInfo()
    {
        bool isPicked = Formation.SimpleSelectedStatueInfo is not null || Formation.SimpleSelectedMindInfo is not null;
        infoButton.Object.Active = isPicked && !IsLookingUp;
        statueSelect.SetSwitchSelect(!IsLookingUp);
        mindSelect.SetSwitchSelect(!IsLookingUp);
        if (IsLookingUp)
            pickedInfo.Show(Formation.SimpleSelectedStatueInfo, Formation.SimpleSelectedMindInfo);
        else
            pickedInfo.Hide();
    }
}
