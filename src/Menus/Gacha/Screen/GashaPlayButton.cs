namespace Qov;

/// <summary>What a play button stands for.</summary>
public enum GashaPlayButtonType
{
    /// <summary>Once and many times for stones.</summary>
    Type001, Type002,

    /// <summary>The same for paid stones, and reduced draws.</summary>
    Type003, Type004,

    /// <summary>For points.</summary>
    Type005, Type006,

    /// <summary>For a ticket.</summary>
    Type007, Type008,

    /// <summary>For any other item.</summary>
    Type009, Type010,

    /// <summary>For nothing.</summary>
    Type099,

    /// <summary>The next step of a step-up, for stones or paid stones.</summary>
    Type011, Type012,
}

/// <summary>A button that a gacha offers: what it says, and what a press asks the server for.</summary>
public readonly record struct GashaPlayButton(
    GashaPlayButtonType type, GashaPlayCountType count, GashaPlayType play, int itemId, long cost, int draws, bool isEnabled)
{
    /// <summary>So much more it takes to pay for it.</summary>
    public long Lack(IReadOnlyList<ItemLongInfo> items) => isEnabled ? Math.Max(0, cost - items.PurseOf(itemId)) : 0;

    /// <summary>What there is to know about it before a press: the step that it is, what is left for today, the tickets at hand.</summary>
    public string MarkFor(GashaListResponse.GashaInfo gasha, IReadOnlyList<ItemLongInfo> items)
    {
        var texts = TextManager.Instance;
        return type switch
        {
            GashaPlayButtonType.Type011 or GashaPlayButtonType.Type012 when gasha.stepBonusMulti > 0 =>
                texts.GetStringFormat("GASHA_MarkStepBonus", gasha.stepCount, gasha.stepBonusMulti),
            GashaPlayButtonType.Type011 or GashaPlayButtonType.Type012 => texts.GetStringFormat("GASHA_MarkStep", gasha.stepCount),
            _ when !isEnabled && GashaPrice.Of(gasha, count, play, items) is not null => texts.GetString("GASHA_MarkFreeFirst"),
            GashaPlayButtonType.Type007 or GashaPlayButtonType.Type008 => texts.GetStringFormat("GASHA_MarkTickets", items.CountOf(itemId)),
            _ when play == GashaPlayType.Discount && !isEnabled => texts.GetString("GASHA_FreeTomorrow"),
            _ when play == GashaPlayType.Discount => TimesADay(gasha.discountDrawLimitNum),
            _ when play == GashaPlayType.Free => TimesADay(gasha.freeDrawLimitNum),
            _ when Lack(items) is > 0 and var lack => texts.GetStringFormat("GASHA_MarkLack", lack),
            _ => "",
        };

        string TimesADay(int times) =>
            times > 1 ? texts.GetStringFormat("GASHA_MarkTimesADay", times) : texts.GetString("GASHA_MarkOnceADay");
    }

    /// <summary>From left to right, three at the most.</summary>
    /// <param name="items">What the player holds.</param>
    public static List<GashaPlayButton> Of(GashaListResponse.GashaInfo gasha, IReadOnlyList<ItemLongInfo> items)
    {
        if (gasha.stepFlg == 1)
        {
            var step = gasha.payType == PayType.Compensation ? GashaPlayButtonType.Type012 : GashaPlayButtonType.Type011;
            return [Make(step, GashaPlayCountType.Multi, GashaPlayType.Normal)];
        }

        List<GashaPlayButton> buttons = [];
        GashaPlayButtonType one = gasha.payType switch
        {
            PayType.Compensation => GashaPlayButtonType.Type003,
            PayType.Free or PayType.Hybrid => GashaPlayButtonType.Type001,
            _ when items.IsPoint(gasha.itemId) => GashaPlayButtonType.Type005,
            _ when items.Find(gasha.itemId)?.type == ItemType.GASYA_TICKET => GashaPlayButtonType.Type007,
            _ => GashaPlayButtonType.Type009,
        };
        bool hasOne = gasha.price >= 0;
        bool hasMulti = gasha.priceMulti >= 0 && (one != GashaPlayButtonType.Type005 || gasha.MostDraws(items) > 1);

        bool isReduced = gasha.discountDrawFlag > 0 && (gasha.payType is PayType.Free or PayType.Hybrid || !hasOne || !hasMulti);
        if (isReduced && gasha.discountDrawNum > 1)
            buttons.Add(Make(GashaPlayButtonType.Type004, GashaPlayCountType.Multi, GashaPlayType.Discount));
        else if (isReduced)
            buttons.Add(Make(GashaPlayButtonType.Type003, GashaPlayCountType.One, GashaPlayType.Discount));
        else if (gasha.freeDrawFlag > 0)
            buttons.Add(Make(GashaPlayButtonType.Type099, GashaPlayCountType.One, GashaPlayType.Free));
        bool isFree = buttons is [{ play: GashaPlayType.Free, isEnabled: true }];

        // A ticket comes before everything that costs more, and nobody pays for what he gets for nothing.
        AddDraw(hasOne, GashaPlayCountType.One, gasha.ticketId, one, !isFree);
        AddDraw(hasMulti, GashaPlayCountType.Multi, gasha.ticketIdMulti, one + 1, true);
        return buttons;

        void AddDraw(bool exists, GashaPlayCountType count, int ticket, GashaPlayButtonType type, bool isFreeToPress)
        {
            bool hasTicket = ticket >= 0 && items.CountOf(ticket) > 0;
            if (!exists && !hasTicket)
                return;
            bool isTicket = hasTicket || one == GashaPlayButtonType.Type007;
            if (isTicket)
                type = count == GashaPlayCountType.One ? GashaPlayButtonType.Type007 : GashaPlayButtonType.Type008;
            var button = Make(type, count, isTicket ? GashaPlayType.Ticket : GashaPlayType.Normal);
            buttons.Add(button with { isEnabled = button.isEnabled && isFreeToPress });
        }

        GashaPlayButton Make(GashaPlayButtonType type, GashaPlayCountType count, GashaPlayType play)
        {
            var price = GashaPrice.Of(gasha, count, play, items);
            bool isMulti = count == GashaPlayCountType.Multi;
            var (itemId, cost, draws) = price ?? play switch // what it would cost, if it could be had
            {
                GashaPlayType.Free => new(gasha.PayItemId, 0, 1),
                GashaPlayType.Discount => new(PurseItem.PaidStones, gasha.discountDrawPrice, Math.Max(1, gasha.discountDrawNum)),
                GashaPlayType.Ticket => new(GashaPrice.TicketOf(gasha, isMulti, items), 1, isMulti ? gasha.drowNumMulti : 1),
                _ => new(gasha.PayItemId, isMulti ? gasha.priceMulti : gasha.price, isMulti ? gasha.MultiDraws : 1),
            };
            return new(type, count, play, itemId, cost, draws, price is not null);
        }
    }
}
