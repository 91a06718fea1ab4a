namespace Qov;

/// <summary>How the stages of a chapter lead to each other.</summary>
public sealed class StageRoads(List<StageInfo> stages)
{
    readonly Dictionary<string, StageInfo> stageData = stages.DistinctBy(static stage => stage.stageId)
        .ToDictionary(static stage => stage.stageId);

    /// <summary>The cleared stages from which one comes to this one.</summary>
    public IEnumerable<StageInfo> ClearedBefore(StageInfo stage) =>
        stage.nextStageIdList.Select(stageData.GetValueOrDefault).OfType<StageInfo>().Where(static before => before.clearCount > 0);

    public bool IsStageOpen(StageInfo stage) => stage.openSetting switch
    {
        VorlanOpenSetting.ST_SET_START => true,
        VorlanOpenSetting.ST_SET_AND => ClearedBefore(stage).Count() == stage.nextStageIdList.Count,
        VorlanOpenSetting.ST_SET_OR => ClearedBefore(stage).Any(),
        _ => false,
    };

    /// <summary>The stage to look at: the one where the player was, or the last that has just opened.</summary>
    public StageInfo? Focus(StageInfo? last) => last is not null
        ? stages.FindLast(stage => stage.stageNo == last.stageNo)
        : stages.Where((stage, i) => i == 0 || stage.clearFlg == BoolType.False && stages[i - 1].clearFlg == BoolType.True
            && IsStageOpen(stage)).LastOrDefault();
}
