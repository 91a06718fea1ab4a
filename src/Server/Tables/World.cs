using System.Collections.Concurrent;
using System.Globalization;

namespace Qov.Server;

/// <summary>What is the same for all players: read from the world's tables when the server starts.</summary>
public sealed class World(ServerOptions options)
{
    /// <summary>Clients read the same table.</summary>
    readonly Dictionary<string, Growth> growth = Read<Growth>(options, "statue_level_table").ToDictionary(static row => row.statueId);

    readonly int firstExp = Table.Note(FileOf(options, "statue_level_table"), "firstExp");
    readonly int moreExp = Table.Note(FileOf(options, "statue_level_table"), "moreExp");

    readonly ConcurrentDictionary<(string, int), MindInfo> mindsByLevel = new();
    readonly Dictionary<int, MindGrowth> mindGrowth = Read<MindGrowth>(options, "mind_level_table").ToDictionary(static row => row.rare);

    /// <summary>The server's own address.</summary>
    public string Address { get; internal set; } = "";

    /// <summary>Somebody has come in since the start: from now on each file is waited for.</summary>
    public bool IsVisited { get; internal set; }

    public bool OpensAll => options.OpensAll;

    public ContentKeys Keys => options.Keys;

    /// <summary>Somebody will ask for this file in a moment.</summary>
    public void Announce(string file) => options.Announce(file);

    public ConfigInfo Config { get; } = Numbers<ConfigInfo>(options, "config");
    public IReadOnlyDictionary<int, ItemInfo> Items { get; } =
        Read<ItemInfo>(options, "items").ToDictionary(static item => item.itemId, Named);

    /// <summary>What things are worth to those who grow on them.</summary>
    public IReadOnlyDictionary<int, ExpItemInfo> Meals { get; } = Read<ExpItemInfo>(options, "exp_items")
        .ToDictionary(static item => item.itemId);

    public IReadOnlyDictionary<string, BaseStatueInfo> Statues { get; } = ReadStatues(options, "statues");

    /// <summary>Whom nobody can own: they stand in no book, and no draw gives them.</summary>
    public IReadOnlyDictionary<string, BaseStatueInfo> Foes { get; } = ReadStatues(options, "foes");
    public IReadOnlyDictionary<string, Form> Forms { get; } = Read<Form>(options, "forms")
        .Select(form => options.OpensAll ? new Form { statueId = form.statueId, tree = form.tree, becomes = form.becomes } : form)
        .ToDictionary(static form => form.statueId);
    public IReadOnlyList<Square> Squares { get; } = Read<Square>(options, "trees");
    public IReadOnlyDictionary<string, BaseMindInfo> Minds { get; } = ReadMinds(options);

    /// <summary>What opens each slot for minds after the first ones.</summary>
    public IReadOnlyList<MindSlot> MindSlots { get; } = Read<MindSlot>(options, "mind_slots");

    /// <summary>What a new player has; the first three statues are his team.</summary>
    public IReadOnlyList<Reward> Start { get; } = Read<Reward>(options, "start");

    /// <summary>What waits in his gift box.</summary>
    public IReadOnlyList<Gift> Gifts { get; } = Read<Gift>(options, "gifts");

    public IReadOnlyList<ShopInfo> Shops { get; } = Read<ShopInfo>(options, "shops");
    public IReadOnlyList<Goods> Goods { get; } = Read<Goods>(options, "goods");
    public IReadOnlyList<BannerInfo> Banners { get; } = Read<BannerInfo>(options, "banners");
    public IReadOnlyList<Notice> Notices { get; } = Read<Notice>(options, "notices");
    public IReadOnlyList<LoginBonusInfo> Bonuses { get; } = Read<LoginBonusInfo>(options, "bonuses");
    public IReadOnlyList<BonusDay> BonusDays { get; } = Read<BonusDay>(options, "bonus_days");
    public IReadOnlyList<QuestInfo> Quests { get; } = Read<QuestInfo>(options, "quests");
    public IReadOnlyList<Chapter> Chapters { get; } = Read<Chapter>(options, "chapters").ConvertAll(Named);
    public IReadOnlyList<Stage> Stages { get; } = Read<Stage>(options, "stages").ConvertAll(Named);
    public IReadOnlyList<Area> Areas { get; } = [.. Read<Area>(options, "areas"), .. Read<Area>(options, "action_areas")];

