using System.Security.Cryptography;

namespace Qov.Server;

/// <summary>The areas of a stage: the same enemies as opponents in a turn battle and as waves in an action battle.</summary>
public static class QuestAreas
{
    extension(Call call)
    {
        public List<PlannedDrop> PlanDrops(Stage stage)
        {
            List<PlannedDrop> drops = [];
            foreach (var (area, info) in call.World.AreasOf(stage.stageId).Index())
                for (int enemy = 0; enemy < info.enemies.Count && stage.drops.Count > 0; enemy++)
                    if (RandomNumberGenerator.GetInt32(100) < stage.dropPercent)
                        drops.Add(new() { areaNum = area + 1, seq = enemy + 1, drop = RandomNumberGenerator.GetInt32(stage.drops.Count) });
            return drops;
        }

        public List<AreaInfo> Areas(Stage stage, List<PlannedDrop> drops) =>
            [.. call.World.AreasOf(stage.stageId).Select((area, i) => call.Fill(area, i + 1, stage, drops))];

        AreaInfo Fill(Area area, int number, Stage stage, List<PlannedDrop> drops)
        {
            var info = area.Copy<AreaInfo>();
            info.areaNum = number;
            info.areaId = AreaId(stage.stageId, number);
            foreach (var (i, enemy) in area.enemies.Index())
            {
                var statue = Strengthened(call.World.StatueAt<EnemyStatueInfo>(enemy.StatueId, enemy.Level), area);
                var isBoss = enemy.IsBoss ? BoolType.True : BoolType.False;
                var planned = drops.Where(drop => drop.areaNum == number && drop.seq == i + 1);
                List<DropInfo> leaves = [.. planned.Select(drop => Drop(stage.drops[drop.drop]))];
                info.areaSettingList.Add(new()
                {
                    seq = i + 1,
                    AiId = enemy.Ai,
                    enemyStatueInfo = statue,
                    dropList = leaves,
                    bossFlag = isBoss,
                });
                var place = area.PlaceOf(i + 1);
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
            for (int wave = info.waveList.Max(static row => row.waveNum); wave > 1; wave--) // whoever comes later waits until somebody walks into his zone
                info.waveList.Add(new() { areaId = info.areaId, waveNum = wave, type = "TRIGGER", pivot = $"TRIGGER_{wave:00}" });
            info.waveList = [.. info.waveList.OrderBy(static row => row.waveNum)]; // rows of a wave stand together
            return info;
        }
    }

    static EnemyStatueInfo Strengthened(EnemyStatueInfo statue, Area area)
    {
        statue.atk = statue.atk * area.strength / 100;
        statue.hp = statue.hp * area.toughness / 100;
        statue.def = statue.def * area.toughness / 100;
        return statue;
    }

    static DropInfo Drop(Reward reward) => new() { dataType = reward.dataType, dataId = reward.dataId, count = reward.count };

    static string AreaId(string stageId, int areaNum) => $"{stageId}_{areaNum:00}";

    extension(PlannedDrop drop)
    {
        /// <summary>The turn battle names the enemy by his place in the area, the action battle by the place where he came in.</summary>
        public bool WasPickedUp(VorlanEndRequest request, Area area)
        {
            string areaId = AreaId(request.stageId, drop.areaNum);
            return request.dtDropList.Exists(picked => picked.areaNum == drop.areaNum && picked.seq == drop.seq)
                || request.dropList.Exists(picked => picked.areaId == areaId && area.PlaceOf(drop.seq) == (picked.waveNum, picked.offset));
        }
    }
}
