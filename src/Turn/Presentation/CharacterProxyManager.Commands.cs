/*
 * Carries out the battle's events and commands on the figures. One Handle overload acts on an
 * event at once; the other sorts command objects, passes those meant for playing to Play, and
 * answers with a routine where the battle has to wait. Shorter waits are hung on the command
 * itself through Until. A skill runs from BeginSkill, which sets targets, light and room to pass,
 * through the action commands to ActResultCharacters, which undoes the light and clears the retire
 * list. Changing places, retiring and introducing a boss are routines that can hand over to one
 * another.
 */
using System.Collections;
using System.Numerics;
using static Qov.dtbattle.CharacterProxyEventType;

namespace Qov.dtbattle;

// What the battle asks of its figures. Commands that take time answer with a routine; the battle waits for its end.
public partial class CharacterProxyManager
{
    /// <summary>So long somebody may fall.</summary>
    const double LongestFall = 30;

    /// <summary>Shows the numbers of those who have no figure.</summary>
    CharacterUIController? unseen;

    public void Handle(CharacterProxyEventType type, in EventMessageData data)
    {
        var proxy = GetCharacterProxy(data.Handle);
        bool flag = data.longValue2 == 1;
        switch (type)
        {
            case ResurectionAction: proxy?.OnResurection(); break;
            case ResumeDownAction: proxy?.OnResumeDown(); break;
            case MyPageTouch: proxy?.MyPageTouch = true; break;
            // A radius of zero or less matches no case, so the capsule keeps the one it has.
            case ColliderSizeSet when data.doubleValue > 0:
                proxy?.GetCharacterObject()?.Get<CapsuleShape>()?.Radius = (float)data.doubleValue;
                break;
            case CharaBuffReflesh: proxy?.OnBuffAbnormalityReflesh(outPlay: true, resume: false); break;
            case CharaAllBuffReflesh: Each(static other => other.OnBuffAbnormalityReflesh(outPlay: true, resume: false)); break;
            case CharaPrepareBuffReflesh: proxy?.OnBuffAbnormalityReflesh(outPlay: flag, resume: false); break;
            case CharaBuffClear:
                proxy?.ClearAbnormalityIdle(outPlay: flag);
                proxy?.ClearCounter(outPlay: flag);
                proxy?.SetDitherValue(1, 0);
                break;
            case ShowCharaRoot or HideCharaRoot: PauseManager.Instance.ActiveCharacterRoot(type == ShowCharaRoot); break;
        }
    }

    /// <summary>Null for what is done at once, and for what the command itself waits for.</summary>
    public IEnumerator? Handle(CharacterProxyEventType type, CustomEventMessageData command)
    {
        // Stays null when the command names nobody or the named one has no figure. Cases that ask
        // for a figure are then passed over, so a move without one ends in HandleMode.
        var proxy = command is BattleCharacterBaseCommand { handle: var handle } ? GetCharacterProxy(handle) : null;
        switch (command)
        {
            case CharacterLoadCommand stage: return HandleStage(type, stage);
            case CharacterShowCommand show: Show(type, show); break;
            case CharaPlayShowStateCommand { showStateList: var states }:
                // Figures give way only while somebody in the list plays. With A playing and B
                // not, B gives way; if nobody plays, each listed figure is told to stop giving
                // way.
                bool isAnyActing = states.Exists(static state => state.play);
                foreach (var (who, plays) in states)
                    GetCharacterProxy(who)?.SetGivesWay(isAnyActing && !plays);
                break;
            case CommandSelectCharacterCommand select: proxy?.SetTargetRing(select.enableFlag); break;
            case CharacterMoveCommand move when proxy is not null: Move(type, proxy, move); break;
            case CharacterChangeCommand { targetCharacterInfo: { } left, reserveCharacterInfo: { } came } change:
                return changing.With((left, came, change));
            case BattleCharacterPlayCommand play when proxy is not null: return Play(type, proxy, play);
            // The case before takes each play command that has a figure, so this one and the next
            // two are reached only without one. Their order matters: placed higher, they would
            // take commands away from Play.
            case BattleCharacterPlayCommand { skillResultList: { } results } when type == SkillActSetup: BeginUnseen(results); break;
            case BattleCharacterPlayCommand when type == ActResultCharacters: EndUnseen(); break;
            case BattleCharacterPlayCommand when type == TurnEndSetup: ClearRetireList(); break;
            case ScriptCameraCommand shots: CameraManager.Instance.SetScriptCameraEnable(shots.Enables); break;
            // Written with the enum's name because this class also has a method DisposeCharacter,
            // which the short name would find first.
            case BattleCharacterBaseCommand when type == CharacterProxyEventType.DisposeCharacter && proxy is not null:
                DisposeCharacter(proxy.Handle);
                break;
            case BattleCharacterBaseCommand when type == DeadCharacter && proxy is { visibleFlag: true }:
                proxy.OnDeadDisappear();
                proxy.SetVisibility(false);
                break;
            case BattleCharacterBaseCommand when type == WaitAllCharacterRetired: return retiring.With(retireList);
            case BattleCharacterBaseCommand when type == WaitCharacterRetired && proxy is not null && retireList.Contains(proxy.Handle):
                return retiring.With(proxy.Self);
            case BattleCharacterBaseCommand when type == BossIntroduce && proxy is not null: return Introduce(proxy);
            case BattleCharacterBaseCommand when type == BossIntroduceSkip && proxy is not null: EndIntroduction(proxy); break;
            default: HandleMode(type, command, proxy); break;
        }
        return null;
    }

