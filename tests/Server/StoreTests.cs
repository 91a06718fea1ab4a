using Qov.Server;
using static Qov.ResponseParameterCode;

namespace Qov.Tests.Server;

/// <summary>The players' file holds all that they own.</summary>
public sealed class StoreTests : IDisposable
{
    readonly TestServer server = new();

    string Folder => server.Options.DataFolder;

    public void Dispose() => server.Dispose();

    /// <summary>Everything is as it was at the last start, and the damaged file is still there for whoever can save more of it.</summary>
    [Theory]
    [InlineData(0, 16)]
    [InlineData(4096, 4096)]
    [InlineData(8192, 60_000)]
    [InlineData(0, 0, 0)]
    public void ADamagedFileIsReplacedByItsCopy(int from, int length, int left = int.MaxValue)
    {
        var caller = new Caller(server).Begin();
        caller.Ask(new UpdateCommentRequest { comment = "Ilvaro" });
        server.Restart();
        server.Stop();
        string path = Path.Combine(Folder, "server.db");
        byte[] file = [.. File.ReadAllBytes(path).Take(left)];
        file.AsSpan(from, Math.Min(length, file.Length - from)).Fill(0x5A);
        File.WriteAllBytes(path, file);

        server.Restart();
        Assert.Equal(LoginResponeStatusPattern.Patter1, caller.Login().existStatus);
        Assert.Equal("Ilvaro", caller.Ask(new UserInfoRequest()).userInfo!.comment);
        Assert.Equal(file, File.ReadAllBytes(Assert.Single(Directory.GetFiles(Folder, "damaged-*.db"))));
        Assert.NotEmpty(server.Faults);
        server.Faults.Clear();
    }

    /// <summary>One bit has changed, anywhere: all is as it was at the last end, and nobody is shut out.</summary>
    [Fact]
    public void NoBitOfTheFileIsTrusted()
    {
        var caller = new Caller(server).Begin();
        caller.Ask(new CreateClanRequest { clanName = "Lamplighters", emblem = "ce_0001.bytes" });
        server.Stop();
        string path = Path.Combine(Folder, "server.db");
        byte[] file = File.ReadAllBytes(path), copy = File.ReadAllBytes(Path.Combine(Folder, "server.copy.db"));
        int found = 0;
        string sound = All();
        Assert.Contains("Lamplighters", sound);
        for (int bit = 5; bit < file.Length * 8; bit += file.Length * 8 / 100 | 1)
        {
            file[bit / 8] ^= (byte)(1 << bit % 8);
            File.WriteAllBytes(path, file);
            File.WriteAllBytes(Path.Combine(Folder, "server.copy.db"), copy);
            file[bit / 8] ^= (byte)(1 << bit % 8);
            Assert.True(sound == All(), $"bit {bit}");
        }
        Assert.NotEqual(0, found);

        string All()
        {
            using var store = new Store(Folder, static _ => { });
            found += store.PutAsideTo is null ? 0 : 1;
            return Json.ToText(store.Find(caller.Uuid)!) + string.Concat(store.Clans().Select(Json.ToText));
        }
    }

    /// <summary>A browser's page of another site reaches this machine's addresses too.</summary>
    [Theory]
    [InlineData("Host", "evil.example")]
    [InlineData("Origin", "http://evil.example")]
    public async Task OtherSitesAreNotAnswered(string header, string value)
    {
        using var http = new HttpClient();
        foreach (var (method, path) in ((HttpMethod, string)[])[(HttpMethod.Get, "/information/terms_a.html"),
            (HttpMethod.Post, "/common/get_version")])
        {
            var request = new HttpRequestMessage(method, server.Address + path) { Headers = { { header, value } } };
            Assert.Equal(403, (int)(await http.SendAsync(request, TestContext.Current.CancellationToken)).StatusCode);
        }
    }

    /// <summary>A request that was sent before the login arrives after it: the new session lives on.</summary>
    [Fact]
    public void ALateRequestEndsNoSession()
    {
        var caller = new Caller(server).Begin();
        string old = caller.Session;
        caller.Login();
        string current = caller.Session;

        caller.Session = old;
        Assert.Equal(Status.E_SESSION_NG, caller.Ask(new UpdateCommentRequest { comment = "late" }).status);
        caller.Session = current;
        Assert.Equal(Status.E_OK, caller.Ask(new UpdateCommentRequest { comment = "now" }).status);
    }
}
