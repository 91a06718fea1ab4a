/*
 * Keeps the time stops of a battle, each lasting for turns or for seconds, and the list of those
 * who may move meanwhile. StartTimeStop and StartTimeStopEffect begin them, NextTurn and Update
 * count them down, and End makes a single one inactive. Only when none is active does EndTimeStop
 * go on to DirectEndTimeStop, which empties the lists, hands over the retired and has
 * TimeActionManager read the new state. Each change of the look goes through Show.
 */
using System.Text.Json.Serialization;

namespace Qov.dtbattle;

/// <summary>One time stop: for some turns of the one who stopped time, or for some seconds.</summary>
public sealed class TimeStopInfo
{
    public ObjectHandle stopperCharaHandle { get; set; }
    public ObjectHandle stopperCharaSubHandle { get; set; }
    public int stopTimeTurn { get; set; }
    public float stopTime { get; set; }
    public bool active { get; set; }

    /// <summary>The look of stopped time is played for it.</summary>
    public bool playTimeStopTimeline { get; set; }

    /// <summary>For some turns or some seconds.</summary>
    public void Begin(ObjectHandle handle, ObjectHandle subHandle, int turns, float seconds, bool hasLook)
    {
        stopperCharaHandle = handle;
        stopperCharaSubHandle = subHandle;
        stopTimeTurn = turns;
        stopTime = seconds;
        // Either measure is enough. The one not used stays 0, and by that the rest of the code
        // tells the two kinds apart.
        active = turns > 0 || seconds > 0;
        playTimeStopTimeline = hasLook;
    }

    public bool IsOf(ObjectHandle handle) => stopperCharaHandle == handle || stopperCharaSubHandle == handle;
}

/// <summary>While time stands still only those act who stopped it or can move in it; nobody leaves the field before it goes on.</summary>
public sealed class TimeStopManager
{
    /// <summary>
    /// Whoever can use one of these counts as able to move in stopped time.
    /// </summary>
    static readonly DTBattleButtonType[] moves =
        [DTBattleButtonType.Attack, DTBattleButtonType.Skill1, DTBattleButtonType.Skill2, DTBattleButtonType.SpSkill1,
            DTBattleButtonType.SpSkill2, DTBattleButtonType.SpSkill3];

    internal BattleManager battle = null!;

    readonly Stock<TimeStopInfo> spare = new(4);
    readonly TimeStopModeCommand mode = new();

    public List<TimeStopInfo> activeTimeStopInfos { get; set; } = new(4);
    public List<ObjectHandle> moveTimeStopCharaHandleList { get; set; } = new(16);

    /// <summary>The defeated who leave the field once time goes on.</summary>
    public List<ObjectHandle> retireList { get; set; } = new(16);

    /// <summary>
    /// The name under which it is saved. Changing the text would make older saves lose the value,
    /// while the property itself can be renamed.
    /// </summary>
    [JsonPropertyName("_effectDraw")]
    public bool EffectDraw { get; set; }

    /// <summary>Holds the seconds of timed stops, while a special skill is shown.</summary>
    public bool PauseTimeStopUpdate { get; set; }

    /// <summary>
    /// True as long as entries are in the list, ended ones included; TimeStopActive asks for those
    /// still going on. EndTimeStop needs the difference between the two.
    /// </summary>
    public bool TimeStopRunning => activeTimeStopInfos.Count > 0;
    public bool TimeStopTrunRunning => activeTimeStopInfos.Exists(static stop => stop.stopTimeTurn > 0);
    public bool TimeStopActive => activeTimeStopInfos.Exists(static stop => stop.active);
    public bool TimeStopEffectExist => activeTimeStopInfos.Exists(static stop => stop.playTimeStopTimeline);

    public void Init()
    {
        Clear();
        // Dropped without being handed to the presentation. Who still has to leave the field needs
        // DirectEndTimeStop first.
        retireList.Clear();
        EffectDraw = PauseTimeStopUpdate = false;
    }

    void Clear()
    {
        foreach (var stop in activeTimeStopInfos)
            spare.Return(stop);
        activeTimeStopInfos.Clear();
        moveTimeStopCharaHandleList.Clear();
    }

    void Begin(ObjectHandle stopper, int turns, float seconds, bool hasLook)
    {
        var begun = spare.Take();
        begun.Begin(stopper, battle.GetCharacter(stopper)?.PairHandle ?? default, turns, seconds, hasLook);
        activeTimeStopInfos.Add(begun);
    }

