/*
 * Turns battle events into orders for the character proxies. One Handle acts at once on a bare
 * handle; the other picks by command class and event type, and returns either null or a routine
 * that the caller has to run to its end. A skill starts in BeginSkill, which leaves targets and
 * places on the proxy for later steps such as the camera and MakeRoom. Walks, exchanges, falls and
 * boss entrances are routines that poll proxy or scene state. The retireList is shared between the
 * steps: it is cleared when a skill or its result begins and read by the waits for the fallen.
 */
using System.Collections;
using System.Numerics;
using static Qov.dtbattle.CharacterProxyEventType;

namespace Qov.dtbattle;

// What the battle asks of its figures. Commands that take time answer with a routine; the battle waits for its end.
public partial class CharacterProxyManager
{
    const float TurnEndSec = 0.5f;

    public void Handle(CharacterProxyEventType type, in EventMessageData data)
    {
        // The handle's id travels in longValue, so it has to fit an int. A handle without a proxy
        // is passed over by the null checks below.
        var handle = new ObjectHandle { Id = (int)data.longValue };
        switch (type)
        {
            case ResurectionAction: GetCharacterProxy(handle)?.OnResurection(); break;
            case ResumeDownAction: GetCharacterProxy(handle)?.OnResumeDown(); break;
            case CharaBuffClear: GetCharacterProxy(handle)?.SetDitherValue(1, 0); break;
            case ShowCharaRoot or HideCharaRoot: Scenes.FindObject(GameConst.CharacterRootName)?.Active = type == ShowCharaRoot; break;
        }
    }

    /// <summary>Null for what is done at once.</summary>
    public IEnumerator? Handle(CharacterProxyEventType type, CustomEventMessageData command)
    {
        // Stays null for a command that names no character or one without a proxy; the guards
        // below rely on this.
        var proxy = command is BattleCharacterBaseCommand { handle: var handle } ? GetCharacterProxy(handle) : null;
        // The first matching arm wins. A play command whose proxy exists always goes to Play, so
        // the TurnEndSetup arm sees only those without one.
        switch (command)
        {
            case CharacterShowCommand show: Show(type, show); break;
            case CharacterMoveCommand move when proxy is not null: return Move(type, proxy, move);
            case CharacterChangeCommand { targetCharacterInfo: { } left, reserveCharacterInfo: { } came } change: return Change(left, came, change.changeType);
            case SpSkillPauseCommand pause: Each(other => other.SetSpSkillPause(pause.pauseFlag)); break;
            // While time stands still, stop.handle alone is left unpaused; with enable false the
            // pause is lifted from all, whatever the handle.
            case TimeStopModeCommand stop: Each(other => other.SetBeginTimeStopPause(stop.enable && other.Handle != stop.handle)); break;
            case BattleCharacterPlayCommand play when proxy is not null: return Play(type, proxy, play);
            case BattleCharacterPlayCommand when type == TurnEndSetup: ClearRetireList(); break;
            case BattleCharacterBaseCommand when type == CharacterProxyEventType.DisposeCharacter && proxy is not null: DisposeCharacter(proxy.Handle); break;
            case BattleCharacterBaseCommand when type == DeadCharacter && proxy is { visibleFlag: true }:
                proxy.OnDeadDisappear();
                proxy.SetVisibility(false);
                break;
            // The array is a snapshot, so the list may be cleared or grow while the routine is
            // still waiting.
            case BattleCharacterBaseCommand when type == WaitAllCharacterRetired: return WaitRetired(retireList.ToArray());
            // Who isn't on the list gets null, and the battle goes on without waiting.
            case BattleCharacterBaseCommand when type == WaitCharacterRetired && proxy is not null && retireList.Contains(proxy.Handle): return WaitRetired(proxy.Handle);
            case BattleCharacterBaseCommand when type == BossIntroduce && proxy is not null: return Introduce(proxy);
        }
        return null;
    }

