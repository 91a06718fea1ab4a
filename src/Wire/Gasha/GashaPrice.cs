namespace Qov;

/// <summary>What one press on a gacha costs and how many prizes it brings. The client shows it, the server takes it.</summary>
public readonly record struct GashaPrice(int itemId, long cost, int draws)
{
    /// <summary>Null when there is no such draw at present.</summary>
    /// <param name="items">What the player holds.</param>
    public static GashaPrice? Of(GashaListResponse.GashaInfo gasha, GashaPlayCountType count, GashaPlayType play,
        IReadOnlyList<ItemLongInfo> items)
    {
        bool isMulti = count == GashaPlayCountType.Multi;
        int perTicket = isMulti ? gasha.drowNumMulti : 1;
        GashaPrice? price = play switch
        {
            GashaPlayType.Free => gasha.freeDrawFlag > 0 && gasha.freeDrawRemainingNum > 0 ? new(gasha.PayItemId, 0, 1) : null,
            GashaPlayType.Discount => gasha.discountDrawFlag > 0 && gasha.discountDrawRemainingNum > 0
                ? new(PurseItem.PaidStones, gasha.discountDrawPrice, Math.Max(1, gasha.discountDrawNum)) : null,
            GashaPlayType.Ticket =>
                TicketOf(gasha, isMulti, items) is >= 0 and var ticket ? new(ticket, 1, perTicket) : null,
            _ when !isMulti => gasha.price >= 0 ? new(gasha.PayItemId, gasha.price, 1) : null,
            _ when gasha.priceMulti < 0 => null,
            _ when items.IsPoint(gasha.PayItemId) =>
                gasha.MostDraws(items) is > 0 and var draws ? new(gasha.PayItemId, draws * gasha.PriceOfEach, draws) : null,
            _ => new(gasha.PayItemId, gasha.priceMulti, gasha.MultiDraws),
        };
        return gasha.boxFlag == 1 && price?.draws > gasha.boxRemain ? null : price;
    }

    /// <summary>What is given for a draw by ticket; -1 if the player has none that counts here.</summary>
    public static int TicketOf(GashaListResponse.GashaInfo gasha, bool isMulti, IReadOnlyList<ItemLongInfo> items)
    {
        int ticket = isMulti ? gasha.ticketIdMulti : gasha.ticketId;
        if (ticket >= 0 && items.CountOf(ticket) > 0)
            return ticket;
        return gasha.payType == PayType.Item && items.Find(gasha.PayItemId)?.type == ItemType.GASYA_TICKET ? gasha.PayItemId : -1;
    }
}

public static class GashaPayment
{
    extension(IReadOnlyList<ItemLongInfo> items)
    {
        public ItemLongInfo? Find(int itemId) => items.FirstOrDefault(item => item.itemId == itemId);

        public long CountOf(int itemId) => items.Find(itemId)?.count ?? 0;

        /// <summary>Points buy as many draws as there are points for.</summary>
        public bool IsPoint(int itemId) => items.Find(itemId)?.type is ItemType.GASYA_POINT or ItemType.EVENT_POINT;

        /// <summary>What there is to pay with: stones from the shop count wherever stones do.</summary>
        public long PurseOf(int itemId) => items.CountOf(itemId) + (itemId == PurseItem.Stones ? items.CountOf(PurseItem.PaidStones) : 0);
    }

    extension(GashaListResponse.GashaInfo gasha)
    {
        public int PayItemId => gasha.payType switch
        {
            PayType.Free or PayType.Hybrid => PurseItem.Stones,
            PayType.Item => gasha.itemId,
            _ => PurseItem.PaidStones,
        };

        /// <summary>With those that a step gives on top.</summary>
        public int MultiDraws => gasha.drowNumMulti + (gasha.stepFlg == 1 ? gasha.stepBonusMulti : 0);

        public int PriceOfEach => gasha.drowNumMulti > 0 ? gasha.priceMulti / gasha.drowNumMulti : 0;

        /// <summary>As many draws as the points, the box and the offer allow.</summary>
        public int MostDraws(IReadOnlyList<ItemLongInfo> items)
        {
            long held = items.CountOf(gasha.PayItemId);
            long most = gasha.PriceOfEach > 0 ? held / gasha.PriceOfEach : 0;
            if (held >= gasha.priceMulti)
                most = gasha.drowNumMulti;
            return (int)(gasha.boxFlag == 1 ? Math.Min(most, gasha.boxRemain) : most);
        }

        public bool IsMind => gasha.gashaType is GashaType.Mind or GashaType.FreeMind or GashaType.EventMind;
        public bool IsStatue => gasha.gashaType is GashaType.Statue or GashaType.FreeStatue or GashaType.EventStatue;
    }
}
