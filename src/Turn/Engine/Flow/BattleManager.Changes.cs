using System.Collections;

namespace Qov.dtbattle;

/// <summary>Who falls, who comes in for him, and how a battle goes on after it was lost.</summary>
public partial class BattleManager
{
    public bool IsTeamAllDead(TeamType teamType) => GetAliveCharacterNum(teamType) == 0;

    /// <param name="position">None counts everybody.</param>
    public int GetAliveCharacterNum(TeamType teamType, FormationPositionType position = FormationPositionType.None)
    {
        int count = 0;
        foreach (var member in teamManager.GetTeamInfo(teamType).characterList)
            if ((position == FormationPositionType.None || member.TeamCharacterState.FormationPositionType == position)
                && GetCharacter(member.handle) is { IsDead: false })
                count++;
        return count;
    }

    public int GetAliveBackCharacterNum(TeamType teamType) => GetAliveCharacterNum(teamType, FormationPositionType.Back);

    public Character? GetAliveBackCharacer(TeamType teamType)
    {
        foreach (var member in teamManager.GetTeamInfo(teamType).characterList)
            if (member.TeamCharacterState.FormationPositionType == FormationPositionType.Back
                && GetCharacter(member.handle) is { IsDead: false } character)
                return character;
        return null;
    }

    /// <summary>Somebody of the team to show at the end, alive if one is.</summary>
    ObjectHandle GetAliveTeamCharacter(TeamType teamType)
    {
        var team = teamManager.GetTeamInfo(teamType).characterList;
        foreach (var member in team)
            if (member.IsFront && GetCharacter(member.handle) is { IsDead: false })
                return member.handle;
        return team is [var first, ..] ? first.handle : default;
    }

    // What is told again and again while somebody comes in for another
    readonly BattleCharacterBaseCommand retiring = new(), gone = new();
    readonly CharacterChangeCommand change = new(), cancelling = new();

    internal IOperation WaitAllDeadCharacterRetired() => ShowAndWait(CharacterProxyEventType.WaitAllCharacterRetired, retiring);

    /// <summary>Somebody who stands in front fell in these parts of the turn, and time goes on: another comes, or he is gone.</summary>
    bool IsAnyToReplace(DTBattleOnTurnMainPhaseType phases)
    {
        if (!timeActionManager.IsTimeAction(TimeActionType.TimeStop))
            foreach (var member in teamManager.Members())
                if (member.IsFront && GetCharacter(member.handle) is { IsDead: true } fallen && (fallen.DeadTiming & phases) != 0
                    && (GetAliveBackCharacterNum(member.teamType) > 0 || member.enemyInfo is { disappear: BoolType.False }))
                    return true;
        return false;
    }

    /// <summary>The reserve takes the places of those who fell in these parts of the turn.</summary>
    IEnumerable WaitDeadCharacterChanged(Given<DTBattleOnTurnMainPhaseType> given)
    {
        var phases = given.Value;
        for (var team = TeamType.Player; team <= TeamType.Enemy; team++)
        {
            if (team == TeamType.Enemy && battleState == BattleState.OverKill)
                continue;
            int reserves = GetAliveBackCharacterNum(team);
            foreach (var member in teamManager.GetTeamInfo(team).characterList)
            {
                if (!member.IsFront || GetCharacter(member.handle) is not { IsDead: true } fallen || (fallen.DeadTiming & phases) == 0)
                    continue;
                CurrentMode = Mode.ChangeChara;
                if (reserves-- > 0)
                    yield return changing.With((member.handle, team, false));
                else if (member.enemyInfo is { disappear: BoolType.False })
                {
                    gone.handle = member.handle;
                    Show(CharacterProxyEventType.DeadCharacter, gone);
                }
            }
        }
    }

    /// <summary>The first of the living reserve comes in for a member; without one nothing happens.</summary>
    /// <param name="given">Who leaves, and whether the other takes over his turn; otherwise he waits for one of his own.</param>
    IEnumerable ChangeChara(Given<(ObjectHandle Left, TeamType Team, bool TakesTurn)> given)
    {
        var (target, teamType, takesTurn) = given.Value;
        var team = teamManager.GetTeamInfo(teamType);
        if (GetAliveBackCharacer(teamType) is not { Member: { } came } || team.GetTeamCharacterInfo(target) is not { } left
            || GetCharacter(target) is not { } leaving)
            yield break;
        bool isFirst = !came.TeamCharacterState.CameUp;
        TeamInfo.ChangeCharacter(left, came);
        if (!takesTurn)
            actionGaugeManager.InitGaugeValue(came.handle, isFirst && came.enemyInfo is { fastStrike: true });
        change.changeType = leaving.IsDead ? CharacterChangeType.Dead : CharacterChangeType.Normal;
        change.targetCharacterInfo = left;
        change.reserveCharacterInfo = came;
        change.introduces = isFirst && came.attribute == InTeamAttribute.Boss;
        yield return ShowAndWait(CharacterProxyEventType.ChangeCharacter, change);
        SetActor(came.handle);
        if (takesTurn)
            actionGaugeManager.SwapActionGaugeInfo(target, came.handle);
        yield return ShowAndWait(CharacterProxyEventType.TimeSkipCansel, cancelling);
    }

