/*
 * Turns what the server keeps about players, teams, statues, minds and items into the records sent
 * to a client. Most of it hangs on a Call, which brings the asking player, the world's tables, the
 * clock and the store. Large records are composed from small ones: Fill builds a team out of
 * Statue and Equipped, Equipped copies what Mind returns, and the list methods map such builders
 * over the player's collections. Lookups by uid search the asking player's own things only, so the
 * summary of another player looks in that player's lists instead.
 */
using System.Globalization;

namespace Qov.Server;

/// <summary>The records in which a client gets to see what the server keeps.</summary>
public static class Shapes
{
    /// <summary>2 a member, 1 one who has asked, 0 neither.</summary>
    static int StandingWith(Clan? clan, Player player)
    {
        // Membership is judged by the player's own clan id, so it wins even if the clan passed in
        // is null.
        if (player.clanId != 0)
            return 2;
        // Without a clan id, a clan passed in can only count as one asked to join: clanId 0 and a
        // found askedClan give 1.
        return clan is null ? 0 : 1;
    }

    extension(Call call)
    {
        public UserInfo UserInfo()
        {
            var (player, config, now) = (call.Player, call.World.Config, call.Now);
            int staminaMax = StaminaMax(player.rank);
            // The own clan goes first; a clan merely asked is looked up only if its id isn't 0.
            // Such an applicant still gets that clan's id and name below, told apart from a member
            // by addStatus 1 and, as Member finds nobody, by position -1. Without any clan the
            // position is 0.
            var clan = call.OwnClan ?? (player.askedClan == 0 ? null : call.Clan(player.askedClan));
            return new()
            {
                username = player.name,
                userRank = player.rank,
                birthday = player.birthday,
                exp = player.exp,
                nextExp = NextExp(player.rank),
                staminaPt = player.stamina.Now(staminaMax, config.apOneRecoveryTime, call.Utc),
                staminaMax = staminaMax,
                staminaMaxTime = call.WallTextOf(player.stamina.fullAtUtc),
                apUnlimitedFlg = call.IsStaminaFree ? BoolType.True : BoolType.False,
                battlePoint = player.battlePoints.Now(BattlePointMax, config.bpOneRecoveryTime, call.Utc),
                battlePointMax = BattlePointMax,
                battlePointMaxTime = call.WallTextOf(player.battlePoints.fullAtUtc),
                raidPoint = player.raidPoints.Now(RaidPointMax, config.rpOneRecoveryTime, call.Utc),
                raidPointMax = RaidPointMax,
                raidPointMaxTime = call.WallTextOf(player.raidPoints.fullAtUtc),
                statueNum = player.statues.Count,
                mindNum = player.MindNum,
                mindMax = player.mindMax,
                followNum = player.follows.Count,
                followerNum = player.followers.Count,
                followMax = 50,
                followerMax = 50,
                blockMax = 50,
                comment = player.comment,
                stoneNum = player.paidStones,
                stoneNumFree = player.freeStones,
                vm = player.money,
                lastLoginAt = ServerDate.Text(player.lastLogin),
                clanId = clan?.id ?? 0,
                clanName = clan?.name ?? "",
                position = clan?.Member(player.id)?.position ?? (clan is null ? 0 : -1),
                addStatus = StandingWith(clan, player),
                soul = player.climb?.souls ?? Climbs.Souls,
                mentality = player.spirit.Now(Climbs.SpiritMax, Climbs.SpiritSeconds, call.Utc),
            };
        }

        /// <summary>Newcomers fight as long as they like.</summary>
        public bool IsStaminaFree => call.Player.rank <= call.World.Config.gameStartStamina0Rank;

