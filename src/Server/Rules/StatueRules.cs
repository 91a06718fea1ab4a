/*
 * Answers what the player does with his statues: list, mark, protect, strengthen and evolve them.
 * Both ways of strengthening go through Strengthen and differ only in what is fed. Both evolution
 * requests build their result with Evolved, which works on copies: evolution_info only shows it,
 * while evolution_exec pays, puts it into the player's list and then tidies the teams. Infos named
 * before are taken ahead of a change, since the reply compares old and new.
 */
using static Qov.ResponseParameterCode;

namespace Qov.Server;

/// <summary>The player's statues.</summary>
public static class StatueRules
{
    public static StatueListResponse statue_list(StatueListRequest request, Call call)
    {
        PvpRules.FollowMain(call); // who has left the main team is free
        return new() { allStatueNum = call.World.Statues.Count, statueList = call.Statues(), sortType = call.Player.CountOf("statue sort") };
    }

    public static StatueInfoResponse statue_info(StatueInfoRequest request, Call call) =>
        call.Statue(request.statueuId) is { } statue ? new() { statueInfo = statue } : new() { status = Status.E_STATUE_NOT_FOUND };

    public static StatueNewFlgReleaseResponse new_flg_release(StatueNewFlgReleaseRequest request, Call call)
    {
        // Ids that the player doesn't have are passed over without an error.
        call.Player.statues.FindAll(statue => request.statueList.Exists(asked => asked.statueuId == statue.uid))
            .ForEach(static statue => statue.newFlg = 0);
        return new() { statueList = call.Statues() };
    }

    public static StatueProtectResponse protect(StatueProtectRequest request, Call call)
    {
        if (call.Player.statues.Find(statue => statue.uid == request.statueuId) is not { } statue)
            return new() { status = Status.E_STATUE_NOT_FOUND };
        statue.protectedFlg = request.protectedFlg;
        return new() { statueInfo = call.Statue(statue) };
    }

    public static StatueSaveSortResponse save_sort(StatueSaveSortRequest request, Call call)
    {
        // The sort order is kept among the player's counters; statue_list reads it back under this
        // same key.
        call.Player.SetCount("statue sort", request.sortType);
        return new();
    }

    public static StatueStrengtheningResponse strengthening(StatueStrengtheningRequest request, Call call) =>
        Strengthen(call, request.statueuId, (grower, isFullyGrown) =>
        Feeding.FeedMinds(call, grower, isFullyGrown, request.mindList, eater: 0, request.goldRatioInteger, request.goldAddition));

    public static StatueStrengtheningResponse strengthening_item(StatueStrengtheningItemRequest request, Call call) =>
        Strengthen(call, request.statueuId, (grower, isFullyGrown) =>
        Feeding.FeedItems(call, grower, isFullyGrown, request.useItemList, request.goldRatioInteger, request.goldAddition));

    /// <summary>
    /// Finds the statue, lets feed work out the meal and applies it. The caller's function gets the
    /// grower and whether the statue is at its highest level already, and says through the meal's
    /// status whether it may be fed.
    /// </summary>
    static StatueStrengtheningResponse Strengthen(Call call, int uid, Func<Grower, bool, Feeding.Meal> feed)
    {
        if (call.Player.statues.Find(statue => statue.uid == uid) is not { } statue)
            return new() { status = Status.E_STATUE_NOT_FOUND };
        // Taken before Learn, because the rank below is judged from the level before and after.
        var before = call.Statue(statue);
        var meal = feed(Grower.Of(before), before.level >= before.maxLevel);
        if (meal.Status != Status.E_OK)
            return new() { status = meal.Status };
        call.Learn(statue, meal.Exp);
        statue.convergence += meal.Awakenings;
        return new()
        {
            statueInfo = call.Statue(statue),
            userInfo = call.UserInfo(),
            mindList = call.Minds(),
            composeType = GrowthRules.Rank(before.level, statue.level, before.maxLevel),
            itemList = ItemRules.ForGrowth(call),
        };
    }

    /// <summary>A look ahead: what would become of it, at once and in the end.</summary>
    public static StatueEvolutionInfoResponse evolution_info(StatueEvolutionInfoRequest request, Call call)
    {
        if (call.Player.statues.Find(statue => statue.uid == request.statueuId) is not { } statue)
            return new() { status = Status.E_STATUE_NOT_FOUND };
        // A statue without a form and one whose form leads nowhere get the same answer.
        if (!call.World.Forms.TryGetValue(statue.statueId, out var form) || form.becomes == "")
            return new() { status = Status.E_STATUE_NOT_EXIST };
        // Three stages, each a copy of the one before, so that raising one leaves the earlier as
        // it was: just evolved, then at the highest level, then with every square of the new tree
        // open as well. None of them enters the player's list.
        OwnedStatue evolved = Evolved(call, statue, form), grown = evolved.Copy<OwnedStatue>();
        grown.level = call.World.Statues[form.becomes].maxLevel;
        var complete = grown.Copy<OwnedStatue>();
        complete.squares = [.. call.TreeOf(form.becomes).Select(static square => square.squareId)];
        return new()
        {
            prevBaseStatueInfo = call.Statue(statue),
            afterBaseStatueInfo = call.Statue(evolved),
            afterEvolutionStatueInfo = call.Statue(evolved).Copy<BaseStatueInfo>(),
            afterEvolutionStatueInfoMax = call.Statue(grown).Copy<BaseStatueInfo>(),
            afterEvolutionStatueInfoTreeMax = call.Statue(complete).Copy<BaseStatueInfo>(),
        };
    }

