/*
 * Holds the figures of a battle that others read: turns, damage, kills, drops, chains and the
 * characters on each side. BattleLogManager feeds it event by event through AddLog and renews the
 * passing state through Update. Personal figures are kept by handle Id and created at the first
 * event that needs them, from stocks that Expect fills. The battle field must be set before events
 * arrive. AreaReset drops the figures of those who have left and makes room again, and LoadInit
 * moves saved figures to new handles.
 */
using System.Runtime.InteropServices;
using System.Text.Json.Serialization;

namespace Qov.dtbattle;

/// <summary>An item that an enemy has dropped.</summary>
public sealed class DTDropResultInfo
{
    public ServerDataType dataType { get; set; }
    public string dataId { get; set; } = "";
    public int count { get; set; }
    public int areaNum { get; set; }

    /// <summary>The enemy's number in the area.</summary>
    public int seq { get; set; }
}

/// <summary>What everybody may know of the battle: counters, damage, who stands where. Its first half is saved with the battle.</summary>
public sealed class Blackboard
{
    /// <summary>
    /// One character's figures. Damage counts only between opposing sides, so neither healing nor
    /// hits on one's own side appear here.
    /// </summary>
    public sealed class PrivateCharaInfo
    {
        public long attackTotalDamage { get; set; }
        public long attackMaxDamage { get; set; }
        public long receiveTotalDamage { get; set; }
        public long receiveAttackMaxDamage { get; set; }

        /// <summary>Whom the character has defeated. What left the battle since is an invalid handle, but still counts.</summary>
        public List<ObjectHandle> killCharaList { get; set; } = new(16);

        [JsonIgnore]
        public int killCharaNum => killCharaList.Count;
    }

    /// <summary>
    /// The key is ObjectHandle.Id, so LoadInit has to rebuild the dictionary when handles change.
    /// </summary>
    public sealed class PrivateCharaInfoDictionary : ListDictionary<int, PrivateCharaInfo>;
    public sealed class KillEnemyInfoDictionary : ListDictionary<string, int>;

    /// <param name="changeTargetCharaHandle">Who would come forward.</param>
    public readonly record struct TeamInfo(int aliveCharacterNum, int aliveBackCharacterNum, ObjectHandle changeTargetCharaHandle);

    /// <summary>
    /// UpdateTeams refills these same two lists, so they show who was there at its last call, the
    /// dead included if the battle still has their character.
    /// </summary>
    readonly List<Character> players = [], enemies = [];
    readonly Stock<PrivateCharaInfo> infos = new();
    readonly Stock<DTDropResultInfo> drops = new();

    internal BattleManager battle = null!;

    [JsonPropertyName("_totalTurnNum")]
    public int TotalTurnNum { get; set; }

    /// <summary>The turn in which the battle was decided.</summary>
    [JsonPropertyName("_clearTurnNum")]
    public int ClearTurnNum { get; set; }

    [JsonPropertyName("_currentAreaTurnNum")]
    public int CurrentAreaTurnNum { get; set; }

    /// <summary>-1 without a limit.</summary>
    [JsonPropertyName("_restTurnNum")]
    public int RestTurnNum { get; set; } = -1;

    /// <summary>
    /// The largest single hit on a boss, not a sum: hits of 300 and 500 leave 500.
    /// </summary>
    [JsonPropertyName("_maxDamageToBoss")]
    public long MaxDamageToBoss { get; set; }

    public PrivateCharaInfoDictionary privateCharaInfoList { get; set; } = new();

    [JsonPropertyName("_dropItemList")]
    public List<DTDropResultInfo> DropItemList { get; set; } = [];

    [JsonPropertyName("_killEnemyInfo")]
    public KillEnemyInfoDictionary KillEnemyInfo { get; set; } = new();

    [JsonPropertyName("_maxChainNum")]
    public int MaxChainNum { get; set; }

    /// <summary>
    /// From here on nothing is saved; after loading, these values stay at their defaults until the
    /// next update sets them.
    /// </summary>
    [JsonIgnore] public int CurrentChainNum { get; private set; }
    [JsonIgnore] public float CurrentChainRate { get; private set; }
    [JsonIgnore] public bool isOverrideChainRate { get; private set; }
    [JsonIgnore] public bool isActiveGubbubu { get; set; }
    [JsonIgnore] public int gubbubuGaugePersent { get; set; }
    [JsonIgnore] public string MapId { get; set; } = "";
    [JsonIgnore] public int QuestCategoryId { get; set; }
    [JsonIgnore] public TeamInfo MyTeamInfo { get; set; }
    [JsonIgnore] public TeamInfo EnemyTeamInfo { get; set; }

