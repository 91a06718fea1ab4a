using System.Security.Cryptography;
using static Qov.ResponseParameterCode;

namespace Qov.Server;

/// <summary>A stage from its start to its end. What it will bring is settled when it starts; the battle only tells what was picked up.</summary>
public static class QuestRun
{
    /// <summary>What a continue costs, in stones.</summary>
    const int continuePrice = 1;

    extension(Call call)
    {
        /// <summary>Takes the stamina and makes the stage the running one; or says why not.</summary>
        public Status Begin(VorlanStartRequest request)
        {
            var (player, seconds) = (call.Player, call.World.Config.apOneRecoveryTime);
            if (call.World.Stages.FirstOrDefault(stage => stage.stageId == request.stageId) is not { } stage)
                return Status.E_VORLAL_NOT_FIND;
            if (!call.IsOpen(stage))
                return Status.E_VORLAL_NOT_START;
            if (!call.MayEnter(stage, request.teamNo))
                return Status.E_VORLAL_NOT_START;
            if (player.stamina.Now(Shapes.StaminaMax(player.rank), seconds, call.Now) < stage.useStamina)
                return Status.E_STAMINA_LACK;
            player.stamina.Spend(stage.useStamina, seconds, call.Now);
            player.RecordOf(stage.stageId).plays++;
            player.running = new()
            {
                stageId = stage.stageId,
                teamNum = request.teamNo,
                supportId = request.supportId,
                seed = RandomNumberGenerator.GetInt32(int.MaxValue),
                drops = call.PlanDrops(stage),
            };
            return Status.E_OK;
        }

        bool MayEnter(Stage stage, int teamNum)
        {
            var chapter = call.World.Chapter(stage.chapterId);
            var team = call.Player.FindTeam(teamNum);
            return call.IsUnlocked(chapter.chapterId, chapter.startConditionItemList) && call.IsUnlocked(stage.stageId, stage.startConditionItemList)
                && stage.startConditionList.TrueForAll(condition => call.IsMet(condition, team));
        }

        /// <summary>With option 1 it must be so, otherwise it must not.</summary>
        bool IsMet(StartConditionInfo condition, Team team) => condition.type switch
        {
            StartConditionType.UserRank => call.Player.rank >= int.Parse(condition.value) == (condition.optionType == 1),
            StartConditionType.StatueID => call.Player.statues.Exists(statue => statue.statueId == condition.value && team.statues.Contains(statue.uid)) == (condition.optionType == 1),
            _ => true,
        };

        List<PlannedDrop> PlanDrops(Stage stage)
        {
            List<PlannedDrop> drops = [];
            foreach (var (area, info) in call.World.AreasOf(stage.stageId).Index())
                for (int enemy = 0; enemy < info.enemies.Count && stage.drops.Count > 0; enemy++)
                    if (RandomNumberGenerator.GetInt32(100) < stage.dropPercent)
                        drops.Add(new() { areaNum = area + 1, seq = enemy + 1, drop = RandomNumberGenerator.GetInt32(stage.drops.Count) });
            return drops;
        }

        /// <summary>All that the client needs to play the running stage, now or after a break.</summary>
        public T Session<T>() where T : StageSessionResponse, new()
        {
            var running = call.Player.running!;
            var stage = call.World.Stage(running.stageId);
            return new()
            {
                userInfo = call.UserInfo(),
                areaList = [.. call.World.AreasOf(stage.stageId).Select((area, i) => Fill(area, i + 1, stage, running, call))],
                supportUserInfo = call.World.Others.FirstOrDefault(other => other.id == running.supportId) is { } other ? call.UserInfoMini(other) : null,
                chapterInfo = call.Chapter(call.World.Chapter(stage.chapterId)),
                teamInfo = call.Team(call.Player.FindTeam(running.teamNum)),
                stageInfo = call.Stage(stage),
                continueCount = running.continues,
            };
        }

        public Status Continue()
        {
            if (call.Player.running is not { } running || call.World.Stage(running.stageId).cannotContinue == BoolType.True)
                return Status.E_VORLAL_NOT_START;
            if (!call.Player.Pay(PayType.Free, Wallet.Stones, continuePrice))
                return Status.E_STONE_LACK;
            running.continues++;
            return Status.E_OK;
        }

