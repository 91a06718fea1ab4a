/*
 * Keeps the one uninvited guest of a player, from his coming to his end. Appear puts a RaidRecord
 * into the player's raid field, and Raid brings it up to date whenever it is asked for: it takes
 * off what helpers have done since, and clears the field once he is beaten or his time is over.
 * Share sets how many help, which Raid turns into damage later. A battle goes through Begin, which
 * takes the raid points and sets isFought, and then End, which needs that mark, decides the result
 * and hands out drops and points.
 */
using static Qov.ResponseParameterCode;

namespace Qov.Server;

/// <summary>
/// A guest whom nobody has invited: he appears after a won stage, stays for some hours, and bears more than one battle. Others help if
/// they are asked.
/// </summary>
public static class Raids
{
    /// <summary>The first one comes when so many stages are won, later ones now and then.</summary>
    const int firstAfter = 4, chance = 20;

    /// <summary>He is beaten off for now when the team still stands after so many turns.</summary>
    const int turns = 15;

    /// <summary>Raid points for the player's team, and for all of them.</summary>
    const int price = 1, fullPrice = 3;

    /// <summary>Ten-thousandths of a boss's life that each helper takes in a minute.</summary>
    const int helpRate = 12, strangers = 9;

    /// <summary>How much damage brings points: the text Raid_Rate names it.</summary>
    const int damageForPoint = 100;

    /// <summary>
    /// The rate is in ten-thousandths, so 12,000 makes points of 1.2 times the damage before the
    /// division by damageForPoint. Boss sends the same number to the client, so what is shown and
    /// what Reward gives change together.
    /// </summary>
    const int pointRate = 12_000, defeatPoints = 200;
    /// <summary>
    /// The first is the key of the player's counter: renaming it starts everybody's total at
    /// nothing. The second is the ability that Begin adds for a full sally.
    /// </summary>
    const string points = "raid points", everybody = "DTAB_RAID_FULL";

    extension(Call call)
    {
        /// <summary>Nobody else comes while one is there.</summary>
        public RaidRecord? Appear(Stage stage)
        {
            var player = call.Player;
            var chapter = call.World.Chapter(stage.chapterId);
            // Raid isn't only a question here: it clears a guest whose time is over, so that an
            // old one doesn't keep the next away.
            if (call.World.OpensAll || chapter is not { IsStoryQuest: true, stageType: BattleType.DTBattle } || call.Raid() is not null)
                return null;
            // With none seen yet, the fourth won stage brings him without the dice. Later ones
            // come only when the number drawn is below 20.
            int won = player.stages.Count(static record => record.clears > 0), seen = player.CountOf("raids");
            if (won < firstAfter || seen > 0 && call.World.Dice.Below(100) >= chance)
                return null;
            player.Count("raids");
            // They take turns: seen is the count from before this one, so the first guest has
            // index 0, and with three kinds the fourth guest is the first kind again.
            var raid = call.World.Raids[seen % call.World.Raids.Count];
            // He is as strong as the strongest enemy of the stage just won. The stage needs at
            // least one enemy, as Max of no numbers throws.
            int level = call.World.AreasOf(stage.stageId).SelectMany(static area => area.enemies).Max(static enemy => enemy.Level);
            // The percentage is fixed into the record now: a statue with 2,000 hp and a life of
            // 350 gives him 7,000.
            long life = call.World.StatueAt<StatueInfo>(raid.statueId, level).hp * raid.life / 100;
            return player.raid = new()
            {
                uid = player.NewUid(),
                raidId = raid.raidId,
                chapterId = stage.chapterId,
                level = level,
                hp = life,
                maxHp = life,
                until = call.Now.AddMinutes(raid.minutes),
            };
        }

