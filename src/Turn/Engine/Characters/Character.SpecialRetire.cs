namespace Qov.dtbattle;

/// <summary>Some fall in a scene of their own, by whose hand or where it happens.</summary>
public sealed partial class Character
{
    public SpecialRetireData? GetSpecialRetireData() =>
        battle.timeStopManager.TimeStopRunning && !battle.timeStopManager.IsTimeStopCharacter(Handle)
        ? null : StatueSpecialSceneDataTable.GetSpecialSceneData(StatueId)?.dtSpecialRetireData;

    /// <summary>Only the blow that ends the last area counts.</summary>
    public void CheckSpecialRetire(Character? skillUseChara, SkillParameter? skillParam)
    {
        if (Status.IsSpecialRetire || battle.battleState != BattleState.Result || battle.battleSceneController.IsEnableProcessNextArea
            || GetSpecialRetireData() is not { } data)
            return;
        Status.IsSpecialRetire = data.Fits(battle.Blackboard.MapId, skillUseChara?.StatueId, skillParam?.dtSkillData?.viewSkillId);
    }

    public int GetSpecialRetireCameraId(bool longExcelCamera) =>
        GetSpecialRetireData() switch
        {
            null => GameConst.InvalidExcelCameraId,
            var data => longExcelCamera ? data.longExcelCameraId : data.shortExcelCameraId,
        };
}
