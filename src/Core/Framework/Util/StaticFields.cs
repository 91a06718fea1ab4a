using System.Reflection;
using System.Runtime.CompilerServices;

namespace GwSystem.GwFrameWork;

/// <summary>
/// A type makes its static fields when it is first used. Here all of an assembly make them at once, so that no frame has to. Those of a
/// generic type aren't known before somebody names what it is of.
/// </summary>
public static class StaticFields
{
    static readonly HashSet<Assembly> ready = [];

    public static void Prepare(Assembly assembly)
    {
        lock (ready)
            if (!ready.Add(assembly))
                return;
        foreach (var type in assembly.GetTypes())
            if (type is { TypeInitializer: not null, ContainsGenericParameters: false })
                RuntimeHelpers.RunClassConstructor(type.TypeHandle);
    }
}
