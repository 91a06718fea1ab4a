/*
 * Shows the chosen chapter as a map, with its open stages and the roads that lead to them. OnLoad
 * asks for the stages, loads the map picture, brings the chapter's own record up to date and hands
 * over to SetupUI, which matches stages to scene objects by name. StageRoads decides what is open
 * and where to look, and StageMapView moves the map there. Tapping a stage goes through
 * VorlanStageSelectUI2Controller.Choose, as from the stage list.
 */
using System.Collections;
using System.Numerics;

namespace Qov;

/// <summary>The map of a chapter: its wing from wall to wall, and the way that the player has gone there.</summary>
public partial class VorlanStageSelectUIController : Component, IQuestList
{
    /// <summary>The map itself; what moves.</summary>
    [Authored] SceneObject listParent;

    /// <summary>Both are found by the stages' numbers: "stage_01_01_02", and the way there "stage_01_01_01_stage_01_01_02".</summary>
    [Authored] SceneObject stageObjParent, routeObjParent;

    [Authored] StageMapView scaleComponent;
    [Authored] WingPicture mapImageObj;
    [Authored] BaseTextBox chapterName;

    readonly ChapterMaps maps = new(1);
    readonly Thumbnails thumbnails = new();
    List<StageInfo> stages = [];

    static VorlanQuestSceneManager Quest => VorlanQuestSceneManager.Instance;

    protected override void OnFirstFrame() => Start(StartLoad());

    protected override void OnDestroyed()
    {
        maps.Release();
        thumbnails.Release();
        Quest.Close(this);
    }

    /// <summary>
    /// The windows are opened again after the map is done, and only for a player who comes from the
    /// teams.
    /// </summary>
    IEnumerator StartLoad()
    {
        yield return this.Open(OnLoad());
        if (Quest.ComesFromTeams())
            yield return VorlanChapterSelectUIController.ReopenWindows();
    }

    IEnumerator OnLoad()
    {
        // Without a chosen chapter the map stays as the scene has it.
        if (Quest.selectedChapterInfo is not { } chapter)
            yield break;
        chapterName.SetTextLabel(chapter.name);
        var reply = Api.Ask(new StageListRequest { chapterId = chapter.chapterId, stageType = chapter.stageType });
        yield return reply;
        if (!reply.Succeeded)
        {
            // An answer that arrived but carries an error status is handed on to be reported.
            // Where none arrived, the method just ends.
            if (reply.IsOk)
                yield return ResponseParameterCode.CheckResponseStatusError(reply.Status);
            yield break;
        }
        stages = reply.Param.stageList;
        RequestResponseManager.Instance.ClearResponseCache<StageListResponse>();
        yield return thumbnails.Prepare(20);
        yield return ChapterMaps.Download([chapter]);
        yield return maps.Load(chapter);
        // Must come before mapImageObj.Show, which gets this same chapter. A stage counts as
        // cleared if the answer has it with a clearCount above zero; one that is not in the answer
        // is set to 0.
        foreach (var known in chapter.stageList) // the record may be from before the last battle
            known.clearFlg = stages.Exists(stage => stage.stageId == known.stageId && stage.clearCount > 0) ? 1 : 0;
        mapImageObj.Show(chapter);
        SetupUI(new(stages), LastPlayed(chapter));
    }

    /// <summary>The stage from which the player comes back, if he had cleared it before: then he goes on there.</summary>
    StageInfo? LastPlayed(ChapterInfo chapter)
    {
        // The last started battle must belong to this chapter, and the stage must have been
        // cleared in the record chosen before it. After a first clear that record still says 0, so
        // the result is null and StageRoads.Focus looks for the newly opened stage instead.
        var started = RequestResponseManager.Instance.GetResponse<VorlanStartResponse>();
        bool isBack = started?.chapterInfo?.chapterId == chapter.chapterId && Quest.selectedStageInfo is { clearCount: > 0 };
        return isBack ? Quest.selectedStageInfo : null;
    }

    /// <summary>
    /// Walks the stages of the answer, not the objects in the scene, so an object without a stage
    /// keeps the state it has there.
    /// </summary>
    void SetupUI(StageRoads roads, StageInfo? last)
    {
        Quest.ClearBannerStageList();
        foreach (var stage in stages)
        {
            // A stage without a place on this map is left out, along with its roads and its mark.
            if (Find(stageObjParent, stage.stageId) is not { } place)
                continue;
            place.Active = roads.IsStageOpen(stage);
            // A road depends on the stage it starts from, not on whether its goal is open. If a
            // stage needs two others and one is cleared, that one's road shows while the stage
            // itself stays hidden.
            foreach (var before in roads.ClearedBefore(stage))
                Find(routeObjParent, $"{before.stageId}_{stage.stageId}")?.Active = true;
            if (place.Get<VorlanStageController>() is not { } mark)
                continue;
            Quest.AddBannerStageList(stage, mark);
            mark.Show(stage);
            // isOnMap is true here, unlike in the stage list, so that the player comes back to the
            // map from the battle.
            mark.SetEvent(() => VorlanStageSelectUI2Controller.Choose(stage, this, isOnMap: true));
        }
        // Show wants a point on the map, so the goal's place in the world is turned into
        // listParent's own space. Without a stage to look at, or without its object, the map is
        // not moved.
        if (roads.Focus(last) is { } next && Find(stageObjParent, next.stageId) is { } goal)
            scaleComponent.Show(Vector3.Transform(goal.Position, Space.Inverse(listParent.World)));
    }

    /// <summary>
    /// The ids are put in lower case because the objects in the scene are named so.
    /// </summary>
    static SceneObject? Find(SceneObject parent, string id) => parent.FindDeep(id.ToLowerInvariant());

    /// <summary>
    /// Takes the paid items off the conditions of the stages on this map.
    /// </summary>
    public void VorlanConditionItemUse(IReadOnlyList<StartConditionItemInfo> spent) =>
        VorlanCondition.Spend(stages.SelectMany(static stage => stage.startConditionItemList), spent);
}