        /// <summary>Whoever has this id: the one who asks, another player of this server, or one whom the program plays.</summary>
        public UserInfoMini? FindUser(string id)
        {
            // Players whom the program plays are searched first, so an id found among them never
            // reaches the store.
            if (call.World.Others.FirstOrDefault(other => other.id == id) is { } played)
                return call.UserInfoMini(played);
            // The store reads a new object from the saved state at each search. For the asking
            // player the call's own object is taken, since changes not yet saved would be missing
            // from a fresh one.
            var player = id == call.Player.id ? call.Player : call.Store.FindById(id);
            return player is null ? null : call.UserInfoMini(player);
        }

        // Works for any player, not just the one who asks, so the leader and the minds are
        // searched in the lists of the player passed in; Statue(int) would search the asking
        // player's. The leader is place 0 of the main team, and only minds carried at place 0 are
        // shown. Each of them must still be among the player's minds.
        public UserInfoMini UserInfoMini(Player player) => new()
        {
            clanId = player.clanId,
            clanName = player.clanId == 0 ? "" : call.Clan(player.clanId)?.name ?? "",
            id = player.id,
            username = player.name,
            userRank = player.rank,
            comment = player.comment,
            lastLoginAt = ServerDate.Text(player.lastLogin),
            statueInfo = player.statues.Find(statue => statue.uid == player.MainTeam.statues[0]) is { } leader ? call.Statue(leader) : null,
            equipMindList = [.. player.MainTeam.minds.Where(static carried => carried.place == 0)
                .Select(carried => call.Equipped(player.minds.Find(mind => mind.uid == carried.uid)!, carried.seq))],
            followNum = player.follows.Count,
            followerNum = player.followers.Count,
        };

        // Nothing is stored for such a player, so owned records are made up on the spot from the
        // tables, and the last login is today. The ties are read from the asking player's side:
        // whoever is in his followers follows him, which gives followNum 1, and whoever he follows
        // has followerNum 1. Minds get slots from 1 in table order, and the support skill is the
        // last in the statue's list, or empty if it has none.
        public UserInfoMini UserInfoMini(OtherPlayer other) => new()
        {
            clanId = call.ClanOf(other)?.id ?? 0,
            clanName = call.ClanOf(other)?.name ?? "",
            id = other.id,
            username = other.username,
            userRank = other.userRank,
            comment = other.comment,
            lastLoginAt = ServerDate.Text(call.Now.Date),
            statueInfo = call.Statue(new OwnedStatue { uid = 1, statueId = other.statueId, level = other.level }),
            equipMindList = [.. other.minds.Select((id, i) => call.Equipped(new OwnedMind { mindId = id }, i + 1))],
            followNum = call.Player.followers.Count(tie => tie.id == other.id),
            followerNum = call.Player.follows.Count(tie => tie.id == other.id),
            supportSkillId = call.World.Statues[other.statueId].skillList is [.., var strongest] ? strongest.skillId : "",
        };

        /// <summary>One without a clan in the tables may have come to the player's.</summary>
        Clan? ClanOf(OtherPlayer other) => other.clanId != 0 ? call.Clan(other.clanId)
            : call.OwnClan is { } own && own.Member(other.id) is not null ? own : null;

        /// <summary>The player's statue of this number; null if he has none.</summary>
        public StatueInfo? Statue(int uid) =>
            call.Player.statues.Find(statue => statue.uid == uid) is { } statue ? call.Statue(statue) : null;

        public StatueInfo Statue(OwnedStatue owned)
        {
            // Grown gets the building as a function and decides when to run it, so only what
            // follows from the statue's id, level and growth belongs inside.
            var statue = call.World.Grown(owned, () =>
            {
                var made = call.World.StatueAt<StatueInfo>(owned.statueId, owned.level);
                call.Grow(made, owned);
                return made;
            });
            // These come from the owned record at each call, whatever Grown returned. The use flag
            // isn't among them: Statues() sets it.
            statue.statueuId = owned.uid;
            statue.exp = owned.exp;
            statue.convergence = owned.convergence;
            statue.newFlg = owned.newFlg;
            statue.protectedFlg = owned.protectedFlg;
            return statue;
        }

        public MindInfo? Mind(int uid) => call.Player.minds.Find(mind => mind.uid == uid) is { } mind ? call.Mind(mind) : null;

