/*
 * Sells minds for money, and some of them for items as well. A sale is checked in full first and
 * carried out then, so a refusal changes nothing.
 */
using static Qov.ResponseParameterCode;

namespace Qov.Server;

/// <summary>What the player sells.</summary>
public static class SellRules
{
    public static SellResponse sell(SellRequest request, Call call)
    {
        var player = call.Player;
        var wanted = request.sellList.Where(static line => line.dataType == ServerDataType.Mind).Select(static line => line.dataId)
            .ToHashSet();
        var sold = player.minds.FindAll(mind => wanted.Contains(mind.uid));
        // FindAll meets each mind once, so unknown ids, repeated ids and lines that aren't minds
        // leave fewer minds than lines: ids 7, 7 and 9 find two for three lines, and the whole
        // sale is refused.
        if (sold.Count < request.sellList.Count
            || sold.Exists(mind => mind.protectedFlg > 0 || mind.storage > 0 || player.Carries(mind.uid)))
            return new() { status = Status.E_SELL_CAN_NOT };

        int paid = sold.Sum(mind => MindPrice.Of(mind.level, call.World.Minds[mind.mindId].sellVm));
        // Grouped by item: two minds that give 2 and 3 of the same one become a single gift of 5.
        var things = sold.Select(mind => call.World.Minds[mind.mindId]).Where(static mind => mind.sellGet > 0)
            .ToLookup(static mind => mind.sellGet, static mind => mind.sellRing);
        player.minds.RemoveAll(sold.Contains);
        player.money += paid;
        foreach (var thing in things)
            player.Give(thing.Key, thing.Sum());
        return new()
        {
            userInfo = call.UserInfo(),
            dataList = new() { mindList = call.Minds(), itemList = call.Items() },
            vm = paid,
            getItemList = [.. things.Select(thing => call.Item(thing.Key, thing.Sum()))],
            itemList = call.Items(),
        };
    }
}
