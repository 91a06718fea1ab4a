/*
 * Turns a stage's areas into the rows that a client plays: each enemy goes into areaSettingList
 * and into waveList, with the same statue and the same drop list. PlanDrops rolls the dice once
 * when a stage begins; the plan stays with the running quest and is handed to Areas whenever a
 * session is built, so a break doesn't change the loot. Areas and enemies are numbered from 1 in
 * table order, and WasPickedUp matches the battle's report by these same numbers.
 */
namespace Qov.Server;

/// <summary>The areas of a stage: the same enemies as opponents in a turn battle and as waves in an action battle.</summary>
public static class QuestAreas
{
    const int AllWaves = -1;
    const string Boss = "BOSS";

    extension(Call call)
    {
        public List<PlannedDrop> PlanDrops(Stage stage)
        {
            List<PlannedDrop> drops = [];
            var dice = call.World.Dice;
            // Each enemy has a roll of its own, and a second roll picks what he leaves. The plan
            // keeps only the index into stage.drops, so reordering that list changes what a
            // running quest brings. An empty list ends the loop before anything is rolled.
            foreach (var (area, info) in call.World.AreasOf(stage.stageId).Index())
                for (int enemy = 0; enemy < info.enemies.Count && stage.drops.Count > 0; enemy++)
                    if (dice.Below(100) < stage.dropPercent)
                        drops.Add(new() { areaNum = area + 1, seq = enemy + 1, drop = dice.Below(stage.drops.Count) });
            return drops;
        }

        public List<AreaInfo> Areas(Stage stage, List<PlannedDrop> drops) =>
            [.. call.World.AreasOf(stage.stageId).Select((area, i) => call.Fill(area, i + 1, stage, drops))];

        AreaInfo Fill(Area area, int number, Stage stage, List<PlannedDrop> drops)
        {
            var info = area.Copy<AreaInfo>();
            info.areaNum = number;
            info.areaId = AreaId(stage.stageId, number);
            if (call.IsCleared(stage.stageId))
                info.endEventId = ""; // it was told
            if (call.World.Gimmicks.TryGetValue(area.gimmick, out var gimmick))
            {
                info.mapGimmickInfo = gimmick.Copy<MapGimmickInfo>();
                if (gimmick.helper != "")
                    info.mapGimmickInfo.assistStatueMasterInfo =
                        call.World.StatueAt<AssistStatueInfoMini>(gimmick.helper, gimmick.helperLevel);
            }
            info.vampireDayNight = info.dayNight == AreaMapTimeType.Day ? AreaMapTimeType.Night : info.dayNight;
            foreach (var (i, enemy) in area.enemies.Index())
            {
                var statue = Strengthened(call.World.StatueAt<EnemyStatueInfo>(enemy.StatueId, enemy.Level), area);
                var isBoss = enemy.IsBoss ? BoolType.True : BoolType.False;
                // PlanDrops makes at most one drop for an enemy, so this list holds one entry or
                // none.
                var planned = drops.Where(drop => drop.areaNum == number && drop.seq == i + 1);
                List<DropInfo> leaves = [.. planned.Select(drop => Drop(stage.drops[drop.drop]))];
                info.areaSettingList.Add(new()
                {
                    seq = i + 1,
                    AiId = enemy.Ai,
                    enemyStatueInfo = statue,
                    dropList = leaves,
                    bossFlag = isBoss,
                    backFlag = enemy.Waits ? BoolType.True : BoolType.False,
                });
                // With waves of 2 and 3, enemy 4 gets wave 2, offset 2. Without waves each enemy
                // is in wave 1 and his offset is his seq.
                var place = area.PlaceOf(i + 1);
                // An Ai that isn't a number, such as "guard", becomes AIId 0 here, while
                // areaSettingList carries the text as it is.
                info.waveList.Add(new()
                {
                    areaId = info.areaId,
                    waveNum = place.Wave,
                    type = "NORMAL_SET",
                    pivot = $"WAVE_{place.Wave:00}",
                    offset = place.Offset,
                    enemyStatueInfo = statue,
                    AIId = int.TryParse(enemy.Ai, out int ai) ? ai : 0,
                    dropList = leaves,
                    bossFlag = isBoss,
                });
            }
            // Has to follow the loop over the enemies, because Ways searches the rows added there
            // for the boss of its wave.
            foreach (var (i, come) in area.waves.Index())
                info.waveList.AddRange(Ways(come, i + 1, info));
            int bossWave = info.waveList.Find(static row => row.bossFlag == BoolType.True)?.waveNum ?? AllWaves;
            info.clearWaveNum = info.clearAreaType == DTBattleClearAreaType.KILL_BOSS ? bossWave : AllWaves;
            // OrderBy is stable: within a wave the enemies keep their order, and the TRIGGER and
            // RESPAWN rows added later stay behind them.
            info.waveList = [.. info.waveList.OrderBy(static row => row.waveNum)]; // rows of a wave stand together
            return info;
        }
    }

