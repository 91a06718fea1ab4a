/*
 * Offers the draws and carries them out. A play picks its gasha from Offers, prices it on the
 * player's own Offer, checks the room for minds, pays, and then runs Draw and Take once for each
 * draw, Draw choosing the prize and Take handing it over and adding it to the reply. What the
 * player has done lives in named counters, which decide the free plays left today, the next step
 * of a step-up, the first-draw bonus and what is left in a box. The names of these counters must
 * therefore be the same wherever they are written and read.
 */
using static Qov.ResponseParameterCode;

namespace Qov.Server;

/// <summary>"/gasha/": what can be drawn, and the draw. What lies in each, and how often it comes, stands in the tables.</summary>
public static class GashaRules
{
    public static GashaListResponse gasha_list(GashaListRequest request, Call call) => new()
    {
        gashaList = [.. Offers(call).Select(gasha => Offer(gasha, call))],
        itemList = call.ItemsLong(),
        userInfo = call.UserInfo(),
        frenzyTextId = FreeToday(call) is null ? "" : "GASHA_FreeTonight",
    };

    public static GashaPlayResponse gasha_play(GashPlayRequest request, Call call)
    {
        var player = call.Player;
        // Offers leaves out what is over and also the steps that aren't the player's next, so a
        // play of a stale step ends here.
        if (Offers(call).FirstOrDefault(gasha => gasha.gashaId == request.gashaId) is not { } gasha)
            return new() { status = Status.E_TIME_OUT };
        var purse = call.ItemsLong();
        // Priced on the Offer, not on the table's gasha, because only the Offer knows how many
        // free and discount plays are left today.
        if (GashaPrice.Of(Offer(gasha, call), request.countType, request.playType, purse) is not { } price)
            return new() { status = Missing(request.playType) };
        // Each draw needs a place: with 95 of 100 minds, five draws pass and ten are refused.
        // Checked before paying, so that a refusal costs nothing.
        if (gasha.IsMind && player.MindNum + price.draws > player.mindMax)
            return new() { status = Status.E_MIND_ADD_LIMIT };
        var pays = price.itemId switch
        {
            PurseItem.PaidStones => PayType.Compensation,
            PurseItem.Stones => PayType.Free,
            _ => PayType.Item,
        };
        // The last step that can refuse; the prizes are drawn only once the price is paid.
        if (!player.Pay(pays, price.itemId, (int)price.cost))
            return new() { status = LackOf(pays) };

        var reply = new GashaPlayResponse();
        // A single draw is the first but never the last, so leastRare doesn't hold for it. Of ten
        // draws the one with i at 9 is the last.
        for (int i = 0; i < price.draws; i++)
            Take(Draw(gasha, call, i == 0, i > 0 && i == price.draws - 1), gasha, reply, call);
        // Counted after the draws, because Draw takes a count of 0 for this gasha as the sign of a
        // first play. The name with the playType is the one that Remaining looks up.
        player.Count("summons", price.draws);
        player.Count($"gasha {gasha.gashaId}");
        player.Count($"gasha {gasha.gashaId} {request.playType}");
        if (gasha.stepFlg == 1)
            player.Count(StepsOf(gasha));
        reply.userInfo = call.UserInfo();
        return reply;
    }

    static Status LackOf(PayType pays) => pays switch
    {
        PayType.Compensation => Status.E_PAID_STONE_LACK,
        PayType.Free => Status.E_STONE_LACK,
        _ => Status.E_ITEM_LACK,
    };

    // What is offered

    /// <summary>The mark on a banner that says "once a day for free".</summary>
    const int freeMark = 1;

    /// <summary>What can be drawn from now; of a step-up only the player's next step.</summary>
    static IEnumerable<Gasha> Offers(Call call) => call.World.Gashas.Where(gasha =>
        ServerDate.Parse(gasha.start) <= call.Now && !ServerDate.HasEnded(gasha.end, call.Now)
        && (gasha.stepFlg != 1 || gasha.stepCount == NextStep(gasha, call)));

