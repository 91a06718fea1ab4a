/*
 * Sorts trophies into tabs by their day and counts what can be claimed in each, working on the
 * caller's list without changing it.
 */
using static Qov.TrophyUIController;

namespace Qov;

/// <summary>The trophies by tab. Those that can be claimed stand first; only the daily ones keep their order.</summary>
public sealed class TrophyTabs(List<TrophyInfo> trophies)
{
    public List<TrophyInfo> All => trophies;

    /// <summary>
    /// The range needs Mon to Sun to be consecutive values. A day that gives null appears in no tab
    /// and no count.
    /// </summary>
    public static TrophyToggleType? TabOf(TrophyInfo trophy) => trophy.day switch
    {
        TrophyDayType.All => TrophyToggleType.All,
        TrophyDayType.Limited => TrophyToggleType.Limited,
        >= TrophyDayType.Mon and <= TrophyDayType.Sun => TrophyToggleType.Daily,
        _ => null,
    };

    public List<TrophyInfo> Of(TrophyToggleType tab)
    {
        var own = trophies.Where(trophy => TabOf(trophy) == tab);
        // The sort is stable, so within claimable and other trophies the list's order remains.
        return [.. tab == TrophyToggleType.Daily ? own : own.OrderByDescending(static trophy => trophy.status == TrophyAchivement.Achived)];
    }

    public int Claimable(TrophyToggleType tab) =>
        trophies.Count(trophy => TabOf(trophy) == tab && trophy.status == TrophyAchivement.Achived);
}