    IEnumerator? Play(CharacterProxyEventType type, CharacterProxy proxy, BattleCharacterPlayCommand command)
    {
        // False once all enemies are dead and no further area follows. The turn end cases then
        // don't match, so neither the camera nor the figure does anything more for that turn.
        bool goesOn = HasNextArea || !IsEnemyAllDead;
        switch (command)
        {
            case SkillSetupCommand skill: BeginSkill(proxy, skill); break;
            case ActionSetCommand act when type == MoveSkillActCharacter: return approaching.With((proxy, act));
            // Cases are tried from the top, so the event type decides before the action's name,
            // and that before the helper's role. An assisting figure sent with
            // MoveSkillActCharacter therefore runs MoveAndAct and not Help.
            case ActionSetCommand act when type == ActCharacterDirect:
                proxy.RequestChangeActionSetDirect(act.ActionSet, act.Entry, act.pairHandle, SelfOf(act.targetHandle));
                break;
            case ActionSetCommand act when act.ActionSet == GameConst.BattleDtFocusActionName:
                proxy.HandleActionSetCommand(act); // he stands ready for as long as the player thinks
                break;
            case ActionSetCommand act when proxy.SubAttribute == CharacterSubAttribute.Assist: return helping.With((proxy, act));
            case ActionSetCommand act:
                proxy.HandleActionSetCommand(act);
                // Set after the action has been handed over. No routine is returned here; the
                // command carries the condition for its own end.
                act.Until = proxy.UntilActed();
                break;
            case CameraChangeCommand camera: ChangeCameraMode(camera.Mode, camera.Interpolation, camera.Number, proxy); break;
            case TurnEndCommand end when goesOn:
                SetForcusCamera();
                return proxy.FeelTurnEnd(end);
            case { hashString: var buff } when type == TurnEndBuffActCharacters && goesOn:
                SetForcusCamera();
                return proxy.ShowBuff(buff);
            case not null when type == ActResultCharacters:
                ClearRetireList();
                // Takes back what BeginSkill switched on, so the darkness and the weapons don't
                // last into the next action.
                CameraManager.Instance.Effects.IsRoomDark = CameraManager.Instance.SeesWeapons = false;
                proxy.OnEndDamageDraw();
                command.Until = proxy.UntilFelt;
                break;
        }
        return null;
    }

    static bool HasNextArea => Battle is { battleSceneController.IsEnableProcessNextArea: true };

    // A skill

    void BeginSkill(CharacterProxy proxy, SkillSetupCommand command)
    {
        // Without a battle or results nothing is touched, and the figure keeps the state of its
        // previous skill.
        if (Battle is not { } battle || command.skillResultList is not { } results)
            return;
        ClearRetireList();
        FinishTargetHandle = default;
        proxy.BeginSkill(battle, results, GetTargetList(proxy, results));
        proxy.CurrentSkillAppealType = command.Appeal;
        // One special result among several is enough to darken the room, and one that isn't a
        // combo is enough to show weapons. An empty list leaves both off.
        CameraManager.Instance.Effects.IsRoomDark = results.Exists(static result => result.skillType == SkillType.SKILL_TYPE_SPECIAL);
        CameraManager.Instance.SeesWeapons = results.Exists(static result => result.skillType != SkillType.SKILL_TYPE_COMBO);
        proxy.SetSkillTargetPos(command.Moves, command.RangeMin, command.RangeMax);
        if (proxy.SubAttribute == CharacterSubAttribute.Assist)
            proxy.StartAssist(command.RangeMin, command.RangeMax);
        proxy.UpdateChargeCountEffect(command.Charge, chargeMask: false);
        proxy.SetBeginTimeStopPause(false);
        // The partner gets the same target positions and target list, so that both act towards the
        // same place. This must come after the actor's own values are set, or the partner would
        // receive those of the skill before.
        if (proxy.Attribute == CharacterAttribute.Default && GetCharacterProxy(proxy.Fighter?.PairHandle ?? default) is { } pair)
        {
            pair.CurrentTargetPosition = proxy.CurrentTargetPosition;
            pair.CurrentMoveTargetPosition = proxy.CurrentMoveTargetPosition;
            pair.CurrentSkillTargetList = proxy.CurrentSkillTargetList;
            pair.SetBeginTimeStopPause(false);
        }
        // Comes last because the check reads the actor's target list and the place he moves to.
        UpdateEscapeCheck(proxy, allEscape: true);
    }

