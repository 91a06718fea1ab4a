/*
 * Records battle events and keeps the figures drawn from them. AddLog is the way in: it writes an
 * entry into the current turn's list, raises the counter of that kind, then passes the event to
 * the Blackboard, which holds turns, damage, kills and drops. Join must come first, since it
 * supplies the battle and the spare objects. Update copies the present state of the battle to the
 * Blackboard, AreaReset drops the turn lists but keeps the counters, and Load takes over a saved
 * log under new handles.
 */
using System.Runtime.InteropServices;
using System.Text.Json.Serialization;

namespace Qov.dtbattle;

/// <summary>
/// Each kind has at most one counter in battleEventList, and Join makes room for them by counting
/// the values here.
/// </summary>
public enum BattleLogType
{
    TurnUpdate, RestTurn, NextArea, Damage, Recovery, Dead, Buff, KillEnemy, UseSkill, UseSPSkill, UseReversal, ReversalOverKill, Chain,
    KillBossWithReversal, KillBossWithSkill, KillBossWithSPSkill, GetEnemyDropItem, BattleSuccess, BattleFailed, BattleRetired,
    BattleContinue, Resurrection,
}

/// <summary>
/// A value type, so an entry changed through a copy stays unchanged in its list; Load therefore
/// works by reference.
/// </summary>
public record struct BattleLog
{
    public BattleLogType logType { get; set; }
    public ObjectHandle handle { get; set; }
    public ObjectHandle targetHandle { get; set; }
    /// <summary>
    /// Its meaning depends on logType: the amount for Damage, the chain's length for Chain, the
    /// number of drops for GetEnemyDropItem.
    /// </summary>
    public long value { get; set; }
}

public sealed class TurnBattleLog
{
    /// <summary>
    /// Room at the start, not a limit: a 65th entry makes the list grow.
    /// </summary>
    const int Most = 64;

    public List<BattleLog> battleLogList { get; set; } = new(Most);
}

/// <summary>How often something happened. What belongs to nobody counts with the enemies.</summary>
public sealed class BattleLogEventInfo
{
    public int playerTeamCount { get; set; }
    public int enemyTeamCount { get; set; }
    /// <summary>
    /// Overwritten by each event of the kind, also with an invalid handle when the event names
    /// nobody.
    /// </summary>
    public ObjectHandle lastHandle { get; set; }

    [JsonIgnore]
    public int count => playerTeamCount + enemyTeamCount;
}

/// <summary>
/// Keyed by Blackboard.TotalTurnNum, which goes on counting across areas.
/// </summary>
public sealed class BattleLogDictionary : ListDictionary<int, TurnBattleLog>;
public sealed class BattleLogEventDictionary : ListDictionary<BattleLogType, BattleLogEventInfo>;

/// <summary>Writes down what happens: the last two turns in full, the whole battle as counters, by which its missions are judged.</summary>
public sealed partial class BattleLogManager
{
    internal BattleManager battle = null!;

    [JsonPropertyName("_blackboard")]
    public Blackboard Blackboard { get; set; } = new();
    public BattleLogDictionary battleLog { get; set; } = new();
    public BattleLogEventDictionary battleEventList { get; set; } = new();

    readonly Stock<TurnBattleLog> turns = new();
    readonly Stock<BattleLogEventInfo> counters = new();

    /// <summary>Whatever happens in it can be written down without more memory.</summary>
    internal void Join(BattleManager joined)
    {
        // Has to agree with the two turns that GetLogList keeps.
        const int Turns = 2;
        battle = Blackboard.battle = joined;
        int kinds = EnumUtil.GetEnumValuesCount<BattleLogType>();
        // Only kinds without a counter need a spare one: of 22 kinds with 5 already loaded, 17.
        counters.Fill(kinds - battleEventList.Count);
        battleEventList.EnsureCapacity(kinds);
        turns.Fill(Turns - battleLog.Count);
        battleLog.EnsureCapacity(Turns);
    }

    public void AddLog(BattleLogType logType, long value = 0) => AddLog(logType, default, default, value);

    public void AddLog(BattleLogType logType, ObjectHandle handle, ObjectHandle targetHandle = default, long value = 0)
    {
        // For drops the caller's value gives way to the length of the enemy's drop list, provided
        // the handle leads to an enemy.
        var enemy = logType == BattleLogType.GetEnemyDropItem ? battle.teamManager.GetTeamCharacterInfo(handle)?.enemyInfo : null;
        value = enemy?.dropList.Count ?? value;
        // Comes before the switch, so a TurnUpdate still lands in the turn it ends: with
        // TotalTurnNum at 4 it goes to list 4, and what follows goes to list 5.
        GetCurrentTurnLogList().battleLogList.Add(new() { logType = logType, handle = handle, targetHandle = targetHandle, value = value });
        if (!battleEventList.TryGetValue(logType, out var counter))
            battleEventList.Add(logType, counter = counters.Take());
        if (battle.teamManager.GetTeamType(handle) == TeamType.Player)
            counter.playerTeamCount++;
        else
            counter.enemyTeamCount++;
        counter.lastHandle = handle;

        switch (logType)
        {
            // A value of 1 means the battle is already cleared, and ClearTurnNum then stays where
            // it is.
            case BattleLogType.TurnUpdate: Blackboard.AddTurn(value == 1); break;
            case BattleLogType.RestTurn: Blackboard.RestTurnNum = (int)value; break;
            case BattleLogType.NextArea:
                Blackboard.CurrentAreaTurnNum = 0;
                Blackboard.RestTurnNum = -1; break;
            // The entry's handle is the one who was hit and targetHandle the one who hit, while
            // AddDamage wants the dealer first.
            case BattleLogType.Damage: Blackboard.AddDamage(targetHandle, handle, value); break;
            case BattleLogType.Dead: Blackboard.DeadEvent(handle, targetHandle); break;
            case BattleLogType.Resurrection: Blackboard.Resurrection(handle, targetHandle); break;
            case BattleLogType.Chain: Blackboard.UpdateChain((int)value); break;
            // Here targetHandle is the defeated one, unlike Dead, where it is the killer. If he is
            // unknown, entry and counter remain but no statue is counted.
            case BattleLogType.KillEnemy when battle.teamManager.GetTeamCharacterInfo(targetHandle) is { } killed:
                Blackboard.KillEnemy(killed.statueInfo.statueId);
                break;
            case BattleLogType.GetEnemyDropItem when enemy is not null: Blackboard.AddDrops(enemy, battle.CurrentArea.areaNum); break;
        }
    }

