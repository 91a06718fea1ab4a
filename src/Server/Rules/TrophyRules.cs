/*
 * Lists the game's trophies with the player's progress and pays out their rewards. Progress isn't
 * stored per trophy: CountOf sums the player's counters that fit its name, taken from the list for
 * its span, and StatusOf compares the sum with the trophy's param. Claim gives the rewards and
 * leaves a mark among the counters, by which StatusOf knows them as taken. Both claiming answers
 * call Claim before Trophies, so that the list they send already shows the result.
 */
namespace Qov.Server;

/// <summary>The game's tasks.</summary>
public static class TrophyRules
{
    public static TrophyListResponse trophy_list(TrophyListRequest request, Call call) => new() { trophyList = Trophies(call) };

    /// <summary>Without a reward to claim there is none in the answer.</summary>
    public static TrophyResultGetResponse trophy_result_get(TrophyResultGetRequest request, Call call) => new()
    {
        itemSetInfo = Claim(call, trophy => trophy.achievementId == request.achievementId).FirstOrDefault(),
        trophyList = Trophies(call),
    };

    public static GetAllTrophyResponse get_all_trophy_result(GetAllTrophyResult request, Call call) =>
        new() { itemSetList = Claim(call, static _ => true), trophyList = Trophies(call) };

    public static int Claimable(Call call) => call.World.Trophies.Count(trophy => StatusOf(trophy, call) == TrophyAchivement.Achived);

    /// <summary>By groups; what was taken already stands last.</summary>
    static List<TrophyInfo> Trophies(Call call) => [.. call.World.Trophies.Select(trophy =>
    {
        var info = trophy.Copy<TrophyInfo>();
        // The end is the midnight after the span: for a day the next one, for a month the first of
        // the next. On 17 May, 16 days back is 1 May, and a month on is 1 June.
        var today = call.Now.Date;
        (info.day, info.acEnd) = trophy.span switch
        {
            TrophySpan.Day => (DayOf(today), ServerDate.Text(today.AddDays(1))),
            TrophySpan.Month => (TrophyDayType.Limited, ServerDate.Text(today.AddDays(1 - today.Day).AddMonths(1))),
            _ => (TrophyDayType.All, ServerDate.NeverText),
        };
        info.count = CountOf(trophy, call);
        info.status = StatusOf(trophy, call);
        info.itemSetInfo = call.ItemSet(trophy.gives);
        return info;
    }).OrderBy(static trophy => trophy.status == TrophyAchivement.AchivedRecieved)
        .ThenBy(static trophy => trophy.achievementGroupNo).ThenBy(static trophy => trophy.achievementOrder)];

    /// <summary>
    /// .NET counts Sunday as 0 and Monday to Saturday as 1 to 6, so Sunday needs its own case while
    /// the others are cast by number.
    /// </summary>
    static TrophyDayType DayOf(DateTime today) => today.DayOfWeek == DayOfWeek.Sunday ? TrophyDayType.Sun : (TrophyDayType)today.DayOfWeek;

    /// <summary>
    /// The space keeps whole words apart: "stage" takes in "stage 12" but not "stages". Without a
    /// fitting counter the sum is 0.
    /// </summary>
    static int CountOf(Trophy trophy, Call call) => Counters(trophy, call)
        .Where(counter => counter.name == trophy.counts || counter.name.StartsWith(trophy.counts + " ", StringComparison.Ordinal))
        .Sum(static counter => counter.count);

    /// <summary>
    /// The mark is looked for first, since the count still reaches the goal after the reward was
    /// taken.
    /// </summary>
    static TrophyAchivement StatusOf(Trophy trophy, Call call)
    {
        if (Counters(trophy, call).Any(counter => counter.name == MarkOf(trophy)))
            return TrophyAchivement.AchivedRecieved;
        return CountOf(trophy, call) >= trophy.param ? TrophyAchivement.Achived : TrophyAchivement.NotAchieved;
    }

    static List<Counter> Counters(Trophy trophy, Call call) => trophy.span switch
    {
        TrophySpan.Day => call.Player.today,
        TrophySpan.Month => call.Player.thisMonth,
        _ => call.Player.counters,
    };

    /// <summary>Counts its reward as taken; a trophy that begins anew forgets that with the rest.</summary>
    static string MarkOf(Trophy trophy) => $"trophy {trophy.achievementId}";

    static List<ItemSetInfo> Claim(Call call, Func<Trophy, bool> which)
    {
        List<ItemSetInfo> got = [];
        // The filter runs lazily, so each trophy is tested only after those before it have been
        // paid and marked.
        foreach (var trophy in call.World.Trophies.Where(trophy => which(trophy) && StatusOf(trophy, call) == TrophyAchivement.Achived))
        {
            trophy.gives.ForEach(call.Player.Give);
            call.Player.Count(MarkOf(trophy));
            got.Add(call.ItemSet(trophy.gives));
        }
        return got;
    }
}
