/*
 * Spends the evening's seconds on three contests beside the stages: arena, tower and uninvited
 * guests. Each loop asks the server for an opponent, plays the battle here through Outcome, takes
 * its time from secondsLeft and reports the result back. Arena and Tower run before the quests
 * from the second evening on, while FightGuest follows each quest that was tried. The time is
 * checked before a battle and not during it, so the last one may push secondsLeft below zero.
 */
using Qov.Server;

namespace Qov.dtbattle.Bench;

partial class SensiblePlayer
{
    /// <summary>
    /// Until this stage is in cleared, Tower and Help return at once.
    /// </summary>
    const string FirstBoss = "STAGE_01_01_05";

    /// <summary>
    /// These outlive the evening: if the arena or the tower is left out, the diary gets the last
    /// known values again.
    /// </summary>
    int arenaPoints, arenaPlace, floors;

    void Arena()
    {
        const int teams = 3, fever = 10_000;
        for (int team = 1; team <= teams; team++)
            server.Ask(new PvpAutoFomationRequest { teamNum = team, changePlan = AutChangePlan.TotalPower });
        string season = Season.At(server.Now).Id;
        for (int round = 0; secondsLeft > 0; round++)
        {
            // The teams take turns: rounds 0, 1, 2, 3 send teams 1, 2, 3, 1.
            int team = round % teams + 1;
            var rivals = server.Ask(new PvpOpponentInfoRequest { eventCampaignId = season, teamNo = team }).pvpTeamList;
            if (rivals.Count == 0)
                break;
            var start = server.Ask(new PvpBattleStartRequest
            {
                eventCampaignId = season, teamNum = team, enemyuId = rivals[^1].enemyuId, enemyTeamNum = 1,
            });
            if (start.status != ResponseParameterCode.Status.E_OK)
                break;
            // Add is true once a day, so the evening's first pairing is also played Tries times
            // for the diary. Those rehearsals cost no seconds and aren't reported to the server;
            // the battle that counts uses the server's own seed.
            if (tried.Add($"arena {day}"))
                diary.Tried("arena", start.pvpTeamInfo!, Odds.Of(Tries, seed => Meet(start, seed)));
            var end = Meet(start, start.seed);
            battles++;
            lost += end.IsWon ? 0 : 1;
            // Ten turns cost 10 * 2.2 + 25 = 47 seconds.
            secondsLeft -= end.Turns * SecondsATurn + SecondsAround;
            // Outcome knows just the share of the whole team, so the three members report the same
            // life: 0.5 becomes 50000 for each.
            int life = (int)(end.LifeLeft * 100_000);
            server.Ask(new PvpBattleEndRequest
            {
                result = end.IsWon ? ResultType.Success : ResultType.Fail, teamNo = team, battleTurn = end.Turns,
                enemyTeamPower = TeamRankUtil.AnalyzeTeamRank(start.pvpEnemyTeamInfo).teamScore,
                myTeamInfoList = [new() { hp = life }, new() { hp = life }, new() { hp = life }],
            });
        }
        if (server.Ask(new PvpHomeInfoRequest()).pvpUserInfo is not { } record)
            return;
        arenaPoints = record.rankingPoint;
        arenaPlace = record.rank;
        if (record.feverGauge >= fever)
            server.Ask(new PvpFeverModeStartRequest { eventCampaignId = season });
    }

    static Outcome Meet(PvpBattleStartResponse start, int seed)
    {
        const int limit = 100;
        // The limit of 100 turns holds when the server names none.
        int turns = start.battleModeInfo?.battleTurnlimit ?? limit;
        return Outcome.Of(new BattleScenePVPControllerData(seed, start.pvpEnemyTeamInfo)
        {
            teamInfo = start.pvpTeamInfo,
            areaInfoList = [new() { mapId = "map", clearAreaType = DTBattleClearAreaType.KILL_ALL, limitTurn = turns }],
            CharaCorrectionParameter = new(start.winningStreakAtkRate, start.winningStreakDefRate),
        });
    }

