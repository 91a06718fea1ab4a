using System.Net;
using System.Security.Cryptography;
using Qov;

namespace GwSystem.GwIO;

enum TransferResult
{
    None, Done, Cancelled, Expired, WrongSum, DiskFull, NoAccess, HttpError, ServerError, TimeOut, NetworkError, OtherError,
}

/// <summary>
/// A file on its way from the content server, to the download folder or into memory. Three run at a time and the next one
/// starts at once, not with the next frame. What it got is checked against its sum before it takes its place.
/// </summary>
/// <param name="expires">When the address loses its use; it may wait long for its turn.</param>
/// <param name="savePath">Null for memory.</param>
/// <param name="md5">Null if unknown.</param>
sealed class FileTransfer(string url, DateTime expires, string? savePath, string? md5, ResourceProgress progress) : IOperation
{
    const int BufferSize = 1 << 16;

    static SemaphoreSlim slots = NewSlots();
    static readonly HttpClient client = new(new SocketsHttpHandler { UseProxy = false }) { Timeout = Timeout.InfiniteTimeSpan };
    static int lastPart;

    static FileTransfer() => Game.Starting += static () => slots = NewSlots();

    static SemaphoreSlim NewSlots() => new(HttpConst.ParallelDownloadMax);

    readonly CancellationTokenSource cancel = new();
    readonly long begun = Clock.Frame;
    volatile TransferResult result;
    string? told; // the sum, by a server that had just made the file

    /// <summary>How long the server may stay silent.</summary>
    public static TimeSpan Patience { get; set; } = TimeSpan.FromSeconds(30);

    public bool IsDone => result != TransferResult.None && InFlight.CanShow(begun);

    public TransferResult Result => result;

    /// <summary>What the player can tell the support about a network error.</summary>
    public string ErrorCode { get; private set; } = "";

    /// <summary>The file, if it was fetched into memory.</summary>
    public byte[]? Data { get; private set; }

    /// <summary>Of what came.</summary>
    public string Sum { get; private set; } = "";

    public FileTransfer Start()
    {
        var inFlight = InFlight.Begin(ToString());
        Task.Run(async () =>
        {
            using var end = inFlight;
            try
            {
                result = await Run();
            }
            catch (Exception error)
            {
                Log.Error(ToString(), error);
                result = TransferResult.OtherError;
            }
        });
        return this;
    }

    /// <summary>It may still run for a moment, but leaves nothing behind.</summary>
    public void Cancel() => cancel.Cancel();

    async Task<TransferResult> Run()
    {
        string? part = savePath is null ? null : $"{savePath}.{Interlocked.Increment(ref lastPart)}.part";
        bool hasSlot = false;
        var slots = FileTransfer.slots;
        try
        {
            await slots.WaitAsync(cancel.Token);
            hasSlot = true;
            if (Clock.Now >= expires)
                return TransferResult.Expired;
            string sum;
            if (part is null)
            {
                var memory = new MemoryStream();
                sum = await Fetch(memory);
                Data = memory.ToArray();
            }
            else
            {
                Directory.CreateDirectory(Path.GetDirectoryName(part)!);
                await using var file = new FileStream(part, FileMode.Create, FileAccess.Write, FileShare.None, bufferSize: 0);
                sum = await Fetch(file);
            }
            Sum = sum;
            if ((md5 ?? told ?? sum) != sum)
                return TransferResult.WrongSum;
            if (part is not null)
                File.Move(part, savePath!, overwrite: true);
            return TransferResult.Done;
        }
        catch (Exception error)
        {
            return Explain(error);
        }
        finally
        {
            if (hasSlot)
                slots.Release();
            if (File.Exists(part))
                File.Delete(part);
        }
    }

    /// <summary>Gives the MD5 sum of what came.</summary>
    async Task<string> Fetch(Stream target)
    {
        using var patience = CancellationTokenSource.CreateLinkedTokenSource(cancel.Token);
        patience.CancelAfter(FirstStart.IsUnderWay() ? Timeout.InfiniteTimeSpan : Patience);
        using var response = await client.GetAsync(url, HttpCompletionOption.ResponseHeadersRead, patience.Token);
        response.EnsureSuccessStatusCode();
        told = response.Headers.TryGetValues("Sum", out var sums) ? sums.First() : null;
        long size = response.Content.Headers.ContentLength ?? 0;
        using var sum = IncrementalHash.CreateHash(HashAlgorithmName.MD5);
        await using var source = await response.Content.ReadAsStreamAsync(patience.Token);
        byte[] buffer = new byte[BufferSize];
        progress.BytesReceived = 0;
        for (int read; (read = await source.ReadAsync(buffer, patience.Token)) > 0;)
        {
            patience.CancelAfter(Patience);
            sum.AppendData(buffer, 0, read);
            target.Write(buffer, 0, read);
            progress.BytesReceived += read;
            if (size > 0)
                progress.Progress = (float)progress.BytesReceived / size;
        }
        return Convert.ToHexStringLower(sum.GetHashAndReset());
    }

    TransferResult Explain(Exception error)
    {
        if (cancel.IsCancellationRequested)
            return TransferResult.Cancelled;
        Log.Warning($"{this}: {error.Message}");
        switch (error)
        {
            case OperationCanceledException:
                return TransferResult.TimeOut;
            case HttpRequestException { StatusCode: { } status }:
                ErrorCode = $"R_{(int)status * 4}";
                return (int)status < 500 ? TransferResult.HttpError : TransferResult.ServerError; // the latter may be over in a moment
            case HttpRequestException or HttpIOException:
                ErrorCode = $"W_{NumberOf((error as HttpRequestException)?.HttpRequestError ?? ((HttpIOException)error).HttpRequestError)}";
                return TransferResult.NetworkError;
            case UnauthorizedAccessException:
                return TransferResult.NoAccess;
            case IOException when DiskUtil.IsFull(error):
                return TransferResult.DiskFull;
            default:
                return TransferResult.OtherError;
        }
    }

    /// <summary>The numbers that the support knows.</summary>
    static int NumberOf(HttpRequestError error) => error switch
    {
        HttpRequestError.NameResolutionError => 1,
        HttpRequestError.ConnectionError => 2,
        HttpRequestError.ResponseEnded => 8,
        HttpRequestError.SecureConnectionError => 10,
        HttpRequestError.InvalidResponse or HttpRequestError.HttpProtocolError or HttpRequestError.VersionNegotiationError => 11,
        HttpRequestError.ConfigurationLimitExceeded => 17,
        HttpRequestError.ProxyTunnelError => 20,
        _ => 16,
    };

    public override string ToString() => $"download of {Path.GetFileName(savePath) ?? "a file"}";
}
