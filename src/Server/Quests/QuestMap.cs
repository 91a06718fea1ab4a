/*
 * Derives from the player's stage records what is open to him, and builds the chapter and stage
 * infos with his progress in them. The two IsOpen methods lean on each other: the first stage of a
 * chapter asks for its chapter, and a chapter asks for the last stage of the one before it.
 * Nothing stores that a stage is open; it follows from the clears and from the order of the
 * world's tables, so reordering those changes what players can reach. QuestRun asks the same
 * checks when a stage begins and sends the same infos with a session.
 */
namespace Qov.Server;

/// <summary>The quests as a player finds them: what is open to him, and how far he is. What isn't open yet he doesn't see.</summary>
public static class QuestMap
{
    extension(Call call)
    {
        public bool IsCleared(string stageId) => call.Player.ClearsOf(stageId) > 0;

        /// <summary>The first of its chapter, or the one after a cleared one.</summary>
        public bool IsOpen(Stage stage)
        {
            if (call.World.OpensAll || call.IsCleared(stage.stageId))
                return true;
            // For a floor IsDealtFor alone decides; its place among the stages of the chapter
            // doesn't matter.
            if (call.IsFloor(stage))
                return call.IsDealtFor(stage);
            // Of stages A, B and C, C follows B, while A has none before it and depends on the
            // chapter. A stage that isn't in the list would count as following the last one.
            var before = call.World.StagesOf(stage.chapterId).TakeWhile(other => other != stage).LastOrDefault();
            return before is null ? call.IsOpen(call.World.Chapter(stage.chapterId)) : call.IsCleared(before.stageId);
        }

        /// <summary>A chapter follows when the last stage of the one before is cleared.</summary>
        public bool IsOpen(Chapter chapter)
        {
            // A hidden chapter counts as open so that its stages can be begun; Chapters leaves it
            // out of the list by itself.
            if (call.World.OpensAll || chapter.isHidden)
                return true;
            // Only chapters of the same category and stage type form a row; others standing
            // between them are skipped. The one before needs at least one stage, since Last fails
            // on an empty list.
            var before = call.World.Chapters.TakeWhile(other => other != chapter)
                .LastOrDefault(other => other.category == chapter.category && other.stageType == chapter.stageType);
            return before is null || call.IsCleared(call.World.StagesOf(before.chapterId).Last().stageId);
        }

        /// <summary>It belongs to an event that has ended, perhaps while the player was looking at it.</summary>
        public bool IsOver(Stage stage)
        {
            int category = call.World.Chapter(stage.chapterId).category;
            // A category without events never ends. With several, one running now is enough; if
            // the first has ended and the next hasn't begun, the stage is over.
            var events = call.World.Events.Where(run => (int)run.category == category).ToList(); // one may follow another
            return !call.World.OpensAll && events.Count > 0 && !events.Exists(run => run.IsRunning(call.Now));
        }

        /// <summary>Daily quests go by the name of the day.</summary>
        int Today(int category) =>
            VorlanCategory.IsDaily(category) ? (int)VorlanCategory.VORLAN_TYPE_DAILY_START + (int)call.Now.DayOfWeek : category;

        // A daily category is replaced by that of the current day. DayOfWeek counts from Sunday as
        // 0, so a Wednesday gives VORLAN_TYPE_DAILY_START + 3. Chapters compares through the same
        // translation, so a category given out here finds its chapters there.
        public List<QuestInfo> Quests() => [.. call.World.Quests.Select(quest =>
        {
            var info = quest.Copy<QuestInfo>();
            info.category = (VorlanCategoryType)call.Today((int)quest.category);
            return info;
        })];

        /// <summary>All open chapters of a category, the latest last.</summary>
        public IEnumerable<ChapterInfo> Chapters(int category) =>
            call.World.Chapters.Where(chapter => !chapter.isHidden && call.Today(chapter.category) == category && call.IsOpen(chapter))
                .Select(call.Chapter);

        public IEnumerable<StageInfo> Stages(string chapterId) => call.World.StagesOf(chapterId).Where(call.IsOpen).Select(call.Stage);

        public ChapterInfo Chapter(Chapter chapter)
        {
            var info = chapter.Copy<ChapterInfo>();
            info.category = call.Today(chapter.category);
            if (info.end == "")
                info.end = ShopRules.EventOf(chapter.category, call).endDate;
            // First and Last fail on an empty list, so a chapter needs at least one stage before
            // it can be shown.
            info.startStageId = call.World.StagesOf(chapter.chapterId).First().stageId;
            info.lastStageId = call.World.StagesOf(chapter.chapterId).Last().stageId;
            info.startConditionFlg = call.IsUnlocked(chapter.chapterId, chapter.startConditionItemList);
            call.CountOwned(info.startConditionItemList);
            // Holds all stages of the chapter, open or not, unlike Stages. One that was never
            // begun has no record and shows zeros.
            info.stageList = [.. call.World.StagesOf(chapter.chapterId).Select(stage => new StageCurrentStateInfo
            {
                stageId = stage.stageId,
                clearFlg = call.IsCleared(stage.stageId) ? 1 : 0,
                specialRewardFlg = call.Player.Record(stage.stageId)?.isMastered ?? 0,
                playCount = call.Player.Record(stage.stageId)?.plays ?? 0,
            })];
            return info;
        }