        /// <summary>The one who is there now, after all that others have done to him.</summary>
        public RaidRecord? Raid()
        {
            if (call.Player.raid is not { } raid)
                return null;
            if (raid.helpers > 0)
            {
                // Help stops at his end, however late somebody asks, so a guest isn't beaten by
                // minutes after he has gone.
                var passed = (call.Now < raid.until ? call.Now : raid.until) - raid.helped;
                int minutes = (int)Math.Max(0, passed.TotalMinutes); // a clock that was set back heals nobody
                // The life taken goes by maxHp and not by what is left, so it is the same each
                // minute. With 100,000 at most, nine helpers and ten minutes: 100,000 * 10 * 9 *
                // 12 / 10,000 = 10,800.
                raid.hp = Math.Max(0, raid.hp - raid.maxHp * minutes * raid.helpers * helpRate / 10_000);
                // Only the whole minutes that were counted are moved on. Asked after 2:30, it
                // stands at 2:00, and the half minute counts next time; setting it to the present
                // would lose the rest at each question.
                raid.helped = raid.helped.AddMinutes(minutes);
            }
            bool isStillFought = raid.isFought && call.Now < raid.until.AddHours(1); // a battle may outlast him, not for ever
            // A guest who is being fought is given back even with no life left, so that End can
            // still say that others have beaten him.
            if (raid.hp > 0 && call.Now < raid.until || isStillFought)
                return raid;
            // No life left here means that helpers did it, since End clears the field itself after
            // the player's own victory. A guest who only ran out of time brings nothing.
            if (raid.hp == 0)
                call.Thank(raid);
            // With the field empty the next call finds nobody, so the thanks aren't sent twice.
            call.Player.raid = null;
            return null;
        }

        /// <summary>Whoever asks for a guest isn't fighting him any more, however the last battle broke off.</summary>
        public void GiveUpRaid() => call.Player.raid?.isFought = false;

        /// <summary>Others have beaten him: the one who found him has his share.</summary>
        void Thank(RaidRecord raid)
        {
            foreach (var reward in call.KindOf(raid).defeat)
                call.Post(reward, "Your friends have shown the guest out.");
        }

        // A stored record holds only the id, so a kind must stay in the world's list as long as
        // some player may have such a guest: First throws when it finds none.
        public Raid KindOf(RaidRecord raid) => call.World.Raids.First(kind => kind.raidId == raid.raidId);

        // The price depends on fights, so it matters when this is called. Begin asks once before
        // it counts the battle, to know what to take, and once after, when the reply already names
        // the price of the next one.
        public RaidStageInfo Stage(RaidRecord raid) => new()
        {
            stageId = raid.raidId,
            stageName = raid.raidId,
            name = raid.raidId,
            raidStageUid = raid.uid,
            useRp = raid.fights == 0 ? 0 : price,
            useFullRp = fullPrice,
            category = call.World.Chapter(raid.chapterId).category,
            endureTurn = turns,
            stageRare = call.World.StatueAt<EnemyStatueInfo>(call.KindOf(raid).statueId, raid.level).rare,
            areaMax = 1,
            highScore = -1,
            cannotContinue = BoolType.True,
        };

        // The time left stops at 0, because a battle may go on for up to an hour after his end.
        public RaidBossInfo Boss(RaidRecord raid)
        {
            var guest = call.World.StatueAt<EnemyStatueInfo>(call.KindOf(raid).statueId, raid.level);
            return new()
            {
                statueId = guest.statueId,
                name = guest.name,
                statueType = (int)guest.statueType,
                hp = (int)raid.hp,
                maxHp = (int)raid.maxHp,
                level = raid.level,
                appearanceTime = (int)Math.Max(0, (raid.until - call.Now).TotalSeconds),
                damagePointRate = pointRate,
                rescueStatus = new() { status = raid.helpers > 0 ? RaidReliefStatusType.AfterRelief : RaidReliefStatusType.BeforeRelief },
            };
        }

