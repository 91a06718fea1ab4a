using System.Reflection;
using System.Runtime.CompilerServices;

namespace Qov.Content;

/// <summary>The game's own assemblies, whose classes the texts name.</summary>
static class GameClasses
{
    static Assembly[] assemblies = [];

    /// <summary>From the ground up.</summary>
    public static IReadOnlyList<Assembly> Assemblies => assemblies.Length > 0 ? assemblies
        : throw new InvalidOperationException($"nobody has said which classes texts may name: {nameof(GameClasses)}.{nameof(Use)}");

    /// <param name="layers">A class of each of the game's projects that the texts may name, above what all battles share.</param>
    public static void Use(params ReadOnlySpan<Type> layers) => assemblies =
    [
        typeof(Engine.Component).Assembly, typeof(Record).Assembly, typeof(CoreLayer).Assembly, typeof(FightLayer).Assembly,
        .. layers.ToArray().Select(static layer => layer.Assembly),
    ];

    /// <summary>Makes their component classes known: an assembly tells them when it is first used.</summary>
    public static void Load()
    {
        foreach (var assembly in Assemblies)
            RuntimeHelpers.RunModuleConstructor(assembly.ManifestModule.ModuleHandle);
    }
}