    /// <summary>The highest tower that he may climb, by its easier way, until he falls or is at the top.</summary>
    void Tower()
    {
        if (!cleared.Contains(FirstBoss))
            return;
        var towers = server.World.Towers;
        // A tower is within reach if the top floor of the one before it is in the diary, and the
        // first is open from the start. With the tops of towers 1 and 2 seen but not that of 3,
        // the third is climbed.
        var tower = towers.TakeWhile((_, i) => i == 0 || diary.Has(FloorOf(towers[i - 1], towers[i - 1].floorMax))).Last();
        string id = tower.dungeonId;
        for (bool isOver = false; !isOver && secondsLeft > 0;)
        {
            var floor = server.Ask(new DungeonStageListRequest { dungeonId = id });
            if (floor.stageList.Count == 0)
                break;
            string stage = floor.stageList[0].stageInfo!.stageId;
            var card = server.Ask(new DungeonTarotSelectRequest { stageId = stage, dungeonId = id, floorNum = floor.floorNum, teamNo = 1 })
                .selectTarotList.MinBy(static card => card.position);
            // MinBy gives null for an empty list, so without a card the climb ends for this
            // evening.
            if (card is null)
                break;
            var start = server.Ask(new VorlanStartRequest
            {
                stageId = stage, teamNo = 1, dungeonId = id, floorNum = floor.floorNum,
                tarotInfo = new() { tarotId = card.tarotId, tarotPosition = card.position },
            });
            if (start.status != ResponseParameterCode.Status.E_OK)
                break;
            if (tried.Add(stage))
                diary.Tried(stage, start.teamInfo!, Odds.Of(Tries, seed => Outcome.Of(start, seed, card: card.abilityInfo)), start);
            var end = Outcome.Of(start, start.seed, card: card.abilityInfo);
            battles++;
            secondsLeft -= end.Turns * SecondsATurn + SecondsAround;
            var reply = server.Ask(new VorlanEndRequest
            {
                stageId = stage, result = end.IsWon ? 0 : 1, starClearList = end.Missions, dtDropList = end.Drops,
            });
            if (end.IsWon)
            {
                // Floors are counted through the towers below: floor 3 above a tower of 10 makes
                // 13. Max keeps the record when a later climb ends lower.
                floors = Math.Max(floors, floor.floorNum + towers.TakeWhile(other => other != tower).Sum(static below => below.floorMax));
                // The text has to match what the search for the tower asks diary.Has for, or the
                // next tower stays shut; FloorOf serves both.
                diary.Saw(FloorOf(tower, floor.floorNum));
            }
            isOver = reply.dungeonClearFlag == 1 || reply.dungeonGameoverFlag == 1;
        }
        // The reward is asked for once the server's next floor lies beyond the top one.
        if (server.Ask(new DungeonStageListRequest { dungeonId = id }).floorNum > tower.floorMax)
            server.Ask(new DungeonEarnRewardRequest());

        static string FloorOf(Tower tower, int floor) => $"{tower.dungeonId} {floor}";
    }

    /// <summary>Whoever has come uninvited: a few rounds alone, then others are asked.</summary>
    void FightGuest()
    {
        const int rounds = 6;
        for (int i = 0; i < rounds && secondsLeft > 0; i++)
        {
            // The list is read anew each round, and whoever stands first in it now is fought.
            // Without a guest the method returns before the call for help.
            if (server.Ask(new RaidListRequest()).raidBossList.FirstOrDefault()?.raidStageInfo is not { } guest)
                return;
            var start = server.Ask(new RaidStartRequest
            {
                stageId = guest.stageId, raidStageUid = guest.raidStageUid, teamNo = 1, sallyStatus = RaidBattleSallyMode.NormalSally,
            });
            if (start.status != ResponseParameterCode.Status.E_OK || start.areaList.Count == 0)
                return;
            var end = Outcome.Of(new BattleSceneRaidControllerData(start.seed, start.raidStageInfo, start.areaList, start.raidBossInfo)
            {
                teamInfo = start.teamInfo, sallyAbilityInfoList = [.. start.sallyAbilityList],
            });
            secondsLeft -= end.Turns * SecondsATurn + SecondsAround;
            if (server.Ask(new RaidEndRequest { totalDamage = end.Damage }).clearResult == RaidResultType.MyDefeat)
                diary.Saw($"beat {guest.stageId}");
        }
        // Reached after six rounds or when the time is up, even if it was up before the first
        // round.
        server.Ask(new RaidOfferRescueRequest { offerType = RaidOfferType.All });
    }
}
