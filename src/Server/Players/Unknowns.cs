/*
 * Keeps saved players usable when the world's tables lose entries or get them back. SetAside takes
 * each player through KeepTo and saves him, all in one transaction. KeepTo first lets Sort move
 * things between the player's own lists and his aside lists, and only then mends what refers to
 * them: teams, missions, and the places where he stopped. That order matters, because the mending
 * looks at what the player still owns.
 */
namespace Qov.Server;

/// <summary>What a player has that today's tables don't know. It comes back as soon as they do.</summary>
public partial class Aside : Record
{
    /// <summary>
    /// Things are moved here as they are, uid included, so they return under the same uid. Their
    /// place in a team isn't remembered.
    /// </summary>
    public List<OwnedStatue> statues = [];
    public List<OwnedMind> minds = [];
    public List<Held> items = [];
    public List<Gift> gifts = [];
}

/// <summary>Tables change with updates; what players have kept from before may not shut them out.</summary>
public static class Unknowns
{
    /// <summary>Before anybody comes in: each player has only what the world knows.</summary>
    public static void SetAside(Store store, World world) => store.Transaction(() =>
    {
        foreach (var player in store.Players())
        {
            player.KeepTo(world);
            store.Save(player);
        }
        return true;
    });

    extension(Player player)
    {
        void KeepTo(World world)
        {
            // This must be gathered before Sort, which takes these statues out of the list.
            var gone = player.statues.FindAll(statue => !world.Knows(ServerDataType.Statue, statue.statueId));
            Sort(player.statues, player.aside.statues, statue => world.Knows(ServerDataType.Statue, statue.statueId));
            Sort(player.minds, player.aside.minds, mind => world.Knows(ServerDataType.Mind, mind.mindId));
            Sort(player.items, player.aside.items, item => world.Items.ContainsKey(item.itemId));
            Sort(player.gifts, player.aside.gifts, gift => world.Knows(gift.dataType, gift.dataId));
            // The replacement below needs a first statue, so a player who has lost all gets the
            // starting ones. When that happens, world.Start has to hold a statue.
            if (player.statues.Count == 0)
                foreach (var first in world.Start.Where(static reward => reward.dataType == ServerDataType.Statue))
                    player.Give(first);
            foreach (var statue in gone)
                player.Replace(statue.uid, by: player.statues[0].uid);
            // A team can do without a mind, so lost ones are dropped rather than replaced.
            foreach (var team in player.teams.Concat(player.pvpTeams))
                team.minds.RemoveAll(carried => !player.minds.Exists(mind => mind.uid == carried.uid));
            player.KeepToMissions(world);
            player.KeepToPlaces(world);
        }

        /// <summary>A stage may ask for something else than when he won it. Whoever has met all keeps that.</summary>
        void KeepToMissions(World world)
        {
            // A record whose stage or chapter is unknown stays untouched and is ready when the
            // stage returns.
            foreach (var record in player.stages)
                if (world.Stages.FirstOrDefault(stage => stage.stageId == record.stageId) is { } stage
                    && world.Chapters.FirstOrDefault(chapter => chapter.chapterId == stage.chapterId) is { } chapter)
                {
                    var asked = stage.missions.ConvertAll(mission => mission.NumberIn(chapter.stageType));
                    // If the stage asks for 1, 2 and 4 and the player had met 1 and 3, he keeps 1;
                    // had he mastered it, he gets all three.
                    record.missions = record.isMastered == 1 ? asked : [.. asked.Intersect(record.missions)];
                }
        }

        /// <summary>Where he is on his way. A stage that he is in is looked at when he wants to go back to it.</summary>
        void KeepToPlaces(World world)
        {
            if (player.running is { } running)
            {
                int drops = world.Stages.FirstOrDefault(stage => stage.stageId == running.stageId)?.drops.Count ?? 0;
                int areas = world.AreasOf(running.stageId).Count();
                // Areas count from 1 and drops from 0: with 2 areas and 3 drops, area 3 or drop 3
                // goes. An unknown stage has no drops, so nothing from index 0 up stays.
                running.drops.RemoveAll(drop => drop.areaNum > areas || drop.drop >= drops);
            }
            if (player.climb is { } climb)
            {
                bool isFloor = world.Floors.Any(floor => (floor.dungeonId, floor.stageId) == (climb.dungeonId, climb.stageId));
                // One unknown card spoils the whole deal: the player leaves the floor but keeps
                // his climb, unless the tower itself is gone.
                if (!isFloor || !climb.dealt.TrueForAll(IsCard))
                {
                    climb.stageId = "";
                    climb.dealt = [];
                }
                climb.used.RemoveAll(card => !IsCard(card));
                if (!world.Towers.Any(tower => tower.dungeonId == climb.dungeonId))
                    player.climb = null;
            }
            if (player.raid is { } raid && !(world.Raids.Any(kind => kind.raidId == raid.raidId)
                && world.Chapters.Any(chapter => chapter.chapterId == raid.chapterId)))
                player.raid = null;
            // OfType leaves out a record that is null. One unknown opponent is enough to clear the
            // whole set, together with the match that rests on it.
            foreach (var arena in new[] { player.arena, player.otherSeason }.OfType<ArenaRecord>())
                if (!arena.opponents.Concat(arena.ring ?? []).All(opponent => world.Rivals.Any(rival => rival.id == opponent.id)))
                {
                    arena.outTeam = 0;
                    arena.opponents = [];
                    arena.ring = null;
                    arena.match = null;
                }

            bool IsCard(DealtCard card) => world.Cards.Any(known => known.Id == card.tarotId);
        }
    }

    static void Sort<T>(List<T> own, List<T> aside, Predicate<T> isKnown)
    {
        // Things are copied before they are removed, or they would be lost. With A and B known,
        // own [A, X] and aside [B, Y] become [A, B] and [Y, X]. A second run with the same tables
        // changes nothing.
        own.AddRange(aside.FindAll(isKnown));
        aside.RemoveAll(isKnown);
        aside.AddRange(own.Where(item => !isKnown(item)));
        own.RemoveAll(item => !isKnown(item));
    }
}
