/*
 * Checks which buttons GashaPlayButton.Of makes from a gasha and the player's items. Each row of
 * Offers has a name, a gasha, a purse and the expected buttons as text. Most gashas are copies of
 * stones with a few values changed through With. The test turns the purse into items and the
 * buttons into text, so a row can be read and compared as one line.
 */
using static Qov.GashaListResponse;

namespace Qov.Tests.Gacha;

public class PlayButtonTests
{
    /// <summary>
    /// One draw costs 5 and ten cost 50. Item 7 is the ticket for a single draw, and there is none
    /// for ten. With an itemId of -1 the payType decides what is paid: the rows show item 10 for
    /// Free and item 0 for Compensation.
    /// </summary>
    static readonly GashaInfo stones = new()
    {
        payType = PayType.Free, itemId = -1, price = 5, priceMulti = 50, drowNumMulti = 10,
        ticketId = 7, ticketIdMulti = -1
    };

    static GashaInfo With(GashaInfo gasha, Action<GashaInfo> change)
    {
        // The copy goes through JSON because stones is shared by the rows. A change to the object
        // itself would show up in the others.
        var copy = Json.Read<GashaInfo>(Json.ToBytes(gasha));
        change(copy);
        return copy;
    }

    /// <summary>
    /// What is offered, by the words on the buttons: kind, number of draws, cost, item; in brackets when it can't be had.
    /// </summary>
    public static TheoryData<string, GashaInfo, string, string> Offers => new()
    {
        { "one or ten", stones, "10:60", "Normal 1 for 5 of 10, Normal 10 for 50 of 10" },
        { "a ticket comes first", stones, "7:1", "Ticket 1 for 1 of 7, Normal 10 for 50 of 10" },
        { "nobody pays while it is free", With(stones, static g => (g.freeDrawFlag, g.freeDrawRemainingNum) = (1, 1)), "",
            "Free 1 for 0 of 10, (Normal 1 for 5 of 10), Normal 10 for 50 of 10" },
        { "the free one is used up", With(stones, static g => g.freeDrawFlag = 1), "",
            "(Free 1 for 0 of 10), Normal 1 for 5 of 10, Normal 10 for 50 of 10" },
        { "a reduced one for paid stones", With(stones, static g =>
            (g.discountDrawFlag, g.discountDrawRemainingNum, g.discountDrawPrice) = (1, 1, 2)), "",
            "Discount 1 for 2 of 0, Normal 1 for 5 of 10, Normal 10 for 50 of 10" },
        { "the reduced ones are used up", With(stones, static g =>
            (g.payType, g.discountDrawFlag, g.discountDrawPrice, g.discountDrawNum) = (PayType.Hybrid, 1, 20, 10)), "",
            "(Discount 10 for 20 of 0), Normal 1 for 5 of 10, Normal 10 for 50 of 10" },
        { "paid stones only, with a free one beside", With(stones, static g => (g.payType, g.freeDrawFlag) = (PayType.Compensation, 1)),
            "", "(Free 1 for 0 of 0), Normal 1 for 5 of 0, Normal 10 for 50 of 0" },
        { "only the next step", With(stones, static g => (g.stepFlg, g.price) = (1, -1)), "7:1", "Normal 10 for 50 of 10" },
        { "a step with a gift", With(stones, static g => (g.stepFlg, g.price, g.stepBonusMulti) = (1, -1, 2)), "",
            "Normal 12 for 50 of 10" },
        { "points for three", With(stones, static g => (g.payType, g.itemId, g.price, g.priceMulti) = (PayType.Item, 5, 3, 30)), "5:10",
            "Normal 1 for 3 of 5, Normal 3 for 9 of 5" },
        { "points for one", With(stones, static g => (g.payType, g.itemId, g.price, g.priceMulti) = (PayType.Item, 5, 3, 30)), "5:5",
            "Normal 1 for 3 of 5" },
        { "nine left in the box", With(stones, static g => (g.boxFlag, g.boxRemain) = (1, 9)), "",
            "Normal 1 for 5 of 10, (Normal 10 for 50 of 10)" },
        { "an empty box", With(stones, static g => g.boxFlag = 1), "", "(Normal 1 for 5 of 10), (Normal 10 for 50 of 10)" },
    };

    /// <summary>
    /// Some rows need arithmetic. Points cost 3 each, so 10 points turn the ten into three draws
    /// for 9, and 5 points leave only the single one. A step bonus of 2 makes 10 + 2 = 12 draws for
    /// the same 50. Nine left in a box are enough for one but not for ten, so that button is in
    /// brackets.
    /// </summary>
    [Theory, MemberData(nameof(Offers))]
    public void EachButtonSaysWhatItCosts(string _, GashaInfo gasha, string purse, string expected)
    {
        // The purse is written as "item:count" with spaces between. An empty one gives no items,
        // since empty entries are dropped before int.Parse sees them. Item 5 is marked as points.
        List<ItemLongInfo> items = [.. purse.Split(' ', StringSplitOptions.RemoveEmptyEntries).Select(static text => text.Split(':'))
            .Select(static item =>
            new ItemLongInfo { itemId = int.Parse(item[0]), count = int.Parse(item[1]),
                type = item[0] == "5" ? ItemType.GASYA_POINT : ItemType.None })];
        // The "is var" pattern matches whatever the text is and just names it, so that it can be
        // written with or without brackets.
        Assert.Equal(expected, string.Join(", ", GashaPlayButton.Of(gasha, items).Select(static button =>
            $"{button.play} {button.draws} for {button.cost} of {button.itemId}" is var text && button.isEnabled ? text : $"({text})")));
    }
}
