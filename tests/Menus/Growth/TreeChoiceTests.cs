namespace Qov.Tests.Growth;

/// <summary>What a tap on a growth tree would open, and for how much.</summary>
public sealed class TreeChoiceTests
{
    /// <summary>start – a – b (locked) – c – d (locked). A square costs 2 dust, a lock one key.</summary>
    static GrowthTree Tree(string open, int dust, int keys)
    {
        SquareInfo Square(string id, string before, bool isLocked) => new()
        {
            squareId = id,
            beforeSquareId = before,
            openFlg = open.Contains(id) ? TreeSquareState.Open : TreeSquareState.Close,
            unlockFlg = isLocked && !open.Contains(id) ? TreeSquareLockState.Lock : TreeSquareLockState.Unlock,
            squareEffectList = new() { squareEffectId = id == "s" ? 0 : 1, param = 5 },
            openMaterialList = [new() { itemId = 1, count = 2 }],
            lockList = isLocked ? [new() { itemId = 2, count = 1 }] : [],
        };
        var squares = new TreeInfo
        {
            squareList = [Square("s", "", false), Square("a", "s", false), Square("b", "a", true), Square("c", "b", false),
                Square("d", "c", true)],
        };
        return new(squares, [new() { itemId = 1, count = dust }, new() { itemId = 2, count = keys }], evolves: true);
    }

    /// <summary>
    /// The open squares, dust and keys; then the steps, how many of them can be paid for, what is sent, and the price of all.
    /// </summary>
    [Theory]
    [InlineData("s", 9, 9, "a", "a", 1, "a", "2 0")]
    [InlineData("s", 1, 9, "a", "a", 0, "", "2 0")]
    [InlineData("sa", 0, 1, "b", "b", 1, "b", "0 1")] // its lock alone
    [InlineData("sa", 0, 0, "b", "b", 0, "", "0 1")]
    [InlineData("s", 4, 1, "b", "a b b", 3, "a b", "4 1")] // on the way the lock comes with its square
    [InlineData("s", 3, 1, "b", "a b b", 1, "a", "4 1")] // a lock without its square is worth nothing
    [InlineData("sa", 4, 1, "c", "b b c", 3, "b c", "4 1")]
    [InlineData("sa", 1, 1, "c", "b b c", 1, "b", "4 1")] // but the first one can be opened by itself
    [InlineData("s", 8, 1, "d", "a b b c d d", 4, "a b c", "8 2")]
    [InlineData("sab", 9, 9, "b", "", 0, "", "0 0")]
    public void ATapMeansTheWholeWay(string open, int dust, int keys, string tapped, string steps, int affordable, string sent,
        string price)
    {
        var choice = new TreeChoice(Tree(open, dust, keys), tapped);
        int Price(int item) => choice.SquareOpenItemList.Find(need => need.itemId == item)?.count ?? 0;
        Assert.Equal((steps, affordable, sent, price), (string.Join(' ', choice.SquareOpenList), choice.squareOpenCount,
            string.Join(' ', choice.Affordable), $"{Price(1)} {Price(2)}"));
        Assert.Equal(5 * choice.SquareOpenList.Where((id, i) => id is "a" or "c" || i > 0 && choice.SquareOpenList[i - 1] == id).Count(),
            choice.EffectOf(1));
    }

    /// <summary>How a square and the line to it look: "a" hangs on the start, "b" on "a" and has a lock, "c" on "b".</summary>
    [Theory]
    [InlineData("s", 2, 0, "a", TipsTrigger.TipsActive, RootTrigger.RootActive)]
    [InlineData("s", 1, 0, "a", TipsTrigger.Disable, RootTrigger.RootActive)]
    [InlineData("sa", 0, 0, "a", TipsTrigger.Got, RootTrigger.RootOnWait)]
    [InlineData("s", 9, 9, "b", TipsTrigger.Lock_Disable, RootTrigger.RootDisable)]
    [InlineData("sa", 2, 1, "b", TipsTrigger.Lock_Active, RootTrigger.RootActive)]
    [InlineData("sa", 1, 1, "b", TipsTrigger.Lock_Disable, RootTrigger.RootActive)] // the key alone is of no use
    [InlineData("sa", 2, 0, "b", TipsTrigger.Lock_Disable, RootTrigger.RootActive)]
    [InlineData("sa", 9, 9, "c", TipsTrigger.Disable, RootTrigger.RootDisable)]
    public void ASquareShowsWhetherItCanBeHad(string open, int dust, int keys, string id, TipsTrigger tip, RootTrigger route)
    {
        var tree = Tree(open, dust, keys);
        Assert.Equal((tip, route), (tree.TipOf(tree.GetSquareInfo(id)!), tree.RouteOf(tree.GetSquareInfo(id)!)));
    }

    [Fact]
    public void WhatLeadsToNoEvolutionIsHidden()
    {
        var squares = new TreeInfo
        {
            squareList =
            [
                new() { squareId = "s", openFlg = TreeSquareState.Open },
                new() { squareId = "end", beforeSquareId = "s", squareEffectList = new() { squareEffectId = GrowthTree.Evolution } },
                new() { squareId = "far", beforeSquareId = "end", squareEffectList = new() { squareEffectId = 1 } },
            ],
        };
        var tree = new GrowthTree(squares, [], evolves: false);
        Assert.Equal(["end", "far"], tree.massInfoDictionary.Where(static mass => mass.Value.isMask).Select(static mass => mass.Key));
        Assert.Equal(2, tree.Count);
    }
}
