using System.Collections;

namespace Qov.dtbattle;

// The phases of a turn, in their order.
public partial class BattleManager
{
    /// <summary>What a turn carries from phase to phase.</summary>
    struct Turn
    {
        public DTBattleButtonType Button;

        /// <summary>Whose command it was: another may have taken his place meanwhile.</summary>
        public Character Fighter;
        public BattleCommandList Commands;

        /// <summary>How long he rests for it.</summary>
        public int Rest;

        /// <summary>Somebody may come in for who has fallen.</summary>
        public bool CanReplace;
    }

    /// <summary>The one that is played: each begins as a new one.</summary>
    Turn turn;

    /// <returns>False if nobody can act.</returns>
    bool FindActor()
    {
        CurrentMode = Mode.BattleUpdateInit;
        nextSceneControllType = NextSceneControllType.Stay;
        updateCommonValue = default;
        timeActionManager.ResetOnUpdate();
        ShowPlaying();
        UpdateBattleState(DTBattleOnTurnMainPhaseType.None, enableCheckResult: false);

        SetActor(actionGaugeManager.NextReadyTurn());
        turn = new() { Button = priorHandle.Valid && priorHandle == Actor ? priorButton : DTBattleButtonType.None };
        ClearPrior();
        if (GetCharacter(Actor) is not { } actor)
            return false;
        if (turn.Button != DTBattleButtonType.None)
            UpdateDefaultTarget();
        UpdateCurrentActCharacterUI(updateCommonValue.turnCharacterTeamType, Actor, default);
        battleLogManager.AddLog(BattleLogType.TurnUpdate, Judge().JudgeState == JudgeState.InJudge ? 0 : 1);
        actor.OnTurnPrepare();
        UpdateTurnStartBattleUI();
        characterManager.UpdateChargeCountEffect();
        return true;
    }

    /// <summary>The player's, unless he has chosen ahead or a mind does it for him.</summary>
    IEnumerable ChooseCommand()
    {
        while (turn.Button == DTBattleButtonType.None)
        {
            var input = CheckEnableSkillInput(Actor);
            if (input == EnableInputType.Disable)
                break;
            if (input == EnableInputType.CancelOrReserveOnly)
            {
                turn.Button = DTBattleButtonType.Cancel;
                break;
            }
            yield return asking.GetEnumerator();
            if (turn.Button != DTBattleButtonType.UnitChange)
                continue;
            // Who comes in takes over the turn, and chooses for himself.
            SetBattleUIMode(ShowMode.SkillErase);
            yield return changing.With((Actor, TeamType.Player, true));
            turn.Button = DTBattleButtonType.None;
        }
        TakeCommand();
    }

    readonly BattleUIInputCommand input = new();

    IEnumerable AskPlayer()
    {
        CurrentMode = Mode.PlayerInputWait;
        InputPlayerHandle = Actor;
        BeginInput(Actor);
        input.Begin(Actor, press);
        ShowHud(BattleUIEventType.WaitCommand, input);
        while (!input.IsEventComplete)
            yield return null;
        EndInput(Actor);
    }

    /// <summary>It counts: from here on all that it does is settled.</summary>
    void TakeCommand()
    {
        var actor = turn.Fighter = GetCharacter(Actor)!;
        CurrentMode = Mode.TurnBegin;
        actor.OnTurnBegin();
        turn.Commands = characterManager.GetNextPlayCommand(Actor, TargetHandle, turn.Button)!;
        turn.Button = actor.LastBattleButtonType;
        turn.Rest = actor.GetSkillWait(turn.Button);
        UpdateOrderUI(Actor, turn.Button);
        characterManager.UpdateChargeCountEffect();
        UpdateCurrentActCharacterUI(updateCommonValue.turnCharacterTeamType, Actor, actor.ActionTargetHandle);
        HideTeamAffinityUI(TeamType.Enemy);
    }

    /// <summary>The skill itself, and who falls by it.</summary>
    IEnumerable Act()
    {
        if (turn.Button == DTBattleButtonType.Cancel)
        {
            CurrentMode = Mode.WaitIdleAction;
            PlayAtRest(Actor, GameConst.BattleIdleActionName);
        }
        if (turn.Button is DTBattleButtonType.Cancel or DTBattleButtonType.UnitChange)
            SetBattleUIMode(ShowMode.SkillErase);
        else
        {
            UpdateChainUI();
            LookAhead(actionGaugeManager.ExpectAfterNextTurn(Actor, turn.Rest), turn.Button);
            CurrentMode = Mode.PlaySkill;
            for (bool isOver = turn.Commands.PlayCommandList(CommandType.Skill, this); !isOver; isOver = turn.Commands.GoOn(this))
                yield return null;
        }

        actionGaugeManager.NextTurn(Actor, turn.Rest, processActionGauge: !timeActionManager.IsTimeAction(TimeActionType.TimeReturn));
        turn.CanReplace = battleState != BattleState.Result || battleSceneController.IsEnableProcessNextArea;
        yield return Retirements(Mode.JudgeAndDeadPlay_Skill);
        if (turn.Button == DTBattleButtonType.UnitChange || (turn.Fighter.UniqueAttribute & DTTurnMainUniqueAttribute.UnitChange) != 0)
        {
            CurrentMode = Mode.ChangeChara;
            yield return changing.With((Actor, updateCommonValue.turnCharacterTeamType, false));
        }
    }

