/*
 * Keeps the list of running time stops and tells the objects in the battle when one begins or
 * ends. TryBeginTimeStop adds an entry, Update counts it down, and RemoveTimeStopInfo takes it out
 * and sends the messages. TryEndTimeStop and the death of an area's enemies only clear the active
 * mark, and the next Update that no standstill holds back does the removal. EndAllTimeStop removes
 * at once. Init has to be called for the battle events to arrive.
 */
using System.Runtime.InteropServices;
using static Qov.BattleManager;
using static Qov.PauseManager;

namespace Qov;

/// <summary>Who has stopped time for all others, and for how long. What stands still asks here.</summary>
public class TimeStopManager
{
    /// <param name="cannotReverse">Nobody breaks free of it, and no other stop begins meanwhile.</param>
    /// <param name="lastsWithSkill">It goes on as long as the stopper's skill, and ends with the last enemy.</param>
    /// <param name="playTimeStopTimeline">It is seen.</param>
    public record struct TimeStopInfo(ObjectHandle stopperObjectHandle, float stopTimeLeft, bool cannotReverse, bool lastsWithSkill,
        bool playTimeStopTimeline)
    {
        public float stopTimeLeft { get; set; } = stopTimeLeft;

        /// <summary>An ended one goes in the next update.</summary>
        public bool active { get; set; } = stopTimeLeft > 0;

        public readonly CharacterObject? StopperCharacter => GameObjectManager.Instance.GetObject<CharacterObject>(stopperObjectHandle);
    }

    readonly List<TimeStopInfo> activeTimeStopInfos = new(4);
    readonly GameObjectManager.CheckObjectFunc tellOfEnd;
    /// <summary>
    /// Set just before all objects are gone through, since TellOfEnd is one delegate kept for reuse
    /// and can't capture the stopper.
    /// </summary>
    ObjectHandle lastStopper;

    public TimeStopManager() => tellOfEnd = TellOfEnd;

    /// <summary>
    /// The entries are structs, so loops go by ref over the list's own storage, as a plain foreach
    /// would change copies. Nothing may be added or removed while the span is in use.
    /// </summary>
    Span<TimeStopInfo> Active => CollectionsMarshal.AsSpan(activeTimeStopInfos);

    /// <summary>
    /// An entry that is marked as ended still counts here until it is removed.
    /// </summary>
    public bool TimeStopRunning => activeTimeStopInfos.Count > 0;
    public bool ReversableTimeStopExist => activeTimeStopInfos.Exists(static info => !info.cannotReverse);
    public bool TimeStopEffectExist => activeTimeStopInfos.Exists(static info => info.playTimeStopTimeline);

    public void Init() => BattleManager.Instance.RegistBattleEvent(BattleEventCallback);

    /// <summary>Without telling anybody.</summary>
    public void Clear() => activeTimeStopInfos.Clear();

    /// <summary>Counts down. Only one ends by its time in a frame.</summary>
    public void Update()
    {
        if (!TimeStopRunning || PauseManager.Instance.IsPauseType(PauseType.BattleStandstill))
            return;
        foreach (ref var info in Active)
        {
            if (!info.active)
                continue;
            if (IsOver(ref info))
            {
                info.active = false;
                // Entries behind this one aren't counted down in this frame, so of two with 0.01
                // seconds left the second ends a frame later.
                break;
            }
        }
        for (int i = activeTimeStopInfos.Count - 1; i >= 0; i--)
            if (!activeTimeStopInfos[i].active)
                RemoveTimeStopInfo(i);
    }

    static bool IsOver(ref TimeStopInfo info)
    {
        // A stopper who is dead or can't be found ends the stop, whatever time is left.
        if (BattleUtility.GetStatueMainCharacter(info.StopperCharacter)?.Status?.IsDead() ?? true)
            return true;
        info.stopTimeLeft -= TimeManager.DeltaTime;
        // With lastsWithSkill the time may run below zero: at -0.5 the stop still holds while the
        // stopper's current action is a skill.
        return info.stopTimeLeft <= 0 && !(info.lastsWithSkill && info.StopperCharacter?.ActionController?.CurrentActionIsSkill == true);
    }

