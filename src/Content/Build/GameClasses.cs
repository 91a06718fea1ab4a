using System.Runtime.CompilerServices;

namespace Qov.Content;

/// <summary>Makes the component classes of all layers known: an assembly tells them when it is first used.</summary>
static class GameClasses
{
    public static void Load()
    {
        foreach (var assembly in new[] { typeof(Engine.Component), typeof(CoreLayer), typeof(BattleLayer), typeof(MenuLayer) })
            RuntimeHelpers.RunModuleConstructor(assembly.Module.ModuleHandle);
    }
}
