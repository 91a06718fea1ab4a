/*
 * Runs the clan towns over TCP: Accept hands each connection to its own Serve loop, which passes
 * every request to Hear. A login goes on to Enter, which ties the guest to a player and a town;
 * other requests go to the town he is in. Serve, Tick and Dispose hold store.Turn while they use
 * guests and towns, so the channel takes turns with whatever else locks it.
 */
using System.Net;
using System.Net.Sockets;
using Qov.Socket;

namespace Qov.Server;

/// <summary>
/// The line on which a clan's members see each other in their town. It listens on this machine only, hears nobody before he has
/// shown his secret, and believes nothing that he says of himself afterwards.
/// </summary>
public sealed class ClanChannel : IDisposable
{
    /// <summary>Who hasn't said by then who he is has to go.</summary>
    static readonly TimeSpan patience = TimeSpan.FromSeconds(10);

    readonly ServerOptions options;
    readonly World world;
    readonly Store store;
    readonly TcpListener listener = new(IPAddress.Loopback, 0);
    readonly Dictionary<int, Town> towns = [];
    readonly HashSet<Guest> guests = [];
    readonly Timer clock;
    /// <summary>
    /// Set by Dispose outside the lock and read by Accept without it, hence volatile.
    /// </summary>
    volatile bool isOver;

    public ClanChannel(ServerOptions options, World world, Store store)
    {
        this.options = options;
        this.world = world;
        this.store = store;
        listener.Start();
        // Port 0 lets the system choose a free port, which is known only after Start.
        world.Channel = (((IPEndPoint)listener.LocalEndpoint).Port, Call.NewSecret());
        // Neither this callback nor the next takes store.Turn itself, so whoever calls them must
        // hold it.
        world.IsInTown = id => guests.Any(guest => guest.Player?.id == id && TownOf(guest) is not null);
        store.ClanChanged = clan => towns.GetValueOrDefault(clan.id)?.Follow(clan);
        clock = new(_ => Tick(), null, 1000, 1000);
        _ = Accept();
    }

    async Task Accept()
    {
        while (!isOver)
            try
            {
                _ = Serve(new(await listener.AcceptTcpClientAsync(), world.Channel.Key) { Came = options.Now() });
            }
            catch (SocketException)
            {
                // The pause keeps a failing listener from spinning; after Dispose the loop then
                // ends at isOver.
                await Task.Delay(100); // he gave up before his turn, or the server ends
            }
            catch (Exception error) when (error is ObjectDisposedException or InvalidOperationException)
            {
                return;
            }
    }

    async Task Serve(Guest guest)
    {
        lock (store.Turn)
            guests.Add(guest);
        try
        {
            // The lock is taken anew for each request, since it can't be held while waiting for
            // the next one.
            await foreach (var request in guest.Listen())
                lock (store.Turn)
                    if (isOver || !Hear(guest, request))
                        break;
        }
        catch (Exception error)
        {
            options.Log($"clan channel: {error}");
        }
        finally
        {
            guest.Dispose();
        }
        lock (store.Turn)
            if (!isOver)
            {
                guests.Remove(guest);
                TownOf(guest)?.Leave(guest);
            }
    }

    Town? TownOf(Guest guest) => towns.Values.FirstOrDefault(town => town.Has(guest));

    /// <summary>False if he has to go.</summary>
    bool Hear(Guest guest, SocketRecord request)
    {
        if (request is Socket.LoginRequest login)
            return Enter(guest, login.uu_id ?? "");
        if (TownOf(guest) is not { } town)
            return false;
        town.Hear(guest, request);
        return request is not LogoutRequest;
    }

    bool Enter(Guest guest, string secret)
    {
        // A second login on the same connection keeps the first player, whatever secret it brings.
        var player = guest.Player ?? (secret == "" ? null : store.Find(secret));
        if (player is null || store.FindClan(world, player.clanId) is not { } clan)
        {
            var status = player is null ? SocketStatus.Status.E_MEMBER_INFO : SocketStatus.Status.E_CONNECT_CLAN;
            guest.Send(new Socket.LoginResponse { status = (int)status });
            return false;
        }
        // Set only once the clan is found; until then Tick counts the guest as a stranger.
        guest.Player = player;
        if (!towns.TryGetValue(clan.id, out var town))
            towns[clan.id] = town = new(clan.id, options, world, store);
        town.Enter(guest, clan);
        return true;
    }

    void Tick()
    {
        try
        {
            lock (store.Turn)
            {
                // Disposing only closes the connection; his own Serve removes him from guests.
                // With a check each second, he goes a little after the ten seconds.
                foreach (var stranger in guests.Where(guest => guest.Player is null && options.Now() - guest.Came > patience))
                    stranger.Dispose();
                foreach (var town in isOver ? [] : towns.Values.ToList())
                    town.Live();
            }
        }
        catch (Exception error)
        {
            // An exception that left a timer callback would end the whole process.
            options.Log($"clan channel: {error}"); // the game goes on without it
        }
    }

    public void Dispose()
    {
        // Must come first: disposing the clock doesn't wait for a running Tick, which then finds
        // isOver set and leaves the towns alone.
        isOver = true;
        clock.Dispose();
        listener.Dispose();
        lock (store.Turn)
        {
            foreach (var guest in guests)
                guest.Dispose();
        }
    }
}
