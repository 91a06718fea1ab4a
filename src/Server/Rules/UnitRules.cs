/*
 * Answers requests about what the player owns: statues, minds, their books, items and selling.
 * Single units are looked up by uid through Statue and Mind, and Found turns a failed lookup into
 * an error status. Handlers that change something write to call.Player first and build the reply
 * afterwards, so that it carries the new state. Sort orders are kept as named counters on the
 * player, which the lists read back. The strengthening and evolution answers send the present
 * state without altering it.
 */
using static Qov.ResponseParameterCode;

namespace Qov.Server;

/// <summary>"/statue/", "/mind/", "/tree/", "/book/", "/item/" and "/sell/": what the player owns. Growth changes nothing yet.</summary>
public static class UnitRules
{
    /// <summary>
    /// Turns a uid into the form that the client is sent, or null when the player owns no such
    /// statue; callers pass that null on to Found.
    /// </summary>
    static StatueInfo? Statue(Call call, int uid) => call.Player.statues.Find(statue => statue.uid == uid) is { } statue ? call.Statue(statue) : null;
    /// <summary>
    /// The same for minds.
    /// </summary>
    static MindInfo? Mind(Call call, int uid) => call.Player.minds.Find(mind => mind.uid == uid) is { } mind ? call.Mind(mind) : null;

    /// <summary>
    /// The caller has built the reply before this runs, so building it must cope with a null unit.
    /// A missing unit only sets the status; a found one leaves the reply as it came.
    /// </summary>
    static T Found<T>(object? unit, T reply, Status missing) where T : ResponseParamBase
    {
        if (unit is null)
            reply.status = missing;
        return reply;
    }

    /// <summary>
    /// allStatueNum counts the statues of the world, while statueList holds those of the player.
    /// </summary>
    public static StatueListResponse statue_list(StatueListRequest request, Call call) =>
        new() { allStatueNum = call.World.Statues.Count, statueList = call.Statues(), sortType = call.Player.CountOf("statue sort") };

    public static StatueInfoResponse statue_info(StatueInfoRequest request, Call call)
    {
        var statue = Statue(call, request.statueuId);
        return Found(statue, new StatueInfoResponse { statueInfo = statue }, Status.E_STATUE_NOT_FOUND);
    }

    /// <summary>
    /// The answer holds only statues that were both asked for and owned; other uids are dropped
    /// without an error. It is built after the flags are cleared and so shows them as 0.
    /// </summary>
    public static StatueNewFlgReleaseResponse new_flg_release(StatueNewFlgReleaseRequest request, Call call)
    {
        var seen = call.Player.statues.FindAll(statue => request.statueList.Exists(asked => asked.statueuId == statue.uid));
        seen.ForEach(static statue => statue.newFlg = 0);
        return new() { statueList = seen.ConvertAll(call.Statue) };
    }

    public static StatueProtectResponse protect(StatueProtectRequest request, Call call)
    {
        // With no such statue the assignment is skipped, and the lookup below then reports the
        // error. The flag must be set before that lookup, or the reply would show the old value.
        call.Player.statues.Find(statue => statue.uid == request.statueuId)?.protectedFlg = request.protectedFlg;
        var statue = Statue(call, request.statueuId);
        return Found(statue, new StatueProtectResponse { statueInfo = statue }, Status.E_STATUE_NOT_FOUND);
    }

    public static StatueSaveSortResponse save_sort(StatueSaveSortRequest request, Call call)
    {
        // Count adds to a counter, so it is given the difference: with 3 stored and 5 wanted it
        // adds 2, with 1 wanted it adds -2.
        call.Player.Count("statue sort", request.sortType - call.Player.CountOf("statue sort"));
        return new();
    }

    /// <summary>
    /// Shared by both ways of strengthening a statue. It gathers statue, purse, minds and items as
    /// they stand; for an unknown uid statueInfo is null.
    /// </summary>
    static StatueStrengtheningResponse Strengthened(Call call, int uid) =>
        new() { statueInfo = Statue(call, uid), userInfo = call.UserInfo(), mindList = call.Minds(), composeType = BuildRank.Success, itemList = ExpItems(call) };

    public static StatueStrengtheningResponse strengthening(StatueStrengtheningRequest request, Call call) => Strengthened(call, request.statueuId);
    public static StatueStrengtheningResponse strengthening_item(StatueStrengtheningItemRequest request, Call call) => Strengthened(call, request.statueuId);

    /// <summary>
    /// All stages of the preview carry the same statue, as it is now.
    /// </summary>
    public static StatueEvolutionInfoResponse evolution_info(StatueEvolutionInfoRequest request, Call call)
    {
        var statue = Statue(call, request.statueuId);
        return Found(statue, new StatueEvolutionInfoResponse
        {
            prevBaseStatueInfo = statue,
            afterBaseStatueInfo = statue,
            afterEvolutionStatueInfo = statue,
            afterEvolutionStatueInfoMax = statue,
            afterEvolutionStatueInfoTreeMax = statue,
        }, Status.E_STATUE_NOT_FOUND);
    }

