/*
 * Keeps the time skips of a battle and answers who skips time against whom. StartTimeSkip adds an
 * entry or lengthens a running one, NextTurnPrepare counts it down, and EndWhere is the common way
 * to end those that match a condition. Ended entries only become inactive; DirectEndTimeSkip and
 * Init empty the list and give the entries back to the stock. The look is left to
 * TimeSkipEffectManager, which is stopped with the last active skip unless it runs on seconds of
 * its own.
 */
namespace Qov.dtbattle;

/// <summary>One time skip, counted in turns of the one who skips.</summary>
public sealed class TimeSkipInfo
{
    public ObjectHandle charaHandle { get; set; }
    public ObjectHandle charaSubHandle { get; set; }
    public TeamType teamType { get; set; }
    public int turn { get; set; }
    public bool active { get; set; }

    public void Begin(ObjectHandle handle, ObjectHandle subHandle, TeamType team, int turns)
    {
        charaHandle = handle;
        charaSubHandle = subHandle;
        teamType = team;
        turn = turns;
        // Keeps active in step with the turns: a skip that begins with none is never active.
        active = turns > 0;
    }

    public void End()
    {
        turn = 0;
        active = false;
    }
}

/// <summary>While a team skips time, whatever the other one does comes to nothing, and nobody there chooses for himself.</summary>
public sealed class TimeSkipManager
{
    internal BattleManager battle = null!;

    /// <summary>
    /// Entries are used again. Begin sets all five properties, so nothing of an earlier skip is
    /// left in them.
    /// </summary>
    readonly Stock<TimeSkipInfo> spare = new(4);

    /// <summary>Those that have run out stay until all are ended.</summary>
    public List<TimeSkipInfo> activeTimeSkipInfos { get; set; } = new(4);

    /// <summary>Who may choose for himself all the same: nobody so far, but saved battles have the list.</summary>
    public List<ObjectHandle> timeSkipSkillCharaHandleList { get; set; } = [];

    /// <summary>
    /// Made on first use, because battle is set only after construction and an initializer would
    /// pass on null.
    /// </summary>
    internal TimeSkipEffectManager timeSkipEffectManager => field ??= new(battle);

    /// <summary>
    /// Counts ended entries too, so it can be true while no skip is active.
    /// </summary>
    public bool TimeSkipRunning => activeTimeSkipInfos.Count > 0;
    public bool TimeSkipTurnRunning => activeTimeSkipInfos.Exists(static skip => skip.turn > 0);

    public void Init()
    {
        Clear();
        timeSkipEffectManager.Init();
    }

    void Clear()
    {
        timeSkipSkillCharaHandleList.Clear();
        // Entries go back to the stock before the list forgets them; whoever keeps a reference
        // beyond this may see it turn into another skip.
        foreach (var skip in activeTimeSkipInfos)
            spare.Return(skip);
        activeTimeSkipInfos.Clear();
    }

    public bool StartTimeSkip(ObjectHandle charaHandle, int turn)
    {
        // Refused as well while a living character in front of the opposing team has the affect
        // that GetTimeKeeper looks for.
        if (turn == 0 || charaHandle.Invalid || IsTimeSkipCanselEnemyTeam(charaHandle))
            return false;
        foreach (var running in activeTimeSkipInfos)
            if (running is { active: true, turn: > 0 } && running.charaHandle == charaHandle)
            {
                // One character has one running entry: with 2 turns left, 3 more make 5.
                running.turn += turn;
                return true;
            }
        var begun = spare.Take();
        // The pair's handle lets IsTimeSkipCharacter recognise both; without a pair it stays
        // default.
        var pair = battle.GetCharacter(charaHandle)?.PairHandle ?? default;
        begun.Begin(charaHandle, pair, battle.teamManager.GetTeamType(charaHandle), turn);
        activeTimeSkipInfos.Add(begun);
        battle.timeActionManager.Update();
        return true;
    }

    /// <summary>Somebody's turn begins: it counts for his own skips.</summary>
    public void NextTurnPrepare(ObjectHandle charaHandle)
    {
        if (TimeSkipRunning)
            CountTurn(charaHandle);
    }

    /// <summary>
    /// The decrement stands last in the condition, so only the actor's own skips lose a turn: 2
    /// becomes 1 and goes on, 1 becomes 0 and ends. Skips of the dead end at anybody's turn.
    /// </summary>
    void CountTurn(ObjectHandle charaHandle) => EndWhere(charaHandle, static (skips, skip, actor) =>
        skips.IsOrphaned(skip) || (skip.charaHandle == actor && skip.turn > 0 && --skip.turn == 0));