    /// <summary>How a wave comes, when that isn't all at once. A boss who steps in later is shown to the player.</summary>
    static IEnumerable<WaveInfo> Ways(Wave come, int number, AreaInfo info)
    {
        const int BossShot = 201, Milliseconds = 1000;
        // Yields up to two rows: "1:zone:again:4:8" gives a TRIGGER and a RESPAWN with spawnNum 4
        // and intervalTime 8000.
        if (come.HasZone)
        {
            var boss = info.waveList.Find(row => row.waveNum == number && row.bossFlag == BoolType.True);
            // The trigger's cameraTarget finds the boss by this label, so both must use the same
            // constant.
            boss?.label = Boss;
            yield return new()
            {
                areaId = info.areaId, waveNum = number, type = "TRIGGER", pivot = $"TRIGGER_{number:00}",
                cutinEvent = boss is null ? 0 : BossShot, cameraTarget = boss is null ? "" : Boss,
            };
        }
        if (come.Returns > 0)
            yield return new()
            {
                areaId = info.areaId, waveNum = number, type = "RESPAWN", spawnNum = come.Returns,
                intervalTime = come.Seconds * Milliseconds,
            };
    }

    /// <summary>
    /// In percent, for each level. By hand one steps aside, and has more to answer with the further one is:
    /// so a blow that meets costs more.
    /// </summary>
    const float HarderByHand = 2.5f;

    /// <summary>
    /// Changes the statue it is given and returns that same object, so one shared between calls
    /// would grow with each of them.
    /// </summary>
    static EnemyStatueInfo Strengthened(EnemyStatueInfo statue, Area area)
    {
        bool isByHand = area.waves.Count > 0;
        statue.atk = statue.atk * area.strength / 100;
        // Builds on the attack already scaled by strength: 200 at strength 150 is 300, and at
        // level 10 another 25 percent makes it 375.
        if (isByHand)
            statue.atk += (int)(statue.atk * statue.level * HarderByHand / 100);
        statue.hp = statue.hp * area.toughness / 100;
        statue.def = statue.def * area.toughness / 100;
        return statue;
    }

    static DropInfo Drop(Reward reward) => new() { dataType = reward.dataType, dataId = reward.dataId, count = reward.count };

    /// <summary>
    /// Area 2 of stage "X" is "X_02". Fill sends this id and WasPickedUp compares with it, so both
    /// must build it here.
    /// </summary>
    static string AreaId(string stageId, int areaNum) => $"{stageId}_{areaNum:00}";

    extension(PlannedDrop drop)
    {
        /// <summary>The turn battle names the enemy by his place in the area, the action battle by the place where he came in.</summary>
        public bool WasPickedUp(VorlanEndRequest request, Area area)
        {
            string areaId = AreaId(request.stageId, drop.areaNum);
            // With waves of 2 and 3, the drop of enemy 4 matches seq 4 in dtDropList, or wave 2
            // with offset 2 in dropList. A drop reported twice still counts once.
            return request.dtDropList.Exists(picked => picked.areaNum == drop.areaNum && picked.seq == drop.seq)
                || request.dropList.Exists(picked => picked.areaId == areaId && area.PlaceOf(drop.seq) == (picked.waveNum, picked.offset));
        }
    }
}
