namespace Qov;

/// <summary>The growth-tree board of a statue and the materials held.</summary>
public partial class TreeListRequest() : RequestParam<TreeListResponse>("/tree/skill_list") { public int statueuId; }

public partial class TreeListResponse : ResponseParamBase
{
    public TreeInfo? treeInfo;
    public List<ItemLongInfo> itemList = [];
}

/// <summary>Open one or several squares of the board.</summary>
public partial class TreeSquareRequest() : RequestParam<TreeSquareResponse>("/tree/acquisition")
{
    public int statueuId;
    public List<string> squareId = [];
    public int multiOpen;
}

public partial class TreeSquareResponse : ResponseParamBase
{
    public TreeInfo? treeInfo;
    public List<ItemLongInfo> itemList = [];
    public UserInfo? userInfo;
    public StatueInfo? statueInfo;
}
