/*
 * Checks paying without a server: each row pays once from the same purse and compares the answer
 * and all that is left. A price just met is paid, one more is refused and takes nothing.
 */
using Qov.Server;

namespace Qov.Tests.Server;

public sealed class PurseTests
{
    /// <summary>What is left of 5 stones from the shop, 10 others, 100 gold and 3 rings.</summary>
    [Theory]
    [InlineData(PayType.Free, PurseItem.Stones, 8, true, "5 2 100 3")] // what has cost nothing goes first
    [InlineData(PayType.Free, PurseItem.Stones, 15, true, "0 0 100 3")]
    [InlineData(PayType.Free, PurseItem.Stones, 16, false, "5 10 100 3")]
    [InlineData(PayType.Compensation, PurseItem.PaidStones, 5, true, "0 10 100 3")]
    [InlineData(PayType.Compensation, PurseItem.PaidStones, 6, false, "5 10 100 3")]
    [InlineData(PayType.Item, PurseItem.Gold, 100, true, "5 10 0 3")]
    [InlineData(PayType.Item, PurseItem.Gold, 101, false, "5 10 100 3")]
    [InlineData(PayType.Item, 31, 3, true, "5 10 100 0")]
    [InlineData(PayType.Item, 31, 4, false, "5 10 100 3")]
    public void APursePaysToItsLastCoin(PayType type, int item, int price, bool isPaid, string left)
    {
        var player = new Player { paidStones = 5, freeStones = 10, money = 100, items = [new() { itemId = 31, count = 3 }] };
        // The tuple is filled from left to right, so Pay has run before the text reads the purse.
        // For 8 stones the 10 free ones fall to 2 and the 5 paid ones stay.
        Assert.Equal((isPaid, left), (player.Pay(type, item, price),
            $"{player.paidStones} {player.freeStones} {player.money} {player.items[0].count}"));
    }
}
