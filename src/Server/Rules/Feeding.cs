/*
 * Uses up minds or items to make a statue or mind grow, and reports in a Meal what that yields.
 * FeedMinds and FeedItems run alike: find the materials, refuse bad ones, reckon the gold, pay,
 * and only then take the materials away. Pay is the last step that can refuse, so a refusal leaves
 * the player as he was. The experience and awakenings are only returned here; putting them on the
 * grower is up to the caller.
 */
using static Qov.ResponseParameterCode;

namespace Qov.Server;

/// <summary>What statues and minds grow on. Everything is looked at before anything is taken.</summary>
static class Feeding
{
    /// <summary>How many minds, or how many kinds of things, go into one growth.</summary>
    const int most = 20;

    /// <summary>Of one thing.</summary>
    const int mostOfOne = 99;

    /// <param name="Status">Why it is refused, or that all has been used up and paid.</param>
    /// <param name="Exp">What it gives.</param>
    /// <param name="Awakenings">How much more of a statue it wakes.</param>
    public readonly record struct Meal(Status Status, int Exp = 0, int Awakenings = 0);

    /// <summary>What the client has reckoned with: another ratio would be another price.</summary>
    public const int Ratio = GrowthTax.Whole, Addition = 0;

    public static readonly GrowthTax Tax = GrowthTax.Of(Ratio, Addition);

    public static Meal FeedMinds(Call call, Grower to, bool isFullyGrown, IReadOnlyList<MindUIDInfo> asked, int eater, int ratio,
        int addition)
    {
        // A uid sent twice counts once. One that is in storage, unknown or the eater itself isn't
        // found, so the counts differ: three asked and two found is refused as a whole.
        var uids = asked.Select(static mind => mind.minduId).Distinct().ToList();
        var eaten = call.Player.minds.FindAll(mind => mind.storage == 0 && mind.uid != eater && uids.Contains(mind.uid));
        if (eaten.Count == 0 || eaten.Count != uids.Count || eaten.Count > most)
            return new(Status.E_COMPOSE_EMPTY_MIND);
        if (eaten.Exists(static mind => mind.protectedFlg > 0))
            return new(Status.E_COMPOSE_PROTECTED);
        if (eaten.Exists(mind => call.Player.Carries(mind.uid)))
            return new(Status.E_COMPOSE_DECK_MIND);
        var materials = eaten.ConvertAll(mind => call.World.Minds[mind.mindId]);
        // Minds that awaken can't be mixed with others, and each must suit the grower. A
        // full-grown one takes nothing but these.
        int awakenings = materials.Count(mind => mind.mindType == MindType.Kakusei);
        if (awakenings > 0 && (awakenings < materials.Count || materials.Exists(mind => !GrowthRules.Awakens(mind, to))))
            return new(Status.E_COMPOSE_EMPTY_MIND);
        if (awakenings == 0 && isFullyGrown)
            return new(Status.E_COMPOSE_LEVEL_LIMIT);
        // Summed as long, so that many prices together can't overflow an int.
        var paid = Pay(call, materials.Sum(mind => (long)GrowthRules.Gold(mind, to, call.World.Config, Tax)), ratio, addition);
        if (paid != Status.E_OK)
            return new(paid);
        call.Player.minds.RemoveAll(eaten.Contains);
        return new(Status.E_OK, awakenings > 0 ? 0 : materials.Sum(mind => GrowthRules.Exp(mind, to)), awakenings);
    }

    public static Meal FeedItems(Call call, Grower to, bool isFullyGrown, IReadOnlyList<BuildItemInfo> asked, int ratio, int addition)
    {
        var held = ItemRules.ForGrowth(call);
        // Entries for the same item are added up before the limit is checked: 60 and 60 make 120
        // and are refused, though each alone would pass. Counts of 0 or less drop out.
        var used = asked.Where(static use => use.count > 0).GroupBy(static use => use.itemId)
            .Select(uses => (item: held.Find(item => item.itemId == uses.Key), count: uses.Sum(static use => (long)use.count))).ToList();
        if (used.Count is 0 or > most || used.Exists(static use => use.item is null || use.count > Math.Min(mostOfOne, use.item.count)))
            return new(Status.E_COMPOSE_EMPTY_MIND);
        // A stack above 0 marks an item that awakens. Then all items must be such, for a statue,
        // with a stack equal to its Rare.
        bool awakens = used.Exists(static use => use.item!.stack > 0);
        if (awakens && used.Exists(use => !to.IsStatue || use.item!.stack != to.Rare))
            return new(Status.E_COMPOSE_EMPTY_MIND);
        if (!awakens && isFullyGrown)
            return new(Status.E_COMPOSE_LEVEL_LIMIT);
        var paid = Pay(call, used.Sum(use => GrowthRules.Gold(use.item!, to, call.World.Config, Tax) * use.count), ratio, addition);
        if (paid != Status.E_OK)
            return new(paid);
        // The count is at most 99 by now, so the cast loses nothing.
        foreach (var (item, count) in used)
            call.Player.items.Find(own => own.itemId == item!.itemId)!.count -= (int)count;
        // Each piece is one awakening: three pieces of one item give 3, and no experience.
        return awakens ? new(Status.E_OK, 0, used.Sum(static use => (int)use.count))
            : new(Status.E_OK, used.Sum(use => GrowthRules.Exp(use.item!, (int)use.count, to)));
    }

    /// <summary>
    /// Compares the client's ratio and addition before the money, and takes the gold only when it
    /// returns E_OK.
    /// </summary>
    static Status Pay(Call call, long gold, int ratio, int addition)
    {
        if (ratio != Ratio || addition != Addition)
            return Status.E_COMPOSE_UNMATCH_COST;
        if (call.Player.money < gold)
            return Status.E_COMPOSE_NOT_ENOUGH_VM;
        call.Player.money -= gold;
        return Status.E_OK;
    }
}