    /// <summary>Who stands where somebody passes or comes to steps aside.</summary>
    /// <returns>True if one of them did; then the others wait for the next call.</returns>
    public bool UpdateEscapeCheck(CharacterProxy actor, bool allEscape)
    {
        const float Room = 0.9f;
        if (actor.GetCharacterObject() is not { Position: var here })
            return false;
        foreach (var other in Proxies)
        {
            // Targets of the skill never step aside, since the actor is coming for them; nor does
            // he make way for himself.
            if (other == actor || !other.CanStepAside || actor.CurrentSkillTargetList.Contains(other.Handle)
                || GetObject(other.Handle, ObjectType.Character) is not { } model)
                continue;
            // The actor's present place is tested first, then his destination. Somebody out of
            // reach of the actor but 0.7 from the destination steps aside from the destination; at
            // 1.2 he stays. If both apply, he avoids the actor.
            bool isPassed = Vector3.Distance(model.Position, here) <= CharacterProxy.EscapeWay;
            if (!isPassed && Vector3.Distance(model.Position, actor.CurrentMoveTargetPosition) > Room)
                continue;
            other.StartEscapeAction(isPassed ? here : actor.CurrentMoveTargetPosition);
            if (!allEscape)
                return true;
        }
        return false;
    }

    // What takes time begins anew each time, and takes no memory

    readonly Steps<(IEnumerator Play, CustomEventMessageData Command, int Use)> completing;
    readonly Steps<(CharacterProxy Who, ActionSetCommand Command)> approaching, helping;
    readonly Steps<(TeamCharacterInfo Left, TeamCharacterInfo Came, CharacterChangeCommand Command)> changing;
    readonly Steps<List<ObjectHandle>> retiring;

    /// <summary>
    /// Built here and not at the fields, because a field initializer can't refer to instance
    /// methods such as Change and WaitRetired.
    /// </summary>
    public CharacterProxyManager()
    {
        const int AtOnce = 4;
        completing = new(Complete, AtOnce);
        approaching = new(MoveAndAct);
        helping = new(Help);
        changing = new(Change);
        retiring = new(WaitRetired, AtOnce);
    }

    /// <summary>
    /// MoveSkillFlag is raised before the action is handed over and lowered when the figure has
    /// acted. A helper is sent back to idle here, as Help doesn't run for him on this path.
    /// </summary>
    static IEnumerable MoveAndAct(Given<(CharacterProxy Who, ActionSetCommand Command)> given)
    {
        var (proxy, command) = given.Value;
        proxy.MoveSkillFlag = true;
        proxy.HandleActionSetCommand(command);
        yield return proxy.UntilActed();
        proxy.MoveSkillFlag = false;
        if (proxy.SubAttribute == CharacterSubAttribute.Assist)
            proxy.OnActionIdle();
    }

    /// <summary>He leaves as he came.</summary>
    static IEnumerable Help(Given<(CharacterProxy Who, ActionSetCommand Command)> given)
    {
        var (proxy, command) = given.Value;
        proxy.HandleActionSetCommand(command);
        yield return proxy.UntilActed();
        proxy.OnActionIdle();
    }

    /// <summary>
    /// Called when a skill is set up for somebody without a figure. The controller is kept until
    /// EndUnseen, and a new skill replaces it.
    /// </summary>
    void BeginUnseen(List<SkillResultInfo> results)
    {
        if (Battle is { } battle)
            (unseen = new(battle)).Init(results);
    }

    void EndUnseen()
    {
        // Goes through a copy, so the loop stays valid if ending an effect changes the targets.
        // With no controller the list is empty and nothing happens.
        foreach (var target in unseen?.Targets.ToList() ?? [])
            unseen?.OnEndActiveSkillEffect(target);
        unseen = null;
    }

