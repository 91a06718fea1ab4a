/*
 * Pairs each statue request with its reply: a request hands its path to RequestParam and names the
 * response as type argument, so the caller's result type follows from the request. The fields are
 * the message bodies, and their names differ little between the two directions. Requests point at
 * statues, minds and items by id, alone or in the small records at the end, while replies carry
 * whole StatueInfo objects. Lists start out empty, but single objects in replies are nullable and
 * need a check before use.
 */
namespace Qov;

/// <summary>Every owned statue.</summary>
public partial class StatueListRequest() : RequestParam<StatueListResponse>("/statue/statue_list");

public partial class StatueListResponse : ResponseParamBase
{
    public int allStatueNum;
    public List<StatueInfo> statueList = [];
    public int sortType;
}

/// <summary>One owned statue.</summary>
public partial class StatueInfoRequest() : RequestParam<StatueInfoResponse>("/statue/statue_info") { public int statueuId; }

public partial class StatueInfoResponse : ResponseParamBase { public StatueInfo? statueInfo; }

/// <summary>Clear the new marks of statues.</summary>
public partial class StatueNewFlgReleaseRequest() : RequestParam<StatueNewFlgReleaseResponse>("/statue/new_flg_release")
{
    /// <summary>
    /// Holds ids only, one record for each statue; the reply's list of the same name holds full
    /// StatueInfo objects.
    /// </summary>
    public List<StatueUIDInfo> statueList = [];
}

public partial class StatueNewFlgReleaseResponse : ResponseParamBase { public List<StatueInfo> statueList = []; }

/// <summary>Set or clear a statue's protection.</summary>
public partial class StatueProtectRequest() : RequestParam<StatueProtectResponse>("/statue/protect") { public int statueuId, protectedFlg; }

public partial class StatueProtectResponse : ResponseParamBase { public StatueInfo? statueInfo; }

/// <summary>Store the statue list's sort order.</summary>
public partial class StatueSaveSortRequest() : RequestParam<StatueSaveSortResponse>("/statue/save_sort") { public int sortType; }

public partial class StatueSaveSortResponse : ResponseParamBase;

/// <summary>Enhance a statue with minds as material.</summary>
public partial class StatueStrengtheningRequest() : RequestParam<StatueStrengtheningResponse>("/statue/strengthening")
{
    public int statueuId;
    /// <summary>
    /// Each entry names one mind by its own id, so three minds take three entries; there is no
    /// count.
    /// </summary>
    public List<MindUIDInfo> mindList = [];
    public int goldRatioInteger, goldAddition;
}

public partial class StatueStrengtheningResponse : ResponseParamBase
{
    /// <summary>
    /// Serves both ways of enhancing, since StatueStrengtheningItemRequest names this response too.
    /// A change to these fields reaches both requests.
    /// </summary>
    public StatueInfo? statueInfo;
    public UserInfo? userInfo;
    public List<MindInfo> mindList = [];
    public BuildRank composeType;
    public List<ExpItemInfo> itemList = [];
}

/// <summary>Enhance a statue with experience items.</summary>
public partial class StatueStrengtheningItemRequest() : RequestParam<StatueStrengtheningResponse>("/statue/strengthening_item")
{
    public int statueuId;
    /// <summary>
    /// Items go by kind and number: three of item 7 are one entry with itemId 7 and count 3.
    /// </summary>
    public List<BuildItemInfo> useItemList = [];
    public int goldRatioInteger, goldAddition;
}

/// <summary>Preview an evolution.</summary>
public partial class StatueEvolutionInfoRequest() : RequestParam<StatueEvolutionInfoResponse>("/statue/evolution_info")
{
    public int statueuId;
}

public partial class StatueEvolutionInfoResponse : ResponseParamBase
{
    public StatueInfo? prevBaseStatueInfo, afterBaseStatueInfo;
    /// <summary>
    /// These are BaseStatueInfo, unlike the StatueInfo pair above, so code written for an owned
    /// statue can't take them.
    /// </summary>
    public BaseStatueInfo? afterEvolutionStatueInfo, afterEvolutionStatueInfoMax, afterEvolutionStatueInfoTreeMax;
}

/// <summary>Evolve a statue.</summary>
public partial class StatueEvolutionExecRequest() : RequestParam<StatueEvolutionExecResponse>("/statue/evolution_exec")
{
    public int statueuId;
}

public partial class StatueEvolutionExecResponse : ResponseParamBase
{
    public UserInfo? userInfo;
    /// <summary>
    /// Each of the three can be null independently of the others.
    /// </summary>
    public StatueInfo? baseStatueInfo, evolutionStatueInfo, originalStatueInfo;
}

/// <summary>Enlarge the statue storage (no sender).</summary>
public partial class StatueAddStorageRequest() : RequestParam<StatueAddStorageResponse>("/statue/add_storage");

public partial class StatueAddStorageResponse : ResponseParamBase { public UserInfo? userInfo; }

public partial class StatueUIDInfo : Record { public int statueuId; }

public partial class MindUIDInfo : Record { public int minduId; }

public partial class BuildItemInfo : Record { public int itemId, count; }

/// <summary>
/// Counts from 1, so Good is 2 and Great is 3. A composeType that was never set is 0, which is none
/// of these names.
/// </summary>
public enum BuildRank { Success = 1, Good, Great }