        public StageInfo Stage(Stage stage)
        {
            // The empty record for a stage never begun is only read and not added to the player,
            // so looking at a stage leaves no trace.
            var record = call.Player.Record(stage.stageId) ?? new();
            var info = stage.Copy<StageInfo>();
            // Conditions on the team can't be judged here, where no team is known, so a stage that
            // has them doesn't show as unlocked. MayEnter checks them when it begins.
            info.startConditionFlg = call.IsUnlocked(stage.stageId, stage.startConditionItemList) && stage.startConditionList.Count == 0;
            call.CountOwned(info.startConditionItemList);
            info.playCount = record.plays;
            info.clearCount = record.clears;
            info.clearFlg = record.clears > 0 ? BoolType.True : BoolType.False;
            if (record.clears > 0)
                info.startTalkId = info.endTalkId = ""; // from now on it stands in the gallery
            // Ranks by the missions met over all clears together, whereas Win ranks the one battle
            // just fought.
            info.clearRank = record.clears > 0 ? (int)RankOf(record.missions.Count) : 0;
            info.specialRewardFlg = (BoolType)record.isMastered;
            // -1 tells a stage without a score from one that was scored with 0 points.
            info.highScore = record.best?.point ?? -1;
            if (info.openSetting == VorlanOpenSetting.ST_SET_NONE)
                call.Lead(info, stage);
            info.areaMax = call.World.AreasOf(stage.stageId).Count();
            info.vorlanEffectList = [.. call.World.AreasOf(stage.stageId).Select(call.AirOf)];
            info.starList = [.. stage.missions.Select((mission, i) => call.Star(mission, i + 1, stage, record))];
            info.clearStarList = stage.missions.ConvertAll(mission => new DTBattleMissionClearData
            {
                clearType = (DTBattleQuestMissionClearType)mission.NumberIn(call.World.BattleOf(stage)),
                value = mission.Value,
            });
            var enemies = call.World.AreasOf(stage.stageId).SelectMany(static area => area.enemies);
            // A statue met at level 3 in the first area and at level 8 in the second is listed
            // once, at level 3. The area's strength and toughness aren't applied here.
            info.enemyList = [.. enemies.DistinctBy(static enemy => enemy.StatueId)
                .Select(enemy => call.World.StatueAt<EnemyStatueInfo>(enemy.StatueId, enemy.Level))];
            info.steadyItemSet = stage.always.ConvertAll(call.Line);
            info.rewardItemSet = stage.first.ConvertAll(call.Line);
            info.reward3StarsItemSet = stage.mastered.ConvertAll(call.Line);
            return info;
        }

        /// <summary>Empty where there is nothing special.</summary>
        VorlanEffectInfo AirOf(Area area)
        {
            if (!call.World.Airs.TryGetValue(area.vorlanEffectId, out var air))
                return new();
            var info = air.Copy<VorlanEffectInfo>();
            info.abilityInfo = new() { abilityId = air.abilityId, abilityLevel = 1 };
            return info;
        }

        /// <summary>Without other wishes each stage follows the one before it.</summary>
        void Lead(StageInfo info, Stage stage)
        {
            var before = call.World.StagesOf(stage.chapterId).TakeWhile(other => other != stage).LastOrDefault();
            // Names the same predecessor that IsOpen looks at for a stage that is no floor.
            info.openSetting = before is null ? VorlanOpenSetting.ST_SET_START : VorlanOpenSetting.ST_SET_AND;
            info.nextStageIdList = before is null ? [] : [before.stageId];
        }

        // The record holds the numbers of Mission and not its names: NobodyFalls is 2 in a turn
        // battle and 7 in the other. Changing a number there would lose the stars already earned
        // with it.
        StarInfo Star(Mission mission, int number, Stage stage, StageRecord record)
        {
            var battle = call.World.BattleOf(stage);
            return new()
            {
                starNum = number,
                starTarget = (QuestMissionClearType)mission.NumberIn(battle),
                comment = mission.LabelIn(battle),
                param = mission.Value,
                clearFlg = record.missions.Contains(mission.NumberIn(battle)) ? BoolType.True : BoolType.False,
            };
        }

        RewardItemSet Line(Reward reward) => new()
        {
            dataType = reward.dataType,
            dataId = reward.dataId,
            name = call.NameOf(reward.dataType, reward.dataId),
            count = reward.count,
        };

        /// <summary>What costs nothing is never locked.</summary>
        public bool IsUnlocked(string id, List<StartConditionItemInfo> price) => price.Count == 0 || call.Player.unlocked.Contains(id);

        // Writes into the items it is given, so callers pass the list of their info and not the
        // one in the world's table.
        void CountOwned(List<StartConditionItemInfo> items) =>
            items.ForEach(item => item.possessionCount = call.Player.CountOf(item.itemId));
    }

    /// <summary>
    /// One more than the missions met, held between RankC and RankS: two missions give 3 before the
    /// clamp.
    /// </summary>
    public static VorlanClearRank RankOf(int missions) =>
        (VorlanClearRank)Math.Clamp(missions + 1, (int)VorlanClearRank.RankC, (int)VorlanClearRank.RankS);

    extension(Player player)
    {
        public StageRecord? Record(string stageId) => player.stages.Find(stage => stage.stageId == stageId);
        public int ClearsOf(string stageId) => player.Record(stageId)?.clears ?? 0;
    }
}
