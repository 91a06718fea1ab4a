using Qov.Engine;

namespace Qov.Content;

/// <summary>What scenes name, and the client finds by type and name.</summary>
static class SceneAssets
{
    /// <summary>The name in the compact form: kinds of assets must not get in each other's way.</summary>
    public static string ShortName(Type type, string name) => type == typeof(AnimatorTemplate) ? $"animator/{name}" : name;
}
