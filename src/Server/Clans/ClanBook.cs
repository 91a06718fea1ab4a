/*
 * Merges the clans in the store with those that exist only as seeds in the world's tables.
 * FindClan and AllClans prefer the stored clan and let Begin build the rest; Begin saves nothing,
 * so a seeded clan is a new object at each call until somebody stores it. The World members derive
 * levels, functions and gifts from a clan's points, and the Call members fill in UserInfoClan and
 * ClanInfo from them.
 */
using System.Globalization;

namespace Qov.Server;

/// <summary>Finds clans: those that players founded or joined lie in the store, the others begin as the world's tables say.</summary>
public static class ClanBook
{
    public static Clan? FindClan(this Store store, World world, int id) =>
        store.FindClan(id) ?? (world.Clans.FirstOrDefault(seed => seed.id == id) is { } seed ? Begin(seed, world) : null);

    public static IEnumerable<Clan> AllClans(this Store store, World world)
    {
        var kept = store.Clans();
        // A stored clan hides the seed with the same id, so none comes twice. The query runs when
        // it is enumerated; going through it again builds new objects for the seeds.
        return kept.Concat(world.Clans.Where(seed => !kept.Exists(clan => clan.id == seed.id)).Select(seed => Begin(seed, world)))
            .OrderBy(static clan => clan.id);
    }

    static Clan Begin(ClanSeed seed, World world)
    {
        // A slot is the position in the seed's list, and a zero leaves its slot free: [0, 12, 0,
        // 7] puts object 12 in slot 1 and 7 in slot 3.
        var clan = new Clan
        {
            id = seed.id, name = seed.name, emblem = seed.emblem, comment = seed.comment,
            policy = seed.policy, activityTime = seed.activityTime, approval = seed.approval,
            points = seed.points, background = seed.background,
            placed = [.. seed.placed.Index().Where(static slot => slot.Item != 0)
                .Select(static slot => new PlacedObject { objectId = slot.Item, slot = slot.Index })],
        };
        // The first in the table's order becomes the leader. Each member is credited with a
        // quarter of the points, however many there are: 1003 points give 250. Without any member,
        // Clan.Leader would fail at members[0].
        foreach (var other in world.Others.Where(other => other.clanId == seed.id))
            clan.members.Add(new() { id = other.id, position = clan.members.Count == 0 ? 2 : 0, given = seed.points / 4 });
        return clan;
    }

    extension(World world)
    {
        // Takes the last row whose threshold is reached, so rows must ascend by exp and the first
        // must suit every clan, or Last throws. With thresholds 0, 100 and 300, 250 points give
        // the second row's level.
        public int LevelOf(Clan clan) => world.ClanLevels.Last(row => row.exp <= clan.points).level;
        public int LastClanLevel => world.ClanLevels[^1].level;

        /// <summary>What the clan's level has unlocked, by name.</summary>
        public List<string> FunctionsOf(Clan clan) =>
            [.. world.ClanLevels.Where(row => row.exp <= clan.points && row.function_Id != "").Select(static row => row.function_Id)];

        public List<int> ObjectsOf(Clan clan) => [.. GiftsOf(world, clan).SelectMany(static gift => gift.objects)];
        public List<int> BackgroundsOf(Clan clan) => [.. GiftsOf(world, clan).SelectMany(static gift => gift.backgrounds)];

        /// <summary>A leader whom the program plays puts up what the clan has, as far as there is room.</summary>
        public void PutUpGifts(Clan clan)
        {
            if (!world.FunctionsOf(clan).Contains("TOWN_FUNCTION_OBJECT_SET"))
                return;
            // The filter runs as the loop goes and sees what was just put up, so an id given at
            // two levels isn't placed twice.
            foreach (int id in world.ObjectsOf(clan).Where(id => !clan.placed.Exists(item => item.objectId == id)))
            {
                bool isLarge = world.TownObjects[id].clanObjectSize >= Town.Large;
                // Range takes a start and a count: small objects try slots 0 to FirstLarge - 1,
                // large ones as many from FirstLarge on. The default is -1 because 0 is a real
                // slot.
                int slot = Enumerable.Range(isLarge ? Town.FirstLarge : 0, Town.FirstLarge)
                    .FirstOrDefault(slot => !clan.placed.Exists(item => item.slot == slot), -1);
                if (slot >= 0)
                    clan.placed.Add(new() { objectId = id, slot = slot });
            }
        }
    }

    static IEnumerable<ClanGift> GiftsOf(World world, Clan clan) => world.ClanGifts.Where(gift => gift.level <= world.LevelOf(clan));

    extension(Call call)
    {
        /// <summary>The player's own clan; null if he has none.</summary>
        public Clan? OwnClan => call.Player.clanId == 0 ? null : call.Clan(call.Player.clanId);

        /// <summary>Those whom the program plays live there.</summary>
        public bool IsInTown(string id) => call.World.Others.Any(other => other.id == id) || call.World.IsInTown(id);

        public UserInfoClan Member(string id, Clan? clan)
        {
            // An unknown id still yields a record, blank but for the id; without a clan or
            // membership the position becomes -1.
            var person = call.FindUser(id) ?? new() { id = id };
            var member = clan?.Member(id);
            bool isPlayed = call.World.Others.Any(other => other.id == id);
            return new()
            {
                id = id,
                username = person.username,
                userRank = person.userRank,
                clanId = clan?.id ?? 0,
                clanName = clan?.name ?? "",
                clanLevel = clan is null ? "" : call.World.LevelOf(clan).ToString(CultureInfo.InvariantCulture),
                position = member?.position ?? -1,
                clanDonationAmount = member?.given ?? 0,
                comment = person.comment,
                lastLoginAt = isPlayed ? ServerDate.Text(call.Now) : person.lastLoginAt, // they live there
                statueInfo = person.statueInfo,
            };
        }

        public ClanInfo ClanInfo(Clan clan)
        {
            // Keeps the order of clan.members, so the leader's index there also finds his name in
            // this list.
            var members = clan.members.ConvertAll(member => new ClanMemberList
            {
                clanUserInfo = call.Member(member.id, clan),
                date = ServerDate.Text(member.since),
            });
            return new()
            {
                clanId = clan.id,
                clanName = clan.name,
                clanMemberNum = members.Count,
                clanMemberMax = Clan.MostMembers,
                clanLevel = call.World.LevelOf(clan),
                clanLevelMax = call.World.LastClanLevel,
                clanPoint = clan.points,
                policy = clan.policy,
                activityTime = clan.activityTime,
                approval = clan.approval,
                emblem = clan.emblem,
                comment = clan.comment,
                clanLeaderName = members[clan.members.IndexOf(clan.Leader)].clanUserInfo!.username,
                clanMemberList = members,
                eventInfo = clan.id == call.Player.clanId ? call.ClanEventData : new(),
                clanFunctionList = call.World.FunctionsOf(clan),
                backgroundId = clan.background,
            };
        }
    }
}
