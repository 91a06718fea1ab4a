/*
 * Leads a stage from Begin, through any number of continues, to Win. The state in between is
 * player.running: Begin fills it, Session and Continue read it, and Win empties it. Begin makes
 * its checks before it spends stamina or counts the play, so a refused start costs nothing.
 * Session and Win need a running stage, which their callers have to make sure of, while Continue
 * answers with a status when there is none. Plays, clears and missions go into the stage's record,
 * from which QuestMap derives what is open next.
 */
using System.Globalization;
using static Qov.ResponseParameterCode;

namespace Qov.Server;

/// <summary>
/// A stage from its start to its end. What it will bring is settled when it starts; the battle only tells what was picked up and
/// which missions were met.
/// </summary>
public static class QuestRun
{
    /// <summary>What a continue costs, in stones.</summary>
    const int continuePrice = 1;

    extension(Call call)
    {
        /// <summary>Takes the stamina and makes the stage the running one; or says why not.</summary>
        public Status Begin(VorlanStartRequest request)
        {
            var player = call.Player;
            int seconds = call.World.Config.apOneRecoveryTime;
            // The id comes from the request, so one that no stage has is answered with a status.
            if (call.World.Stages.FirstOrDefault(stage => stage.stageId == request.stageId) is not { } stage)
                return Status.E_VORLAL_NOT_FIND;
            if (!call.IsOpen(stage) || !call.MayClimb(request, stage) || !call.MayEnter(stage, player.FindTeam(request.teamNo)))
                return Status.E_VORLAL_NOT_START;
            if (call.IsOver(stage))
                return Status.E_VORLAL_UNMATCH_CAMPAIGN;
            if (!call.HasRoomFor(stage))
                return Status.E_MIND_ADD_LIMIT;
            // Where everything is open or stamina is free the cost is 0, and the check below lets
            // even an empty bar pass.
            int breath = call.World.OpensAll || call.IsStaminaFree ? 0 : stage.useStamina;
            if (player.stamina.Now(Shapes.StaminaMax(player.rank), seconds, call.Utc) < breath)
                return Status.E_STAMINA_LACK;
            // Now and Spend get the same recovery time and the same clock, so what is spent is
            // reckoned from the amount just checked.
            player.stamina.Spend(breath, seconds, call.Utc);
            player.RecordOf(stage.stageId).plays++;
            if (call.World.OpensAll)
                call.Train(player.FindTeam(request.teamNo), stage);
            // Replaces whatever stage was running before. The drops are rolled here once and kept,
            // so Session and Win work with the same plan.
            player.running = new()
            {
                stageId = stage.stageId,
                teamNum = request.teamNo,
                supportId = request.supportId,
                seed = call.World.Dice.Seed(),
                drops = call.PlanDrops(stage),
            };
            call.Choose(player.running, request.tarotInfo);
            return Status.E_OK;
        }

        bool MayEnter(Stage stage, Team team)
        {
            int members = call.Player.MembersOf(team).Count();
            bool isOwn = stage.presetTeamId == "";
            // Even where everything is open, a team of the player's own needs at least one member.
            // A stage that lends a team doesn't ask for one.
            if (isOwn && members == 0)
                return false;
            if (call.World.OpensAll)
                return true;
            // A useStatueCount of 0 means no limit.
            if (isOwn && stage.useStatueCount > 0 && members > stage.useStatueCount)
                return false;
            var chapter = call.World.Chapter(stage.chapterId);
            return call.IsUnlocked(chapter.chapterId, chapter.startConditionItemList)
                && call.IsUnlocked(stage.stageId, stage.startConditionItemList)
                && stage.startConditionList.TrueForAll(condition => call.IsMet(condition, team));
        }

        /// <summary>Whoever only tries the stage has a team that is up to it.</summary>
        void Train(Team team, Stage stage)
        {
            const int ahead = 5;
            // Enemies of levels 3 and 8 give 13, and only statues below that are raised. Max fails
            // on an empty list, so the stage needs at least one enemy.
            int level = call.World.AreasOf(stage.stageId).SelectMany(static area => area.enemies).Max(static enemy => enemy.Level) + ahead;
            // Learn is given the difference between what level needs in all and what the statue
            // already has.
            foreach (var statue in call.Player.MembersOf(team).Where(statue => statue.level < level))
                call.Learn(statue, call.World.ExpOf(level) - statue.exp);
        }

