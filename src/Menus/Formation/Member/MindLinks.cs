namespace Qov;

/// <summary>Which of the frames around a statue belong together.</summary>
public static class MindLinks
{
    /// <summary>Only these hang around it.</summary>
    const int Frames = 4;

    /// <summary>The slots that a line joins, the lower one first. Two make a line, three a triangle, four a ring.</summary>
    public static HashSet<(int, int)> Lines(StatueSetting member)
    {
        var lines = member.mindLinkList.SelectMany(link => Ring(SlotsOf(link, member)));
        return [.. lines.Where(static line => line.to <= Frames)];
    }

    static List<int> SlotsOf(MindLinkInfo link, StatueSetting member) =>
        [.. member.equipMindList.Where(mind => link.dataList.Contains(mind.minduId)).Select(static mind => mind.seq).Order()];

    static (int from, int to)[] Ring(List<int> slots) => slots switch
    {
        [var a, var b] => [(a, b)],
        [var a, var b, var c] => [(a, b), (b, c), (a, c)],
        [var a, var b, var c, var d] => [(a, b), (b, d), (c, d), (a, c)],
        _ => [],
    };
}
