/*
 * Sends files to clients: downloads at full speed or throttled, and web pages, where a page made
 * by GashaPages goes before a file on disk. Both classes answer 404 for a file that is missing or
 * a name that leads out of their folder. With a speed set, Send hands over to SendSlowly, which
 * asks Occupy after each piece how long to pause. Occupy keeps busyUntil under a lock, so that
 * simultaneous downloads divide one speed between them.
 */
using Microsoft.AspNetCore.Http;

namespace Qov.Server;

/// <summary>Sends the built content. A name stands for a file directly in its folder, never for a way out of it.</summary>
public sealed class Downloads(ServerOptions options, World world)
{
    public const string Path = "/data/";

    const int piece = 16 * 1024;

    /// <summary>Milliseconds that a sender who woke late may catch up.</summary>
    const int slack = 20;

    readonly Lock line = new();
    double busyUntil;

    public async Task Send(HttpContext http, string name)
    {
        // A name with a folder in it differs from its own last part and ends as null, just as when
        // no folder is set.
        string? file = options.DownloadFolder is { } folder && name == System.IO.Path.GetFileName(name)
            ? System.IO.Path.Combine(folder, name) : null;
        if (file is not null && options.Provide is { } provide)
        {
            // Null here ends in the 404 below; otherwise the header has to be set before the body
            // starts.
            if (await provide(name) is { } sum)
                http.Response.Headers["Sum"] = sum;
            else
                file = null;
        }
        if (file is null || !File.Exists(file))
        {
            http.Response.StatusCode = StatusCodes.Status404NotFound;
            return;
        }
        http.Response.ContentType = "application/octet-stream";
        http.Response.ContentLength = new FileInfo(file).Length;
        // Zero means no limit, and so never reaches the division in Occupy.
        if (options.DownloadSpeed == 0)
            await http.Response.SendFileAsync(file, http.RequestAborted);
        else
            await SendSlowly(http, file);
    }

    async Task SendSlowly(HttpContext http, string path)
    {
        await using var file = File.OpenRead(path);
        var buffer = new byte[piece];
        for (int count; (count = await file.ReadAsync(buffer, http.RequestAborted)) > 0;)
        {
            await http.Response.Body.WriteAsync(buffer.AsMemory(0, count), http.RequestAborted);
            // While the world is visited the pause is skipped, but the bytes still count against
            // the line.
            if (Occupy(count) is > 0 and var wait && !world.IsVisited)
                await Task.Delay(wait, http.RequestAborted);
        }
    }

    /// <summary>All files share one line. Tells how many milliseconds it is taken for.</summary>
    int Occupy(int bytes)
    {
        lock (line)
        {
            long now = Environment.TickCount64;
            // At 1,000,000 bytes a second a piece of 16,384 takes 16.4 ms. On an idle line the
            // first ends at now - 20 + 16.4, so there is no wait; a second at the same moment ends
            // at now + 12.8 and waits 12 ms.
            busyUntil = Math.Max(busyUntil, now - slack) + bytes * 1000.0 / options.DownloadSpeed;
            return (int)(busyUntil - now);
        }
    }
}

/// <summary>Sends the world's web pages: notices, terms, help.</summary>
public sealed class Pages(ServerOptions options, World world)
{
    readonly string folder = System.IO.Path.GetFullPath(System.IO.Path.Combine(options.WorldFolder, "pages"));

    public Task Send(HttpContext http, string path)
    {
        if (GashaPages.Find(path, world) is { } page)
        {
            http.Response.ContentType = "text/html; charset=utf-8";
            return http.Response.WriteAsync(page, http.RequestAborted);
        }
        // With its leading slash the path would count as absolute, and Combine would drop the
        // folder.
        string file = System.IO.Path.GetFullPath(System.IO.Path.Combine(folder, path.TrimStart('/')));
        // The separator at the end keeps out a neighbour whose name merely begins alike, such as
        // "pages2".
        if (!file.StartsWith(folder + System.IO.Path.DirectorySeparatorChar, StringComparison.Ordinal) || !File.Exists(file))
        {
            http.Response.StatusCode = StatusCodes.Status404NotFound;
            return Task.CompletedTask;
        }
        http.Response.ContentType = System.IO.Path.GetExtension(file) switch
        {
            ".html" => "text/html; charset=utf-8",
            ".png" => "image/png",
            _ => "application/octet-stream",
        };
        return http.Response.SendFileAsync(file, http.RequestAborted);
    }
}