    // Places

    static void Move(CharacterProxyEventType type, CharacterProxy proxy, CharacterMoveCommand command)
    {
        // Stored before any return below, so the place is right even for somebody who is hidden,
        // dead or paused. Change hands these values on to whoever replaces him.
        proxy.StartPosition = command.pos;
        proxy.StartRotation = command.rotate;
        if (type == SetPosCharacter)
        {
            proxy.GetCharacterObject()?.SetPose(command.pos, command.rotate);
            return;
        }
        bool matches = type == MovePosCharacter;
        if (matches)
            proxy.DismissStopped();
        bool stays = matches && command.battleInfo is { } info && StaysForNextTurn(info);
        // Returning here leaves Until unset, so the command gets no walk to wait for.
        if (stays || proxy.IsPause(false) || !proxy.visibleFlag || proxy.Fighter is { IsDeadForActor: true })
            return;
        var actionSet = command.isOut ? GameConst.BattleDtSwitchOutActionName : GameConst.BattleDtSwitchInActionName;
        // For MovePosCharacter isOut has no say: the matching action is used either way. For other
        // types it chooses between switching out and switching in.
        command.Until = proxy.WalkToPlace(matches ? GameConst.BattleDtMachPosActionName : actionSet);
    }

    /// <summary>Who acts again at once doesn't walk back first.</summary>
    public static bool StaysForNextTurn(MoveBattleInfo info)
    {
        // An enemy counts as decided at once, the player's side only with a command waiting or in
        // automatic battle. If the same player figure is next but has neither, the answer is false
        // and he walks back; a next command of Assist also gives false.
        bool isDecided = info.PreTurnCharacterTeamType switch
        {
            TeamType.Player => info.HasNextCommand || info.IsAutoBattle,
            TeamType.Enemy => true,
            _ => false,
        };
        bool isSame = info.CurrentTurnCharaHandle == info.PreTurnCharaHandle;
        return isSame && isDecided && info.NextCommandInputButton != DTBattleButtonType.Assist;
    }

    /// <summary>One leaves, the other takes his place. A boss who comes for the first time is introduced.</summary>
    IEnumerable Change(Given<(TeamCharacterInfo Left, TeamCharacterInfo Came, CharacterChangeCommand Command)> given)
    {
        var (left, came, command) = given.Value;
        // If either has no figure, the change ends before anything has been altered.
        if (GetCharacterProxy(left.handle) is not { } leaving || GetCharacterProxy(came.handle) is not { } coming)
            yield break;
        // The newcomer takes over place and direction before the ways part, because both the
        // introduction and the walk in use them.
        coming.StartPosition = leaving.StartPosition;
        coming.StartRotation = leaving.StartRotation;
        var reserve = GetTeamAreaPosition(0, left.teamType);
        if (command.changeType == CharacterChangeType.Dead)
        {
            // A defeated figure is waited for until he has fallen, then hidden. Otherwise the
            // leaving one starts for the reserve place and isn't waited for, so he walks out while
            // the other walks in.
            if (leaving.visibleFlag)
                yield return retiring.With(leaving.Self);
            leaving.OnDeadDisappear();
            leaving.SetVisibility(false);
        }
        else
        {
            leaving.CurrentMoveTargetPosition = reserve;
            leaving.RequestChangeActionSet(GameConst.BattleDtSwitchOutActionName, 0, default, CharacterProxy.Nobody,
                targetPosition: reserve);
        }
        // An introduced newcomer is put straight on his place instead of walking in. ShowAlone and
        // ShowTogether enclose the scene with the same handle, and the reversal effect is off for
        // just as long.
        if (command.introduces && Battle is { battleSceneController: ShownBattleSceneController scenes, reversalManager: var reversal })
        {
            leaving.SetVisibility(false);
            coming.GetCharacterObject()?.SetPose(coming.StartPosition, coming.StartRotation);
            coming.SetVisibility(true);
            ShowAlone(came.handle);
            reversal.SetEffectDraw(false);
            yield return scenes.IntroduceAlone(came);
            reversal.SetEffectDraw(true);
            ShowTogether(came.handle);
            yield break;
        }
        coming.GetCharacterObject()?.SetPose(reserve, coming.StartRotation);
        coming.SetVisibility(true);
        yield return coming.WalkToPlace(GameConst.BattleDtSwitchInActionName);
        // Hidden only after the newcomer has arrived, so the one leaving can be seen walking off;
        // he is put back to idle when out of sight.
        leaving.SetVisibility(false);
        leaving.RequestChangeActionSet(GameConst.BattleIdleActionName, 0, default, leaving.Self);
    }