    public static StatueEvolutionExecResponse evolution_exec(StatueEvolutionExecRequest request, Call call)
    {
        var statue = Statue(call, request.statueuId);
        return Found(statue, new StatueEvolutionExecResponse { userInfo = call.UserInfo(), baseStatueInfo = statue, evolutionStatueInfo = statue, originalStatueInfo = statue },
            Status.E_STATUE_NOT_FOUND);
    }

    public static StatueAddStorageResponse add_storage(StatueAddStorageRequest request, Call call) => new() { userInfo = call.UserInfo() };

    // Minds

    static List<StorageInfo> Storages(Call call) => [new() { storageId = 0, count = call.Player.minds.Count, capacity = call.Player.mindMax }];

    /// <summary>
    /// The sort orders for minds and for materials are separate counters, under the names that
    /// save_sort writes; a name changed in one place must be changed in the other. The storage list
    /// has a single entry with id 0, whose count and capacity come from the player.
    /// </summary>
    public static MindListResponse mind_list(MindListRequest request, Call call) => new()
    {
        mindMax = call.Player.mindMax,
        mindList = call.Minds(),
        sortType = call.Player.CountOf("mind sort"),
        materialSortType = call.Player.CountOf("material sort"),
        goldRatioInteger = 100,
        storageInfoList = Storages(call),
    };

    public static MindStorageListResponse mind_storage_list(MindStorageListRequest request, Call call) => new() { storageId = request.storageId };
    public static MindStorageMoveResponse mind_storage_move(MindStorageMoveRequest request, Call call) => new() { storageInfoList = Storages(call) };

    public static MindInfoResponse mind_info(MindInfoRequest request, Call call)
    {
        var mind = Mind(call, request.minduId);
        return Found(mind, new MindInfoResponse { mindInfo = mind }, Status.E_MIND_NOT_FOUND);
    }

    /// <summary>
    /// Works as for statues: unknown uids are dropped, and the minds in the answer already have
    /// their flag at 0.
    /// </summary>
    public static MindNewFlgReleaseResponse new_flg_release(MindNewFlgReleaseRequest request, Call call)
    {
        var seen = call.Player.minds.FindAll(mind => request.mindList.Exists(asked => asked.minduId == mind.uid));
        seen.ForEach(static mind => mind.newFlg = 0);
        return new() { mindList = seen.ConvertAll(call.Mind) };
    }

    public static MindProtectResponse protect(MindProtectRequest request, Call call)
    {
        // As with statues, the flag is written before the lookup that fills the reply, and an
        // unknown uid changes nothing.
        call.Player.minds.Find(mind => mind.uid == request.minduId)?.protectedFlg = request.protectedFlg;
        var mind = Mind(call, request.minduId);
        return Found(mind, new MindProtectResponse { mindInfo = mind }, Status.E_MIND_NOT_FOUND);
    }

    public static MindProtectMultiResponse protect_multi(MindProtectMultiRequest request, Call call)
    {
        // Being on the protect list wins: a mind on both lists ends up protected. One on neither
        // keeps its flag, so the request need name only what changes.
        foreach (var mind in call.Player.minds)
            mind.protectedFlg = request.protectMindList.Contains(mind.uid) ? 1 : request.unprotectMindList.Contains(mind.uid) ? 0 : mind.protectedFlg;
        return new();
    }

    public static MindSaveSortResponse save_sort(MindSaveSortRequest request, Call call)
    {
        // Any target other than Material falls to the order for minds.
        string sort = request.targetType == MindSortTargetType.Material ? "material sort" : "mind sort";
        call.Player.Count(sort, request.sortType - call.Player.CountOf(sort));
        return new();
    }

    /// <summary>
    /// The counterpart of Strengthened for minds; both requests pass the uid of the base mind, and
    /// an unknown one gives a null mindInfo.
    /// </summary>
    static MindStrengtheningResponse StrengthenedMind(Call call, int uid) =>
        new() { mindInfo = Mind(call, uid), userInfo = call.UserInfo(), mindList = call.Minds(), composeType = BuildRank.Success, itemList = ExpItems(call) };

    public static MindStrengtheningResponse strengthening(MindStrengtheningRequest request, Call call) => StrengthenedMind(call, request.minduIdBase);
    public static MindStrengtheningResponse strengthening_item(MindStrengtheningItemRequest request, Call call) => StrengthenedMind(call, request.minduIdBase);
    public static MindAddStorageResponse add_storage(MindAddStorageRequest request, Call call) => new() { userInfo = call.UserInfo() };

    // The growth tree

    static TreeInfo Tree(Call call, int uid) => new()
    {
        treeId = $"TREE_{call.Player.statues.Find(statue => statue.uid == uid)?.statueId}",
        squareList = [new() { squareId = "SQUARE_0001", openFlg = TreeSquareState.Open, squareEffectList = new(), iconLevel = 1, unlockFlg = TreeSquareLockState.Unlock }],
    };

