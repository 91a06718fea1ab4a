namespace Qov.Server;

/// <summary>What a server needs to know when it starts.</summary>
public sealed record ServerOptions
{
    readonly Lazy<ContentKeys> keys = new(new ContentKeys());

    /// <summary>Holds the players, in one file.</summary>
    public required string DataFolder { get; init; }

    /// <summary>The world's tables and its web pages.</summary>
    public string WorldFolder { get; init; } = Path.Combine(AppContext.BaseDirectory, "world");

    /// <summary>The built content: every file in it may be downloaded.</summary>
    public string? DownloadFolder { get; init; }

    public ContentKeys Keys
    {
        get => keys.Value;
        init => keys = new(value);
    }

    /// <summary>In place of <see cref="Keys"/>: asked with the first request, when a first start has made them.</summary>
    public Func<ContentKeys> FindKeys { init => keys = new(value); }

    /// <summary>Told the name of each file that somebody is about to fetch.</summary>
    public Action<string> Announce { get; init; } = static _ => { };

    /// <summary>Makes sure of a file before it is sent. Ends when it is there, with its sum; with null if it can't be had.</summary>
    public Func<string, Task<string?>>? Provide { get; init; }

    /// <summary>The address that clients are told, when something stands between them and this server.</summary>
    public string? Address { get; init; }

    /// <summary>Bytes a second of the first download, during which players play; 0 sets no limit.</summary>
    public int DownloadSpeed { get; set; }

    /// <summary>Replies of so many bytes or more travel compressed, if the client can read it.</summary>
    public int CompressFrom { get; init; } = int.MaxValue;

    /// <summary>Every stage can be begun without end, and its player's team is up to it; statues evolve for nothing: to try them.</summary>
    public bool OpensAll { get; init; }

    /// <summary>The server's wall clock, which knows where it hangs.</summary>
    public Func<DateTimeOffset> Now { get; init; } = static () => DateTimeOffset.Now;

    public Dice Dice { get; init; } = new();

    internal DateTime WallTime => Now().DateTime;

    public Action<string> Log { get; init; } = Console.Error.WriteLine;
}

/// <summary>The keys of the built content: two of 16 characters for archives, one for sounds; and its version.</summary>
public sealed record ContentKeys(string Asset = "", string Vector = "", string Sound = "", string DataVersion = "1");
