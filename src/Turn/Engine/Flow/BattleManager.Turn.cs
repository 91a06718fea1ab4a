using System.Collections;

namespace Qov.dtbattle;

public partial class BattleManager
{
    const DTBattleOnTurnMainPhaseType InAction = DTBattleOnTurnMainPhaseType.Main | DTBattleOnTurnMainPhaseType.Sub;

    enum EnableInputType { Disable, Enable, CancelOrReserveOnly }

    /// <summary>The command that the player has chosen ahead, and for whom.</summary>
    ObjectHandle priorHandle;
    DTBattleButtonType priorButton = DTBattleButtonType.None;
    IOperation? chainInputWait;
    BattleUIInputCommand? priorInput;

    /// <summary>The player may choose the next command while this turn is still played.</summary>
    public bool IsPriorInputWait { get; private set; }

    void ClearPrior() => (priorHandle, priorButton) = (default, DTBattleButtonType.None);

    void SetActor(ObjectHandle handle) => updateCommonValue = new(handle, teamManager.GetTeamType(handle));

    IEnumerator OnBattleUpdate()
    {
        CurrentMode = Mode.BattleUpdateInit;
        nextSceneControllType = NextSceneControllType.Stay;
        updateCommonValue = default;
        timeActionManager.ResetOnUpdate();
        ShowPlaying(static _ => true);
        UpdateBattleState(DTBattleOnTurnMainPhaseType.None, enableCheckResult: false);

        SetActor(actionGaugeManager.NextReadyTurn());
        var button = priorHandle.Valid && priorHandle == Actor ? priorButton : DTBattleButtonType.None;
        ClearPrior();
        if (GetCharacter(Actor) is not { } actor)
        {
            yield return null; // nobody can act: time may change that
            yield break;
        }
        if (button != DTBattleButtonType.None)
            UpdateDefaultTarget();
        UpdateCurrentActCharacterUI(updateCommonValue.turnCharacterTeamType, Actor, default);
        battleLogManager.AddLog(BattleLogType.TurnUpdate, Judge().JudgeState == JudgeState.InJudge ? 0 : 1);
        actor.OnTurnPrepare();
        UpdateTurnStartBattleUI();
        characterManager.UpdateChargeCountEffect();

        while (button == DTBattleButtonType.None)
        {
            var input = CheckEnableSkillInput(Actor);
            if (input == EnableInputType.Disable)
                break;
            if (input == EnableInputType.CancelOrReserveOnly)
            {
                button = DTBattleButtonType.Cancel;
                break;
            }
            CurrentMode = Mode.PlayerInputWait;
            InputPlayerHandle = Actor;
            BeginInput(Actor);
            var command = new BattleUIInputCommand { handle = Actor, touchCallbackFunc = pressed => button = pressed };
            ShowHud(BattleUIEventType.WaitCommand, command);
            yield return Completion(command);
            EndInput(Actor);
            if (button != DTBattleButtonType.UnitChange)
                continue;
            // Who comes in takes over the turn, and chooses for himself.
            SetBattleUIMode(ShowMode.SkillErase);
            yield return ChangeChara(Actor, TeamType.Player, initInCharaActionGauge: false, (left, came) =>
            {
                SetActor(came);
                actionGaugeManager.SwapActionGaugeInfo(left, came);
            });
            button = DTBattleButtonType.None;
        }
        actor = GetCharacter(Actor)!;

        CurrentMode = Mode.TurnBegin;
        actor.OnTurnBegin();
        var commands = characterManager.GetNextPlayCommand(Actor, TargetHandle, button)!;
        button = actor.LastBattleButtonType;
        int wait = actor.GetSkillWait(button);
        UpdateOrderUI(Actor, button);
        characterManager.UpdateChargeCountEffect();
        UpdateCurrentActCharacterUI(updateCommonValue.turnCharacterTeamType, Actor, actor.ActionTargetHandle);
        HideTeamAffinityUI(TeamType.Enemy);

        if (button == DTBattleButtonType.Cancel)
        {
            CurrentMode = Mode.WaitIdleAction;
            Play(CharacterManager.CreateActionSetCommand(Actor, GameConst.BattleIdleActionName, 0));
        }
        if (button is DTBattleButtonType.Cancel or DTBattleButtonType.UnitChange)
            SetBattleUIMode(ShowMode.SkillErase);
        else
        {
            UpdateChainUI();
            LookAhead(actionGaugeManager.ExpectAfterNextTurn(Actor, wait), button);
            CurrentMode = Mode.PlaySkill;
            yield return commands.PlayCommandList(CommandType.Skill, this);
        }

        actionGaugeManager.NextTurn(Actor, wait, processActionGauge: !timeActionManager.IsTimeAction(TimeActionType.TimeReturn));
        bool canReplace = battleState != BattleState.Result || battleSceneController.IsEnableProcessNextArea;
        yield return Retirements(Mode.JudgeAndDeadPlay_Skill);
        if (button == DTBattleButtonType.UnitChange || (actor.UniqueAttribute & DTTurnMainUniqueAttribute.UnitChange) != 0)
        {
            CurrentMode = Mode.ChangeChara;
            yield return ChangeChara(Actor, updateCommonValue.turnCharacterTeamType, initInCharaActionGauge: true, (_, came) =>
                SetActor(came));
        }
        yield return PlayPhase(commands, CommandType.SkillResult, Mode.SkillResult, Mode.JudgeAndDeadPlay_SkillResult);
        Presentation.OnHitsShown(this, actor);
        if (canReplace)
            yield return WaitDeadCharacterChanged(InAction);
        yield return PlayPhase(commands, CommandType.Counter, Mode.CounterSkill, Mode.JudgeAndDeadPlay_Counter);
        yield return PlayPhase(commands, CommandType.CounterResult, Mode.CounterResult, Mode.JudgeAndDeadPlay_CounterResult);
        CurrentMode = Mode.GorvemnileInvalidAtk;
        yield return commands.PlayCommandList(CommandType.InvalidAtk, this);

        CurrentMode = Mode.TimeStop;
        timeStopManager.NextTurn(Actor);
        timeSkipManager.NextTurn(Actor);
        if (battleState == BattleState.Result)
        {
            timeStopManager.DirectEndTimeStop(true);
            timeSkipManager.DirectEndTimeSkip(true);
        }
        yield return Retirements(Mode.JudgeAndDeadPlay_TimeStop);
        if (battleState != BattleState.Result)
        {
            CurrentMode = Mode.WaitCharacterDefaultPos;
            yield return MoveCharacterDefaultPos(priorButton != DTBattleButtonType.None ? priorButton : button);
        }
        yield return PlayPhase(commands, CommandType.TurnEnd, Mode.TurnEnd, Mode.JudgeAndDeadPlay_TurnEnd);
        timeStopManager.OnDead(Actor);
        timeSkipManager.OnDead(Actor);
        if (canReplace)
            yield return WaitDeadCharacterChanged(InAction | DTBattleOnTurnMainPhaseType.Counter_After | DTBattleOnTurnMainPhaseType.End);
        if (reversalManager.NextTurn(Actor))
            UpdateReversalUI();
        yield return Retirements(Mode.JudgeAndDeadPlay_TimeStop);

        characterManager.UpdateCharacterAffect(updateAI: true);
        characterManager.UpdateDeadEraceAllBuff();
        characterManager.UpdateUIAfter();
        CurrentMode = Mode.BattleUpdateEnd;
        StopChainWait();
        SetBattleUIMode(ShowMode.SkillErase);
        foreach (var entry in battleLogManager.GetCurrentTurnLogList().battleLogList.FindAll(static entry =>
            entry.logType == BattleLogType.Dead))
            if (teamManager.GetTeamType(entry.handle) == TeamType.Enemy)
                battleLogManager.AddLog(BattleLogType.GetEnemyDropItem, entry.handle, entry.targetHandle);
        battleJudgeManager.NextTurn();
    }

