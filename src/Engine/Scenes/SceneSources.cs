namespace Qov.Engine;

/// <summary>
/// Where scenes and assets come from; later ones are asked first. Workers look things up while the game opens and closes archives.
/// </summary>
public sealed class SceneSources
{
    volatile ISceneSource[] all = [];

    /// <summary>As it is at this moment, the first one to ask first.</summary>
    public ReadOnlySpan<ISceneSource> Now => all;

    public void Add(ISceneSource source) => all = [source, .. all];

    public void Remove(ISceneSource source) => all = [.. all.Where(other => other != source)];

    public void Clear() => all = [];
}
