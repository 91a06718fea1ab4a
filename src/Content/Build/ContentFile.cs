namespace Qov.Content;

/// <summary>A file that goes to the client as it is, beside the archives.</summary>
/// <param name="IsOwn">It comes with the application, under this very name; the others are downloaded.</param>
/// <param name="Key">Another one means another file.</param>
/// <param name="Pieces">The keys of its parts in the cache.</param>
/// <param name="Make">Gets the number that enciphers downloaded sounds.</param>
public sealed record ContentFile(string Name, bool IsOwn, string Key, IReadOnlyList<string> Pieces, Func<BuildCache, ulong, byte[]> Make)
{
    /// <summary>A film is only needed when it is played: the game may begin without.</summary>
    public bool IsFilm { get; init; }

    /// <summary>What takes long about it: may be done before, in any order.</summary>
    public IReadOnlyList<Part> Parts { get; init; } = [];

    /// <param name="IsLarge">It takes hundreds of megabytes: few are made at once.</param>
    public readonly record struct Part(Action<BuildCache> Make, bool IsLarge);
}
