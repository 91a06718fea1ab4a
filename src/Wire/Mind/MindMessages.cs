namespace Qov;

/// <summary>Minds of the main storage with capacity, sort settings and storages.</summary>
public partial class MindListRequest() : RequestParam<MindListResponse>("/mind/mind_list");

public partial class MindListResponse : ResponseParamBase
{
    public int mindMax;
    public List<MindInfo> mindList = [];
    public int mindOverFlg, sortType, materialSortType, goldRatioInteger, goldAddition;
    public List<StorageInfo> storageInfoList = [];
}

/// <summary>Minds of one extra storage.</summary>
public partial class MindStorageListRequest() : RequestParam<MindStorageListResponse>("/mind/mind_storage_list") { public int storageId; }

public partial class MindStorageListResponse : ResponseParamBase
{
    public int storageId, capacity;
    public List<MindInfo> mindList = [];
}

/// <summary>Move minds (by unique id) between storages.</summary>
public partial class MindStorageMoveRequest() : RequestParam<MindStorageMoveResponse>("/mind/mind_storage_move")
{
    public int srcStorageId, dstStorageId;
    public List<int> mindList = [];
}

public partial class MindStorageMoveResponse : ResponseParamBase { public List<StorageInfo> storageInfoList = []; }

/// <summary>One mind.</summary>
public partial class MindInfoRequest() : RequestParam<MindInfoResponse>("/mind/mind_info") { public int minduId, storageId; }

public partial class MindInfoResponse : ResponseParamBase { public MindInfo? mindInfo; }

/// <summary>Clear the new marks of minds.</summary>
public partial class MindNewFlgReleaseRequest() : RequestParam<MindNewFlgReleaseResponse>("/mind/new_flg_release")
{
    public List<MindUIDInfo> mindList = [];
}

public partial class MindNewFlgReleaseResponse : ResponseParamBase { public List<MindInfo> mindList = []; }

/// <summary>Set or clear one mind's protection.</summary>
public partial class MindProtectRequest() : RequestParam<MindProtectResponse>("/mind/protect") { public int minduId, protectedFlg; }

public partial class MindProtectResponse : ResponseParamBase { public MindInfo? mindInfo; }

/// <summary>Protect and unprotect several minds of a storage.</summary>
public partial class MindProtectMultiRequest() : RequestParam<MindProtectMultiResponse>("/mind/protect_multi")
{
    public int storageId;
    public List<int> protectMindList = [], unprotectMindList = [];
}

public partial class MindProtectMultiResponse : ResponseParamBase;

/// <summary>Store the sort order of the mind list or of the material list.</summary>
public partial class MindSaveSortRequest() : RequestParam<MindSaveSortResponse>("/mind/save_sort")
{
    public int sortType;
    public MindSortTargetType targetType;
}

public partial class MindSaveSortResponse : ResponseParamBase;

/// <summary>Enhance a mind with minds as material.</summary>
public partial class MindStrengtheningRequest() : RequestParam<MindStrengtheningResponse>("/mind/strengthening")
{
    public int minduIdBase;
    public List<MindUIDInfo> mindList = [];
    public int goldRatioInteger, goldAddition;
}

public partial class MindStrengtheningResponse : ResponseParamBase
{
    public MindInfo? mindInfo;
    public UserInfo? userInfo;
    public List<MindInfo> mindList = [];
    public BuildRank composeType;
    public List<ExpItemInfo> itemList = [];
}

/// <summary>Enhance a mind with experience items.</summary>
public partial class MindStrengtheningItemRequest() : RequestParam<MindStrengtheningResponse>("/mind/strengthening_item")
{
    public int minduIdBase;
    public List<BuildItemInfo> useItemList = [];
    public int goldRatioInteger, goldAddition;
}

/// <summary>Enlarge the mind storage (no sender).</summary>
public partial class MindAddStorageRequest() : RequestParam<MindAddStorageResponse>("/mind/add_storage");

public partial class MindAddStorageResponse : ResponseParamBase { public UserInfo? userInfo; }

/// <summary>A place that holds minds.</summary>
public partial class StorageInfo : Record { public int storageId, count, capacity; }

public enum MindSortTargetType { Normal = 1, Material }