    /// <summary>After the last one they begin anew.</summary>
    static int NextStep(Gasha gasha, Call call) =>
        call.Player.CountOf(StepsOf(gasha)) % call.World.Gashas.Count(step => step.stepGroup == gasha.stepGroup) + 1;

    /// <summary>
    /// One counter for the whole group. With three steps, counts of 0, 1 and 2 lead NextStep to
    /// steps 1, 2 and 3, and a count of 3 to step 1 again.
    /// </summary>
    static string StepsOf(Gasha gasha) => $"gasha steps {gasha.stepGroup}";

    /// <summary>As this player finds it today.</summary>
    static GashaListResponse.GashaInfo Offer(Gasha gasha, Call call)
    {
        // The player's figures go into the copy, as the table's gasha serves all players.
        var offer = gasha.Copy<GashaListResponse.GashaInfo>();
        if (offer.end == "") // comes back each month
            offer.end = ServerDate.Text(new DateTime(call.Now.Year, call.Now.Month, 1).AddMonths(1));
        offer.freeDrawRemainingNum = Remaining(gasha.freeDrawLimitNum, GashaPlayType.Free);
        offer.discountDrawRemainingNum = Remaining(gasha.discountDrawLimitNum, GashaPlayType.Discount);
        // Only the daily mark is taken off; any other icon stays.
        if (gasha is { freeDrawFlag: > 0, gashaIcon: freeMark } && offer.freeDrawRemainingNum == 0)
            offer.gashaIcon = 0; // used up for today
        if (gasha.boxFlag == 1)
        {
            offer.boxRemain = Prizes(gasha, call).Sum(prize => LeftOf(prize, call));
            offer.boxResetEnable = CanReset(gasha, call) ? 1 : 2;
        }
        // Prizes that this player can't get yet aren't shown; the others come in reverse order of
        // the table.
        var featured = Prizes(gasha, call).Where(prize => prize.isFeatured && IsThere(prize, call)).Reverse();
        offer.gashaAppealInfo = [.. featured.Select(prize => new GashaListResponse.GashaAppealInfoData
        {
            dataType = prize.gives.dataType == ServerDataType.Mind ? GashaAppealDataType.Mind : GashaAppealDataType.Statue,
            dataInfo = Info(prize.gives, call),
        })];
        return offer;

        // Reads today's counter, which is missing before the first play and then counts as 0. A
        // limit of 1 with one play leaves 0, and the result never falls below that.
        int Remaining(int limit, GashaPlayType play) =>
            Math.Max(0, limit - (call.Player.today.Find(counter => counter.name == $"gasha {gasha.gashaId} {play}")?.count ?? 0));
    }

    /// <summary>The summoning that the player still has for nothing today.</summary>
    public static int? FreeToday(Call call) => Offers(call).Select(gasha => Offer(gasha, call))
        .FirstOrDefault(static offer => offer is { freeDrawFlag: > 0, freeDrawRemainingNum: > 0 })?.gashaId;

    static Status Missing(GashaPlayType play) => play switch
    {
        GashaPlayType.Free => Status.E_GASHA_REMAIN_FREE_EMPTY,
        GashaPlayType.Discount => Status.E_GASHA_REMAIN_DISCOUNT_EMPTY,
        GashaPlayType.Ticket => Status.E_ITEM_LACK,
        _ => Status.E_TIME_OUT, // the offer has changed
    };

    // The draw

    internal static IEnumerable<GashaPrize> Prizes(Gasha gasha, Call call) =>
        call.World.GashaPrizes.Where(prize => prize.gashaId == (gasha.stepFlg == 1 ? gasha.stepGroup : gasha.gashaId));

    /// <summary>
    /// A prize without a stage is there for everyone. The statue is compared by figure and not by
    /// id, so another form of the same figure is enough.
    /// </summary>
    static bool IsThere(GashaPrize prize, Call call) => prize.after == "" || call.IsCleared(prize.after)
        || call.Player.statues.Exists(statue => BaseStatueInfo.IsSameFigure(statue.statueId, prize.gives.dataId));

