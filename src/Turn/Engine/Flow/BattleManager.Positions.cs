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

    /// <summary>They serve again each time that somebody is sent to his place; so many are on their way.</summary>
    readonly List<CharacterMoveCommand> moves = new(MostInBattle);
    const int MostInBattle = 12;
    int moving;

    void SetDefaultCharacterPos(TeamCharacterInfo member, bool setStartPos, CharacterProxyEventType type, CharacterMoveCommand move,
        MoveBattleInfo? info = null)
    {
        var (position, rotation) = GetDefaultCharacterPos(member, setStartPos);
        move.handle = member.handle;
        move.pos = position;
        move.rotate = rotation;
        move.battleInfo = info;
        move.Until = null;
        Show(type, move);
    }

    /// <summary>Places everybody at once.</summary>
    /// <param name="checkAttributeStartPos">The leader and the boss stand where the area begins for them.</param>
    public void SetCharacterDefaultPos(bool checkAttributeStartPos)
    {
        foreach (var member in teamManager.Members())
            SetDefaultCharacterPos(member, checkAttributeStartPos && member.attribute is InTeamAttribute.Leader or InTeamAttribute.Boss,
                CharacterProxyEventType.SetPosCharacter, moves.Need(0));
    }

    /// <summary>All walk back to their places, together: whoever sends them waits for each of the moves.</summary>
    void MoveCharacterDefaultPos(DTBattleButtonType inputButton)
    {
        var next = actionGaugeManager.ExpectNextTurn();
        var info = new MoveBattleInfo(priorButton != DTBattleButtonType.None, inputButton, IsAutoPlay, next, teamManager.GetTeamType(next),
            Actor, updateCommonValue.turnCharacterTeamType);
        moving = 0;
        foreach (var member in teamManager.Members())
            if (member.IsFront)
                SetDefaultCharacterPos(member, setStartPos: false, CharacterProxyEventType.MovePosCharacter, moves.Need(moving++), info);
    }

    void SetCharacterColliderSize(float size)
    {
        foreach (var member in teamManager.Members())
            Show(CharacterProxyEventType.ColliderSizeSet, new EventMessageData(member.handle.Id, doubleValue: size));
    }

    readonly CharaPlayShowStateCommand playing = new();

    /// <summary>Tells who takes part in what comes; the others may fade.</summary>
    /// <param name="players">None for everybody.</param>
    internal void ShowPlaying(List<ObjectHandle>? players = null)
    {
        playing.showStateList.Clear();
        foreach (var member in teamManager.Members())
            playing.showStateList.Add(new(member.handle, players?.Contains(member.handle) ?? true));
        Show(CharacterProxyEventType.SetCharaPlayShowState, playing);
    }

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
        if (IsReachable(TargetHandle))
            return;
        TargetHandle = default;
        foreach (var enemy in teamManager.Members(TeamType.Enemy))
            if (!TargetHandle.Valid && IsReachable(enemy.handle))
                TargetHandle = enemy.handle;
    }
}
