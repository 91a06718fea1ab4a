using System.Globalization;

namespace Qov;

/// <summary>
/// What keeps a chapter or a stage closed, and whether the player can open it. A rank alone shows as no lock: the server refuses.
/// </summary>
public static class VorlanCondition
{
    /// <summary>The kind of lock.</summary>
    public enum ConditionType { Non, Item, Statue, UserRank, Error }

    /// <summary>Whether there is a condition of the kind that was asked for, and whether it is met.</summary>
    public enum ConditionReturn { Non, NotActive, Active }

    /// <summary>With this option a condition asks for something; with any other it excludes it.</summary>
    const int Wanted = 1;

    // The kind of lock

    public static ConditionType GetConditionChapter(ChapterInfo? chapter) =>
        chapter is { startConditionFlg: false, startConditionItemList.Count: > 0 } ? ConditionType.Item : ConditionType.Non;

    public static ConditionType GetConditionStage(StageInfo? stage) => stage switch
    {
        null or { startConditionFlg: true } => ConditionType.Non,
        { startConditionItemList.Count: > 0 } => ConditionType.Item,
        _ when StatueConditions(stage).Any() => ConditionType.Statue,
        _ => ConditionType.Non,
    };

    static IEnumerable<StartConditionInfo> StatueConditions(StageInfo? stage) =>
        (stage?.startConditionList ?? [])
            .Where(static condition => condition.type is not (StartConditionType.Item or StartConditionType.UserRank));

    // Items

    public static ConditionReturn GetConditionItemList(IReadOnlyCollection<StartConditionItemInfo> items)
    {
        if (items.Count == 0)
            return ConditionReturn.Non;
        return items.All(static item => item.possessionCount >= item.count) ? ConditionReturn.Active : ConditionReturn.NotActive;
    }

    public static bool IsConditionChapterItemRelease(ChapterInfo? chapter) =>
        chapter is not null && GetConditionItemList(chapter.startConditionItemList) == ConditionReturn.Active;

    public static bool IsConditionStageItemRelease(StageInfo? stage) =>
        GetConditionStage(stage) == ConditionType.Item && GetConditionItemList(stage!.startConditionItemList) == ConditionReturn.Active;

    /// <summary>Takes what was spent off the player's number wherever it is named.</summary>
    public static void Spend(IEnumerable<StartConditionItemInfo> items, IReadOnlyList<StartConditionItemInfo> spent)
    {
        foreach (var item in items)
            item.possessionCount -= spent.Where(entry => entry.itemId == item.itemId).Sum(static entry => entry.count);
    }

    // Statues

    /// <summary>Only a certain statue is looked for in the team; of kinds, the team can't have the wanted one.</summary>
    public static bool IsConditionStatue(StartConditionInfo condition, TeamInfo team)
    {
        bool isThere = condition.type == StartConditionType.StatueID
            && Enumerable.Range(0, GameConst.TeamMemberMaxNum)
                .Any(place => BaseStatueInfo.IsSameFigure(team.GetStatueInfo(place)?.statueId, condition.value));
        return isThere == (condition.optionType == Wanted);
    }

    /// <summary>The statues that the stage names, to be shown.</summary>
    public static List<StartConditionInfo> GetConditionInfoStatueID(StageInfo? stage) =>
        [.. StatueConditions(stage).Where(static condition => condition.type == StartConditionType.StatueID)];

    /// <summary>Those of the team whom the stage asks for.</summary>
    public static IEnumerable<StatueInfo> GetRequired(StageInfo? stage, TeamInfo? team)
    {
        var wanted = GetConditionInfoStatueID(stage).FindAll(static condition => condition.optionType == Wanted);
        return Enumerable.Range(0, GameConst.TeamMemberMaxNum).Select(place => team?.GetStatueInfo(place)).OfType<StatueInfo>()
            .Where(statue => wanted.Exists(condition => BaseStatueInfo.IsSameFigure(statue.statueId, condition.value)));
    }

    /// <summary>What the team doesn't meet.</summary>
    public static List<StartConditionInfo> GetConditionInfoStatueIDError(StageInfo? stage, TeamInfo? team) =>
        team is null ? [] : [.. StatueConditions(stage).Where(condition => !IsConditionStatue(condition, team))];

    public static bool IsConditionStageStatueRelease(StageInfo? stage, TeamInfo? team) =>
        GetConditionStage(stage) == ConditionType.Statue && team is not null && GetConditionInfoStatueIDError(stage, team).Count == 0;

    // The player's rank

    public static ConditionReturn GetConditionUserRankList(IEnumerable<StartConditionInfo> conditions, UserInfo? player)
    {
        List<StartConditionInfo> ranks = [.. conditions.Where(static condition => condition.type == StartConditionType.UserRank)];
        if (player is null || ranks.Count == 0)
            return ConditionReturn.Non;
        return ranks.Exists(condition => int.TryParse(condition.value, CultureInfo.InvariantCulture, out int rank)
            && player.userRank >= rank == (condition.optionType == Wanted)) ? ConditionReturn.Active : ConditionReturn.NotActive;
    }
}
