using Microsoft.AspNetCore.Builder;
using Microsoft.AspNetCore.Hosting;
using Microsoft.AspNetCore.Hosting.Server;
using Microsoft.AspNetCore.Hosting.Server.Features;
using Microsoft.AspNetCore.Http;
using Microsoft.Data.Sqlite;
using Microsoft.Extensions.DependencyInjection;
using Microsoft.Extensions.Hosting;

namespace Qov.Server;

/// <summary>The game's server for the players of this machine.</summary>
public sealed class LocalServer : IAsyncDisposable, IDisposable
{
    readonly WebApplication app;
    readonly Store store;
    readonly ClanChannel channel;

    LocalServer(WebApplication app, Store store, ClanChannel channel, string address)
    {
        this.app = app;
        this.store = store;
        this.channel = channel;
        Address = address;
    }

    /// <summary>The address that clients ask first, without a path.</summary>
    public string Address { get; }

    /// <summary>Where the players' damaged file was put, if this start found one and went on from its copy.</summary>
    public string? DamagedStore => store.PutAsideTo;

    /// <exception cref="StoreException">The players' file can't be used.</exception>
    public static LocalServer Start(ServerOptions options)
    {
        var builder = WebApplication.CreateEmptyBuilder(new());
        builder.WebHost.UseKestrelCore().ConfigureKestrel(kestrel =>
        {
            kestrel.AddServerHeader = false;
            kestrel.Limits.MaxRequestBodySize = 1 << 20; // no request of the game comes near
            kestrel.Listen(System.Net.IPAddress.Loopback, port: 0);
        });
        builder.Services.AddSingleton<IHostLifetime, NoLifetime>();

        var store = new Store(options.DataFolder, options.Log);
        var world = new World(options);
        foreach (var slip in world.References.Check())
            options.Log($"{slip}");
        try
        {
            Unknowns.SetAside(store, world);
        }
        catch (SqliteException error) // after an update all players are written anew, which takes room
        {
            store.Dispose();
            throw new StoreException(options.DataFolder, error);
        }
        var gate = new Gate(options, world, store);
        var downloads = new Downloads(options, world);
        var pages = new Pages(options, world);
        var app = builder.Build();
        app.Run(http => http.Request switch
        {
            var request when !IsForUs(request, options.Address) => Refuse(http),
            { Method: "POST" } => gate.Answer(http),
            { Path.Value: var path } when path!.StartsWith(Downloads.Path, StringComparison.Ordinal) =>
                downloads.Send(http, path[Downloads.Path.Length..]),
            { Path.Value: var path } => pages.Send(http, path!),
        });
        app.StartAsync().GetAwaiter().GetResult();
        string address = app.Services.GetRequiredService<IServer>().Features.Get<IServerAddressesFeature>()!.Addresses.First();
        world.Address = options.Address ?? address;
        return new LocalServer(app, store, new(options, world, store), address);
    }

    /// <summary>A page of another site, open in a browser on this machine, reaches this address too. It isn't answered.</summary>
    static bool IsForUs(HttpRequest request, string? address) =>
        request.Headers.Origin.Count == 0
        && (request.Host.Host is "127.0.0.1" or "localhost" || address is not null && request.Host.Value == new Uri(address).Authority);

    static Task Refuse(HttpContext http)
    {
        http.Response.StatusCode = StatusCodes.Status403Forbidden;
        return Task.CompletedTask;
    }

    public async ValueTask DisposeAsync()
    {
        using var soon = new CancellationTokenSource(TimeSpan.FromSeconds(1)); // a slow download doesn't hold the end up
        await app.StopAsync(soon.Token);
        await app.DisposeAsync();
        channel.Dispose();
        store.Dispose();
    }

    public void Dispose() => DisposeAsync().AsTask().GetAwaiter().GetResult();

    /// <summary>The server ends with the program, which hears the system's signals itself.</summary>
    sealed class NoLifetime : IHostLifetime
    {
        public Task WaitForStartAsync(CancellationToken cancellationToken) => Task.CompletedTask;
        public Task StopAsync(CancellationToken cancellationToken) => Task.CompletedTask;
    }
}