        /// <summary>With option 1 it must be so, otherwise it must not.</summary>
        bool IsMet(StartConditionInfo condition, Team team)
        {
            var player = call.Player;
            // A type that isn't named here takes the value that the option asks for, and so is
            // always met.
            bool isSo = condition.type switch
            {
                StartConditionType.UserRank => player.rank >= int.Parse(condition.value, CultureInfo.InvariantCulture),
                StartConditionType.StatueID =>
                    player.MembersOf(team).Any(statue => BaseStatueInfo.IsSameFigure(statue.statueId, condition.value)),
                _ => condition.optionType == 1,
            };
            // At rank 12, "UserRank:1:10" is met and "UserRank:0:10" is not: with 0 it admits only
            // ranks below 10.
            return isSo == (condition.optionType == 1);
        }

        /// <summary>Minds that it may bring must fit into the box.</summary>
        bool HasRoomFor(Stage stage)
        {
            var record = call.Player.Record(stage.stageId) ?? new();
            // Nothing has been rolled at this point, so each possible drop counts once, whether it
            // will fall or not. First and mastery rewards count only while they are still to be
            // had.
            IEnumerable<Reward> rewards = [.. stage.always, .. stage.drops];
            if (record.clears == 0)
                rewards = rewards.Concat(stage.first);
            if (record.isMastered == 0)
                rewards = rewards.Concat(stage.mastered);
            int minds = rewards.Where(static reward => reward.dataType == ServerDataType.Mind).Sum(static reward => reward.count);
            // A stage that brings no minds is open even to a full box. With 48 of 50 taken, 2
            // minds still fit and 3 do not.
            return minds == 0 || call.Player.MindNum + minds <= call.Player.mindMax;
        }

        public Status Continue()
        {
            if (call.Player.running is not { } running || call.World.Stage(running.stageId).cannotContinue == BoolType.True)
                return Status.E_VORLAL_NOT_START;
            // Paid only after the stage is known to allow it, so a refusal above costs no stones.
            if (!call.Player.Pay(PayType.Free, PurseItem.Stones, continuePrice))
                return Status.E_STONE_LACK;
            running.continues++;
            return Status.E_OK;
        }

        /// <summary>All that the client needs to play the running stage, now or after a break.</summary>
        public T Session<T>() where T : StageSessionResponse, new()
        {
            // The drops, team, supporter and continues come from the running quest; all else is
            // built anew from the world and the player at each call.
            var running = call.Player.running!;
            var stage = call.World.Stage(running.stageId);
            return new()
            {
                userInfo = call.UserInfo(),
                areaList = call.Areas(stage, running.drops),
                supportUserInfo = call.Supporter(running),
                chapterInfo = call.Chapter(call.World.Chapter(stage.chapterId)),
                teamInfo = call.TeamOf(running),
                stageInfo = call.Stage(stage),
                continueCount = running.continues,
            };
        }

        /// <summary>Who fights: the player's own, unless the stage lends him others.</summary>
        public TeamInfo TeamOf(RunningQuest running) =>
            call.World.PresetTeams.TryGetValue(call.World.Stage(running.stageId).presetTeamId, out var lent)
                ? lent.Form(running.teamNum, call.World.StatueAt<StatueInfo>)
                : call.Team(call.Player.FindTeam(running.teamNum));

        UserInfoMini? Supporter(RunningQuest running)
        {
            // A supportId that belongs to nobody gives no supporter, and by the same test Thanks
            // adds no reward.
            if (call.World.Others.FirstOrDefault(other => other.id == running.supportId) is not { } other)
                return null;
            var supporter = call.UserInfoMini(other);
            supporter.followStatus = FollowRules.StatusOf(other.id, call);
            return supporter;
        }