    IEnumerator? Play(CharacterProxyEventType type, CharacterProxy proxy, BattleCharacterPlayCommand command)
    {
        // The meaning of intValue depends on the event: the appeal type in SkillActSetup, a
        // DTCameraMode in ChangeCamera, an amount of health in TurnEndCharacters. An amount of 0
        // or less gives no routine and so no pause.
        switch (type)
        {
            case SkillActSetup: BeginSkill(proxy, command); break;
            case MoveSkillActCharacter or ActCharacter: return Act(proxy, command);
            case ActCharacterDirect: proxy.RequestChangeActionSetDirect(command.hashString, command.intValue, command.pairHandle, [command.targetHandle]); break;
            case ActResultCharacters:
                ClearRetireList();
                proxy.OnEndDamageDraw();
                break;
            case TurnEndCharacters when command.intValue > 0: return EndTurn(proxy, command);
            case ChangeCamera when (DTCameraMode)command.intValue == DTCameraMode.Overview: CameraManager.Instance.Look(proxy.CurrentSkillTargetList, [proxy.Handle]); break;
            case ChangeCamera: SetForcusCamera(); break;
        }
        return null;
    }

    void BeginSkill(CharacterProxy proxy, BattleCharacterPlayCommand command)
    {
        // Without a battle or results nothing is touched, not even the retireList.
        if (BattleProxy.BattleManager is not { } battle || command.skillResultList is not { } results)
            return;
        ClearRetireList();
        proxy.BeginSkill(battle, results, GetTargetList(proxy.Handle, results));
        proxy.CurrentSkillAppealType = (DTSkillAppealType)command.intValue;
        proxy.SetSkillTargetPos(command.intValue2 == (int)BoolType.True, command.floatValue, command.floatValue2);
        proxy.SetBeginTimeStopPause(false);
        // Copied after the setup calls, so the partner takes what they have left on the actor and
        // not the values of an earlier skill.
        if (GetCharacterProxy(proxy.Fighter?.PairHandle ?? default) is { } pair)
            (pair.CurrentTargetPosition, pair.CurrentMoveTargetPosition, pair.CurrentSkillTargetList) = (proxy.CurrentTargetPosition, proxy.CurrentMoveTargetPosition, proxy.CurrentSkillTargetList);
        // Comes last because it reads the actor's move target and target list.
        MakeRoom(proxy);
    }

    /// <summary>Who stands where somebody comes steps aside.</summary>
    void MakeRoom(CharacterProxy actor)
    {
        const float Room = 0.9f;
        // Left alone are the actor, his targets, and whoever is hidden, retired, already stepping
        // aside or not of the Default attribute. The distance counts height too: a model 0.8 away
        // from the spot moves, one at exactly 0.9 stays.
        foreach (var other in Proxies)
            if (other != actor && other is { visibleFlag: true, Retired: false, EscapeMoveFlag: false, Attribute: CharacterAttribute.Default } && !actor.CurrentSkillTargetList.Contains(other.Handle)
                && GetObject(other.Handle, ObjectType.Character) is { } model && Vector3.Distance(model.Position, actor.CurrentMoveTargetPosition) < Room)
                other.StartEscapeAction(actor.CurrentMoveTargetPosition);
    }

    /// <summary>
    /// As an iterator it does nothing until it is first advanced; even the action is requested only
    /// then.
    /// </summary>
    static IEnumerator Act(CharacterProxy proxy, BattleCharacterPlayCommand command)
    {
        proxy.HandleActionSetCommand(command);
        yield return Wait.While(() => proxy.RequestedActionSetRunning, $"{proxy.CharacterId} to end {command.hashString}");
    }

