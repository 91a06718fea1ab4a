using System.Security.Cryptography;

namespace Qov.Server;

/// <summary>What a rule works with: the player who asks, the world, the time. What it changes is kept if it says yes.</summary>
public sealed class Call(World world, Store store, DateTimeOffset now, string uuid, Session? session)
{
    readonly Dictionary<string, Player> players = [];
    readonly Dictionary<int, (Clan clan, string before)> clans = [];
    Session? next;
    bool changed;

    public World World => world;
    public Store Store => store;
    public DateTime Now => now.DateTime;

    /// <summary>What recovers does so by this clock: it knows no summer time.</summary>
    public DateTime Utc => now.UtcDateTime;

    /// <summary>What clients, who see the wall clock, are told; what is over is over now.</summary>
    public string WallTextOf(DateTime utc) => ServerDate.Text(utc > Utc ? Now + (utc - Utc) : Now);

    /// <summary>The player's secret as the client gave it: empty, or maybe nobody's.</summary>
    public string Uuid => uuid;

    /// <summary>The player who asks.</summary>
    public Player Player
    {
        get
        {
            var player = Find(uuid) ?? throw new InvalidOperationException("this operation needs a player");
            player.Visit(Now); // whoever plays past midnight has a new day too
            return player;
        }
    }

    /// <summary>The device that the session began on.</summary>
    public string Device => session?.Device ?? "";

    /// <summary>The changes count although the answer is no: a wrong password, say.</summary>
    public bool KeepsChanges { get; set; }

    internal Session NextSession => next ??= new(NewSecret(), uuid, Device);

    public Player? Find(string uuid)
    {
        if (players.TryGetValue(uuid, out var known))
            return known;
        return store.Find(uuid) is { } player ? Watch(player) : null;
    }

    /// <summary>Changes of this player are saved as well.</summary>
    public Player Watch(Player player) => players[player.uuid] = player;

    /// <summary>Changes of this clan are saved as well.</summary>
    public Clan? Clan(int id)
    {
        if (clans.TryGetValue(id, out var known))
            return known.clan;
        if (store.FindClan(world, id) is { } clan)
            clans[id] = (clan, Json.ToText(clan));
        return clans.GetValueOrDefault(id).clan;
    }

    public void Add(Clan clan) => clans[clan.id] = (clan, "");

    public void Remove(Clan clan)
    {
        clans.Remove(clan.id);
        store.RemoveClan(clan.id);
    }

    /// <summary>From the next request on the client is this player, or nobody yet, on this device.</summary>
    public void BeginSession(string uuid, string device)
    {
        next = new(NewSecret(), uuid, device);
        changed = true;
    }

    /// <summary>The rule wrote to the store itself.</summary>
    public void HasChanged() => changed = true;

    internal bool SaveChanges()
    {
        foreach (var player in players.Values)
            changed |= store.Save(player);
        foreach (var (clan, before) in clans.Values)
        {
            if (Json.ToText(clan) == before)
                continue;
            store.Save(clan);
            changed = true;
        }
        return changed;
    }

    public static string NewSecret() => RandomNumberGenerator.GetHexString(32, lowercase: true);
}
