using System.Net;
using System.Net.Http;
using System.Net.Http.Headers;

namespace Qov;

/// <summary>What came back: the HTTP status, 0 when nothing did, and the body.</summary>
public readonly record struct HttpReply(int StatusCode, byte[] Body);

/// <summary>Carries a body to the server and its reply back, beside the frames.</summary>
public class HttpManager : BaseSingleton<HttpManager>
{
    static readonly HttpClient client = new(new SocketsHttpHandler { AllowAutoRedirect = false, UseProxy = false, UseCookies = false })
    {
        Timeout = TimeSpan.FromMilliseconds(HttpConst.HttpRequestTimeoutMillis),
        DefaultRequestHeaders = { { "User-Agent", HttpConst.HttpRequestUserAgent } },
    };

    CancellationTokenSource abort = new();
    int running;

    /// <summary>The pause before each further try.</summary>
    public static TimeSpan RetryInterval { get; set; } = TimeSpan.FromSeconds(1);

    public bool IsConnecting => running > 0;

    /// <summary>Posts a form. It is sent up to three times until the server answers with 200.</summary>
    /// <returns>The reply, or the last try's failure. Cancelled by AbortAllRequest.</returns>
    public async Task<HttpReply> Post(string url, byte[] form)
    {
        var token = abort.Token;
        Interlocked.Increment(ref running);
        try
        {
            for (int left = HttpConst.HttpRequestRetryMaxNum; ;)
            {
                var reply = await Try(url, form, token).ConfigureAwait(false);
                if (reply.StatusCode == (int)HttpStatusCode.OK || --left == 0)
                    return reply;
                await Task.Delay(RetryInterval, token).ConfigureAwait(false);
            }
        }
        finally
        {
            Interlocked.Decrement(ref running);
        }
    }

    public void AbortAllRequest()
    {
        abort.Cancel();
        abort = new CancellationTokenSource();
    }

    public override void Destroy() => AbortAllRequest();
    public override void OnAppQuit() => AbortAllRequest();

    static async Task<HttpReply> Try(string url, byte[] form, CancellationToken token)
    {
        try
        {
            using var content = new ByteArrayContent(form);
            content.Headers.ContentType = new MediaTypeHeaderValue("application/x-www-form-urlencoded");
            using var reply = await client.PostAsync(url, content, token).ConfigureAwait(false);
            return new((int)reply.StatusCode, await reply.Content.ReadAsByteArrayAsync(token).ConfigureAwait(false));
        }
        catch (Exception error) when (!token.IsCancellationRequested)
        {
            Log.Info($"no reply from {url}: {error.Message}");
            return default;
        }
    }
}