    /// <summary>What poison and the like do at the end of a turn.</summary>
    IEnumerator EndTurn(CharacterProxy proxy, BattleCharacterPlayCommand change)
    {
        SetForcusCamera();
        // An intValue2 of 1 marks healing, whose amount is drawn negated: 50 goes out as -50 for a
        // heal and as 50 for damage. Without a battle the number is left out, but the reaction
        // below still plays.
        if (BattleProxy.BattleManager is { } battle)
            if (change.intValue2 == 1)
                new CharacterUIController(battle).OnHealDrawOnly(proxy.Handle, -change.intValue);
            else
                new CharacterUIController(battle).OnDamageDrawOnly(proxy.Handle, change.intValue);
        // Death goes first, so a dead fighter falls whichever kind of change it was. A survivor
        // who was healed plays no reaction.
        if (proxy.Fighter is { IsDeadForActor: true })
            proxy.StartPlayDead(AttackReactionType.DIE_DOWN);
        else if (change.intValue2 != 1)
            proxy.StartPlayDamage(AttackReactionType.DamageSmall);
        yield return Wait.Seconds(TurnEndSec);
    }

    // Places

    IEnumerator? Move(CharacterProxyEventType type, CharacterProxy proxy, CharacterMoveCommand command)
    {
        // Placing sets the model at once and skips the checks below, so it also works for hidden,
        // paused or dead figures.
        if (type == SetPosCharacter)
        {
            (proxy.StartPosition, proxy.StartRotation) = (command.pos, command.rotate);
            proxy.GetCharacterObject()?.SetPose(command.pos, command.rotate);
            return null;
        }
        (proxy.StartPosition, proxy.StartRotation) = (command.pos, command.rotate);
        // The start place is already stored here, so a figure that doesn't walk still knows its
        // new one while its model stays put. StaysForNextTurn holds when the same character acts
        // twice running, the next button isn't Assist, and it is an enemy's turn or a player's
        // with a command queued or auto battle on.
        if (proxy.IsPause(false) || !proxy.visibleFlag || proxy.Fighter is { IsDeadForActor: true } || (type == MovePosCharacter && command.battleInfo is { } info && StaysForNextTurn(info)))
            return null;
        return Walk(proxy, type == MovePosCharacter ? GameConst.BattleDtMachPosActionName : command.isOut ? GameConst.BattleDtSwitchOutActionName : GameConst.BattleDtSwitchInActionName, command.pos, command.rotate);
    }

    IEnumerator Walk(CharacterProxy proxy, HashString actionSet, Vector3 position, Quaternion rotation)
    {
        (proxy.CurrentMoveTargetPosition, proxy.CurrentMoveTargetRotate) = (position, rotation);
        // Without a move to make, the walk and the wait are skipped and the pose is simply set.
        if (proxy.IsCurrentTargetMove)
        {
            SetForcusCamera();
            proxy.RequestChangeActionSet(actionSet, 0, default, [], targetPosition: position);
            // A pause ends the wait as well, so a frozen figure can't hold up the battle.
            yield return Wait.While(() => proxy.RequestedActionSetRunning && !proxy.IsPause(true), $"{proxy.CharacterId} to reach its place");
        }
        // Puts the model exactly on its place, wherever the action or a pause left it.
        proxy.GetCharacterObject()?.SetPose(position, rotation);
        if (proxy.IsCurrentTargetMove || proxy.CurrentActionSetId == actionSet)
            proxy.RequestChangeActionSet(GameConst.BattleIdleActionName, 0, default, [proxy.Handle]);
    }

    /// <summary>Who acts again at once doesn't walk back first.</summary>
    public static bool StaysForNextTurn(MoveBattleInfo info) =>
        info.CurrentTurnCharaHandle == info.PreTurnCharaHandle && info.NextCommandInputButton != DTBattleButtonType.Assist
        && (info.PreTurnCharacterTeamType == TeamType.Player ? info.HasNextCommand || info.IsAutoBattle : info.PreTurnCharacterTeamType == TeamType.Enemy);

