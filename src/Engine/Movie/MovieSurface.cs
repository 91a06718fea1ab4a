namespace Qov.Engine;

/// <summary>A place of the UI that shows a film.</summary>
public sealed partial class MovieSurface : Component
{
    public MoviePlayer Player { get; } = new();
}
