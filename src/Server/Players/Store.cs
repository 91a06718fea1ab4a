using System.Runtime.InteropServices;
using System.Text.Json;
using Microsoft.Data.Sqlite;

namespace Qov.Server;

/// <summary>
/// The players, their clans and their sessions, in one SQLite file. One caller at a time: he holds <see cref="Turn"/>. The file has
/// all that players own, so each start and each end keep a copy of it; a damaged one is put aside, never deleted, and the copy takes
/// its place.
/// </summary>
public sealed class Store : IDisposable
{
    const string FileName = "server.db", CopyName = "server.copy.db";

    readonly string folder;
    readonly Action<string> log;
    readonly List<Clan> savedClans = [];
    SqliteConnection file = null!;

    public Lock Turn { get; } = new();

    /// <summary>Tells of each clan that has changed, as soon as that is certain.</summary>
    public Action<Clan>? ClanChanged { get; set; }

    /// <exception cref="StoreException">The file can't be used, for a reason that the player can do something about.</exception>
    public Store(string folder, Action<string> log)
    {
        this.folder = folder;
        this.log = log;
        try
        {
            var place = Directory.CreateDirectory(folder);
            if (!OperatingSystem.IsWindows())
                place.UnixFileMode = UnixFileMode.UserRead | UnixFileMode.UserWrite | UnixFileMode.UserExecute; // logins lie here
            while (!OpenSound())
                PutAside();
            KeepCopy();
        }
        catch (Exception error) when (error is SqliteException or IOException or UnauthorizedAccessException)
        {
            file?.Dispose();
            throw new StoreException(folder, error);
        }
    }

    /// <summary>Where the damaged file lies, if the store had to go on from its copy, or from nothing.</summary>
    public string? PutAsideTo { get; private set; }

    string PathOf(string name) => Path.Combine(folder, name);

    /// <summary>False if the file is damaged: nothing holds it then.</summary>
    bool OpenSound()
    {
        try
        {
            Open();
            if (Query("PRAGMA integrity_check(1)", static row => row.GetString(0)) is ["ok"] && HasSoundPlayers())
            {
                Clans();
                return true;
            }
        }
        catch (Exception error) when (error is JsonException or InvalidDataException
            || StoreException.TroubleOf(error) == StoreTrouble.Damaged)
        {
            log($"{FileName}: {error.Message}");
        }
        file.Dispose();
        return false;
    }

    /// <summary>Each can be read, and is found by what he is looked for by.</summary>
    bool HasSoundPlayers() => Query("SELECT state, uuid, id, device FROM player", static row =>
    {
        var player = Json.Read<Player>(Open(row.GetString(0)));
        return player.uuid == row.GetString(1) && player.id == row.GetString(2) && player.device == row.GetString(3);
    }).TrueForAll(static isSound => isSound);

    void PutAside()
    {
        string name = $"damaged-{DateTime.Now:yyyyMMdd-HHmmss-fff}.db";
        PutAsideTo ??= PathOf(name);
        foreach (string part in (string[])["", "-wal", "-shm"]) // what was not yet written into the file belongs to it
            if (File.Exists(PathOf(FileName + part)))
                File.Move(PathOf(FileName + part), PathOf(name + part));
        if (File.Exists(PathOf(CopyName)))
            File.Move(PathOf(CopyName), PathOf(FileName));
        log($"the players' file is damaged; it lies in {name} now");
    }

    /// <summary>Without room for a copy the game goes on, and the older copy stays.</summary>
    void KeepCopy()
    {
        string next = PathOf(CopyName + ".new");
        try
        {
            File.Delete(next);
            Run("VACUUM INTO $1", next);
            using (var copy = File.OpenHandle(next, access: FileAccess.ReadWrite))
                RandomAccess.FlushToDisk(copy);
            File.Move(next, PathOf(CopyName), overwrite: true);
        }
        catch (Exception error) when (error is SqliteException or IOException)
        {
            log($"no copy of the players' file could be kept: {error.Message}");
        }
    }

    void Open()
    {
        file = new SqliteConnection(new SqliteConnectionStringBuilder { DataSource = PathOf(FileName), Pooling = false }.ToString());
        file.Open();
        if (Query("SELECT name FROM sqlite_schema", static row => row.GetString(0)).Count > 0)
            Run("""
                SELECT uuid, id, device, state FROM player LIMIT 0;
                SELECT id, state FROM clan LIMIT 0;
                SELECT nonce, uuid FROM nonce LIMIT 0;
                SELECT orderId, uuid FROM receipt LIMIT 0;
                SELECT token, uuid, device, request, reply, next FROM session LIMIT 0;
                """); // each file had these from the start: one that hasn't is damaged, and its table may not begin anew, empty
        else if (File.Exists(PathOf(CopyName)))
            throw new InvalidDataException("it is empty, and wasn't before");
        Run("""
            PRAGMA journal_mode = WAL;
            PRAGMA synchronous = FULL;
            BEGIN;
            CREATE TABLE IF NOT EXISTS player (uuid TEXT PRIMARY KEY, id TEXT UNIQUE, device TEXT, state TEXT) WITHOUT ROWID;
            CREATE INDEX IF NOT EXISTS player_device ON player (device);
            CREATE TABLE IF NOT EXISTS clan (id INTEGER PRIMARY KEY, state TEXT);
            CREATE TABLE IF NOT EXISTS nonce (nonce TEXT PRIMARY KEY, uuid TEXT) WITHOUT ROWID;
            CREATE TABLE IF NOT EXISTS receipt (orderId TEXT PRIMARY KEY, uuid TEXT) WITHOUT ROWID;
            CREATE TABLE IF NOT EXISTS session (token TEXT PRIMARY KEY, uuid TEXT, device TEXT, request TEXT, reply TEXT, next TEXT) WITHOUT ROWID;
            COMMIT;
            """);
    }