    public void Retire()
    {
        nextSceneControllType = NextSceneControllType.Retired;
        battleLogManager.AddLog(BattleLogType.BattleRetired, Actor);
    }

    public void Continue()
    {
        nextSceneControllType = NextSceneControllType.Stay;
        battleLogManager.AddLog(BattleLogType.BattleContinue, Actor);
    }

    /// <summary>The scenes do this next, whatever the turn is at.</summary>
    public void ForceBattleEnd(NextSceneControllType sceneControllType)
    {
        nextSceneControllType = sceneControllType;
        ShowHud(BattleUIEventType.ForceCancelInputWait);
        continueBattleUpdate = false;
    }

    /// <summary>The player has paid to go on: his team stands up, and acts first.</summary>
    internal void TakeUpAgain()
    {
        battleState = BattleState.Normal;
        timeStopManager.DirectEndTimeStop(true);
        timeSkipManager.DirectEndTimeSkip(true);
        foreach (var member in teamManager.Members())
            GetCharacter(member.handle)?.Affects.EraceBuff(DTBuffEraceType.ZENDRITH_TYPE);
        foreach (var member in teamManager.Members(TeamType.Player, includeAssist: true))
            ReviveForContinue(member);
        foreach (var member in teamManager.Members(TeamType.Enemy))
            actionGaugeManager.InitGaugeValue(member.handle, fastStrike: false);
        battleJudgeManager.Continue();
        reversalManager.Continue(teamManager.GetTeamInfo(TeamType.Player).GetTeamCharacterInfo(InTeamAttribute.Leader)?.handle ?? default);
    }

    IEnumerator ContinueRevive()
    {
        TakeUpAgain();
        SetAutoMode(AutoMode.Off);
        var rises = teamManager.Members(TeamType.Player).Select(member => ShowAndWait(CharacterProxyEventType.ActCharacter,
            CharacterManager.CreateActionSetCommand(member.handle, GameConst.BattleGetUpActionName, 0).command)).ToList();
        foreach (var rise in rises) // all at once
            yield return rise;
        MoveCharacterDefaultPos(DTBattleButtonType.None);
        for (int i = 0; i < moving; i++)
            yield return moves[i];
        backupData.Save(this, forceAreaStartSave: true);
    }

    void ReviveForContinue(TeamCharacterInfo member)
    {
        GetCharacter(member.handle)?.Status.Recover();
        Presentation.Resurrect(member.handle);
        actionGaugeManager.SetGaugeValue(member.handle, 100);
        member.TeamCharacterState.DeadTiming = DTBattleDeadTiming.Alive;
    }

    /// <summary>Turns the battle back to where the area began.</summary>
    void Calmivorn()
    {
        backupData.LoadCalmivorn(this);
        reversalManager.Resume(calmivor: true);
        timeActionManager.SetActionTypes(TimeActionType.TimeReturn);
        characterManager.SetOverkillStun(false);
        foreach (var enemy in teamManager.Members(TeamType.Enemy))
            if (enemy.TeamCharacterState.DeadTiming == DTBattleDeadTiming.OverkillDead)
                enemy.TeamCharacterState.DeadTiming = DTBattleDeadTiming.NormalDead;
    }

    void CalmivornEnd()
    {
        SetCharacterDefaultPos(checkAttributeStartPos: false);
        chainManager.Clear();
        reversalManager.ResetPost();
        UpdateReversalUI();
        UpdateReversalTextUI();
        ShowHud(BattleUIEventType.OverkillUpdate);
        if (battleState != BattleState.OverKill)
            return;
        battleState = BattleState.Result;
        foreach (var enemy in teamManager.Members(TeamType.Enemy))
            Show(CharacterProxyEventType.ResumeDownAction, enemy.handle);
    }

    /// <summary>Whom to show at the end. Whoever answered an attack last may have won on the other's turn.</summary>
    public (ObjectHandle winner, ObjectHandle loser) GetWinLoseCharaHandle(bool isWin)
    {
        var (own, other) = isWin ? (TeamType.Player, TeamType.Enemy) : (TeamType.Enemy, TeamType.Player);
        if (updateCommonValue.turnCharacterTeamType == own)
            return (Actor, GetAliveTeamCharacter(other));
        return (LastCounterActionHandle.Valid ? LastCounterActionHandle : GetAliveTeamCharacter(own), Actor);
    }
}
