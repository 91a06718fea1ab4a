using System.Text;
using Microsoft.AspNetCore.Builder;
using Microsoft.AspNetCore.Hosting;
using Microsoft.AspNetCore.Http;

namespace Qov.Tests.Net;

/// <summary>Stands between client and server. It can lose replies, or answer itself.</summary>
public sealed class Wayside : IDisposable
{
    readonly WebApplication app;
    readonly HttpClient http = new(new SocketsHttpHandler { UseProxy = false });
    int held;

    public Wayside()
    {
        var builder = WebApplication.CreateEmptyBuilder(new());
        builder.WebHost.UseKestrelCore().UseUrls("http://127.0.0.1:0");
        app = builder.Build();
        app.Run(Serve);
        app.StartAsync().Wait();
        Address = app.Urls.First();
    }

    public string Address { get; }

    /// <summary>Tells where the server is: a new start gives it another address.</summary>
    public required Func<string> Server { get; init; }

    /// <summary>So many of the next replies never arrive, though the server acts.</summary>
    public int Lose { get; set; }

    /// <summary>Only replies to paths with this in them are lost or answered here.</summary>
    public string Only { get; set; } = "";

    /// <summary>Paths with this in them are not found.</summary>
    public string? Misses { get; set; }

    /// <summary>Answers in the server's place: an HTTP status and a body.</summary>
    public (int status, string body)? Answer { get; set; }

    /// <summary>What the server's replies say instead, as JSON; the session in their envelope stays.</summary>
    public string? Instead { get; set; }

    /// <summary>Holds replies back until it is set.</summary>
    public ManualResetEventSlim Open { get; } = new(true);

    /// <summary>So many replies are held back now: the server has acted on their requests.</summary>
    public int Held => held;

    public List<string> Asked { get; } = [];

    async Task Serve(HttpContext context)
    {
        string path = context.Request.Path;
        lock (Asked)
            Asked.Add(path);
        if (Misses is { } missing && path.Contains(missing))
        {
            context.Response.StatusCode = StatusCodes.Status404NotFound;
            return;
        }
        var (status, body) = Answer is { } own && path.Contains(Only)
            ? (own.status, Encoding.UTF8.GetBytes(own.body)) : await Forward(path, context.Request);
        if (Instead is { } text && path.Contains(Only))
        {
            var envelope = ResponseBase.FromBody(body);
            envelope.Put(Encoding.UTF8.GetBytes(text));
            body = envelope.ToBody();
        }
        Interlocked.Increment(ref held);
        await Task.Run(Open.Wait);
        Interlocked.Decrement(ref held);
        if (Lose > 0 && path.Contains(Only))
        {
            Lose--;
            context.Abort();
            return;
        }
        context.Response.StatusCode = status;
        await context.Response.Body.WriteAsync(body);
    }

    async Task<(int, byte[])> Forward(string path, HttpRequest request)
    {
        using var reply = request.Method == "GET" ? await http.GetAsync(Server() + path) : await http.PostAsync(Server() + path,
            new StreamContent(request.Body));
        return ((int)reply.StatusCode, await reply.Content.ReadAsByteArrayAsync());
    }

    public void Dispose()
    {
        Open.Set();
        app.DisposeAsync().AsTask().Wait();
        http.Dispose();
    }

    /// <summary>The body of a reply that has nothing but a status.</summary>
    public static string Reply(ResponseParameterCode.Status status, string session = "s")
    {
        var envelope = new ResponseBase { session = session, date = "2030-01-01 12:00:00", datalVer = "7" };
        envelope.Put(Json.ToBytes(new ErrorResponse { status = status }));
        return Encoding.UTF8.GetString(envelope.ToBody());
    }
}
