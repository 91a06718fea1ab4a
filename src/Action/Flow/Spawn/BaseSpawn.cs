/*
 * Runs one wave of enemies from its setup to its end. SetupTrigger, SetupRespawn and
 * RegistSpawnData fill it first; InitSpawn then brings its enemies or, with a trigger, looks up
 * the zone, and Update does nothing before that. Whoever comes passes through CreateStatue and
 * ComeIn, and a main character also through Enrol, which hands him to his SpawnData. Battle events
 * find that SpawnData again by its handle, and IsOver judges by it whether the wave is finished.
 * Init and Destroy begin and end the listening to those events.
 */
using static Qov.BattleManager;

namespace Qov;

/// <summary>One wave: who comes with it, when, and whether it is over.</summary>
/// <param name="parentRootObj">Where its enemies hang.</param>
public sealed class BaseSpawn(SceneObject? parentRootObj)
{
    readonly List<SpawnData> spawnDataList = [];

    /// <summary>Who comes back next. As long as he stands, nobody does.</summary>
    readonly Queue<SpawnData> spawnDataQueue = new();

    /// <summary>How the wave comes: by a zone, again and again. Null: at once, and once.</summary>
    WaveInfo? trigger, respawn;

    SpawnTriggerController? zone;
    /// <summary>
    /// Counts returns only, and at the moment they are asked for; spawnSumNum counts every body
    /// that ComeIn receives, first comers included.
    /// </summary>
    int reSpawnSumNum;
    double lastSpawnTimeSec;
    bool isInit;

    /// <summary>
    /// A wave without enemies answers 0.
    /// </summary>
    public int Wave => spawnDataList is [var first, ..] ? first.Row.waveNum : 0;
    public bool IsTriggerType => trigger is not null;
    public bool IsTriggered { get; private set; }
    public SceneObject? GetTriggerPositionObj() => zone.Exists() ? zone.Object : null;

    /// <summary>How many will have come in the end, how many are still to come, and how many have fallen.</summary>
    public int GetSpawnEndTotalNum() => spawnDataList.Count + (respawn?.spawnNum ?? 0);
    public int GetSpawnEnableTotalNum() => GetSpawnEndTotalNum() - spawnSumNum;
    public int GetSpawnDeadTotalNum()
    {
        int sum = 0;
        foreach (var data in spawnDataList)
            sum += data.GetDeadObjNum();
        return sum;
    }

    int spawnSumNum;

    /// <summary>All who will have come in the end, in the order in which they do.</summary>
    public IEnumerable<CharacterEntry> Coming => spawnDataList.Count == 0 ? [] : Enumerable.Range(0, GetSpawnEndTotalNum())
        .Select(number => spawnDataList[number % spawnDataList.Count].Entry).OfType<CharacterEntry>();

    /// <summary>How many of them come together.</summary>
    public int AtOnce => spawnDataList.Count;

    // While the area is set up

    public void SetupTrigger(WaveInfo row) => trigger = row;

    public void SetupRespawn(WaveInfo row) => respawn = row;

    public void RegistSpawnData(SpawnData data)
    {
        // The list keeps the order of registration for good, while the queue is turned round with
        // each return.
        spawnDataList.Add(data);
        spawnDataQueue.Enqueue(data);
    }

    public void Init() => BattleManager.Instance.RegistBattleEvent(BattleEventCallback);

    public void Destroy() => BattleManager.Instance.RemoveBattleEvent(BattleEventCallback);

    // While it is fought

    public void InitSpawn()
    {
        if (isInit)
            return;
        isInit = true;
        if (trigger is not null)
            zone = Scenes.FindObject(trigger.pivot)?.Get<SpawnTriggerController>();
        foreach (var data in spawnDataList)
        {
            // Each SpawnData is initialised even if the wave still waits for its zone; only the
            // coming itself is put off.
            data.Init();
            if (trigger is null)
                CreateStatue(data, isRespawn: false);
        }
    }

    public void Update()
    {
        if (!isInit)
            return;
        UpdateTrigger();
        UpdateRespawn();
    }

    void UpdateTrigger()
    {
        // The zone is acted on once: IsTriggered stays true afterwards, and the introduction
        // starts only after all first enemies have been asked for.
        if (trigger is null || IsTriggered || !zone.Exists() || !zone.isTriggered)
            return;
        IsTriggered = true;
        foreach (var data in spawnDataList)
            CreateStatue(data, isRespawn: false);
        VorlanQuestManager.Instance.StartEnemySpawnIntroduce(trigger.cutinEvent, trigger.cameraTarget);
    }

    void UpdateRespawn()
    {
        const int Milliseconds = 1000;
        // Nobody returns without a RESPAWN row, before the zone of a triggered wave was entered,
        // or once spawnNum returns are used up.
        if (respawn is null || IsTriggerType && !IsTriggered || reSpawnSumNum >= respawn.spawnNum)
            return;
        double now = TimeManager.Instance.GameTimeSecond;
        // The interval is given in milliseconds: 3000 means 3 seconds since the last return. Only
        // a living character at the head of the queue holds it back; a missing character or status
        // does not.
        if (now < lastSpawnTimeSec + respawn.intervalTime / Milliseconds || !spawnDataQueue.TryPeek(out var next)
            || next.Character?.Status?.IsDead() == false)
            return;
        CreateStatue(next, isRespawn: true);
        lastSpawnTimeSec = now;
        reSpawnSumNum++;
        // The head goes to the back, so with enemies A and B and a spawnNum of 3 the returns are
        // A, B, A. If B falls first, he still waits until A is dead. Coming foretells the same
        // order with its remainder.
        spawnDataQueue.Enqueue(spawnDataQueue.Dequeue());
    }

