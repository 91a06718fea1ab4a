/*
 * Lists the gift box page by page and receives gifts, singly or all together. Both ways of
 * receiving share GetPresentResponse, which brings the new page counts and list along with the
 * gifts just received, so one handler can serve both.
 */
namespace Qov;

/// <summary>A page of the gift box, unreceived or received gifts.</summary>
public partial class PresentListRequest() : RequestParam<PresentListResponse>("/present/present_list")
{
    public int prevNum;
    public PresentListType receivedFlag;
}

public partial class PresentListResponse : ResponseParamBase
{
    public int allPresentNum, allPageNum;
    public List<PresentInfo> presentList = [];
}

/// <summary>Receive one gift.</summary>
public partial class GetPresentRequest() : RequestParam<GetPresentResponse>("/present/get") { public int presentuId, prevNum; }

public partial class GetPresentResponse : ResponseParamBase
{
    /// <summary>
    /// All is 0 in GiftRecieveType, so an unset flag reads as everything received; None is 1 and
    /// Part is 2.
    /// </summary>
    public GiftRecieveType recieveFlg;
    public int allPresentNum, allPageNum;
    public List<PresentInfo> presentList = [];
    public UserInfo? userInfo;
    public DataInfo? dataList;
    public List<PresentInfo> getPresentList = [];
    public List<StatueInfo> originalStatueInfo = [];
}

/// <summary>Receive every gift.</summary>
public partial class GetPresentAllRequest() : RequestParam<GetPresentResponse>("/present/get_all") { public int prevNum; }
