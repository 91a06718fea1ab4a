using Qov.Server;

namespace Qov.Tests.Server;

/// <summary>A server on a folder of its own, whose clock the test sets.</summary>
public sealed class TestServer : IDisposable
{
    readonly string folder = Directory.CreateTempSubdirectory("qov-server").FullName;
    readonly Dice dice = new(Luck.Seed);
    LocalServer server;
    long asked;

    public TestServer() => server = Start();

    /// <summary>It goes on a little with each look, as clocks do: the same day isn't the same moment.</summary>
    public DateTime Now { get; set; } = new(2030, 1, 1, 12, 0, 0);

    /// <summary>How far its clock is ahead of UTC.</summary>
    public TimeSpan Zone { get; set; }
    public List<string> Faults { get; } = [];
    public string Address => server.Address;
    public ServerOptions Options { get; private set; } = null!;

    /// <summary>It has another address then: somebody else may have taken the old one meanwhile.</summary>
    public void Restart(Func<ServerOptions, ServerOptions>? change = null)
    {
        server.Dispose();
        server = Start(change);
    }

    public void Stop() => server.Dispose();

    /// <summary>Starts again with other tables.</summary>
    /// <param name="change">Gets the name of each and its text.</param>
    public void ChangeTables(Func<string, string, string> change)
    {
        string world = Directory.CreateDirectory(Path.Combine(folder, "world")).FullName;
        foreach (string file in Directory.GetFiles(Options.WorldFolder, "*.csv"))
            File.WriteAllText(Path.Combine(world, Path.GetFileName(file)), change(Path.GetFileName(file), File.ReadAllText(file)));
        var options = Options;
        Restart(_ => options with { WorldFolder = world });
    }

    /// <summary>Changes what is stored of somebody, while the server is away.</summary>
    public void Change(string uuid, Action<Qov.Server.Player> change)
    {
        Stop();
        using (var store = new Store(Options.DataFolder, static _ => { }))
        {
            var player = store.Find(uuid)!;
            change(player);
            store.Save(player);
        }
        var options = Options;
        Restart(_ => options);
    }

    LocalServer Start(Func<ServerOptions, ServerOptions>? change = null)
    {
        Options = new()
        {
            DataFolder = folder, DownloadFolder = folder, Log = Faults.Add, Dice = dice,
            Now = () => new(Now.AddTicks(Interlocked.Increment(ref asked)), Zone),
        };
        Options = change?.Invoke(Options) ?? Options;
        return LocalServer.Start(Options);
    }

    public void Dispose()
    {
        server.Dispose();
        Directory.Delete(folder, recursive: true);
        Assert.Empty(Faults);
    }
}

/// <summary>Asks a server without the game's client.</summary>
public sealed class Caller(TestServer server, string device = "device-1")
{
    static readonly HttpClient http = new();

    public string Uuid { get; set; } = "";
    public string Session { get; set; } = "";

    /// <param name="lost">The reply never reaches the client: it knows nothing of its new session.</param>
    public T Ask<T>(RequestParam<T> request, bool lost = false) where T : ResponseParamBase, new()
    {
        var envelope = new RequestBase { uuid = Uuid, session = Session, version = Deployment.Current.serverVersion, lzAccept = 1 };
        envelope.Put(request);
        using var reply = http.PostAsync(server.Address + request.ApiName, new ByteArrayContent(envelope.ToBody())).Result;
        Assert.Equal(200, (int)reply.StatusCode);
        var answer = ResponseBase.FromBody(reply.Content.ReadAsByteArrayAsync().Result);
        if (!lost)
            Session = answer.session;
        return answer.Get<T>();
    }

    public LoginResponse Login() => Ask(new LoginRequest { backupId = device });

    /// <summary>Changes what the server has stored of the player, who then logs in again.</summary>
    public Caller Change(Action<Qov.Server.Player> change)
    {
        server.Change(Uuid, change);
        Login();
        return this;
    }

    public static CreateUserRequest NewUser(string nonce, string device) =>
        new() { nonce = nonce, signature = Signature.OfNewUser(nonce, Deployment.Current.userCreateSecret), backupId = device };

    /// <summary>Makes an account and logs in.</summary>
    public Caller Begin()
    {
        Uuid = Ask(NewUser(Ask(new GetNonceRequest()).nonce, device)).uuId;
        Assert.Equal(LoginResponeStatusPattern.Patter1, Login().existStatus);
        return this;
    }
}