    void CreateStatue(SpawnData data, bool isRespawn)
    {
        if (data.Entry is not { } entry)
            return;
        var place = isRespawn ? data.GetRespawnPivotObj() : data.FirstPlace;
        // The callback is static and gets what it needs as a tuple, so no closure is made for each
        // enemy.
        StatueObjectManager.Instance.CreateStatueInstance(entry, static (character, coming) => coming.wave.ComeIn(character, coming.data,
            coming.place), (wave: this, data, place));
    }

    void ComeIn(CharacterObject character, SpawnData data, SceneObject? place)
    {
        character.Object.Active = true;
        if (parentRootObj.Exists())
            character.Object.SetParent(parentRootObj);
        Place(character, place);
        // Only the main character represents the SpawnData and is counted in the battle log;
        // another body that comes along is just placed and given the effect.
        if (character.IsMainCharacter)
            Enrol(character, data);
        character.SetVorlanEffect(VorlanQuestSceneManager.Instance.GetCurrentVorlanEffectInfo()?.abilityInfo);
        spawnSumNum++;
    }

    static void Enrol(CharacterObject character, SpawnData data)
    {
        character.SetObjectTag(data.Row.label);
        if (data.IsBoss)
            character.Attribute |= CharacterAttribute.Boss;
        if (data.Disappears)
            character.Attribute |= CharacterAttribute.Disappear;
        data.SetCreateObject(character);
        BattleManager.Instance.SendLog(BattleLogManager.LogType.EnemyNum, 1, isAdd: true);
    }

    static void Place(QovObject item, SceneObject? place)
    {
        // Without a place the item stands at the origin, unturned.
        item.Position = place?.Position ?? default;
        item.Rotation = place?.Rotation ?? System.Numerics.Quaternion.Identity;
    }

    // Whether it is over

    /// <summary>Everybody is out of the fight: bosses by death, the others also by leaving it.</summary>
    public bool IsSpawnEnd() => IsOver(static character => character.IsCharacterAttribute(CharacterAttribute.Boss)
        ? character.Status?.IsDead() != false : character.Status?.IsRetired() != false);

    /// <summary>
    /// A character without a status counts as dead, here as in IsSpawnEnd.
    /// </summary>
    public bool IsSpawnAllDead() => IsOver(static character => character.Status?.IsDead() != false);

    bool IsOver(Predicate<CharacterObject> isOut)
    {
        // While returns are outstanding or the zone is untouched the wave can't be over, even if
        // everybody on the ground has fallen.
        if (reSpawnSumNum < (respawn?.spawnNum ?? 0) || IsTriggerType && !IsTriggered)
            return false;
        // Each SpawnData must have had a body: an invalid handle means its enemy has yet to come.
        // A valid handle whose character is gone counts as out.
        foreach (var data in spawnDataList)
            if (!data.createObjectHandle.Valid || data.Character is { } character && !isOut(character))
                return false;
        return true;
    }

    // What happens to its enemies

    public void ExecSpawnObject(Action<CharacterObject> action)
    {
        foreach (var data in spawnDataList)
            if (data.Character is { } character)
                action(character);
    }

    public void DisposeSpawnObj(bool onlyDead) => ExecSpawnObject(character =>
    {
        // Bodies without a status go too; only those known to be alive are spared.
        if (onlyDead && character.Status?.IsDead() == false)
            return;
        // The message has to go out first, while the object is still there to receive it.
        ObjectMessage.SendMessage(ObjectMessage.Type.DeadDisappear, character.Object);
        StatueObjectManager.Instance.DisposeStatueInstance(character.Handle);
    });

    public void ResetSpawnPosition() => ExecSpawnObject(ResetObjectPosition);

    SpawnData? GetSpawnData(QovObject? item)
    {
        // The validity check keeps a SpawnData without a body from matching an item by an equally
        // invalid handle.
        foreach (var data in spawnDataList) // for every event of the battle
            if (item is not null && data.createObjectHandle.Valid && data.createObjectHandle == item.Handle)
                return data;
        return null;
    }

    void ResetObjectPosition(QovObject item)
    {
        // Back to the first place, or to the respawn point if there is none.
        if (GetSpawnData(item) is { } data)
            Place(item, data.FirstPlace ?? data.GetRespawnPivotObj());
    }

    void BattleEventCallback(BattleEventType eventType, QovObject? targetObj, float arg1, float arg2)
    {
        if (eventType is not (BattleEventType.Dead or BattleEventType.MoveToSafePosition) || GetSpawnData(targetObj) is not { } data)
            return;
        if (eventType == BattleEventType.Dead)
            OnDead(data, targetObj!);
        else
        {
            // Moved first, then the AI is restarted, so that it begins again from the new
            // position. RestartAI leaves an AI alone that wasn't running.
            ResetObjectPosition(targetObj!);
            if (targetObj is CharacterObject character)
                BattleSceneUtil.RestartAI(character);
        }
    }

    /// <summary>
    /// Books the defeat, then each drop with its effect where the enemy fell and an event carrying
    /// its count. The KillEnemy entry of 1 answers the EnemyNum entry of 1 made in Enrol.
    /// </summary>
    static void OnDead(SpawnData data, QovObject fallen)
    {
        var battle = BattleManager.Instance;
        battle.AddDefeatEnemyInfo(data.Row.enemyStatueInfo?.statueId ?? "");
        foreach (var drop in data.Drops)
        {
            battle.AddDropItem(drop);
            CommonUIManager.Instance.StartFrameEvent("tl_res_170", loopPlay: false, notPlayerDisposeOnPlayFinish: false, fallen.Position);
            battle.PushEvent(BattleEventType.GetDropItemEffectEnd, fallen, drop.count);
        }
        battle.SendLog(BattleLogManager.LogType.KillEnemy, 1, isAdd: true);
    }
}