    /// <summary>
    /// Counts nothing, as NextTurnPrepare has done that; it only ends the skips of those who died
    /// meanwhile.
    /// </summary>
    public void NextTurn(ObjectHandle charaHandle)
    {
        if (TimeSkipRunning)
            EndWhere(charaHandle, static (skips, skip, _) => skips.IsOrphaned(skip));
    }

    public void OnDead(ObjectHandle charaHandle)
    {
        // The death is looked up again, so a call for a character who is alive or not found ends
        // nothing.
        if (TimeSkipRunning && battle.GetCharacter(charaHandle) is { IsDead: true })
            ClearTimeSkipCharacter(charaHandle);
    }

    /// <summary>
    /// A character who can't be found does not count as dead, and his skip goes on.
    /// </summary>
    bool IsOrphaned(TimeSkipInfo skip) => skip.turn > 0 && battle.GetCharacter(skip.charaHandle) is { IsDead: true };

    bool IsAnyActive => activeTimeSkipInfos.Exists(static skip => skip.active);

    /// <param name="what">What the question is about.</param>
    bool EndWhere<T>(T what, Func<TimeSkipManager, TimeSkipInfo, T, bool> isOver)
    {
        bool ended = false;
        // Entries are changed but not removed here, since removing one would break the loop over
        // the list.
        foreach (var skip in activeTimeSkipInfos)
            if (skip.active && isOver(this, skip, what))
            {
                skip.End();
                ended = true;
            }
        // The look belongs to all skips together: with two active, ending one leaves it on. A look
        // with its own seconds is left to Update.
        if (ended && timeSkipEffectManager is { EnableFlag: true, StopTimeFlag: false }
            && !IsAnyActive)
            timeSkipEffectManager.Stop();
        return ended;
    }

    public void DirectEndTimeSkip(bool outPlay)
    {
        if (!TimeSkipRunning)
            return;
        // The list is emptied first, so that TimeSkipRunning is already false for whatever is
        // called next. Here the look stops even if it has seconds left.
        Clear();
        battle.Presentation.EndColorCorrection();
        battle.timeActionManager.Update();
        timeSkipEffectManager.Stop();
    }

    public void ClearTimeSkipTeam(ObjectHandle charaHandle)
    {
        // Goes by where the skipper stands now and not by the team noted in the skip: he must be
        // found in the team, in front, and not as its assist. Skips of members at the back go on.
        if (EndWhere(battle.teamManager.GetTeamInfo(charaHandle), static (_, skip, team) =>
            team.GetTeamCharacterInfo(skip.charaHandle) is { IsFront: true, attribute: not InTeamAttribute.Assist }))
            battle.timeActionManager.Update();
    }

    /// <summary>
    /// Compares the main handle only; the handle of the pair ends nothing.
    /// </summary>
    public bool ClearTimeSkipCharacter(ObjectHandle charaHandle) =>
        EndWhere(charaHandle, static (_, skip, whose) => skip.charaHandle == whose);
    public void ClearTimeSkip(TeamType teamType) => EndWhere(teamType, static (_, skip, team) => skip.teamType == team);

    /// <summary>Who skips time for the team; an invalid handle when nobody does.</summary>
    public ObjectHandle GetTimeSkipTeamCharacter(TeamType teamType)
    {
        // New skips are added at the end, so of several in one team the one begun first is found.
        foreach (var skip in activeTimeSkipInfos)
        {
            if (!skip.active)
                continue;
            if (skip.turn < 1)
                break;
            if (skip.teamType == teamType)
                return skip.charaHandle;
        }
        return default;
    }

    public bool IsTimeSkipTeam(TeamType teamType) => GetTimeSkipTeamCharacter(teamType).Valid;
    public bool IsTimeSkipTeam(ObjectHandle charaHandle) => GetTimeSkipPartyTeamCharacter(charaHandle).Valid;
    public bool IsTimeSkipEnemyTeam(ObjectHandle charaHandle) => GetTimeSkipEnemyTeamCharacter(charaHandle).Valid;
    public ObjectHandle GetTimeSkipPartyTeamCharacter(ObjectHandle charaHandle) =>
        GetTimeSkipTeamCharacter(battle.teamManager.GetTeamType(charaHandle));
    public ObjectHandle GetTimeSkipEnemyTeamCharacter(ObjectHandle charaHandle) => GetTimeSkipTeamCharacter(OpposingTeam(charaHandle));
    /// <summary>
    /// Matches the pair's handle too, unlike GetTimeSkipTurn, which gives -1 for it.
    /// </summary>
    public bool IsTimeSkipCharacter(ObjectHandle charaHandle)
    {
        foreach (var skip in activeTimeSkipInfos)
            if (skip.active && (skip.charaHandle == charaHandle || skip.charaSubHandle == charaHandle))
                return true;
        return false;
    }

