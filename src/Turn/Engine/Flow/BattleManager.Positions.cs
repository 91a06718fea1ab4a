using System.Collections;
using System.Numerics;

namespace Qov.dtbattle;

public partial class BattleManager
{
    /// <summary>The last two face each other in the middle.</summary>
    bool Get1vs1Battle() => GetAliveCharacterNum(TeamType.Player) == 1 && GetAliveCharacterNum(TeamType.Enemy) == 1;

    /// <summary>Where a member belongs; the reserve has no place.</summary>
    public (Vector3 Position, Quaternion Rotation) GetDefaultCharacterPos(TeamCharacterInfo member, bool setStartPos)
    {
        if (!member.IsFront || member.attribute == InTeamAttribute.Assist)
            return (default, Quaternion.Identity);
        bool isLast = GetCharacter(member.handle) is { IsDead: false } && Get1vs1Battle();
        return Presentation.GetPlace(battleSceneController.currentAreaIdx, member.teamType == TeamType.Enemy,
            isLast ? 1 : teamManager.GetTeamInfo(member.teamType).FrontNum, isLast
                ? 0 : member.TeamCharacterState.CurrentPositionIdxInTeam, setStartPos);
    }

    IEnumerator SetDefaultCharacterPos(TeamCharacterInfo member, bool setStartPos, CharacterProxyEventType type,
        MoveBattleInfo? info = null)
    {
        var (position, rotation) = GetDefaultCharacterPos(member, setStartPos);
        return ShowAndWait(type, new CharacterMoveCommand { handle = member.handle, pos = position, rotate = rotation, battleInfo = info });
    }

    /// <summary>Places everybody at once.</summary>
    /// <param name="checkAttributeStartPos">The leader and the boss stand where the area begins for them.</param>
    public void SetCharacterDefaultPos(bool checkAttributeStartPos)
    {
        foreach (var member in teamManager.Members())
            SetDefaultCharacterPos(member, checkAttributeStartPos && member.attribute is InTeamAttribute.Leader or InTeamAttribute.Boss,
                CharacterProxyEventType.SetPosCharacter);
    }

    /// <summary>All walk back to their places, together.</summary>
    public IEnumerator MoveCharacterDefaultPos(DTBattleButtonType inputButton)
    {
        var next = actionGaugeManager.ExpectNextTurn();
        var info = new MoveBattleInfo(priorButton != DTBattleButtonType.None, inputButton, IsAutoPlay, next, teamManager.GetTeamType(next),
            Actor, updateCommonValue.turnCharacterTeamType);
        var moves = teamManager.Members().Where(static member => member.IsFront)
            .Select(member => SetDefaultCharacterPos(member, setStartPos: false, CharacterProxyEventType.MovePosCharacter, info)).ToList();
        foreach (var move in moves)
            yield return move;
    }

    void SetCharacterColliderSize(float size)
    {
        foreach (var member in teamManager.Members())
            Show(CharacterProxyEventType.ColliderSizeSet, new EventMessageData(member.handle.Id, doubleValue: size));
    }

    /// <summary>Tells who takes part in what comes; the others may fade.</summary>
    internal void ShowPlaying(Func<ObjectHandle, bool> plays) =>
        Show(CharacterProxyEventType.SetCharaPlayShowState,
            new CharaPlayShowStateCommand
            {
                showStateList = [.. teamManager.Members()
            .Select(member => new CharaPlayShowStateCommand.ShowState(member.handle, plays(member.handle)))]
            });

    public BattleCameraCommand SetCamera(ObjectHandle handle, ObjectHandle subHandle, DTCameraMode cameraMode,
        CameraInterpolationMode interpolation, DTStageFinishCameraType finish)
    {
        var command = new BattleCameraCommand
        {
            handle = handle, subTargetHandle = subHandle, cameraMode = cameraMode,
            interpolatoinMode = interpolation, finishCameraType = finish
        };
        ShowHud(BattleUIEventType.CameraSet, command);
        return command;
    }

    /// <summary>Aims the player's team; only while he chooses a command, and at somebody who can be reached.</summary>
    public void SetTarget(ObjectHandle myHandle, ObjectHandle targetHandle)
    {
        bool isInput = CurrentMode == Mode.PlayerInputWait;
        if ((!isInput && !IsPriorInputWait) || GetCharacter(myHandle) is not { } mine || !IsReachable(targetHandle))
            return;
        TargetHandle = targetHandle;
        var team = teamManager.GetTeamType(targetHandle);
        if (isInput)
            ShowHud(BattleUIEventType.TargetCursorShow, new AimInfo(targetHandle, team == TeamType.Player
                ? StatueTypeAffinity.Even : mine.Status.GetStatueAffinity(GetCharacter(targetHandle)!.Status.StatueType)));
        ShowHud(BattleUIEventType.CurrentActCursorShow, new EventMessageData((long)team, targetHandle.Id));
        if (isInput)
            Presentation.SetForcusCamera();
    }

    bool IsReachable(ObjectHandle handle) =>
        teamManager.GetTeamCharacterInfo(handle) is { TeamCharacterState.FormationPositionType: not FormationPositionType.Back }
            && GetCharacter(handle) is { IsDeadForActor: false };

    /// <summary>The first enemy in reach, when the last target is gone.</summary>
    public void UpdateDefaultTarget()
    {
        if (!IsReachable(TargetHandle))
            TargetHandle = teamManager.GetTeamInfo(TeamType.Enemy).characterList.Find(enemy => IsReachable(enemy.handle))?.handle
                ?? default;
    }
}
