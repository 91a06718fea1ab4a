/*
 * Answers the two requests that change how the town looks: what stands in its places, and its
 * background. Both check the dweller's position and what the clan may use before anything is
 * written, and a refusal carries a status and no notice. A granted wish is stored through Change
 * and comes back with a notice, which Hear sends to the asker behind his reply and to the other
 * guests by itself.
 */
using Qov.Socket;
using static Qov.SocketStatus;

namespace Qov.Server;

// What stands in the town, and which town it is.
sealed partial class Town
{
    /// <summary>Places 0 to 3 are small, 4 to 7 large.</summary>
    internal const int Places = 8, FirstLarge = 4, Large = 2;

    (CommonResponse, SocketRecord?) SetObjects(Dweller dweller, Socket.SetClanObjectRequest wish)
    {
        var items = wish.clan_object ?? [];
        var status = CheckObjects(dweller, items);
        if (status != Status.E_OK)
            return (new Socket.SetClanObjectResponse { status = (int)status }, null);
        // The wish is the whole arrangement, not an addition: what it leaves out is taken down,
        // and an empty or missing list clears the town.
        Change(clan =>
            clan.placed = items.ConvertAll(static item => new PlacedObject { objectId = item.object_id, slot = item.slot_index }));
        return (new Socket.SetClanObjectResponse(), Standing(Clan));
    }

    static SetClanObjectNotify Standing(Clan clan) => new()
    {
        status = (int)Status.E_OK,
        clan_object = clan.placed
            .ConvertAll(static item => new SetClanObjectNotify.ObjectInfo { object_id = item.objectId, slot_index = item.slot }),
    };

    Status CheckObjects(Dweller dweller, List<Socket.SetClanObjectRequest.ObjectInfo> items)
    {
        var clan = Clan;
        if (clan.Member(dweller.Id)?.position is null or 0)
            return Status.E_SET_OBJECT_CLAN_POSITION;
        if (!world.FunctionsOf(clan).Contains("TOWN_FUNCTION_OBJECT_SET"))
            return Status.E_SET_OBJECT_RANK;
        var owned = world.ObjectsOf(clan);
        // The order matters: the size is looked up only for an object that the clan owns and a
        // place from 0 to 7. Size 2 fails in place 3 and passes in place 4. Two objects in one
        // place, or one object in two, make a distinct count smaller than the list, which refuses
        // the whole wish.
        bool isFine = items.TrueForAll(item => owned.Contains(item.object_id) && item.slot_index is >= 0 and < Places
                && (item.slot_index >= FirstLarge || world.TownObjects[item.object_id].clanObjectSize < Large))
            && items.DistinctBy(static item => item.slot_index).Count() == items.Count
            && items.DistinctBy(static item => item.object_id).Count() == items.Count;
        return isFine ? Status.E_OK : Status.E_SET_OBJECT_POSITION;
    }

    /// <summary>In the other town everybody stands at the gate.</summary>
    (CommonResponse, SocketRecord?) SetBackground(Dweller dweller, int background)
    {
        var clan = Clan;
        var status = Status.E_OK;
        if (clan.Member(dweller.Id)?.position is null or 0)
            status = Status.E_SET_BACKGROUND_CLAN_POSIITON;
        else if (!world.FunctionsOf(clan).Contains("TOWN_FUNCTION_MAP_CHANGE"))
            status = Status.E_SET_BACKGROUND_RANK;
        else if (!world.BackgroundsOf(clan).Contains(background))
            status = Status.E_PARAM;
        if (status != Status.E_OK)
            return (new SetClanBGResponse { status = (int)status }, null);
        Change(clan => clan.background = background);
        // Done before the notice is built, as that carries the new positions. Gate halves in whole
        // numbers, so indexes 0 to 4 give x = 0, -1.4, 1.4, -2.8 and 2.8.
        foreach (var (index, other) in dwellers.Index())
            (other.Shown.x, other.Shown.y, other.Shown.z) = Gate(index);
        return (new SetClanBGResponse(), new SetClanBGNotify
        {
            status = (int)Status.E_OK,
            member = dwellers.ConvertAll(static other => new SetClanBGNotify.Member
            {
                user_id = other.Id, x = other.Shown.x, y = other.Shown.y, z = other.Shown.z,
            }),
            clan_object = clan.placed
                .ConvertAll(static item => new SetClanBGNotify.ObjectInfo { object_id = item.objectId, slot_index = item.slot }),
            background_id = background,
        });
    }

    /// <summary>Side by side, so that nobody stands in another.</summary>
    static (float, float, float) Gate(int index) => ((index + 1) / 2 * (index % 2 == 0 ? 1.4f : -1.4f), 0, 0);
}
