using Microsoft.AspNetCore.Builder;
using Microsoft.AspNetCore.Hosting;
using Microsoft.AspNetCore.Hosting.Server;
using Microsoft.AspNetCore.Hosting.Server.Features;
using Microsoft.Extensions.DependencyInjection;

namespace Qov.Server;

/// <summary>The game's server for the players of this machine.</summary>
public sealed class LocalServer : IAsyncDisposable, IDisposable
{
    readonly WebApplication app;
    readonly Store store;

    LocalServer(WebApplication app, Store store, string address)
    {
        (this.app, this.store) = (app, store);
        Address = address;
    }

    /// <summary>The address that clients ask first, without a path.</summary>
    public string Address { get; }

    public static LocalServer Start(ServerOptions options)
    {
        var builder = WebApplication.CreateEmptyBuilder(new());
        builder.WebHost.UseKestrelCore().ConfigureKestrel(kestrel =>
        {
            kestrel.AddServerHeader = false;
            kestrel.Limits.MaxRequestBodySize = 1 << 20; // no request of the game comes near
            kestrel.Listen(System.Net.IPAddress.Loopback, options.Port);
        });

        var store = new Store(options.DataFolder);
        var world = new World(options);
        var gate = new Gate(options, world, store);
        var downloads = new Downloads(options, world);
        var pages = new Pages(options, world);
        var app = builder.Build();
        app.Run(http => http.Request switch
        {
            { Method: "POST" } => gate.Answer(http),
            { Path.Value: var path } when path!.StartsWith(Downloads.Path, StringComparison.Ordinal) => downloads.Send(http, path[Downloads.Path.Length..]),
            { Path.Value: var path } => pages.Send(http, path!),
        });
        app.StartAsync().GetAwaiter().GetResult();
        string address = app.Services.GetRequiredService<IServer>().Features.Get<IServerAddressesFeature>()!.Addresses.First();
        world.Address = options.Address ?? address;
        return new LocalServer(app, store, address);
    }

    public async ValueTask DisposeAsync()
    {
        using var soon = new CancellationTokenSource(TimeSpan.FromSeconds(1)); // a slow download doesn't hold the end up
        await app.StopAsync(soon.Token);
        await app.DisposeAsync();
        store.Dispose();
    }

    public void Dispose() => DisposeAsync().AsTask().GetAwaiter().GetResult();
}