    /// <summary>What can lie in the air of an area.</summary>
    public IReadOnlyDictionary<string, Air> Airs { get; } = Read<Air>(options, "airs").ToDictionary(static air => air.id);

    /// <summary>Hazards by their ids.</summary>
    public IReadOnlyDictionary<string, Gimmick> Gimmicks { get; } =
        Read<Gimmick>(options, "gimmicks").ToDictionary(static gimmick => gimmick.gimmickId);

    /// <summary>Teams that stages lend. Clients read the same table.</summary>
    public IReadOnlyDictionary<string, PresetTeamTable.Param> PresetTeams { get; } =
        Read<PresetTeamTable.Param>(options, "preset_team_table").ToDictionary(static team => team.presetTeamId);

    /// <summary>What minds do together. Clients read the same table.</summary>
    public IReadOnlyList<MindLinkTable.Param> MindLinks { get; } = Read<MindLinkTable.Param>(options, "mind_link_table");

    /// <summary>What characters do together.</summary>
    public IReadOnlyList<TeamLink> TeamLinks { get; } = Read<TeamLink>(options, "team_links");

    public IReadOnlyList<Gasha> Gashas { get; } = Read<Gasha>(options, "gashas");
    public IReadOnlyList<GashaPrize> GashaPrizes { get; } = Read<GashaPrize>(options, "gasha_prizes");
    public IReadOnlyList<Trophy> Trophies { get; } = Read<Trophy>(options, "trophies");
    public IReadOnlyList<Event> Events { get; } = Read<Event>(options, "events");

    /// <summary>The flags that are off for a new player: what the game still has to tell him.</summary>
    public IReadOnlySet<int> Tutorials { get; } = Read<Tutorial>(options, "tutorials").Select(static tutorial => tutorial.id).ToHashSet();

    /// <summary>The players that the program plays itself.</summary>
    public IReadOnlyList<OtherPlayer> Others { get; } = Read<OtherPlayer>(options, "players");

    /// <summary>The clans that are there from the start.</summary>
    public IReadOnlyList<ClanSeed> Clans { get; } = Read<ClanSeed>(options, "clans");

    /// <summary>Clients read the same two tables.</summary>
    public IReadOnlyList<ClanTable.Param> ClanLevels { get; } = Read<ClanTable.Param>(options, "clan_table");

    public IReadOnlyDictionary<int, ClanObjectTable.Param> TownObjects { get; } =
        Read<ClanObjectTable.Param>(options, "clan_object_table").ToDictionary(static row => row.clanObjectId);

    public IReadOnlyList<ClanGift> ClanGifts { get; } = Read<ClanGift>(options, "clan_gifts");
    public IReadOnlyList<Donation> Donations { get; } = Read<Donation>(options, "donations");

    /// <summary>Where people in a clan's town like to stand, and what they say.</summary>
    public IReadOnlyList<TownSpot> TownSpots { get; } = Read<TownSpot>(options, "town_spots");

    public IReadOnlyList<TownTalk> TownTalks { get; } = Read<TownTalk>(options, "town_talks");

    /// <summary>Where the clans' channel listens, and what it is scrambled with.</summary>
    public (int Port, string Key) Channel { get; internal set; }

    /// <summary>Those of the arena, the best first.</summary>
    public IReadOnlyList<Rival> Rivals { get; } = Read<Rival>(options, "rivals");

