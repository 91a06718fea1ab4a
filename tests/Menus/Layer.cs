using System.Runtime.CompilerServices;
using Qov.dtbattle.Tests;

namespace Qov.Tests;

/// <summary>The topmost layer that these tests need.</summary>
static class Layer
{
    public static void Register() => MenuLayer.Register();

    /// <summary>Battles have the game's tables, whichever test comes first.</summary>
    [ModuleInitializer]
    internal static void Begin()
    {
        TurnWorld.UseTables();
        Register();
    }
}
