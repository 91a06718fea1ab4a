using System.Globalization;

namespace Qov;

/// <summary>What the player gets, line by line, from whatever a reply tells it in.</summary>
public static class RewardLines
{
    extension(RewardItemSet line)
    {
        /// <summary>More than a thing: one looks at it for a while.</summary>
        public bool IsTreasure => line.dataType is ServerDataType.Statue or ServerDataType.Mind;

        /// <summary>The number in the header that it belongs to; null if there is none.</summary>
        public int? Purse => line.IsTreasure || !int.TryParse(line.dataId, CultureInfo.InvariantCulture, out int item) ? null : item switch
        {
            PurseItem.PaidStones or PurseItem.Stones => PurseItem.Stones,
            PurseItem.Gold => PurseItem.Gold,
            _ => null,
        };
    }

    public static RewardItemSet Of(PresentInfo gift) => Line(gift.dataType, gift.dataId, gift.name, gift.count);

    public static RewardItemSet Of(BonusInfo gift) => Line(gift.dataType, gift.dataId, gift.name, gift.count);

    public static RewardItemSet Stones(int count) => Line(ServerDataType.Stone, $"{PurseItem.Stones}", "", count);

    public static IEnumerable<RewardItemSet> Of(SellResponse sale) =>
        [Line(ServerDataType.Money, $"{PurseItem.Gold}", "", sale.vm), .. sale.getItemList.Select(Of)];

    static RewardItemSet Of(ItemInfo item) => Line(ServerDataType.Item, $"{item.itemId}", item.name, item.count);

    /// <summary>The best first, for places that show only some.</summary>
    public static IEnumerable<RewardItemSet> Of(ItemSetInfo? set) => set is null ? [] :
    [
        .. set.statueList.Select(static statue => Line(ServerDataType.Statue, statue.statueId, statue.name, 1)),
        .. set.mindList.Select(static mind => Line(ServerDataType.Mind, mind.mindId, mind.name, 1)),
        .. set.itemList.Select(Of),
        .. set.clanObjectList.Select(static thing => Line(ServerDataType.Item, thing.clanObjectId, thing.clanObjectTitle, 1)),
    ];

    /// <summary>The same things together, in the order in which they are shown: the treasures come last.</summary>
    public static List<RewardItemSet> Sum(IEnumerable<RewardItemSet> lines) =>
    [
        .. lines.GroupBy(static line => line.Purse is { } purse ? $"{purse}" : $"{line.IsTreasure} {line.dataId}")
            .Select(static same => Line(same.First().dataType, same.First().dataId, same.First().name, same.Sum(static line => line.count)))
            .OrderBy(static line => line.IsTreasure),
    ];

    static RewardItemSet Line(ServerDataType type, string id, string name, int count) =>
        new() { dataType = type, dataId = id, name = name, count = count };
}