    public void TryBeginTimeStop(CharacterObject? tryCharacter, float stopTime, bool cannotReverse, bool playTimeStopTimeline)
    {
        if (PauseManager.Instance.IsPauseType(PauseType.BattleStandstill) || tryCharacter is null || stopTime < 0)
            return;
        // One irreversible stop bars all others, and nobody can have two. Reversible ones of
        // different stoppers may run side by side.
        foreach (ref var info in Active)
            if (info.cannotReverse || info.stopperObjectHandle == tryCharacter.Handle)
                return;
        bool isFirst = !TimeStopRunning;
        bool lastsWithSkill = tryCharacter.ActionController?.CurrentActionIsSkill == true
            && tryCharacter.GetCurrentActionSkillSlot(out var slot)
            && tryCharacter.Status?.HasSkillUsableCondition(slot, SkillUsableCondition.TimeStopReceiverCanUse) == true;
        // A stopTime of 0 passes the check above but starts inactive: the begin message goes out,
        // and the next update removes it.
        var begun = new TimeStopInfo(tryCharacter.Handle, stopTime, cannotReverse, lastsWithSkill, playTimeStopTimeline);
        activeTimeStopInfos.Add(begun);
        if (isFirst && !cannotReverse)
            BattleManager.Instance.PushEvent(BattleEventType.BeginReversableTimeStop);
        ObjectMessage.SendMessage(ObjectMessage.Type.BeginTimeStop, tryCharacter.Object, begun);
    }

    public void TryEndTimeStop(QovObject? tryObject)
    {
        foreach (ref var info in Active)
            if (info.stopperObjectHandle == tryObject?.Handle)
                info.active = false;
    }

    public void EndAllTimeStop()
    {
        for (int i = activeTimeStopInfos.Count - 1; i >= 0; i--)
            RemoveTimeStopInfo(i);
    }

    /// <summary>The stopper or the figure beside it.</summary>
    public bool IsTimeStopperCharacter(CharacterObject? character, bool checkReversableTimeStopOnly = false)
    {
        if (character is null)
            return false;
        foreach (var info in activeTimeStopInfos)
            if (!(checkReversableTimeStopOnly && info.cannotReverse)
                && (info.stopperObjectHandle == character.Handle || character.IsPairCharacter(info.stopperObjectHandle)))
                return true;
        return false;
    }

    void RemoveTimeStopInfo(int place)
    {
        var info = activeTimeStopInfos[place];
        // Taken out before the messages go, so that whoever asks TimeStopRunning in reply no
        // longer counts this one.
        activeTimeStopInfos.RemoveAt(place);
        if (info.StopperCharacter is { } stopper)
            ObjectMessage.SendMessage(ObjectMessage.Type.EndTimeStop, stopper.Object);
        lastStopper = info.stopperObjectHandle;
        GameObjectManager.Instance.CheckAllObject(tellOfEnd, GameObjectManager.ObjectType.Normal);
    }

    bool TellOfEnd(ObjectHandle handle, QovObject item)
    {
        if (item is CharacterObject && handle != lastStopper)
            ObjectMessage.SendMessage(ObjectMessage.Type.TimeStopStatusRemoved, item.Object, TimeStopStatusRemoveType.Default);
        return true;
    }

    void BattleEventCallback(BattleEventType eventType, QovObject? targetObj, float arg1, float arg2)
    {
        // At the stage's end all go at once. With the area's enemies dead, only those that last
        // with a skill are marked, and the rest run on.
        if (eventType == BattleEventType.OnStageEnd)
            EndAllTimeStop();
        else if (eventType == BattleEventType.AreaAllEnemyDead)
            foreach (ref var info in Active)
                info.active &= !info.lastsWithSkill;
    }
}
