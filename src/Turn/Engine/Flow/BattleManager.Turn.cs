using System.Collections;

namespace Qov.dtbattle;

public partial class BattleManager
{
    const DTBattleOnTurnMainPhaseType InAction = DTBattleOnTurnMainPhaseType.Main | DTBattleOnTurnMainPhaseType.Sub,
        InTurn = InAction | DTBattleOnTurnMainPhaseType.Counter_After | DTBattleOnTurnMainPhaseType.End;

    enum EnableInputType { Disable, Enable, CancelOrReserveOnly }

    /// <summary>The command that the player has chosen ahead, and for whom.</summary>
    ObjectHandle priorHandle;
    DTBattleButtonType priorButton = DTBattleButtonType.None;
    Routine chainInputWait;
    readonly BattleUIInputCommand priorInput = new();

    /// <summary>The player may choose the next command while this turn is still played.</summary>
    public bool IsPriorInputWait { get; private set; }

    void ClearPrior()
    {
        priorHandle = default;
        priorButton = DTBattleButtonType.None;
    }

    void SetActor(ObjectHandle handle) => updateCommonValue = new(handle, teamManager.GetTeamType(handle));

    /// <summary>A turn, from who has it to when the next one may begin.</summary>
    IEnumerable OnBattleUpdate()
    {
        if (!FindActor())
        {
            yield return null; // nobody can act: time may change that
            yield break;
        }
        // All are steps of this one routine: a battle that is given up, or a turn that fails, ends in the middle of any.
        foreach (var phase in phases)
            foreach (object? wait in phase)
                yield return wait;
    }

    // What turns are written in: they begin anew each time, and take no memory

    IEnumerable turns = null!, asking = null!, ending = null!;
    IEnumerable[] phases = null!;
    Steps<Mode> finishing = null!;
    Steps<DTBattleOnTurnMainPhaseType> replacing = null!;
    Steps<(ObjectHandle Left, TeamType Team, bool TakesTurn)> changing = null!;
    Steps<(ObjectHandle Current, DTBattleButtonType Button)> choosingAhead = null!;

    void WriteTurns()
    {
        turns = OnBattleUpdate();
        phases = [ChooseCommand(), Act(), ShowResults(), LetTimeGoOn(), EndTurn()];
        asking = AskPlayer();
        ending = OnBattleLateUpdate();
        finishing = new(Finish);
        replacing = new(WaitDeadCharacterChanged);
        changing = new(ChangeChara);
        choosingAhead = new(PriorInputWait);
        for (int i = 0; i < MostInBattle; i++)
            moves.Need(i);
        press = pressed => turn.Button = pressed;
        pressAhead = pressed => priorButton = pressed;
    }

    Action<DTBattleButtonType> press = null!, pressAhead = null!;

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
            chainInputWait = StartBeside(choosingAhead.With((Actor, button)));
        }
        else
            SetBattleUIMode(ShowMode.SkillErase);
    }

    IEnumerable PriorInputWait(Given<(ObjectHandle Current, DTBattleButtonType Button)> given)
    {
        var (current, button) = given.Value;
        IsPriorInputWait = true;
        SetBattleUIMode(ShowMode.ShowAll);
        UpdateBattleUISkillButtonInfo(priorHandle);
        UpdateActionStatueName(priorHandle);
        UpdateReversalUI();
        priorInput.Begin(priorHandle, pressAhead);
        ShowHud(BattleUIEventType.WaitCommand, priorInput);
        while (!priorInput.IsEventComplete)
            yield return null;
        SetBattleUIMode(ShowMode.SkillErase);
        UpdateOrderUI(current, button, priorHandle, priorButton);
        IsPriorInputWait = false;
    }

    /// <summary>What was chosen before the stop stays chosen.</summary>
    void StopChainWait()
    {
        if (!chainInputWait.IsDone)
        {
            ShowHud(BattleUIEventType.ForceCancelInputWait);
            chainInputWait.Stop();
        }
        IsPriorInputWait = false;
    }
}
