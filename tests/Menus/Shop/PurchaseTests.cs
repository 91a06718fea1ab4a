/*
 * Tests what limits a purchase in the shop, first as plain computation on a hand-made offer and
 * buyer, then by requests to a test server that has to refuse by itself. Purchase builds the offer
 * for the first kind. Age, birthday and countdown get the present or the time left as an argument,
 * so their results don't hang on the clock. The server test is one sequence on one account: its
 * last sale relies on the refusals before it having cost nothing.
 */
using System.Globalization;
using Qov.Tests.Server;
using static Qov.ResponseParameterCode;

namespace Qov.Tests.Shop;

public sealed class PurchaseTests : EngineTest
{
    const int Chisels = 2001, Gold = 20;

    /// <summary>
    /// The buyer is the same in each case: 10 stones and 20 free ones, 98 minds with room for 100,
    /// 1000 of the item that pays and 7 of any other. A remaining of -1 means that the offer has no
    /// limit of its own.
    /// </summary>
    static ShopPurchase Purchase(string kind, PayType pay, int price, int remaining = -1, bool holdsMind = false) => new(
        new()
        {
            SaleType = kind, num = 5, payType = pay, payItemId = Gold, price = price, limitNum = remaining, remainNum = remaining,
            itemSetInfo = new() { itemList = [new() { itemId = Chisels }], mindList = holdsMind ? [new()] : [] },
        },
        new() { stoneNum = 10, stoneNumFree = 20, mindNum = 98, mindMax = 100 },
        static item => item == Gold ? 1000 : 7,
        new() { playerLimitMaxMind = 500 });

    /// <summary>How often goods can be bought at once, and why not once more.</summary>
    [Theory]
    [InlineData("NUMBER", PayType.Free, 4, -1, false, 7, "SHOP_0050_MESSAGE")]
    [InlineData("NUMBER", PayType.Compensation, 4, -1, false, 2, "SHOP_0050_MESSAGE")]
    [InlineData("number", PayType.Item, 300, -1, false, 3, "SHOP_0002_MESSAGE")]
    [InlineData("", PayType.Item, 1, 3, false, 3, "SHOP_0053_MESSAGE")]
    [InlineData("", PayType.Item, 1, -1, true, 2, "SHOP_0046_MESSAGE")]
    [InlineData("MIND_BOX", PayType.Free, 1, 9, false, 9, "SHOP_0053_MESSAGE")]
    public void GoodsHaveTheirLimits(string kind, PayType pay, int price, int remaining, bool holdsMind, int most, string reason)
    {
        // The smallest limit wins. At a price of 4, Free draws on all 30 stones and allows 7,
        // while Compensation draws on the 10 alone and allows 2. Goods that hold a mind stop at 2,
        // because 98 of 100 places are taken.
        var purchase = Purchase(kind, pay, price, remaining, holdsMind);
        // Both sides of the border are asked, so a limit that is off by one in either direction
        // fails.
        Assert.Equal((most, null, reason), (purchase.Most, purchase.Refusal(most), purchase.Refusal(most + 1)));
    }

    [Fact]
    public void NothingIsBoughtThatHasNoRoom()
    {
        Assert.Equal("SHOP_0046_MESSAGE", Purchase("", PayType.Item, 1, holdsMind: true).Refusal(3));
        // 81 times five on top of the room for 100 makes 505, over the player's limit of 500. The
        // price of 81 could be paid, so only the room can be the reason.
        Assert.Equal("SHOP_0004_MESSAGE", Purchase("MIND_BOX", PayType.Item, 1).Refusal(81));
        Assert.Equal("SHOP_0050_MESSAGE", Purchase("", PayType.Free, int.MaxValue).Refusal(999)); // no overflow makes it cheap
    }

    /// <summary>
    /// The birthday itself counts: 19 May still gives 15 and 5000, 20 May gives 16 and 20000.
    /// Somebody born on 29 February isn't a year older on the 28th. From 20 on null means no limit,
    /// and a birthday still to come gives 0, not a negative age.
    /// </summary>
    [Theory]
    [InlineData("2010-05-20", "2026-05-19", 15, 5000)]
    [InlineData("2010-05-20", "2026-05-20", 16, 20000)]
    [InlineData("2008-02-29", "2024-02-28", 15, 5000)]
    [InlineData("2006-05-20", "2026-05-20", 20, null)]
    [InlineData("2030-01-01", "2026-05-20", 0, 5000)]
    public void TheYoungHaveAMonthlyLimit(string birthday, string now, int age, int? limit)
    {
        int found = BuyerAge.Of(DateTime.Parse(birthday, CultureInfo.InvariantCulture), DateTime.Parse(now, CultureInfo.InvariantCulture));
        Assert.Equal((age, limit), (found, BuyerAge.MonthlyLimit(found)));
    }

    /// <summary>
    /// Today is 1 January 2030 here, so the 2nd is refused as not yet come. Days missing from the
    /// calendar, years before 1900 and empty fields give null as well.
    /// </summary>
    [Theory]
    [InlineData("2008", "2", "29", "2008-02-29")]
    [InlineData("2007", "2", "29", null)]
    [InlineData("1899", "12", "31", null)]
    [InlineData("2030", "1", "2", null)]
    [InlineData("", "1", "2", null)]
    public void ABirthdayIsADayThatHasBeen(string year, string month, string day, string? stored) =>
        Assert.Equal(stored, BirthdayCheckUIController.Read([year, month, day], new(2030, 1, 1)));

    /// <summary>
    /// Only the largest unit is shown, rounded down: a day and a half hour is 1 day, 3599 seconds
    /// are 59 minutes. Days stop at 999, and a sale that is over shows 0 instead of a negative
    /// count.
    /// </summary>
    [Theory]
    [InlineData(2000 * 86400, 999, "SHOP_0020_MESSAGE")]
    [InlineData(86400 + 1800, 1, "SHOP_0020_MESSAGE")]
    [InlineData(3599, 59, "SHOP_0022_MESSAGE")]
    [InlineData(0.5, 0, "SHOP_0024_MESSAGE")]
    [InlineData(-9000, 0, "SHOP_0024_MESSAGE")]
    public void ASaleCountsDown(double seconds, int count, string unit) =>
        Assert.Equal((count, unit), ShopGoodsTime.GetTimeLeft(TimeSpan.FromSeconds(seconds)));

    /// <summary>The server looks for itself: what would be lost isn't sold, and nothing is taken for it.</summary>
    [Fact]
    public void TheServerSellsNothingThatWouldBeLost()
    {
        using var server = new TestServer();
        var caller = new Caller(server).Begin();
        Status Buy(int shop, int goods, int count = 1) =>
            caller.Ask(new ShopBuyRequest { shopId = shop, goodsId = goods, count = count }).status;

        Assert.Equal(Status.E_STAMINAPT_FULL, Buy(3, 1));
        Assert.Equal(Status.E_SHOP_LIMIT_OVER, Buy(2, 2, 11));
        Assert.Equal(Status.E_SHOP_LIMIT_OVER, Buy(2, 1, int.MaxValue));
        // 999 passes the limit on the count, so the price decides: at five stones each, as the
        // sale below shows, they cost 4995, and the account has 50.
        Assert.Equal(Status.E_SHOP_COST_LACK, Buy(2, 1, 999));
        Assert.Equal(50, caller.Ask(new UserInfoRequest()).userInfo!.GetStoneNum());
        Assert.Equal(Status.E_OK, Buy(2, 1, 2));
        Assert.Equal(40, caller.Ask(new UserInfoRequest()).userInfo!.GetStoneNum());
    }
}
