using System.Runtime.CompilerServices;
using Qov.Content;

namespace Qov.Tests.Content;

/// <summary>Texts may name the whole game's classes, whichever test comes first.</summary>
static class Layer
{
    [ModuleInitializer]
    internal static void UseClasses() => RuntimeHelpers.RunModuleConstructor(typeof(ContentBuild).Module.ModuleHandle);
}
