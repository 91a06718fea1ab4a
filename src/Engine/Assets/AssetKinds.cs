namespace Qov.Engine;

/// <summary>
/// Makes the game's objects from the bytes in archives. Each kind of asset has a name, which stands in the archive, and one
/// loader; its owner registers it. Loaders run on any thread and leave what needs the display to the first drawing.
/// </summary>
public static class AssetKinds
{
    static readonly Dictionary<string, Func<string, byte[], object>> loaders = new()
    {
        ["text"] = static (name, bytes) => new TextAsset(name, bytes),
        ["sprite"] = static (name, bytes) => SpriteFile.Read(name, bytes),
        ["animator"] = static (_, bytes) => AnimatorFile.Read(bytes),
        ["scene"] = static (_, bytes) => (Action<Scene>)new SceneFile(bytes).Build,
        ["clip"] = static (_, bytes) => ClipFile.Read(bytes),
        ["figure"] = static (_, bytes) => FigureFile.Read(bytes).ToTemplate(),
        ["scenery"] = static (_, bytes) => SceneryModel.Read(bytes),
        ["object"] = static (name, bytes) => new SceneFile(bytes).BuildTemplate(name),
    };

    /// <param name="load">Gets the asset's name and bytes.</param>
    public static void Register(string kind, Func<string, byte[], object> load)
    {
        lock (loaders)
            loaders[kind] = load;
    }

    public static object Load(string kind, string name, byte[] bytes)
    {
        Func<string, byte[], object>? load;
        lock (loaders)
            if (!loaders.TryGetValue(kind, out load))
                throw new InvalidDataException($"nobody loads assets of kind \"{kind}\"");
        return load(name, bytes);
    }
}
