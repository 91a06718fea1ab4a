using System.Collections.Concurrent;
using System.Globalization;

namespace Qov.Server;

/// <summary>What is the same for all players: read from the world's tables when the server starts.</summary>
public sealed class World(ServerOptions options, TableFiles files)
{
    public World(ServerOptions options) : this(options, new TableFiles(options.WorldFolder))
    {
    }

    /// <summary>What is wrong with the tables, and what they name that only clients have.</summary>
    public References References => new(this, files);

    /// <summary>Clients read the same table.</summary>
    readonly Dictionary<string, Growth> growth = files.Read("statue_level_table", static (Growth row) => row.statueId);

    readonly int firstExp = files.Note("statue_level_table", "firstExp");
    readonly int moreExp = files.Note("statue_level_table", "moreExp");

    readonly ConcurrentDictionary<(string, int), MindInfo> mindsByLevel = new();
    readonly Dictionary<int, MindGrowth> mindGrowth = files.Read("mind_level_table", static (MindGrowth row) => row.rare);

    /// <summary>The server's own address.</summary>
    public string Address { get; internal set; } = "";

    /// <summary>Somebody has come in since the start: from now on each file is waited for.</summary>
    public bool IsVisited { get; internal set; }

    public bool OpensAll => options.OpensAll;

    public Dice Dice => options.Dice;

    public ContentKeys Keys => options.Keys;

    /// <summary>Somebody will ask for this file in a moment.</summary>
    public void Announce(string file) => options.Announce(file);

    public ConfigInfo Config { get; } = Numbers<ConfigInfo>(files, "config");
    public IReadOnlyDictionary<int, ItemInfo> Items { get; } =
        files.Read("items", static (ItemInfo item) => item.itemId, Named);

    /// <summary>What things are worth to those who grow on them.</summary>
    public IReadOnlyDictionary<int, ExpItemInfo> Meals { get; } = files.Read("exp_items", static (ExpItemInfo item) => item.itemId);

    public IReadOnlyDictionary<string, BaseStatueInfo> Statues { get; } = Units.ReadStatues(files, "statues");

    /// <summary>Whom nobody can own: they stand in no book, and no draw gives them.</summary>
    public IReadOnlyDictionary<string, BaseStatueInfo> Foes { get; } = Units.ReadStatues(files, "foes");
    public IReadOnlyDictionary<string, Form> Forms { get; } = files.Read("forms", static (Form form) => form.statueId).Values
        .Select(form => options.OpensAll ? new Form { statueId = form.statueId, tree = form.tree, becomes = form.becomes } : form)
        .ToDictionary(static form => form.statueId);
    public IReadOnlyList<Square> Squares { get; } = files.Read<Square>("trees");
    public IReadOnlyDictionary<string, BaseMindInfo> Minds { get; } = Units.ReadMinds(files);

    /// <summary>What opens each slot for minds after the first ones.</summary>
    public IReadOnlyList<MindSlot> MindSlots { get; } = files.Read<MindSlot>("mind_slots");

    /// <summary>What a new player has; the first three statues are his team.</summary>
    public IReadOnlyList<Reward> Start { get; } = files.Read<Reward>("start");

    /// <summary>What waits in his gift box.</summary>
    public IReadOnlyList<Gift> Gifts { get; } = files.Read<Gift>("gifts");

    public IReadOnlyList<ShopInfo> Shops { get; } = files.Read<ShopInfo>("shops");
    public IReadOnlyList<Goods> Goods { get; } = files.Read<Goods>("goods");
    public IReadOnlyList<Banner> Banners { get; } = files.Read<Banner>("banners");
    public IReadOnlyList<Notice> Notices { get; } = files.Read<Notice>("notices");
    public IReadOnlyList<LoginBonusInfo> Bonuses { get; } = files.Read<LoginBonusInfo>("bonuses");
    public IReadOnlyList<BonusDay> BonusDays { get; } = files.Read<BonusDay>("bonus_days");
    public IReadOnlyList<QuestInfo> Quests { get; } = files.Read<QuestInfo>("quests");
    public IReadOnlyList<Chapter> Chapters { get; } = files.Read<Chapter>("chapters").ConvertAll(Named);
    public IReadOnlyList<Stage> Stages { get; } = files.Read<Stage>("stages").ConvertAll(Named);
    public IReadOnlyList<Area> Areas { get; } = [.. files.Read<Area>("areas"), .. files.Read<Area>("action_areas")];

    /// <summary>What can lie in the air of an area.</summary>
    public IReadOnlyDictionary<string, Air> Airs { get; } = files.Read("airs", static (Air air) => air.id);

    /// <summary>Hazards by their ids.</summary>
    public IReadOnlyDictionary<string, Gimmick> Gimmicks { get; } =
        files.Read("gimmicks", static (Gimmick gimmick) => gimmick.gimmickId);

    /// <summary>Teams that stages lend. Clients read the same table.</summary>
    public IReadOnlyDictionary<string, PresetTeamTable.Param> PresetTeams { get; } =
        files.Read("preset_team_table", static (PresetTeamTable.Param team) => team.presetTeamId);

    /// <summary>What minds do together. Clients read the same table.</summary>
    public IReadOnlyList<MindLinkTable.Param> MindLinks { get; } = files.Read<MindLinkTable.Param>("mind_link_table");

    /// <summary>What characters do together.</summary>
    public IReadOnlyList<TeamLink> TeamLinks { get; } = files.Read<TeamLink>("team_links");

    public IReadOnlyList<Gasha> Gashas { get; } = files.Read<Gasha>("gashas");
    public IReadOnlyList<GashaPrize> GashaPrizes { get; } = files.Read<GashaPrize>("gasha_prizes");
    public IReadOnlyList<Trophy> Trophies { get; } = files.Read<Trophy>("trophies");
    public IReadOnlyList<Event> Events { get; } = files.Read<Event>("events");