    public IReadOnlyList<PointStep> ArenaPoints { get; } = Read<PointStep>(options, "arena_points");
    public IReadOnlyList<Raid> Raids { get; } = Read<Raid>(options, "raids");
    public IReadOnlyList<PointStep> RaidPoints { get; } = Read<PointStep>(options, "raid_points");
    public IReadOnlyList<PlaceBand> ArenaPlaces { get; } = Read<PlaceBand>(options, "arena_places");

    public IReadOnlyList<EventStep> EventSteps { get; } = Read<EventStep>(options, "event_points");
    public List<EventCampaignInfo> Campaigns { get; } = Read<EventCampaignInfo>(options, "campaigns");
    public IReadOnlyList<Tower> Towers { get; } = Read<Tower>(options, "dungeons").ConvertAll(static tower => tower.Named());
    public IReadOnlyList<Floor> Floors { get; } = Read<Floor>(options, "dungeon_floors");
    public IReadOnlyList<FloorPrize> FloorPrizes { get; } = Read<FloorPrize>(options, "dungeon_prizes");
    public IReadOnlyList<Card> Cards { get; } = Read<Card>(options, "cards");

    /// <summary>Clients read the same table.</summary>
    public IReadOnlyList<TeamGrade> TeamGrades { get; } = Read<TeamGrade>(options, "team_rank_table");

    public bool Knows(ServerDataType type, string id) => type switch
    {
        ServerDataType.Statue => Statues.ContainsKey(id),
        ServerDataType.Mind => Minds.ContainsKey(id),
        _ => int.TryParse(id, CultureInfo.InvariantCulture, out int number) && Items.ContainsKey(number),
    };

    public Chapter Chapter(string chapterId) => Chapters.First(chapter => chapter.chapterId == chapterId);
    public Stage Stage(string stageId) => Stages.First(stage => stage.stageId == stageId);
    public IEnumerable<Stage> StagesOf(string chapterId) => Stages.Where(stage => stage.chapterId == chapterId);
    public IEnumerable<Area> AreasOf(string stageId) => Areas.Where(area => area.stageId == stageId);

    /// <summary>The statue as it is at a level, whoever owns it.</summary>
    public T StatueAt<T>(string statueId, int level) where T : BaseStatueInfo, new()
    {
        var foe = Foes.GetValueOrDefault(statueId);
        var statue = (foe ?? Statues[statueId]).Copy<T>();
        statue.level = level;
        if (growth.GetValueOrDefault(statueId) is not { } row)
        {
            if (foe is null)
                return statue;
            statue.hp = AsTheHouse(foe.hp);
            statue.atk = AsTheHouse(foe.atk);
            statue.def = AsTheHouse(foe.def);
            return statue;
        }
        statue.hp = row.At(level, row.hp, row.hpMax);
        statue.atk = row.At(level, row.atk, row.atkMax);
        statue.def = row.At(level, row.def, row.defMax);
        return statue;

        // Those of the night have no rows in that table: they grow as most statues of the house do.
        int AsTheHouse(long first) => LevelCurve.At(level, maxLevel: 60, (int)first, (int)first * 5);
    }

    readonly ConcurrentDictionary<(string, int, int, string), StatueInfo> grownStatues = new();

    /// <summary>Statues that have grown alike are made once and share their lists: change only plain fields.</summary>
    public StatueInfo Grown(OwnedStatue owned, Func<StatueInfo> make) =>
        grownStatues.GetOrAdd((owned.statueId, owned.level, owned.convergence, string.Join(',', owned.squares)), _ => make()).Alike();

    /// <summary>A mind of this level, new but for what it gives.</summary>
    public MindInfo MindAt(string mindId, int level) => mindsByLevel.GetOrAdd((mindId, level), _ =>
    {
        var mind = Minds[mindId].Copy<MindInfo>();
        mind.level = level;
        int ability = GrowthRules.AbilityLevel(mind, level);
        mind.abilityInfo?.abilityLevel = ability;
        mind.dtAbilityInfo?.abilityLevel = ability;
        mind.skillInfo?.skillLevel = ability;
        mind.dtSkillInfo?.skillLevel = ability;
        return mind;
    }).Alike();

