using static Qov.ResponseParameterCode;

namespace Qov.Server;

/// <summary>
/// The way up a tower: on each floor a stage, a team, a card, a battle. Lost battles cost souls; without any the way is over. What the
/// cleared floors are worth is paid at its end, whichever it is.
/// </summary>
public static class Climbs
{
    public const int Souls = 3, SpiritMax = 300;

    /// <summary>After a night's sleep it is full.</summary>
    public const int SpiritSeconds = 100;

    const int cards = 3, againPrice = 30;

    extension(Call call)
    {
        /// <summary>Whoever has the first night behind him finds the door.</summary>
        public bool IsTowerOpen => call.IsOpen(call.World.Chapters[1]);

        public int Spirit => call.Player.spirit.Now(SpiritMax, SpiritSeconds, call.Utc);

        /// <summary>Each begins where the one before it ends: who hasn't stood up there doesn't see it.</summary>
        bool IsOpen(Tower tower)
        {
            var below = call.World.Towers.TakeWhile(other => other != tower).LastOrDefault();
            return call.World.OpensAll || below is null || call.Player.CountOf(below.dungeonId) >= below.floorMax
                || call.Player.climb?.dungeonId == tower.dungeonId;
        }

        public List<DungeonInfo> Towers() => [.. call.World.Towers.Where(call.IsOpen).Select(tower =>
        {
            var info = tower.Copy<DungeonInfo>();
            info.floorNum = call.Player.climb is { } climb && climb.dungeonId == tower.dungeonId ? climb.floor : -1;
            info.floorClearNum = call.Player.CountOf(tower.dungeonId);
            return info;
        })];

        public DungeonStageListResponse Floor(string dungeonId)
        {
            int floor = call.Player.climb is { } climb && climb.dungeonId == dungeonId ? climb.floor : 1;
            return new()
            {
                floorNum = floor,
                stageList = [.. call.World.Floors.Where(way => way.dungeonId == dungeonId && way.floor == floor).Select(way =>
                {
                    var row = call.World.Stage(way.stageId);
                    var stage = call.Stage(row);
                    stage.useMentality = call.IsDealtFor(row) ? 0 : way.spirit; // cards that wait there are paid
                    return new DungeonStageInfo { stageInfo = stage };
                })],
                teamInfoList = call.Teams().FindAll(static team => team is { stageType: BattleType.DTBattle, IsEmptyMember: false }),
            };
        }

        public bool IsFloor(Stage stage) => call.World.Floors.Any(floor => floor.stageId == stage.stageId);

        /// <summary>Cards lie on the table for it.</summary>
        public bool IsDealtFor(Stage stage) => call.Player.climb is { dealt.Count: > 0 } climb && climb.stageId == stage.stageId;

        // The cards

        /// <summary>The first cards begin the way. Whoever comes back to his table finds the same ones.</summary>
        public Status Deal(DungeonTarotSelectRequest request)
        {
            var player = call.Player;
            if (player.climb is { } other && other.dungeonId != request.dungeonId)
                return Status.E_DUNGEON_STARTED_OTHER_DUNGEON;
            var climb = player.climb ?? new() { dungeonId = request.dungeonId };
            var way = call.World.Floors.FirstOrDefault(floor => floor.stageId == request.stageId);
            if (way is null || way.dungeonId != climb.dungeonId || way.floor != climb.floor
                || !call.IsOpen(call.World.Towers.First(tower => tower.dungeonId == way.dungeonId)))
                return Status.E_VORLAL_NOT_FIND;
            if (climb.stageId != way.stageId || climb.dealt.Count == 0)
            {
                if (!call.TakeSpirit(way.spirit))
                    return Status.E_DUNGEON_LACK_MENTALITY;
                climb.stageId = way.stageId;
                climb.dealt = call.Draw(climb);
            }
            climb.teamNum = request.teamNo;
            climb.isLeft = false;
            player.climb = climb;
            return Status.E_OK;
        }

        public Status DealAgain()
        {
            if (call.Player.climb is not { dealt.Count: > 0 } climb)
                return Status.E_VORLAL_NOT_FIND;
            if (!call.TakeSpirit(againPrice))
                return Status.E_DUNGEON_LACK_MENTALITY;
            climb.dealt = call.Draw(climb);
            return Status.E_OK;
        }

        bool TakeSpirit(int count)
        {
            if (call.Spirit < count)
                return false;
            call.Player.spirit.Spend(count, SpiritSeconds, call.Utc);
            return true;
        }