    /// <summary>What it evolves into; null while it hasn't grown enough for that.</summary>
    internal static Form? Next(Call call, OwnedStatue statue) =>
        call.World.Forms.TryGetValue(statue.statueId, out var form) && form.becomes != ""
        && call.Statue(statue).openEvolutionTreeFlg == OpenEvolutionTreeFlag.Enable
        && statue.level >= form.level && statue.convergence >= form.awakenings ? form : null;

    /// <summary>One who has the evolved statue already gets more of it awake instead of a second one.</summary>
    public static StatueEvolutionExecResponse evolution_exec(StatueEvolutionExecRequest request, Call call)
    {
        if (call.Player.statues.Find(statue => statue.uid == request.statueuId) is not { } statue)
            return new() { status = Status.E_STATUE_NOT_FOUND };
        var before = call.Statue(statue);
        if (Next(call, statue) is not { } form || !call.Has(form.Price))
            return new() { status = Status.E_ITEM_LACK }; // clients look before they ask
        call.Pay(form.Price);
        // Must be worked out while the list is unchanged, as Evolved looks there for a statue of
        // the new kind.
        var evolved = Evolved(call, statue, form);
        // The uid tells which case it was. Evolved keeps the statue's own uid unless it merged
        // into another: if statue 12 merges into 5, the result has uid 5, and 5 is the twin.
        var twin = evolved.uid == statue.uid ? null : call.Player.statues.Find(other => other.uid == evolved.uid);
        // Read before the next line replaces the twin, or the reply would show the merged values
        // as the old ones.
        var original = twin is null ? null : call.Statue(twin);
        // The result takes the twin's place in the list if there is one, otherwise that of the
        // statue itself.
        call.Player.statues[call.Player.statues.IndexOf(twin ?? statue)] = evolved;
        if (twin is not null)
        {
            call.Player.statues.Remove(statue);
            // The uid of the used-up statue names nothing any more, so the one that lives on is
            // handed over for it. This goes before TidyTeams, which looks for teams by the new
            // uid.
            call.Player.Replace(statue.uid, evolved.uid);
        }
        TidyTeams(call, evolved.uid);
        return new()
        {
            userInfo = call.UserInfo(), baseStatueInfo = before, evolutionStatueInfo = call.Statue(evolved), originalStatueInfo = original,
        };
    }

    /// <summary>It may have less room for minds than before.</summary>
    static void TidyTeams(Call call, int uid)
    {
        var desk = new TeamDesk(call, isPvp: false); // what a statue can carry is the same everywhere
        // Goes through both kinds of teams, but only those in which the statue stands as a member.
        foreach (var team in call.Player.teams.Concat(call.Player.pvpTeams).Where(team => team.statues.Contains(uid)))
            desk.Tidy(team);
    }

    /// <summary>
    /// What would become of it: the same statue, with all that it has learned. In its new tree only squares that taught it something are
    /// open; what the others gave is in its new values. Whoever has one like that already keeps the one, and more of it is awake.
    /// </summary>
    static OwnedStatue Evolved(Call call, OwnedStatue statue, Form form)
    {
        // A square carries over only if the old statue had opened the same square id and its
        // effect in the new tree teaches something.
        var learned = call.TreeOf(form.becomes).Where(square => Trees.Teaches(square.effect) && statue.squares.Contains(square.squareId))
            .Select(static square => square.squareId).ToList();
        if (call.Player.statues.Find(other => other.statueId == form.becomes) is { } twin)
        {
            var merged = twin.Copy<OwnedStatue>();
            // A union, so a square known to both is kept once: 1, 2 and 2, 5 give 1, 2, 5.
            merged.squares = [.. twin.squares.Union(learned)];
            merged.freedSquares = [.. twin.freedSquares.Union(learned)];
            // The extra 1 is for the used-up statue itself: a twin at 1 and a statue at 2 make 4.
            merged.convergence += 1 + statue.convergence;
            // Level and experience are taken over together, from whichever has more experience, so
            // that they still belong to each other.
            if (statue.exp > twin.exp)
            {
                merged.level = statue.level;
                merged.exp = statue.exp;
            }
            return merged;
        }
        // Uid, level, experience and awakenings stay as they were; only the kind and the squares
        // change.
        var evolved = statue.Copy<OwnedStatue>();
        evolved.statueId = form.becomes;
        evolved.squares = learned;
        // A list of its own, so that a later change to one of the two doesn't show in the other.
        evolved.freedSquares = [.. learned];
        return evolved;
    }

    /// <summary>There is room for every statue: nobody pays for more.</summary>
    public static StatueAddStorageResponse add_storage(StatueAddStorageRequest request, Call call) => new() { status = Status.E_ADD_LIMIT };
}