    /// <summary>In place of whoever isn't there yet comes another one of as many stars: the page of chances is true for all.</summary>
    static GashaPrize Draw(Gasha gasha, Call call, bool isFirst, bool isLast)
    {
        var prizes = Prizes(gasha, call).ToList();
        // Still 0 during all draws of the first play, so isFirst is needed to limit this to one of
        // them.
        if (isFirst && gasha.firstIsNew && call.Player.CountOf($"gasha {gasha.gashaId}") == 0)
            Keep(prize => !call.Player.statues.Exists(statue => statue.statueId == prize.gives.dataId));
        if (isLast)
            Keep(prize => RareOf(prize.gives, call) >= gasha.leastRare);

        // Drawn among all prizes, even those not there yet, so that each rarity keeps its chance.
        // Only then is one that isn't there replaced by another as rare; if none of that rarity
        // can be had, Keep changes nothing and any prize that is there may come.
        var drawn = Pick();
        if (IsThere(drawn, call))
            return drawn;
        prizes.RemoveAll(prize => !IsThere(prize, call));
        Keep(prize => RareOf(prize.gives, call) == RareOf(drawn.gives, call));
        return Pick();

        GashaPrize Pick()
        {
            // Walks through the weights until the number is used up: with weights 5, 3 and 2, a 6
            // becomes 1 after the first and -2 after the second, which is taken. A weight of 0 is
            // never hit.
            int at = call.World.Dice.Below(prizes.Sum(Weight));
            return prizes.First(prize => (at -= Weight(prize)) < 0);
        }

        // In a box the weight is what is left of the prize. Take counts each one at once, so the
        // next draw of the same play already sees fewer.
        int Weight(GashaPrize prize) => gasha.boxFlag == 1 ? LeftOf(prize, call) : prize.weight;

        void Keep(Predicate<GashaPrize> wanted)
        {
            // A wish is dropped if it would leave nothing that can be drawn. A player who has all
            // the statues thus still gets a first draw, only without a new one.
            if (prizes.FindAll(wanted) is var kept && kept.Where(prize => IsThere(prize, call)).Sum(Weight) > 0)
                prizes = kept;
        }
    }

    static void Take(GashaPrize prize, Gasha gasha, GashaPlayResponse reply, Call call)
    {
        var (player, gives) = (call.Player, prize.gives);
        player.Count(CounterOf(prize));
        var result = new GashaPlayResponse.GashaResult { dataType = gives.dataType, level = 1 };
        if (gives.dataType == ServerDataType.Statue && player.statues.Find(statue => statue.statueId == gives.dataId) is { } owned)
        {
            // Must come before Give, to show the statue as it was. One drawn several times in a
            // play is noted only the first time.
            if (!reply.originalStatueInfo.Exists(statue => statue.statueuId == owned.uid))
                reply.originalStatueInfo.Add(call.Statue(owned));
            player.Give(gives);
            result.datauId = owned.uid;
            result.dataInfo = new() { statueInfo = call.Statue(owned) };
            foreach (var gift in gasha.twinBrings)
            {
                player.Give(gift.ItemId, gift.Count);
                result.itemInfo.Add(call.Item(gift.ItemId, gift.Count));
            }
        }
        else
        {
            // Looked up before Give, after which the mind would be found in any case.
            result.newFlg = player.minds.Exists(mind => mind.mindId == gives.dataId) ? 0 : 1;
            player.Give(gives);
            // Relies on Give putting the new mind or statue at the end of its list and its uid
            // into lastUid.
            result.datauId = player.lastUid;
            result.dataInfo = gives.dataType == ServerDataType.Mind
                ? new() { mindInfo = call.Mind(player.minds[^1]) }
                : new() { statueInfo = call.Statue(player.statues[^1]) };
        }
        // Sent for twins as well: a fresh statue made only for the reply, under the uid of the one
        // owned.
        if (gives.dataType == ServerDataType.Statue)
            reply.Lv1StatueMasterInfo.Add(call.Statue(new OwnedStatue { uid = result.datauId, statueId = gives.dataId }));
        result.effectInfo = GashaStaging.Choose(gives.dataType, RareOf(gives, call), call.World.Dice);
        reply.getResultList.Add(result);
    }