    /// <summary>
    /// ClearTurnNum follows TotalTurnNum until the battle is cleared. If turn 3 ends uncleared,
    /// both are 3; if the next call reports cleared, the total becomes 4 and ClearTurnNum stays 3.
    /// </summary>
    public void AddTurn(bool cleared)
    {
        TotalTurnNum++;
        CurrentAreaTurnNum++;
        if (!cleared)
            ClearTurnNum = TotalTurnNum;
    }

    public void AddDamage(ObjectHandle dealer, ObjectHandle receiver, long damage)
    {
        var (from, to) = (battle.teamManager.GetTeamCharacterInfo(dealer), battle.teamManager.GetTeamCharacterInfo(receiver));
        if (from is not null && to is not null)
        {
            // Leaves the whole method, so a hit from a boss's own side doesn't count for
            // MaxDamageToBoss either.
            if (from.teamType == to.teamType)
                return;
            var (attacker, victim) = (NeedPrivateCharaInfo(dealer), NeedPrivateCharaInfo(receiver));
            attacker.attackTotalDamage += damage;
            attacker.attackMaxDamage = Math.Max(attacker.attackMaxDamage, damage);
            victim.receiveTotalDamage += damage;
            victim.receiveAttackMaxDamage = Math.Max(victim.receiveAttackMaxDamage, damage);
        }
        // Stands outside the block above because the dealer may be unknown: such a hit enters
        // nobody's totals but can still be the largest on a boss.
        if (to is { attribute: InTeamAttribute.Boss })
            MaxDamageToBoss = Math.Max(MaxDamageToBoss, damage);
    }

    /// <summary>
    /// The dead character loses the kills he had gathered, and the killer gains one.
    /// </summary>
    public void DeadEvent(ObjectHandle dead, ObjectHandle killer)
    {
        if (!AreKnown(dead, killer))
            return;
        NeedPrivateCharaInfo(dead).killCharaList.Clear();
        var kills = NeedPrivateCharaInfo(killer).killCharaList;
        // A repeated report of the same death adds nothing. After a revival the handle is gone
        // from the lists, so a second defeat counts again.
        if (!kills.Contains(dead))
            kills.Add(dead);
    }

    /// <summary>
    /// Takes the defeat back: the revived one disappears from every list of kills, so his killer's
    /// killCharaNum falls by one, and he himself starts again without kills.
    /// </summary>
    public void Resurrection(ObjectHandle revived, ObjectHandle reviver)
    {
        if (!AreKnown(revived, reviver))
            return;
        NeedPrivateCharaInfo(revived).killCharaList.Clear();
        foreach (var info in privateCharaInfoList.valueList)
            info.killCharaList.Remove(revived);
    }

    /// <summary>
    /// Both must be known to the team manager, otherwise a record would be created for a handle
    /// that belongs to nobody.
    /// </summary>
    bool AreKnown(ObjectHandle one, ObjectHandle two) =>
        battle.teamManager.GetTeamCharacterInfo(one) is not null && battle.teamManager.GetTeamCharacterInfo(two) is not null;

    /// <summary>
    /// Counts by statue, not by handle: two enemies with the same statueId give 2. AreaReset leaves
    /// these counts alone.
    /// </summary>
    public void KillEnemy(string statueId) => KillEnemyInfo[statueId] = KillEnemyInfo.TryGetValue(statueId, out int count) ? count + 1 : 1;

    public void UpdateChain(int chainNum)
    {
        CurrentChainNum = chainNum;
        MaxChainNum = Math.Max(MaxChainNum, chainNum);
    }

    public void UpdateChainRate(float rate, bool isOverride)
    {
        CurrentChainRate = rate;
        isOverrideChainRate = isOverride;
    }

    /// <summary>An enemy leaves what he had.</summary>
    internal void AddDrops(DTBattleAreaSettingElement enemy, int area)
    {
        // Each drop gets a record of its own, which stays in DropItemList for the rest of the
        // battle. areaNum and seq together tell which enemy it came from, as seq is a number
        // within the area.
        foreach (var drop in enemy.dropList)
        {
            var found = drops.Take();
            found.dataType = drop.dataType;
            found.dataId = drop.dataId;
            found.count = drop.count;
            found.areaNum = area;
            found.seq = enemy.seq;
            DropItemList.Add(found);
        }
    }

    internal void UpdateTeams()
    {
        Update(players, TeamType.Player);
        Update(enemies, TeamType.Enemy);
    }

    void Update(List<Character> side, TeamType team)
    {
        // Emptied and refilled in place, so a list handed out earlier by GetMyTeamList changes
        // with it.
        side.Clear();
        foreach (var member in battle.teamManager.Members(team, includeAssist: true))
            if (battle.GetCharacter(member.handle) is { } character)
                side.Add(character);
    }

