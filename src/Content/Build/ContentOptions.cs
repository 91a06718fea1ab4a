using System.Collections.Concurrent;

namespace Qov.Content;

/// <summary>What to build, and where.</summary>
public sealed record ContentOptions
{
    /// <summary>A published game brings its content, made, in this folder; there it has nothing to make, and may not write.</summary>
    static readonly string carried = Path.Combine(AppContext.BaseDirectory, "made");

    /// <summary>Also where the folder got lost: without a checkout nothing can be made.</summary>
    public static bool IsCarried { get; } = Directory.Exists(carried) || !Directory.Exists(Find("content"));

    /// <summary>The folder with the texts and pictures that people write.</summary>
    public string Source { get; init; } = Find("content");

    /// <summary>The server's tables: in a checkout as they are written, so that what was saved counts at the next start.</summary>
    public string World => IsCarried ? Path.Combine(AppContext.BaseDirectory, "world") : Path.Combine(Source, "server");

    /// <summary>Gets two folders: "app" comes with the application, "served" is downloaded from the server.</summary>
    public string Output { get; init; } = IsCarried ? carried : Path.Combine(Path.GetDirectoryName(Find("content"))!, "build", "content");

    /// <summary>Keeps what was made for all copies of the project on this machine, so that each is made once.</summary>
    public string Cache { get; init; } =
        Path.Combine(Environment.GetFolderPath(Environment.SpecialFolder.LocalApplicationData, Environment.SpecialFolderOption.DoNotVerify),
            "qov", "content");

    /// <summary>Only look for mistakes.</summary>
    public bool CheckOnly { get; init; }

    /// <summary>Somebody waits for the game: logo and film are made before all else is read.</summary>
    public bool IsAwaited { get; init; }

    /// <summary>Gets a line whenever there is something to tell.</summary>
    public Action<int, int>? Progress { get; init; }

    /// <summary>Called with each line that <see cref="BuildNews"/> knows.</summary>
    public Action<string>? News { get; init; }

    /// <summary>Files for which somebody waits: they are made first.</summary>
    public ConcurrentQueue<string>? Wishes { get; init; }

    public string App => Path.Combine(Output, "app");
    public string Served => Path.Combine(Output, "served");

    /// <summary>The folder of this name here or next to one above: so the tool and the tests run from anywhere in the project.</summary>
    static string Find(string name)
    {
        foreach (string start in new[] { Environment.CurrentDirectory, AppContext.BaseDirectory })
            for (string? folder = start; folder is not null; folder = Path.GetDirectoryName(folder))
                if (File.Exists(Path.Combine(folder, "Qov.slnx")) && Directory.Exists(Path.Combine(folder, name)))
                    return Path.Combine(folder, name);
        return Path.GetFullPath(name);
    }
}
