using static Qov.ResponseParameterCode;

namespace Qov.Server;

/// <summary>The player's statues.</summary>
public static class StatueRules
{
    public static StatueListResponse statue_list(StatueListRequest request, Call call) =>
        new() { allStatueNum = call.World.Statues.Count, statueList = call.Statues(), sortType = call.Player.CountOf("statue sort") };

    public static StatueInfoResponse statue_info(StatueInfoRequest request, Call call) =>
        call.Statue(request.statueuId) is { } statue ? new() { statueInfo = statue } : new() { status = Status.E_STATUE_NOT_FOUND };

    public static StatueNewFlgReleaseResponse new_flg_release(StatueNewFlgReleaseRequest request, Call call)
    {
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
        call.Player.SetCount("statue sort", request.sortType);
        return new();
    }

    public static StatueStrengtheningResponse strengthening(StatueStrengtheningRequest request, Call call) =>
        Strengthen(call, request.statueuId, (grower, isFullyGrown) =>
        Feeding.FeedMinds(call, grower, isFullyGrown, request.mindList, eater: 0, request.goldRatioInteger, request.goldAddition));

    public static StatueStrengtheningResponse strengthening_item(StatueStrengtheningItemRequest request, Call call) =>
        Strengthen(call, request.statueuId, (grower, isFullyGrown) =>
        Feeding.FeedItems(call, grower, isFullyGrown, request.useItemList, request.goldRatioInteger, request.goldAddition));

    static StatueStrengtheningResponse Strengthen(Call call, int uid, Func<Grower, bool, Feeding.Meal> feed)
    {
        if (call.Player.statues.Find(statue => statue.uid == uid) is not { } statue)
            return new() { status = Status.E_STATUE_NOT_FOUND };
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
        if (!call.World.Forms.TryGetValue(statue.statueId, out var form) || form.becomes == "")
            return new() { status = Status.E_STATUE_NOT_EXIST };
        return new()
        {
            prevBaseStatueInfo = call.Statue(statue),
            afterBaseStatueInfo = call.Statue(Evolved(statue, form)),
            afterEvolutionStatueInfo = call.World.StatueAt<BaseStatueInfo>(form.becomes, statue.level),
            afterEvolutionStatueInfoMax = call.World.StatueAt<BaseStatueInfo>(form.becomes, call.World.Statues[form.becomes].maxLevel),
            afterEvolutionStatueInfoTreeMax = call.FullyGrown<BaseStatueInfo>(form.becomes),
        };
    }

    /// <summary>One who has the evolved statue already gets more of it awake instead of a second one.</summary>
    public static StatueEvolutionExecResponse evolution_exec(StatueEvolutionExecRequest request, Call call)
    {
        if (call.Player.statues.Find(statue => statue.uid == request.statueuId) is not { } statue)
            return new() { status = Status.E_STATUE_NOT_FOUND };
        var before = call.Statue(statue);
        if (!call.World.Forms.TryGetValue(statue.statueId, out var form) || form.becomes == ""
            || before.openEvolutionTreeFlg != OpenEvolutionTreeFlag.Enable || statue.level < form.level
            || statue.convergence < form.awakenings)
            return new() { status = Status.E_ITEM_LACK }; // clients look before they ask
        Price[] price = [new(Wallet.Money, form.gold), .. form.items];
        if (!call.Has(price))
            return new() { status = Status.E_ITEM_LACK };
        var twin = call.Player.statues.Find(other => other.statueId == form.becomes);
        call.Pay(price);
        if (twin is null)
        {
            var evolved = Evolved(statue, form);
            call.Player.statues[call.Player.statues.IndexOf(statue)] = evolved;
            return new() { userInfo = call.UserInfo(), baseStatueInfo = before, evolutionStatueInfo = call.Statue(evolved) };
        }
        var original = call.Statue(twin);
        twin.convergence += 1 + statue.convergence;
        call.Player.statues.Remove(statue);
        call.Player.Replace(statue.uid, twin.uid);
        return new()
        {
            userInfo = call.UserInfo(), baseStatueInfo = before, evolutionStatueInfo = call.Statue(twin), originalStatueInfo = original,
        };
    }

    /// <summary>The same statue, with all that it has learned; its new tree begins at the root.</summary>
    static OwnedStatue Evolved(OwnedStatue statue, Form form)
    {
        var evolved = statue.Copy<OwnedStatue>();
        evolved.statueId = form.becomes;
        evolved.squares = [];
        evolved.freedSquares = [];
        return evolved;
    }

    public static StatueAddStorageResponse add_storage(StatueAddStorageRequest request, Call call) => new() { userInfo = call.UserInfo() };
}
