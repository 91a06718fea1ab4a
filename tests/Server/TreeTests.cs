/*
 * Opens squares on growth trees and lets a statue evolve, on tables that the constructor puts in
 * place of the usual ones before a player begins. Prices are thus known here, and what is left can
 * be worked out by hand. Requests change the tree; a TreeListRequest or the reply shows which
 * squares are open and what the player still holds.
 */
using System.Text.RegularExpressions;
using static Qov.ResponseParameterCode;

namespace Qov.Tests.Server;

/// <summary>Growth trees and evolution, in a world with a tree of six squares.</summary>
public sealed class TreeTests : IDisposable
{
    /// <summary>
    /// A row names the square that must be open before it, and its prices as item:count, parted by
    /// spaces: "2101:4 20:200" is 4 dust and 200 gold. A lockPrice is paid on top, before the
    /// square itself. The root has no price and is open from the beginning.
    /// </summary>
    const string Tree = """
        treeId,squareId,posX,posY,beforeSquareId,effect,param,iconLevel,price,lockPrice
        strike,root,0,0,,0,0,1,,
        strike,a,1,0,root,1,25,1,2101:4 20:200,
        strike,b,2,0,a,3,80,1,2101:6 20:800,2103:1
        strike,skill,2,1,a,4,1,1,20:100,
        strike,end,3,0,b,14,1,1,2101:1,
        strike,far,4,0,end,2,10,1,2101:500,
        strike,stones,1,1,root,12,3,1,2101:1,
        """;

    readonly TestServer server = new();

    /// <summary>
    /// The inner Replace gives each form the tree "strike". It has to run first, since the outer
    /// pattern looks for that name in the row of 4000_01 and then sets the rest of it, ending in a
    /// price of one dust.
    /// </summary>
    public TreeTests() => server.ChangeTables(static (name, text) => name switch
    {
        "trees.csv" => Tree,
        "forms.csv" => Regex.Replace(Regex.Replace(text, @"(?m)^(\d+_\d+),[^,]+", "$1,strike"),
            "(?m)^(4000_01,strike,4000_02),.*", "$1,1,0,100,2101:1"),
        _ => text,
    });

    public void Dispose() => server.Dispose();

    /// <summary>What is asked for, whether it is granted, and what is left of dust (12), gold (5000) and the key (1).</summary>
    public static TheoryData<string, int, bool, string> Ways => new()
    {
        { "a", 0, true, "8 4800 1" },
        { "b", 0, false, "12 5000 1" }, // what comes before it is shut
        { "a b", 1, true, "2 4000 0" }, // lock and all
        { "a b end", 1, true, "1 4000 0" },
        { "a b end far", 1, false, "12 5000 1" }, // too dear: nothing is taken
        { "a a", 0, true, "8 4800 1" },
        { "nowhere", 0, false, "12 5000 1" },
    };

    /// <summary>
    /// The row "a b" takes 4 + 6 of 12 dust, 200 + 800 of 5000 gold and the key, which leaves "2
    /// 4000 0". With far, at 500 dust, the whole request fails, and even the squares he could pay
    /// for stay shut.
    /// </summary>
    [Theory, MemberData(nameof(Ways))]
    public void SquaresArePaidForInTheirOrder(string squares, int multiOpen, bool granted, string left)
    {
        var caller = new Caller(server).Begin();
        var statue = caller.Ask(new StatueListRequest()).statueList.Find(static statue => statue.statueId == "4000_01")!;
        var reply = caller.Ask(new TreeSquareRequest
        {
            statueuId = statue.statueuId, squareId = [.. squares.Split(' ')], multiOpen = multiOpen,
        });
        // Asked for anew, so that the test sees what was kept and not just what the reply said.
        var tree = caller.Ask(new TreeListRequest { statueuId = statue.statueuId });
        Assert.Equal(granted, reply.status == Status.E_OK);
        Assert.Equal(left, $"{Held(tree, 2101)} {Held(tree, 20)} {Held(tree, 2103)}");
        // The one added is the root. A square named twice counts once, and after a refusal the
        // root alone is open.
        Assert.Equal(granted ? squares.Split(' ').Distinct().Count() + 1 : 1,
            tree.treeInfo!.squareList.Count(static square => square.openFlg == TreeSquareState.Open));
    }