        /// <summary>Gives what the stage brings, and closes it.</summary>
        public VorlanEndResponse Win(VorlanEndRequest request)
        {
            var (player, running) = (call.Player, call.Player.running!);
            var stage = call.World.Stage(running.stageId);
            var record = player.RecordOf(stage.stageId);
            var team = player.FindTeam(running.teamNum);
            var done = request.starClearList.Split(',').Select(static number => int.TryParse(number, out int type) ? type : 0)
                .Where(type => stage.missions.Exists(mission => mission.Type == type)).Distinct().ToList();
            record.missions = [.. record.missions.Union(done)];

            bool isFirst = record.clears++ == 0, isMastered = record.isMastered == 0 && record.missions.Count == stage.missions.Count;
            if (isMastered)
                record.isMastered = 1;
            player.Count($"stage {stage.stageId}");
            call.Learn(player, stage.gainRankExp);
            foreach (var statue in player.statues.Where(statue => team.statues.Contains(statue.uid)))
                call.Learn(statue, stage.levelExp);
            player.running = null;
            return new()
            {
                clearRank = QuestMap.RankOf(done.Count),
                starClearList = string.Join(',', done),
                rewardList = call.Give(stage.always),
                dropList = call.Give(running.drops.Where(drop => PickedUp(drop, request)).Select(drop => stage.drops[drop.drop])),
                firstRewardList = call.Give(isFirst ? stage.first : []),
                starRewardList = call.Give(isMastered ? stage.mastered : []),
                gold = stage.always.Where(static reward => reward.dataType == ServerDataType.Money).Sum(static reward => reward.count),
                rankExp = stage.gainRankExp,
                levelExp = stage.levelExp,
                teamInfo = call.Team(team),
                supportUserInfo = call.World.Others.FirstOrDefault(other => other.id == running.supportId) is { } other ? call.UserInfoMini(other) : null,
                userInfo = call.UserInfo(), // last: with all that was given
                eventResult = new(),
            };
        }

        ItemSetInfo Give(IEnumerable<Reward> rewards)
        {
            var given = rewards.ToList();
            given.ForEach(call.Player.Give);
            return call.ItemSet(given);
        }
    }

    /// <summary>The turn battle names the enemy by his place in the area, the action battle by the place where he came in.</summary>
    static bool PickedUp(PlannedDrop drop, VorlanEndRequest request) =>
        request.dtDropList.Exists(picked => picked.areaNum == drop.areaNum && picked.seq == drop.seq)
        || request.dropList.Exists(picked => picked.areaId == AreaId(request.stageId, drop.areaNum) && picked.offset == drop.seq);

    static string AreaId(string stageId, int areaNum) => $"{stageId}_{areaNum:00}";

    static AreaInfo Fill(Area area, int number, Stage stage, RunningQuest running, Call call)
    {
        var info = area.Copy<AreaInfo>();
        info.areaNum = number;
        info.areaId = AreaId(stage.stageId, number);
        foreach (var (i, enemy) in area.enemies.Index())
        {
            var statue = Strengthened(call.World.StatueAt<EnemyStatueInfo>(enemy.StatueId, enemy.Level), area);
            var drops = running.drops.FindAll(drop => drop.areaNum == number && drop.seq == i + 1).ConvertAll(drop => stage.drops[drop.drop])
                .ConvertAll(static reward => new DropInfo { dataType = reward.dataType, dataId = reward.dataId, count = reward.count });
            var isBoss = enemy.IsBoss ? BoolType.True : BoolType.False;
            info.areaSettingList.Add(new() { seq = i + 1, AiId = enemy.Ai, enemyStatueInfo = statue, dropList = drops, bossFlag = isBoss });
            info.waveList.Add(new()
            {
                areaId = info.areaId,
                waveNum = 1,
                type = "NORMAL_SET",
                pivot = "WAVE_01",
                offset = i + 1,
                enemyStatueInfo = statue,
                dropList = drops,
                bossFlag = isBoss,
            });
        }
        return info;
    }

    static EnemyStatueInfo Strengthened(EnemyStatueInfo statue, Area area)
    {
        statue.atk = statue.atk * area.strength / 100;
        statue.hp = statue.hp * area.toughness / 100;
        statue.def = statue.def * area.toughness / 100;
        return statue;
    }

    extension(Player player)
    {
        public Team FindTeam(int teamNum) => player.teams.Find(team => team.teamNum == teamNum) ?? player.MainTeam;

        StageRecord RecordOf(string stageId)
        {
            if (player.Record(stageId) is not { } record)
                player.stages.Add(record = new() { stageId = stageId });
            return record;
        }
    }
}
