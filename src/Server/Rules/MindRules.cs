using static Qov.ResponseParameterCode;

namespace Qov.Server;

/// <summary>The player's minds. Growth changes nothing yet.</summary>
public static class MindRules
{
    static List<StorageInfo> Storages(Call call) => [new() { storageId = 0, count = call.Player.minds.Count, capacity = call.Player.mindMax }];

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

    public static MindInfoResponse mind_info(MindInfoRequest request, Call call) =>
        call.Mind(request.minduId) is { } mind ? new() { mindInfo = mind } : new() { status = Status.E_MIND_NOT_FOUND };

    public static MindNewFlgReleaseResponse new_flg_release(MindNewFlgReleaseRequest request, Call call)
    {
        var seen = call.Player.minds.FindAll(mind => request.mindList.Exists(asked => asked.minduId == mind.uid));
        seen.ForEach(static mind => mind.newFlg = 0);
        return new() { mindList = seen.ConvertAll(call.Mind) };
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
        minds.FindAll(mind => request.unprotectMindList.Contains(mind.uid)).ForEach(static mind => mind.protectedFlg = 0);
        minds.FindAll(mind => request.protectMindList.Contains(mind.uid)).ForEach(static mind => mind.protectedFlg = 1);
        return new();
    }

    public static MindSaveSortResponse save_sort(MindSaveSortRequest request, Call call)
    {
        call.Player.SetCount(request.targetType == MindSortTargetType.Material ? "material sort" : "mind sort", request.sortType);
        return new();
    }

    static MindStrengtheningResponse Strengthened(Call call, int uid) => new()
    {
        mindInfo = call.Mind(uid),
        userInfo = call.UserInfo(),
        mindList = call.Minds(),
        composeType = BuildRank.Success,
        itemList = ItemRules.ForGrowth(call),
    };

    public static MindStrengtheningResponse strengthening(MindStrengtheningRequest request, Call call) => Strengthened(call, request.minduIdBase);
    public static MindStrengtheningResponse strengthening_item(MindStrengtheningItemRequest request, Call call) => Strengthened(call, request.minduIdBase);
    public static MindAddStorageResponse add_storage(MindAddStorageRequest request, Call call) => new() { userInfo = call.UserInfo() };
}
