/*
 * Fetches the trophies and takes their rewards, for one by its achievementId or for the finished
 * ones together. Both replies bring a trophyList beside the rewards.
 */
namespace Qov;

/// <summary>The trophies.</summary>
public partial class TrophyListRequest() : RequestParam<TrophyListResponse>("/trophy/trophy_list") { public int allFlag; }

public partial class TrophyListResponse : ResponseParamBase { public List<TrophyInfo> trophyList = []; }

/// <summary>Take the reward of one trophy.</summary>
public partial class TrophyResultGetRequest() : RequestParam<TrophyResultGetResponse>("/trophy/trophy_result_get")
{
    public string achievementId = "";
}

public partial class TrophyResultGetResponse : ResponseParamBase
{
    public ItemSetInfo? itemSetInfo;
    public List<TrophyInfo> trophyList = [];
    public bool popupFlg;
}

/// <summary>Take the rewards of every finished trophy.</summary>
public partial class GetAllTrophyResult() : RequestParam<GetAllTrophyResponse>("/trophy/get_all_trophy_result");

public partial class GetAllTrophyResponse : ResponseParamBase
{
    /// <summary>
    /// A list of item sets, where the reply for a single trophy has one nullable set; code that
    /// shows rewards must handle both shapes.
    /// </summary>
    public List<ItemSetInfo> itemSetList = [];
    public List<TrophyInfo> trophyList = [];
    public bool popupFlg;
}