        /// <summary>A mind in a slot of the statue that carries it.</summary>
        public EquipMindInfo Equipped(OwnedMind owned, int slot)
        {
            // Mind returns a plain MindInfo, which has no slot, so its fields are copied into the
            // kind that has one.
            var mind = call.Mind(owned).Copy<EquipMindInfo>();
            mind.seq = slot;
            return mind;
        }

        public MindInfo Mind(OwnedMind owned)
        {
            // The table gives the values for this id and level; what belongs to the one owned mind
            // is laid over them. A record made only for show, as in ItemSet, keeps its defaults
            // here.
            var mind = call.World.MindAt(owned.mindId, owned.level);
            mind.minduId = owned.uid;
            mind.exp = owned.exp;
            mind.newFlg = owned.newFlg;
            mind.protectedFlg = owned.protectedFlg;
            return mind;
        }

        public TeamInfo Team(Team team) => Fill(new TeamInfo(), team, call);

        public PvpTeamInfo PvpTeam(Team team)
        {
            // The arena keeps health, rest and fatigue by team number, apart from the team itself,
            // so both sources are joined here.
            var (arena, info) = (call.Arena(), new PvpTeamInfo());
            var state = arena.TeamOf(team.teamNum);
            info.hp = state.hp;
            // Only a team without health left has a time at which its rest ends; for all others
            // the text is empty.
            info.recoveryTime = state.hp == 0 ? ServerDate.Text(state.restsUntil) : "";
            info.fatiguCount = state.fatigue;
            // Writes into the same object, so the returned reference isn't needed.
            Fill(info, team, call);
            info.useFlg = arena.outTeam == team.teamNum ? 1 : 0;
            return info;
        }

        public List<StatueInfo> Statues() => call.Player.statues.ConvertAll(owned =>
        {
            var statue = call.Statue(owned);
            // In use means standing in a place or assisting, in the ordinary teams or those of the
            // arena.
            statue.useFlg = call.Player.StandsInTeam(owned.uid) ? 1 : 0;
            return statue;
        });

        /// <summary>Those that he has with him, unless a storage is named.</summary>
        public List<MindInfo> Minds(int storage = 0) => call.Player.minds.FindAll(mind => mind.storage == storage).ConvertAll(owned =>
        {
            var mind = call.Mind(owned);
            // Looks through both kinds of teams, so a mind carried only in the arena counts as
            // used too.
            mind.useFlg = call.Player.Carries(owned.uid) ? 1 : 0;
            return mind;
        });

        public List<TeamInfo> Teams() => call.Player.teams.ConvertAll(call.Team);
        public List<PvpTeamInfo> PvpTeams() => call.Player.pvpTeams.ConvertAll(call.PvpTeam);

        public ItemInfo Item(int itemId, int count) => call.World.Items[itemId].Times(count);

        /// <summary>What the player holds; stones and money are items too. Those from the store stand apart from all others.</summary>
        public List<ItemInfo> Items() =>
        [
            call.Item(PurseItem.PaidStones, call.Player.paidStones), call.Item(PurseItem.Stones, call.Player.freeStones),
            call.Item(PurseItem.Gold, (int)Math.Min(call.Player.money, int.MaxValue)),
            .. call.Player.items.Where(static held => held.count > 0).Select(held => call.Item(held.itemId, held.count)),
        ];

        // Keeps the order and rules of Items(): the purse entries come first, even at zero, then
        // the held items with a count above 0.
        public List<ItemLongInfo> ItemsLong() => call.Items().ConvertAll(ItemLongInfo.Of);

