/*
 * Lists the player's minds, moves them between storages, marks and protects them, and makes them
 * stronger. A mind's place is just its storage number, so Count and Capacity work out the room
 * from the list each time. Both ways of strengthening run through Strengthen, which takes the
 * feeding as a function and does the checks, the learning and the reply itself.
 */
using static Qov.ResponseParameterCode;

namespace Qov.Server;

/// <summary>The player's minds.</summary>
public static class MindRules
{
    /// <summary>
    /// The storages are numbered 1 to 3. Number 0 is the player's own room, limited by mindMax
    /// instead of the 100 here.
    /// </summary>
    const int storages = 3, storageCapacity = 100;

    static int Capacity(Call call, int storage) => storage == 0 ? call.Player.mindMax : storageCapacity;
    static int Count(Call call, int storage) => call.Player.minds.Count(mind => mind.storage == storage);

    /// <summary>
    /// Range takes a count, so 3 + 1 gives the ids 0, 1, 2 and 3.
    /// </summary>
    static List<StorageInfo> Storages(Call call) =>
        [.. Enumerable.Range(0, storages + 1).Select(id => new StorageInfo { storageId = id, count = Count(call, id),
            capacity = Capacity(call, id) })];

    public static MindListResponse mind_list(MindListRequest request, Call call)
    {
        PvpRules.FollowMain(call); // what the main team has put down is free
        return new()
        {
            mindMax = call.Player.mindMax,
            mindList = call.Minds(),
            sortType = call.Player.CountOf("mind sort"),
            materialSortType = call.Player.CountOf("material sort"),
            goldRatioInteger = Feeding.Ratio,
            goldAddition = Feeding.Addition,
            storageInfoList = Storages(call),
        };
    }

    public static MindStorageListResponse mind_storage_list(MindStorageListRequest request, Call call) =>
        new() { storageId = request.storageId, capacity = Capacity(call, request.storageId), mindList = call.Minds(request.storageId) };

    /// <summary>What a statue carries stays with the player.</summary>
    public static MindStorageMoveResponse mind_storage_move(MindStorageMoveRequest request, Call call)
    {
        // 0 is allowed too: that is the way back into the player's own room.
        if (request.dstStorageId is < 0 or > storages)
            return new() { status = Status.E_MIND_ADD_LIMIT };
        // A uid that isn't in the source storage is passed over without an error.
        var moved = call.Player.minds.FindAll(mind => mind.storage == request.srcStorageId && request.mindList.Contains(mind.uid));
        moved.ForEach(mind => mind.storage = request.dstStorageId);
        // One carried mind among those moved is enough to refuse the whole request.
        if (moved.Exists(mind => call.Player.Carries(mind.uid)))
            return new() { status = Status.E_COMPOSE_DECK_MIND };
        // The minds have their new number by now, so Count includes them: 98 there and 3 moved
        // make 101, over 100, while 2 moved would just fit.
        return Count(call, request.dstStorageId) > Capacity(call, request.dstStorageId)
            ? new() { status = Status.E_MIND_ADD_LIMIT } : new() { storageInfoList = Storages(call) };
    }

    public static MindInfoResponse mind_info(MindInfoRequest request, Call call) =>
        call.Mind(request.minduId) is { } mind ? new() { mindInfo = mind } : new() { status = Status.E_MIND_NOT_FOUND };

    public static MindNewFlgReleaseResponse new_flg_release(MindNewFlgReleaseRequest request, Call call)
    {
        // Uids the player doesn't own match nothing and are passed over. The reply holds his
        // minds, not only those asked for.
        call.Player.minds.FindAll(mind => request.mindList.Exists(asked => asked.minduId == mind.uid))
            .ForEach(static mind => mind.newFlg = 0);
        return new() { mindList = call.Minds() };
    }

    public static MindProtectResponse protect(MindProtectRequest request, Call call)
    {
        if (call.Player.minds.Find(mind => mind.uid == request.minduId) is not { } mind)
            return new() { status = Status.E_MIND_NOT_FOUND };
        mind.protectedFlg = request.protectedFlg;
        return new() { mindInfo = call.Mind(mind) };
    }

    public static MindProtectMultiResponse protect_multi(MindProtectMultiRequest request, Call call)
    {
        var minds = call.Player.minds;
        // Release comes before protection, so a mind named in both lists ends up protected.
        minds.FindAll(mind => request.unprotectMindList.Contains(mind.uid)).ForEach(static mind => mind.protectedFlg = 0);
        minds.FindAll(mind => request.protectMindList.Contains(mind.uid)).ForEach(static mind => mind.protectedFlg = 1);
        return new();
    }

    public static MindSaveSortResponse save_sort(MindSaveSortRequest request, Call call)
    {
        // Whatever isn't Material is kept as "mind sort". mind_list reads the same two keys, so
        // they must be changed together.
        call.Player.SetCount(request.targetType == MindSortTargetType.Material ? "material sort" : "mind sort", request.sortType);
        return new();
    }

    /// <summary>
    /// The uid of the growing mind goes along to FeedMinds, as the food is minds too; FeedItems
    /// below does without it.
    /// </summary>
    public static MindStrengtheningResponse strengthening(MindStrengtheningRequest request, Call call) =>
        Strengthen(call, request.minduIdBase, (grower, isFullyGrown) =>
        Feeding.FeedMinds(call, grower, isFullyGrown, request.mindList, request.minduIdBase, request.goldRatioInteger,
            request.goldAddition));

    public static MindStrengtheningResponse strengthening_item(MindStrengtheningItemRequest request, Call call) =>
        Strengthen(call, request.minduIdBase, (grower, isFullyGrown) =>
        Feeding.FeedItems(call, grower, isFullyGrown, request.useItemList, request.goldRatioInteger, request.goldAddition));

    /// <summary>
    /// The function gets the grower and whether it is at its highest level already. The Status of
    /// the meal it returns decides whether anything is learned.
    /// </summary>
    static MindStrengtheningResponse Strengthen(Call call, int uid, Func<Grower, bool, Feeding.Meal> feed)
    {
        if (call.Player.minds.Find(mind => mind.uid == uid) is not { } mind)
            return new() { status = Status.E_MIND_NOT_FOUND };
        // Read before Learn: its level and maxLevel tell whether the mind is fully grown, and Rank
        // sets that level beside the new one.
        var before = call.Mind(mind);
        var meal = feed(Grower.Of(before), before.level >= before.maxLevel);
        // A refused meal ends here, before any experience is added, and its status goes to the
        // client as it is.
        if (meal.Status != Status.E_OK)
            return new() { status = meal.Status };
        // The reply is put together after this, so the mind and the lists in it are read once the
        // experience is in.
        call.Learn(mind, meal.Exp);
        return new()
        {
            mindInfo = call.Mind(mind),
            userInfo = call.UserInfo(),
            mindList = call.Minds(),
            composeType = GrowthRules.Rank(before.level, mind.level, before.maxLevel),
            itemList = ItemRules.ForGrowth(call),
        };
    }

    /// <summary>More room, as the shop sells it.</summary>
    public static MindAddStorageResponse add_storage(MindAddStorageRequest request, Call call) =>
        ShopRules.SellRoom(call) is var no and not Status.E_OK ? new() { status = no } : new() { userInfo = call.UserInfo() };
}