    /// <summary>The experience with which a statue's level begins.</summary>
    public int ExpOf(int level) => LevelCurve.Begins(level, firstExp, moreExp);

    /// <summary>The same for a mind of a rarity.</summary>
    public int MindExpOf(int rare, int level) =>
        mindGrowth.TryGetValue(rare, out var row) ? LevelCurve.Begins(level, row.firstExp, row.moreExp) : 0;

    static List<T> Read<T>(ServerOptions options, string table) where T : new() => Table.Read<T>(FileOf(options, table));

    static string FileOf(ServerOptions options, string table) => Path.Combine(options.WorldFolder, table + ".csv");

    /// <summary>A table of names and numbers fills one record.</summary>
    static T Numbers<T>(ServerOptions options, string table) where T : new()
    {
        var record = new T();
        foreach (var line in Read<Number>(options, table))
            typeof(T).GetField(line.name)!.SetValue(record, line.value);
        return record;
    }

    static Dictionary<string, BaseStatueInfo> ReadStatues(ServerOptions options, string table)
    {
        var statues = Read<BaseStatueInfo>(options, table).ToDictionary(static statue => statue.statueId, Named);
        foreach (var row in Read<UnitSkill>(options, "skills"))
            if (statues.TryGetValue(row.unitId, out var owner))
            {
                if (row.isAssist && row.IsOfTurns)
                    owner.dtAssistSkillInfo = row.Info;
                else if (row.isAssist)
                    owner.assistSkillInfo = row.Info;
                else
                    (row.IsOfTurns ? owner.dtSkillList : owner.skillList).Add(row.Info);
            }
        foreach (var row in Read<Nature>(options, "natures"))
            foreach (var statue in statues.Values.Where(statue => statue.statueId.StartsWith(row.person + "_", StringComparison.Ordinal)))
                statue.characteristicList.Add(new() { id = row.characteristic, level = row.level });
        foreach (var row in Read<UnitAbility>(options, "assist_abilities"))
            statues.GetValueOrDefault(row.unitId)?.assistAbilityList.Add(new() { abilityId = row.abilityId, abilityLevel = row.abilityLevel });
        foreach (var row in Read<UnitAbility>(options, "abilities"))
        {
            if (!statues.TryGetValue(row.unitId, out var statue))
                continue;
            switch (row.Info, row.isLeader)
            {
                case (DtAbilityInfo info, true): statue.dtLeaderAbilityInfo = info; break;
                case (DtAbilityInfo info, false): statue.dtAbilityList.Add(info); break;
                case (var info, true): statue.leaderAbilityInfo = info; break;
                case (var info, false): statue.abilityList.Add(info); break;
            }
        }
        foreach (var form in Read<Form>(options, "forms").Where(static form => form.becomes != ""))
            if (statues.TryGetValue(form.becomes, out var statue))
                Inherit(statue, statues[form.statueId]);
        return statues;
    }

    /// <summary>Whoever evolves can still do what he could.</summary>
    static void Inherit(BaseStatueInfo statue, BaseStatueInfo from)
    {
        var known = from.Copy<BaseStatueInfo>();
        statue.skillList = known.skillList;
        statue.dtSkillList = known.dtSkillList;
        statue.assistSkillInfo = known.assistSkillInfo;
        statue.dtAssistSkillInfo = known.dtAssistSkillInfo;
        statue.abilityList = known.abilityList;
        statue.dtAbilityList = known.dtAbilityList;
        statue.assistAbilityList = known.assistAbilityList;
        statue.leaderAbilityInfo = known.leaderAbilityInfo;
        statue.dtLeaderAbilityInfo = known.dtLeaderAbilityInfo;
    }