    /// <summary>Stops time for turns of this character, or for longer if he has stopped it already.</summary>
    public bool StartTimeStop(ObjectHandle charaHandle, int stopTimeTurn)
    {
        // Nobody can stop time while the other team skips it.
        if (stopTimeTurn == 0 || charaHandle.Invalid || battle.timeSkipManager.IsTimeSkipEnemyTeam(charaHandle))
            return false;
        int turns = stopTimeTurn + 1; // with the rest of this turn
        foreach (var running in activeTimeStopInfos)
            if (running is { active: true, stopTimeTurn: > 0 } && running.stopperCharaHandle == charaHandle)
            {
                // The extra turn is added here too: with 2 left, a stop for 1 turn makes 4.
                running.stopTimeTurn += turns;
                return true;
            }
        // The other team's skips were ruled out above; this ends those of the own team's front.
        battle.timeSkipManager.ClearTimeSkipTeam(charaHandle);
        Begin(charaHandle, turns, seconds: 0, hasLook: true);
        // Has to follow Begin, because the list stays empty without a stop and takes in the
        // stopper by his active entry.
        CreateMoveTimeStopCharaHandleList();
        battle.timeActionManager.Update();
        return true;
    }

    /// <summary>The look of stopped time, and with seconds a stop that lasts as long. It freezes no gauges.</summary>
    public void StartTimeStopEffect(ObjectHandle charaHandle, float tempTimeStopWait, bool effectDraw)
    {
        if (tempTimeStopWait > 0)
        {
            // With seconds, nothing happens if time is stopped by others only or the look is
            // already on. If the character's own stop runs without it, the look is added and no
            // second stop begins.
            if (TimeStopRunning && (!IsTimeStopCharacter(charaHandle) || EffectDraw))
                return;
            if (!TimeStopRunning)
                Begin(charaHandle, turns: 0, tempTimeStopWait, effectDraw);
        }
        EffectDraw = true;
        Show(charaHandle, draw: true, enable: true, effectDraw);
    }

    public void Update(float deltaTime)
    {
        if (!TimeStopRunning || PauseTimeStopUpdate)
            return;
        bool ended = false;
        foreach (var stop in activeTimeStopInfos)
        {
            // Stops by turns have no seconds and are passed over before the subtraction. With 0.3
            // seconds and frames of 0.2, the first leaves 0.1 and the second ends the stop.
            if (!stop.active || stop.stopTime <= 0 || (stop.stopTime -= deltaTime) > 0)
                continue;
            ended = true;
            End(stop);
        }
        // Waits until the loop is over, since it may empty the list that is being gone through.
        if (ended)
            EndTimeStop();
    }

    /// <summary>A turn has ended: it counts for the stops of the one who acted.</summary>
    public void NextTurn(ObjectHandle charaHandle)
    {
        if (TimeStopRunning)
            CountTurn(charaHandle);
    }

    /// <summary>
    /// StartTimeStop for 2 turns stores 3: the end of the current turn leaves 2, the next of his
    /// turns 1, and the one after ends it. A timed stop has 0 turns, so the end of its owner's turn
    /// ends it whatever seconds are left. If the stopper is dead, a stop by turns ends at anybody's
    /// turn.
    /// </summary>
    void CountTurn(ObjectHandle charaHandle) => EndWhere(charaHandle, static (stops, stop, actor) =>
        (stop.stopTimeTurn > 0 && stops.IsDead(stop.stopperCharaHandle))
        || (stop.stopperCharaHandle == actor && stop.stopTimeTurn >= 0 && --stop.stopTimeTurn <= 0));

    public void OnDead(ObjectHandle charaHandle)
    {
        if (TimeStopRunning && IsDead(charaHandle))
            EndStopsOf(charaHandle);
    }

    /// <summary>
    /// The comparison with 0 takes in timed stops, which have no turns.
    /// </summary>
    void EndStopsOf(ObjectHandle charaHandle) =>
        EndWhere(charaHandle, static (_, stop, whose) => stop.stopperCharaHandle == whose && stop.stopTimeTurn >= 0);

    /// <param name="who">Whom the question is about.</param>
    void EndWhere(ObjectHandle who, Func<TimeStopManager, TimeStopInfo, ObjectHandle, bool> isOver)
    {
        bool ended = false;
        foreach (var stop in activeTimeStopInfos)
        {
            if (!stop.active || !isOver(this, stop, who))
                continue;
            ended = true;
            // Also takes back the -1 that CountTurn leaves on a timed stop.
            stop.stopTimeTurn = 0;
            End(stop);
        }
        // Done even if nothing has ended, so that the list follows changes in formation and in
        // usable skills.
        CreateMoveTimeStopCharaHandleList();
        if (ended)
            EndTimeStop();
    }

    void End(TimeStopInfo stop)
    {
        // Set before Show, so that TimeStopActive tells whether another stop still goes on.
        stop.active = false;
        Show(stop.stopperCharaHandle, draw: false, enable: TimeStopActive, stop.playTimeStopTimeline);
    }

    public void EndTimeStop()
    {
        // While one stop is active the ended ones stay in the list, and the retired go on waiting.
        if (TimeStopRunning && !TimeStopActive)
            DirectEndTimeStop(true);
    }

