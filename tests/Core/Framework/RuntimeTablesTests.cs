/*
 * Lets RuntimeTables grow and then checks, by the thread's allocation count, that casts and first
 * use of generic statics over the core library's classes add nothing. The lists of types and
 * handles must be finished before the count is read, since building them allocates.
 */
using System.Runtime.CompilerServices;
using GwSystem.GwFrameWork;

namespace Qov.Tests;

public class RuntimeTablesTests
{
    /// <summary>Without it the casts would take 98 KB, and the places of static fields 65 or more.</summary>
    [Fact]
    public void OnceTheyAreGrownNeitherCastsNorStaticFieldsTakeMemory()
    {
        RuntimeTables.Grow();
        var types = typeof(object).Assembly.GetTypes().Where(static type => type is { IsClass: true, ContainsGenericParameters: false })
            .ToList();
        var holders = types.ConvertAll(static type => typeof(Place<>).MakeGenericType(type).TypeHandle);
        long before = GC.GetAllocatedBytesForCurrentThread();
        foreach (var type in types)
            typeof(MarshalByRefObject).IsAssignableFrom(type);
        foreach (var holder in holders)
            RuntimeHelpers.RunClassConstructor(holder);
        Assert.Equal(before, GC.GetAllocatedBytesForCurrentThread());
    }

    /// <summary>
    /// Each closed Place&lt;T&gt; has a static of its own, so every type needs another place.
    /// </summary>
    static class Place<T>
    {
        public static object? Held { get; set; }
    }
}