    public static TreeListResponse skill_list(TreeListRequest request, Call call) => new() { treeInfo = Tree(call, request.statueuId), itemList = call.ItemsLong() };

    public static TreeSquareResponse acquisition(TreeSquareRequest request, Call call) =>
        new() { treeInfo = Tree(call, request.statueuId), itemList = call.ItemsLong(), userInfo = call.UserInfo(), statueInfo = Statue(call, request.statueuId) };

    // Books: all that the world has, and what of it the player has met

    public static StatueBookResponse statue_list(StatueBookRequest request, Call call)
    {
        // A set, so that several copies of a statue count once: owning uids 1 and 2 of one statue
        // and 3 of another makes encountNum 2. It is drawn from what the player owns at this
        // moment.
        var met = call.Player.statues.Select(static statue => statue.statueId).ToHashSet();
        return new()
        {
            encountNum = met.Count,
            statueList = [.. call.World.Statues.Values.Select(statue => new StatueBookResponse.Statue
            {
                statueListId = statue.statueId,
                statueId = statue.statueId,
                statueInfoLvMin = statue,
                statueInfoLvMax = statue,
                statueInfoTreeMax = statue,
                encountFlg = met.Contains(statue.statueId) ? 1 : 0,
            })],
        };
    }

    /// <summary>
    /// Built like the book of statues: one entry for each mind of the world, flagged 1 if the
    /// player owns a copy now. Lowest and highest level both show the world's own entry.
    /// </summary>
    public static MindBookResponse mind_list(MindBookRequest request, Call call)
    {
        var met = call.Player.minds.Select(static mind => mind.mindId).ToHashSet();
        return new()
        {
            encountNum = met.Count,
            mindList = [.. call.World.Minds.Values.Select(mind => new MindBookResponse.Mind
            {
                mindListId = mind.mindId,
                mindId = mind.mindId,
                mindInfoLvMin = mind,
                mindInfoLvMax = mind,
                encountFlg = met.Contains(mind.mindId) ? 1 : 0,
            })],
        };
    }

    /// <summary>
    /// Lists the items of the world, whether or not the player has them; the ids go out as text,
    /// and the item's number serves as its icon.
    /// </summary>
    public static ItemBookResponse item_list(ItemBookRequest request, Call call) => new()
    {
        allNum = call.World.Items.Count,
        itemList = [.. call.World.Items.Values.Select(static item => new ItemBookResponse.Item
        {
            itemDictionaryId = $"{item.itemId}",
            itemId = $"{item.itemId}",
            name = item.name,
            icon = item.itemId,
            type = (int)item.type,
            itemDetailText = item.comment,
        })],
    };

    public static TermBookResponse yogo_list(TermBookRequest request, Call call) => new();

    // Items

    static List<ExpItemInfo> ExpItems(Call call) =>
        [.. call.Items().Where(static item => item.type == ItemType.STATUE_LIMIT_LV_UP).Select(static item => Json.Read<ExpItemInfo>(Json.ToBytes(item)))];

    public static ItemListResponse item_list(ItemListRequest request, Call call) => new() { itemList = call.Items() };
    /// <summary>
    /// ExpItems keeps the items of one type and turns each into an ExpItemInfo by writing it as
    /// JSON and reading it back, so only fields that both classes name alike carry over.
    /// </summary>
    public static ExpItemListResponse exp_item_list(ExpItemListRequest request, Call call) => new() { itemList = ExpItems(call) };

    /// <summary>Kind 2 recovers battle points.</summary>
    public static HealItemListResponse heal_item_list(HealItemListRequest request, Call call) => new()
    {
        itemList = call.Items().FindAll(item => item.type == (request.type == 2 ? ItemType.ENERGY_RECOVER_ADDITION : ItemType.AP_RECOVER)),
    };

    /// <summary>
    /// Sells all or nothing: the protection of every chosen mind is checked before any is removed
    /// or paid for.
    /// </summary>
    public static SellResponse sell(SellRequest request, Call call)
    {
        // The search runs over the player's minds, not over the request, so a uid listed twice is
        // sold and paid once. Unknown uids and lines of other data types match nothing.
        var sold = call.Player.minds.FindAll(mind => request.sellList.Exists(line => line.dataType == ServerDataType.Mind && line.dataId == mind.uid));
        if (sold.Exists(static mind => mind.protectedFlg > 0))
            return new() { status = Status.E_SELL_CAN_NOT };
        // Summed before anything changes: Sum throws if the total exceeds an int, and the minds
        // and money are then still as they were.
        int paid = sold.Sum(mind => call.World.Minds[mind.mindId].sellVm);
        call.Player.minds.RemoveAll(sold.Contains);
        call.Player.money += paid;
        // The lists are read after the sale, so the sold minds are gone from them and userInfo has
        // the new money. If nothing matched, vm is 0.
        return new() { userInfo = call.UserInfo(), dataList = new() { mindList = call.Minds() }, vm = paid, itemList = call.Items() };
    }
}
