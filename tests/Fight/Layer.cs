using System.Runtime.CompilerServices;
using Qov.Content;
using Qov.dtbattle.Tests;

namespace Qov.Tests;

/// <summary>The topmost layer that these tests need.</summary>
static class Layer
{
    public static void Register()
    {
        FightLayer.Register();
        ActionLayer.Register();
        TurnLayer.Register();
    }

    /// <summary>Battles have the game's tables, whichever test comes first.</summary>
    [ModuleInitializer]
    internal static void UseTables() => TurnWorld.UseTables();

    /// <summary>What its texts may name here.</summary>
    [ModuleInitializer]
    internal static void UseClasses() => GameClasses.Use(typeof(ActionLayer), typeof(TurnLayer));
}