    /// <summary>What the work changes is kept only if it says so, and all or nothing.</summary>
    public void Transaction(Func<bool> work)
    {
        savedClans.Clear();
        using (var transaction = file.BeginTransaction())
        {
            if (!work())
                return;
            transaction.Commit();
        }
        foreach (var clan in savedClans.ToList())
            ClanChanged?.Invoke(clan);
    }

    public List<Player> Players() => Players("uuid <> $1", "");
    public Player? Find(string uuid) => Players("uuid = $1", uuid).FirstOrDefault();
    public Player? FindById(string id) => Players("id = $1", id).FirstOrDefault();
    public List<Player> OnDevice(string device) => device == "" ? [] : Players("device = $1", device);

    /// <summary>False if nothing about him has changed.</summary>
    public bool Save(Player player)
    {
        string state = Json.ToText(player);
        if (state == player.Stored)
            return false;
        Run("INSERT OR REPLACE INTO player VALUES ($1, $2, $3, $4)", player.uuid, player.id, player.device, SealedText.Seal(state));
        player.Stored = state;
        return true;
    }

    public Clan? FindClan(int id) =>
        Query("SELECT state FROM clan WHERE id = $1", static row => Json.Read<Clan>(Open(row.GetString(0))), $"{id}").FirstOrDefault();
    public List<Clan> Clans() => Query("SELECT state FROM clan", static row => Json.Read<Clan>(Open(row.GetString(0))));

    public void Save(Clan clan)
    {
        Run("INSERT OR REPLACE INTO clan VALUES ($1, $2)", $"{clan.id}", SealedText.Seal(Json.ToText(clan)));
        savedClans.Add(clan);
    }

    public void RemoveClan(int id) => Run("DELETE FROM clan WHERE id = $1", $"{id}");

    public void Remove(string uuid) => Run("DELETE FROM player WHERE uuid = $1", uuid);

    public void AddNonce(string nonce) => Run("INSERT INTO nonce VALUES ($1, '')", nonce);

    /// <summary>The account made with it, empty before; null for a nonce that the server never gave.</summary>
    public string? UserOfNonce(string nonce) =>
        Query("SELECT uuid FROM nonce WHERE nonce = $1", static row => row.GetString(0), nonce).FirstOrDefault();

    public void UseNonce(string nonce, string uuid) => Run("UPDATE nonce SET uuid = $2 WHERE nonce = $1", nonce, uuid);

    /// <summary>False when the store's order was credited before.</summary>
    public bool TakeReceipt(string orderId, string uuid) => Run("INSERT OR IGNORE INTO receipt VALUES ($1, $2)", orderId, uuid) == 1;

    public Session? FindSession(string token) => Query("SELECT uuid, device, request, next FROM session WHERE token = $1",
        row => new Session(token, row.GetString(0), row.GetString(1), row.GetString(2), row.GetString(3)), token).FirstOrDefault();

    /// <summary>What the session's request was answered: read only for a client that hasn't got it.</summary>
    public byte[] ReplyIn(Session session) =>
        Query("SELECT CAST(reply AS BLOB) FROM session WHERE token = $1", static row => row.GetFieldValue<byte[]>(0), session.Token)
            .First();

    /// <summary>Of a client's sessions only the one just used and the next are kept.</summary>
    /// <param name="used">The one just used.</param>
    /// <param name="reply">To its request, in UTF-8.</param>
    /// <param name="next">The next one.</param>
    public void Save(Session used, ReadOnlyMemory<byte> reply, Session next)
    {
        Run("DELETE FROM session WHERE uuid = $1 AND device = $2", next.Uuid, next.Device);
        Add(used, MemoryMarshal.TryGetArray(reply, out var whole) && whole.Array!.Length == reply.Length ? whole.Array : reply.ToArray());
        Add(next, []);

        void Add(Session session, byte[] answer) => Run("INSERT OR REPLACE INTO session VALUES ($1, $2, $3, $4, $5, $6)", session.Token,
            session.Uuid, session.Device, session.Request, answer, session.Next);
    }

    public void Dispose()
    {
        if (file.State != System.Data.ConnectionState.Open)
            return;
        KeepCopy();
        file.Dispose();
    }

    List<Player> Players(string where, string value) =>
        Query($"SELECT state FROM player WHERE {where}", static row =>
        {
            string state = Open(row.GetString(0));
            var player = Json.Read<Player>(state);
            player.Stored = state;
            return player;
        }, value);

    static string Open(string state) => SealedText.Open(state) ?? throw new JsonException("a record isn't what was written");

    int Run(string sql, params ReadOnlySpan<object> values)
    {
        using var command = Command(sql, values);
        return command.ExecuteNonQuery();
    }

    List<T> Query<T>(string sql, Func<SqliteDataReader, T> read, params ReadOnlySpan<object> values)
    {
        using var command = Command(sql, values);
        using var rows = command.ExecuteReader();
        List<T> found = [];
        while (rows.Read())
            found.Add(read(rows));
        return found;
    }

    SqliteCommand Command(string sql, ReadOnlySpan<object> values)
    {
        var command = file.CreateCommand();
        command.CommandText = sql;
        for (int i = 0; i < values.Length; i++)
            command.Parameters.AddWithValue($"${i + 1}", values[i]);
        return command;
    }
}

/// <summary>
/// A client's permission for its next request. Once that has changed something, the session keeps the answer: a client that
/// did not get it asks the same again.
/// </summary>
public sealed record Session(string Token, string Uuid, string Device, string Request = "", string Next = "");
