/*
 * Fills the statue and mind lists and turns taps on them into choices. SetupLists wires both: a
 * tap goes to assists, members or minds by the current mode, or to LookUp while something is
 * looked up, and a long touch goes to Inspect. After a change, Refresh calls RefreshLists, which
 * shows one of the two lists, has AimLists sort it for the member concerned, and redraws its
 * marks.
 */
namespace Qov;

// The lists beside the team: whom and what the player can choose, and why not.
public partial class SimpleFormationUIController
{
    [Authored] StatueSelectUI statueSelect;
    [Authored] MindSelectUI mindSelect;
    [Authored] SceneObject statueListObject, mindListObject;

    /// <summary>For whom the lists count what their minds and assists give.</summary>
    (SimpleFormationMode mode, BattleType battle, bool isPvp, StatueInfo? member) aim;

    void SetupLists()
    {
        var (statues, gifts) = (Owned.statueSortSetting, Owned.defaultMindSortSetting);
        statueSelect.Initialize(Owned.statueList, SortUIController.SortSceneType.StatueDefault, statues.sortOrderType, statues.sortType,
            statues.filterSet, ImagePoolType.StatueThumnail, thumbnail =>
                marks.Mark(thumbnail, statueSelect.GetCommonInfo(thumbnail.commonIndex)));
        statueSelect.Listen(statues, Tap);
        statueSelect.onLongPressThumnail = (_, index, _, _) =>
            Inspect(SimpleFormationInfoMode.StatueInfo, statueSelect.FindCommonUidFromThumbnailIndex(index));
        mindSelect.Initialize(Owned.mindList, SortUIController.SortSceneType.MindSelect, gifts.sortOrderType, gifts.sortType,
            gifts.filterSet, ImagePoolType.MindThumnail, thumbnail =>
                marks.Mark(thumbnail, mindSelect.GetCommonInfo(thumbnail.commonIndex)));
        mindSelect.Listen(gifts, Tap);
        mindSelect.onLongPressThumnail = (_, index, _, _) =>
            Inspect(SimpleFormationInfoMode.MindInfo, mindSelect.FindCommonUidFromThumbnailIndex(index));
    }

    /// <summary>A long touch opens it, and another one closes it.</summary>
    void Inspect(SimpleFormationInfoMode mode, int uid)
    {
        // Going back runs infoStep, the step that LookUp added, and so ends in CloseInfo.
        if (IsLookingUp)
            GoBack();
        else
            LookUp(mode, uid);
    }

    void Tap(StatueInfo? statue, bool isPicked)
    {
        if (IsLookingUp)
        {
            // The thumbnail that empties a place gives null here and so the invalid uid; if that
            // finds nothing, LookUp keeps what is shown.
            LookUp(SimpleFormationInfoMode.StatueInfo, statue?.statueuId ?? GameConst.InvalidStatueUID);
            return;
        }
        // Assists are statues too and share this list, so the mode decides whose choice the tap
        // is.
        if (Formation.SimpleFormationExecMode == SimpleFormationMode.AssistSelect)
            assists.TapStatue(statue, isPicked);
        else
            members.TapStatue(statue, isPicked);
        Refresh();
    }

    void Tap(MindInfo? mind, bool isPicked)
    {
        if (IsLookingUp)
        {
            LookUp(SimpleFormationInfoMode.MindInfo, mind?.minduId ?? GameConst.InvalidMindUID);
            return;
        }
        minds.TapMind(mind, isPicked);
        Refresh();
    }

    void RefreshLists()
    {
        bool choosesMinds = Formation.SimpleFormationExecMode == SimpleFormationMode.MindSelect;
        mindListObject.Active = choosesMinds;
        statueListObject.Active = !choosesMinds;
        // Before Redraw, so that the thumbnails are painted in their new order.
        AimLists();
        if (choosesMinds)
            mindSelect.Redraw(isPicked: Formation.SimpleFormationSelectStateMind == SimpleFormationSelectState.Inventory);
        else
            statueSelect.Redraw(isPicked: Formation.SimpleFormationSelectStateStatue == SimpleFormationSelectState.Inventory
                || Formation.SimpleFormationSelectStateAssist == SimpleFormationSelectState.Inventory);
    }

    /// <summary>At whoever is picked, or else at the leader. What gives him most is found by sorting.</summary>
    void AimLists()
    {
        var mode = Formation.SimpleFormationExecMode;
        var leader = Formation.GetSelectedEditTeamInfo()?.leaderStatue;
        var member = Formation.GetSelectedEditStatueSetting() is { IsEmpty: false } picked ? picked : leader;
        // Statues for a place are sorted for nobody in particular, so picking another member in
        // that mode doesn't change the aim.
        var statue = mode == SimpleFormationMode.StatueSelect ? null : member?.statueInfo;
        var now = (mode, Formation.EditedBattle, Formation.isPvPEditMode, statue);
        // Refresh comes here after each tap. Without this check the list would be sorted anew each
        // time, even with the same member, battle and mode.
        if (now == aim)
            return;
        aim = now;
        if (mode == SimpleFormationMode.MindSelect)
        {
            mindSelect.battleType = aim.battle;
            mindSelect.SetPvpMode(aim.isPvp);
            mindSelect.SetTargetStatue(aim.member);
            // The sort type is the one already set, so the sort is forced to take in the new
            // target.
            mindSelect.ExecSort(mindSelect.GetSortType(), isForce: true);
            return;
        }
        // With no member to help, brings is reset to null, so nothing is left from the one before.
        statueSelect.brings = aim.member is null ? null : AssistAutoSet.For(aim.member).Gives;
        statueSelect.ExecSort(statueSelect.GetSortType(), isForce: true);
    }
}
