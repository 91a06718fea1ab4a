using System.Collections.Concurrent;
using Qov.Content;

namespace Qov.Desktop;

/// <summary>
/// What this machine's own server gives for download. A file that isn't made yet is made for whoever asks, and so is one that the disk
/// has damaged.
/// </summary>
/// <param name="work">What the start has begun.</param>
sealed class Shelf(ContentWork? work) : IDisposable
{
    const int MostTries = 3;

    readonly Lock gate = new();
    readonly ConcurrentDictionary<string, bool> lost = new();
    volatile ContentWork? work = work;
    volatile Dictionary<string, string>? sums;

    /// <summary>Files are still being made.</summary>
    public bool IsUnderWay => work is { HasEnded: false };

    /// <summary>Why the last file that was asked for in vain can't be had, in a text's label.</summary>
    public string? Trouble
    {
        get
        {
            if (lost.IsEmpty)
                return null;
            return ContentOptions.IsCarried ? "Start_Damaged" : "Start_Unfinished";
        }
    }

    /// <summary>Whether this file is still being made. It is made next.</summary>
    public bool IsComing(string file) => work is { HasEnded: false } running && !running.Want(file).IsCompleted;

    /// <summary>Whether this file is there, or will never be. It comes in its turn.</summary>
    public bool IsSettled(string file) => work?.Has(file) != false;

    /// <summary>Ends when the file lies there as it should be, with its sum; with null if it can't be had.</summary>
    public async Task<string?> Get(string file)
    {
        for (int tries = 0; tries < MostTries; tries++)
        {
            var running = work;
            string? told = running is null ? null : await running.Want(file);
            string? found = ContentBuild.SumOf(file);
            if (found is not null && (found == told || (!IsUnderWay && found == Sums().GetValueOrDefault(file))))
            {
                lost.TryRemove(file, out _);
                return found;
            }
            if (running is { HasEnded: false } && told is not null)
                await running.End; // it has passed this file
            else if (!Renew(file, running))
                break;
        }
        lost[file] = true;
        return null;
    }

    /// <summary>As they were made. They don't change while nothing is being made.</summary>
    Dictionary<string, string> Sums() => sums ??= ContentBuild.Sums();

    /// <summary>Whoever finds the damage first has it mended; the others wait for that.</summary>
    /// <returns>False if there is nothing to be done.</returns>
    bool Renew(string file, ContentWork? known)
    {
        lock (gate)
        {
            if (work != known)
                return true;
            if (ContentOptions.IsCarried || IsUnderWay || !(Sums().ContainsKey(file) || known is { IsBroken: true }))
                return false;
            ContentBuild.Distrust();
            work?.Dispose();
            work = new ContentWork();
            sums = null;
            return true;
        }
    }

    public void Dispose() => work?.Dispose();
}