        /// <summary>A bundle that shows what is given.</summary>
        public ItemSetInfo ItemSet(IEnumerable<Reward> rewards)
        {
            var set = new ItemSetInfo();
            foreach (var reward in rewards)
            {
                switch (reward.dataType)
                {
                    // Statues and minds are made up for display from the id alone; the player's
                    // own lists aren't touched.
                    case ServerDataType.Statue: set.statueList.Add(call.Statue(new OwnedStatue { statueId = reward.dataId })); break;
                    case ServerDataType.Mind: set.mindList.Add(call.Mind(new OwnedMind { mindId = reward.dataId })); break;
                    // Every other kind is taken for an item, whose id must be a whole number:
                    // "Item:1001:3" shows item 1001 with count 3, while a text id throws.
                    default: set.itemList.Add(call.Item(int.Parse(reward.dataId, CultureInfo.InvariantCulture), reward.count)); break;
                }
            }
            return set;
        }

        /// <summary>The text label of what is given.</summary>
        public string NameOf(ServerDataType type, string id) => type switch
        {
            ServerDataType.Statue => call.World.Statues[id].name,
            ServerDataType.Mind => call.World.Minds[id].name,
            _ => call.World.Items[int.Parse(id, CultureInfo.InvariantCulture)].name,
        };
    }

    public const int BattlePointMax = 5, RaidPointMax = 5;

    /// <summary>
    /// Rank 1 has 100, and each further rank adds one: rank 10 has 109.
    /// </summary>
    public static int StaminaMax(int rank) => 99 + rank;
    /// <summary>
    /// Grows evenly with the rank: 100 at rank 1, 1000 at rank 10.
    /// </summary>
    public static int NextExp(int rank) => 100 * rank;

    /// <summary>
    /// Adds the links to members that Fill has already built, since both kinds depend on what
    /// stands there: mind links on the minds of one statue, team links on all the statues together.
    /// </summary>
    static void Link(TeamInfo info, List<StatueSetting> members, World world)
    {
        foreach (var member in members)
            member.mindLinkList = MindLinkTable.Among(world.MindLinks, member.equipMindList);
        // An empty place counts as character type 0. Assists aren't looked at, so they can't
        // complete a team link.
        var present = members.Select(static member => member.statueInfo?.charaTypeId ?? 0).ToHashSet();
        // A link holds only if all its characters are present: one that names 3 and 5 holds for a
        // team of 3, 5 and an empty place, but not for 3 alone.
        var links = world.TeamLinks.Where(link => link.characters.TrueForAll(present.Contains));
        info.vemoLinkList = [.. links.Select(static link => link.Info)];
    }

    /// <summary>
    /// Fills what ordinary and arena teams have in common. The team must be the asking player's, as
    /// statues, minds and assists are looked up among his.
    /// </summary>
    static T Fill<T>(T info, Team team, Call call) where T : TeamInfo
    {
        info.teamNum = team.teamNum;
        info.stageType = team.stageType;
        info.mainFlg = team.mainFlg;
        // A place with uid 0 is empty and finds no statue, so its statueInfo is null. The list is
        // made at once because the order and the links below must work on the same objects.
        var places = team.statues.Select((uid, place) => new StatueSetting
        {
            statueuId = uid,
            statueInfo = call.Statue(uid),
            equipMindList = team.minds.FindAll(mind => mind.place == place)
                .ConvertAll(carried => call.Equipped(call.Player.minds.Find(mind => mind.uid == carried.uid)!, carried.seq)),
            assistStatueList = team.assists.FindAll(assist => assist.place == place).ConvertAll(carried =>
            {
                // An assist needs its own slot number, which StatueInfo lacks, hence the copy into
                // another kind. The statue must be among the player's.
                var assist = call.Statue(carried.uid)!.Copy<AssistStatueEquipInfo>();
                assist.seq = carried.seq;
                return assist;
            }),
        }).ToList();
        // Relies on the team having at least three places, empty ones included; fewer would throw.
        info.teamOrder = new() { leaderStatue = places[0], memberLeftStatue = places[1], memberRightStatue = places[2] };
        // The settings are already in teamOrder by now, but as the same objects, so the mind links
        // set here show up there as well.
        if (team.stageType == BattleType.Battle) // links rest where turns are taken
            Link(info, places, call.World);
        return info;
    }
}
