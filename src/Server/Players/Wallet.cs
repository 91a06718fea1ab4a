/*
 * Changes what a player holds, on the Player object alone; saving is left to the caller. Rewards
 * other than statues and minds end in the Give that takes an item id, which keeps stones and gold
 * in fields and the rest in the item list, and Pay takes from the same places. Counters stand in
 * three lists: for good, for today and for this month. Count raises all three, and Visit empties
 * the last two when their time is over, so it has to run before anything is counted on a new day.
 */
using System.Globalization;

namespace Qov.Server;

/// <summary>What the player gets and pays.</summary>
public static class Wallet
{
    extension(Player player)
    {
        // Statues and minds draw from this one sequence, so a uid given here never stands for one
        // of each.
        public int NewUid() => ++player.lastUid;

        // Only the item list is searched, and Give puts no stones or gold there; no entry means 0.
        public int CountOf(int itemId) => player.items.Find(held => held.itemId == itemId)?.count ?? 0;

        public int CountOf(string counter) => player.counters.Find(known => known.name == counter)?.count ?? 0;

        public int CountThisMonth(string counter) => player.thisMonth.Find(known => known.name == counter)?.count ?? 0;

        public void Count(string counter, int more = 1)
        {
            foreach (var counters in (List<Counter>[])[player.counters, player.today, player.thisMonth])
                Add(counters, counter, more);
        }

        /// <summary>For what is a choice rather than a count: how the player sorts a list.</summary>
        public void SetCount(string counter, int value) => Add(player.counters, counter, value - player.CountOf(counter));

        /// <summary>On a new day its own counts begin anew, in a new month also the month's.</summary>
        public void Visit(DateTime now)
        {
            // Only the first visit of a day gets past this. Until a player comes back his month's
            // list is out of date, which is why event points of others are checked against
            // lastLogin.
            if (player.lastLogin.Date == now.Date)
                return;
            player.today.Clear();
            // The year is compared as well, or somebody who returns after exactly a year would
            // keep his old counts.
            if ((player.lastLogin.Year, player.lastLogin.Month) != (now.Year, now.Month))
                player.thisMonth.Clear();
            player.lastLogin = now;
            // Counted after the clearing, so that this login is the first entry of the new day.
            player.Count("logins");
        }

        /// <summary>A statue that the player has already becomes part of the one that he has.</summary>
        public void Give(Reward reward)
        {
            switch (reward.dataType)
            {
                // This case must stand before the plain one, which would add a second copy of the
                // statue. The reward's count plays no part for statues.
                case ServerDataType.Statue when player.statues.Find(statue => statue.statueId == reward.dataId) is { } owned:
                    owned.convergence++;
                    break;
                case ServerDataType.Statue:
                    player.statues.Add(new() { uid = player.NewUid(), statueId = reward.dataId, newFlg = 1 });
                    break;
                case ServerDataType.Mind:
                    for (int i = 0; i < reward.count; i++)
                        player.minds.Add(new() { uid = player.NewUid(), mindId = reward.dataId, newFlg = 1 });
                    break;
                default:
                    // For the remaining types dataId has to be a whole number in text; anything
                    // else throws.
                    player.Give(int.Parse(reward.dataId, CultureInfo.InvariantCulture), reward.count);
                    break;
            }
        }

        public void Give(int itemId, int count)
        {
            // The count may be negative: Pay takes items this way, once it has seen that there are
            // enough.
            switch (itemId)
            {
                case PurseItem.PaidStones: player.paidStones += count; break;
                case PurseItem.Stones: player.freeStones += count; break;
                case PurseItem.Gold: player.money += count; break;
                default:
                    if (player.items.Find(held => held.itemId == itemId) is { } held)
                        held.count += count;
                    else
                        player.items.Add(new() { itemId = itemId, count = count });
                    break;
            }
        }

        /// <summary>False, and nothing is taken, when it isn't enough.</summary>
        public bool Pay(PayType type, int itemId, int price)
        {
            // Each guard checks the balance, so a price that can't be met falls to the default
            // before anything has changed.
            switch (type)
            {
                case PayType.Compensation when player.paidStones >= price:
                    player.paidStones -= price;
                    return true;
                case PayType.Free when player.paidStones + player.freeStones >= price:
                    // Free stones go first: with 30 free and 50 paid, a price of 45 takes all 30
                    // and then 15 paid ones.
                    int free = Math.Min(player.freeStones, price);
                    player.freeStones -= free;
                    player.paidStones -= price - free;
                    return true;
                case PayType.Item when itemId == PurseItem.Gold && player.money >= price:
                    player.money -= price;
                    return true;
                case PayType.Item when itemId != PurseItem.Gold && player.CountOf(itemId) >= price:
                    player.Give(itemId, -price);
                    return true;
                default:
                    return false;
            }
        }
    }

    /// <summary>
    /// The first count of a name creates its entry with that amount, so no counter has to be set up
    /// beforehand.
    /// </summary>
    static void Add(List<Counter> counters, string name, int more)
    {
        if (counters.Find(known => known.name == name) is { } known)
            known.count += more;
        else
            counters.Add(new() { name = name, count = more });
    }
}
