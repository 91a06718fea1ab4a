using static Qov.EventRankingResultInfo;

namespace Qov.Server;

/// <summary>Some stages count how well they were fought. The best score stays with the player.</summary>
public static class Scores
{
    extension(Call call)
    {
        /// <summary>What the battle has come to, and the best one before it; neither where nothing is counted.</summary>
        public (EventRankingResultInfo? Before, EventRankingResultInfo? Now) Score(Stage stage, StageRecord record,
            EventRankingSendInfo? fought)
        {
            if (stage.eventPointSettingList.Count == 0 || fought is null)
                return default;
            var now = ScoreOf(stage, fought);
            var before = record.best
                ?? new() { eventDataList = now.eventDataList.ConvertAll(static row => new EventRankingData { mode = row.mode }) };
            if (record.best is null || now.point > record.best.point)
                record.best = now;
            return (before, now);
        }
    }

    static EventRankingResultInfo ScoreOf(Stage stage, EventRankingSendInfo fought)
    {
        var result = new EventRankingResultInfo();
        foreach (var rule in stage.eventPointSettingList)
        {
            (EventRankingMode mode, long data) = rule.type switch
            {
                DTBattlePointSettingType.Turn => (EventRankingMode.Turn, fought.turn),
                DTBattlePointSettingType.MaxDamage => (EventRankingMode.MaxDamage, fought.maxDamage),
                DTBattlePointSettingType.TotalDamage => (EventRankingMode.TotalDamage, fought.totalDamage),
                _ => (EventRankingMode.Point, (long)rule.max),
            };
            // Each turn that the limit leaves is worth as much as the others; damage counts as it is.
            long worth = mode == EventRankingMode.Turn ? rule.max - rule.max * data / Math.Max(1, stage.limitTurn) : data;
            result.point += (int)Math.Clamp(worth, rule.min, rule.max);
            result.eventDataList.Add(new() { mode = mode, data = data });
        }
        return result;
    }
}
