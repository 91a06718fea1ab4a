using System.Globalization;

namespace Qov.Server;

/// <summary>What a player could do next. Home offers the first of it that is open to him, on its gold button.</summary>
static class Tonight
{
    /// <summary>Fewer aren't worth a walk to the workshop.</summary>
    const int levels = 2;

    const int goldLeaf = 2102;

    /// <summary>The most pressing first: its name in the texts, and the way to it; null when there is nothing to do.</summary>
    static readonly (string Name, Func<Call, BannerInfo?> Way)[] order =
    [
        ("FirstBattle", static call => call.Player.stages.Exists(static stage => stage.clears > 0) ? null : Story(call)),
        ("LeavingGift", static call => Window("GiftBoxUI", PresentRules.IsLeaving(call))),
        ("FreeSummon", static call => GashaRules.FreeToday(call) is { } gashaId ? To("gasha", number: gashaId) : null),
        ("Trophy", static call => Window("TrophyUI", TrophyRules.Claimable(call) > 0)),
        ("Gift", static call => Window("GiftBoxUI", PresentRules.CanTake(call))),
        ("Evolution", static call => For("evolution", Team(call).Find(statue => CanEvolve(call, statue)))),
        ("Growth", static call => For("growth", Hungry(call))),
        ("Tree", static call => For("tree", Team(call).Find(statue => CanLearn(call, statue)))),
        ("Ember", static call => For("growth", Team(call).Find(statue => CanWake(call, statue)))),
        ("Battle", Story),
        ("Hand", StoryByHand),
        ("Daily", DailyRound),
        ("Tower", static call => IsWayUp(call) ? To("tower") : null),
        ("Arena", static call => Season.At(call.Now).IsOpen(call.Now) && call.UserInfo().battlePoint > 0 ? To("arena") : null),
        ("Books", static _ => To("books")),
    ];

    public static IEnumerable<BannerInfo> Of(Call call)
    {
        foreach (var (name, find) in order)
            if (find(call) is { } way)
            {
                way.eventCampaignId = BannerInfo.Tonight;
                way.infoText = $"Tonight_{name}";
                yield return way;
            }
    }

    static BannerInfo To(string place, string param = "", int number = 0) =>
        new() { signboardNextScene = place, signboardParam = param, signboardNum = number.ToString(CultureInfo.InvariantCulture) };

    static BannerInfo? Window(string scene, bool waits) => waits ? To("window", scene) : null;

    /// <summary>Where the story goes on.</summary>
    static BannerInfo? Story(Call call) => Quest(call, StoryLeft(call, BattleType.DTBattle));

    /// <summary>Battles by hand are for who looks for them, until the story has nothing else to tell.</summary>
    static BannerInfo? StoryByHand(Call call)
    {
        if (StoryLeft(call, BattleType.DTBattle).Any() || Quest(call, StoryLeft(call, BattleType.Battle)) is not { } way)
            return null;
        way.signboardParam = BannerInfo.ByHand;
        return way;
    }

    static IEnumerable<Stage> StoryLeft(Call call, BattleType battle) =>
        Open(call, VorlanCategory.IsStory, battle).Where(stage => !call.IsCleared(stage.stageId));

    /// <summary>
    /// A tower that the player hasn't been on top of, and whose next floor he has the spirit for. Whoever is on his way enters no other.
    /// </summary>
    static bool IsWayUp(Call call)
    {
        string? entered = call.Player.climb?.dungeonId;
        var tower = call.Towers().Find(tower => tower.floorClearNum < tower.floorMax && (entered is null || tower.dungeonId == entered));
        if (!call.IsTowerOpen || tower is null)
            return false;
        int floor = Math.Max(1, tower.floorNum);
        return call.World.Floors.Any(way => way.dungeonId == tower.dungeonId && way.floor == floor && way.spirit <= call.Spirit);
    }

    /// <summary>One round of the day's quests is enough for an evening.</summary>
    static BannerInfo? DailyRound(Call call)
    {
        var stages = Open(call, VorlanCategory.IsDaily, BattleType.DTBattle).ToList();
        bool isDone = stages.Exists(stage => call.Player.today.Exists(counter => counter.name == $"stage {stage.stageId}"));
        return isDone ? null : Quest(call, stages);
    }

