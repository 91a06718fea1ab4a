namespace Qov;

/// <summary>The chapters of a category by the kind of their battles. One of the two lists is shown; each remembers its chapter.</summary>
public sealed class ChapterLists
{
    readonly Dictionary<BattleType, List<ChapterInfo>> lists;
    readonly Dictionary<BattleType, string> remembered = [];

    /// <param name="all">As the server sends them.</param>
    /// <param name="mode">Its list is shown first, if there is one.</param>
    public ChapterLists(List<ChapterInfo> all, BattleType mode)
    {
        All = all;
        lists = new()
        {
            [BattleType.Battle] = all.FindAll(static chapter => chapter.stageType == BattleType.Battle),
            [BattleType.DTBattle] = all.FindAll(static chapter => chapter.stageType == BattleType.DTBattle),
        };
        HasBothModes = lists.Values.All(static list => list.Count > 0);
        Mode = mode == BattleType.Battle ? BattleType.Battle : BattleType.DTBattle;
        if (Shown.Count == 0)
            Mode = Mode == BattleType.Battle ? BattleType.DTBattle : BattleType.Battle;
    }

    public List<ChapterInfo> All { get; }

    public bool HasBothModes { get; }

    public BattleType Mode { get; private set; }

    public List<ChapterInfo> Shown => lists[Mode];

    /// <summary>The first one where something is still to be won, else the last; -1 when there is none.</summary>
    public int Next => Shown.FindIndex(static chapter => chapter.stageList.Exists(static stage => stage.clearFlg == 0)) is >= 0 and var next
        ? next : Shown.Count - 1;

    public void Remember(ChapterInfo chapter) => remembered[chapter.stageType] = chapter.chapterId;

    /// <summary>Shows the other list; returns its chapter that was chosen last, or the next.</summary>
    public int Change(BattleType mode)
    {
        Mode = mode;
        int last = Shown.FindIndex(chapter => chapter.chapterId == remembered.GetValueOrDefault(mode));
        return last >= 0 ? last : Math.Max(0, Next);
    }

    /// <summary>
    /// Where the player left off, or the chapter after it; -1 when that is gone. The story has then moved on, to its last chapter.
    /// </summary>
    public int Focus(ChapterInfo? chosen, bool next)
    {
        if (chosen is null || Shown.Count == 0)
            return -1;
        int index = Shown.FindIndex(chapter => chapter.chapterId == chosen.chapterId);
        if (index >= 0)
            return Math.Min(index + (next ? 1 : 0), Shown.Count - 1);
        return VorlanCategory.IsStory(chosen.category) || VorlanCategory.IsExtra(chosen.category) ? Shown.Count - 1 : -1;
    }
}