    /// <summary>One leaves, the other takes his place.</summary>
    IEnumerator Change(TeamCharacterInfo left, TeamCharacterInfo came, CharacterChangeType type)
    {
        // Both need a proxy; if either is missing, the routine ends before anything has changed.
        if (GetCharacterProxy(left.handle) is not { } leaving || GetCharacterProxy(came.handle) is not { } coming)
            yield break;
        (coming.StartPosition, coming.StartRotation) = (leaving.StartPosition, leaving.StartRotation);
        var reserve = GetTeamAreaPosition(0, left.teamType);
        if (type == CharacterChangeType.Dead)
        {
            // A fallen figure that is still visible is given time to retire before it vanishes; a
            // hidden one isn't waited for.
            if (leaving.visibleFlag)
                yield return WaitRetired(leaving.Handle);
            leaving.OnDeadDisappear();
            leaving.SetVisibility(false);
        }
        else
        {
            // There is no wait here, so the one who leaves walks out while the other walks in.
            leaving.CurrentMoveTargetPosition = reserve;
            leaving.RequestChangeActionSet(GameConst.BattleDtSwitchOutActionName, 0, default, [], targetPosition: reserve);
        }
        // Moved to the reserve place before being shown, or the newcomer would appear for a moment
        // where he last stood.
        coming.GetCharacterObject()?.SetPose(reserve, coming.StartRotation);
        coming.SetVisibility(true);
        yield return Walk(coming, GameConst.BattleDtSwitchInActionName, coming.StartPosition, coming.StartRotation);
        // Only now is a living leaver hidden, after the newcomer's walk; he then goes back to idle
        // for his next entrance.
        leaving.SetVisibility(false);
        leaving.RequestChangeActionSet(GameConst.BattleIdleActionName, 0, default, [leaving.Handle]);
    }

    IEnumerator WaitRetired(params ObjectHandle[] handles)
    {
        // Waiting one by one takes no longer than the slowest, as those already down pass at once.
        // A handle whose proxy is gone counts as fallen, so a disposed figure can't block the
        // wait.
        foreach (var handle in handles)
            yield return Wait.Until(() => GetCharacterProxy(handle) is not { Retired: false }, "somebody to fall");
    }

    /// <summary>A boss shows himself.</summary>
    IEnumerator Introduce(CharacterProxy boss)
    {
        CameraManager.Instance.Look([boss.Handle], []);
        boss.RequestChangeActionSet(GameConst.BattleBossSpawnActionName, 0, default, [boss.Handle]);
        // BossCut has to be up before this is reached; otherwise the wait is over at once and the
        // boss goes straight to idle.
        yield return Wait.While(static () => GameSceneSetManager.Instance.HasSceneSet(ShownBattleSceneController.BossCut), "the boss's name");
        boss.OnActionIdle();
        SetForcusCamera();
    }

    // Who is seen

    void Show(CharacterProxyEventType type, CharacterShowCommand command)
    {
        // The handle has two meanings: for CharaShow it is the one to show or hide, for the other
        // events it is the one to leave out.
        if (type == CharaShow)
            GetCharacterProxy(command.handle)?.SetVisibility(command.show);
        else
            Each(proxy =>
            {
                // An attribute of None filters nobody; any other limits the change to proxies of
                // that attribute.
                if (proxy.Handle == command.handle || (command.targetAttribute != CharacterAttribute.None && proxy.Attribute != command.targetAttribute) || proxy.GetCharacterObject() is not { } model)
                    return;
                // Acts on the model itself and not through the proxy's SetVisibility. A pop takes
                // no value, so command.show doesn't matter there.
                if (type == AllCharaShowPush)
                    model.PushVisibility(command.show);
                else if (type == AllCharaShowPop)
                    model.PopVisibility();
                else
                    model.SetVisibility(command.show);
            });
    }

    /// <summary>Both teams in the picture.</summary>
    public void SetForcusCamera() => CameraManager.Instance.Focus(Front(TeamType.Enemy), Front(TeamType.Player));
}