    /// <summary>
    /// The square "stones" has 3 as its param, and so many are found when it opens. Opening another
    /// square afterwards must not pay them out again.
    /// </summary>
    [Fact]
    public void StonesOnASquareAreFoundOnce()
    {
        var caller = new Caller(server).Begin();
        int before = Stones();
        foreach (string square in (string[])["stones", "a"])
            caller.Ask(new TreeSquareRequest { statueuId = 1, squareId = [square] });
        Assert.Equal(before + 3, Stones());

        int Stones() => caller.Ask(new UserInfoRequest()).userInfo!.GetStoneNum();
    }

    [Fact]
    public void ALockOpensBeforeItsSquare()
    {
        var caller = new Caller(server).Begin();
        int uid = caller.Ask(new StatueListRequest()).statueList.Find(static statue => statue.statueId == "4000_01")!.statueuId;
        // The square b comes after a, so a has to be open or both purchases would be refused.
        caller.Ask(new TreeSquareRequest { statueuId = uid, squareId = ["a"] });
        // Without multiOpen one request does one step: the first takes the key and opens the lock,
        // the second pays for the square. With multiOpen set, as in the row "a b" above, one
        // request does both.
        var first = Buy();
        var second = Buy();
        Assert.Equal((TreeSquareLockState.Unlock, TreeSquareState.Close), (first.unlockFlg, first.openFlg));
        Assert.Equal(TreeSquareState.Open, second.openFlg);

        SquareInfo Buy() => caller.Ask(new TreeSquareRequest { statueuId = uid, squareId = ["b"] }).treeInfo!.squareList
            .Find(static square => square.squareId == "b")!;
    }

    [Fact]
    public void WhoeverHasGrownEnoughEvolvesOnceAndStaysInHisTeam()
    {
        var caller = new Caller(server).Begin();
        var statue = caller.Ask(new StatueListRequest()).statueList.Find(static statue => statue.statueId == "4000_01")!;
        var tooEarly = caller.Ask(new StatueEvolutionExecRequest { statueuId = statue.statueuId });
        Assert.NotEqual(Status.E_OK, tooEarly.status);

        // These four cost 4 + 6 + 0 + 1 = 11 of 12 dust. The one left is what the changed row asks
        // for the evolution.
        caller.Ask(new TreeSquareRequest { statueuId = statue.statueuId, squareId = ["a", "b", "skill", "end"], multiOpen = 1 });
        var reply = caller.Ask(new StatueEvolutionExecRequest { statueuId = statue.statueuId });

        // The form changes but the uid stays. A team names its statues by uid, so it shows the new
        // form without being changed itself.
        Assert.Equal(("4000_02", statue.statueuId), (reply.evolutionStatueInfo!.statueId, reply.evolutionStatueInfo.statueuId));
        Assert.Null(reply.originalStatueInfo);
        Assert.Equal((2, 2), (reply.evolutionStatueInfo.skillList[1].skillLevel, reply.evolutionStatueInfo.dtSkillList[1].skillLevel));
        Assert.Equal("4000_02", caller.Ask(new TeamInfoRequest()).teamList![0].teamOrder!.leaderStatue!.statueInfo!.statueId);
        // Neither the statue, now a 4000_02, nor the dust that is left allows it a second time.
        Assert.NotEqual(Status.E_OK, caller.Ask(new StatueEvolutionExecRequest { statueuId = statue.statueuId }).status);
    }

    /// <summary>
    /// An item that isn't listed counts as 0, so it makes no difference whether a used-up one is
    /// dropped or kept with a count of 0.
    /// </summary>
    static long Held(TreeListResponse tree, int itemId) => tree.itemList.Find(item => item.itemId == itemId)?.count ?? 0;
}
