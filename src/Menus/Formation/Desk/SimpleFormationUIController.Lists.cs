namespace Qov;

// The lists beside the team: whom and what the player can choose, and why not.
public partial class SimpleFormationUIController
{
    [Authored] StatueSelectUI statueSelect;
    [Authored] MindSelectUI mindSelect;
    [Authored] SceneObject statueListObject, mindListObject;

    void SetupLists()
    {
        var (statues, gifts) = (Owned.statueSortSetting, Owned.defaultMindSortSetting);
        statueSelect.Initialize(Owned.statueList, SortUIController.SortSceneType.StatueDefault, statues.sortOrderType, statues.sortType,
            statues.filterSet, ImagePoolType.StatueThumnail, thumbnail =>
                marks.Mark(thumbnail, statueSelect.GetCommonInfo(thumbnail.commonIndex)));
        statueSelect.Listen(statues, Tap);
        statueSelect.onLongPressThumnail = (_, index, _, _) =>
            LookUp(SimpleFormationInfoMode.StatueInfo, statueSelect.FindCommonUidFromThumbnailIndex(index));
        mindSelect.Initialize(Owned.mindList, SortUIController.SortSceneType.MindSelect, gifts.sortOrderType, gifts.sortType,
            gifts.filterSet, ImagePoolType.MindThumnail, thumbnail =>
                marks.Mark(thumbnail, mindSelect.GetCommonInfo(thumbnail.commonIndex)));
        mindSelect.Listen(gifts, Tap);
        mindSelect.onLongPressThumnail = (_, index, _, _) =>
            LookUp(SimpleFormationInfoMode.MindInfo, mindSelect.FindCommonUidFromThumbnailIndex(index));
    }

    void Tap(StatueInfo? statue, bool isPicked)
    {
        if (IsLookingUp)
        {
            LookUp(SimpleFormationInfoMode.StatueInfo, statue?.statueuId ?? GameConst.InvalidStatueUID);
            return;
        }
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
        if (choosesMinds)
            mindSelect.Redraw(isPicked: Formation.SimpleFormationSelectStateMind == SimpleFormationSelectState.Inventory);
        else
            statueSelect.Redraw(isPicked: Formation.SimpleFormationSelectStateStatue == SimpleFormationSelectState.Inventory
                || Formation.SimpleFormationSelectStateAssist == SimpleFormationSelectState.Inventory);
    }
}
