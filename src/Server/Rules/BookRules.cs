/*
 * Answers the client's requests for its books of statues, minds, items and terms. The books of
 * statues and minds list everything in the world and mark what the player holds; the items come
 * from the world alone, and the terms get an empty answer. Nothing here changes the player.
 */
namespace Qov.Server;

/// <summary>The books: all that the world has, and what of it the player has met.</summary>
public static class BookRules
{
    public static StatueBookResponse statue_list(StatueBookRequest request, Call call)
    {
        // A set, so three of the same statue count as one in encountNum, and each look-up below is
        // quick.
        var met = call.Player.statues.Select(static statue => statue.statueId).ToHashSet();
        return new()
        {
            encountNum = met.Count,
            statueList = [.. call.World.Statues.Values.Select(statue => new StatueBookResponse.Statue
            {
                statueListId = statue.statueId,
                statueId = statue.statueId,
                statueInfoLvMin = call.World.StatueAt<BaseStatueInfo>(statue.statueId, 1),
                statueInfoLvMax = call.World.StatueAt<BaseStatueInfo>(statue.statueId, statue.maxLevel),
                statueInfoTreeMax = call.FullyGrown<BaseStatueInfo>(statue.statueId),
                encountFlg = met.Contains(statue.statueId) ? 1 : 0,
            })],
        };
    }

    public static MindBookResponse mind_list(MindBookRequest request, Call call)
    {
        // Taken from the minds he holds now, and as a set: doubles count once.
        var met = call.Player.minds.Select(static mind => mind.mindId).ToHashSet();
        return new()
        {
            encountNum = met.Count,
            mindList = [.. call.World.Minds.Values.Select(mind => new MindBookResponse.Mind
            {
                mindListId = mind.mindId,
                mindId = mind.mindId,
                mindInfoLvMin = At(mind, 1),
                mindInfoLvMax = At(mind, mind.maxLevel),
                encountFlg = met.Contains(mind.mindId) ? 1 : 0,
            })],
        };
    }

    /// <summary>
    /// Sets the level on a copy. The mind comes from the world's own table, and each entry asks
    /// twice, for level 1 and for the highest, so one shared object would show the same level in
    /// both places.
    /// </summary>
    static BaseMindInfo At(BaseMindInfo mind, int level)
    {
        var copy = mind.Copy<BaseMindInfo>();
        copy.level = level;
        return copy;
    }

    /// <summary>
    /// The player isn't asked at all: the count and the list both cover the world's whole table.
    /// </summary>
    public static ItemBookResponse item_list(ItemBookRequest request, Call call) => new()
    {
        allNum = call.World.Items.Count,
        itemList = [.. call.World.Items.Values.Select(static item => new ItemBookResponse.Item
        {
            itemDictionaryId = $"{item.itemId}",
            itemId = $"{item.itemId}",
            name = item.name,
            icon = item.itemId,
            type = (int)item.type,
            itemDetailText = item.comment,
        })],
    };

    public static TermBookResponse yogo_list(TermBookRequest request, Call call) => new();
}
