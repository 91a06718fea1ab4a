/*
 * Turns donated items into clan points, and points into levels that bring objects and backgrounds
 * for the town. clan_donation does the work: it takes the items, raises clan.points up to the
 * highest level's mark, and compares the level before and after to find the gifts. The lists of
 * what a clan has are worked out by the world from the clan.
 */
using System.Globalization;
using static Qov.ResponseParameterCode;

namespace Qov.Server;

// What the clan is given, and what it has for its town.
public static partial class ClanRules
{
    /// <summary>
    /// For one entry of the request, not for a day or a player.
    /// </summary>
    const int mostDonated = 500;

    /// <summary>
    /// The list follows the world's table and not the player's bag, so what he doesn't hold is
    /// shown too, with a count of 0.
    /// </summary>
    public static DonationItemListResponse donation_item_list(DonationItemListRequest request, Call call)
    {
        var held = call.Items();
        return new()
        {
            donationItemList = [.. call.World.Donations.Select(row => new DonationItemInfo
            {
                itemInfo = held.Find(item => item.itemId == row.itemId) ?? call.Item(row.itemId, 0),
                donationPoint = row.points,
            })],
        };
    }

    /// <summary>Each level that is reached brings something for the town.</summary>
    public static DonationResponse clan_donation(DonationRequest request, Call call)
    {
        if (call.OwnClan is not { } clan)
            return new() { status = Status.E_CLAN_NOT_AFFILIATION };
        // The level and points are read before anything is paid, since the gifts and the giver's
        // share are both reckoned from the difference. The last row of ClanLevels has to be the
        // highest.
        int last = call.World.ClanLevels[^1].exp, before = clan.points, level = call.World.LevelOf(clan);
        if (before >= last)
            return new() { status = Status.E_CLAN_LEVEL_MAX };
        foreach (var item in request.itemList)
        {
            if (call.World.Donations.FirstOrDefault(row => row.itemId == item.itemId) is not { } row
                || item.itemNum is < 1 or > mostDonated)
                return new() { status = Status.E_CLAN_NOT_DONATION_ITEM };
            if (!call.Player.Pay(PayType.Item, item.itemId, item.itemNum))
                return new() { status = Status.E_ITEM_LACK };
            // Points stop at the last level. With 950 of 1,000, ten items worth 20 each bring 50
            // and not 200.
            clan.points = Math.Min(last, clan.points + item.itemNum * row.points);
        }
        // He is credited with what the clan really gained, so in that case with 50.
        clan.Member(call.Player.id)!.given += clan.points - before;
        // The old level is left out and the new one counts: going from 2 to 4 brings the gifts of
        // 3 and 4.
        var gifts = call.World.ClanGifts.Where(gift => gift.level > level && gift.level <= call.World.LevelOf(clan)).ToList();
        // Only a clan whose leader is played by the program has its gifts put up at once.
        if (gifts.Count > 0 && call.World.Others.Any(other => clan.Member(other.id)?.position == leader))
            call.World.PutUpGifts(clan);
        return new()
        {
            beforeDonationLevel = level,
            beforeDonationPoint = before,
            clanInfo = call.ClanInfo(clan),
            getSetItem = [.. gifts.Select(gift => new ItemSetInfo
            {
                clanObjectList = [.. gift.objects.Concat(gift.backgrounds).Select(id => TownObject(id, call))],
            })],
        };
    }

    /// <summary>
    /// The id must be in the world's table; the client gets it as text, written the same way in
    /// every culture.
    /// </summary>
    static ClanObjectInfo TownObject(int id, Call call)
    {
        var row = call.World.TownObjects[id];
        return new()
        {
            clanObjectId = id.ToString(CultureInfo.InvariantCulture),
            clanObjectModel = row.clanObjectmodel,
            clanObjectTitle = row.clanObjectTitle,
            clanObjectText = row.clanObjectText,
        };
    }

    public static ClanObjectListResponse clan_object_list(ClanObjectListRequest request, Call call) =>
        call.OwnClan is { } clan ? new() { clanObjectIdList = call.World.ObjectsOf(clan) }
            : new() { status = Status.E_CLAN_NOT_AFFILIATION };

    public static ClanBgListResponse clan_bg_list(ClanBgListRequest request, Call call) =>
        call.OwnClan is { } clan ? new() { clanBgIdList = call.World.BackgroundsOf(clan) }
            : new() { status = Status.E_CLAN_NOT_AFFILIATION };

    // Nothing asks for these: what stands in the town travels on the clan's channel.

    public static GetClanRoomInfoResponse room_info(GetClanRoomInfoRequest request, Call call) => new();
    /// <summary>
    /// These answer with an empty response and change nothing, so the client gets a reply but no
    /// clan is touched.
    /// </summary>
    public static SetClanObjectResponse set_object(SetClanObjectRequest request, Call call) => new();
    public static SetCommentClanObjectResponse set_object_comment(SetCommentClanObjectRequest request, Call call) => new();
    public static RemoveClanObjectResponse del_object(RemoveClanObjectRequest request, Call call) => new();
    public static AllRemoveHasObjectResponse all_del_object(AllRemoveHasObjectRequest request, Call call) => new();
}
