/*
 * Holds the waves of an area and drives them frame by frame. SetupSpawnData turns the rows into
 * BaseSpawn objects, RunInitSpawn lets them begin, and after Run OnFrame updates them unless the
 * battle stands still. OnFrame also clears away characters that have disappeared, in matches
 * between players too. The remaining methods pass a request on to the waves or sum up and compare
 * their answers.
 */
using System.Numerics;

namespace Qov;

/// <summary>Brings an area's enemies onto the map, wave by wave. All waves are set up at once; each knows itself when it comes.</summary>
public class GameObjectSpawnManager : BaseSingleton<GameObjectSpawnManager>
{
    public enum State { Stop, Run }

    /// <summary>Every wave.</summary>
    public const int AllWaves = -1;

    const int MostEnemies = 32;

    readonly List<BaseSpawn> spawnObjectList = [];
    /// <summary>
    /// Filled by CheckDeadObject and emptied again within the same frame.
    /// </summary>
    readonly List<ObjectHandle> disappeared = new(8);
    /// <summary>
    /// Kept as a field so that OnFrame doesn't create a new delegate each time.
    /// </summary>
    readonly GameObjectManager.CheckObjectFunc checkDeadObjectFunc;

    public GameObjectSpawnManager() => checkDeadObjectFunc = CheckDeadObject;

    public State state { get; private set; }

    static SceneObject? Root => GameSceneManager.Instance.GetSceneRootGameObject("Manager", GameConst.CharacterRootName)
        ?.Find(GameConst.BattleEnemyRootName);

    /// <summary>Forgets all waves.</summary>
    public override void Init()
    {
        // Each wave must stop listening before it is dropped, or the battle's events would still
        // reach it.
        foreach (var wave in spawnObjectList)
            wave.Destroy();
        spawnObjectList.Clear();
        disappeared.Clear();
    }

    /// <summary>Makes the waves of an area. Rows of one wave stand together; they are read from the last to the first.</summary>
    public void SetupSpawnData(IReadOnlyList<WaveInfo> waveInfoList)
    {
        Init();
        int bosses = 0, staying = 0;
        BaseSpawn? wave = null;
        for (int i = waveInfoList.Count - 1; i >= 0; i--)
        {
            var row = waveInfoList[i];
            // The row after this one was read just before, so a different number there begins a
            // new wave. Numbers 1, 1, 2 give wave 2 first, then one wave 1 with both rows. The
            // null test comes first because the last row has no successor.
            if (wave is null || row.waveNum != waveInfoList[i + 1].waveNum)
            {
                wave = new BaseSpawn(Root);
                wave.Init();
                spawnObjectList.Add(wave);
            }
            // TRIGGER and RESPAWN rows say how the wave comes, each NORMAL_SET row adds one enemy,
            // and other types are passed over.
            switch (row.type)
            {
                case "TRIGGER": wave.SetupTrigger(row); break;
                case "RESPAWN": wave.SetupRespawn(row); break;
                case "NORMAL_SET":
                    // The boss flag wins: a boss is never numbered among those who disappear. Both
                    // numbers run on through all waves in reading order, from 0, and -1 means not
                    // of that kind.
                    bool isBoss = row.bossFlag == BoolType.True, stays = !isBoss && row.disappear == BoolType.True;
                    wave.RegistSpawnData(new(row, isBoss ? bosses++ : -1, stays ? staying++ : -1));
                    break;
            }
        }
        Root?.Expect(MostEnemies);
        // Must come after the loop, since it adds up the enemies of the finished waves and goes
        // through all who will come.
        ReadyFighters.Prepare(spawnObjectList);
    }

    public void RunInitSpawn() => spawnObjectList.ForEach(static wave => wave.InitSpawn());

    public void Run() => state = State.Run;

