using Qov;

namespace GwSystem.GwIO;

public delegate void GetURLCompleteDelegate(List<string> names, List<string>? urls, bool success);

/// <summary>Asks where files can be downloaded; told once, with one address for each name in the same order, or without success.</summary>
public delegate void GetURLDelegate(List<string> names, GetURLCompleteDelegate complete);

/// <summary>The addresses of all files of one request, asked for together. They are good for a limited time.</summary>
sealed class GetURLRequestTask : IOperation
{
    readonly List<string> names = [];
    List<string> urls = [];

    public bool IsDone { get; private set; }

    /// <summary>From then on they are of no use.</summary>
    public DateTime Expires { get; private set; }

    public void Add(string name) => names.Add(name);

    public GetURLRequestTask Send(GetURLDelegate getUrls)
    {
        if (names.Count == 0)
            IsDone = true;
        else
            getUrls(names, (_, urls, success) =>
            {
                if (success && urls is not null)
                    this.urls = urls;
                Expires = Clock.Now.AddSeconds(HttpConst.UrlExpires);
                IsDone = true;
            });
        return this;
    }

    /// <summary>Null if the server gave none.</summary>
    public string? Find(string name) => names.IndexOf(name) is >= 0 and var index && index < urls.Count ? urls[index] : null;

    public override string ToString() => $"the addresses of {names.Count} files";
}
