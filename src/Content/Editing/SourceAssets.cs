/*
 * Makes sprites and animators from the content pieces when they are first asked for, by way of the
 * build cache, and keeps them by name; it finds no scenes.
 */
using Qov.Engine;

namespace Qov.Content;

/// <summary>Pictures and animators as they stand in the content folder: slips elsewhere are no hindrance.</summary>
sealed class SourceAssets(List<Piece> pieces, ContentOptions options) : ISceneSource
{
    readonly BuildCache cache = new(options.Cache);
    readonly Dictionary<string, object> made = [];

    public Action<Scene>? FindScene(string name) => null;

    public object? FindAsset(Type type, string name)
    {
        if (!made.TryGetValue(name, out object? found) && pieces.Find(piece => piece.ShortName == name) is { } piece)
        {
            byte[] bytes = cache.Get(piece.Key, piece.Make);
            made[name] = found = piece.Kind == "sprite" ? SpriteFile.Read(name, bytes) : AnimatorFile.Read(bytes);
        }
        // A texture is asked for by its sprite's name and taken out of that sprite.
        return type == typeof(Texture) ? (found as Sprite)?.Texture : found;
    }
}
