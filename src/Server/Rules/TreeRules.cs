/*
 * Shows a statue's growth tree and opens squares in it against payment. acquisition first plays
 * the whole request through on copies of the statue's two sets, squares opened and locks freed,
 * while it gathers the prices. Only when everything can be paid does it pay, hand out stones and
 * store the sets, so a refused request leaves the statue untouched. Tree then draws the squares
 * from the stored sets, which is why it must run after they are written.
 */
using static Qov.ResponseParameterCode;

namespace Qov.Server;

/// <summary>A statue's growth tree. A locked square is paid for twice: its lock, then itself.</summary>
public static class TreeRules
{
    public static TreeListResponse skill_list(TreeListRequest request, Call call) =>
        call.Player.statues.Find(statue => statue.uid == request.statueuId) is { } statue
            ? new() { treeInfo = Tree(call, statue), itemList = call.ItemsLong() } : new() { status = Status.E_STATUE_NOT_FOUND };

    public static TreeSquareResponse acquisition(TreeSquareRequest request, Call call)
    {
        if (call.Player.statues.Find(statue => statue.uid == request.statueuId) is not { } statue)
            return new() { status = Status.E_STATUE_NOT_FOUND };
        var squares = call.TreeOf(statue.statueId).ToDictionary(static square => square.squareId);
        var prices = new List<Price>();
        var (opened, freed) = (statue.squares.ToHashSet(), statue.freedSquares.ToHashSet());
        // A square may build on one opened earlier in the same request, so parents must come
        // before their children: with A open and B, C in a row behind it, "B, C" passes and "C, B"
        // is refused.
        foreach (string id in request.squareId.Distinct())
        {
            if (!squares.TryGetValue(id, out var square) || opened.Contains(id) || !IsOpen(square.beforeSquareId))
                return new() { status = Status.E_STATUE_NOT_EXIST };
            // Add is false when the lock was freed before, and the square then costs only its own
            // price. With multiOpen 0 a locked square thus takes two requests; otherwise both
            // prices are due at once.
            if (square.lockPrice.Count > 0 && freed.Add(id))
            {
                prices.AddRange(square.lockPrice);
                if (request.multiOpen == 0)
                    continue; // its lock alone
            }
            prices.AddRange(square.price);
            opened.Add(id);
        }
        // A request that costs nothing, such as an empty one, is refused here too.
        if (prices.Count == 0 || !call.Has(prices))
            return new() { status = Status.E_ITEM_LACK };
        call.Pay(prices);
        // This must run before statue.squares is replaced, as the difference between the two sets
        // is what was newly opened; afterwards no stones would be given.
        foreach (string id in opened.Except(statue.squares))
            if (squares[id].effect == TreeEffect.Stones)
                call.Player.Give(PurseItem.Stones, squares[id].param);
        statue.squares = [.. opened];
        statue.freedSquares = [.. freed];
        return new()
        {
            treeInfo = Tree(call, statue),
            itemList = call.ItemsLong(),
            userInfo = call.UserInfo(),
            statueInfo = call.Statue(statue),
        };

        // A start square counts as open without being stored in the statue's squares, so its
        // children can be bought from the beginning.
        bool IsOpen(string id) => opened.Contains(id) || squares.TryGetValue(id, out var parent) && parent.effect == TreeEffect.Start;
    }

    /// <summary>
    /// A statue without a tree gets an empty treeId and no squares.
    /// </summary>
    static TreeInfo Tree(Call call, OwnedStatue statue)
    {
        var squares = call.TreeOf(statue.statueId).ToList();
        return new() { treeId = squares.FirstOrDefault()?.treeId ?? "", squareList = squares.ConvertAll(Info) };

        SquareInfo Info(Square square) => new()
        {
            squareId = square.squareId,
            posX = square.posX,
            posY = square.posY,
            beforeSquareId = square.beforeSquareId,
            iconLevel = square.iconLevel,
            squareEffectList = new() { squareEffectId = (int)square.effect, param = square.param },
            openFlg = square.effect == TreeEffect.Start || statue.squares.Contains(square.squareId)
                ? TreeSquareState.Open : TreeSquareState.Close,
            unlockFlg = square.lockPrice.Count > 0 && !statue.freedSquares.Contains(square.squareId)
                ? TreeSquareLockState.Lock : TreeSquareLockState.Unlock,
            openMaterialList = square.price.ConvertAll(Material),
            lockList = square.lockPrice.ConvertAll(Material),
        };

        openMaterialInfo Material(Price price) =>
            new() { itemId = price.ItemId, name = call.World.Items[price.ItemId].name, count = price.Count };
    }
}