    /// <summary>
    /// Returns -1 for whoever has no active skip, so that 0 is not mistaken for it.
    /// </summary>
    public int GetTimeSkipTurn(ObjectHandle charaHandle)
    {
        foreach (var skip in activeTimeSkipInfos)
            if (skip is { active: true, turn: >= 0 } && skip.charaHandle == charaHandle)
                return skip.turn;
        return -1;
    }

    /// <summary>Its AI plays the character, whoever usually does.</summary>
    public bool IsAiCommandCharacter(ObjectHandle charaHandle) =>
        charaHandle.Valid && TimeSkipRunning && IsTimeSkipEnemyTeam(charaHandle) && !timeSkipSkillCharaHandleList.Contains(charaHandle);

    /// <summary>Who in front of the team keeps the others from skipping time; an invalid handle when nobody does.</summary>
    ObjectHandle GetTimeKeeper(TeamType teamType)
    {
        // The first one in the order of the team is enough. He must stand in front, be found and
        // be alive.
        foreach (var member in battle.teamManager.GetTeamInfo(teamType).characterList)
            if (member.IsFront && battle.GetCharacter(member.handle) is { IsDead: false } character
                && character.Affects.HasBaseAffect(BaseAffectType.BASE_DT_YOLV))
                return member.handle;
        return default;
    }

    public ObjectHandle GetTimeKeeperAgainst(ObjectHandle charaHandle) => GetTimeKeeper(OpposingTeam(charaHandle));
    public bool IsTimeSkipCanselTeam(TeamType teamType) => GetTimeKeeper(teamType).Valid;
    public bool IsTimeSkipCanselEnemyTeam(ObjectHandle charaHandle) => GetTimeKeeperAgainst(charaHandle).Valid;

    /// <summary>Ends the team's skips when the others can, and tells whose were cancelled.</summary>
    public ObjectHandle GetTimeSkipCanselCharacter(TeamType teamType)
    {
        // Read before the skips are cleared, because afterwards they are inactive and the skipper
        // could no longer be found.
        var skipper = GetTimeSkipTeamCharacter(teamType);
        if (skipper.Invalid || !IsTimeSkipCanselTeam(teamType == TeamType.Player ? TeamType.Enemy : TeamType.Player))
            return default;
        ClearTimeSkip(teamType);
        return skipper;
    }

    /// <summary>
    /// A handle that belongs to neither team has TeamType.None, and so the player's team opposes
    /// it.
    /// </summary>
    TeamType OpposingTeam(ObjectHandle charaHandle) =>
        battle.teamManager.GetTeamType(charaHandle) == TeamType.Player ? TeamType.Enemy : TeamType.Player;

    public void OnPlayEffect(ObjectHandle charaHandle, float time) => timeSkipEffectManager.Play(charaHandle, time);
    public void OnStopEffect() => timeSkipEffectManager.Stop();
    public bool IsPlayEffect() => timeSkipEffectManager.EnableFlag;
    public void SetDraw(bool flag) => timeSkipEffectManager.SetDraw(flag);
    public void Update(float deltaTime) => timeSkipEffectManager.Update(deltaTime);

    /// <summary>Shows the look again after a saved battle was taken up.</summary>
    public void ResumeEffect()
    {
        // One look serves all skips, so the first active one is enough. It loops, since no seconds
        // are given.
        if (activeTimeSkipInfos.Find(static skip => skip.active) is { } running)
            timeSkipEffectManager.Play(running.charaHandle, loopStart: true);
    }

    /// <summary>
    /// Replaces each stored handle by the one it has after loading, in ended entries too. A handle
    /// added to the saved state has to be changed here as well, or it would keep its old value.
    /// </summary>
    public void LoadInit(Func<ObjectHandle, ObjectHandle> changeObjHandleFunc)
    {
        foreach (var skip in activeTimeSkipInfos)
        {
            skip.charaHandle = changeObjHandleFunc(skip.charaHandle);
            skip.charaSubHandle = changeObjHandleFunc(skip.charaSubHandle);
        }
        timeSkipSkillCharaHandleList = timeSkipSkillCharaHandleList.ConvertAll(handle => changeObjHandleFunc(handle));
    }
}
