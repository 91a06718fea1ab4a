using System.Reflection;
using System.Runtime.CompilerServices;

namespace Qov.Content;

/// <summary>The game's own assemblies, whose classes the content names.</summary>
static class GameClasses
{
    public static readonly Assembly[] Assemblies =
    [
        typeof(Engine.Component).Assembly, typeof(Record).Assembly, typeof(CoreLayer).Assembly, typeof(FightLayer).Assembly,
        typeof(ActionLayer).Assembly, typeof(TurnLayer).Assembly, typeof(MenuLayer).Assembly,
    ];

    /// <summary>Makes their component classes known: an assembly tells them when it is first used.</summary>
    public static void Load()
    {
        foreach (var assembly in Assemblies)
            RuntimeHelpers.RunModuleConstructor(assembly.ManifestModule.ModuleHandle);
    }
}
