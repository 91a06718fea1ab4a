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

    public static StatueEvolutionInfoResponse evolution_info(StatueEvolutionInfoRequest request, Call call) =>
        call.Statue(request.statueuId) is not { } statue ? new() { status = Status.E_STATUE_NOT_FOUND } : new()
        {
            prevBaseStatueInfo = statue,
            afterBaseStatueInfo = statue,
            afterEvolutionStatueInfo = statue,
            afterEvolutionStatueInfoMax = statue,
            afterEvolutionStatueInfoTreeMax = statue,
        };

    public static StatueEvolutionExecResponse evolution_exec(StatueEvolutionExecRequest request, Call call) =>
        call.Statue(request.statueuId) is not { } statue ? new() { status = Status.E_STATUE_NOT_FOUND }
        : new() { userInfo = call.UserInfo(), baseStatueInfo = statue, evolutionStatueInfo = statue, originalStatueInfo = statue };

    public static StatueAddStorageResponse add_storage(StatueAddStorageRequest request, Call call) => new() { userInfo = call.UserInfo() };
}
