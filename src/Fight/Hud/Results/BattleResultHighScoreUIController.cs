using static Qov.EventRankingResultInfo;

namespace Qov;

/// <summary>What a battle of a ranking has come to, beside the best one before it.</summary>
public partial class BattleResultHighScoreUIController : BattleResultPanel
{
    /// <summary>One kind of score: the old one and the new one.</summary>
    [Authored]
    public partial class ScoreRow
    {
        public SceneObject rootObject = null!;
        public BaseTextBox titleText = null!, oldText = null!, currentText = null!;
    }

    const string NoScore = "-";

    [Authored] BaseTextBox oldHighScoreText, currentHighScoreText;
    [Authored] SceneObject newRecord;
    [Authored] List<ScoreRow> scoreList;

    /// <param name="isFirst">There was none before.</param>
    /// <returns>False where there is nothing to compare.</returns>
    public bool Setup(bool isFirst, EventRankingResultInfo? before, EventRankingResultInfo? now)
    {
        if (before is not { eventDataList.Count: > 0 } || now is null)
            return false;
        oldHighScoreText.SetText(isFirst ? NoScore : $"{before.point}");
        currentHighScoreText.SetText($"{now.point}");
        newRecord.Active = before.point < now.point;
        for (int i = 0; i < scoreList.Count; i++)
            Show(scoreList[i], isFirst, before.eventDataList.ElementAtOrDefault(i), now);
        return true;
    }

    static void Show(ScoreRow row, bool isFirst, EventRankingData? before, EventRankingResultInfo now)
    {
        var current = now.eventDataList.Find(score => score.mode == before?.mode);
        row.rootObject.Active = before is not null && current is not null;
        if (!row.rootObject.Active)
            return;
        row.titleText.SetTextLabel($"Battle_Highscore_{before!.mode}");
        row.oldText.SetText(isFirst ? NoScore : $"{before.data}");
        row.currentText.SetText($"{current!.data}");
    }

    /// <summary>Of the battle that has just ended; null if it isn't ranked.</summary>
    public static EventRankingResultInfo? Current(long points) =>
        RunningBattle.Current.Scores is { Count: > 0 } scores ? new() { point = (int)points, eventDataList = [.. scores] } : null;
}