    IEnumerator PlayPhase(BattleCommandList commands, CommandType phase, Mode mode, Mode retirements)
    {
        CurrentMode = mode;
        if (commands.IsExecPlayCommandList(phase))
            yield return commands.PlayCommandList(phase, this);
        yield return Retirements(retirements);
    }

    IEnumerator Retirements(Mode mode)
    {
        CurrentMode = mode;
        if (Presentation.IsWaitRetired)
            yield return WaitAllDeadCharacterRetired();
    }

    internal void Play(BattleCharacterPlayCommandInfo info) => Show(info.eventType, info.command);

    internal void OnSkillCategoryBeforeCallback(DTBattleButtonType button, CommandResultType result)
    {
        if (button is not (DTBattleButtonType.Cancel or DTBattleButtonType.UnitChange) && (result & CommandResultType.Acted) != 0)
            chainManager.UpdateChain(Actor, updateCommonValue.turnCharacterTeamType, countered: (result & CommandResultType.Counter) != 0);
    }

    EnableInputType CheckEnableSkillInput(ObjectHandle handle)
    {
        if (teamManager.GetTeamType(handle) != TeamType.Player || IsAutoPlay || battleState == BattleState.Result)
            return EnableInputType.Disable;
        return CheckEnableSkillButton(handle) ? EnableInputType.Enable : EnableInputType.CancelOrReserveOnly;
    }

    public bool CheckEnableSkillButton(ObjectHandle handle)
    {
        for (var button = DTBattleButtonType.Attack; button <= DTBattleButtonType.Assist; button++)
            if (GetCharacter(handle)?.CanUseSkill(button, true, false) == true)
                return true;
        return false;
    }

    /// <summary>While one of the team acts, the player may choose for the next.</summary>
    void LookAhead(ObjectHandle next, DTBattleButtonType button)
    {
        if (host is not null && battleState != BattleState.Result && timeStopManager.GetTimeStopTurn(next) != 1
            && updateCommonValue.turnCharacterTeamType == TeamType.Player && CheckEnableSkillInput(next) == EnableInputType.Enable)
        {
            priorHandle = next;
            chainInputWait = StartBeside(PriorInputWait(Actor, button));
        }
        else
            SetBattleUIMode(ShowMode.SkillErase);
    }

    IEnumerator PriorInputWait(ObjectHandle current, DTBattleButtonType button)
    {
        IsPriorInputWait = true;
        SetBattleUIMode(ShowMode.ShowAll);
        UpdateBattleUISkillButtonInfo(priorHandle);
        UpdateActionStatueName(priorHandle);
        UpdateReversalUI();
        priorInput = new() { handle = priorHandle, touchCallbackFunc = pressed => priorButton = pressed };
        ShowHud(BattleUIEventType.WaitCommand, priorInput);
        yield return Completion(priorInput);
        SetBattleUIMode(ShowMode.SkillErase);
        UpdateOrderUI(current, button, priorHandle, priorButton);
        IsPriorInputWait = false;
    }

    /// <summary>What was chosen before the stop stays chosen.</summary>
    void StopChainWait()
    {
        if (chainInputWait is Routine routine && !routine.IsDone)
        {
            ShowHud(BattleUIEventType.ForceCancelInputWait);
            routine.Stop();
        }
        chainInputWait = null;
        IsPriorInputWait = false;
    }
}
