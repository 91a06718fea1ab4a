/*
 * Each load is a job around one blocking fetch. Fetch checks the scheme, sends a GET and returns
 * the bytes with their content type; a page is then decoded by its charset and cut into blocks by
 * WebPageReader, while a picture becomes a texture. A wrong scheme, a failed status or a timeout
 * throws inside the job.
 */
using System.Net.Http.Headers;
using System.Text;

namespace Qov;

/// <summary>Fetches pages and their pictures, over http and https only and never more than fits a page.</summary>
public static class WebLoader
{
    /// <summary>
    /// 8 &lt;&lt; 20 is 8,388,608 bytes; a longer reply makes the client throw.
    /// </summary>
    const int MostBytes = 8 << 20;

    static readonly HttpClient client = new(new SocketsHttpHandler { UseProxy = false })
    {
        Timeout = TimeSpan.FromSeconds(20),
        MaxResponseContentBufferSize = MostBytes
    };

    public static bool IsWeb(Uri address) => address.Scheme == Uri.UriSchemeHttp || address.Scheme == Uri.UriSchemeHttps;

    public static Job<WebPage> LoadPage(Uri address) => Job.Run($"page {address.AbsolutePath}", () =>
    {
        var (bytes, type) = Fetch(address);
        return WebPageReader.Read(EncodingOf(type).GetString(bytes), address);
    });

    public static Job<Texture> LoadPicture(Uri address) =>
        Job.Run($"picture {address.AbsolutePath}", () => Texture.FromFile(Fetch(address).Bytes, address.AbsolutePath));

    static (byte[] Bytes, MediaTypeHeaderValue? Type) Fetch(Uri address)
    {
        if (!IsWeb(address))
            throw new InvalidOperationException($"{address.Scheme} is no scheme of the web");
        // ResponseContentRead buffers the whole body before Send returns, which is what brings it
        // under the size limit.
        using var reply = client.Send(new HttpRequestMessage(HttpMethod.Get, address), HttpCompletionOption.ResponseContentRead);
        reply.EnsureSuccessStatusCode();
        using var body = new MemoryStream();
        reply.Content.ReadAsStream().CopyTo(body);
        return (body.ToArray(), reply.Content.Headers.ContentType);
    }

    /// <summary>
    /// A missing, empty or unknown charset falls back to UTF-8. Quotes are trimmed because a header
    /// may say charset="utf-8", and GetEncoding knows no name with quotes.
    /// </summary>
    static Encoding EncodingOf(MediaTypeHeaderValue? type)
    {
        try
        {
            return type?.CharSet is { Length: > 0 } name ? Encoding.GetEncoding(name.Trim('"')) : Encoding.UTF8;
        }
        catch (ArgumentException)
        {
            return Encoding.UTF8;
        }
    }
}