        /// <summary>Gives what the stage brings, and closes it.</summary>
        public VorlanEndResponse Win(VorlanEndRequest request)
        {
            var player = call.Player;
            var running = player.running!;
            var stage = call.World.Stage(running.stageId);
            bool isLent = stage.presetTeamId != ""; // nobody of his own has learned anything
            var record = player.RecordOf(stage.stageId);
            // What this battle met, already in the numbers of its battle type. The rank below uses
            // only these, the mastery all that were ever met.
            var done = MissionsOf(stage, call.World.BattleOf(stage), request.starClearList, running);
            var areas = call.World.AreasOf(stage.stageId).ToList();
            // Evaluated only when Give lists it below. Drops count areas from 1, the list from 0.
            var pickedUp = running.drops.Where(drop => drop.WasPickedUp(request, areas[drop.areaNum - 1]));

            // Has to be read before the clear is counted, or the first reward would never be
            // given.
            bool isFirst = record.clears == 0;
            record.clears++;
            record.missions = [.. record.missions.Union(done)];
            // Missions add up over several wins, so two met today and the third tomorrow master
            // the stage. True only in the win that completes them, which keeps the mastery reward
            // to one time. A stage without missions is mastered by its first clear.
            bool isMastered = record.isMastered == 0 && record.missions.Count == stage.missions.Count;
            if (isMastered)
                record.isMastered = 1;

            // From here on the quest lives only in the local variable, which the drops, the thanks
            // and the team below still need.
            player.running = null;
            player.Count($"stage {stage.stageId}");
            var guest = call.Appear(stage);
            // Score hands back the best result from before this battle, although it may just have
            // replaced it in the record. Both are null where the stage counts nothing.
            var (before, score) = call.Score(stage, record, request.eventRankingSendInfo);
            var points = call.Collect(stage, score?.point ?? 0);
            // Player and statues learn before the response is built, so teamInfo and userInfo show
            // them as they are afterwards.
            call.Learn(player, stage.gainRankExp);
            foreach (var statue in isLent ? [] : player.MembersOf(player.FindTeam(running.teamNum)))
                call.Learn(statue, stage.levelExp);
            // The initialisers run in the order written, and each Give changes the player on the
            // way. gold only reports the Money within stage.always, which Give has already handed
            // out, and adds nothing.
            return new()
            {
                clearRank = QuestMap.RankOf(done.Count),
                starClearList = string.Join(',', done),
                rewardList = call.Give([.. stage.always, .. call.Thanks(running)]),
                dropList = call.Give(pickedUp.Select(drop => stage.drops[drop.drop])),
                firstRewardList = call.Give(isFirst ? stage.first : []),
                starRewardList = call.Give(isMastered ? stage.mastered : []),
                gold = stage.always.Where(static reward => reward.dataType == ServerDataType.Money).Sum(static reward => reward.count),
                rankExp = stage.gainRankExp,
                levelExp = isLent ? 0 : stage.levelExp,
                teamInfo = call.TeamOf(running),
                supportUserInfo = call.Supporter(running),
                raidStageInfo = guest is null ? null : call.Stage(guest),
                raidBossInfo = guest is null ? null : call.Boss(guest),
                userInfo = call.UserInfo(), // last: with all that was given
                eventResult = points,
                nowEventRankingPoint = score?.point ?? 0,
                oldEventRankingResultInfo = before,
            };
        }

        /// <summary>A stage may have been won before it brought somebody: he comes by post.</summary>
        public void SendWhoIsMissing()
        {
            var player = call.Player;
            var joined = call.World.Stages.Where(stage => call.IsCleared(stage.stageId)).SelectMany(static stage => stage.first)
                .Where(static reward => reward.dataType == ServerDataType.Statue);
            // Looks at the statues and the waiting post anew for each reward, so calling this
            // again sends nobody twice while his gift lies unopened. A gift already received
            // doesn't count: if the figure is gone from the statues, he is sent again.
            foreach (var reward in joined)
                if (!player.statues.Exists(statue => BaseStatueInfo.IsSameFigure(statue.statueId, reward.dataId))
                    && !player.gifts.Exists(gift => !gift.IsReceived && gift.dataId == reward.dataId))
                    call.Post(reward, "You have met before. The door was open.");
        }

        /// <summary>Of whoever came along.</summary>
        IEnumerable<Reward> Thanks(RunningQuest running) =>
            call.World.Others.Any(other => other.id == running.supportId) ? [SupportRules.ThanksOf(running.supportId, call)] : [];

        ItemSetInfo Give(IEnumerable<Reward> rewards)
        {
            // Listed once because the rewards are walked through twice, to give them and to report
            // them, and may be a query that isn't evaluated yet.
            var given = rewards.ToList();
            given.ForEach(call.Player.Give);
            return call.ItemSet(given);
        }
    }

    /// <summary>Those of the stage among the numbers that the battle names.</summary>
    static List<int> MissionsOf(Stage stage, BattleType battle, string numbers, RunningQuest running)
    {
        var named = numbers.Split(',').Select(static number => int.TryParse(number, out int type) ? type : 0).ToHashSet();
        return [.. stage.missions.Where(mission => mission.Name != Mission.NoSecondTry || running.continues == 0)
            .Select(mission => mission.NumberIn(battle)).Where(named.Contains)];
    }

    extension(Player player)
    {
        // A number without a team falls back to the main team. Begin stores the number as
        // requested, so TeamOf and Win fall back in the same way.
        public Team FindTeam(int teamNum) => player.teams.Find(team => team.teamNum == teamNum) ?? player.MainTeam;

        // Comes in the order of the player's statues, not of the team, and leaves out uids that he
        // doesn't own.
        IEnumerable<OwnedStatue> MembersOf(Team team) => player.statues.Where(statue => team.statues.Contains(statue.uid));

        // Adds the missing record to the player, unlike Record, which gives null. Only for those
        // who are about to write into it.
        StageRecord RecordOf(string stageId)
        {
            if (player.Record(stageId) is not { } record)
                player.stages.Add(record = new() { stageId = stageId });
            return record;
        }
    }
}
