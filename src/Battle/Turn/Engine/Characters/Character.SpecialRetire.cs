namespace Qov.dtbattle;

/// <summary>Some fall in a scene of their own, by whose hand or where it happens.</summary>
public sealed partial class Character
{
    public SpecialRetireData? GetSpecialRetireData() => battle.timeStopManager.TimeStopRunning && !battle.timeStopManager.IsTimeStopCharacter(Handle)
        ? null : StatueSpecialSceneDataTable.GetSpecialSceneData(StatueId)?.dtSpecialRetireData;

    /// <summary>Only the blow that ends the last area counts.</summary>
    public void CheckSpecialRetire(Character? skillUseChara, SkillParameter? skillParam)
    {
        if (Status.IsSpecialRetire || battle.battleState != BattleState.Result || battle.battleSceneController.IsEnableProcessNextArea || GetSpecialRetireData() is not { } data)
            return;
        string map = battle.Blackboard.MapId;
        Status.IsSpecialRetire = data.condition switch
        {
            SpecialRetireCondition.Map => data.conditionParam1.Length > 0 && map.Contains(data.conditionParam1, StringComparison.Ordinal),
            SpecialRetireCondition.Enemy => skillUseChara is not null && IsMeant(data.conditionParam1, skillUseChara.StatueId)
                && (data.conditionParam2 == "0" || (data.conditionParam2.Length > 0 && skillParam?.dtSkillData?.viewSkillId == data.conditionParam2)),
            _ => false,
        };
    }

    /// <summary>Three digits stand for a character in all costumes.</summary>
    static bool IsMeant(string who, string statueId) => who.Length == 3 ? statueId.Length >= 4 && statueId.StartsWith(who, StringComparison.Ordinal) : who.Contains('_') && who == statueId;

    public int GetSpecialRetireCameraId(bool longExcelCamera) =>
        GetSpecialRetireData() is { } data ? longExcelCamera ? data.longExcelCameraId : data.shortExcelCameraId : GameConst.InvalidExcelCameraId;
}