    public void DirectEndTimeStop(bool outPlay)
    {
        if (!TimeStopRunning)
            return;
        EffectDraw = false;
        foreach (var stop in activeTimeStopInfos)
        {
            // Coming from EndTimeStop all entries are inactive and End has already shown their
            // end. Only a direct end finds some here, and only for these does outPlay matter.
            if (!stop.active || (stop.stopTimeTurn <= 0 && stop.stopTime <= 0))
                continue;
            stop.stopTimeTurn = 0;
            stop.stopTime = 0;
            Show(stop.stopperCharaHandle, draw: false, enable: false, stop.playTimeStopTimeline, outPlay);
        }
        Clear();
        // Comes after Clear, so time already counts as running when the defeated are handed over.
        foreach (var fallen in retireList)
            battle.Presentation.AddRetireDirect(fallen);
        retireList.Clear();
        battle.Presentation.EndColorCorrection();
        // Needs the emptied list, or the TimeStop flag would stay set.
        battle.timeActionManager.Update();
    }

    /// <summary>The turns left to the one who stopped time; -1 for everybody else.</summary>
    public int GetTimeStopTurn(ObjectHandle charaHandle)
    {
        foreach (var stop in activeTimeStopInfos)
            if (stop is { active: true, stopTimeTurn: >= 0 } && stop.stopperCharaHandle == charaHandle)
                return stop.stopTimeTurn;
        return -1;
    }

    /// <summary>
    /// Without a pair the sub handle is default, so an empty handle would match it if validity were
    /// not asked first.
    /// </summary>
    public bool IsTimeStopCharacter(ObjectHandle charaHandle) => charaHandle.Valid && IsAnyStop(charaHandle, isOwn: true);
    /// <summary>
    /// Not the opposite of IsTimeStopCharacter: with two stops by different characters both are
    /// true for each stopper.
    /// </summary>
    public bool IsTimeStopOtherCharacter(ObjectHandle charaHandle) => IsAnyStop(charaHandle, isOwn: false);

    bool IsAnyStop(ObjectHandle charaHandle, bool isOwn)
    {
        foreach (var stop in activeTimeStopInfos)
            if (stop.active && stop.IsOf(charaHandle) == isOwn)
                return true;
        return false;
    }
    /// <summary>
    /// Being in the list means nothing unless time is stopped.
    /// </summary>
    public bool IsMoveTimeStopCharacter(ObjectHandle charaHandle) => TimeStopRunning && moveTimeStopCharaHandleList.Contains(charaHandle);

    public void AddRetire(ObjectHandle handle) => retireList.Add(handle);
    public void ClearRetireList() => retireList.Clear();

    /// <summary>Shows the look again after a saved battle was taken up.</summary>
    public void ResumeEffect()
    {
        // Timed stops have 0 turns, so their look is not taken up again.
        foreach (var stop in activeTimeStopInfos)
            if (stop is { playTimeStopTimeline: true, stopTimeTurn: >= 1 })
                Show(stop.stopperCharaHandle, draw: true, enable: true, effectDraw: true);
    }

    /// <summary>
    /// The stoppers, their pairs, the movers and the retired all hold handles from before loading,
    /// and each has to be exchanged for its new one.
    /// </summary>
    public void LoadInit(Func<ObjectHandle, ObjectHandle> changeObjHandleFunc)
    {
        foreach (var stop in activeTimeStopInfos)
        {
            stop.stopperCharaHandle = changeObjHandleFunc(stop.stopperCharaHandle);
            stop.stopperCharaSubHandle = changeObjHandleFunc(stop.stopperCharaSubHandle);
        }
        moveTimeStopCharaHandleList = moveTimeStopCharaHandleList.ConvertAll(handle => changeObjHandleFunc(handle));
        retireList = retireList.ConvertAll(handle => changeObjHandleFunc(handle));
    }

    void CreateMoveTimeStopCharaHandleList()
    {
        moveTimeStopCharaHandleList.Clear();
        if (!TimeStopRunning)
            return;
        // Goes through both teams without their assists. Those at the back are left out even if
        // they stopped time; in front the stopper needs no usable skill, the others do.
        foreach (var member in battle.teamManager.Members())
            if (member.TeamCharacterState.FormationPositionType != FormationPositionType.Back
                && (IsTimeStopCharacter(member.handle)
                    || battle.GetCharacter(member.handle) is { } character && CanMove(character)))
                moveTimeStopCharaHandleList.Add(member.handle);
    }

    static bool CanMove(Character character)
    {
        foreach (var button in moves)
            if (character.CanUseSkill(button, true, false))
                return true;
        return false;
    }

    bool IsDead(ObjectHandle handle) => battle.GetCharacter(handle) is { IsDead: true };

    void Show(ObjectHandle handle, bool draw, bool enable, bool effectDraw, bool outPlay = true)
    {
        // One command object serves all calls. Each of its five values is set anew, or one from
        // the call before would go along.
        mode.handle = handle;
        mode.drawFlag = draw;
        mode.enable = enable;
        mode.effectDrawFlag = effectDraw;
        mode.outPlay = outPlay;
        battle.Show(CharacterProxyEventType.TimeStopMode, mode);
    }
}