        /// <summary>None that was used on the way, and none that has just lain there.</summary>
        List<DealtCard> Draw(ClimbRecord climb)
        {
            var gone = climb.used.Concat(climb.dealt).Select(static card => card.tarotId).ToHashSet();
            var left = call.World.Cards.Where(card => !gone.Contains(card.Id)).Select(static card => card.Id).ToArray();
            if (left.Length < cards)
                left = [.. call.World.Cards.Select(static card => card.Id)
                    .Except(climb.used.TakeLast(1).Select(static card => card.tarotId))];
            var dice = call.World.Dice;
            dice.Shuffle(left.AsSpan());
            return [.. left.Take(cards).Select(id => new DealtCard { tarotId = id, position = (TarotPosition)dice.Below(2) })];
        }

        public List<TarotInfo> Show(List<DealtCard> dealt) =>
            dealt.ConvertAll(card => call.World.Cards.First(known => known.Id == card.tarotId).Lying(card.position));

        // The battle

        /// <summary>Whoever goes into a tower's stage has one of the cards from the table in his hand.</summary>
        public bool MayClimb(VorlanStartRequest request, Stage stage)
        {
            if (call.World.OpensAll || !call.IsFloor(stage))
                return true;
            return call.IsDealtFor(stage) && call.Player.climb!.dealt.Exists(card => card.tarotId == request.tarotInfo?.tarotId);
        }

        public void Choose(RunningQuest running, TarotInfoRequest? card)
        {
            if (call.Player.climb is { } climb && climb.stageId == running.stageId)
                running.card = climb.dealt.Find(dealt => dealt.tarotId == card?.tarotId);
        }

        /// <summary>A won battle leads a floor up.</summary>
        public void Climb(RunningQuest running, bool isWon, VorlanEndResponse? reply = null)
        {
            var player = call.Player;
            if (running.card is not { } card || player.climb is not { } climb)
                return;
            climb.used.Add(card);
            climb.dealt = [];
            climb.stageId = "";
            if (isWon)
            {
                int more = climb.floor - player.CountOf(climb.dungeonId);
                if (more > 0)
                    player.Count(climb.dungeonId, more);
                climb.floor++;
            }
            else
                climb.souls--;
            bool isOver = climb.souls <= 0;
            if (isOver)
                call.Post(call.LeaveTower());
            if (reply is null)
                return;
            reply.dungeonClearFlag = climb.floor > call.World.Towers.First(tower => tower.dungeonId == climb.dungeonId).floorMax ? 1 : 0;
            reply.dungeonGameoverFlag = isOver ? 1 : 0;
            reply.userInfo = call.UserInfo();
        }

        // After a break

        /// <summary>The cards that still lie there for him; null if he doesn't want them.</summary>
        public VorlanResumptionResponse? Table()
        {
            if (call.Player.climb is not { dealt.Count: > 0, isLeft: false } climb)
                return null;
            var stage = call.World.Stage(climb.stageId);
            var reply = new VorlanResumptionResponse
            {
                returnDestination = VorlanReturnDestination.TarotSelect,
                userInfo = call.UserInfo(),
                chapterInfo = call.Chapter(call.World.Chapter(stage.chapterId)),
                stageInfo = call.Stage(stage),
                teamInfo = call.Team(call.Player.FindTeam(climb.teamNum)),
            };
            call.Tell(reply, climb.dealt);
            return reply;
        }

        public void Tell(VorlanResumptionResponse reply, List<DealtCard> cards)
        {
            var climb = call.Player.climb!;
            reply.selectTarotList = call.Show(cards);
            reply.usedTarotList = call.Show(climb.used);
            reply.dungeonId = climb.dungeonId;
            reply.floorNum = climb.floor;
        }

        // The end

        /// <summary>Ends the way. What its floors were worth, from the first one up.</summary>
        public List<FloorPrize> LeaveTower()
        {
            if (call.Player.climb is not { } climb)
                return [];
            call.Player.climb = null;
            return [.. call.World.FloorPrizes.Where(prize => prize.dungeonId == climb.dungeonId && prize.floor < climb.floor)];
        }

        /// <summary>Nobody is there to take it.</summary>
        void Post(List<FloorPrize> prizes)
        {
            foreach (var reward in prizes.SelectMany(static prize => prize.gives))
                call.Post(reward, "You left this in the tower.");
        }
    }
}