        public RaidStartResponse Begin(RaidStartRequest request)
        {
            // This must come before Raid: the mark of a battle that broke off would otherwise keep
            // a beaten or late guest there.
            call.GiveUpRaid();
            // Raid may empty the player's field, but it works on this same record. So its hp still
            // tells afterwards whether he was beaten or just ran out of time.
            var known = call.Player.raid;
            if (call.Raid() is not { } raid || raid.uid != request.raidStageUid)
                return new()
                {
                    userInfo = call.UserInfo(),
                    enableRaidStart = known is { hp: 0 } ? RaidStartState.Defeated : RaidStartState.Timeout,
                };
            bool isFull = request.sallyStatus == RaidBattleSallyMode.FullSally;
            // Paying comes before the record is touched, so a refusal neither uses up the free
            // first battle nor marks him as fought.
            if (call.PayRaid(call.Stage(raid).GetUseRp(request.sallyStatus), request.payType) is var no and not Status.E_OK)
                return new() { status = no };
            raid.fights++;
            raid.isFought = true;
            return new()
            {
                userInfo = call.UserInfo(),
                areaList = [call.Area(raid)],
                chapterInfo = call.Chapter(call.World.Chapter(raid.chapterId)),
                teamInfo = call.Team(call.Player.FindTeam(request.teamNo)),
                seed = call.World.Dice.Seed(),
                raidStageInfo = call.Stage(raid),
                raidBossInfo = call.Boss(raid),
                sallyAbilityList = isFull ? [new() { abilityId = everybody, abilityLevel = 1 }] : [],
            };
        }

        /// <summary>What is missing is filled up first, with one thing.</summary>
        Status PayRaid(int cost, PayType payType)
        {
            const int tea = 1110;
            var (player, seconds) = (call.Player, call.World.Config.rpOneRecoveryTime);
            int missing = Shapes.RaidPointMax - player.raidPoints.Now(Shapes.RaidPointMax, seconds, call.Utc);
            // The left side is simply what the player has now: the most he can have, less what is
            // missing.
            if (Shapes.RaidPointMax - missing < cost)
            {
                // Without a chosen way to pay he is only told that points are lacking; nothing is
                // taken.
                if (payType == PayType.UnUsed)
                    return Status.E_RAID_LACK_RAID_POINT;
                if (!player.Pay(payType, tea, 1))
                    return payType == PayType.Item ? Status.E_ITEM_LACK : Status.E_STONE_LACK;
                // One thing fills up everything that is missing, be it one point or all, and the
                // cost then goes off the full number.
                player.raidPoints.Add(missing, seconds, call.Utc);
            }
            player.raidPoints.Spend(cost, seconds, call.Utc);
            return Status.E_OK;
        }

        AreaInfo Area(RaidRecord raid)
        {
            var kind = call.KindOf(raid);
            var boss = call.World.StatueAt<EnemyStatueInfo>(kind.statueId, raid.level);
            // A strength of 150 turns an attack of 400 into 600. His life isn't set here, as it
            // was worked out in Appear and travels in Boss.
            boss.atk = boss.atk * kind.strength / 100;
            var area = kind.Copy<AreaInfo>();
            area.areaNum = 1;
            area.areaId = $"{raid.raidId}_01";
            area.clearAreaType = DTBattleClearAreaType.KILL_BOSS;
            area.areaSettingList = [new() { seq = 1, AiId = "keeper", enemyStatueInfo = boss, bossFlag = BoolType.True }];
            return area;
        }