    /// <summary>The first that the player has the stamina for.</summary>
    static BannerInfo? Quest(Call call, IEnumerable<Stage> stages)
    {
        int stamina = call.UserInfo().staminaPt;
        if (stages.FirstOrDefault(stage => call.IsStaminaFree || stage.useStamina <= stamina) is not { chapterId: var chapterId })
            return null;
        var way = To("vorlan", number: call.Chapter(call.World.Chapter(chapterId)).category);
        way.chapterId = chapterId;
        return way;
    }

    static IEnumerable<Stage> Open(Call call, Func<int, bool> isMeant, BattleType battle) => call.World.Chapters
        .Where(chapter => !chapter.isHidden && chapter.stageType == battle && isMeant(chapter.category))
        .Where(call.IsOpen)
        .SelectMany(chapter => call.World.StagesOf(chapter.chapterId)).Where(call.IsOpen);

    // What the main team has saved for

    static List<OwnedStatue> Team(Call call)
    {
        var team = call.Player.MainTeam.statues;
        return call.Player.statues.FindAll(statue => team.Contains(statue.uid));
    }

    static BannerInfo? For(string place, OwnedStatue? statue) => statue is null ? null : To(place, number: statue.uid);

    static bool CanEvolve(Call call, OwnedStatue statue) => StatueRules.Next(call, statue) is { } form && call.Has(form.Price);

    /// <summary>It can be paid, and leaves what whoever has grown enough needs to evolve.</summary>
    static bool CanSpare(Call call, List<Price> price, List<Price> kept) =>
        call.Has([.. price, .. kept.Where(kept => price.Exists(use => use.ItemId == kept.ItemId))]);

    static List<Price> Kept(Call call) => [.. Team(call).Select(statue => StatueRules.Next(call, statue)).OfType<Form>()
        .SelectMany(static form => form.Price)];

    /// <summary>The weakest, if he would rise with all the food that the player has and can pay for.</summary>
    static OwnedStatue? Hungry(Call call)
    {
        var weakest = Team(call).MinBy(static statue => statue.level);
        if (weakest is null || weakest.level + levels > call.Statue(weakest).maxLevel)
            return null;
        long gold = call.Player.money, exp = 0;
        foreach (var food in ItemRules.ForGrowth(call).Where(static item => item.exp > 0))
        {
            long count = Math.Min(food.count, gold / Math.Max(1, food.useGold));
            exp += count * food.exp;
            gold -= count * food.useGold;
        }
        return weakest.exp + exp >= call.World.ExpOf(weakest.level + levels) ? weakest : null;
    }

    /// <summary>There is an ember for him, and the gold that it takes.</summary>
    static bool CanWake(Call call, OwnedStatue statue)
    {
        var grower = Grower.Of(call.Statue(statue));
        var kept = Kept(call);
        return ItemRules.ForGrowth(call).Exists(item => item.count > 0 && item.stack == grower.Rare
            && CanSpare(call, [new(PurseItem.Gold, GrowthRules.Gold(item, grower, call.World.Config, Feeding.Tax))], kept));
    }

    /// <summary>One of the finer tiles of his tree can be paid for, with all that lie before it.</summary>
    static bool CanLearn(Call call, OwnedStatue statue)
    {
        var closed = call.TreeOf(statue.statueId).Where(square => !statue.squares.Contains(square.squareId)).ToList();
        var kept = Kept(call);
        return closed.Exists(square => square.price.Exists(static price => price.ItemId == goldLeaf)
            && CanSpare(call, [.. WayTo(square)], kept));

        IEnumerable<Price> WayTo(Square square)
        {
            var before = closed.Find(other => other.squareId == square.beforeSquareId);
            var own = statue.freedSquares.Contains(square.squareId) ? square.price : square.price.Concat(square.lockPrice);
            return before is null ? own : own.Concat(WayTo(before));
        }
    }
}