    static Dictionary<string, BaseMindInfo> ReadMinds(ServerOptions options)
    {
        var minds = Read<BaseMindInfo>(options, "minds").ToDictionary(static mind => mind.mindId, Named);
        foreach (var row in Read<UnitAbility>(options, "abilities").Where(row => minds.ContainsKey(row.unitId)))
            if (row.Info is DtAbilityInfo ofTurns)
                minds[row.unitId].dtAbilityInfo = ofTurns;
            else
                minds[row.unitId].abilityInfo = row.Info;
        foreach (var row in Read<MindSkill>(options, "mind_skills"))
        {
            var taught = new SkillInfo { skillId = row.skillId, skillLevel = row.skillLevel, skillType = row.skillType };
            if (row.skillId.StartsWith("DTSK", StringComparison.Ordinal))
                minds[row.mindId].dtSkillInfo = taught;
            else
                minds[row.mindId].skillInfo = taught;
        }
        return minds;
    }

    // Texts and pictures are named after the thing.
    static ItemInfo Named(ItemInfo item)
    {
        string id = item.itemId.ToString("0000", CultureInfo.InvariantCulture);
        (item.name, item.comment, item.icon, item.unit) = ($"ITEM_{id}_NAME", $"ITEM_{id}_DETAIL", $"it_{id}", $"ITEM_{id}_UNIT");
        return item;
    }

    static BaseStatueInfo Named(BaseStatueInfo statue)
    {
        (statue.name, statue.description) = ($"STATUE_NAME_{statue.statueId}", $"STATUE_DETAIL_{statue.statueId}");
        return statue;
    }

    static Chapter Named(Chapter chapter)
    {
        chapter.name = $"{chapter.chapterId}_NAME";
        chapter.summary = $"{chapter.chapterId}_SUMMARY";
        return chapter;
    }

    static Stage Named(Stage stage)
    {
        stage.name = stage.stageId;
        if (stage.startConditionItemList.Count + stage.startConditionList.Count > 0)
            stage.startConditionText = $"{stage.stageId}_CONDITION";
        stage.text = $"{stage.chapterId}_NAME";
        if (stage.tip != "")
            stage.questTips = new() { tipsTitleText = "Load_TipTitle", tipsText = stage.tip };
        return stage;
    }

    static BaseMindInfo Named(BaseMindInfo mind)
    {
        (mind.name, mind.description) = ($"{mind.mindId}_NAME", $"{mind.mindId}_DETAIL");
        return mind;
    }
}

/// <summary>A tutorial that new players have before them.</summary>
public sealed class Tutorial { public int id; }

public sealed class Number
{
    public string name = "";
    public int value;
}

/// <summary>A statue's values at its first and at its last level.</summary>
public sealed class Growth
{
    public string statueId = "";
    public int maxLevel, hp, hpMax, atk, atkMax, def, defMax;

    public int At(int level, int first, int last) => LevelCurve.At(level, maxLevel, first, last);
}

/// <summary>The experience that minds of a rarity need.</summary>
public sealed class MindGrowth { public int rare, maxLevel, firstExp, moreExp; }

/// <summary>What a team's score must reach for a grade.</summary>
public sealed class TeamGrade
{
    public string rank = "";
    public int passingScore;
}

public sealed class MindSlot
{
    public int seq, openRank;
    public List<Reward> price = [];
}

public sealed class MindSkill
{
    public string mindId = "", skillId = "";
    public int skillLevel = 1;

    /// <summary>Tells the slot that the mind fits.</summary>
    public SkillType skillType;
}

public sealed class UnitSkill
{
    public string unitId = "";

    public string skillId = "";
    public int skillLevel = 1;

    /// <summary>With this it helps the one whom it assists.</summary>
    public bool isAssist;

    internal SkillInfo Info => new() { skillId = skillId, skillLevel = skillLevel };
    internal bool IsOfTurns => skillId.StartsWith("DT", StringComparison.Ordinal);
}

/// <summary>What all statues of a person are by nature.</summary>
public sealed class Nature
{
    public string person = "";
    public int characteristic, level;
}

public sealed class UnitAbility
{
    /// <summary>A statue or a mind.</summary>
    public string unitId = "";