    static GashaDataInfo Info(Reward gives, Call call) => gives.dataType == ServerDataType.Mind
        ? new() { mindInfo = call.Mind(new OwnedMind { mindId = gives.dataId }) }
        : new() { statueInfo = call.Statue(new OwnedStatue { statueId = gives.dataId }) };

    internal static int RareOf(Reward gives, Call call) => RareOf(gives, call.World);

    /// <summary>
    /// Whatever isn't a mind is looked up among the statues.
    /// </summary>
    internal static int RareOf(Reward gives, World world) =>
        gives.dataType == ServerDataType.Mind ? world.Minds[gives.dataId].rare : world.Statues[gives.dataId].rare;

    // Boxes

    static string CounterOf(GashaPrize prize) => $"gasha prize {prize.gashaId} {prize.gives.dataId}";

    /// <summary>Counts on over all boxes; what was there at the last refill is taken off.</summary>
    static int LeftOf(GashaPrize prize, Call call) =>
        prize.weight - call.Player.CountOf(CounterOf(prize)) + call.Player.CountOf(CounterOf(prize) + " refilled");

    /// <summary>A box can be filled again once the best of it is out.</summary>
    static bool CanReset(Gasha gasha, Call call)
    {
        // Only the rarest prizes must be gone; lesser ones may be left. Max throws on an empty
        // list, so a box needs at least one prize.
        var prizes = Prizes(gasha, call).ToList();
        int best = prizes.Max(prize => RareOf(prize.gives, call));
        return prizes.Where(prize => RareOf(prize.gives, call) == best).All(prize => LeftOf(prize, call) == 0);
    }

    public static ResetBoxGashaResponse reset_box_gasha(ResetBoxGashaRequest request, Call call)
    {
        if (Offers(call).FirstOrDefault(gasha => gasha.gashaId == request.gashaId) is not { boxFlag: 1 } gasha || !CanReset(gasha, call))
            return new() { status = Status.E_TIME_OUT };
        // Adds what is missing to the refill counter instead of clearing the draws. With a weight
        // of 10 and 7 drawn, 3 are left; 7 is added, and LeftOf gives 10 - 7 + 7 = 10.
        foreach (var prize in Prizes(gasha, call))
            call.Player.Count(CounterOf(prize) + " refilled", prize.weight - LeftOf(prize, call));
        // After the refill each prize is back at its full weight, so the weights alone give the
        // sum.
        return new() { remain = Prizes(gasha, call).Sum(static prize => prize.weight) };
    }

    /// <summary>
    /// Looks among all gashas, not just those on offer now; an unknown id gets an empty page.
    /// </summary>
    public static GetBoxGashaResponse get_box_gasha(GetBoxGashaRequest request, Call call) => new()
    {
        html = call.World.Gashas.FirstOrDefault(gasha => gasha.gashaId == request.gashaId) is { } gasha
            ? GashaPages.Box(Prizes(gasha, call).Select(prize => (RareOf(prize.gives, call), LeftOf(prize, call), prize.weight))) : "",
    };

    /// <summary>
    /// Lists every gasha of the table, whatever its dates or step.
    /// </summary>
    public static GashaDetailResponse gasha_detail(GashaDetailRequest request, Call call) => new()
    {
        gashaList = [.. call.World.Gashas.Select(static gasha => new GashaDetailResponse.GashaInfo
        {
            gashaId = gasha.gashaId,
            start = gasha.start,
            end = gasha.end,
            gashaDetailUrl = gasha.gashaDetailUrl,
        })],
    };
}
