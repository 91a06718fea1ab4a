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
        statueSelect.onClickThumnail = (_, index, isPicked, _) => Tap(statueSelect.GetCommonInfo(index), isPicked);
        statueSelect.onLongPressThumnail = (_, index, _, _) =>
            LookUp(SimpleFormationInfoMode.StatueInfo, statueSelect.FindCommonUidFromThumbnailIndex(index));
        statueSelect.onChangedAnySort = () => statues.Remember(statueSelect);
        mindSelect.Initialize(Owned.mindList, SortUIController.SortSceneType.MindSelect, gifts.sortOrderType, gifts.sortType,
            gifts.filterSet, ImagePoolType.MindThumnail, thumbnail =>
                marks.Mark(thumbnail, mindSelect.GetCommonInfo(thumbnail.commonIndex)));
        mindSelect.onClickThumnail = (_, index, isPicked, _) => Tap(mindSelect.GetCommonInfo(index), isPicked);
        mindSelect.onLongPressThumnail = (_, index, _, _) =>
            LookUp(SimpleFormationInfoMode.MindInfo, mindSelect.FindCommonUidFromThumbnailIndex(index));
        mindSelect.onChangedAnySort = () => gifts.Remember(mindSelect);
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
        {
            if (Formation.SimpleFormationSelectStateMind != SimpleFormationSelectState.Inventory)
                mindSelect.ResetSelectThumbnail();
            mindSelect.UpdateThumbnailAppendMap();
            mindSelect.RePaint(false);
            return;
        }
        if (Formation.SimpleFormationSelectStateStatue != SimpleFormationSelectState.Inventory
            && Formation.SimpleFormationSelectStateAssist != SimpleFormationSelectState.Inventory)
            statueSelect.ResetSelectThumbnail();
        statueSelect.UpdateThumbnailAppendMap();
        statueSelect.RePaint(false);
    }
}