    /// <summary>The flags that are off for a new player: what the game still has to tell him.</summary>
    public IReadOnlySet<int> Tutorials { get; } = files.Read<Tutorial>("tutorials").Select(static tutorial => tutorial.id).ToHashSet();

    /// <summary>The players that the program plays itself.</summary>
    public IReadOnlyList<OtherPlayer> Others { get; } = files.Read<OtherPlayer>("players");

    /// <summary>The clans that are there from the start.</summary>
    public IReadOnlyList<ClanSeed> Clans { get; } = files.Read<ClanSeed>("clans");

    /// <summary>Clients read the same two tables.</summary>
    public IReadOnlyList<ClanTable.Param> ClanLevels { get; } = files.Read<ClanTable.Param>("clan_table");

    public IReadOnlyDictionary<int, ClanObjectTable.Param> TownObjects { get; } =
        files.Read("clan_object_table", static (ClanObjectTable.Param row) => row.clanObjectId);

    public IReadOnlyList<ClanGift> ClanGifts { get; } = files.Read<ClanGift>("clan_gifts");
    public IReadOnlyList<Donation> Donations { get; } = files.Read<Donation>("donations");

    /// <summary>Where people in a clan's town like to stand, and what they say.</summary>
    public IReadOnlyList<TownSpot> TownSpots { get; } = files.Read<TownSpot>("town_spots");

    public IReadOnlyList<TownTalk> TownTalks { get; } = files.Read<TownTalk>("town_talks");

    /// <summary>Where the clans' channel listens, and what it is scrambled with.</summary>
    public (int Port, string Key) Channel { get; internal set; }

    /// <summary>Whether the player of this id walks in his clan's town now.</summary>
    public Func<string, bool> IsInTown { get; internal set; } = static _ => false;

    /// <summary>Those of the arena, the best first.</summary>
    public IReadOnlyList<Rival> Rivals { get; } = files.Read<Rival>("rivals");

    public IReadOnlyList<PointStep> ArenaPoints { get; } = files.Read<PointStep>("arena_points");
    public IReadOnlyList<Raid> Raids { get; } = files.Read<Raid>("raids");
    public IReadOnlyList<PointStep> RaidPoints { get; } = files.Read<PointStep>("raid_points");
    public IReadOnlyList<PlaceBand> ArenaPlaces { get; } = files.Read<PlaceBand>("arena_places");

    public IReadOnlyList<EventStep> EventSteps { get; } = files.Read<EventStep>("event_points");
    public List<EventCampaignInfo> Campaigns { get; } = files.Read<EventCampaignInfo>("campaigns");
    public IReadOnlyList<Tower> Towers { get; } = files.Read<Tower>("dungeons").ConvertAll(static tower => tower.Named());
    public IReadOnlyList<Floor> Floors { get; } = files.Read<Floor>("dungeon_floors");
    public IReadOnlyList<FloorPrize> FloorPrizes { get; } = files.Read<FloorPrize>("dungeon_prizes");
    public IReadOnlyList<Card> Cards { get; } = files.Read<Card>("cards");

    /// <summary>Clients read the same table.</summary>
    public IReadOnlyList<TeamGrade> TeamGrades { get; } = files.Read<TeamGrade>("team_rank_table");

    public bool Knows(ServerDataType type, string id) => type switch
    {
        ServerDataType.Statue => Statues.ContainsKey(id),
        ServerDataType.Mind => Minds.ContainsKey(id),
        _ => int.TryParse(id, CultureInfo.InvariantCulture, out int number) && Items.ContainsKey(number),
    };

    public Chapter Chapter(string chapterId) => Chapters.First(chapter => chapter.chapterId == chapterId);
    public Stage Stage(string stageId) => Stages.First(stage => stage.stageId == stageId);
    public BattleType BattleOf(Stage stage) => Chapter(stage.chapterId).stageType;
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
        mind.tokkouInfo?.abilityLevel = ability;
        mind.dtTokkouInfo?.abilityLevel = ability;
        mind.skillInfo?.skillLevel = ability;
        mind.dtSkillInfo?.skillLevel = ability;
        return mind;
    }).Alike();

    /// <summary>The experience with which a statue's level begins.</summary>
    public int ExpOf(int level) => LevelCurve.Begins(level, firstExp, moreExp);

    /// <summary>The same for a mind of a rarity.</summary>
    public int MindExpOf(int rare, int level) =>
        mindGrowth.TryGetValue(rare, out var row) ? LevelCurve.Begins(level, row.firstExp, row.moreExp) : 0;

    /// <summary>A table of names and numbers fills one record.</summary>
    static T Numbers<T>(TableFiles files, string table) where T : new()
    {
        var record = new T();
        foreach (var line in files.Read<Number>(table))
            if (typeof(T).GetField(line.name) is { } field)
                field.SetValue(record, line.value);
            else
            {
                var names = typeof(T).GetFields().Select(static known => known.Name);
                files.Tell(line, $"nobody asks for '{line.name}'{Spelling.Suggest(line.name, names)}");
            }
        return record;
    }

    // Texts and pictures are named after the thing.
    static ItemInfo Named(ItemInfo item)
    {
        string id = item.itemId.ToString("0000", CultureInfo.InvariantCulture);
        item.name = $"ITEM_{id}_NAME";
        item.comment = $"ITEM_{id}_DETAIL";
        item.icon = $"it_{id}";
        item.unit = $"ITEM_{id}_UNIT";
        return item;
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
}

public sealed class Number
{
    [Plain] public string name = "";
    public int value;
}