    /// <summary>A turn's entries. Only two turns are kept: the list of the one before them serves again.</summary>
    public TurnBattleLog GetLogList(int turn)
    {
        if (battleLog.TryGetValue(turn, out var log))
            return log;
        // With turns 4 and 5 held, asking for 6 empties the list of 4 and hands it out as 6.
        // Whoever still holds the list of 4 then sees the entries of 6.
        log = battleLog.Count < 2 ? turns.Take() : battleLog.valueList[0];
        log.battleLogList.Clear();
        if (battleLog.Count > 1)
            battleLog.RemoveIndex(0);
        battleLog.Add(turn, log);
        return log;
    }

    public TurnBattleLog GetCurrentTurnLogList() => GetLogList(Blackboard.TotalTurnNum);
    /// <summary>
    /// Asking for a turn that is not held adds an empty list for it, so reading can also push out
    /// the list that was added first.
    /// </summary>
    public TurnBattleLog GetOldTurnLogList() => GetLogList(Blackboard.TotalTurnNum - 1);

    /// <summary>
    /// Null means that it has not happened in this battle; a counter is created only together with
    /// its first event.
    /// </summary>
    public BattleLogEventInfo? GetBattleLogEventInfo(BattleLogType logType) =>
        battleEventList.TryGetValue(logType, out var info) ? info : null;
    public bool CheckLog(BattleLogType logType) => battleEventList.ContainsKey(logType);
    public int GetBattleEventNum(BattleLogType logType) => GetBattleLogEventInfo(logType)?.count ?? 0;
    public ObjectHandle GetBattleSuccessPlayerHandle() => GetBattleLogEventInfo(BattleLogType.BattleSuccess)?.lastHandle ?? default;

    /// <summary>Takes over what the battle has come to.</summary>
    public void Update()
    {
        Blackboard.UpdateTeams();
        foreach (var member in battle.teamManager.Members())
            if (battle.GetCharacter(member.handle) is { } character)
            {
                var state = member.TeamCharacterState;
                // The manner of death is fixed by the first Update that finds the character dead;
                // a later change of battleState doesn't alter it. Being alive at an Update resets
                // it, so a revived character's next death is judged anew.
                var death = battle.battleState == BattleState.OverKill ? DTBattleDeadTiming.OverkillDead : DTBattleDeadTiming.NormalDead;
                if (!character.IsDead)
                    state.DeadTiming = DTBattleDeadTiming.Alive;
                else if (state.DeadTiming == DTBattleDeadTiming.Alive)
                    state.DeadTiming = death;
            }
        Blackboard.MyTeamInfo = Count(TeamType.Player);
        Blackboard.EnemyTeamInfo = Count(TeamType.Enemy);
        Blackboard.isActiveGubbubu = battle.reversalManager.IsActive();
        Blackboard.gubbubuGaugePersent = battle.reversalManager.GetGaugePercent();
        Blackboard.MapId = battle.CurrentArea.mapId;
        Blackboard.QuestCategoryId = battle.sceneControllData.QuestCategoryId;

        Blackboard.TeamInfo Count(TeamType team) =>
            new(battle.GetAliveCharacterNum(team), battle.GetAliveBackCharacterNum(team),
                battle.GetAliveBackCharacer(team)?.Handle ?? default);
    }

    /// <summary>
    /// Renews only the lists of characters on each side; the head counts in MyTeamInfo and
    /// EnemyTeamInfo wait for Update.
    /// </summary>
    public void UpdateTeamInfo() => Blackboard.UpdateTeams();

    public void AreaReset()
    {
        // The lists go back uncleared, as GetLogList empties each one before use. The event
        // counters stay, because missions are judged over the whole battle.
        foreach (var turn in battleLog.valueList)
            turns.Return(turn);
        battleLog.Clear();
        Blackboard.AreaReset();
    }

    /// <summary>
    /// Takes over the saved objects themselves, not copies, so saved shares its state with this log
    /// afterwards. Join must have been called before, and the teams must be in place for Expect.
    /// </summary>
    public void Load(BattleLogManager saved, Func<ObjectHandle, ObjectHandle> changeObjHandleFunc)
    {
        Blackboard = saved.Blackboard;
        battleLog = saved.battleLog;
        battleEventList = saved.battleEventList;
        // The order matters: Join gives the new Blackboard its battle, LoadInit builds a new
        // dictionary under the new handles, and Expect then makes room in that one.
        Join(battle);
        Blackboard.LoadInit(changeObjHandleFunc);
        Blackboard.Expect();
        foreach (var turn in battleLog.valueList)
            foreach (ref var entry in CollectionsMarshal.AsSpan(turn.battleLogList))
                entry.handle = changeObjHandleFunc(entry.handle);
        foreach (var counter in battleEventList.valueList)
            counter.lastHandle = changeObjHandleFunc(counter.lastHandle);
    }
}