        public RaidEndResponse End(RaidEndRequest request)
        {
            // The mark is taken away below, so a second report of the same battle is refused and
            // pays nothing.
            if (call.Player.raid is not { isFought: true } raid)
                return new() { status = Status.E_VORLAL_NOT_FIND };
            // The damage is what the client reports, so it is held between 0 and his whole life
            // before anything is reckoned from it.
            long before = raid.hp, damage = Math.Clamp(request.totalDamage, 0, raid.maxHp);
            // The mark is still set at this moment, so helpers' damage is counted but a guest
            // without life stays. Only more than an hour after his end does this clear the field,
            // and thank the player if he was beaten.
            call.Raid(); // others were busy too
            raid.isFought = false;
            var reply = new RaidEndResponse
            {
                clearResult = call.ResultOf(raid, damage),
                raidBossInfo = new(),
                raidStageInfo = new(),
                raidEventResult = new(),
            };
            if (reply.clearResult is RaidResultType.Withdraw or RaidResultType.MyDefeat)
            {
                // With 10,000 before the helpers, 8,000 after them and 3,000 damage, 5,000 remain.
                // It is written before Boss is asked, so the reply shows the new life.
                raid.hp = Math.Max(0, Math.Min(before, raid.hp) - damage);
                call.Reward(raid, damage, reply);
                reply.raidBossInfo = call.Boss(raid);
                reply.raidStageInfo = call.Stage(raid);
            }
            if (reply.clearResult == RaidResultType.OtherDefeat && call.Player.raid is not null) // else he was thanked already
                call.Thank(raid);
            // Only after a withdrawal does he stay for another battle. Every other result ends him
            // and makes room for the next guest.
            if (reply.clearResult != RaidResultType.Withdraw)
                call.Player.raid = null;
            reply.rpRecoveryItemList = call.Items().FindAll(static item => item.type == ItemType.ENERGY_RECOVER_RATIO);
            reply.userInfo = call.UserInfo();
            return reply;
        }

        // The order decides. Helpers who have finished him go first, since any damage would be
        // enough against 0. Time comes last, so a blow that beats him counts even after his end:
        // against 3,000 left, 3,000 is a victory, and 2,999 too late is a timeout.
        RaidResultType ResultOf(RaidRecord raid, long damage)
        {
            if (raid.hp == 0)
                return RaidResultType.OtherDefeat;
            if (damage >= raid.hp)
                return RaidResultType.MyDefeat;
            return call.Now < raid.until ? RaidResultType.Withdraw : RaidResultType.Timeout;
        }

        // Needs clearResult in the reply already, as the share for a victory hangs on it.
        void Reward(RaidRecord raid, long damage, RaidEndResponse reply)
        {
            var (player, kind) = (call.Player, call.KindOf(raid));
            // Both divisions round down: 12,345 damage makes 14,814 and then 148 points.
            int before = player.CountOf(points), got = (int)(damage * pointRate / 10_000 / damageForPoint);
            var result = new RaidEventResult { damage = damage, getUserEventPoint = got };
            if (damage > 0)
            {
                var drop = kind.drops[call.World.Dice.Below(kind.drops.Count)];
                player.Give(drop);
                reply.raidDropList.Add(new() { enemy = EnemyType.Boss, dropList = call.ItemSet([drop]) });
            }
            if (reply.clearResult == RaidResultType.MyDefeat)
            {
                kind.defeat.ForEach(player.Give);
                result.subjugateEventPoint = defeatPoints;
                result.subjugateRewardList = call.ItemSet(kind.defeat);
                // Added only after getUserEventPoint was filled, so the reply shows points for
                // damage and for victory apart, while the total has both.
                got += defeatPoints;
            }
            player.Count(points, got);
            result.userEventPointAll = before + got;
            // The lower end is left out and the upper one counts, so no step is given twice. From
            // 150 with 300 more, steps from 151 to 450 are reached, and one battle may pass
            // several.
            foreach (var step in call.World.RaidPoints.Where(step => step.points > before && step.points <= before + got))
            {
                step.gives.ForEach(player.Give);
                result.eventRewardList.Add(new() { itemSetInfo = call.ItemSet(step.gives), necessaryEventPoint = step.points });
            }
            reply.raidEventResult = result;
        }

        /// <summary>Friends come by name; strangers come anyway.</summary>
        public Status Share(RaidOfferType whom)
        {
            // Raid settles what earlier helpers have done before their number and start are
            // overwritten; otherwise that time would be lost.
            if (call.Raid() is not { } raid)
                return Status.E_VORLAL_NOT_FIND;
            raid.helped = call.Now;
            // Nine strangers take 108 ten-thousandths a minute, so a whole life lasts about 93
            // minutes. A player who follows nobody gets 0 helpers, and the guest still counts as
            // not yet helped against.
            raid.helpers = whom == RaidOfferType.All ? strangers : call.Player.follows.Count;
            return Status.E_OK;
        }
    }
}