    public string abilityId = "";
    public int abilityLevel = 1;
    public bool isLeader;

    /// <summary>Of the battle that its id names.</summary>
    internal AbilityInfo Info => abilityId.StartsWith("DT", StringComparison.Ordinal)
        ? new DtAbilityInfo { abilityId = abilityId, abilityLevel = abilityLevel }
        : new AbilityInfo { abilityId = abilityId, abilityLevel = abilityLevel };
}

/// <summary>Characters who are stronger together.</summary>
public sealed class TeamLink
{
    public int charaLinkId;
    public List<int> characters = [];
    public string name = "", abilityId = "";
    public int abilityLevel = 1;

    internal VemoLinkInfo Info => new()
    {
        charaLinkId = charaLinkId,
        dataList = characters.ConvertAll(static character => new VemoLinkInfo.Data { dataId = character }),
        name = name,
        abilityId = abilityId,
        abilityInfo = new() { abilityId = abilityId, abilityLevel = abilityLevel },
    };
}

/// <summary>Something that is given; in a cell "Item:1001:3".</summary>
public sealed class Reward
{
    public ServerDataType dataType;
    public string dataId = "";
    public int count = 1;

    public Reward Times(int more) => new() { dataType = dataType, dataId = dataId, count = count * more };

    public static Reward Parse(string text) => text.Split(':') is [var type, var id, var count]
        ? new() { dataType = Enum.Parse<ServerDataType>(type), dataId = id, count = int.Parse(count, CultureInfo.InvariantCulture) }
        : throw new FormatException($"'{text}' is no reward");
}

public sealed class Goods : ShopGoodsInfo
{
    public int shopId;
    public List<Reward> gives = [];
}

public sealed class BonusDay
{
    public int loginBonusId, day;
    public List<Reward> gives = [];
}

public sealed class Gasha : GashaListResponse.GashaInfo
{
    /// <summary>The last one of a many-draw is at least this rare.</summary>
    public int leastRare;

    /// <summary>A player's first draw brings a statue that he doesn't have.</summary>
    public bool firstIsNew;

    /// <summary>What comes with a statue that the player has already, of whom more is awake then.</summary>
    public List<Price> twinBrings = [];
}

public sealed class GashaPrize
{
    public int gashaId;
    public Reward gives = new();

    /// <summary>How often it comes among the others. In a box: how many there are.</summary>
    public int weight;

    /// <summary>The gacha's screen shows it.</summary>
    public bool isFeatured;
}

public sealed class Trophy : TrophyInfo
{
    /// <summary>The counter that it watches, or all whose names begin with this word.</summary>
    public string counts = "";

    /// <summary>When it begins anew.</summary>
    public TrophySpan span;

    public List<Reward> gives = [];
}

public sealed class Event : EventInfo
{
    public VorlanCategoryType category;
    public int shopId;
    public string eventName = "";

    /// <summary>What its shop is paid with.</summary>
    public List<int> items = [];

    /// <summary>Without a date it ends with the month, and begins anew.</summary>
    public bool ComesBack => endDate == "";

    public bool IsRunning(DateTime now) => ComesBack || ServerDate.Parse(endDate) > now;

    /// <summary>When nothing of it is left, its shop neither.</summary>
    public string LastDate(DateTime now)
    {
        if (ComesBack)
            return ServerDate.Text(new DateTime(now.Year, now.Month, 1).AddMonths(1));
        return finishedDate == "" ? endDate : finishedDate;
    }
}

public enum TrophySpan { Ever, Day, Month }

public sealed class Notice
{
    public ForceNotifyType page;
    public DateTime since;

    /// <summary>Home shows it by itself, once.</summary>
    public bool opensItself;
}

public sealed class OtherPlayer
{
    public string id = "", username = "", comment = "";
    public int userRank;
    public string statueId = "";
    public int level, clanId;

    /// <summary>What his statue carries.</summary>
    public List<string> minds = [];

    /// <summary>Follows everybody who is new.</summary>
    public bool greets;
}
