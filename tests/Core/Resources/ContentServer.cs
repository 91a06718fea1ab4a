/*
 * Serves archives from memory over HttpListener. Add builds an archive and then the version list
 * anew, so a client that has loaded the list before must load it again to know the new archive.
 * Listen hands each request to a task of its own, where Answer notes the name, lets Misbehave take
 * over and otherwise sends the file or a 404. Tests read Requests and MostAtOnce to see what the
 * client did.
 */
using System.Collections.Concurrent;
using System.Net;
using GwSystem.GwIO;
using GwSystem.GwSecurity;

namespace Qov.Tests.Resources;

/// <summary>A content server on loopback that can also misbehave, with the archives that it serves.</summary>
sealed class ContentServer : IDisposable
{
    public const string Key = "0123456789abcdef", Vector = "fedcba9876543210";

    readonly HttpListener listener = new();
    readonly ConcurrentDictionary<string, byte[]> files = [];
    readonly List<VersionInfo> versions = [];
    /// <summary>
    /// Changed under the lock on files, together with MostAtOnce.
    /// </summary>
    int running;

    public ContentServer()
    {
        // Starts from the process id, so that test processes running side by side seldom meet:
        // process 12345 begins at port 42345 and goes up by one while a port is refused.
        for (int port = 40000 + Environment.ProcessId % 10000; !listener.IsListening; port++)
        {
            try
            {
                // A prefix that failed would otherwise be tried again along with the next.
                listener.Prefixes.Clear();
                listener.Prefixes.Add(Address = $"http://localhost:{port}/");
                listener.Start();
            }
            catch (HttpListenerException)
            {
            }
        }
        _ = Listen();
    }

    public string Address { get; } = "";

    /// <summary>The files that were asked for, in order.</summary>
    public ConcurrentQueue<string> Requests { get; } = [];

    public int MostAtOnce { get; private set; }

    /// <summary>Does something else than sending the file; true if it did.</summary>
    public Func<string, HttpListenerResponse, bool> Misbehave { get; set; } = static (_, _) => false;

    /// <summary>Serves an archive with one asset, which holds the archive's name.</summary>
    public void Add(string name, bool isSealed = false, bool isScrambled = false, int size = 0)
    {
        var file = Archive.Write([new($"assets/{name}.txt", "text", System.Text.Encoding.UTF8.GetBytes(name.PadRight(size)))]);
        // The length is rounded down to whole 16-byte blocks: 100,010 becomes 100,000.
        if (isSealed)
            file = new Cryptgraphy(Key, Vector).Seal(file, file.Length / 16 * 16)!;
        // Sum and size describe the file as it is served, so they are taken after sealing.
        var version = new VersionInfo
        {
            path = name + ".bytes",
            md5Sum = Convert.ToHexStringLower(System.Security.Cryptography.MD5.HashData(file)),
            size = file.Length,
            isEncrypt = isSealed,
            isObfuscation = isScrambled,
            ObfuscationPath = isScrambled ? XorCrypt.FileName(name + ".bytes", Key) : "",
        };
        versions.Add(version);
        files[version.FileName] = file;
        var list = new AssetBundleVersionInfo { VersionData = versions };
        files[XorCrypt.FileName("versionfile.bytes", Key)] = Archive.Write([DataAsset.Item(ResourceConst.VersionAssetFilePath, list)]);
    }

    /// <summary>For another server to serve.</summary>
    public void CopyTo(string folder)
    {
        foreach (var (name, file) in files)
            File.WriteAllBytes(Path.Combine(folder, name), file);
    }

    /// <summary>As the game's server does for each batch of files.</summary>
    public void GiveAddresses(List<string> names, GetURLCompleteDelegate complete) =>
        complete(names, [.. names.Select(name => Address + name)], true);

    public void Dispose() => listener.Close();

    async Task Listen()
    {
        while (listener.IsListening)
        {
            try
            {
                // Dispose breaks this wait off with an exception; the loop then ends because
                // IsListening is false.
                var context = await listener.GetContextAsync();
                _ = Task.Run(() => Answer(context));
            }
            catch (Exception error) when (error is HttpListenerException or ObjectDisposedException)
            {
            }
        }
    }

    void Answer(HttpListenerContext context)
    {
        string name = context.Request.Url!.AbsolutePath[1..];
        Requests.Enqueue(name);
        lock (files)
            MostAtOnce = Math.Max(MostAtOnce, ++running);
        try
        {
            // Whoever returns true has charge of the response: it is neither written nor closed
            // here.
            if (Misbehave(name, context.Response))
                return;
            if (files.TryGetValue(name, out byte[]? file))
                context.Response.OutputStream.Write(file);
            else
                context.Response.StatusCode = 404;
            // Given back before Close: once the client sees the end it may send its next request,
            // which would otherwise be counted beside this one.
            lock (files)
                running--;
            context.Response.Close();
        }
        catch (Exception error) when (error is HttpListenerException or ObjectDisposedException or IOException)
        {
        }
    }
}
