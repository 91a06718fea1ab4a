namespace Qov.Server;

/// <summary>A statue's growth tree.</summary>
public static class TreeRules
{
    static TreeInfo Tree(Call call, int uid) => new()
    {
        treeId = $"TREE_{call.Player.statues.Find(statue => statue.uid == uid)?.statueId}",
        squareList = [new() { squareId = "SQUARE_0001", openFlg = TreeSquareState.Open, squareEffectList = new(), iconLevel = 1,
            unlockFlg = TreeSquareLockState.Unlock }],
    };

    public static TreeListResponse skill_list(TreeListRequest request, Call call) =>
        new() { treeInfo = Tree(call, request.statueuId), itemList = call.ItemsLong() };

    public static TreeSquareResponse acquisition(TreeSquareRequest request, Call call) => new()
    {
        treeInfo = Tree(call, request.statueuId),
        itemList = call.ItemsLong(),
        userInfo = call.UserInfo(),
        statueInfo = call.Statue(request.statueuId),
    };
}