    public override void OnFrame()
    {
        if (state == State.Run || BattleManager.Instance.vsMode) // also where nobody comes up, called ones vanish
        {
            // The handles are collected first and disposed of afterwards, so nothing is removed
            // while the objects are being gone through.
            GameObjectManager.Instance.CheckAllObject(checkDeadObjectFunc, GameObjectManager.ObjectType.Normal);
            foreach (var handle in disappeared)
                StatueObjectManager.Instance.DisposeStatueInstance(handle);
            disappeared.Clear();
        }
        if (state != State.Run)
            return;
        // A standstill stops zones and returns, but not the clearing away above.
        if (PauseManager.Instance.IsPauseType(PauseManager.PauseType.BattleStandstill))
            return;
        for (int i = 0; i < spawnObjectList.Count; i++)
            spawnObjectList[i].Update();
    }

    bool CheckDeadObject(ObjectHandle handle, QovObject item)
    {
        if (item is CharacterObject && item.Status?.IsDisappeared() == true && !disappeared.Contains(handle))
            disappeared.Add(handle);
        return true;
    }

    /// <summary>Out of sight while the winners pose.</summary>
    public void ShowEnemies(bool show) => Root?.Active = show;

    public void DisposeAllSpawnObj() => spawnObjectList.ForEach(static wave => wave.DisposeSpawnObj(onlyDead: false));
    public void DisposeAllDeadSpawnObj() => spawnObjectList.ForEach(static wave => wave.DisposeSpawnObj(onlyDead: true));
    public void ResetSpawnPosition() => spawnObjectList.ForEach(static wave => wave.ResetSpawnPosition());
    public void ExecSpawnObject(Action<CharacterObject> action) => spawnObjectList.ForEach(wave => wave.ExecSpawnObject(action));

    // What others want to know

    /// <param name="checkWaveId">One wave, or <see cref="AllWaves"/>.</param>
    public bool IsSpawnEnd(int checkWaveId) => Holds(checkWaveId, static wave => wave.IsSpawnEnd());
    public bool IsSpawnAllDead(int checkWaveId) => Holds(checkWaveId, static wave => wave.IsSpawnAllDead());

    /// <summary>
    /// For AllWaves an area without waves counts as over, whereas a single number that no wave has
    /// gives false.
    /// </summary>
    bool Holds(int checkWaveId, Predicate<BaseSpawn> isOver) =>
        checkWaveId == AllWaves ? spawnObjectList.TrueForAll(isOver) : GetSpawnData(checkWaveId) is { } wave && isOver(wave);

    public BaseSpawn? GetSpawnData(int waveId)
    {
        // The first match wins, and the list begins with the wave of the last rows.
        foreach (var wave in spawnObjectList) // in each frame
            if (wave.Wave == waveId)
                return wave;
        return null;
    }

    /// <summary>All that the area will ever see, those who come back included.</summary>
    public int GetSpawnEndTotalNum()
    {
        int sum = 0; // in each frame: without an enumerator
        foreach (var wave in spawnObjectList)
            sum += wave.GetSpawnEndTotalNum();
        return sum;
    }

    public int GetSpawnDeadTotalNum()
    {
        int sum = 0;
        foreach (var wave in spawnObjectList)
            sum += wave.GetSpawnDeadTotalNum();
        return sum;
    }

    /// <summary>Where the next wave waits.</summary>
    public SceneObject? GetNearestTriggerSpawnObj(Vector3 position, bool checkNotTriggered)
    {
        SceneObject? nearest = null;
        float least = float.PositiveInfinity;
        foreach (var wave in spawnObjectList)
        {
            // Passed over are waves without a trigger, those already triggered if the caller asks
            // for that, and those whose zone can't be found, as before InitSpawn.
            if (!wave.IsTriggerType || checkNotTriggered && wave.IsTriggered || wave.GetTriggerPositionObj() is not { } zone)
                continue;
            // Squares are enough to compare: 3 and 4 away become 9 and 16, in the same order and
            // without a root. At equal distance the wave earlier in the list stays; with no
            // candidate the result is null.
            float distance = Vector3.DistanceSquared(zone.Position, position);
            if (distance < least)
            {
                nearest = zone;
                least = distance;
            }
        }
        return nearest;
    }
}
