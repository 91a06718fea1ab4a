using System.Runtime.CompilerServices;
using Qov.Content;

namespace Qov.Tests;

/// <summary>The topmost layer that these tests need.</summary>
static class Layer
{
    public static void Register()
    {
        FightLayer.Register();
        ActionLayer.Register();
    }

    /// <summary>What the game's texts may name here.</summary>
    [ModuleInitializer]
    internal static void UseClasses() => GameClasses.Use(typeof(ActionLayer));
}