    /// <summary>The members and the assist of the character's own side; none when nobody knows him.</summary>
    public List<Character>? GetMyTeamList(ObjectHandle handle) => OfSide(handle, players, enemies);
    /// <summary>
    /// The same lookup with the two lists exchanged: a player gets the enemies, an enemy the
    /// players.
    /// </summary>
    public List<Character>? GetOpposeTeamList(ObjectHandle handle) => OfSide(handle, enemies, players);

    /// <summary>
    /// The side is looked up in the lists of the last UpdateTeams, but the figures date from the
    /// last BattleLogManager.Update.
    /// </summary>
    public TeamInfo? GetTeamInfo(ObjectHandle handle)
    {
        if (Holds(players, handle))
            return MyTeamInfo;
        return Holds(enemies, handle) ? EnemyTeamInfo : null;
    }

    /// <summary>
    /// Returns the Blackboard's own list, so a caller that alters it alters what everyone else
    /// sees.
    /// </summary>
    List<Character>? OfSide(ObjectHandle handle, List<Character> forPlayers, List<Character> forEnemies)
    {
        if (Holds(players, handle))
            return forPlayers;
        return Holds(enemies, handle) ? forEnemies : null;
    }

    static bool Holds(List<Character> team, ObjectHandle handle)
    {
        foreach (var character in team)
            if (character.Handle == handle)
                return true;
        return false;
    }

    /// <summary>
    /// Null until the character has taken part in counted damage, a death or a revival; asking
    /// creates nothing.
    /// </summary>
    public PrivateCharaInfo? GetPrivateCharaInfo(ObjectHandle handle) =>
        privateCharaInfoList.TryGetValue(handle.Id, out var info) ? info : null;

    /// <summary>
    /// For writing only: creates the missing record, so callers first make sure that the handle is
    /// known.
    /// </summary>
    PrivateCharaInfo NeedPrivateCharaInfo(ObjectHandle handle)
    {
        if (GetPrivateCharaInfo(handle) is { } info)
            return info;
        privateCharaInfoList.Add(handle.Id, info = infos.Take());
        return info;
    }

    /// <summary>What can happen in this area has room.</summary>
    internal void Expect()
    {
        // Reckons with the case that no member has a record yet: with 3 records and 5 members,
        // room is made for 8. For drops it assumes that each enemy leaves all he has.
        int members = battle.teamManager.Members(includeAssist: true).Count(), found = 0;
        foreach (var enemy in battle.teamManager.Members(TeamType.Enemy))
            found += enemy.enemyInfo?.dropList.Count ?? 0;
        drops.Fill(found);
        DropItemList.EnsureCapacity(DropItemList.Count + found);
        infos.Fill(members);
        privateCharaInfoList.EnsureCapacity(privateCharaInfoList.Count + members);
        KillEnemyInfo.EnsureCapacity(KillEnemyInfo.Count + members);
        // Each side gets room for all members together, which is more than either can need.
        players.EnsureCapacity(members);
        enemies.EnsureCapacity(members);
    }

    /// <summary>Forgets those who are no longer there, not how many somebody has defeated.</summary>
    public void AreaReset()
    {
        // Runs backwards because removing an entry moves up those behind it, which a forward loop
        // would then skip.
        for (int i = privateCharaInfoList.Count - 1; i >= 0; i--)
        {
            // Whoever belongs to no team loses his record. For the others the span is cleared, not
            // the list: three kills become three invalid handles and killCharaNum stays 3, whereas
            // clearing the list would make it 0.
            if (battle.teamManager.GetTeamType(new ObjectHandle { Id = privateCharaInfoList.keyList[i] }) == TeamType.None)
                privateCharaInfoList.RemoveIndex(i);
            else
                CollectionsMarshal.AsSpan(privateCharaInfoList.valueList[i].killCharaList).Clear();
        }
        // Comes last, since the room needed is reckoned from the records that are left.
        Expect();
    }

    public void LoadInit(Func<ObjectHandle, ObjectHandle> changeObjHandleFunc)
    {
        var saved = privateCharaInfoList;
        // A new dictionary keeps old and new keys apart: if 1 becomes 2 and 2 becomes 3, changing
        // them in place would make the first meet the second. Each saved handle needs a new one of
        // its own.
        privateCharaInfoList = new();
        for (int i = 0; i < saved.Count; i++)
        {
            // The defeated are handles too and must change with the keys, or a later revival would
            // not find them.
            saved.valueList[i].killCharaList = saved.valueList[i].killCharaList.ConvertAll(handle => changeObjHandleFunc(handle));
            privateCharaInfoList.Add(changeObjHandleFunc(new() { Id = saved.keyList[i] }).Id, saved.valueList[i]);
        }
    }
}