    /// <summary>What the skill leaves behind, and what it is answered with.</summary>
    IEnumerable ShowResults()
    {
        yield return PlayPhase(CommandType.SkillResult, Mode.SkillResult, Mode.JudgeAndDeadPlay_SkillResult);
        Presentation.OnHitsShown(this, turn.Fighter);
        if (turn.CanReplace && IsAnyToReplace(InAction))
            yield return replacing.With(InAction);
        yield return PlayPhase(CommandType.Counter, Mode.CounterSkill, Mode.JudgeAndDeadPlay_Counter);
        yield return PlayPhase(CommandType.CounterResult, Mode.CounterResult, Mode.JudgeAndDeadPlay_CounterResult);
        yield return PlayPhase(CommandType.InvalidAtk, Mode.GorvemnileInvalidAtk, Mode.GorvemnileInvalidAtk);
        ShowPlaying(); // nobody gives way any more
    }

    /// <summary>Whoever has stopped or skipped time has one turn less of it.</summary>
    IEnumerable LetTimeGoOn()
    {
        CurrentMode = Mode.TimeStop;
        timeStopManager.NextTurn(Actor);
        timeSkipManager.NextTurn(Actor);
        if (battleState == BattleState.Result)
        {
            timeStopManager.DirectEndTimeStop(true);
            timeSkipManager.DirectEndTimeSkip(true);
        }
        yield return Retirements(Mode.JudgeAndDeadPlay_TimeStop);
        if (battleState == BattleState.Result)
            yield break;
        CurrentMode = Mode.WaitCharacterDefaultPos;
        MoveCharacterDefaultPos(priorButton != DTBattleButtonType.None ? priorButton : turn.Button);
        for (int i = 0; i < moving; i++)
            yield return moves[i];
    }

    /// <summary>What lasts counts down, the fallen are replaced, and the next turn may begin.</summary>
    IEnumerable EndTurn()
    {
        yield return PlayPhase(CommandType.TurnEnd, Mode.TurnEnd, Mode.JudgeAndDeadPlay_TurnEnd);
        timeStopManager.OnDead(Actor);
        timeSkipManager.OnDead(Actor);
        if (turn.CanReplace && IsAnyToReplace(InTurn))
            yield return replacing.With(InTurn);
        if (reversalManager.NextTurn(Actor))
            UpdateReversalUI();
        yield return Retirements(Mode.JudgeAndDeadPlay_TimeStop);

        characterManager.UpdateCharacterAffect(updateAI: true);
        characterManager.UpdateDeadEraceAllBuff();
        characterManager.UpdateUIAfter();
        CurrentMode = Mode.BattleUpdateEnd;
        StopChainWait();
        SetBattleUIMode(ShowMode.SkillErase);
        var log = battleLogManager.GetCurrentTurnLogList().battleLogList;
        for (int i = 0; i < log.Count; i++)
            if (log[i].logType == BattleLogType.Dead && teamManager.GetTeamType(log[i].handle) == TeamType.Enemy)
                battleLogManager.AddLog(BattleLogType.GetEnemyDropItem, log[i].handle, log[i].targetHandle);
        battleJudgeManager.NextTurn();
    }

    /// <summary>There is nothing to wait for: most phases end in the frame in which they begin, and need no routine.</summary>
    static readonly IOperation nothing = new BattlePlayCommand { IsEventComplete = true };

    /// <returns>What to wait for.</returns>
    object PlayPhase(CommandType phase, Mode mode, Mode retirements)
    {
        CurrentMode = mode;
        return turn.Commands.PlayCommandList(phase, this) ? Retirements(retirements) : finishing.With(retirements);
    }

    IEnumerable Finish(Given<Mode> given)
    {
        var retirements = given.Value;
        while (!turn.Commands.GoOn(this))
            yield return null;
        yield return Retirements(retirements);
    }

    IOperation Retirements(Mode mode)
    {
        CurrentMode = mode;
        return Presentation.IsWaitRetired ? WaitAllDeadCharacterRetired() : nothing;
    }
}