    /// <param name="given">Those who are in the list by now.</param>
    IEnumerable WaitRetired(Given<List<ObjectHandle>> given)
    {
        var handles = given.Value;
        // Fixed at the start, so those who join the list during the wait aren't waited for. The
        // index is still checked against the current length, because the list may be cleared
        // meanwhile.
        int count = handles.Count;
        // One deadline for all, not one for each. If the first falls after 4 seconds and the
        // second never does, the wait ends at 30, and a third who still stands gets no extra time.
        double end = Clock.Time + LongestFall;
        for (int i = 0; i < count; i++)
            while (i < handles.Count && GetCharacterProxy(handles[i]) is { Retired: false } && Clock.Time < end)
                yield return null;
        // Whoever still stands after the deadline is logged and marked as retired, so that he
        // can't hold up the battle. A handle without a figure counts as done.
        for (int i = 0; i < count && i < handles.Count; i++)
            if (GetCharacterProxy(handles[i]) is { Retired: false } standing)
            {
                Log.Error($"{standing.CharacterId} was defeated and didn't fall");
                standing.SetRetire();
            }
    }

    // A boss shows himself

    IEnumerator Introduce(CharacterProxy boss)
    {
        // The shot and the pose start together, and the name follows half a second later. The
        // routine then waits until the scene set with the name is gone before it gives the camera
        // back.
        CameraManager.Instance.PlayShot(CameraManager.BossShotId, boss.Handle);
        boss.RequestChangeActionSet(GameConst.BattleBossSpawnActionName, 0, default, boss.Self);
        yield return Wait.Seconds(BossPoseSec);
        string name = boss.Fighter?.Member?.statueInfo.name ?? "";
        Battle?.ShowHud(BattleUIEventType.BossCutStart, new BattleUICutCommand { showNameLabel = name });
        yield return Wait.While(static () => GameSceneSetManager.Instance.HasSceneSet(ShownBattleSceneController.BossCut),
            "the boss's name");
        EndIntroduction(boss);
    }

    const double BossPoseSec = 0.5;

    /// <summary>
    /// Shared by the routine's normal end and by BossIntroduceSkip, so both leave the boss idle and
    /// both teams in the picture.
    /// </summary>
    void EndIntroduction(CharacterProxy boss)
    {
        boss.OnActionIdle();
        SetForcusCamera();
    }

    // Who is seen

    void Show(CharacterProxyEventType type, CharacterShowCommand command)
    {
        // The handle has opposite meanings: for CharaShow it names the one figure concerned, for
        // the other types the one to be left out.
        if (type == CharaShow)
            GetCharacterProxy(command.handle)?.SetVisibility(command.show);
        else
            for (int i = Proxies.Count - 1; i >= 0; i--)
                Show(Proxies[i], type, command);
    }

    static void Show(CharacterProxy proxy, CharacterProxyEventType type, CharacterShowCommand command)
    {
        // None as the attribute means everybody; any other value restricts the command to figures
        // of that attribute.
        bool isMeant = command.targetAttribute == CharacterAttribute.None || proxy.Attribute == command.targetAttribute;
        if (!isMeant || proxy.Handle == command.handle || proxy.GetCharacterObject() is not { } model)
            return;
        // Push and pop keep the earlier visibility underneath, whereas the last branch sets it
        // outright. Each push therefore needs its pop on the same figure.
        if (type == AllCharaShowPush)
            model.PushVisibility(command.show);
        else if (type == AllCharaShowPop)
            model.PopVisibility();
        else
            model.SetVisibility(command.show, command.notEffectDraw);
    }

    /// <summary>A statue announces its special skill: nobody else is in the picture.</summary>
    public void ShowAlone(ObjectHandle handle)
    {
        alone.handle = handle;
        Show(AllCharaShowPush, alone);
    }

    /// <summary>
    /// Must follow ShowAlone with the same handle. ShowAlone(A) pushes on B and C; ShowTogether(B)
    /// would pop A and C, leaving B with a push too many.
    /// </summary>
    public void ShowTogether(ObjectHandle handle)
    {
        alone.handle = handle;
        Show(AllCharaShowPop, alone);
    }

    /// <summary>
    /// One command object reused by both calls, with only the handle changed. Its show value is
    /// never set here, and its attribute limits it to Default figures.
    /// </summary>
    readonly CharacterShowCommand alone = new() { targetAttribute = CharacterAttribute.Default };
}
