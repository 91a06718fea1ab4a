using System.Runtime.CompilerServices;

namespace Qov.Content;

/// <summary>The content may name classes of the whole game.</summary>
static class WholeGame
{
    [ModuleInitializer]
    internal static void Use() => GameClasses.Use(typeof(ActionLayer), typeof(TurnLayer), typeof(MenuLayer));
}
